#include "game/backend/ServerTexts.h"

#include "engine/text/Texts.h"

std::string ServerTexts::ToLocaleMessage(const std::string& text)
{
    const std::string term = text.starts_with('@') ? "AdminMessage/" + text.substr(1) : std::string();
    return Texts::Has(term) ? Text(term) : text;
}
