#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// A material that some of the folk gather.
struct InventoryItem
{
    std::string MaterialId;
    int MaterialGrade = 0;
    std::string FromHumanCharId;
    int FromHumanJobLv = 0;
    int MaterialCount = 0;
    bool IsOpen = false;    // somebody brings it by now, or it is there
};

// The bag: all that the folk gather, who does, and how much of it there is. What everybody brings is never kept.
class PopupInventory : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    Ref<MySuperScrollListWrapper> wrapper;

    void Init() { ShowGrades(false); }

    void ShowGrades(bool isRare);

    static std::vector<InventoryItem> Items(bool isRare);    // open ones first, of these those that there are most of
};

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
