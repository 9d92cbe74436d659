#include "engine/render/Camera.h"

LAYOUT(Camera, projection, fieldOfView, viewHeight, nearPlane, farPlane, focusDistance, layers, depth, target, targetSize);

bool ParseValue(std::string_view text, LayerMask& value)
{
    std::vector<Layer> layers;
    if (!ParseValue(text, layers))
        return false;
    value.bits = 0;
    for (const Layer layer : layers)
        value.Add(layer);
    return true;
}

std::vector<Camera*> Camera::InOrder()
{
    std::vector<Camera*> all = All();
    std::ranges::stable_sort(all, {}, [](const Camera* camera) { return std::pair(camera->target.empty(), camera->depth); });
    return all;
}

Camera* Camera::Main()
{
    const std::vector<Camera*> all = InOrder();
    const auto onScreen = std::ranges::find_if(all, [](const Camera* camera) { return camera->target.empty(); });
    return onScreen == all.end() ? nullptr : *onScreen;
}

Vector2 Camera::ViewportSize() const
{
    return target.empty() ? Vector2(Screen::Width(), Screen::Height()) : targetSize;
}

Matrix4 Camera::ViewMatrix() const
{
    const Quaternion turnedBack = glm::conjugate(Owner()->Rotation());
    Matrix4 view = glm::mat4_cast(turnedBack);
    view[3] = Vector4(turnedBack * -Owner()->Position(), 1);
    return view;
}

Matrix4 Camera::ProjectionMatrix() const
{
    const float aspect = ViewportSize().x / ViewportSize().y;
    if (projection == ::Projection::Perspective)
        return glm::perspective(glm::radians(fieldOfView), aspect, nearPlane, farPlane);
    const float halfHeight = viewHeight / 2, halfWidth = halfHeight * aspect;
    return glm::ortho(-halfWidth, halfWidth, -halfHeight, halfHeight, nearPlane, farPlane);
}

// Returns half the width and half the height of what the camera sees at this distance, in metres.
Vector2 Camera::HalfViewAt(float distance) const
{
    const float half = projection == ::Projection::Perspective ? std::tan(glm::radians(fieldOfView) / 2) * distance : viewHeight / 2;
    return {half * ViewportSize().x / ViewportSize().y, half};
}

Vector3 Camera::ToView(Vector3 worldPoint) const
{
    const Vector3 inCamera = ViewMatrix() * Vector4(worldPoint, 1);
    const float distance = std::abs(inCamera.z) < 1e-6f ? 1e-6f : inCamera.z;    // never 0, to avoid a division by zero in the next line
    return {Vector2(inCamera) / HalfViewAt(distance) / 2.0f + 0.5f, inCamera.z};
}

Vector3 Camera::ToScreen(Vector3 worldPoint) const
{
    return ToView(worldPoint) * Vector3(ViewportSize(), 1);
}

Vector3 Camera::ToWorld(Vector3 screenPoint) const
{
    const Vector2 fromAxis = (Vector2(screenPoint) / ViewportSize() * 2.0f - 1.0f) * HalfViewAt(screenPoint.z);
    return Owner()->Position() + Owner()->Rotation() * Vector3(fromAxis, screenPoint.z);
}

Ray Camera::RayThrough(Vector2 screenPoint) const
{
    const Vector3 from = projection == ::Projection::Perspective ? Owner()->Position() : ToWorld({screenPoint, 0});
    return {from, glm::normalize(ToWorld({screenPoint, 1}) - from)};
}
