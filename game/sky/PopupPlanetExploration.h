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

ENUM(PlanetExplorationState, None, Ready, Exploration, Wait, Finish, Get)

// An animal that has to come along
class PlanetExplorationAnimalListItem : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> levelLabel;

    void Init(const PlanetExplorationAnimalInfo& info);
};

// One journey: how far it is, what it brings and who is needed.
class PlanetExplorationListItem : public Component
{
public:
    Ref<Sprite> difficultySprite;
    Ref<Label> difficultyLabel, timeLabel, restLabel;
    std::vector<Ref<RewardItemFN>> rewards;
    std::vector<Ref<PlanetExplorationAnimalListItem>> animals;
    Ref<Object> startButton, getButton, adButton, restButton;

    void Init(const PlanetExplorationInfo& info);
    void UpdateUI(const std::optional<CurrentPlanetExplorationInfo>& journey);    // the planet's

    void OnStartButtonClick();
    void OnGetButtonClick();
    void OnAdButtonClick();
    void OnRestButtonClick();

private:
    PlanetExplorationState StateIn(const std::optional<CurrentPlanetExplorationInfo>& journey) const;

    PlanetExplorationInfo _info;
    PlanetExplorationState _state{};
};

// A planet's three journeys, and the one under way.
class PopupPlanetExploration : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save};
    static inline Ref<PopupPlanetExploration> instance;

    Ref<Label> nameLabel, stateLabel;
    Ref<Sprite> planetSprite;
    Ref<Islet> islet;
    Ref<Object> travellerObj;
    Ref<ProgressBar> bar;
    Ref<Countdown> timeLabel, freeTimeLabel;
    Ref<PriceButton> refreshButton;
    Ref<Object> freeRefreshButton, freeTimePivot;
    std::vector<Ref<PlanetExplorationListItem>> planetExplorationListItems;

    void Init(const std::string& planetId);
    void ShowOffers();
    void CheckState();

    void OnRefreshButtonClick();
    void OnFreeRefreshButtonClick();
    void OnShowPlanetButton();
    void OnWikiButtonClick();

private:
    void Refresh(const std::function<bool()>& pay);    // other journeys

    std::string _planetId;
};

// A film brings whoever is under way home sooner.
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

// Back again, with something in every pocket.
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
    PlanetExplorations::Gains _gains;    // that will fly; the player owns them already
};
