#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

// One of several pages: a tap shows its page and hides those of the tabs beside it. The title of the card follows.
//
//     <Tab style="tab" x="-229" page="areaPage" text="UIMenu/Areas" isChosen="true"/>
//     <Tab style="tab" x="229" page="humanPage" text="UIMenu/Friends" onClick="UpdateUI"/>
class Tab : public Button
{
public:
    bool isChosen = false;
    Ref<Object> page;
    Ref<Label> titleLabel;

    static inline std::function<void()> onPageChange = [] {};    // the sound of a page

    void Choose();

protected:
    void OnStart() override;
    void OnClick() override;

private:
    void Show();
};
