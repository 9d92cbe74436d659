#pragma once

#include "engine/ui/Sprite.h"
#include "game/making/MakingHelper.h"

// One recipe on the machine's shelf: what it makes, and how that stands.
class MakingListItem : public Component
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> picture;
    Ref<Object> chosenFrame, lockedSprite, guideIconPivot, runningIconPivot, completedIconPivot, newIconPivot;

    void Init(const MakingHelper& recipe, bool isChosen);
};
