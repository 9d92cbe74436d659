#include "engine/base/Value.h"

#include <charconv>

namespace
{
template <class T>
bool ParseNumber(std::string_view text, T& value)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size();
}

template <int Count>
bool ParseVector(std::string_view text, glm::vec<Count, float>& value)
{
    for (int axis = 0; axis < Count; ++axis)
    {
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        const size_t end = std::min(text.find(' '), text.size());
        if (!ParseNumber(text.substr(0, end), value[axis]))
            return false;
        text.remove_prefix(end);
    }
    return text.find_first_not_of(' ') == text.npos;
}
}

bool ParseValue(std::string_view text, bool& value)
{
    value = text == "true";
    return value || text == "false";
}

bool ParseValue(std::string_view text, int& value)
{
    return ParseNumber(text, value);
}

bool ParseValue(std::string_view text, float& value)
{
    return ParseNumber(text, value);
}

bool ParseValue(std::string_view text, double& value)
{
    return ParseNumber(text, value);
}

bool ParseValue(std::string_view text, std::string& value)
{
    value = text;
    return true;
}

bool ParseValue(std::string_view text, Vector2& value)
{
    return ParseVector<2>(text, value);
}

bool ParseValue(std::string_view text, Vector3& value)
{
    return ParseVector<3>(text, value);
}

bool ParseValue(std::string_view text, Vector4& value)
{
    return ParseVector<4>(text, value);
}

bool ParseValue(std::string_view text, std::vector<std::string>& values)
{
    return ParseValue<std::string>(text, values);
}

int LineAt(std::string_view text, ptrdiff_t offset)
{
    const auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, text.size());
    return static_cast<int>(1 + std::count(text.begin(), end, '\n'));
}
