#include "engine/layout/Styles.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/layout/Layout.h"

namespace
{
std::vector<std::unique_ptr<pugi::xml_document>> documents;
std::map<std::pair<std::string, std::string>, pugi::xml_node> rules;    // by element and style
std::map<std::string, std::string, std::less<>> colours;

void Load()
{
    for (const std::string& file : Content::List("styles/"))
    {
        auto document = std::make_unique<pugi::xml_document>();
        if (const pugi::xml_parse_result result = document->load_string(Content::Read(file)->c_str()); !result)
            MyDebug::LogError("> Styles: " + file + ": " + result.description());
        for (const pugi::xml_node rule : document->document_element().children())
            if (rule.name() == std::string_view("Colour"))
                colours[rule.attribute("name").value()] = rule.attribute("value").value();
            else
                rules[{rule.name(), rule.attribute("style").value()}] = rule;
        documents.push_back(std::move(document));
    }
}

// Fills in what the element says; false when it does not say all of it.
bool Fill(pugi::xml_node node, pugi::xml_node element, std::set<std::string>& used)
{
    bool isSaid = true;
    for (pugi::xml_attribute attribute : node.attributes())
    {
        if (attribute.value()[0] != '$')
            continue;
        const std::string name = attribute.value() + 1;
        used.insert(name);
        if (const pugi::xml_attribute said = element.attribute(name.c_str()))
            attribute.set_value(said.value());
        else
            isSaid = false;
    }

    for (pugi::xml_node child = node.first_child(); child;)
    {
        const pugi::xml_node next = child.next_sibling();
        if (!Fill(child, element, used))
            node.remove_child(child);
        child = next;
    }
    return isSaid;
}

// The rule for elements of this kind, else for a kind that theirs derives from.
pugi::xml_node Find(const std::string& kind, const std::string& style)
{
    if (const auto rule = rules.find({kind, style}); rule != rules.end())
        return rule->second;
    if (const LayoutClass* derived = LayoutClass::Find(kind))
        for (const auto& [name, rule] : rules)
            if (const LayoutClass* base = name.second == style ? LayoutClass::Find(name.first) : nullptr; base && base->IsBaseOf(*derived))
                return rule;
    return {};
}

void Apply(pugi::xml_node rule, pugi::xml_node element)
{
    for (const pugi::xml_attribute attribute : rule.attributes())
        if (attribute.name() != std::string_view("like") && !element.attribute(attribute.name()))
            element.append_copy(attribute);

    std::set<std::string> used;
    const pugi::xml_node first = element.first_child();
    for (const pugi::xml_node child : rule.children())
    {
        const pugi::xml_node copy = first ? element.insert_copy_before(child, first) : element.append_copy(child);
        if (!Fill(copy, element, used))
            element.remove_child(copy);
    }
    for (const std::string& name : used)
        element.remove_attribute(name.c_str());
}
}

std::string Styles::ColourNamed(std::string_view name)
{
    if (documents.empty())
        Load();
    const auto found = colours.find(name);
    return found == colours.end() ? std::string() : found->second;
}

bool Styles::Dress(pugi::xml_node element)
{
    if (documents.empty())
        Load();

    const std::string style = element.attribute("style").value();
    const pugi::xml_node own = Find(element.name(), style);
    pugi::xml_node rule = own;
    for (int steps = 0; rule && steps < 9; ++steps)
    {
        Apply(rule, element);
        const std::string like = rule.attribute("like").value();
        rule = like.empty() ? pugi::xml_node() : Find(element.name(), like);
    }
    if (const pugi::xml_node common = style.empty() ? pugi::xml_node() : Find(element.name(), ""))
        Apply(common, element);
    return own || style.empty();
}

void Styles::Forget()
{
    rules.clear();
    colours.clear();
    documents.clear();
}
