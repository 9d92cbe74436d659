#pragma once

#include "engine/Std.h"

// Whose garden is played: a guest's of this device, or that of the platform's account. The guest's waits while the account's is played. Each
// change reaches the disk as one, and what is still flying to a counter lands in the garden that it was earned in. The game then begins anew.
class WhoseGarden
{
public:
    // The account's, as the cloud keeps it
    static bool CanEnter(const std::string& copy);    // false for what is no garden
    static void EnterAccounts(const std::string& copy);

    static void MakeAccounts();      // the guest's garden becomes the account's; the guest keeps it as it is now
    static void ReturnToGuests();    // or a new one, if there never was a guest
    static void BeginAnew();         // nothing is left of any
};
