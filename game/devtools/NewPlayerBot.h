#pragma once

#include "engine/app/HeadlessPlayer.h"

class PriceButton;

// A simulated new player, who follows the tutorial, then works on the missions and buys every affordable upgrade.
class NewPlayerBot : public HeadlessPlayer
{
public:
    using HeadlessPlayer::HeadlessPlayer;

    // Taps where the tutorial points. If no tutorial is running, closes whatever covers the island: a popup, photo mode or the camera tour.
    // Returns false if there was nothing to tap or close.
    bool FollowTutorial();

    void Play();    // does whatever the player would do next; takes at least a second of game time

private:
    bool TryTap(std::string_view widget);    // taps the widget and waits a second; returns false if the widget can't be tapped
    bool ClaimRewards();
    void DoMission();
    void BuyUpgrades();
    void UnlockSky();
    bool BuyVisible();
    static void ScrollToTop();    // scrolls all visible lists to the top, because a list opens where the player last left it
    bool ScrollDown();            // scrolls the visible list down; returns false at the end of the list
    static bool ShouldKeepHearts(const PriceButton& button);
    void OpenChest(std::string_view number);    // "#1" is the wooden chest, "#2" the starry one
    void UseTimeTickets();
    void UseSkills();
    void CollectMaterials();
    void Craft();
    void ExplorePlanet();
    void CollectFromCharacters();
    void CollectBasket();
    void ClosePopups();
    void TakePhoto();
    void WatchAd();
    void SummonAnimal();
    void RestoreStars();
    void TapHearts();
};
