#pragma once

#include "engine/device/Permissions.h"
#include "engine/tasks/Task.h"

// Asks the player for what the device lets a game do only then. Whoever needs it asks, waits, and looks whether it is allowed now:
//
//     co_await MyPermissionManager::ProcesPermissionForSavePhoto();
//     if (!MyPermissionManager::HasPermissionForSavePhoto())
//         co_return;
class MyPermissionManager
{
public:
    static bool HasPermissionForLocationService() { return Permissions::Current().Has(Permission::Location); }

    static bool HasPermissionForSavePhoto() { return Permissions::Current().Has(Permission::Photos); }

    static Task ProcessPermissionForLocationService();    // tells first what it is for, once in a run
    static Task ProcesPermissionForSavePhoto();
    static Task AskToAllowPhotos();    // on the system's page about this game
};
