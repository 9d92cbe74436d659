#pragma once

#include "engine/layout/Layout.h"

#include <pugixml.hpp>

// A parsed layout file, from which objects can be created any number of times.
class Template
{
public:
    // Returns the layout file with this name, or `nullptr` if there is none. The file is parsed on first use, and its errors are logged.
    static const Template* Find(std::string_view name);
    static void ForgetAll();

    Object* Create(Object* parent) const;    // returns the root of the new objects

    const std::vector<LayoutProblem>& Problems() const { return _problems; }

private:
    // Elements and components are numbered in the order in which Create creates them. The structs below refer to them by these numbers.

    // An Action, and the function that it calls.
    struct ActionBinding
    {
        int component;                 // the component with the Action
        const LayoutMember* action;    // the Action field
        int target;                    // the component with the function
        const LayoutMember* function;
        std::string argument;
    };

    // A Ref, and the element that it refers to.
    struct ElementBinding
    {
        int component;    // the component with the Ref
        const LayoutMember* field;
        int element;
    };

    // A field and its parsed value.
    struct Value
    {
        int component;
        const LayoutMember* field;
        std::shared_ptr<const void> value;
    };

    struct Element
    {
        std::string name, tag;
        std::string nested;    // name of the layout file from which the element is created; empty if there is none
        std::optional<Layer> layer;
        bool isActive = true;
        Vector3 position{0}, angles{0}, scale{1};
        bool hasTransform = false;    // whether any attribute sets isActive, position, angles or scale; if not, Create skips them
        std::vector<Component* (*)()> components;    // the functions that create the components
        std::vector<Value> values;
        int parent = -1;           // -1 for the root
        int firstComponent = 0;    // number of its first component
    };

    // An element whose attributes and children are being parsed.
    struct Reading
    {
        int element;
        const Object* example;                 // an object with the element's components, for checking the attributes
        std::vector<Component*> components;    // the components of `example`
        const Reading* above;                  // the parent; `nullptr` for the root
    };

    Template(std::string_view name, const std::string& text);

    void Read(pugi::xml_node node, const Reading* above, Object* exampleParent);
    bool ReadAttribute(pugi::xml_attribute attribute, const Reading& reading, pugi::xml_node node);
    void BindAction(int component, const LayoutMember* action, pugi::xml_attribute attribute, const Reading& reading, pugi::xml_node node);
    void Bind(std::string_view id, const Reading& reading, pugi::xml_node node);
    int LineOf(pugi::xml_node node) const;
    void Report(pugi::xml_node node, const std::string& message);

    std::string _name;
    std::string _text;
    std::vector<Element> _elements;    // parents come before their children
    std::vector<ActionBinding> _actionBindings;
    std::vector<ElementBinding> _elementBindings;

    // Attributes that set a Ref by the id of an element. The Refs are bound after the whole file has been parsed, when all ids are known.
    // Each entry consists of component, Ref field, id and line.
    std::vector<std::tuple<int, const LayoutMember*, std::string, int>> _references;

    std::map<std::string, int, std::less<>> _ids;           // element numbers, by id
    std::map<std::string, int, std::less<>> _unboundIds;    // line numbers of the ids that no Ref uses yet; an unused id is an error
    int _componentCount = 0;
    std::vector<LayoutProblem> _problems;
};
