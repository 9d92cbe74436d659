#pragma once

#include "engine/objects/Object.h"

// The tree of all objects, and the frame loop that runs them.
class World
{
public:
    static Object* Create(std::string_view name, Object* parent = nullptr);    // the object gets its parent's layer

    // Keeps an object inactive while its components and descendants are added. The object becomes active at the end of the scope, so every
    // OnCreate already finds the complete tree.
    class BuildScope
    {
    public:
        explicit BuildScope(Object* root);    // `root` must be new and have no components yet
        ~BuildScope();

    private:
        Ref<Object> _root;
    };

    // Destroy an object, with all its descendants, or a single component. Refs to them become empty at once, but the memory is freed only
    // at the end of the frame, so that functions still running can finish. `nullptr` is ignored.
    static void Destroy(Object* object);
    static void Destroy(Component* component);
    static void DestroyAll(bool alsoPersistent);    // false keeps the objects for which KeepAcrossScenes was called
    static void Reset();                            // removes all objects, tasks and posted actions

    static const std::vector<Object*>& Roots() { return _roots; }

    // Runs one frame. `seconds` is the time since the last one.
    static void Frame(double seconds);

    // The points in each frame at which other parts of the engine can run functions, from first to last.
    enum class Pass
    {
        Input,     // before OnUpdate: touches and network replies
        Tweens,    // after OnUpdate and before the tasks
        Agents,    // after the tasks: path finding and trigger volumes
        Animation,
        Draw    // after OnLateUpdate
    };

    // Calls `hook` in every frame, during this pass. Hooks of the same pass run in the order in which they were added.
    static void AddHook(Pass pass, void (*hook)());

    // Runs an action on the main thread at the beginning of the next frame. Any thread may call this function.
    static void Post(std::function<void()> action);

    // Calls a function. If it throws an exception, logs it and carries on, so that one faulty function doesn't end the game.
    template <class Call>
    static void Guard(Call&& call)
    {
        try
        {
            call();
        }
        catch (const std::exception& error)
        {
            LogFailure(error);
        }
    }

private:
    friend class Object;
    friend class Component;

    static std::vector<Object*> _roots;

    static void LogFailure(const std::exception& error);
    static void Collect(const Object* object, std::vector<Ref<Component>>& components);    // includes the components of all descendants
    static void Settle(std::span<const Ref<Component>> components);
    static void Join(Component* component);     // adds the component to the lists from which Frame calls OnStart, OnUpdate and OnLateUpdate
    static void Leave(Component* component);    // removes the component from the lists to which Join has added it
    static void RunStarts();
    template <class Step>
    static void RunSteps(std::vector<Component*>& list, int Component::* index, Step step);
    static void RunPosted();
    static void RunHooks(Pass pass);
    static void Expire(Object* object);
    static void Expire(Component* component);

    // Returns whether a task started with Outlive still uses the object, a descendant or one of their components.
    static bool IsStillNeeded(const Object* object);

    static void FreeDestroyed();
};

// Returns the first active object with this name, or `nullptr` if there is none. Parents are checked before their children.
Object* FindObject(std::string_view name);
std::vector<Object*> FindObjectsWithTag(std::string_view tag);

// Return the first component of a class, or all of them. Only active objects are searched, in tree order.
template <class T>
T* FindComponent()
{
    for (const Object* root : World::Roots())
        if (T* found = root->GetComponentInChildren<T>())
            return found;
    return nullptr;
}

template <class T>
std::vector<T*> FindComponents()
{
    std::vector<T*> found;
    for (const Object* root : World::Roots())
        for (T* match : root->GetComponentsInChildren<T>())
            found.push_back(match);
    return found;
}
