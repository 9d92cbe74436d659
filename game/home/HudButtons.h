#pragma once

#include "game/home/HudButton.h"

// The buttons of a zone, as its entries come and go.
//
//     <HudButtons zone="Menu" layout="HudMenuButton" pitch="184 0"/>
class HudButtons : public Component
{
public:
    HudZone zone{};
    std::string layout;            // of each
    Vector2 pitch{0};              // from one place to the next
    int columns = 0;               // below each other in so many; 0 for one row
    float gap = 0;                 // in place of that: side by side, each as wide as it is
    bool closesUp = false;         // nobody's place stays empty
    bool isNewestFirst = false;    // in place of their order
    bool waits = false;            // nothing new comes under a popup
    bool unfolds = false;          // they come out of the first place
    Vector2 comesFrom{0};          // newcomers slide in from there; else they grow in their place

    int Refresh();    // how many there are

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Create(const HudEntry& entry);
    void Place();

    std::vector<Ref<HudButton>> _buttons;
    bool _isNew = true;    // what is there from the beginning does not come in
};
