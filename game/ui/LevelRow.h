#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"

// What a level of something gives, among all its levels: the present one stands out, those before it are done.
class LevelRow : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Label> levelLabel, descLabel;
    Ref<Object> checkObj;

    void Show(int level, int reached, const std::string& effect);
};
