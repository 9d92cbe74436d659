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

// A list that is read from up to Count slots. If Count is 1, the column names have no number.
//
// For a list of single values, such as strings, the record's ColumnNames must give the columns' name without the number. For the columns
// NewMaterialId1 to NewMaterialId3, for example, the entry is {"NewMaterialList", "NewMaterialId"}.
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
