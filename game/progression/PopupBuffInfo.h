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

    // These functions describe a buff as text: its effect, such as "All areas: stars +10%", the name of its source, and the source's level.
    static std::string EffectOf(const CurrentApplyBuffInfo& info);
    static std::string SourceOf(const CurrentApplyBuffInfo& info);
    static std::string LevelOf(const CurrentApplyBuffInfo& info);    // "From the machine" for a decoration

protected:
    void Reveal(double delay);

private:
    Task _show(double delay);

    bool _isAllowTouch = false;
};
