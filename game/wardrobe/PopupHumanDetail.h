#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"
#include "game/wardrobe/MyUIHumanController.h"
#include "game/wardrobe/SkillCard.h"

// One of a character's three costume slots. It shows the item being worn, or that the slot is empty.
class SetEquipItem : public CostumeTile
{
public:
    Ref<Object> wornPivot, emptyPivot, chosenFrame;
    Ref<Sprite> typeSprite, setButtonSprite;
    Ref<Object> emptyNotice;    // marks an empty slot that the player can fill

    void Init(const std::string& humanId, HumanEquipType type, bool isChosen);
};

// A character's page. The player can turn and dress the character, and see their skill and job.
class PopupHumanDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save, .hidesCounters = true};

    Ref<Islet> islet;
    Ref<Box> talkBubble;
    Ref<Label> nameLabel, talkLabel, jobLabel, jobDescLabel;
    std::vector<Ref<SetEquipItem>> slots;    // tool, clothes, accessory
    Ref<Object> setLine;                     // a line between the slots, shown if their items form a complete costume
    Ref<Flash> puff;
    Ref<SkillCard> skillCard;
    Ref<MySuperScrollListWrapper> wrapper;    // the items for the chosen slot
    Ref<Object> humanJobNotice, jobArrow;

    void Init(const std::string& humanId);

    void OnSlotClick(int type);              // chooses the slot; if it is already chosen, opens its item's page
    void OnSetEquipButtonClick(int type);    // takes off the slot's item, or chooses the slot if it is empty
    void OnHumanJobButtonClick();
    void OnPrevButtonClick();
    void OnNextButtonClick();

    // Returns what the tutorial should point to. If `isSlot` is true, this is an empty slot for which the player has an item, otherwise an
    // item in the list that no character is wearing. Returns nullptr if there is no such slot or item.
    const Object* SomethingToPutOn(bool isSlot) const;

private:
    void ShowHuman(const std::string& humanId);
    void UpdateUI();
    void ShowSlots();
    void ShowList(HumanEquipType type);
    void ShowJob();
    Task _openItem(HumanEquipTableInfo info);
    void OnCostumeChanged();

    std::string _humanId;
    HumanEquipType _type = HumanEquipType::Clothes;    // the chosen slot
    std::vector<HumanEquipTableInfo> _humanEquipTableInfoList;
    Ref<MyUIHumanController> _human;
};
