#pragma once

#include "game/core/SaveUserInfo.h"

enum class HumanEquipType;
struct HumanEquipTableInfo;

// Pieces of costumes: how many make one, what its levels cost and give, and who wears it. The folk's pages, the book and chests ask here.
class CostumeRules
{
public:
    static GotHumanEquipInfo* Find(const std::string& equipId);    // the player's; nothing before its first piece
    static void BringUpToDate();                                   // opens what has its pieces and came in another way than as a gift

    static int Level(const HumanEquipTableInfo& info);         // 0 until it is open
    static int NextPieces(const HumanEquipTableInfo& info);    // for its next level, or to open it
    static bool CanLevelUp(const HumanEquipTableInfo& info);
    static bool LevelUp(const HumanEquipTableInfo& info);    // false when something is missing
    static bool HasGem(const HumanEquipTableInfo& info);     // the book still owes one for it

    static CurrentApplyBuffInfo BuffOf(const HumanEquipTableInfo& info, int level);    // to whoever wears it

    static void PutOn(const std::string& humanId, const HumanEquipTableInfo& info);
    static void TakeOff(const std::string& humanId, HumanEquipType type);

    static std::string TitleOfSet(int setNum);    // a term; none for an unknown one
};
