#include "engine/layout/Layout.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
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

bool LayoutClass::Register(const std::type_info& type, LayoutClass layoutClass)
{
    auto& [byName, byType] = Classes();
    const std::string name = layoutClass.name;
    byType[type] = &(byName[name] = std::move(layoutClass));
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
        _example.reset(make());
    return *_example;
}

bool LayoutClass::IsBaseOf(const LayoutClass& other) const
{
    return other.make && _isBaseOf(other.Example());
}

const LayoutMember* LayoutClass::Member(std::string_view member) const
{
    for (const LayoutMember& own : _members)
        if (own.name == member)
            return &own;

    const auto [place, isNew] = _inherited.try_emplace(std::string(member), nullptr);
    if (isNew && make)
        for (const auto& [name, base] : Classes().byName)
            if (&base != this && base.IsBaseOf(*this))
                for (const LayoutMember& inherited : base._members)
                    if (inherited.name == member)
                        place->second = &inherited;
    return place->second;
}

Object* Layout::Create(std::string_view layout, Object* parent)
{
    const Template* found = Template::Find(layout);
    if (!found)
        MyDebug::LogError("> Layout: there is no layout " + std::string(layout));
    return found ? found->Create(parent) : nullptr;
}

bool Layout::Exists(std::string_view layout)
{
    return Content::Has("layouts/" + std::string(layout) + ".xml");
}

bool Layout::Call(Component& component, std::string_view operation, std::string_view argument)
{
    const LayoutClass* layoutClass = LayoutClass::Of(component);
    const LayoutMember* member = layoutClass ? layoutClass->Member(operation) : nullptr;
    return member && member->call && member->call(component, argument);
}

std::vector<LayoutProblem> Layout::CheckAll()
{
    std::vector<LayoutProblem> problems;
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

Object* CreateFor(const std::type_info& type, const std::function<Component*()>& make, Object* parent)
{
    const auto& byType = Classes().byType;
    const auto named = byType.find(type);
    if (named != byType.end() && Layout::Exists(named->second->name))
        return Layout::Create(named->second->name, parent);

    Object* object = World::Create(named == byType.end() ? type.name() : named->second->name, parent);
    object->Add(make());
    return object;
}
