#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

// Groups of objects. Each camera draws only certain layers, and each ray cast tests only certain layers. By default, both skip Hidden.
ENUM(Layer, Default, UI, Sky, Photo, Hidden = 31)

// Convert between a rotation and its Euler angles. The angles are in degrees, about the fixed axes of the parent: first z, then x, then y.
// ToAngles returns angles from 0 to 360.
Quaternion FromAngles(Vector3 degrees);
Vector3 ToAngles(Quaternion rotation);

// Anything in the 3D world or the UI: a node in the object tree, with a transform. Components give the object its appearance and behaviour.
// The axes are left-handed: x points right, y up, z forward.
class Object final : public Entity, public Tweenable<Object>
{
public:
    std::string name;
    Layer layer = Layer::Default;

    const std::string& Tag() const;    // a label for FindObjectsWithTag; empty by default
    void SetTag(std::string_view tag);

    // Components
    template <class T, class... Arguments>
    T* AddComponent(Arguments&&... arguments)
    {
        T* component = Component::New<T>(std::forward<Arguments>(arguments)...);
        Add(component);
        return component;
    }

    void Add(Component* component);    // takes ownership

    template <class T>
    T* GetComponent() const
    {
        for (Component* component = _components; component; component = component->_next)
            if (auto* found = dynamic_cast<T*>(component))
                return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const;
    template <class T>
    T* GetComponentInParent() const;    // searches this object, then its ancestors
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const;    // searches this object, then its descendants
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const;    // searches this object and its descendants
    std::vector<Component*> Components() const;

    // Calls the function with this name, which must have no parameters, on the first component that registers it with LAYOUT. Returns false
    // if there is none.
    bool Call(std::string_view function);

    // Activation. An inactive object and its descendants aren't drawn, and their components aren't updated, but their tasks continue.
    bool IsActive() const { return _isActive; }    // returns the value set by SetActive, even if an ancestor is inactive

    bool IsActiveInHierarchy() const { return _isActiveInHierarchy; }    // returns true if the object and all its ancestors are active

    void SetActive(bool isActive);

    // The object tree
    Object* Parent() const { return _parent; }    // `nullptr` for a root

    const std::vector<Object*>& Children() const { return _children; }

    Object* Child(std::string_view path) const;    // finds a descendant by its path, such as "head" or "body/head"; `nullptr` if none
    void SetParent(Object* parent);                // keeps the world transform; `nullptr` makes the object a root
    void AttachTo(Object* parent);                 // keeps the local transform, so the world transform can change
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsChildOf(const Object* ancestor) const;    // returns true if `ancestor` is this object itself, or one of its ancestors
    void KeepAcrossScenes();                         // makes the object a root that stays when another scene is loaded

    bool IsPersistent() const { return _isPersistent; }    // returns whether KeepAcrossScenes was called

    // Local transform, relative to the parent
    Vector3 LocalPosition() const { return _position; }

    Quaternion LocalRotation() const { return _rotation; }

    Vector3 LocalAngles() const { return ToAngles(_rotation); }

    Vector3 LocalScale() const { return _scale; }

    void SetLocalPosition(Vector3 position)
    {
        _position = position;
        TransformChanged();
    }

    void SetLocalRotation(Quaternion rotation)
    {
        _rotation = rotation;
        TransformChanged();
    }

    void SetLocalAngles(Vector3 degrees) { SetLocalRotation(FromAngles(degrees)); }

    void SetLocalScale(Vector3 scale)
    {
        _scale = scale;
        TransformChanged();
    }

    void SetLocalScale(float scale) { SetLocalScale(Vector3(scale)); }

    // World transform
    Vector3 Position() const { return WorldMatrix()[3]; }

    Quaternion Rotation() const;

    Vector3 Angles() const { return ToAngles(Rotation()); }

    Vector3 Scale() const;    // ignores the shear that a rotated object gets from a parent with a non-uniform scale
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    void SetAngles(Vector3 degrees) { SetRotation(FromAngles(degrees)); }

    const glm::mat4x3& WorldMatrix() const;

    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }

    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }

    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }

    Vector3 ToWorld(Vector3 localPoint) const { return WorldMatrix() * Vector4(localPoint, 1); }

    Vector3 ToLocal(Vector3 worldPoint) const;
    void LookAt(Vector3 target, Vector3 up = {0, 1, 0});    // turns the object's z axis towards `target`, which is in world space
    void Rotate(Vector3 degrees);                           // about the object's own axes
    void Rotate(Vector3 worldAxis, float degrees);

    // Returns a number that changes whenever the world transform does. As long as it stays the same, values computed from the transform are
    // still valid.
    uint32_t TransformVersion() const;

private:
    friend class World;

    explicit Object(std::string_view name) : name(name) {}

    ~Object() override;

    // Marks the world matrices of this object and its descendants as outdated. If this object's matrix is already outdated, so are those of
    // its descendants, and there is nothing to do. Repeated changes therefore cost nothing until a matrix is needed.
    void TransformChanged()
    {
        if (!_isMatrixOutdated)
            MarkMatrixOutdated();
    }

    void MarkMatrixOutdated();
    void ActivityChanged();
    void UpdateActivity(bool isParentActive);
    std::vector<Object*>& Siblings() const;

    Object* _parent = nullptr;
    std::vector<Object*> _children;
    Component* _components = nullptr;    // the first in a linked list
    Vector3 _position{0};
    Quaternion _rotation{1, 0, 0, 0};
    Vector3 _scale{1};
    mutable glm::mat4x3 _worldMatrix{1};
    mutable uint32_t _transformVersion = 1;
    uint16_t _tag = 0;    // index in the list of all tags
    bool _isActive = true;
    bool _isActiveInHierarchy = false;
    bool _isPersistent = false;
    bool _isDestroying = false;
    bool _isBuilding = false;    // whether a World::BuildScope is still open for this object; if so, its components don't run yet
    mutable bool _isMatrixOutdated = true;
};

template <class T>
std::vector<T*> Object::GetComponents() const
{
    std::vector<T*> found;
    for (Component* component = _components; component; component = component->_next)
        if (auto* match = dynamic_cast<T*>(component))
            found.push_back(match);
    return found;
}

template <class T>
T* Object::GetComponentInParent() const
{
    for (const Object* object = this; object; object = object->_parent)
        if (T* found = object->GetComponent<T>())
            return found;
    return nullptr;
}

template <class T>
T* Object::GetComponentInChildren(bool includeInactive) const
{
    if (!includeInactive && !_isActiveInHierarchy)
        return nullptr;
    if (T* found = GetComponent<T>())
        return found;
    for (const Object* child : _children)
        if (T* found = child->GetComponentInChildren<T>(includeInactive))
            return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetComponentsInChildren(bool includeInactive) const
{
    if (!includeInactive && !_isActiveInHierarchy)
        return {};

    std::vector<T*> found = GetComponents<T>();
    for (const Object* child : _children)
        for (T* match : child->GetComponentsInChildren<T>(includeInactive))
            found.push_back(match);
    return found;
}

template <class T>
T* Component::GetComponent() const
{
    return _owner->GetComponent<T>();
}

inline bool Component::IsActiveInHierarchy() const
{
    return _owner->IsActiveInHierarchy();
}
