#pragma once

#include "engine/base/Random.h"
#include "engine/objects/World.h"

// Small routines on lists and on the tree of objects.

class GenericExtension
{
public:
    // Takes one element out of the list at random; the list must have one.
    template <class T>
    static T GetRandomItem(std::vector<T>& list)
    {
        const T item = list.at(Random::Range(0, static_cast<int>(list.size())));
        list.erase(std::ranges::find(list, item));
        return item;
    }

    // For each element of the second list, its first occurrence goes from the first one.
    template <class T>
    static void RemoveRange(std::vector<T>& list, const std::vector<T>& paramList)
    {
        for (const T& item : paramList)
            if (const auto found = std::ranges::find(list, item); found != list.end())
                list.erase(found);
    }
};

class ListHelper
{
public:
    template <class List>
    static void Shuffle(List& list)
    {
        std::ranges::shuffle(list, Random::Engine());
    }
};

class WorldObjectExtension
{
public:
    static void EnsureLoaded(Object* object);    // so that its components run their creation steps
    static void RemoveChilds(Object* object);

    // Depth-first, a parent before its children, exact names.
    static Object* Find(std::string_view objName);
    static Object* Find(std::string_view objName, std::string_view tag);
    static Object* FindChild(Object* item, std::string_view objName);

    static void SetChildLayer(Object* object, Layer layer);    // all descendants, not the object itself

    // Direct children with a T keep their layer, and so does what is below them.
    template <class T>
    static void SetChildLayer(Object* object, Layer layer)
    {
        for (Object* child : object->Children())
        {
            if (child->GetComponent<T>())
                continue;
            child->layer = layer;
            SetChildLayer(child, layer);
        }
    }

    // The components of a kind below an object, depth-first.
    template <class T>
    static void FindComponentsOfType(const Object* object, std::vector<T*>& childList)
    {
        for (const Object* child : object->Children())
        {
            if (T* component = child->GetComponent<T>())
                childList.push_back(component);
            FindComponentsOfType(child, childList);
        }
    }
};
