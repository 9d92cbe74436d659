#pragma once

#include "engine/ui/Widget.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/Flash.h"

struct HumanCharInfo;

// The heart bubble over a character. The player collects its hearts with a tap, or gets them automatically after a few seconds. The bubble
// then disappears for a while (`HumanRules::CollectionSeconds`).
class HumanBillboardUI : public BillboardUI
{
public:
    Ref<Widget> bubble;
    Ref<Flash> newEff, levelUpEff;    // small hearts after a tap, small stars after a level-up

    static HumanBillboardUI* Place(Object& human, const std::string& humanId);

    bool IsWait() const { return _isWait; }    // true after the hearts have been collected, until the bubble reappears

    void OnBillboardUIClick();

    void StartLevelUpEff() { levelUpEff->Play(); }

protected:
    void OnStart() override;

private:
    bool CanBeCollected() const { return !_isWait && IsActiveInHierarchy(); }

    const HumanCharInfo& Info() const;
    double FirstDelay() const;
    void GetValue(bool isTouched);
    Task _payByItself();
    Task _comeBack();

    std::string _humanId;
    bool _isWait = false;
};
