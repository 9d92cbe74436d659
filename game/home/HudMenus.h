#pragma once

#include "engine/ui/Anchor.h"

// The menus at the top and bottom of the screen. They slide out of view for cinematics and photos. The quick menu can replace the bottom
// menu.
class HudMenus : public Component
{
public:
    static inline Ref<HudMenus> instance;

    std::vector<Ref<Anchor>> topAnchor, bottomAnchor;
    std::vector<Ref<Object>> thumbZone;    // hidden while the quick menu is open
    Ref<Object> humanSkillPivot;           // the quick menu
    Ref<Object> defenseBoxObj;             // blocks all touches while the bottom menu slides
    Ref<Object> cinematicSkipObj;

    void ShowTop(bool isShown);
    void ShowBottom(bool isShown);
    void ShowQuickMenu(bool isShown);
    void ShowSkip(bool isShown);    // shows or hides the button that skips a cinematic
    bool IsQuickMenuOpen() const;

protected:
    void OnCreate() override;

private:
    Task _blockTouches();

    TaskHandle _touchBlock;
};
