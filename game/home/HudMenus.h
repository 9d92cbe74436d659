#pragma once

#include "engine/ui/Anchor.h"

// The menus around the garden: they slide out of sight for cinematics and photos, and what one does often lies in place of those at the bottom.
class HudMenus : public Component
{
public:
    static inline Ref<HudMenus> instance;

    std::vector<Ref<Anchor>> topAnchor, bottomAnchor;
    std::vector<Ref<Object>> thumbZone;    // gives way to the quick menu
    Ref<Object> humanSkillPivot;           // the quick menu
    Ref<Object> defenseBoxObj;             // takes all touches while the bottom slides
    Ref<Object> cinematicSkipObj;

    void ShowTop(bool isShown);
    void ShowBottom(bool isShown);
    void ShowQuickMenu(bool isShown);
    void ShowSkip(bool isShown);    // for a cinematic
    bool IsQuickMenuOpen() const;

protected:
    void OnCreate() override;

private:
    Task _defend();

    TaskHandle _defence;
};
