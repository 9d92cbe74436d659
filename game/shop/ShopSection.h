#pragma once

#include "engine/objects/Component.h"

// A part of the shop's page. It looks after itself once a second.
class ShopSection : public Component
{
public:
    virtual void UpdateUI() = 0;
};

// What lies on the shop's page. A feature adds its own in a .cpp of its own, and nothing else has to know:
//
//     static const bool isInShop = ShopEntry::Add({.order = 30, .name = "parcels", .term = "UIMenu/Shop_Package", .layout = "PackageShop"});
struct ShopEntry
{
    int order = 0;                     // the smallest lies on top
    std::string name;                  // to come straight there: PopupShopNew::Open("parcels")
    std::string term;                  // its title
    std::string layout;                // whose class is a ShopSection
    std::function<bool()> isShown;     // without one it always is
    std::function<void()> onHelp;      // what its button does that explains it
    std::function<bool()> isMarked;    // something can be taken for nothing: a red dot at the shop's button, and the page opens there

    static bool Add(ShopEntry entry);
    static std::vector<const ShopEntry*> Shown();    // in their order
    static const ShopEntry* FirstMarked();

    bool IsShown() const { return !isShown || isShown(); }
};
