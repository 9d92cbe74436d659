/*
 * Maintains the tree of objects, with their components, activity and transforms. Position,
 * rotation and scale are stored relative to the parent, and setters for world space convert to
 * local values first. World matrices are computed when read and kept until a change marks them
 * outdated. Activity, by contrast, is passed down the tree at once, and only then does
 * World::Settle get the affected components.
 */
#include "engine/objects/Object.h"

#include "engine/layout/Layout.h"
#include "engine/objects/World.h"

namespace
{
// Each distinct tag is stored once and never removed, so the indices that objects hold stay valid.
std::vector<std::string>& Tags()
{
    static std::vector<std::string> tags{""};
    return tags;
}

// Multiplies as if both matrices had a last row of 0, 0, 0, 1. The axes get a fourth value of 0,
// so the parent's position doesn't shift them; the position gets 1, so it does.
glm::mat4x3 Combine(const glm::mat4x3& parent, const glm::mat4x3& local)
{
    glm::mat4x3 world;
    for (int column = 0; column < 3; ++column)
        world[column] = parent * Vector4(local[column], 0);
    world[3] = parent * Vector4(local[3], 1);
    return world;
}
}

// Turns about z first, then x, then y. Quaternions take half the angle: 90° about x gives a w and
// x of about 0.707.
Quaternion FromAngles(Vector3 degrees)
{
    const Vector3 half = glm::radians(degrees) * 0.5f;
    const Quaternion x(std::cos(half.x), std::sin(half.x), 0, 0);
    const Quaternion y(std::cos(half.y), 0, std::sin(half.y), 0);
    const Quaternion z(std::cos(half.z), 0, 0, std::sin(half.z));
    return y * x * z;
}

// Reverses FromAngles, with results from 0 up to 360°. The rotation survives, but not always the
// same numbers: 100° about x comes back as 80, 180, 180.
Vector3 ToAngles(Quaternion rotation)
{
    const glm::mat3 axes = glm::mat3_cast(glm::normalize(rotation));
    // Rounding can push the value slightly past 1, for which asin would return NaN.
    const float sine = glm::clamp(-axes[2][1], -1.0f, 1.0f);
    Vector3 angles(std::asin(sine), std::atan2(axes[2][0], axes[2][2]), std::atan2(axes[0][1], axes[1][1]));
    if (std::abs(sine) > 0.999999f)    // gimbal lock: at ±90° about x, rotations about y and z are the same, so use only y
        angles = {angles.x, std::atan2(-axes[0][2], axes[0][0]), 0};

    angles = glm::degrees(angles);
    // Turns -30 into 330, but a tiny negative such as -0.00005 into 0, so that rounding errors
    // don't show up as almost 360.
    for (int axis = 0; axis < 3; ++axis)
        if (angles[axis] < 0)
            angles[axis] = angles[axis] > -1e-4f ? 0 : angles[axis] + 360;
    return angles;
}

Object::~Object()
{
    // Steps to the next component before deleting the current one, whose `_next` can't be read
    // afterwards.
    for (Component* component = _components; component;)
        delete std::exchange(component, component->_next);
    for (Object* child : _children)
        delete child;
}

const std::string& Object::Tag() const
{
    return Tags()[_tag];
}

void Object::SetTag(std::string_view tag)
{
    std::vector<std::string>& tags = Tags();
    const auto found = std::ranges::find(tags, tag);
    // Must come before emplace_back, which may invalidate `found`. For a new tag this is already
    // the right index: with three tags stored, it is 3.
    _tag = static_cast<uint16_t>(found - tags.begin());
    if (found == tags.end())
        tags.emplace_back(tag);
}

// --- components ---

void Object::Add(Component* component)
{
    // Walks to the null pointer at the end of the list, which is `_components` itself if the list
    // is empty. Components thus stay in the order in which they were added.
    Component** last = &_components;
    while (*last)
        last = &(*last)->_next;
    *last = component;
    component->_owner = this;

    const Ref<Component> added(component);
    World::Settle({&added, 1});
}

std::vector<Component*> Object::Components() const
{
    return GetComponents<Component>();
}

// Stops at the first component for which Layout::Call returns true.
bool Object::Call(std::string_view function)
{
    for (Component* component : Components())
        if (Layout::Call(*component, function))
            return true;
    return false;
}

// --- activation ---

void Object::SetActive(bool isActive)
{
    if (_isActive == isActive)
        return;

    _isActive = isActive;
    ActivityChanged();
}

void Object::ActivityChanged()
{
    const bool before = _isActiveInHierarchy;
    // Updates the flags of the whole subtree before Settle sees any component. If this object's
    // own flag stays the same, nothing below it has changed either.
    UpdateActivity(!_parent || _parent->_isActiveInHierarchy);
    if (before == _isActiveInHierarchy)
        return;

    std::vector<Ref<Component>> components;
    World::Collect(this, components);
    World::Settle(components);
}

void Object::UpdateActivity(bool isParentActive)
{
    // An inactive child stays inactive when its parent is activated, and the early return then
    // skips its subtree, which is already inactive.
    const bool isActive = isParentActive && _isActive && !_isBuilding && !_isDestroying;
    if (_isActiveInHierarchy == isActive)
        return;

    _isActiveInHierarchy = isActive;
    for (Object* child : _children)
        child->UpdateActivity(isActive);
}

// --- the object tree ---

std::vector<Object*>& Object::Siblings() const
{
    return _parent ? _parent->_children : World::_roots;
}

// Follows a path such as "panel/title" one name at a time. It enters only the first child with a
// matching name.
Object* Object::Child(std::string_view path) const
{
    const size_t slash = path.find('/');
    for (Object* child : _children)
        if (child->name == path.substr(0, slash))
            return slash == path.npos ? child : child->Child(path.substr(slash + 1));
    return nullptr;
}

// Keeps the local transform, so the object may move in the world; SetParent prevents that. An
// object can't be attached to itself or its descendants, as that would make a loop in the tree.
void Object::AttachTo(Object* parent)
{
    if (parent == _parent || (parent && parent->IsChildOf(this)))
        return;

    // Siblings() depends on `_parent`, so the object must leave the old list before `_parent`
    // changes.
    std::erase(Siblings(), this);
    _parent = parent;
    Siblings().push_back(this);
    TransformChanged();
    ActivityChanged();
}

void Object::SetParent(Object* parent)
{
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = Scale();
    AttachTo(parent);
    SetPosition(position);
    SetRotation(rotation);
    // An object of scale 2 under a parent of scale 4 gets the local scale 0.5; under a parent of
    // scale 0, it gets 2.
    const Vector3 parentScale = _parent ? _parent->Scale() : Vector3(1);
    // If the parent's scale is 0, which happens at the start of an opening animation, no local scale can preserve the object's size. Use
    // the scale that will be right when the parent's scale is 1.
    SetLocalScale(glm::mix(scale / parentScale, scale, glm::equal(parentScale, Vector3(0))));
}

int Object::SiblingIndex() const
{
    const std::vector<Object*>& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void Object::SetSiblingIndex(int index)
{
    std::vector<Object*>& siblings = Siblings();
    std::erase(siblings, this);
    // The limit is the size without this object: among four siblings, an index of 9 becomes 3, the
    // last place.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

// Also returns true for the object itself, and false if `ancestor` is null.
bool Object::IsChildOf(const Object* ancestor) const
{
    const Object* object = this;
    while (object && object != ancestor)
        object = object->_parent;
    return object != nullptr;
}

void Object::KeepAcrossScenes()
{
    if (_parent)
        SetParent(nullptr);
    _isPersistent = true;
}

// --- the transform ---

void Object::MarkMatrixOutdated()
{
    _isMatrixOutdated = true;
    for (Object* child : _children)
        child->TransformChanged();
}

const glm::mat4x3& Object::WorldMatrix() const
{
    if (!_isMatrixOutdated)
        return _worldMatrix;

    const glm::mat3 axes = glm::mat3_cast(_rotation);
    const glm::mat4x3 local(axes[0] * _scale.x, axes[1] * _scale.y, axes[2] * _scale.z, _position);
    // Asking the parent for its matrix first brings all outdated ancestors up to date.
    _worldMatrix = _parent ? Combine(_parent->WorldMatrix(), local) : local;
    _isMatrixOutdated = false;
    ++_transformVersion;
    return _worldMatrix;
}

uint32_t Object::TransformVersion() const
{
    // Changes are counted only when the matrix is recomputed, so a pending one must be applied
    // first. Several changes between two reads count as one.
    WorldMatrix();
    return _transformVersion;
}

Quaternion Object::Rotation() const
{
    return _parent ? _parent->Rotation() * _rotation : _rotation;
}

Vector3 Object::Scale() const
{
    const glm::mat4x3& world = WorldMatrix();
    const glm::mat3 axes = glm::mat3_cast(Rotation());
    // Measures each matrix column along its rotated axis. Unlike a column's length, this keeps the
    // sign of a negative scale.
    return {glm::dot(world[0], axes[0]), glm::dot(world[1], axes[1]), glm::dot(world[2], axes[2])};
}

void Object::SetPosition(Vector3 position)
{
    // Under a parent with a scale of 0, ToLocal returns 0, so the object lands on the parent's
    // origin.
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void Object::SetRotation(Quaternion rotation)
{
    SetLocalRotation(_parent ? glm::inverse(_parent->Rotation()) * rotation : rotation);
}

Vector3 Object::ToLocal(Vector3 worldPoint) const
{
    const glm::mat4x3& world = WorldMatrix();
    const glm::mat3 axes(world);
    return glm::determinant(axes) == 0 ? Vector3(0) : glm::inverse(axes) * (worldPoint - world[3]);    // no inverse exists if a scale is 0
}

// Points the object's z axis at the target, and its y axis as close to `up` as that allows. A
// target at the object's own position gives no direction, so the rotation stays.
void Object::LookAt(Vector3 target, Vector3 up)
{
    const Vector3 offset = target - Position();
    if (glm::length(offset) < 1e-6f)
        return;

    const Vector3 forward = glm::normalize(offset);
    Vector3 right = glm::cross(up, forward);
    if (glm::length(right) < 1e-6f)    // `up` and the direction are parallel, as when looking straight up
        right = glm::cross(Vector3(0, 0, -1), forward);
    right = glm::normalize(right);
    SetRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

void Object::Rotate(Vector3 degrees)
{
    // Multiplying on the right turns the object about its own axes, while the overload below
    // multiplies on the left to turn it about a world axis. Normalising keeps rounding errors from
    // adding up over many calls.
    SetLocalRotation(glm::normalize(_rotation * FromAngles(degrees)));
}

void Object::Rotate(Vector3 worldAxis, float degrees)
{
    SetRotation(glm::normalize(glm::angleAxis(glm::radians(degrees), glm::normalize(worldAxis)) * Rotation()));
}
