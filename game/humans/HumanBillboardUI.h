#pragma once

#include "engine/ui/Widget.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/Flash.h"

struct HumanCharInfo;

// The heart over somebody's head. A tap collects it, and after a while it collects itself; then it takes its time to come back.
class HumanBillboardUI : public BillboardUI
{
public:
    Ref<Widget> bubble;
    Ref<Flash> newEff, levelUpEff;    // small hearts, small stars

    static HumanBillboardUI* Place(Object& human, const std::string& humanId);

    bool IsWait() const { return _isWait; }    // collected, and not back yet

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
