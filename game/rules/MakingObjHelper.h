#pragma once

#include "game/core/SaveUserInfo.h"

// The transform of a decoration on the island.
struct MakingObjPosInfo
{
    Vector3 Pos{0};
    Vector3 Rot{0};    // angles in degrees
    Vector3 Scale{1};
};

// The crafted decorations that the player owns. Each kind of decoration has a fixed list of positions in DecorationPlaces.xml. The first
// copy stands at the first position, and so on.
class MakingObjHelper
{
public:
    static const std::vector<MakingObjPosInfo>& GetPosInfoList(const std::string& makingObjId);

    static void Init();                                          // applies the positions in DecorationPlaces.xml to a loaded save
    static bool AddMakingObj(const std::string& makingObjId);    // returns false if there is no free position for another copy

    // Hides or shows the decoration with this index in SaveUserInfo::GotMakingObjList. A hidden decoration gives no buff.
    static void SetHide(size_t index, bool isHide);

    // Returns a number that increases with every change to the decorations, so that MakingObjManager can tell when to update the scene.
    static int Version();

private:
    static void Changed();
};
