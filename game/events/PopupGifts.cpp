#include "game/events/PopupGifts.h"

#include "game/core/GameData.h"
#include "game/events/DailyGifts.h"
#include "game/shop/Presents.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"
#include "game/ui/StartOffer.h"

LAYOUT(GiftDay, day, thing, dayLabel, glowObj, checkObj, takenEff, gifts, OnClick);
LAYOUT(PopupGifts, days, takeButton, OnTakeButtonClick);
LAYOUT(PopupAttend);

using State = GiftBoard::State;

namespace
{
const DailyGifts Evenings;

bool IsGiftReady()
{
    return DailyGifts::CheckNewDay() || Evenings.IsAnyReady();
}

bool AddButton(HudZone zone, int order, const std::string& name, const std::string& term)
{
    return HudEntry::Add({.zone = zone,
                          .order = order,
                          .name = name,
                          .icon = "icon_evenings",
                          .term = term,
                          .onClick = PopupManager::ShowByButton<PopupAttend>,
                          .isShown = [] { return !GameData::instance->SaveUserInfo.IsTutorial; },
                          .isMarked = IsGiftReady});
}

const bool isThere =
    AddButton(HudZone::Drawer, 0, "attendButton", "UIMenu/Attend_Title") &&
    AddButton(HudZone::SettingTiles, 50, "attendTile", "UIMenu/Setting_Attend") &&
    StartOffer::Add(
        {.order = 3, .isDue = DailyGifts::CheckNewDay, .show = [] { return PopupManager::instance->ShowPopup<PopupAttend>(); }});
}

// --- one of the days ---

void GiftDay::OnCreate()
{
    _thing = thing->sprite;
}

void GiftDay::Show(const GiftBoard& board)
{
    _state = board.StateOf(day);
    dayLabel->SetText(std::to_string(day));
    glowObj->SetActive(_state == State::Ready);
    checkObj->SetActive(_state == State::Taken);

    const bool isLit = _state != State::Waiting;
    thing->sprite = _thing + (isLit ? "" : "_d");
    Owner()->SetLocalScale(_state == State::Ready ? 1.12f : 1);
    const std::vector<RewardInfo> inside = board.GiftsOf(day);
    for (size_t place = 0; place < gifts.size(); ++place)
    {
        gifts[place]->Owner()->SetActive(place < inside.size());
        if (place < inside.size())
            gifts[place]->Init(inside[place]);
        gifts[place]->picture->colour = Colour::Of(isLit ? "white" : "lilac");
    }
}

void GiftDay::OnClick()
{
    if (_state == State::Ready)
        Owner()->GetComponentInParent<PopupGifts>()->Take(*this);
    else if (gifts[0]->Owner()->IsActive())
        gifts[0]->OnRewardInfoButtonClick();
}

// --- the board ---

void PopupGifts::Show(const GiftBoard& board, std::string_view source)
{
    _board = &board;
    _source = source;
    UpdateUI();
}

void PopupGifts::UpdateUI()
{
    for (const Ref<GiftDay>& day : days)
        day->Show(*_board);
    takeButton->SetActive(_board->IsAnyReady());
}

void PopupGifts::OnTakeButtonClick()
{
    const auto ready = std::ranges::find_if(days, [this](const Ref<GiftDay>& day) { return _board->StateOf(day->day) == State::Ready; });
    if (ready != days.end())
        Take(**ready);
}

void PopupGifts::Take(GiftDay& day)
{
    const std::vector<RewardInfo> gifts = _board->Take(day.day);
    SoundManager::Play(UISoundType::sfx_reward_get);
    day.takenEff->Play();
    Presents::Give(gifts, day.Owner()->Position(), _source);
    GameData::instance->SaveCurrentSaveUserInfo(false);
    UpdateUI();
}

void PopupAttend::Init()
{
    DailyGifts::CalcAndUpdateReward();
    Show(Evenings, "attend");
}
