#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/ScrollView.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"

// The shop: a model of a market stall, and below it one section for each kind of goods. Features add their own sections with ShopEntry.
class PopupShopNew : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Islet> stall;
    Ref<ScrollView> scroll;
    Ref<Widget> card;
    Ref<Object> sections, closeButton;

    // Scrolls to the section named `section`. If `section` is empty, scrolls to the first section where the player can collect something.
    void Init(std::string section = "");

    void UpdateUI();    // updates the sections, and hides those that aren't available; called every second

    // Plays the button sound and opens the shop. For `section`, see Init.
    static void Open(const std::string& section = "");

protected:
    void OnLateUpdate() override;

private:
    void FitScreen();    // makes the scroll view fill the screen below the currency counters
    Task _showSection(std::string section);

    // One section of the shop, with its title.
    struct Part
    {
        const ShopEntry* entry;
        Ref<Object> title;
        Ref<ShopSection> section;
    };

    std::vector<Part> _parts;
};

// The title above a section. It has a help button if the section has a help popup (ShopEntry::onHelp).
class ShopTitle : public Component
{
public:
    Ref<Label> titleLabel;
    Ref<Object> helpButton;

    void Init(const ShopEntry& entry);
    void OnHelpButtonClick();

private:
    const ShopEntry* _entry = nullptr;
};
