#pragma once

#include "game/core/GameData.h"

// Whose garden is played: a guest's of this device, or that of the platform's account. The guest's waits while the account's is played. Each
// change reaches the disk as one, and what is still flying to a counter lands in the garden that it was earned in. The game then begins anew.
class SaveOwnership
{
public:
    static bool IsGuestSave(const SaveUserInfo& garden = Save());    // an account's stays its own when it is played without the platform

    static bool IsKeptForGuest();              // the garden here waits as the guest's when another one comes
    static bool HasSeparateGuestSave();        // one waits that the garden here hasn't grown out of
    static void AssignToAccount();             // the garden here becomes the account's; a guest keeps it as it is now
    static void Delete(bool isAccountGone);    // the garden here. A guest's that it hasn't grown out of comes back

    // Or to a new one, if there never was a guest. False when theirs can't be read and was set aside.
    static bool SwitchToGuestSave(const SaveUserInfo& inCloud);
};
