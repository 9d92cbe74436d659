#pragma once

#include "engine/storage/Preferences.h"

// Preferences that belong to a save, but aren't part of it: running planet explorations, buffs from rewarded ads, the horoscope, and offers
// in the shop. While an account's save is in use, the guest's values are stored under other keys, just like the guest's save.
class SaveSideData
{
public:
    using Things = std::map<std::string, Preferences::Value>;

    static void StoreGuestValues();               // stores the current values as the guest's
    static Things GuestValues();                  // returns the guest's stored values
    static void Replace(const Things& values);    // replaces the current values; call it when another save is loaded

    // After the player signs out of an account, its values stay on this device until the next sign-in. `userId` is the account's
    // MyAuthManager::Id().
    static void StoreAccountValues(const std::string& userId);     // stores the current values as those of this account
    static Things TakeAccountValues(const std::string& userId);    // returns the account's stored values and deletes them
};
