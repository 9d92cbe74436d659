#pragma once

#include "game/home/HudButton.h"

// The buttons of a HUD zone, one for each visible HudEntry. When one appears or disappears, the others slide into place.
//
//     <HudButtons zone="Menu" layout="HudMenuButton" pitch="184 0"/>
class HudButtons : public Component
{
public:
    HudZone zone{};
    std::string layout;            // layout of each button, unless its HudEntry names another one
    Vector2 pitch{0};              // distance from one position to the next, in canvas units
    int columns = 0;               // number of columns; 0 puts all buttons in a single line
    float gap = 0;                 // for buttons of different widths: the space between them, in canvas units; if not 0, replaces `pitch`
    bool closesUp = false;         // leaves no gaps for hidden buttons; if false, HudEntry::order decides where each button is
    bool isNewestFirst = false;    // puts new buttons first instead of sorting by HudEntry::order
    bool waits = false;            // adds no buttons while a popup is open
    bool unfolds = false;          // new buttons appear at the first position, and slide from there to their own
    Vector2 comesFrom{0};          // new buttons slide in from here, relative to the first position; if 0, they grow in place

    int Refresh();    // adds and removes buttons as needed; returns how many there are now

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Create(const HudEntry& entry);
    void Place();

    std::vector<Ref<HudButton>> _buttons;
    bool _isNew = true;    // true until the first Refresh, whose buttons appear without an animation
};
