#pragma once

#include "engine/base/Enum.h"

ENUM(Permission, Location, Photos)

ENUM(PermissionAnswer, Denied, Granted,
     ShouldAsk)    // the player refused, but the game may ask again

// The permissions that the player has granted to the game on this device. On a phone, the system asks the player. A desktop grants every
// request without asking, unless a test changes `answer`.
class Permissions
{
public:
    PermissionAnswer answer = PermissionAnswer::Granted;    // the answer to every request

    static Permissions& Current();    // returns the singleton, which is reset when the game restarts

    bool Has(Permission permission) const;    // returns whether the player has granted this permission, as stored in the profile

    void Request(Permission permission, const std::function<void(PermissionAnswer)>& callback);

    // Opens the page in the system's settings where the player can grant permissions. A desktop has no such page, so this function simply
    // grants all permissions.
    void OpenAppSetting();
};
