#include "engine/base/Json.h"

#include <simdjson.h>
#include <charconv>

// --- reading ---

// All values of a text in one list: a list's or object's elements follow it, each pointing to the next.
struct JsonValue::Node
{
    Type type = Type::Missing;
    uint32_t next = 0;     // the following element of the same parent
    uint32_t first = 0;    // the first element
    std::string name;
    std::string text;
    double number = 0;
    int64_t integer = 0;
};

struct JsonValue::Document
{
    std::vector<Node> nodes;
};

struct JsonParser
{
    using Type = JsonValue::Type;

    JsonValue::Document& document;

    uint32_t Add(const simdjson::dom::element& element, std::string_view name = {})
    {
        const auto index = static_cast<uint32_t>(document.nodes.size());
        JsonValue::Node& node = document.nodes.emplace_back();
        node.name = name;
        switch (element.type())
        {
        case simdjson::dom::element_type::ARRAY:
        {
            node.type = Type::List;
            uint32_t last = 0;
            for (const simdjson::dom::element child : simdjson::dom::array(element))
                Chain(index, last, Add(child));
            break;
        }
        case simdjson::dom::element_type::OBJECT:
        {
            node.type = Type::Object;
            uint32_t last = 0;
            for (const auto& [key, child] : simdjson::dom::object(element))
                Chain(index, last, Add(child, key));
            break;
        }
        case simdjson::dom::element_type::INT64:
            node.type = Type::Integer;
            node.integer = int64_t(element);
            node.number = static_cast<double>(node.integer);
            break;
        case simdjson::dom::element_type::UINT64:
        case simdjson::dom::element_type::DOUBLE:
            node.type = Type::Number;
            node.number = element.get_double().value();
            node.integer = static_cast<int64_t>(std::clamp(node.number, -9e18, 9e18));
            break;
        case simdjson::dom::element_type::STRING:
            node.type = Type::Text;
            node.text = std::string_view(element);
            break;
        case simdjson::dom::element_type::BOOL:
            node.type = Type::Bool;
            node.integer = bool(element);
            break;
        default:
            node.type = Type::Null;
        }
        return index;
    }

    void Chain(uint32_t parent, uint32_t& last, uint32_t child)
    {
        (last ? document.nodes[last].next : document.nodes[parent].first) = child;
        last = child;
    }
};

namespace
{
// The parser refuses whole numbers beyond 64 bits, and a garden's stars outgrow them. With a fraction it takes them.
std::string WithFractions(std::string_view text)
{
    std::string result;
    bool isQuoted = false;
    for (size_t place = 0; place < text.size();)
    {
        const size_t digits = isQuoted ? 0 : std::min(text.find_first_not_of("0123456789.eE+-", place), text.size()) - place;
        const std::string_view part = text.substr(place, digits > 0 ? digits : text[place] == '\\' ? 2 : 1);
        isQuoted = isQuoted != (part == "\"");
        result += part;
        if (digits > 18 && part.find_first_of(".eE") == part.npos)
            result += ".0";
        place += part.size();
    }
    return result;
}
}

std::optional<JsonValue> JsonValue::Parse(std::string_view text)
{
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    simdjson::error_code error = parser.parse(text.data(), text.size()).get(root);
    if (error == simdjson::NUMBER_ERROR)
        error = parser.parse(WithFractions(text)).get(root);
    if (error)
        return {};

    const auto document = std::make_shared<Document>();
    JsonParser{*document}.Add(root);
    JsonValue value;
    value._document = document;
    return value;
}

const JsonValue::Node* JsonValue::Find() const
{
    return _document ? &_document->nodes[_node] : nullptr;
}

JsonValue::Type JsonValue::Kind() const
{
    const Node* node = Find();
    return node ? node->type : Type::Missing;
}

JsonValue JsonValue::operator[](std::string_view member) const
{
    JsonValue found;
    if (Kind() != Type::Object)
        return found;
    for (uint32_t index = Find()->first; index; index = _document->nodes[index].next)
        if (_document->nodes[index].name == member)
        {
            found._document = _document;
            found._node = index;
            break;
        }
    return found;
}

std::vector<std::pair<std::string, JsonValue>> JsonValue::Members() const
{
    std::vector<std::pair<std::string, JsonValue>> members;
    for (uint32_t index = Kind() >= Type::List ? Find()->first : 0; index; index = _document->nodes[index].next)
    {
        JsonValue value;
        value._document = _document;
        value._node = index;
        members.emplace_back(_document->nodes[index].name, std::move(value));
    }
    return members;
}

std::vector<JsonValue> JsonValue::Elements() const
{
    std::vector<JsonValue> elements;
    for (auto& [name, value] : Members())
        elements.push_back(std::move(value));
    return elements;
}

double JsonValue::Number(double otherwise) const
{
    const Type kind = Kind();
    return kind == Type::Integer || kind == Type::Number ? Find()->number : otherwise;
}

int64_t JsonValue::Integer(int64_t otherwise) const
{
    const Type kind = Kind();
    return kind == Type::Integer || kind == Type::Number ? Find()->integer : otherwise;
}

std::string JsonValue::Text(std::string_view otherwise) const
{
    return Kind() == Type::Text ? Find()->text : std::string(otherwise);
}

bool JsonValue::Bool(bool otherwise) const
{
    const Type kind = Kind();
    return kind == Type::Bool || kind == Type::Integer ? Find()->integer != 0 : otherwise;
}

// --- writing ---

namespace
{
// The general form with so many digits: plain, or with an exponent of at least two digits where the number is very large or small.
std::string General(double value, int digits)
{
    std::array<char, 40> buffer;
    const char* end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, std::chars_format::general, digits).ptr;
    std::string text(buffer.data(), end - buffer.data());
    if (const size_t e = text.find('e'); e != text.npos)
        text[e] = 'E';
    return text;
}

double Nearest(double value)
{
    constexpr double limit = std::numeric_limits<double>::max();
    return std::isnan(value) ? 0 : std::clamp(value, -limit, limit);
}
}

void JsonWriter::Integer(int64_t value)
{
    out += std::to_string(value);
}

void JsonWriter::Double(double value)
{
    value = Nearest(value);
    if (form == JsonForm::Server)
    {
        const std::string text = General(value, 15);
        out += text.find_first_of(".E") == text.npos ? text + ".0" : text;
        return;
    }
    std::array<char, 40> buffer;
    out.append(buffer.data(), std::to_chars(buffer.data(), buffer.data() + buffer.size(), value).ptr);
}

void JsonWriter::Float(float value)
{
    if (form == JsonForm::Server)
    {
        out += General(Nearest(value), 7);
        return;
    }
    std::array<char, 40> buffer;
    const float written = std::isfinite(value) ? value : 0;
    out.append(buffer.data(), std::to_chars(buffer.data(), buffer.data() + buffer.size(), written).ptr);
}

void JsonWriter::Name(std::string_view name, char separator)
{
    out += separator;
    Text(name);
    out += ':';
}

void JsonWriter::Text(std::string_view text)
{
    out += '"';
    for (const char sign : text)
    {
        if (sign == '"' || sign == '\\')
            out += '\\';
        if (static_cast<uint8_t>(sign) >= 0x20)
            out += sign;
        else
        {
            constexpr std::string_view digits = "0123456789abcdef";
            out += "\\u00";
            out += digits[sign >> 4];
            out += digits[sign & 15];
        }
    }
    out += '"';
}

void JsonRule<Vector3>::Write(JsonWriter& writer, const Vector3& value)
{
    char separator = '{';
    for (int axis = 0; axis < 3; ++axis)
    {
        writer.out += std::exchange(separator, ',');
        writer.out += {'"', "xyz"[axis], '"', ':'};
        writer.Float(value[axis]);
    }
    writer.out += '}';
}

bool JsonRule<Vector3>::Read(const JsonValue& json, Vector3& value)
{
    return json.Kind() == JsonValue::Type::Object && ReadJson(json["x"], value.x) && ReadJson(json["y"], value.y) &&
           ReadJson(json["z"], value.z);
}
