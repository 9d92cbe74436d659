#pragma once

#include "engine/objects/Component.h"

// The actions on the account page of the settings. Each starts a task that asks the player whatever it needs to know, waits for the
// platform and reports the result. The task continues even if the player closes the settings.
class AccountActions
{
public:
    static void SignIn();
    static void SignOut();
    static void SaveToCloud();
    static void LoadFromCloud();
    static void DeleteUser();
};
