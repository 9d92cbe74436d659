#include "game/shop/PopupShopNew.h"

#include "engine/motion/Animator.h"
#include "game/making/MakingTutorial.h"
#include "game/shop/FreeChests.h"
#include "game/shop/TimeGoods.h"
#include "game/ui/HudEntry.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupShopNew, stall, scroll, card, sections, closeButton);
LAYOUT(ShopTitle, titleLabel, helpButton, OnHelpButtonClick);

namespace
{
const bool isInMenu = HudEntry::Add({.zone = HudZone::Menu,
                                     .order = 3,
                                     .name = "shopButton",
                                     .icon = "icon_shop",
                                     .term = "UIMenu/Shop",
                                     .onClick = [] { PopupShopNew::Open(); },
                                     .isMarked = ShopEntry::IsAnyMarked});
}

void PopupShopNew::Open(const std::string& section)
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupShopNew>(section);
}

void PopupShopNew::Init(const std::string& section)
{
    stall->figure->GetComponent<Animator>()->Play("Rest");
    for (const ShopEntry* entry : ShopEntry::Shown())
    {
        auto* title = ::Create<ShopTitle>(sections.Get());
        title->Init(*entry);
        _titles[entry->name] = title->Owner();
        _sections.emplace_back(Layout::Create(entry->layout, sections.Get())->GetComponent<ShopSection>());
    }
    const bool hasHours = !FreeChests::IsAnyWaiting() && TimeGoods::HasAnyTicket();
    Run(_showSection(section.empty() && hasHours ? "hours" : section));
    Run(_lookAfterSections());
}

Task PopupShopNew::_showSection(std::string section)
{
    scroll->alpha = 0;
    co_await NextFrame();
    co_await NextFrame();    // all has its place now
    scroll->ResetPosition();
    if (const Ref<Object> title = _titles[section])
    {
        constexpr float above = 90;
        scroll->MoveBy({0, scroll->Window().top - above - scroll->Owner()->ToLocal(title->Position()).y});
        scroll->RestrictWithinBounds(true);
    }
    co_await scroll->FadeTo(1, 0.15);
}

Task PopupShopNew::_lookAfterSections()
{
    while (true)
    {
        co_await Seconds(1);
        for (const Ref<ShopSection>& section : _sections)
            section->UpdateUI();
    }
}

// It stays in sight when the top of the card has left.
void PopupShopNew::OnLateUpdate()
{
    const float top = Owner()->ToLocal(card->Owner()->ToWorld({0, card->Area().top, 0})).y;
    closeButton->SetLocalPosition({closeButton->LocalPosition().x, std::min(top - 20, 740.0f), 0});
}

void ShopTitle::Init(const ShopEntry& entry)
{
    _entry = &entry;
    titleLabel->SetTerm(entry.term);
    helpButton->SetActive(entry.onHelp != nullptr);
}

void ShopTitle::OnHelpButtonClick()
{
    SoundManager::PlayButton();
    _entry->onHelp();
}
