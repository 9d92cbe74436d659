/*
 * Keeps the tree of objects, takes components through their life cycle and runs the passes of a
 * frame in a fixed order. Settle compares the state a component should have with the one it was
 * last told about, and Join and Leave keep the update lists in step with it. Destruction has two
 * stages: callbacks and the emptying of Refs happen at once, but memory is freed by FreeDestroyed
 * after the last pass. Callbacks run through Guard, so an exception in one doesn't stop the
 * others.
 */
#include "engine/objects/World.h"

#include "engine/base/Clock.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Input.h"
#include "engine/tasks/Scheduler.h"

namespace
{
std::vector<Object*> destroyedObjects;           // to be freed at the end of the frame, with their components and children
std::vector<Component*> destroyedComponents;     // components that were destroyed without their object; also freed at the end of the frame
std::vector<Ref<Component>> unstarted;           // components waiting for OnStart
std::vector<Component*> updates, lateUpdates;    // components that get OnUpdate or OnLateUpdate; disabled ones are replaced by `nullptr`
std::array<std::vector<void (*)()>, 5> hooks;    // one list for each World::Pass

// Guards `posted`, so that Post can be called from other threads. The other lists have no lock and
// must stay with the thread that runs Frame.
std::mutex postedMutex;
std::vector<std::function<void()>> posted;

// Searches depth first, each parent before its children. An inactive object ends the search of its
// branch, because nothing below it can be active.
Object* Find(const std::vector<Object*>& objects, const auto& isWanted)
{
    for (Object* object : objects)
    {
        if (!object->IsActiveInHierarchy())
            continue;
        if (isWanted(*object))
            return object;
        if (Object* found = Find(object->Children(), isWanted))
            return found;
    }
    return nullptr;
}

void CollectTagged(const std::vector<Object*>& objects, std::string_view tag, std::vector<Object*>& found)
{
    for (Object* object : objects)
    {
        if (!object->IsActiveInHierarchy())
            continue;
        if (object->Tag() == tag)
            found.push_back(object);
        CollectTagged(object->Children(), tag, found);
    }
}
}

std::vector<Object*> World::_roots;

Object* World::Create(std::string_view name, Object* parent)
{
    auto* object = new Object(name);
    object->_parent = parent;
    object->layer = parent ? parent->layer : Layer::Default;
    object->Siblings().push_back(object);
    object->UpdateActivity(!parent || parent->_isActiveInHierarchy);
    return object;
}

World::BuildScope::BuildScope(Object* root) : _root(root)
{
    // While the scope is open, the tree under `root` counts as inactive, so Settle holds back
    // OnCreate. If components A and B are added in turn, A's OnCreate runs only when B is there
    // too.
    root->_isBuilding = true;
    root->UpdateActivity(false);
}

World::BuildScope::~BuildScope()
{
    if (Object* root = _root.Get())
    {
        root->_isBuilding = false;
        root->ActivityChanged();
    }
}

// --- component life cycle ---

void World::Collect(const Object* object, std::vector<Ref<Component>>& components)
{
    for (Component* component = object->_components; component; component = component->_next)
        components.emplace_back(component);
    for (const Object* child : object->_children)
        Collect(child, components);
}

// Calls OnCreate, OnEnable or OnDisable for each component that needs it. Call this after enabling or disabling components, and when
// objects become active or inactive. A callback may activate other objects or destroy components, so each component is checked just before
// its own callback.
void World::Settle(std::span<const Ref<Component>> components)
{
    // Creation has a pass of its own, so that OnEnable can rely on the OnCreate of the other
    // active components in the list. OnCreate doesn't wait for a disabled component to be enabled.
    for (const Ref<Component>& ref : components)
    {
        Component* component = ref.Get();
        if (component && !component->_isCreated && component->_owner->_isActiveInHierarchy)
        {
            // Set before the call, because OnCreate may lead to another Settle, which would
            // otherwise create the component twice.
            component->_isCreated = true;
            Guard([&] { component->OnCreate(); });
        }
    }

    for (const Ref<Component>& ref : components)
    {
        Component* component = ref.Get();
        if (!component || !component->_isCreated)
            continue;

        const bool isLive = component->_isEnabled && component->_owner->_isActiveInHierarchy;
        // Only a change of state gets a callback. A disabled component whose object becomes
        // inactive goes from false to false and hears nothing.
        if (std::exchange(component->_isLive, isLive) == isLive)
            continue;
        if (isLive)
        {
            // Must come before OnEnable, which may disable the component again. Joining afterwards
            // would leave a component in the lists that is no longer live.
            Join(component);
            Guard([&] { component->OnEnable(); });
        }
        else
        {
            Leave(component);
            Guard([&] { component->OnDisable(); });
        }
    }
}

void World::Join(Component* component)
{
    if (!component->_isStarted)
    {
        unstarted.emplace_back(component);
        return;
    }
    if (component->_hasUpdate)
    {
        component->_updateIndex = static_cast<int>(updates.size());
        updates.push_back(component);
    }
    if (component->_hasLateUpdate)
    {
        component->_lateUpdateIndex = static_cast<int>(lateUpdates.size());
        lateUpdates.push_back(component);
    }
}

void World::Leave(Component* component)
{
    // An index of -1 means "not in the list", so a second call does nothing. The slot is emptied,
    // not erased, because RunSteps may be looping over the list and other components rely on their
    // positions.
    if (component->_updateIndex >= 0)
        updates[std::exchange(component->_updateIndex, -1)] = nullptr;
    if (component->_lateUpdateIndex >= 0)
        lateUpdates[std::exchange(component->_lateUpdateIndex, -1)] = nullptr;
}

void World::Destroy(Object* object)
{
    if (!object || object->_isDestroying)
        return;

    object->_isDestroying = true;
    object->ActivityChanged();    // disables its components and those of its descendants

    std::vector<Ref<Component>> components;
    Collect(object, components);
    for (const Ref<Component>& ref : components)
        if (Component* component = ref.Get(); component && std::exchange(component->_isCreated, false))
            Guard([&] { component->OnDestroy(); });

    // Detached only after the callbacks, so OnDestroy can still reach the parent and siblings.
    // Refs to the object also work until Expire.
    std::erase(object->Siblings(), object);
    object->_parent = nullptr;
    destroyedObjects.push_back(object);
    Expire(object);
}

void World::Expire(Component* component)
{
    Leave(component);    // OnDisable or OnDestroy may have enabled the component again
    component->Entity::Expire();
}

void World::Expire(Object* object)
{
    object->Entity::Expire();
    for (Component* component = object->_components; component; component = component->_next)
        Expire(component);
    for (Object* child : object->_children)
    {
        child->_isDestroying = true;
        Expire(child);
    }
}

void World::Destroy(Component* component)
{
    if (!component || component->IsDestroyed() || component->_owner->_isDestroying)
        return;

    component->SetEnabled(false);
    if (std::exchange(component->_isCreated, false))
        Guard([&] { component->OnDestroy(); });
    if (component->IsDestroyed() || component->_owner->_isDestroying)
        return;    // OnDisable or OnDestroy has already destroyed the component or its object

    Component** link = &component->_owner->_components;
    while (*link != component)
        link = &(*link)->_next;
    *link = component->_next;
    destroyedComponents.push_back(component);
    Expire(component);
}

void World::DestroyAll(bool alsoPersistent)
{
    // Loops over a copy, because Destroy removes roots and callbacks may add some. The search
    // skips a root that an earlier callback has destroyed or given a parent.
    for (Object* root : std::vector(_roots))
        if (alsoPersistent || !root->_isPersistent)
            if (std::ranges::find(_roots, root) != _roots.end())
                Destroy(root);
}

void World::Reset()
{
    for (int round = 0; round < 10 && !_roots.empty(); ++round)    // repeated, because OnDestroy may create new objects
        DestroyAll(true);
    Scheduler::Reset();
    FreeDestroyed();
    // Locked only now, because an OnDestroy above may call Post, which would wait forever for a
    // mutex that its own thread holds.
    const std::lock_guard lock(postedMutex);
    posted.clear();
}

bool World::IsStillNeeded(const Object* object)
{
    // A component that was destroyed without its object is no longer in the object's list, but may still use the object.
    if (object->_keepers > 0 || std::ranges::find(destroyedComponents, object, &Component::_owner) != destroyedComponents.end())
        return true;
    for (const Component* component = object->_components; component; component = component->_next)
        if (component->_keepers > 0)
            return true;
    // Freeing an object also frees everything below it, so a single keeper deep in the tree holds
    // back the whole tree.
    return std::ranges::any_of(object->_children, IsStillNeeded);
}

void World::FreeDestroyed()
{
    // Components go first: after this loop the list holds only those still kept, so an object
    // whose last removed component was just freed can go in the same call. Kept entries are tried
    // again next time.
    for (Component* component : std::exchange(destroyedComponents, {}))
        if (component->_keepers > 0)
            destroyedComponents.push_back(component);
        else
            delete component;

    for (Object* object : std::exchange(destroyedObjects, {}))
        if (IsStillNeeded(object))
            destroyedObjects.push_back(object);
        else
            delete object;
}

// --- the frame loop ---

void World::Frame(double seconds)
{
    Clock::BeginFrame(seconds);
    Input::BeginFrame();
    RunHooks(Pass::Input);
    RunPosted();
    RunStarts();
    RunSteps(updates, &Component::_updateIndex, [](Component* component) { component->OnUpdate(); });
    RunHooks(Pass::Tweens);
    Scheduler::RunFrame();
    RunHooks(Pass::Agents);
    RunHooks(Pass::Animation);
    // Runs again for components that became live since the first call. They get OnStart and
    // OnLateUpdate in this frame, but their first OnUpdate in the next.
    RunStarts();
    RunSteps(lateUpdates, &Component::_lateUpdateIndex, [](Component* component) { component->OnLateUpdate(); });
    RunHooks(Pass::Draw);
    Scheduler::RunEndOfFrame();
    FreeDestroyed();
}

void World::RunStarts()
{
    // Uses an index, because OnStart may add to the list and move its storage. Components added
    // that way are started in this loop too.
    for (size_t index = 0; index < unstarted.size(); ++index)
    {
        Component* component = unstarted[index].Get();
        // A component that was enabled, disabled and enabled again before its start is listed
        // twice; the second entry finds `_isStarted` set. One that isn't live keeps the flag
        // unset, so Join lists it again later.
        if (!component || !component->_isLive || std::exchange(component->_isStarted, true))
            continue;
        Join(component);
        Guard([&] { component->OnStart(); });
    }
    unstarted.clear();
}

template <class Step>
void World::RunSteps(std::vector<Component*>& list, int Component::* index, Step step)
{
    const size_t count = list.size();    // components that are added during the loop get their first call in the next frame
    size_t next = 0;
    size_t gaps = 0;
    // An exception leaves the inner loop, and this one resumes behind the component that threw,
    // since `next` has already moved on. If the second of three throws, `next` is 2 and the third
    // still runs.
    while (next < count)
        Guard(
            [&]
            {
                while (next < count)
                {
                    if (Component* component = list[next++])
                        step(component);
                    else
                        ++gaps;
                }
            });

    if (gaps == 0)
        return;
    // Closing the gaps moves components, so their indices must be rewritten: in [A, null, C], C
    // goes from 2 to 1. With a stale index, Leave would empty the wrong slot.
    std::erase(list, nullptr);
    for (size_t position = 0; position < list.size(); ++position)
        list[position]->*index = static_cast<int>(position);
}

void World::AddHook(Pass pass, void (*hook)())
{
    hooks[static_cast<size_t>(pass)].push_back(hook);
}

void World::RunHooks(Pass pass)
{
    for (void (*hook)() : hooks[static_cast<size_t>(pass)])
        Guard(hook);
}

void World::Post(std::function<void()> action)
{
    const std::lock_guard lock(postedMutex);
    posted.push_back(std::move(action));
}

void World::RunPosted()
{
    // The actions are moved out so that they run without the lock. One that calls Post can then
    // take the mutex, and its new action waits for the next frame.
    std::vector<std::function<void()>> actions;
    {
        const std::lock_guard lock(postedMutex);
        std::swap(actions, posted);
    }
    for (const std::function<void()>& action : actions)
        Guard(action);
}

void World::LogFailure(const std::exception& error)
{
    MyDebug::LogError(std::string("> World: a callback failed: ") + error.what());
}

// --- finding objects ---

Object* FindObject(std::string_view name)
{
    return Find(World::Roots(), [&](const Object& object) { return object.name == name; });
}

std::vector<Object*> FindObjectsWithTag(std::string_view tag)
{
    // Filled with parents before their children. Tags are empty by default, so an empty `tag`
    // finds the active objects without one.
    std::vector<Object*> found;
    CollectTagged(World::Roots(), tag, found);
    return found;
}
