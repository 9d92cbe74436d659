#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Islet.h"
#include "engine/ui/ProgressBar.h"
#include "game/ads/AccContents.h"
#include "game/sky/PlanetExplorations.h"
#include "game/ui/Countdown.h"
#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"
#include "game/ui/RewardItems.h"

// The state of one of the explorations that a planet offers:
//     None           the player can't start it, because a required animal is missing or its level is too low
//     Ready          the player can start it
//     Exploration    it is in progress
//     Wait           another exploration of the same planet is in progress
//     Finish         another exploration of the same planet is complete, but the player hasn't collected its rewards yet
//     Get            it is complete, and the player can collect the rewards
ENUM(PlanetExplorationState, None, Ready, Exploration, Wait, Finish, Get)

// An animal that an exploration requires.
class PlanetExplorationAnimalListItem : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> levelLabel;

    void Init(const PlanetExplorationAnimalInfo& info);
};

// One of the explorations that a planet offers: its difficulty, its duration, its rewards and the animals that it requires.
class PlanetExplorationListItem : public Component
{
public:
    Ref<Sprite> difficultySprite;
    Ref<Label> difficultyLabel, timeLabel, disabledLabel;
    std::vector<Ref<RewardItemFN>> rewards;
    std::vector<Ref<PlanetExplorationAnimalListItem>> animals;
    Ref<Object> startButton, getButton, adButton, disabledButton;    // only one of them is visible at a time

    void Init(const PlanetExplorationInfo& info);
    void UpdateUI(const std::optional<CurrentPlanetExplorationInfo>& underWay);    // `underWay`: the planet's current exploration, if any

    void OnStartButtonClick();
    void OnGetButtonClick();
    void OnAdButtonClick();
    void OnDisabledButtonClick();    // tells the player why the button is disabled

private:
    PlanetExplorationState GetState(const std::optional<CurrentPlanetExplorationInfo>& underWay) const;

    PlanetExplorationInfo _info;
    PlanetExplorationState _state{};
};

// The three explorations that a planet offers, and the progress of the current one.
class PopupPlanetExploration : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};
    static inline Ref<PopupPlanetExploration> instance;

    Ref<Label> nameLabel, stateLabel;
    Ref<Sprite> planetSprite;
    Ref<Islet> islet;            // shows the space probe while no exploration is in progress
    Ref<Object> travellerObj;    // a package beside the planet, visible while an exploration is in progress
    Ref<ProgressBar> bar;
    Ref<Countdown> timeLabel, freeTimeLabel;
    Ref<PriceButton> refreshButton;
    Ref<Object> freeRefreshButton, freeTimePivot;
    std::vector<Ref<PlanetExplorationListItem>> planetExplorationListItems;

    void Init(const std::string& planetId);
    void ShowOffers();
    void CheckState();    // updates the progress, the countdowns and the buttons; runs every second

    void OnRefreshButtonClick();
    void OnFreeRefreshButtonClick();
    void OnShowPlanetButton();
    void OnWikiButtonClick();

private:
    void Refresh(const std::function<bool()>& pay);    // replaces the offers if `pay` succeeds

    std::string _planetId;
};

// A popup that offers to shorten the current exploration in return for watching an ad.
class PopupAdExploration : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone};

    Ref<Label> timeLabel;
    Ref<AccContents> bonuses;

    void Init(const PlanetExplorationInfo& info);
    void OnAdButtonClick();

private:
    std::string _planetId;
};

// The rewards of a completed exploration.
class PopupPlanetExplorationReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<Islet> islet;
    Ref<Label> titleLabel;
    Ref<Grid> grid;
    Ref<Object> getButton;

    void Init(const PlanetExplorationInfo& info, const std::vector<RewardInfo>& gifts, PlanetExplorations::Gains gains);
    void OnCloseButtonClick() override;

private:
    PlanetExplorations::Gains _gains;    // hearts, stars and gems whose icons fly to the counters when the popup closes
};
