#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/making/MakingHelper.h"

// One of a recipe's materials. Shows how many the player has, and how many the recipe needs.
class MakingDetailListItem : public Component
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> materialIconSprite;
    Ref<Label> materialCountLabel;
    Ref<Object> guideIconPivot, emptyPivot;    // a tick if the player has enough of the material; a frame if the slot is empty

    void Init(const MakingMaterialInfo& material);
    void InitEmpty();

    void OnShowPopupRewardInfo();

private:
    std::string _materialId;
};

// The details of a recipe: the item, its effect or amount, the crafting time and the materials.
class MakingDetail : public Component
{
public:
    Ref<Sprite> picture, resultIcon;
    Ref<Label> nameLabel, kindLabel, resultLabel, timeLabel, countLabel;
    Ref<Object> countPivot;
    std::vector<Ref<MakingDetailListItem>> materials;

    void Show(const MakingHelper& recipe);

private:
    void ShowResult(const MakingHelper& recipe);
};
