#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/ui/PriceButton.h"

// A row for a constellation or planet, which may be locked, for sale or open. Its widgets are defined in the style "skyRow".
class SkyListItem : public Component
{
public:
    Ref<Label> nameLabel, descLabel, countLabel;
    Ref<Sprite> picture;
    Ref<ProgressBar> bar;
    Ref<Box> content;
    Ref<PriceButton> openButtonObj;
    Ref<Object> lockObj, showButton, infoButton;

    Ref<Object> noticeTicker;    // red dot on the picture, shown if there is something to do in the lab or on the planet
    Ref<Object> priceNotice;     // red dot on the price, shown if the player can afford it

protected:
    void ShowName(const std::string& id, const std::string& sprite);    // shows the name and the picture, and hides everything else
    void ShowLocked(const std::string& condition);                      // `condition` says how to unlock the constellation or planet
    void SetColours(bool isLocked);
    void ShowPrice(double price, const std::string& desc);
};
