#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Fields.h"

struct SaveUserInfo;

// A ring, like those of a tree: one session in the history of a save. The more progress the player made, the wider the ring.
struct SaveLineageRing
{
    std::string Evening;    // the session's random id
    int Width = 0;          // how many times Measure() has found new progress in the session

    FIELDS(Evening, Width)
};

// The history of a save's progress. A save can have copies on several devices, in the cloud and in the guest's save, and the player can
// continue each of them separately. Comparing the histories of two copies shows whether one has all of the other's progress, or whether
// each has progress that the other lacks.
struct SaveLineage
{
    std::vector<SaveLineageRing> RingList;    // newest first
    std::string Digest;                       // hash of GameData::Snapshot() at the last measurement, or at the start of the session
    double Heart = 0, Star = 0;               // the player's hearts and stars when Measure() last found progress
    Ticks Time = 0;                           // when Measure() last found progress

    FIELDS(RingList, Digest, Heart, Star, Time)

    // Adds a ring for a new session. Call this after loading a save. Otherwise, two copies that are continued separately would share a ring
    // and seem equal.
    static void BeginSession(SaveUserInfo& save);

    static void Measure(SaveUserInfo& save);    // adds new progress to the current ring; call it before a save is stored or compared

    bool IsOutgrownBy(const SaveUserInfo& save) const;    // true if `save` has progress that Measure() hasn't added to this history yet
    bool Includes(const SaveLineage& other) const;        // true if this history contains all of `other`'s progress

    // Returns true if `save` has all of `other`'s progress. Includes() only compares their histories, which isn't enough: after
    // `./play --save new`, the new save has the old save's history, but none of its progress.
    static bool HasAllOf(const SaveUserInfo& save, const SaveUserInfo& other);
};
