#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"

// A cell in the book. It contains an item, the title of the items that follow, or nothing.
struct BookEntry
{
    std::string title;    // key of the title in the game's texts; empty in cells without a title
    HumanEquipTableInfo info;
};

class BookEquipListItem : public CostumeTile
{
public:
    Ref<Object> piecePivot, titlePivot, gemObj;
    Ref<Label> nameLabel;

    void Init(const BookEntry& entry);
};

// The costume book. One list contains all complete costumes, the other all items that don't belong to a costume. The first time the player
// taps an unlocked item, they get gems.
class PopupBook : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};

    Ref<MySuperScrollListWrapper> wrapper, setWrapper;
    Ref<Object> noticeNormal, noticeSet;

    void Init();

private:
    void Fill(MySuperScrollListWrapper& list, std::vector<BookEntry> entries);
    void CheckBookTabNoticeTicker();
    Task _open(HumanEquipTableInfo info, Vector3 position);    // `position` is where the gems start flying
};
