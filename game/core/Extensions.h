#pragma once

#include "engine/objects/World.h"

// Small routines on the tree of objects.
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
