#pragma once

#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

class HumanHelper;
struct TakenReward;

// One material: what it is, who brings it, and what to do with it when it lies in somebody's basket.
class PopupMaterialDetail : public Popup
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> iconSprite, humanSprite, _virtualSubPanelIcon;
    Ref<Label> countLabel, gradeLabel, nameLabel, _getInfoLabel, _virtualSubPanelLabel;
    Ref<Object> _virtualSubPanelPivot, _virtualSubPanelPivot2;
    Ref<Label> buttonLabel;

    void Init(const HumanHelper& human, int seq);                   // in a basket
    void Init(const std::string& materialId, int materialCount);    // in the bag

    void OnButtonClick();

private:
    void ShowMaterial(const std::string& materialId, int count, const std::string& humanId);
    static void Receive(const TakenReward& taken, Vector3 place);
    bool IsRecipe() const;

    std::string _humanId, _materialId;
    int _seq = 0;    // of the basket; 0 for none
};

// One more basket, for gems.
class PopupMaterialSlotPurchase : public Popup
{
public:
    Ref<PriceButton> priceButton;

    void Init(const std::string& humanId);

    void OnPurchaseButtonClick();

private:
    std::string _humanId;
};
