#pragma once

#include "engine/base/Enum.h"

ENUM(Permission, Location, Photos)

ENUM(PermissionAnswer, Denied, Granted,
     ShouldAsk)    // not now; one may ask again

// What the game may do on the device. A phone's system asks the player; here everything is granted that the game asks for, unless a test refuses.
class Permissions
{
public:
    PermissionAnswer answer = PermissionAnswer::Granted;    // to the system's question

    static Permissions& Current();    // new in each run of the game

    bool Has(Permission permission) const;    // the device remembers it

    void Request(Permission permission, const std::function<void(PermissionAnswer)>& callback);

    // The system's page about this game. Here it is one switch, which the player turns on.
    void OpenAppSetting();
};
