#pragma once

#include "game/core/GameData.h"

// Switches between the two saves that a device can hold: the guest's, and that of a platform account. While the player uses the account's
// save, the device keeps a copy of the guest's save, which comes back after signing out. Each switch is written in one transaction, so that
// a crash can't lose a save. Gems and other gains whose icons are still flying to a counter are first added to the old save. Whenever the
// current save is replaced, the caller must also restart the game.
class SaveOwnership
{
public:
    // Returns whether a save belongs to the guest. An account's save doesn't, even while the player is signed out.
    static bool IsGuestSave(const SaveUserInfo& save = Save());

    static bool IsKeptForGuest();          // true if the current save can be replaced without loss, because signing out restores it
    static bool HasSeparateGuestSave();    // true if the device also has a guest's save, with progress that the current save lacks

    // Assigns the current save to the account. If it was the guest's, also stores a copy, which the player gets back after signing out.
    static void AssignToAccount();

    // Deletes the current save. The player continues with the guest's save if HasSeparateGuestSave() is true, otherwise with a new save. If
    // `isAccountGone` is true, also deletes the account's backups and preferences from this device.
    static void Delete(bool isAccountGone);

    // Replaces the current save with the guest's, or with a new one if the guest's is missing or unreadable. Returns false if it is
    // unreadable. Also deletes the backups of the account's cloud save, `inCloud`, from this device.
    static bool SwitchToGuestSave(const SaveUserInfo& inCloud);
};
