#pragma once

#include "engine/ui/Islet.h"
#include "engine/ui/ScrollView.h"
#include "game/shop/ShopSection.h"
#include "game/ui/Popup.h"

// The stall, and below it all that lies there. What that is, its features say (ShopEntry).
class PopupShopNew : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Islet> stall;
    Ref<ScrollView> scroll;
    Ref<Widget> card;
    Ref<Object> sections, closeButton;

    void Init(std::string section = "");    // what to show first; else whatever waits to be taken

    void UpdateUI();    // once a second

    // From the garden: the page, at one of its sections.
    static void Open(const std::string& section = "");

protected:
    void OnLateUpdate() override;

private:
    void FitScreen();    // the page reaches from below the counters to its end
    Task _showSection(std::string section);

    struct Part
    {
        const ShopEntry* entry;
        Ref<Object> title;
        Ref<ShopSection> section;
    };

    std::vector<Part> _parts;
};

// The title over a section, with a way to learn more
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
