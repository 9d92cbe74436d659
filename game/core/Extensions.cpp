#include "game/core/Extensions.h"

void WorldObjectExtension::EnsureLoaded(Object* object)
{
    if (object->IsActiveInHierarchy())
        return;
    object->SetActive(true);
    object->SetActive(false);
}

void WorldObjectExtension::RemoveChilds(Object* object)
{
    const std::vector<Object*> children = object->Children();
    for (Object* child : children)
        child->SetParent(nullptr);
    for (Object* child : children)
        World::Destroy(child);
}

Object* WorldObjectExtension::Find(std::string_view objName)
{
    for (Object* root : World::Roots())
        if (Object* found = root->IsActiveInHierarchy() ? FindChild(root, objName) : nullptr)
            return found;
    return nullptr;
}

Object* WorldObjectExtension::Find(std::string_view objName, std::string_view tag)
{
    for (Object* tagged : FindObjectsWithTag(tag))
        if (Object* found = FindChild(tagged, objName))
            return found;
    return nullptr;
}

Object* WorldObjectExtension::FindChild(Object* item, std::string_view objName)
{
    if (item->name == objName)
        return item;
    for (Object* child : item->Children())
        if (Object* found = FindChild(child, objName))
            return found;
    return nullptr;
}

void WorldObjectExtension::SetChildLayer(Object* object, Layer layer)
{
    for (Object* child : object->Children())
    {
        child->layer = layer;
        SetChildLayer(child, layer);
    }
}
