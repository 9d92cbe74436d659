#pragma once

#include "engine/Std.h"

// The player's identity: this device's guest account or, after signing in, the platform account.
class MyAuthManager
{
public:
    static const std::string& Id();    // identifies the player to the server
    static const std::string& UserName();

    static void SetGuestAuthId();     // switches to this device's guest account; call it after SignOut()
    static bool IsAuthenticated();    // true if the player is signed in to the platform
    static void SignIn(std::function<void(bool isSuccess)> callback);
    static void SignOut();

    // These functions open a screen of the platform. They do nothing if the player isn't signed in.
    static void ShowAchievementsUI();
    static void ShowLeaderboardUI();
};
