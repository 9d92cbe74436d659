#include "game/making/MakingDetail.h"

#include "engine/text/Texts.h"
#include "game/core/BuffType.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"
#include "game/core/NumUtils.h"
#include "game/core/RewardType.h"
#include "game/making/PopupMaterialDetail.h"
#include "game/progression/PopupBuffInfo.h"
#include "game/rules/RewardRules.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/MaterialTable.h"
#include "game/tables/TransformTable.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardAppearance.h"
#include "game/ui/RewardItems.h"

LAYOUT(MakingDetailListItem, bgSprite, materialIconSprite, materialCountLabel, guideIconPivot, emptyPivot, OnShowPopupRewardInfo);
LAYOUT(MakingDetail, picture, resultIcon, nameLabel, kindLabel, resultLabel, timeLabel, countLabel, countPivot, materials);

// --- MakingDetailListItem ---

void MakingDetailListItem::Init(const MakingMaterialInfo& material)
{
    _materialId = material.MaterialId;
    const MaterialTableInfo& info = MaterialTable::Instance()->GetMaterialTableInfo(_materialId);
    const int owned = MakingHelper::MaterialCount(_materialId);
    const bool isEnough = owned >= material.MaterialCount;
    bgSprite->Owner()->SetActive(true);
    bgSprite->colour = RewardAppearance::GetMaterialGradeColor(info.MaterialType, info.MaterialGrade);
    materialIconSprite->sprite = _materialId + "_n";
    materialCountLabel->SetText(Format("{0} / {1}", owned, material.MaterialCount));
    materialCountLabel->colour = Colour::Of(isEnough ? "gain" : "ink");
    guideIconPivot->SetActive(isEnough);
    emptyPivot->SetActive(false);
}

void MakingDetailListItem::InitEmpty()
{
    _materialId.clear();
    bgSprite->Owner()->SetActive(false);
    emptyPivot->SetActive(true);
}

void MakingDetailListItem::OnShowPopupRewardInfo()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupMaterialDetail>(_materialId, MakingHelper::MaterialCount(_materialId));
}

// --- MakingDetail ---

void MakingDetail::Show(const MakingHelper& recipe)
{
    const MakingTableInfo& info = recipe.Info();
    constexpr std::array kinds{"", "UIMenu/Making_Tab1", "UIMenu/Making_Tab2", "UIMenu/Making_Tab3"};
    picture->sprite = RewardIcon::PictureOfRecipe(recipe.RecipeId());
    nameLabel->SetTerm("MakingName/" + recipe.RecipeId());
    kindLabel->SetTerm(kinds.at(static_cast<size_t>(info.MakingType)));

    countPivot->SetActive(info.MaxMakingCount > 0);
    countLabel->SetText(Format("{0} / {1}", recipe.MakingCount(), info.MaxMakingCount));
    const Ticks time = recipe.MakingState() == EMakingState::Running ? recipe.CompleteTime() - MyDeviceTime::DateTimeNow()
                                                                     : info.MakingTime * TicksPerSecond;
    timeLabel->SetText(MyUtils::TimeSpanToFormat(time));
    ShowResult(recipe);

    for (size_t index = 0; index < materials.size(); ++index)
        if (index < info.MaterialList.size())
            materials[index]->Init(info.MaterialList[index]);
        else
            materials[index]->InitEmpty();
}

// Shows the item's buff. If it has none, shows how many of the item the player gets, or that they need no more.
void MakingDetail::ShowResult(const MakingHelper& recipe)
{
    const ::RewardInfo& reward = recipe.Reward();
    std::optional<BuffInfo> buff;
    if (reward.RewardType == RewardType::MakingObjId)
        buff = MakingObjTable::Instance()->GetMakingObjTableInfo(reward.RewardValue).BuffList[0];
    else if (const auto& buffs = TransformTable::Instance()->GetTransformTableInfo(reward.RewardValue).BuffList; !buffs.empty())
        buff = buffs[0];

    if (buff)
    {
        resultIcon->sprite = std::string(EnumName(buff->BuffType)) + "_icon_n";
        resultLabel->SetText(PopupBuffInfo::EffectOf({.Type = buff->BuffType, .Target = buff->BuffTarget, .Value = buff->BuffValue}));
        return;
    }
    resultIcon->sprite = RewardIcon::PictureOf(reward);
    resultLabel->SetText(MoneyOf(reward.RewardType)          ? NumUtils::NumToString(MakingHelper::AmountOf(reward))
                         : RewardRules::IsAtMaxLevel(reward) ? Text("UICommon/BTN_Max")
                                                             : "X" + std::to_string(reward.RewardCount));
}
