#pragma once

#include "engine/storage/Preferences.h"

// What lies beside a record, and belongs to its garden all the same: journeys under way, boosts from films, the horoscope, offers. A
// guest's waits with the record while an account's garden is played.
class SaveSideData
{
public:
    using Things = std::map<std::string, Preferences::Value>;

    static void StoreGuestValues();               // what lies here now
    static Things GuestValues();                  // what waits
    static void Replace(const Things& things);    // another garden comes with these, or finds nothing
};
