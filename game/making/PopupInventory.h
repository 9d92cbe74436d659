#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// An entry in PopupInventory: a material and the character who gathers it.
struct InventoryItem
{
    std::string MaterialId;
    int MaterialGrade = 0;
    std::string FromHumanCharId;    // the character who gathers the material
    int FromHumanJobLv = 0;         // the job level at which the character starts finding it
    int MaterialCount = 0;          // how many the player has
    bool IsOpen = false;            // true if the player has the material, or the character has reached FromHumanJobLv
};

// The bag: lists each material with the character who gathers it and how many the player has. Materials that all characters gather
// (HumanCharId "All") never go into the bag, so they aren't listed.
class PopupInventory : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<MySuperScrollListWrapper> wrapper;

    void Init() { ShowGrades(false); }

    void ShowGrades(bool isRare);

    static std::vector<InventoryItem> Items(bool isRare);    // unlocked materials first; within each group, the most plentiful first
};

// The cell for one InventoryItem.
class InventoryListItem : public Component
{
public:
    Ref<Widget> gradeSprite;
    Ref<Sprite> iconSprite, humanSprite;
    Ref<Label> countLabel, jobLevelLabel;

    void Init(const InventoryItem& item);

    void OnItemClick();

private:
    InventoryItem _item;
};
