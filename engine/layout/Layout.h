#pragma once

#include "engine/base/ForEachMacro.h"
#include "engine/base/Value.h"
#include "engine/objects/World.h"

// Registers a component class and some of its public members, so that layout files can use them. A member can be a function, or a field
// that holds a value or a Ref to another element of the file. Put this macro in the class's .cpp file. Subclasses inherit the registered
// members.
//
//     LAYOUT(PopupMsgBox, descLabel, okButton, OnOkButtonClick);
#define LAYOUT(Class, ...)                                              \
    [[maybe_unused]] static const bool isLayoutClassRegistered##Class = \
        LayoutClass::Add(#Class, ComponentKind::Of<Class>(), {FOR_EACH(LAYOUT_MEMBER, Class, __VA_ARGS__)})
#define LAYOUT_MEMBER(Class, member) LayoutMember::Of<Class, &Class::member>(#member),

// A callback that a layout file can set. For onClick="OnTab(2)", the function OnTab is looked up on the same element first, then on its
// parent, and so on. Calling an empty Action does nothing.
class Action
{
public:
    Action() = default;

    Action(std::function<void()> call) : _call(std::move(call)) {}

    void operator()() const
    {
        if (_call)
            _call();
    }

    explicit operator bool() const { return _call != nullptr; }

private:
    std::function<void()> _call;
};

// How layouts set fields of a certain type, such as float or Ref<Label>. For the type Action, all these functions are `nullptr`, because
// Template sets Actions itself.
struct FieldKind
{
    // For a field that holds a value. The text is parsed once per layout file, and the result is copied into each new object.
    std::shared_ptr<const void> (*read)(std::string_view text) = nullptr;    // returns `nullptr` if the text is invalid
    void (*set)(void* field, const void* value) = nullptr;
    std::string (*expected)() = nullptr;    // returns a description of valid texts for error messages, such as "a number"

    // For a Ref or a list of Refs.
    bool (*accepts)(const Object& element) = nullptr;        // returns whether the field can refer to this element
    void (*hold)(void* field, Object* element) = nullptr;    // makes the field refer to this element
};

// A field or function that a component class registers for layout files. `call` is null for a field; `field` and `kind` are null for a
// function. Hundreds of source files register members, so this struct uses plain function pointers, which compile quickly.
struct LayoutMember
{
    std::string_view name;
    void* (*field)(Component& component) = nullptr;    // returns the address of the field in a component
    const FieldKind& (*kind)() = nullptr;

    // Calls the function, or only checks the argument if `component` is `nullptr`. Returns false if the argument is invalid.
    bool (*call)(Component* component, std::string_view argument) = nullptr;

    template <class Class, auto member>
    static constexpr LayoutMember Of(std::string_view name);
};

// A component class that layout files can use, as in <Button/> or <Object class="Button"/>.
class LayoutClass
{
public:
    std::string name;
    ComponentKind kind;

    LayoutClass(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members);

    // Registers a class. The LAYOUT macro calls this function when the program starts.
    static bool Add(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members);

    static const LayoutClass* Find(std::string_view name);       // returns `nullptr` if no such class is registered
    static const LayoutClass* Of(const Component& component);    // returns `nullptr` if the component's class isn't registered

    const LayoutMember* Member(std::string_view member) const;    // also finds members of base classes; returns `nullptr` if there is none

    // Returns the member with this name that the component's class registers, or `nullptr` if there is none.
    static const LayoutMember* MemberOf(const Component& component, std::string_view member);

    bool IsBaseOf(const LayoutClass& other) const;
    std::vector<const LayoutClass*> Subclasses() const;    // including the subclasses of subclasses
    const Component& Example() const;                      // returns a component of this class, so that IsBaseOf can check its type

private:
    std::vector<LayoutMember> _members;
    mutable std::unordered_map<std::string, const LayoutMember*> _inherited;    // cache for Member; also remembers names that don't exist
    mutable std::shared_ptr<Component> _example;
};

// An error in a layout file.
struct LayoutProblem
{
    std::string file;    // without folder or extension
    int line = 0;
    std::string message;
};

// The layout files, which describe objects and their components in XML. `layout` is a file's name without folder or extension, such as
// "PopupMsgBox".
//
// Each element creates an object with a component. The element's name is the component's class; <Object> creates an object without a
// component. If there is a layout file with the same name as the element, the object and its children are created from that file.
//
// Attributes set the fields that the component's class registers with LAYOUT. If the element has several components (see `class` below),
// each attribute applies to the first one with such a field. Every element can also have these attributes:
//
//     id          the name of a Ref in an enclosing component; the Ref then refers to this element
//     name, tag, layer, active
//     x, y, z, position, angles, scale
//     turn        the rotation about z, in degrees
//     class       further component classes, separated by spaces; a subclass of the element's own class replaces that class
//     style       see Styles.h
class Layout
{
public:
    // Creates the objects of a layout file and returns their root. Logs an error and returns `nullptr` if there is no such file.
    static Object* Create(std::string_view layout, Object* parent = nullptr);
    static bool Exists(std::string_view layout);

    // Calls a function that the component's class registers with LAYOUT. Returns false if there is no such function, or if the argument is
    // invalid.
    static bool Call(Component& component, std::string_view function, std::string_view argument = {});

    // Loads all layout files and returns their errors. If the style files have syntax errors, returns only those, because most layouts
    // would then have errors about missing styles, too.
    static std::vector<LayoutProblem> CheckAll();

    static void Forget();    // empties the file cache, so that changed files are read again
};

// Creates an object with a component of class T, and returns the component. If there is a layout file named after the class, the object is
// created from that file.
template <class T>
T* Create(Object* parent = nullptr);

// --- Implementation ---

template <class Field>
struct RefTarget
{
    static constexpr bool isRef = false;
};

template <class T>
struct RefTarget<Ref<T>>
{
    static constexpr bool isRef = true;

    static T* In(const Object* element)
    {
        if constexpr (std::is_same_v<T, Object>)
            return const_cast<Object*>(element);
        else
            return element->GetComponent<T>();
    }

    static void Hold(Ref<T>& field, Object* element) { field = In(element); }
};

// A list of Refs refers to all elements whose id is the list's name.
template <class T>
struct RefTarget<std::vector<Ref<T>>> : RefTarget<Ref<T>>
{
    static void Hold(std::vector<Ref<T>>& field, Object* element) { field.emplace_back(RefTarget<Ref<T>>::In(element)); }
};

template <class Field>
const FieldKind& KindOf()
{
    static constexpr FieldKind kind = []
    {
        if constexpr (RefTarget<Field>::isRef)
            return FieldKind{.accepts = [](const Object& element) { return RefTarget<Field>::In(&element) != nullptr; },
                             .hold = [](void* field, Object* element) { RefTarget<Field>::Hold(*static_cast<Field*>(field), element); }};
        else if constexpr (std::is_same_v<Field, Action>)
            return FieldKind();
        else
        {
            static_assert(Parsable<Field>, "a field in LAYOUT needs a function ParseValue for its type, see engine/base/Value.h");
            return FieldKind{.read = [](std::string_view text) -> std::shared_ptr<const void>
                             {
                                 auto value = std::make_shared<Field>();
                                 return ParseValue(text, *value) ? value : nullptr;
                             },
                             .set = [](void* field, const void* value) { *static_cast<Field*>(field) = *static_cast<const Field*>(value); },
                             .expected = &ExpectedText<Field>};
        }
    }();
    return kind;
}

extern template const FieldKind& KindOf<Action>();
extern template const FieldKind& KindOf<Ref<Object>>();
extern template const FieldKind& KindOf<bool>();
extern template const FieldKind& KindOf<float>();
extern template const FieldKind& KindOf<int>();
extern template const FieldKind& KindOf<std::string>();

template <class Class, class Base>
bool CallWith(std::string_view, Class* target, void (Base::*operation)())
{
    if (target)
        (target->*operation)();
    return true;
}

template <class Class, class Base, class Argument>
bool CallWith(std::string_view text, Class* target, void (Base::*operation)(Argument))
{
    std::decay_t<Argument> argument{};
    const bool isValid = ParseValue(text, argument);
    if (isValid && target)
        (target->*operation)(argument);
    return isValid;
}

template <class Class, auto member>
constexpr LayoutMember LayoutMember::Of(std::string_view name)
{
    if constexpr (std::is_member_function_pointer_v<decltype(member)>)
        return {.name = name,
                .call = [](Component* component, std::string_view argument)
                { return CallWith(argument, static_cast<Class*>(component), member); }};
    else
        return {.name = name,
                .field = [](Component& component) -> void* { return &(static_cast<Class&>(component).*member); },
                .kind = &KindOf<std::remove_reference_t<decltype(std::declval<Class&>().*member)>>};
}

Object* CreateOf(const ComponentKind& kind, Object* parent);

template <class T>
T* Create(Object* parent)
{
    return CreateOf(ComponentKind::Of<T>(), parent)->template GetComponent<T>();
}
