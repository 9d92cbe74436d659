#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

// A tab on a card. Choosing it shows its page, hides the pages of the other tabs, and makes its name the title of the card.
//
//     <Tab style="tab" x="-229" page="areaPage" text="UIMenu/Areas" isChosen="true"/>
//     <Tab style="tab" x="229" page="humanPage" text="UIMenu/Friends" onClick="UpdateUI"/>
class Tab : public Button
{
public:
    bool isChosen = false;
    Ref<Object> page;
    Ref<Label> titleLabel;    // the name on the tab, which also becomes the title of the card

    // Runs when the player switches to another tab. The game uses it to play a sound.
    static inline std::function<void()> onPageChange = [] {};

    void Choose();    // does the same as a tap, but without the sound and without onClick

protected:
    void OnStart() override;
    void OnClick() override;

private:
    void Show();
};
