#include "game/devtools/unused/PopupShop.h"

#include "game/devtools/Workshop.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupShop, wrapper);
LAYOUT(ShopGoods, packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3);

static const bool isInDrawer = Workshop::Add({Workshop::Page::Unused, "Older shop", PopupManager::ShowByButton<PopupShop>});

namespace
{
constexpr int pages = 4;
}

void PopupShop::Init()
{
    wrapper->SetRefreshCallback([](Object* go, int index) { go->GetComponent<ShopGoods>()->Init(static_cast<ShopType>(index)); });
    wrapper->SpawnNewList("ShopGoods", pages, 0);
    Run(_fitParcels());
}

// They are laid out a moment later.
Task PopupShop::_fitParcels()
{
    co_await Seconds(0.1);
    wrapper->Resize(pages, 0);
}

void ShopGoods::Init(ShopType type)
{
    const std::array sections{packageShop, shopListItemObj1, shopListItemObj2, shopListItemObj3};
    for (size_t page = 0; page < sections.size(); ++page)
        sections[page]->Owner()->SetActive(page == static_cast<size_t>(type));
    sections[static_cast<size_t>(type)]->UpdateUI();
}
