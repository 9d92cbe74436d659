#include "engine/text/Texts.h"

#include "engine/base/Binary.h"
#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/objects/World.h"
#include "engine/text/Fonts.h"

namespace
{
struct Term
{
    std::string Name, Text;

    FIELDS(Name, Text)
};

const std::vector<std::string> languages{"English",
                                         "Korean",
                                         "Japanese",
                                         "Chinese (Simplified)",
                                         "Chinese (Traditional)",
                                         "German",
                                         "Spanish",
                                         "French",
                                         "Italian",
                                         "Portuguese",
                                         "Russian",
                                         "Turkish",
                                         "Vietnamese",
                                         "Indonesian"};

// The codes of the languages above, in the same order.
constexpr std::array<std::string_view, 14> codes{"en", "ko", "ja", "zh-Hans", "zh-Hant", "de", "es",
                                                 "fr", "it", "pt", "ru",      "tr",      "vi", "id"};

std::vector<std::string> deviceLocales;

struct Listener
{
    Ref<Component> component;
    std::function<void()> call;
};

struct State
{
    std::optional<size_t> language;                           // index in `languages`; empty until it is first needed
    std::map<std::string, std::string, std::less<>> texts;    // keyed by term, such as "UICommon/BTN_Ok"
    std::set<std::string, std::less<>> missed;                // unknown terms that have already been logged
    std::vector<Listener> listeners;
};

ResetOnRestart<State> state;

// Returns the language for a locale such as "pt-BR" or "zh_TW". Chinese is traditional in Taiwan, Hong Kong and Macau, and simplified
// elsewhere.
std::optional<size_t> LanguageOf(std::string_view locale)
{
    const std::string_view language = locale.substr(0, locale.find_first_of("-_"));
    if (language == "zh")
    {
        const auto has = [&](std::string_view part) { return locale.find(part) != locale.npos; };
        return has("Hant") || has("TW") || has("HK") || has("MO") ? 4 : 3;
    }
    const auto code = std::ranges::find(codes, language);
    return code == codes.end() ? std::nullopt : std::optional<size_t>(code - codes.begin());
}

size_t DeviceLanguage()
{
    for (const std::string& locale : deviceLocales)
        if (const std::optional<size_t> language = LanguageOf(locale))
            return *language;
    return 0;
}

// Returns the index of a language, given its name. "English (Canada)" counts as "English". "Chinese" alone counts as unknown, because it
// could be either Simplified or Traditional.
std::optional<size_t> Find(std::string_view name)
{
    const auto exact = std::ranges::find(languages, name);
    const auto found = exact != languages.end() ? exact : std::ranges::find(languages, name.substr(0, name.find(" (")));
    return found == languages.end() ? std::nullopt : std::optional<size_t>(found - languages.begin());
}

std::vector<Term> Read(size_t language)
{
    const std::string file = "texts/" + std::string(codes[language]);
    const std::optional<std::string> bytes = Content::Read(file);
    std::string_view rest = bytes ? *bytes : std::string_view();
    std::vector<Term> terms;
    if (!ReadBinary(rest, terms))
        MyDebug::LogError("> Texts: cannot read " + file);
    return terms;
}

void Load(size_t language)
{
    state->language = language;
    state->texts.clear();
    Fonts::SetLanguage(codes[language]);
    for (Term& term : Read(language))
        state->texts.emplace_hint(state->texts.end(), std::move(term.Name), std::move(term.Text));
}

// Returns the index of the player's language. Loads its texts if necessary.
size_t Current()
{
    if (!state->language)
        Load(DeviceLanguage());
    return *state->language;
}
}

const std::string& Texts::Get(std::string_view term)
{
    static const std::string none;
    Current();
    if (const auto text = state->texts.find(term); text != state->texts.end())
        return text->second;
    if (!term.empty() && state->missed.emplace(term).second)
        MyDebug::LogError("> Texts: there is no term " + std::string(term));
    return none;
}

bool Texts::Has(std::string_view term)
{
    Current();
    return state->texts.contains(term);
}

std::vector<std::string> Texts::GetAll(std::string_view terms)
{
    Current();
    std::vector<std::string> texts;
    for (const auto part : std::views::split(terms, ' '))
    {
        const std::string_view wanted(part.begin(), part.end());
        for (auto term = state->texts.lower_bound(wanted); term != state->texts.end() && term->first.starts_with(wanted); ++term)
            if (wanted.ends_with('/') || term->first == wanted)
                texts.push_back(term->second);
    }
    return texts;
}

std::string Texts::GetIn(std::string_view language, std::string_view term)
{
    const size_t wanted = Find(language).value_or(0);
    if (wanted == Current())
        return Get(term);
    const std::vector<Term> terms = Read(wanted);
    const auto found = std::ranges::find(terms, term, &Term::Name);
    return found == terms.end() ? "" : found->Text;
}

const std::vector<std::string>& Texts::Languages()
{
    return languages;
}

const std::string& Texts::Language()
{
    return languages[Current()];
}

bool Texts::HasLanguage(std::string_view language)
{
    return Find(language).has_value();
}

bool Texts::SetLanguage(std::string_view language)
{
    const std::optional<size_t> found = Find(language);
    if (!found || *found == Current())
        return found.has_value();

    Load(*found);
    std::erase_if(state->listeners, [](const Listener& listener) { return !listener.component; });
    const std::vector<Listener> listeners = state->listeners;    // a copy, because callbacks may add listeners
    for (const Listener& listener : listeners)
        if (listener.component)
            World::Guard(listener.call);
    return true;
}

void Texts::SetDeviceLocales(std::vector<std::string> locales)
{
    deviceLocales = std::move(locales);
}

void Texts::WhenChanged(Component* listener, std::function<void()> call)
{
    state->listeners.push_back({listener, std::move(call)});
}
