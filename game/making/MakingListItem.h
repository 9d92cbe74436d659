#pragma once

#include "engine/ui/Sprite.h"
#include "game/making/MakingHelper.h"

// A recipe in PopupMaking's list. Icons show whether the recipe is new or still unknown, whether the player has the materials for it, and
// whether the item is being made or finished.
class MakingListItem : public Component
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> picture;
    Ref<Object> chosenFrame, lockedSprite, guideIconPivot, runningIconPivot, completedIconPivot, newIconPivot;

    void Init(const MakingHelper& recipe, bool isChosen);
};
