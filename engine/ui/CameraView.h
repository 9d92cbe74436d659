#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Widget.h"

// A view of the world within the interface: what a camera of its own sees. One at a time is shown.
//
//     <CameraView id="screen"/>        screen->LookThrough(camera);
class CameraView : public Widget
{
public:
    static constexpr std::string_view Target = "outlook";

    void LookThrough(Camera* camera);

protected:
    void OnLateUpdate() override;
    void OnDraw(Painter& painter) const override;

private:
    void Fit();    // a pixel for each of the screen's

    Ref<Camera> _camera;
};
