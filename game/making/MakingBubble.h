#pragma once

#include "engine/render/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/WidgetTween.h"
#include "game/making/MakingHelper.h"
#include "game/ui/Flash.h"

// A place in the machine. What is being made grows in it, the ring is its time; done, it wobbles until a touch bursts it.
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

    std::string _shown;
};
