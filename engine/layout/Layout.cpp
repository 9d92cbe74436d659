#include "engine/layout/Layout.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "engine/layout/Styles.h"
#include "engine/layout/Template.h"

#include <typeindex>

namespace
{
struct Registry
{
    std::map<std::string, LayoutClass, std::less<>> byName;
    std::unordered_map<std::type_index, const LayoutClass*> byType;
};

Registry& Classes()
{
    static Registry registry;
    return registry;
}
}

template const FieldKind& KindOf<Action>();
template const FieldKind& KindOf<Ref<Object>>();
template const FieldKind& KindOf<bool>();
template const FieldKind& KindOf<float>();
template const FieldKind& KindOf<int>();
template const FieldKind& KindOf<std::string>();

LayoutClass::LayoutClass(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members)
    : name(name), kind(kind), _members(members)
{
}

bool LayoutClass::Add(std::string_view name, const ComponentKind& kind, std::initializer_list<LayoutMember> members)
{
    auto& [byName, byType] = Classes();
    byType[kind.type] = &byName.try_emplace(std::string(name), name, kind, members).first->second;
    return true;
}

const LayoutClass* LayoutClass::Find(std::string_view name)
{
    const auto& byName = Classes().byName;
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : &found->second;
}

const LayoutClass* LayoutClass::Of(const Component& component)
{
    const auto& byType = Classes().byType;
    const auto found = byType.find(typeid(component));
    return found == byType.end() ? nullptr : found->second;
}

const Component& LayoutClass::Example() const
{
    if (!_example)
        _example.reset(kind.make());
    return *_example;
}

bool LayoutClass::IsBaseOf(const LayoutClass& other) const
{
    return other.kind.make && kind.isBaseOf(other.Example());
}

std::vector<const LayoutClass*> LayoutClass::Subclasses() const
{
    std::vector<const LayoutClass*> subclasses;
    for (const auto& [name, other] : Classes().byName)
        if (&other != this && IsBaseOf(other))
            subclasses.push_back(&other);
    return subclasses;
}

const LayoutMember* LayoutClass::Member(std::string_view member) const
{
    for (const LayoutMember& own : _members)
        if (own.name == member)
            return &own;

    const auto [cached, isNew] = _inherited.try_emplace(std::string(member), nullptr);
    if (isNew && kind.make)
        for (const auto& [name, base] : Classes().byName)
            if (&base != this && base.IsBaseOf(*this))
                for (const LayoutMember& inherited : base._members)
                    if (inherited.name == member)
                        cached->second = &inherited;
    return cached->second;
}

const LayoutMember* LayoutClass::MemberOf(const Component& component, std::string_view member)
{
    const LayoutClass* layoutClass = Of(component);
    return layoutClass ? layoutClass->Member(member) : nullptr;
}

Object* Layout::Create(std::string_view layout, Object* parent)
{
    const Template* found = Template::Find(layout);
    if (!found)
        MyDebug::LogError("> Layout::Create: there is no layout file " + std::string(layout) + ".xml");
    return found ? found->Create(parent) : nullptr;
}

bool Layout::Exists(std::string_view layout)
{
    return Content::Has("layouts/" + std::string(layout) + ".xml");
}

bool Layout::Call(Component& component, std::string_view function, std::string_view argument)
{
    const LayoutMember* member = LayoutClass::MemberOf(component, function);
    return member && member->call && member->call(&component, argument);
}

std::vector<LayoutProblem> Layout::CheckAll()
{
    std::vector<LayoutProblem> problems = Styles::Problems();
    if (!problems.empty())
        return problems;

    for (const std::string& file : Content::List("layouts/"))
    {
        const std::string name = std::filesystem::path(file).stem();
        if (const Template* found = Template::Find(name))
            problems.insert(problems.end(), found->Problems().begin(), found->Problems().end());
    }
    return problems;
}

void Layout::Forget()
{
    Template::ForgetAll();
}

Object* CreateOf(const ComponentKind& kind, Object* parent)
{
    const auto& byType = Classes().byType;
    const auto named = byType.find(kind.type);
    if (named != byType.end() && Layout::Exists(named->second->name))
        return Layout::Create(named->second->name, parent);

    Object* object = World::Create(named == byType.end() ? kind.type.name() : named->second->name, parent);
    object->Add(kind.make());
    return object;
}
