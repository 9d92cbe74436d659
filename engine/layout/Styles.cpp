#include "engine/layout/Styles.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/base/Value.h"
#include "engine/layout/Layout.h"

namespace
{
std::vector<std::unique_ptr<pugi::xml_document>> documents;
std::map<std::pair<std::string, std::string>, pugi::xml_node> rules;    // style definitions, by class name and style name
std::map<std::string, std::string, std::less<>> colours;
std::vector<LayoutProblem> problems;

void Load()
{
    for (const std::string& file : Content::List("styles/"))
    {
        auto document = std::make_unique<pugi::xml_document>();
        const std::string text = *Content::Read(file);
        if (const pugi::xml_parse_result result = document->load_string(text.c_str()); !result)
        {
            const int line = LineAt(text, result.offset);
            problems.push_back({std::filesystem::path(file).stem(), line, result.description()});
            MyDebug::LogError("> Styles: " + file + ":" + std::to_string(line) + ": " + result.description());
        }
        for (const pugi::xml_node rule : document->document_element().children())
            if (rule.name() == std::string_view("Colour"))
                colours[rule.attribute("name").value()] = rule.attribute("value").value();
            else
                rules[{rule.name(), rule.attribute("style").value()}] = rule;
        documents.push_back(std::move(document));
    }
}

// Replaces the placeholders in `node` and its descendants: "$text" becomes the attribute `text` of `element`. If `element` has no such
// attribute, removes the descendant that contains the placeholder. If the placeholder is in `node` itself, returns false, and the caller
// must remove `node`. Adds the names of all placeholders to `used`.
bool FillPlaceholders(pugi::xml_node node, pugi::xml_node element, std::set<std::string>& used)
{
    bool isComplete = true;
    for (pugi::xml_attribute attribute : node.attributes())
    {
        if (attribute.value()[0] != '$')
            continue;
        const std::string name = attribute.value() + 1;
        used.insert(name);
        if (const pugi::xml_attribute given = element.attribute(name.c_str()))
            attribute.set_value(given.value());
        else
            isComplete = false;
    }

    for (pugi::xml_node child = node.first_child(); child;)
    {
        const pugi::xml_node next = child.next_sibling();
        if (!FillPlaceholders(child, element, used))
            node.remove_child(child);
        child = next;
    }
    return isComplete;
}

// Returns the definition of a style for this class or, if there is none, for one of its base classes.
pugi::xml_node FindRule(const std::string& className, const std::string& style)
{
    if (const auto rule = rules.find({className, style}); rule != rules.end())
        return rule->second;
    if (const LayoutClass* derived = LayoutClass::Find(className))
        for (const auto& [name, rule] : rules)
            if (const LayoutClass* base = name.second == style ? LayoutClass::Find(name.first) : nullptr; base && base->IsBaseOf(*derived))
                return rule;
    return {};
}

void ApplyRule(pugi::xml_node rule, pugi::xml_node element)
{
    for (const pugi::xml_attribute attribute : rule.attributes())
        if (attribute.name() != std::string_view("like") && !element.attribute(attribute.name()))
            element.append_copy(attribute);

    std::set<std::string> used;
    const pugi::xml_node first = element.first_child();
    for (const pugi::xml_node child : rule.children())
    {
        const pugi::xml_node copy = first ? element.insert_copy_before(child, first) : element.append_copy(child);
        if (!FillPlaceholders(copy, element, used))
            element.remove_child(copy);
    }
    for (const std::string& name : used)
        element.remove_attribute(name.c_str());    // this attribute was only for the placeholders; the element's class has no such field
}
}

std::string Styles::ColourNamed(std::string_view name)
{
    if (documents.empty())
        Load();
    const auto found = colours.find(name);
    return found == colours.end() ? std::string() : found->second;
}

bool Styles::Apply(pugi::xml_node element)
{
    if (documents.empty())
        Load();

    const std::string style = element.attribute("style").value();
    const pugi::xml_node own = FindRule(element.name(), style);
    pugi::xml_node rule = own;
    for (int steps = 0; rule && steps < 9; ++steps)    // limited, in case styles refer to each other in a cycle
    {
        ApplyRule(rule, element);
        const std::string like = rule.attribute("like").value();
        rule = like.empty() ? pugi::xml_node() : FindRule(element.name(), like);
    }
    if (const pugi::xml_node common = style.empty() ? pugi::xml_node() : FindRule(element.name(), ""))
        ApplyRule(common, element);
    return own || style.empty();
}

const std::vector<LayoutProblem>& Styles::Problems()
{
    if (documents.empty())
        Load();
    return problems;
}

void Styles::Forget()
{
    problems.clear();
    rules.clear();
    colours.clear();
    documents.clear();
}
