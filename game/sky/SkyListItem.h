#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/ui/PriceButton.h"

// A row of what the sky holds: locked, waiting to be opened, or open. Its layout is a row of the style "skyRow".
class SkyListItem : public Component
{
public:
    Ref<Label> nameLabel, descLabel, countLabel;
    Ref<Sprite> picture;
    Ref<ProgressBar> bar;
    Ref<Box> content;
    Ref<PriceButton> openButtonObj;
    Ref<Object> lockObj, showButton, infoButton;
    Ref<Object> noticeTicker, priceNotice;    // on the picture that leads further, on the price that can be paid

protected:
    void ShowName(const std::string& id, const std::string& sprite);    // the rest is hidden until it is told
    void ShowLocked(const std::string& reason);
    void ShowGround(bool isLocked);
    void ShowPrice(double price, const std::string& desc);
};
