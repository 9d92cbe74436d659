/*
 * Fills one scrolling list with a ShopGoods row for each section of the shop. The row's index,
 * cast to ShopType, decides which section it shows.
 */
#include "game/devtools/unused/PopupShop.h"

#include "game/devtools/Workshop.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupShop, wrapper);
LAYOUT(ShopGoods, packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3);

static const bool isRegistered = Workshop::Add({Workshop::Page::Unused, "Older shop", PopupManager::ShowByButton<PopupShop>});

namespace
{
// Must match the number of values in ShopType, because each row index below this is cast to one.
constexpr int sectionCount = 4;
}

void PopupShop::Init()
{
    wrapper->SetRefreshCallback([](Object* go, int index) { go->GetComponent<ShopGoods>()->Init(static_cast<ShopType>(index)); });
    wrapper->SpawnNewList("ShopGoods", sectionCount, 0);
    Run(_resizeList());
}

// Lays out the rows again, because the packages don't have their final size until the list has been filled.
Task PopupShop::_resizeList()
{
    co_await Seconds(0.1);
    wrapper->Resize(sectionCount, 0);
}

void ShopGoods::Init(ShopType type)
{
    // The order must be that of ShopType, whose value is used as the index: Type2 is 2, which
    // picks shopListItemObj2.
    const std::array sections{packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3};
    for (size_t index = 0; index < sections.size(); ++index)
        sections[index]->Owner()->SetActive(index == static_cast<size_t>(type));
    sections[static_cast<size_t>(type)]->UpdateUI();
}
