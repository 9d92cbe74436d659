#pragma once

#include "engine/layout/Colour.h"
#include "game/core/GameTypes.h"
#include "game/tables/UnLockType.h"

enum class HumanEquipType;
enum class MaterialType;

// The sprites, texts and colours of rewards, costume items, themes and materials. For unknown ids, the functions return an empty string.
class RewardAppearance
{
public:
    // A type of reward has up to three sprites. Returns the small icon if isIcon is true, the large image if isLine is true, and otherwise
    // the default sprite. Returns an empty string for types whose sprite depends on an id, such as animals.
    static std::string GetRewardImgName(RewardType type, bool isIcon, bool isLine);
    static std::string GetRewardName(const RewardInfo& rewardInfo);
    static std::string GetRewardNameFor3D(const RewardInfo& rewardInfo);    // the name shown in the shop; has nothing to do with 3D
    static Colour GetRewardValueColor(RewardType type);

    // Returns the grade of a costume item, from 0 to 5. It rises with the item's level.
    static int GetEquipGrade(int level);
    static Colour GetEquipGradeColor(int grade);
    static std::string GetEquipGradeName(int grade);
    static std::string GetEquipGradeImgName(int grade, bool isCenter);
    static std::string GetEquipIconImgName(HumanEquipType type, bool isValue);    // without isValue, the icon is greyed out

    static std::string GetCameraFilterImgName(const std::string& id);
    static std::string GetCustomizeImgName(const std::string& id);
    static std::string GetCustomizeNameKey(const std::string& id);    // returns the text key, not the text

    static std::string GetLabLevelText(const std::string& constellationId, int level);    // for example "Aquarius Lv 10"

    // Returns whether the reward for this level of a constellation's lab is among the notices, where the player only has to take it.
    static bool IsLabRewardWaiting(const std::string& constellationId, int level);

    // Returns text that tells the player how to unlock something. Without isOneLine, it may contain a line break.
    static std::string GetUnlockDesc(UnLockType type, const std::string& value, int count, bool isOneLine);

    static Colour GetMaterialGradeColor(MaterialType type, int grade);
    static std::string GetMaterialGradeColorCode(MaterialType type, int grade);
    static std::string GetMaterialGradeName(MaterialType type, int grade);
};
