#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/core/SaveUserInfo.h"
#include "game/ui/Popup.h"

// Announces a buff that the player has just gained.
class PopupBuffInfo : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Own};

    Ref<Sprite> buffSprite;
    Ref<Label> baseBuffLabel, baseBuffLabel2, buffLabel;
    Ref<Object> contentsPivot, touchLabelObj, particleEffectObj;

    void Init(const CurrentApplyBuffInfo& info, double delay);    // the content appears after `delay` seconds

    void OnCloseButtonClick() override;    // does nothing until the content has appeared

    // These functions describe a buff as text.
    static std::string EffectOf(const CurrentApplyBuffInfo& info);    // such as "All areas: stars +10%"
    static std::string SourceOf(const CurrentApplyBuffInfo& info);    // the name of the source, such as an animal
    static std::string LevelOf(const CurrentApplyBuffInfo& info);     // the source's level, or "From the machine" for a decoration

protected:
    void Reveal(double delay);

private:
    Task _show(double delay);

    bool _isAllowTouch = false;
};
