#pragma once

#include "engine/layout/Colour.h"
#include "game/core/GameTypes.h"
#include "game/tables/UnLockType.h"

enum class HumanEquipType;
enum class MaterialType;

// How rewards and owned things look wherever they are shown: the names of their sprites, their texts and colours.
// What is unknown has no name.
class RewardAppearance
{
public:
    static std::string GetRewardImgName(RewardType type, bool isIcon,
                                        bool isLine);    // plain without either; animals and such have their own
    static std::string GetRewardName(const RewardInfo& rewardInfo);
    static std::string GetRewardNameFor3D(const RewardInfo& rewardInfo);    // in the shop's windows
    static Colour GetRewardValueColor(RewardType type);

    // A costume's grade grows with its level, from 0 to 5.
    static int GetEquipGrade(int level);
    static Colour GetEquipGradeColor(int grade);
    static std::string GetEquipGradeName(int grade);
    static std::string GetEquipGradeImgName(int grade, bool isCenter);
    static std::string GetEquipIconImgName(HumanEquipType type, bool isValue);

    static std::string GetCameraFilterImgName(const std::string& id);
    static std::string GetCustomizeImgName(const std::string& id);
    static std::string GetCustomizeNameKey(const std::string& id);    // a term

    static std::string GetLabLevelText(const std::string& constellationId, int level);    // "Aquarius Lv 10"
    static std::string GetUnlockDesc(UnLockType type, const std::string& value, int count, bool isOneLine);

    static Colour GetMaterialGradeColor(MaterialType type, int grade);
    static std::string GetMaterialGradeColorCode(MaterialType type, int grade);
    static std::string GetMaterialGradeName(MaterialType type, int grade);
};
