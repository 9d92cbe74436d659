#pragma once

#include "engine/ui/Islet.h"
#include "game/humans/MyHumanEquip.h"

struct HumanEquipTableInfo;

// One of the folk on the small island of a popup, always dressed as the player has dressed them.
class MyUIHumanController : public Component
{
public:
    // In place of whoever stood there. Sam, without a name, wears nothing but what he is given.
    static MyUIHumanController* Place(Islet& islet, const std::string& humanId);

    void TryOn(const HumanEquipTableInfo& info);    // keeps it on, whatever else they wear
    void PlayShowWindow();                          // shows off the costume that the tool belongs to, with all that goes with it
    void Hop();

protected:
    void OnUpdate() override;

private:
    void Follow();
    void SetEquip(HumanEquipType type, const std::string& equipId);
    void FitIn();

    float _headroom = 0;
    std::string _humanId;
    HumanEquipType _triedOn{};
    std::map<HumanEquipType, std::string> _worn;
};
