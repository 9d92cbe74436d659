#pragma once

#include "engine/objects/World.h"

// Helper functions for the object tree.
class WorldObjectExtension
{
public:
    static void EnsureLoaded(Object* object);    // briefly activates an inactive object, so that its components run OnCreate()
    static void RemoveChilds(Object* object);

    // These functions search depth-first, a parent before its children. They return nullptr if no object has exactly this name.
    static Object* Find(std::string_view objName);                          // searches the active roots of the scene and their descendants
    static Object* Find(std::string_view objName, std::string_view tag);    // searches the objects with this tag and their descendants
    static Object* FindChild(Object* item, std::string_view objName);       // searches `item` and its descendants

    static void SetChildLayer(Object* object, Layer layer);    // sets the layer of all descendants, but not of the object itself

    // Sets the layer of all descendants, except for direct children with a T component and everything below them.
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

    // Appends the T components of all descendants to `childList`, depth-first.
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
