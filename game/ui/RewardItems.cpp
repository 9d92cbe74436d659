#include "game/ui/RewardItems.h"

#include "engine/base/Value.h"
#include "engine/motion/Tween.h"
#include "engine/text/Texts.h"
#include "game/core/NumUtils.h"
#include "game/core/RewardType.h"
#include "game/effects/MyEffectManager.h"
#include "game/tables/HumanSkillTable.h"
#include "game/tables/MakingTable.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupRewardInfo.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(RewardIcon);
LAYOUT(RewardItemA, picture, valueLabel, OnRewardInfoButtonClick);
LAYOUT(RewardItemB, picture, valueLabel, nameLabel, OnRewardInfoButtonClick);
LAYOUT(RewardItemE, picture, valueLabel, OnRewardInfoButtonClick);
LAYOUT(RewardItemFN, picture, valueLabel, OnRewardInfoButtonClick);
LAYOUT(RewardItemS, picture, valueLabel, nameLabel);
LAYOUT(CostumeRewardItem, picture, nameText);
LAYOUT(CostumeAddendumRewardItem, picture, valueLabel);
LAYOUT(ResultSetItem, picture);

// --- icons ---

std::string RewardIcon::PictureOf(const RewardInfo& rewardInfo, bool isIcon, bool isLine)
{
    const std::string id = rewardInfo.RewardValue;
    switch (rewardInfo.RewardType)
    {
    case RewardType::AnimalId:
    case RewardType::HumanCharId:
        return id;
    case RewardType::HumanEquipId:
    case RewardType::MaterialId:
        return id + "_n";
    case RewardType::CustomizeId:
        return RewardAppearance::GetCustomizeImgName(id);
    case RewardType::CameraFilter:
        return RewardAppearance::GetCameraFilterImgName(id);
    case RewardType::HumanSkillId:
        return HumanSkillTable::Instance()->GetHumanSkillInfo(id).HumanCharId + "_Skill_icon_n";
    case RewardType::RecipeId:
        return PictureOfRecipe(id);
    default:
        return RewardAppearance::GetRewardImgName(rewardInfo.RewardType, isIcon, isLine);
    }
}

std::string RewardIcon::PictureOfRecipe(const std::string& id)
{
    const auto& products = MakingTable::Instance()->GetMakingTableInfo(id).RewardList;
    if (products.empty())
        return "";
    const RewardType type = products[0].RewardType;
    const bool hasOwnSprite = type == RewardType::Heart || type == RewardType::Star || type == RewardType::CustomizeId ||
                              type == RewardType::MakingObjId || type == RewardType::CostumeChest;
    return hasOwnSprite ? id : PictureOf(products[0], false, true);
}

void RewardIcon::Init(const RewardInfo& rewardInfo)
{
    Owner()->GetComponent<Sprite>()->sprite = PictureOf(rewardInfo);
}

void RewardIcon::SetRecipeIcon(const std::string& id)
{
    Owner()->GetComponent<Sprite>()->sprite = PictureOfRecipe(id);
}

// --- icons with amounts ---

void RewardItem::Show(const RewardInfo& info, Counted counted, bool isIcon, bool isLine)
{
    _info = info;
    picture->sprite = RewardIcon::PictureOf(info, isIcon, isLine);
    if (valueLabel)
        valueLabel->SetText(ValueOf(info, counted));
}

void RewardItem::ColourValue()
{
    valueLabel->colour = RewardAppearance::GetRewardValueColor(_info.RewardType);
}

std::string RewardItem::ValueOf(const RewardInfo& info, Counted counted)
{
    const RewardType type = info.RewardType;
    const bool isChest = type == RewardType::NormalChest || type == RewardType::PremiumChest ||
                         (type >= RewardType::TimeShop1 && type <= RewardType::TimeShop6) ||
                         (type == RewardType::CostumeChest && counted >= Counted::CostumeChests) ||
                         ((type == RewardType::AdSkip || type == RewardType::IAPAdSkip) && counted == Counted::Tickets);
    if (isChest)
        return "X" + info.RewardValue.Get();

    switch (type)
    {
    case RewardType::AnimalId:
    case RewardType::HumanEquipId:
    case RewardType::MaterialId:
        return "X" + std::to_string(info.RewardCount);
    case RewardType::Cash:
        return info.RewardValue;
    case RewardType::CustomizeId:
    {
        constexpr std::array<std::string_view, 3> kinds{"UIMenu/Theme_Sky", "UIMenu/Theme_Star", "UIMenu/Theme_BGM"};
        const int kind = info.RewardCount;
        return kind >= 1 && kind <= 3 ? Text(kinds[kind - 1]) : "";
    }
    case RewardType::CameraFilter:
        return Text("UIMenu/Camera_Filter");
    case RewardType::RecipeId:
        return Text("UIMenu/Material_Recipe");
    default:
        double value = 0;
        return ParseValue(info.RewardValue.Get(), value) ? NumUtils::NumToString(value) : "";
    }
}

void RewardItem::OnRewardInfoButtonClick()
{
    PopupRewardInfo::Show(_info);
}

void RewardItemA::Init(const RewardInfo& info, bool isIcon, bool isLine)
{
    Show(info, Counted::Tickets, isIcon, isLine);
    ColourValue();
}

void RewardItemB::Init(const RewardInfo& info, bool isShowName, bool isIcon, bool isLine)
{
    Show(info, Counted::Chests, isIcon, isLine);
    if (!isLine)
        ColourValue();
    nameLabel->Owner()->SetActive(isShowName);
    nameLabel->SetText(RewardAppearance::GetRewardName(info));
}

void RewardItemE::Init(const RewardInfo& info)
{
    Show(info, Counted::CostumeChests, true, false);
    ColourValue();
}

void RewardItemFN::Init(const RewardInfo& info)
{
    Show(info, Counted::CostumeChests, true, false);
}

void RewardItemFN::Fill(const std::vector<Ref<RewardItemFN>>& items, std::span<const RewardInfo> rewards)
{
    for (size_t place = 0; place < items.size(); ++place)
    {
        const bool hasReward = place < rewards.size() && rewards[place].RewardType != RewardType::None;
        items[place]->Owner()->SetActive(hasReward);
        if (hasReward)
            items[place]->Init(rewards[place]);
    }
}

std::string RewardItemFN::GetValueText(const RewardInfo& rewardInfo)
{
    return ValueOf(rewardInfo, Counted::CostumeChests);
}

void RewardItemS::Init(const RewardInfo& info, bool isLine)
{
    if (info.RewardType == RewardType::HumanEquipId)
        return;
    Show(info, Counted::Tickets, !isLine, isLine);
    picture->width = picture->height = isLine ? 130 : 70;
    if (nameLabel)
        nameLabel->SetText(RewardAppearance::GetRewardNameFor3D(info));
}

void CostumeRewardItem::Init(const std::string& humanEquipId)
{
    picture->sprite = humanEquipId + "_n";
    nameText->SetTerm("ShopRewardName/" + humanEquipId);
}

void CostumeAddendumRewardItem::Init(const RewardInfo& info)
{
    Show(info, Counted::Chests, true, false);
}

void ResultSetItem::Init(const RewardInfo& info)
{
    Show(info, Counted::Chests, false, false);
    Owner()->SetLocalScale(0.4f);
    Owner()->ScaleTo(1, 0.5).Ease(Easing::OutBack);
    // Don't add a second effect. If the item was hidden before its effect had ended, that effect still exists, and restarts by itself.
    const bool hasEffect = Owner()->Child("ChestOpenEffect");
    if (MyEffectManager::instance && !hasEffect)
        MyEffectManager::instance->GetInstanceEffect(InstanceEffectType::ChestOpenEffect, Owner())->SetSiblingIndex(0);
}
