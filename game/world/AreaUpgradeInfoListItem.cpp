#include "game/world/AreaUpgradeInfoListItem.h"

#include "engine/text/Texts.h"
#include "game/core/RewardType.h"
#include "game/rules/HomeBuffs.h"
#include "game/tables/AreaEvolutionTable.h"
#include "game/tables/AreaTable.h"
#include "game/ui/PopupRewardInfo.h"
#include "game/ui/RewardItems.h"
#include "game/world/PopupAreaUpgradeInfo.h"

LAYOUT(AreaUpgradeInfoListItem, levelLabel, descLabel1, descLabel2, descLabel3, rewardValueLabel, rewardSprite, rewardPivot, landModel,
       bgSprite, pumping, OnRewardInfoButtonClick);

namespace
{
std::string RewardText(const RewardInfo& reward)
{
    switch (reward.RewardType)
    {
    case RewardType::HumanCharId:
        return Text("HumanCharName/" + reward.RewardValue.Get());
    case RewardType::HumanSkillId:
        return Text("UIMenu/Area_Skill");
    default:
        return RewardItemFN::GetValueText(reward);
    }
}
}

void AreaUpgradeInfoListItem::Init(int idx)
{
    const PopupAreaUpgradeInfo& popup = *PopupAreaUpgradeInfo::instance;
    const AreaEvolutionInfo& info = popup.Evolution(idx);
    const int level = AreaTable::Instance()->GetAreaInfo(AreaTable::ToEnum(info.AreaId)).EvolutionLvUp * info.Step;
    levelLabel->SetTerm("UICommon/LBL_Level", level);
    descLabel1->SetText(Text("LandName/" + info.AreaEvolutionId));
    descLabel2->SetText(Format("{0} {1}", Text("TypeDefine/" + std::string(EnumName(info.BuffTarget))),
                               Text("UIMenu/Buff_" + std::string(EnumName(info.BuffType)))));
    descLabel3->SetText("+" + HomeBuffs::GetStringBuffValueType(info.BuffType, info.BuffValue));
    ShowLand(Format("{0}Step{1}", info.AreaId, info.Step));

    _reward = info.RewardInfo;
    rewardPivot->SetActive(_reward.RewardType != RewardType::None);
    rewardSprite->sprite = RewardIcon::PictureOf(_reward);
    rewardValueLabel->SetText(RewardText(_reward));
    SetLabelColor(idx == popup.Reached());
}

// As large as its picture, whatever it is.
void AreaUpgradeInfoListItem::ShowLand(const std::string& model)
{
    constexpr float side = 150;
    landModel->SetModel(model);
    Vector3 size, centre;
    if (!Model::Measure(*landModel->Owner(), size, centre))
        return;
    const float scale = side / std::max({size.x, size.y, size.z});
    landModel->Owner()->SetLocalScale(scale);
    landModel->Owner()->SetLocalPosition(centre * -scale);
}

void AreaUpgradeInfoListItem::SetLabelColor(bool isValue)
{
    bgSprite->border = isValue ? 5 : 0;
    pumping->isDisable = !isValue;
    for (const Ref<Label>& label : {descLabel1, descLabel2})
        label->colour = Colour::Of(isValue ? "ink" : "quiet");
}

void AreaUpgradeInfoListItem::OnRewardInfoButtonClick()
{
    PopupRewardInfo::Show(_reward);
}
