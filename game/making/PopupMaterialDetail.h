#pragma once

#include "game/ui/Popup.h"
#include "game/ui/PriceButton.h"

class HumanHelper;
struct TakenReward;

// Shows the details of a material. If the material is in a character's slot (a basket), the button puts it into the bag, sells it or, if it
// is an unknown recipe, reveals the recipe.
class PopupMaterialDetail : public Popup
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> iconSprite, humanSprite, _virtualSubPanelIcon;
    Ref<Label> countLabel, gradeLabel, nameLabel, _getInfoLabel, _virtualSubPanelLabel;
    Ref<Object> _virtualSubPanelPivot, _virtualSubPanelPivot2;
    Ref<Label> buttonLabel;

    void Init(const HumanHelper& human, int seq);                   // for the material in the slot that `seq` identifies
    void Init(const std::string& materialId, int materialCount);    // for any other material, such as one in the bag

    void OnButtonClick();

private:
    void ShowMaterial(const std::string& materialId, int count, const std::string& humanId);
    void ShowValue();
    static void Receive(const TakenReward& taken, Vector3 position);
    bool IsRecipe() const;

    std::string _humanId, _materialId;
    int _seq = 0;    // identifies the character's slot (HumanMaterialInfo::Seq); 0 if the material isn't in a slot
};

// Offers to sell the player one more material slot (a basket) for a character. The price is in gems.
class PopupMaterialSlotPurchase : public Popup
{
public:
    Ref<PriceButton> priceButton;

    void Init(const std::string& humanId);

    void OnPurchaseButtonClick();

private:
    std::string _humanId;
};
