#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"

// A list row that shows the effect of one level of an animal or costume item. The current level is highlighted, and lower levels have a
// tick.
class LevelRow : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Label> levelLabel, descLabel;
    Ref<Object> checkObj;

    void Show(int level, int currentLevel, const std::string& effect);
};
