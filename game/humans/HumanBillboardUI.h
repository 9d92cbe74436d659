#pragma once

#include "engine/ui/Widget.h"
#include "game/tables/HumanCharTable.h"
#include "game/ui/BillboardUI.h"

class MyHumanController;

// The heart over somebody's head. A tap collects it, and after a while it collects itself; then it takes its time to come back.
class HumanBillboardUI : public BillboardUI
{
public:
    Ref<Widget> bubble;

    static void Place(const MyHumanController& human, const HumanCharInfo& info);

    void OnBillboardUIClick();

protected:
    void OnStart() override;

private:
    Task _payByItself();
    Task _comeBack();
    void GetValue();

    std::string _humanId;
    bool _isWait = false;    // collected, and not back yet
};
