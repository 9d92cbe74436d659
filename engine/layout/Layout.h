#pragma once

#include "engine/base/ForEachMacro.h"
#include "engine/layout/Value.h"
#include "engine/objects/World.h"

// Says in a class's .cpp what layouts may name of it: fields to set, fields that hold elements, operations to call.
// What its bases tell is found too.
//
//     LAYOUT(PopupMsgBox, descLabel, okButton, OnOkButtonClick);
#define LAYOUT(Class, ...)                                   \
    [[maybe_unused]] static const bool isLayoutTold##Class = \
        LayoutClass::Add(#Class, ComponentKind::Of<Class>(), {FOR_EACH(LAYOUT_MEMBER, Class, __VA_ARGS__)})
#define LAYOUT_MEMBER(Class, member) LayoutMember::Of<Class, &Class::member>(#member),

// An operation that a layout chose, like a button's onClick="OnTab(2)".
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

// What a field takes from a layout, in whichever class it stands. An Action needs nothing of this.
struct FieldKind
{
    // A value: read once, then set in each copy.
    std::shared_ptr<const void> (*read)(std::string_view text) = nullptr;    // nothing when the text is none
    void (*set)(void* field, const void* value) = nullptr;

    // A Ref, or a list of them
    bool (*accepts)(const Object& element) = nullptr;
    void (*hold)(void* field, Object* element) = nullptr;
};

// One name that layouts may use: a field or an operation. Hundreds of files tell theirs, so this is made of plain functions, which compile
// quickly.
struct LayoutMember
{
    std::string_view name;
    void* (*field)(Component& component) = nullptr;                             // its place there
    const FieldKind& (*kind)() = nullptr;                                       // of a field
    bool (*call)(Component& component, std::string_view argument) = nullptr;    // false when it cannot read the argument

    template <class Class, auto member>
    static constexpr LayoutMember Of(std::string_view name);
};

// A class that layouts can name.
class LayoutClass
{
public:
    std::string name;
    ComponentKind kind;

    LayoutClass(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members);

    // Tells of a class when the program starts.
    static bool Add(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members);

    static const LayoutClass* Find(std::string_view name);
    static const LayoutClass* Of(const Component& component);

    const LayoutMember* Member(std::string_view member) const;    // its own, else one of a base
    bool IsBaseOf(const LayoutClass& other) const;
    const Component& Example() const;    // made once and never played

private:
    std::vector<LayoutMember> _members;
    mutable std::unordered_map<std::string, const LayoutMember*> _inherited;
    mutable std::shared_ptr<Component> _example;
};

// What is wrong in a layout.
struct LayoutProblem
{
    std::string file;
    int line = 0;
    std::string message;
};

class Layout
{
public:
    // Makes the objects of a layout; nothing, and a message in the log, when there is no such layout.
    static Object* Create(std::string_view layout, Object* parent = nullptr);
    static bool Exists(std::string_view layout);

    static bool Call(Component& component, std::string_view operation, std::string_view argument = {});

    // Reads every layout and reports what does not bind.
    static std::vector<LayoutProblem> CheckAll();

    static void Forget();    // so that changed files are read anew
};

// Makes an object with this component, from the layout of the same name when there is one.
template <class T>
T* Create(Object* parent = nullptr);

// --- how members are told ---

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

// Several elements of one id fill a list.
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
            static_assert(Parsable<Field>, "give this type a ParseValue, so that layouts can set it");
            return FieldKind{
                .read = [](std::string_view text) -> std::shared_ptr<const void>
                {
                    auto value = std::make_shared<Field>();
                    return ParseValue(text, *value) ? value : nullptr;
                },
                .set = [](void* field, const void* value) { *static_cast<Field*>(field) = *static_cast<const Field*>(value); }};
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
bool CallWith(std::string_view, Class& target, void (Base::*operation)())
{
    (target.*operation)();
    return true;
}

template <class Class, class Base, class Argument>
bool CallWith(std::string_view text, Class& target, void (Base::*operation)(Argument))
{
    std::decay_t<Argument> argument{};
    if (!ParseValue(text, argument))
        return false;
    (target.*operation)(argument);
    return true;
}

template <class Class, auto member>
constexpr LayoutMember LayoutMember::Of(std::string_view name)
{
    if constexpr (std::is_member_function_pointer_v<decltype(member)>)
        return {.name = name,
                .call = [](Component& component, std::string_view argument)
                { return CallWith(argument, static_cast<Class&>(component), member); }};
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
