#pragma once

#include "engine/base/ForEachMacro.h"
#include "engine/layout/Value.h"
#include "engine/objects/World.h"

// Says in a class's .cpp what layouts may name of it: fields to set, fields that hold elements, operations to call.
// What its bases tell is found too.
//
//     LAYOUT(PopupMsgBox, descLabel, okButton, OnOkButtonClick);
#define LAYOUT(Class, ...) \
    [[maybe_unused]] static const bool isLayoutTold##Class = LayoutClass::Add<Class>(#Class, {FOR_EACH(LAYOUT_MEMBER, Class, __VA_ARGS__)})
#define LAYOUT_MEMBER(Class, member) LayoutMember::Of<Class>(#member, &Class::member),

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

// One name that layouts may use. Which of the functions it has says what it is.
struct LayoutMember
{
    using Setter = std::function<void(Component&)>;

    std::string name;
    std::function<Setter(std::string_view text)> read;     // a value; no setter when the text is none
    std::function<bool(const Object& element)> accepts;    // a Ref: can it hold this element?
    std::function<void(Component&, Object* element)> hold;
    std::function<void(Component&, Action action)> listen;              // an Action
    std::function<bool(Component&, std::string_view argument)> call;    // an operation

    template <class Class, class Base, class Field>
        requires(!std::is_function_v<Field>)
    static LayoutMember Of(std::string name, Field Base::* field);

    template <class Class, class Base, class... Arguments>
    static LayoutMember Of(std::string name, void (Base::*operation)(Arguments...));
};

// A class that layouts can name.
class LayoutClass
{
public:
    std::string name;
    std::function<Component*()> make;    // none for an abstract class

    template <class T>
    static bool Add(std::string name, std::vector<LayoutMember> members);

    static const LayoutClass* Find(std::string_view name);
    static const LayoutClass* Of(const Component& component);

    const LayoutMember* Member(std::string_view member) const;    // its own, else one of a base
    bool IsBaseOf(const LayoutClass& other) const;
    const Component& Example() const;    // made once and never played

private:
    std::vector<LayoutMember> _members;
    std::function<bool(const Component&)> _isBaseOf;
    mutable std::unordered_map<std::string, const LayoutMember*> _inherited;
    mutable std::shared_ptr<Component> _example;

    static bool Register(const std::type_info& type, LayoutClass layoutClass);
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

template <class Class, class Base, class Field>
    requires(!std::is_function_v<Field>)
LayoutMember LayoutMember::Of(std::string name, Field Base::* field)
{
    static_assert(std::is_base_of_v<Base, Class>);
    const auto in = [field](Component& component) -> Field& { return static_cast<Class&>(component).*field; };

    LayoutMember member;
    member.name = std::move(name);
    if constexpr (RefTarget<Field>::isRef)
    {
        member.accepts = [](const Object& element) { return RefTarget<Field>::In(&element) != nullptr; };
        member.hold = [in](Component& component, Object* element) { RefTarget<Field>::Hold(in(component), element); };
    }
    else if constexpr (std::is_same_v<Field, Action>)
    {
        member.listen = [in](Component& component, Action action) { in(component) = std::move(action); };
    }
    else
    {
        static_assert(Readable<Field>, "give this type a ParseValue, so that layouts can set it");
        member.read = [in](std::string_view text) -> Setter
        {
            Field value{};
            if (!ParseValue(text, value))
                return {};
            return [in, value](Component& component) { in(component) = value; };
        };
    }
    return member;
}

template <class Class, class Base, class... Arguments>
LayoutMember LayoutMember::Of(std::string name, void (Base::*operation)(Arguments...))
{
    static_assert(sizeof...(Arguments) <= 1, "a layout passes one argument at most");
    LayoutMember member;
    member.name = std::move(name);
    member.call = [operation](Component& component, std::string_view text)
    {
        Class& target = static_cast<Class&>(component);
        if constexpr (sizeof...(Arguments) == 0)
        {
            (target.*operation)();
            return true;
        }
        else
        {
            std::tuple<std::decay_t<Arguments>...> argument;
            if (!ParseValue(text, std::get<0>(argument)))
                return false;
            (target.*operation)(std::get<0>(argument));
            return true;
        }
    };
    return member;
}

template <class T>
bool LayoutClass::Add(std::string name, std::vector<LayoutMember> members)
{
    LayoutClass layoutClass;
    layoutClass.name = std::move(name);
    if constexpr (std::is_default_constructible_v<T>)
        layoutClass.make = []() -> Component* { return Component::New<T>(); };
    layoutClass._members = std::move(members);
    layoutClass._isBaseOf = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
    return Register(typeid(T), std::move(layoutClass));
}

Object* CreateFor(const std::type_info& type, const std::function<Component*()>& make, Object* parent);

template <class T>
T* Create(Object* parent)
{
    return CreateFor(typeid(T), []() -> Component* { return Component::New<T>(); }, parent)->template GetComponent<T>();
}
