#include "game/sky/SkyWeather.h"

#include "engine/layout/Layout.h"
#include "engine/render/Camera.h"

LAYOUT(SkyWeather);

void SkyWeather::OnLateUpdate()
{
    if (const Camera* camera = Camera::Main())
        Owner()->SetPosition(camera->Owner()->Position());
}
