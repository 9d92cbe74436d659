#pragma once

#include "engine/device/Permissions.h"
#include "engine/tasks/Task.h"

// Asks the player for device permissions. After waiting for the answer, check whether the permission was granted:
//
//     co_await MyPermissionManager::ProcesPermissionForSavePhoto();
//     if (!MyPermissionManager::HasPermissionForSavePhoto())
//         co_return;
class MyPermissionManager
{
public:
    static bool HasPermissionForLocationService() { return Permissions::Current().Has(Permission::Location); }

    static bool HasPermissionForSavePhoto() { return Permissions::Current().Has(Permission::Photos); }

    // Asks for the player's location. The first time in a session, also explains why the game needs it.
    static Task ProcessPermissionForLocationService();
    static Task ProcesPermissionForSavePhoto();
    static Task AskToAllowPhotos();    // offers to open the device's settings for this game
};
