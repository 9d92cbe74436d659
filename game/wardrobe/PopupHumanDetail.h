#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"
#include "game/wardrobe/MyUIHumanController.h"
#include "game/wardrobe/SkillCard.h"

// What one of the folk wears in one slot, or that the slot is empty.
class SetEquipItem : public CostumeTile
{
public:
    Ref<Object> wornPivot, emptyPivot, chosenFrame;
    Ref<Sprite> typeSprite, setButtonSprite;
    Ref<Object> emptyNotice;    // there is something to put on

    void Init(const std::string& humanId, HumanEquipType type, bool isChosen);
};

// The page of one of the folk: to turn and look at, to dress, and to ask what they can do.
class PopupHumanDetail : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub, .onClose = OnClose::Save, .hidesCounters = true};

    Ref<Islet> islet;
    Ref<Label> nameLabel, talkLabel, jobLabel, jobDescLabel;
    std::vector<Ref<SetEquipItem>> slots;    // in hand, clothes, trinket
    Ref<Object> setThread;                   // joins the three pieces of one costume
    Ref<Flash> puff;
    Ref<SkillCard> skillCard;
    Ref<MySuperScrollListWrapper> wrapper;    // all that fits the chosen slot
    Ref<Object> humanJobNotice, jobArrow;

    void Init(const std::string& humanId);

    void OnSlotClick(int type);              // shows what fits there; a second time, what is worn there
    void OnSetEquipButtonClick(int type);    // takes it off
    void OnHumanJobButtonClick();
    void OnPrevButtonClick();
    void OnNextButtonClick();

    const Object* SomethingToPutOn(bool isSlot) const;    // a piece in the list, or the slot for one; nothing when there is none

private:
    void ShowHuman(const std::string& humanId);
    void UpdateUI();
    void ShowSlots();
    void ShowList(HumanEquipType type);
    void ShowJob();
    Task _openPiece(HumanEquipTableInfo info);
    void Change();    // somebody has just been dressed

    std::string _humanId;
    HumanEquipType _type = HumanEquipType::Clothes;
    std::vector<HumanEquipTableInfo> _humanEquipTableInfoList;
    Ref<MyUIHumanController> _human;
};
