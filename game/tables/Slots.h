#pragma once

#include "engine/base/Json.h"

// Some tables have numbered groups of columns, called slots: RewardType2, RewardValue2 and RewardCount2 are slot 2. A SlotRule says which
// of a row's slots become elements of a Slots list.
enum class SlotRule
{
    Present,    // all slots whose columns exist in the file, even if their cells are empty or "None"
    Always,     // all slots; a slot with missing columns becomes an empty element
    Filled,     // like Present, but without slots whose first cell is "None" or empty
    Chosen      // like Present, but without slots whose first cell is "None"
};

// A list that is read from up to Count slots. If Count is 1, the column names have no number. If the elements are single values instead of
// records, the row's ColumnNames must contain the columns' name without the number: "NewMaterialId" for NewMaterialId1 to NewMaterialId3.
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
