#pragma once

#include "engine/ui/Islet.h"
#include "game/humans/MyHumanEquip.h"

struct HumanEquipTableInfo;

// A character's model on a popup's Islet. It wears what the character wears in the save, and any item put on with TryOn.
class MyUIHumanController : public Component
{
public:
    // Replaces the model on the islet. If `humanId` is empty, the islet shows Sam, who isn't one of the twelve characters and wears only
    // items passed to TryOn.
    static MyUIHumanController* Place(Islet& islet, const std::string& humanId);

    void TryOn(const HumanEquipTableInfo& info);    // puts on an item, which stays on even if the character wears another one in the save
    void PlayShowWindow();                          // plays the animation that belongs to the costume being worn, with its props
    void Hop();

protected:
    void OnUpdate() override;

private:
    void DressAsInSave();
    void SetEquip(HumanEquipType type, const std::string& equipId);
    void ScaleToFit();

    float _headroom = 0;    // maximum height in metres; a taller character is scaled down
    std::string _humanId;
    HumanEquipType _triedOn{};
    std::map<HumanEquipType, std::string> _worn;
};
