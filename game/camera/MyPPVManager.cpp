#include "game/camera/MyPPVManager.h"

#include "engine/base/MyDebug.h"
#include "game/camera/MyCameraController.h"

LAYOUT(MyPPVManager);

Ref<MyPPVManager> MyPPVManager::instance;

void MyPPVManager::OnCreate()
{
    if (!instance)
        instance = this;
    _mainCamera = GetComponent<Camera>();
}

void MyPPVManager::EnableDepthOfField(const Object* target)
{
    UpdateDepthOfField(target);
    MyDebug::Log("> EnableDepthOfField, target name: " + target->name + ", dist: " + std::to_string(_mainCamera->focusDistance));
}

void MyPPVManager::UpdateDepthOfField(const Object* target)
{
    _mainCamera->focusDistance = glm::distance(_mainCamera->Owner()->Position(), target->Position());
}

void MyPPVManager::DisableDepthOfField()
{
    _mainCamera->focusDistance = 0;
    MyCameraController::instance->DisableDepthTextureMode();
}
