#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"
#include "game/wardrobe/CostumeTile.h"

// A place in the book: a piece, the name of those that follow, or nothing.
struct BookEntry
{
    std::string title;    // a term
    HumanEquipTableInfo info;
};

class BookEquipListItem : public CostumeTile
{
public:
    Ref<Object> piecePivot, titlePivot, gemObj;
    Ref<Label> nameLabel;

    void Init(const BookEntry& entry);
};

// All that can be worn on the island: pieces that stand alone, and whole costumes. Each piece that one has got gives gems, once.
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
    Task _open(HumanEquipTableInfo info, Vector3 place);
};
