#pragma once

#include "game/core/SaveUserInfo.h"

// A place on the island: angles in degrees.
struct MakingObjPosInfo
{
    Vector3 Pos{0};
    Vector3 Rot{0};
    Vector3 Scale{1};
};

// The crafted decorations that the player owns, a record for each. The first one of a kind stands on its first place, the next one on the next.
class MakingObjHelper
{
public:
    static const std::vector<MakingObjPosInfo>& GetPosInfoList(const std::string& makingObjId);    // DecorationPlaces.xml has them

    static void Init();                                          // of a loaded record: the places may have changed since
    static bool AddMakingObj(const std::string& makingObjId);    // false when all its places are taken
    static void SetHide(size_t index, bool isHide);              // one that is hidden gives no buff either

    // Grows with every change, for who shows them.
    static int Version();

private:
    static void Changed();
};
