#pragma once

#include "game/core/GameData.h"

// Switches between the two saves that a device can hold: the guest's, and that of a platform account. While the account's save is being
// played, the guest's is set aside. Each switch is written in one transaction, so that a crash can't lose a save. Gains whose icons are
// still flying to a counter are first credited to the save that earned them. If the current save has been replaced, the caller must restart
// the game.
class SaveOwnership
{
public:
    // Returns whether a save belongs to the guest. An account's save doesn't, even while the player is signed out.
    static bool IsGuestSave(const SaveUserInfo& save = Save());

    static bool IsKeptForGuest();          // true if the current save stays available to the guest after another save replaces it
    static bool HasSeparateGuestSave();    // true if a guest's save has been set aside, and has progress that the current save lacks

    // Assigns the current save to the account. If it was the guest's, a copy is set aside.
    static void AssignToAccount();

    // Deletes the current save. The player continues with the guest's save if that has progress of its own, otherwise with a new one. If
    // `isAccountGone` is true, also deletes what SaveBackups and SaveSideData have stored for the account.
    static void Delete(bool isAccountGone);

    // Replaces the current save with the guest's, or with a new one if there is none. Returns false if the guest's save can't be read; its
    // text then stays in the preferences under another key. `inCloud` is the account's cloud save. Backups that contain no progress beyond
    // it are deleted.
    static bool SwitchToGuestSave(const SaveUserInfo& inCloud);
};
