#include "game/shop/ShopSection.h"

namespace
{
std::vector<ShopEntry>& Entries()
{
    static std::vector<ShopEntry> entries;    // a local static, because other files call Add() before main()
    return entries;
}
}

bool ShopEntry::Add(ShopEntry entry)
{
    Entries().insert(std::ranges::upper_bound(Entries(), entry.order, {}, &ShopEntry::order), std::move(entry));
    return true;
}

std::vector<const ShopEntry*> ShopEntry::Shown()
{
    std::vector<const ShopEntry*> shown;
    for (const ShopEntry& entry : Entries())
        if (entry.IsShown())
            shown.push_back(&entry);
    return shown;
}

const ShopEntry* ShopEntry::FirstMarked()
{
    const auto marked =
        std::ranges::find_if(Entries(), [](const ShopEntry& entry) { return entry.isMarked && entry.IsShown() && entry.isMarked(); });
    return marked == Entries().end() ? nullptr : &*marked;
}
