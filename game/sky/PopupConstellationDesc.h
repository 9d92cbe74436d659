#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// A popup with a constellation's picture, name and description.
class PopupConstellationDesc : public Popup
{
public:
    Ref<Sprite> imgSprite, markSprite;
    Ref<Label> titleLabel, descLabel;

    void Init(const std::string& id);
    void OnWikiButtonClick();

private:
    std::string _id;
};
