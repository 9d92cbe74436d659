#include "game/ui/RewardAppearance.h"

#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/core/MyUtils.h"
#include "game/core/NoticeType.h"
#include "game/core/RewardType.h"
#include "game/tables/CameraFilterTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/MaterialTable.h"
#include "game/tables/constants/CostumeConstants.h"

namespace
{
struct RewardLook
{
    std::string icon, line, plain;    // sprites: the small icon, the large image and the default one
    std::string name;                 // last part of the text key, such as "Item_Heart" in "UICommon/Item_Heart"
};

const RewardLook& LookOf(RewardType type)
{
    static const std::map<RewardType, RewardLook> looks{
        {RewardType::Heart, {"ico_heart_01", "img_heart_01", "ico_heart_01", "Item_Heart"}},
        {RewardType::Star, {"ico_star_01", "img_star_01", "ico_star_01", "Item_Star"}},
        {RewardType::Cash, {"ico_jam_02", "img_jam_01", "ico_jam_01", "Item_Cash"}},
        {RewardType::NormalChest, {"ico_treasure_box_01", "img_treasure_box_01", "treasure_box_01_n", "Item_NomalChest"}},
        {RewardType::PremiumChest, {"ico_treasure_box_02", "img_treasure_box_02", "treasure_box_02_n", "Item_PremiumChest"}},
        {RewardType::CostumeChest, {"ico_treasure_box_03", "img_treasure_box_03", "treasure_box_03_n", "Item_CostumeChest"}},
        {RewardType::SubscriptionBuff, {"SubscriptionBuff_n", "SubscriptionBuff_n", "SubscriptionBuff_n", "Item_SubscriptionBuff"}},
        {RewardType::AdSkip, {"img_adpass_02_01", "img_adpass_02_01", "img_adpass_02_01", ""}},
        {RewardType::IAPAdSkip, {"img_adpass_02_01", "img_adpass_02_01", "img_adpass_02_01", ""}}};
    static const RewardLook none;
    const auto found = looks.find(type);
    return found == looks.end() ? none : found->second;
}

// Returns the number at the end of RewardType::TimeShop1 to TimeShop6, or 0 for any other type. TimeShop1 to TimeShop3 are 1, 6 and 12
// hours' worth of hearts; TimeShop4 to TimeShop6 are 1, 6 and 12 hours' worth of stars.
int TimeShopNumber(RewardType type)
{
    const int number = static_cast<int>(type) - static_cast<int>(RewardType::TimeShop1) + 1;
    return number >= 1 && number <= 6 ? number : 0;
}

std::string NameOf(const RewardInfo& reward, const std::string& group)
{
    if (const int number = TimeShopNumber(reward.RewardType))
        return Text(group + "/Item_TimeStone" + std::to_string(number));
    const std::string& name = LookOf(reward.RewardType).name;
    return name.empty() ? "" : Text(group + "/" + name);
}

struct CustomizeLook
{
    std::string sprite, name;
};

const CustomizeLook& LookOf(const std::string& customizeId)
{
    static const std::map<std::string, CustomizeLook> looks{{"Default", {"sky_01", "Defalut"}},
                                                            {"Blue", {"sky_02", "Blue"}},
                                                            {"LightBlue", {"sky_03", "LightBlue"}},
                                                            {"Pink", {"sky_04", "Pink"}},
                                                            {"Purple", {"sky_05", "Purple"}},
                                                            {"Rain", {"sky_06", "Rain"}},
                                                            {"Snow", {"sky_07", "Snow"}},
                                                            {"StarType1", {"star_01", "Star_Soft"}},
                                                            {"StarType2", {"star_05", "Star_Cute"}},
                                                            {"StarType3", {"star_04", "Star_Lovely"}},
                                                            {"StarType4", {"star_03", "Star_Small"}},
                                                            {"StarType5", {"star_02", "Star_Twinkle"}},
                                                            {"StarType6", {"star_06", "Star_Sparkle"}},
                                                            {"BGM1", {"music_01", "BGM1"}},
                                                            {"BGM2", {"music_01", "BGM2"}},
                                                            {"BGM3", {"music_01", "BGM3"}},
                                                            {"BGM4", {"music_01", "BGM4"}}};
    static const CustomizeLook none;
    const auto found = looks.find(customizeId);
    return found == looks.end() ? none : found->second;
}

constexpr int highestGrade = 3;    // the highest grade with a colour, name and icon of its own; grades 4 and 5 use those of grade 3
}

std::string RewardAppearance::GetRewardImgName(RewardType type, bool isIcon, bool isLine)
{
    if (const int number = TimeShopNumber(type))
    {
        constexpr std::array<std::string_view, 3> hours{"1h", "6h", "12h"};
        return std::string(isIcon ? "ico" : "img") + "_time_booster_" + (number <= 3 ? "heart_" : "star_") +
               std::string(hours[(number - 1) % hours.size()]);
    }
    const bool hasIcon = type != RewardType::Heart && type != RewardType::Star;    // `isIcon` makes no difference for hearts and stars
    const RewardLook& look = LookOf(type);
    return isIcon && hasIcon ? look.icon : isLine ? look.line : look.plain;
}

std::string RewardAppearance::GetRewardName(const RewardInfo& rewardInfo)
{
    switch (rewardInfo.RewardType)
    {
    case RewardType::AnimalId:
        return Text("AnimalName/" + rewardInfo.RewardValue.Get());
    case RewardType::HumanEquipId:
        return Text("HumanEquipName/" + rewardInfo.RewardValue.Get());
    case RewardType::AdSkip:
    case RewardType::IAPAdSkip:
        return Text("UIMenu/Shop_AdSkipTitle");
    default:
        return NameOf(rewardInfo, "UICommon");
    }
}

std::string RewardAppearance::GetRewardNameFor3D(const RewardInfo& rewardInfo)
{
    switch (rewardInfo.RewardType)
    {
    case RewardType::AnimalId:
        return Text("AnimalName/" + rewardInfo.RewardValue.Get());
    case RewardType::HumanEquipId:
        return Text("ShopRewardName/" + rewardInfo.RewardValue.Get());
    case RewardType::AdSkip:
    case RewardType::IAPAdSkip:
        return Text("UIMenu/Shop_AdSkipTicket");
    default:
        return NameOf(rewardInfo, "ShopRewardName");
    }
}

Colour RewardAppearance::GetRewardValueColor(RewardType type)
{
    return MyUtils::HexToColor(type == RewardType::Heart  ? "be2a4cff"
                               : type == RewardType::Star ? "8c5a08ff"
                               : type == RewardType::Cash ? "1f5fd0ff"
                                                          : "444446ff");
}

int RewardAppearance::GetEquipGrade(int level)
{
    return std::clamp((level - 1) / std::max(CostumeConstants::Instance()->GradeUpEquipLvUp, 1), 0, 5);
}

Colour RewardAppearance::GetEquipGradeColor(int grade)
{
    constexpr std::array<std::string_view, 4> colours{"dbffddff", "c6e6ffff", "dfcdffff", "ffeab3ff"};
    return grade < 0 ? Colour(0, 0, 0, 0) : MyUtils::HexToColor(colours[std::min(grade, highestGrade)]);
}

std::string RewardAppearance::GetEquipGradeName(int grade)
{
    constexpr std::array<std::string_view, 4> names{"Nomal", "Rare", "Epic", "Legend"};
    return grade < 0 ? "" : Text("UICommon/LBL_Grade" + std::string(names[std::min(grade, highestGrade)]));
}

std::string RewardAppearance::GetEquipGradeImgName(int grade, bool isCenter)
{
    return grade < 0
               ? ""
               : std::string(isCenter ? "img_grade_center_0" : "img_grade_left_0") + std::to_string(std::min(grade, highestGrade) + 1);
}

std::string RewardAppearance::GetEquipIconImgName(HumanEquipType type, bool isValue)
{
    return type == HumanEquipType::None ? "" : "img_card_costume_0" + std::to_string(static_cast<int>(type)) + (isValue ? "_n" : "_d");
}

std::string RewardAppearance::GetCameraFilterImgName(const std::string& id)
{
    if (id == "None")
        return "K-000";
    const auto& filters = CameraFilterTable::Instance()->CameraFilterTableList();
    const auto filter = std::ranges::find(filters, id, [](const CameraFilterInfo& info) { return EnumName(info.CameraFilterType); });
    return filter == filters.end() ? "" : filter->ImgName;
}

std::string RewardAppearance::GetCustomizeImgName(const std::string& id)
{
    return LookOf(id).sprite;
}

std::string RewardAppearance::GetCustomizeNameKey(const std::string& id)
{
    const std::string& name = LookOf(id).name;
    return name.empty() ? "" : "UIMenu/Theme_" + name;
}

std::string RewardAppearance::GetLabLevelText(const std::string& constellationId, int level)
{
    return Text("StarName2/" + constellationId) + " " + Text("UICommon/LBL_Level", level);
}

bool RewardAppearance::IsLabRewardWaiting(const std::string& constellationId, int level)
{
    const auto isReward = [&](const GotNoticeInfo& notice)
    {
        return notice.Type == NoticeType::ConstellationLabReward && notice.SubInfo1 == constellationId &&
               notice.SubInfo2 == std::to_string(level);
    };
    return std::ranges::any_of(Save().GotNoticeList, isReward);
}

std::string RewardAppearance::GetUnlockDesc(UnLockType type, const std::string& value, int count, bool isOneLine)
{
    switch (type)
    {
    case UnLockType::AreaLv:
        return Text("AreaName/" + value) + " " + Text("TypeDefine/AreaLv", count);
    case UnLockType::AnimalLv:    // despite the name, the player only has to summon the animal
        return Text("UIMenu/Material_GetPoint1", Text("AnimalName/" + value));
    case UnLockType::ShopReward:
        return Text("TypeDefine/ShopReward");
    case UnLockType::ConstellationsLab:
        if (IsLabRewardWaiting(value, count))
            return Text("UIMenu/Area_Waiting");
        return GetLabLevelText(value, count) + (isOneLine ? " " : "\n") + Text("TypeDefine/ConstellationsLab");
    default:
        return "";
    }
}

Colour RewardAppearance::GetMaterialGradeColor(MaterialType type, int grade)
{
    return MyUtils::HexToColor(GetMaterialGradeColorCode(type, grade));
}

std::string RewardAppearance::GetMaterialGradeColorCode(MaterialType type, int grade)
{
    return type == MaterialType::Recipe ? "ffb3b3ff" : grade >= 3 ? "ffcd5eff" : "eff6ffff";
}

std::string RewardAppearance::GetMaterialGradeName(MaterialType type, int grade)
{
    return Text(type == MaterialType::Recipe                                ? "UIMenu/Material_Recipe"
                : type == MaterialType::Heart || type == MaterialType::Star ? "UIMenu/Material_SellItem"
                : grade >= 3                                                ? "UIMenu/Material_RareMaking"
                                                                            : "UIMenu/Material_NormalMaking");
}
