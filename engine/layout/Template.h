#pragma once

#include "engine/layout/Layout.h"

#include <pugixml.hpp>

// One layout file, read once and then played back for each object that is made of it.
class Template
{
public:
    // The layout of this name, read when it is first asked for; none if there is no such file.
    static const Template* Find(std::string_view name);
    static void ForgetAll();

    Object* Create(Object* parent) const;

    const std::vector<LayoutProblem>& Problems() const { return _problems; }

private:
    struct ActionBinding
    {
        int component;    // the one with the Action
        const LayoutMember* action;
        int target;
        const LayoutMember* operation;
        std::string argument;
    };

    struct ElementBinding
    {
        int component;
        const LayoutMember* field;
        int element;
    };

    struct Value
    {
        int component;
        const LayoutMember* field;
        std::shared_ptr<const void> value;
    };

    struct Element
    {
        std::string name, tag, nested;
        std::optional<Layer> layer;
        bool isActive = true;
        Vector3 position{0}, angles{0}, scale{1};
        bool hasPlace = false;
        std::vector<Component* (*)()> components;
        std::vector<Value> values;
        int parent = -1;
        int firstComponent = 0;
    };

    // What is known of an element while its layout is read.
    struct Reading
    {
        int element;
        const Object* example;
        std::vector<Component*> components;
        const Reading* above;
    };

    Template(std::string_view name, const std::string& text);

    void Read(pugi::xml_node node, const Reading* above, Object* exampleParent);
    bool ReadAttribute(pugi::xml_attribute attribute, const Reading& reading, pugi::xml_node node);
    void Bind(std::string_view id, const Reading& reading, pugi::xml_node node);
    int LineOf(pugi::xml_node node) const;
    void Report(pugi::xml_node node, std::string message);

    std::string _name;
    std::string _text;
    std::vector<Element> _elements;    // parents before their children
    std::vector<ActionBinding> _actionBindings;
    std::vector<ElementBinding> _elementBindings;
    std::vector<std::tuple<int, const LayoutMember*, std::string, int>> _references;    // fields that name an id, with their line
    std::map<std::string, int, std::less<>> _ids;
    std::map<std::string, int, std::less<>> _unheld;    // ids that no field above holds, with their line
    int _componentCount = 0;
    std::vector<LayoutProblem> _problems;
};
