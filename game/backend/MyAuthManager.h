#pragma once

#include "engine/Std.h"

// Who the player is: a guest of this device, or the platform's player once signed in.
class MyAuthManager
{
public:
    static const std::string& Id();    // what the server knows the account by
    static const std::string& UserName();

    static void SetGuestAuthId();
    static bool IsAuthenticated();    // with the platform
    static void SignIn(std::function<void(bool isSuccess)> callback);
    static void SignOut();

    // The platform's screens, for whoever is signed in
    static void ShowAchievementsUI();
    static void ShowLeaderboardUI();
};
