#include "game/core/Singletons.h"

#include "engine/base/MyDebug.h"

namespace
{
std::vector<Component*> FindAll(const ComponentKind& kind)
{
    std::vector<Component*> found = FindComponents<Component>();
    std::erase_if(found, [&](const Component* component) { return !kind.isBaseOf(*component); });
    return found;
}

Component* Make(const ComponentKind& kind, std::string_view title)
{
    Component* made = kind.make();
    World::Create(std::string(title) + MyDebug::NameOf(kind.type))->Add(made);
    return made;
}
}

Component* SingletonFinder::Find(const ComponentKind& kind, Known& known)
{
    const std::vector<Component*> found = FindAll(kind);
    known = found.empty() ? Make(kind, "(singleton) ") : found.front();
    if (found.size() < 2)
        (*known)->Owner()->KeepAcrossScenes();
    return known->Get();
}

Component* SingletonFinder::FindInScene(const ComponentKind& kind, Known& known)
{
    const std::vector<Component*> found = FindAll(kind);
    if (found.size() > 1)
        MyDebug::LogError(
            "[DestroyableSingleton] Something went really wrong  - there should never be more than 1 singleton! "
            "Reopening the scene might fix it.");
    known = found.empty() ? Make(kind, "(destroyable singleton) ") : found.front();
    if (found.empty())
        MyDebug::Log("[DestroyableSingleton] An instance of " + MyDebug::NameOf(kind.type) + " is needed in the scene, so '" +
                     (*known)->Owner()->name + "' was created.");
    return known->Get();
}
