#pragma once

#include "engine/base/Json.h"

// A list whose elements have columns of their own: RewardType1, RewardValue1, RewardCount1, RewardType2 and so on. A single slot has no number.
enum class SlotRule
{
    Present,    // each slot whose columns are all in the file
    Always,     // also the others, as empty elements
    Filled,     // each present slot whose first cell holds something else than "None"
    Chosen      // the same, but the first cell has to say "None" to be left out
};

template <class T, int Count, SlotRule Rule = SlotRule::Present>
struct Slots : std::vector<T>
{
    using std::vector<T>::vector;
};

template <class T, int Count, SlotRule Rule>
struct JsonConverter<Slots<T, Count, Rule>>
{
    static void Write(JsonWriter& writer, const std::vector<T>& values) { WriteJson(writer, values); }

    static bool Read(const JsonValue& json, std::vector<T>& values) { return ReadJson(json, values); }
};
