#pragma once

#include "engine/objects/Component.h"

// Signing in and out, the garden's copy in the cloud, and the end of an account, step by step. Each goes on to its end, whatever becomes of the
// popup that asked for it.
class AccountActions
{
public:
    static void SignIn();
    static void SignOut();
    static void SaveToCloud();
    static void LoadFromCloud();
    static void DeleteUser();
};
