#include "engine/ui/ConnectorLine.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/ShopSuperScrollTableWrapper.h"
#include "engine/ui/TutorialMask.h"
#include "game/core/MyDeviceTime.h"
#include "game/ui/Countdown.h"

// Part of the InterfacePreview scene, which shows all kinds of widgets. This part contains the widgets whose contents are set by code. Run
// it with:
// ./play --shot look.png --scene InterfacePreview --tap toolsTab
class ToolkitPreview : public Component
{
public:
    Ref<Countdown> hours, days;
    Ref<Object> firstStar, secondStar, thirdStar;
    Ref<ConnectorLine> firstLink, secondLink;
    Ref<DropDown> motions;
    Ref<ShopSuperScrollTableWrapper> wrapper;
    Ref<TutorialMask> mask;

protected:
    void OnCreate() override;
};

LAYOUT(ToolkitPreview, hours, days, firstStar, secondStar, thirdStar, firstLink, secondLink, motions, wrapper, mask);

void ToolkitPreview::OnCreate()
{
    hours->CountTo(MyDeviceTime::DateTimeNow() + 30 * TicksPerHour);
    days->CountTo(MyDeviceTime::DateTimeNow() + 75 * TicksPerHour);
    firstLink->Join(firstStar->LocalPosition(), secondStar->LocalPosition());
    secondLink->Join(secondStar->LocalPosition(), thirdStar->LocalPosition());
    motions->SetOptions({"Idle", "Walk", "Watering", "Cooking", "Fishing", "Hammering", "Pilot"});
    wrapper->SetRefreshCallback([](Object* go, int index)
                                { go->GetComponent<Widget>()->height = 80 + 50 * static_cast<float>(index % 3); });
    wrapper->SpawnNewList("ToolkitPreviewItem", 12, 0);
    mask->SetMaskPosition({-250, -360}, {360, 200}, 70);
}
