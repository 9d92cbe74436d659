#pragma once

#include "engine/objects/Object.h"

// All objects, and the frames that they live in.
class World
{
public:
    static Object* Create(std::string_view name, Object* parent = nullptr);    // on the layer of its parent

    // Makes a tree of objects whole before anything of it runs.
    class BuildScope
    {
    public:
        explicit BuildScope(Object* root);    // a new one, still without components
        ~BuildScope();

    private:
        Ref<Object> _root;
    };

    // Gone for everybody at once; the memory goes at the end of the frame.
    static void Destroy(Object* object);
    static void Destroy(Component* component);
    static void DestroyAll(bool alsoPersistent);
    static void Reset();    // ends everything: objects, tasks and what was posted

    static const std::vector<Object*>& Roots() { return _roots; }

    // One frame of this many seconds, in the order in which everything happens in each frame.
    static void Frame(double seconds);

    // Where the parts of the engine take their turn. Each hook runs in every frame, in the order in which hooks of a pass were added.
    enum class Pass
    {
        Input,
        Tweens,
        Agents,
        Animation,
        Layout,
        Billboards,
        Draw
    };
    static void AddHook(Pass pass, void (*hook)());

    // Runs in the next frame on the main thread, whoever calls.
    static void Post(std::function<void()> action);

    // Calls game code: an error that it throws is logged, and the game goes on.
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
    static void Collect(const Object* object, std::vector<Ref<Component>>& components);
    static void Settle(std::span<const Ref<Component>> components);
    static void Join(Component* component);
    static void Leave(Component* component);
    static void RunStarts();
    template <class Step>
    static void RunSteps(std::vector<Component*>& list, int Component::* index, Step step);
    static void RunPosted();
    static void RunHooks(Pass pass);
    static void Expire(Object* object);
    static void Expire(Component* component);
    static bool IsStillNeeded(const Object* object);
    static void Remove();
};

// The first active object with this name, a parent before its children.
Object* FindObject(std::string_view name);
std::vector<Object*> FindObjectsWithTag(std::string_view tag);

// The components of a kind on active objects, in the order of the tree.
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
