#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/making/MakingHelper.h"

// One material of a recipe: how much of it there is and how much it takes.
class MakingDetailListItem : public Component
{
public:
    Ref<Widget> bgSprite;
    Ref<Sprite> materialIconSprite;
    Ref<Label> materialCountLabel;
    Ref<Object> guideIconPivot, emptyPivot;    // enough; nothing needed

    void Init(const MakingMaterialInfo& material);
    void InitEmpty();

    void OnShowPopupRewardInfo();

private:
    std::string _materialId;
};

// A recipe to read: what it makes, what that is good for, how long it takes and what goes in.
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
