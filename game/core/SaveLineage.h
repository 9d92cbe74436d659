#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Fields.h"

struct SaveUserInfo;

// One evening on which a garden has grown, like a tree's ring of a year
struct SaveLineageRing
{
    std::string Evening;
    int Width = 0;

    FIELDS(Evening, Width)
};

// Copies of a garden lie on devices, in the cloud and in a guest's drawer, and each may grow on by itself. Their rings tell which one has
// grown out of which, or that both have grown since they parted.
struct SaveLineage
{
    std::vector<SaveLineageRing> RingList;    // newest first
    std::string Digest;                       // of all that one would miss, when the garden last grew
    double Heart = 0, Star = 0;               // in the purse then
    Ticks Time = 0;                           // and the time

    FIELDS(RingList, Digest, Heart, Star, Time)

    static void BeginSession(SaveUserInfo& garden);    // whenever a record is taken up: no other copy of it adds to this ring
    static void Measure(SaveUserInfo& garden);         // before it is stored or compared

    bool IsOutgrownBy(const SaveUserInfo& garden) const;    // it has what one would miss here
    bool Includes(const SaveLineage& other) const;          // nothing of that garden would be missed

    // The same for whole gardens: one that was begun anew has the older one's rings, so that it counts for later, but not its plants.
    static bool HasAllOf(const SaveUserInfo& garden, const SaveUserInfo& other);
};
