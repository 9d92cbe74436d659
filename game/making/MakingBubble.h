#pragma once

#include "engine/render/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/WidgetTween.h"
#include "game/making/MakingHelper.h"
#include "game/ui/Flash.h"

// A bubble that shows an item in the crafting machine. While the item is being made, its picture grows and a ring shows the progress. Once
// it is finished, the bubble wobbles until the player taps it, which makes it burst.
class MakingBubble : public Component
{
public:
    Ref<Object> fullPivot, emptyPivot, timePivot;
    Ref<Sprite> ring, picture;
    Ref<Model> model;
    Ref<Label> timeLabel;
    Ref<WidgetTween> wobble;
    Ref<Flash> burst;

    void Show(const MakingHelper& making);
    void ShowEmpty();

    void Burst() { burst->Play(); }

private:
    void ShowThing(const MakingHelper& making);

    std::string _shown;    // ID of the recipe; empty for an empty bubble
};
