#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Widget.h"

// Shows the 3D world as seen by a second camera. Only one CameraView can be visible at a time, because they all share one texture.
//
//     <CameraView id="screen"/>        screen->LookThrough(camera);
class CameraView : public Widget
{
public:
    static constexpr std::string_view Target = "cameraView";    // the name of the texture, see Camera::target

    void LookThrough(Camera* camera);

protected:
    void OnLateUpdate() override;
    void OnDraw(Painter& painter) const override;

private:
    void Fit();    // resizes the texture to match the widget's size on the screen

    Ref<Camera> _camera;
};
