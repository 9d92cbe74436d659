#pragma once

#include "game/core/SaveUserInfo.h"

enum class HumanEquipType;
struct HumanEquipTableInfo;

// The rules for items that characters wear: clothes, tools and accessories. Pieces unlock an item and raise its level.
class CostumeRules
{
public:
    // Returns the player's record of this item, or nullptr if the player has never had a piece of it.
    static GotHumanEquipInfo* Find(const std::string& equipId);

    // Repairs the player's records: unlocks items that are still locked even though the player has enough pieces.
    static void BringUpToDate();

    static int Level(const HumanEquipTableInfo& info);         // 0 while the item is locked
    static int NextPieces(const HumanEquipTableInfo& info);    // pieces needed for the next level or, if the item is locked, to unlock it
    static bool CanLevelUp(const HumanEquipTableInfo& info);
    static bool LevelUp(const HumanEquipTableInfo& info);    // uses up the pieces; returns false if the item can't level up
    static bool HasGem(const HumanEquipTableInfo& info);     // true if the player can still collect the gems for unlocking the item

    static CurrentApplyBuffInfo BuffOf(const HumanEquipTableInfo& info, int level);    // the item's buff while it is being worn

    static void PutOn(const std::string& humanId, const HumanEquipTableInfo& info);    // call this only if nobody else is wearing the item
    static void TakeOff(const std::string& humanId, HumanEquipType type);

    static std::string TitleOfSet(int setNum);    // the text key of the costume set's title; empty for an unknown set
};
