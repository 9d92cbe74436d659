#include "game/films/PopupAdReward.h"

#include "engine/layout/Layout.h"
#include "game/core/NumUtils.h"
#include "game/films/MyAdsManager.h"
#include "game/shop/Purchase.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/RewardItems.h"
#include "game/ui/SoundManager.h"
#include "game/world/SpecialLandPropManager.h"

LAYOUT(PopupAdReward, islet, titleLabel, descLabel, rewardValueLabel, rewardSprite, getButtonObj, bonuses, OnGetButtonClick);

namespace
{
struct Look
{
    const char *name, *visitor, *picture;
    AdBonus bonus;
};

const Look& LookOf(RewardType type)
{
    static const Look heart{"AdHeart", "UnicornWhite", "img_heart_01", AdBonus::Heart},
        star{"AdStar", "UnicornBlack", "img_star_01", AdBonus::Star}, gems{"AdCash", "UFO", "img_jam_01", AdBonus::Gem};
    return type == RewardType::Heart ? heart : type == RewardType::Star ? star : gems;
}
}

void PopupAdReward::Init(RewardType type)
{
    _rewardType = type;
    _rewardValue = AdRewards::ValueOf(type);
    const Look& look = LookOf(type);
    islet->figure->SetModel(look.visitor);
    titleLabel->SetTerm("UIMenu/MenuTitle_" + std::string(look.name));
    descLabel->SetTerm("UIMenu/" + std::string(look.name) + "_Desc");
    rewardSprite->sprite = look.picture;
    rewardValueLabel->SetText(NumUtils::NumToString(_rewardValue));
    bonuses->Highlight(look.bonus);
}

void PopupAdReward::OnGetButtonClick()
{
    SoundManager::PlayButton();
    FilmOffer::Take(
        [popup = Ref(this), type = _rewardType, value = _rewardValue]
        {
            if (popup)
                popup->Close(true);
            Earn(type, value);
        });
}

// Who has brought it leaves with a show. It can also be asked for when nobody is there.
void PopupAdReward::Earn(RewardType type, double value)
{
    SpecialLandPropManager& visitors = *SpecialLandPropManager::instance;
    const Vector3 middle(0, 0, 0);
    Purchase::Make(
        [&]
        {
            AdRewards::NoteTaken(type);
            if (type != RewardType::Cash && !visitors.IsInactiveUnicorn(type))
                visitors.ReturnUnicorn(type, value, middle);
            else
                GainBezierEff::Play(type == RewardType::Heart  ? GameMoneyType::Heart
                                    : type == RewardType::Star ? GameMoneyType::Star
                                                               : GameMoneyType::Cash,
                                    middle, value);
            return true;
        });
    if (type == RewardType::Cash)
        visitors.HideUFO();
    MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/RewardGet");
}
