#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

// Which objects a camera draws and a touch may reach.
ENUM(Layer, Default, UI, Sky, Photo, Hidden = 31)

// Turns about z, then x, then y, in degrees. ToAngles reads them back in 0..360.
Quaternion FromAngles(Vector3 degrees);
Vector3 ToAngles(Quaternion rotation);

// A thing in the world or in the interface: a place in one tree, with components that give it its behaviour.
// Axes: x right, y up, z forward.
class Object final : public Entity, public Tweenable<Object>
{
public:
    std::string name;
    Layer layer = Layer::Default;

    const std::string& Tag() const;
    void SetTag(std::string_view tag);

    // Components
    template <class T, class... Arguments>
    T* AddComponent(Arguments&&... arguments)
    {
        T* component = Component::New<T>(std::forward<Arguments>(arguments)...);
        Add(component);
        return component;
    }

    void Add(Component* component);    // takes it over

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
    T* GetComponentInParent() const;    // here, else above
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const;    // here, else below
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const;    // here and below
    std::vector<Component*> Components() const;

    // Calls an operation that its components tell in their LAYOUT; false when none has it.
    bool Call(std::string_view operation);

    // Activity. Inactive objects get no frames, yet keep their place, their operations and their tasks.
    bool IsActive() const { return _isActive; }

    bool IsActiveInHierarchy() const { return _isActiveInHierarchy; }

    void SetActive(bool isActive);

    // The tree
    Object* Parent() const { return _parent; }

    const std::vector<Object*>& Children() const { return _children; }

    Object* Child(std::string_view name) const;    // a direct child, or a path like "body/head"
    void SetParent(Object* parent);                // keeps its place in the world
    void AttachTo(Object* parent);                 // keeps its local pose
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    bool IsChildOf(const Object* ancestor) const;    // also of itself
    void KeepAcrossScenes();

    bool IsPersistent() const { return _isPersistent; }

    // Its pose below its parent
    Vector3 LocalPosition() const { return _position; }

    Quaternion LocalRotation() const { return _rotation; }

    Vector3 LocalAngles() const { return ToAngles(_rotation); }

    Vector3 LocalScale() const { return _scale; }

    void SetLocalPosition(Vector3 position)
    {
        _position = position;
        PoseChanged();
    }

    void SetLocalRotation(Quaternion rotation)
    {
        _rotation = rotation;
        PoseChanged();
    }

    void SetLocalAngles(Vector3 degrees) { SetLocalRotation(FromAngles(degrees)); }

    void SetLocalScale(Vector3 scale)
    {
        _scale = scale;
        PoseChanged();
    }

    void SetLocalScale(float scale) { SetLocalScale(Vector3(scale)); }

    // Its pose in the world
    Vector3 Position() const { return WorldMatrix()[3]; }

    Quaternion Rotation() const;

    Vector3 Angles() const { return ToAngles(Rotation()); }

    Vector3 Scale() const;    // without what turned parents skew
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);

    void SetAngles(Vector3 degrees) { SetRotation(FromAngles(degrees)); }

    const glm::mat4x3& WorldMatrix() const;

    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }

    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }

    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }

    Vector3 ToWorld(Vector3 localPoint) const { return WorldMatrix() * Vector4(localPoint, 1); }

    Vector3 ToLocal(Vector3 worldPoint) const;
    void LookAt(Vector3 target, Vector3 up = {0, 1, 0});
    void Rotate(Vector3 degrees);    // about its own axes
    void Rotate(Vector3 worldAxis, float degrees);

    // Changes whenever its place in the world does: for what caches something made from it.
    uint32_t TransformVersion() const;

private:
    friend class World;

    explicit Object(std::string_view name) : name(name) {}

    ~Object() override;

    // Whoever's pose is stale has only stale children, so a second change of a frame costs nothing.
    void PoseChanged()
    {
        if (!_isPoseStale)
            MakePoseStale();
    }

    void MakePoseStale();
    void ActivityChanged();
    void UpdateActivity(bool isParentActive);
    std::vector<Object*>& Siblings() const;

    Object* _parent = nullptr;
    std::vector<Object*> _children;
    Component* _components = nullptr;
    Vector3 _position{0};
    Quaternion _rotation{1, 0, 0, 0};
    Vector3 _scale{1};
    mutable glm::mat4x3 _world{1};
    mutable uint32_t _poseVersion = 1;
    uint16_t _tag = 0;
    bool _isActive = true;
    bool _isActiveInHierarchy = false;
    bool _isPersistent = false;
    bool _isDestroying = false;
    bool _isBuilding = false;    // its layout is still being read: nothing of it runs yet
    mutable bool _isPoseStale = true;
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
