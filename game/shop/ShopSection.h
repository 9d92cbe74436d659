#pragma once

#include "engine/objects/Component.h"

// Base class for the sections of the shop. The shop calls UpdateUI once a second.
class ShopSection : public Component
{
public:
    virtual void UpdateUI() = 0;
};

// Describes a shop section. A feature adds its section in its own .cpp, and no other file has to change:
//
//     static const bool isInShop =
//         ShopEntry::Add({.order = 30, .name = "parcels", .term = "UIMenu/Shop_Package", .layout = "PackageShop"});
struct ShopEntry
{
    int order = 0;                    // the section with the smallest number comes first
    std::string name;                 // for PopupShopNew::Open("parcels"), which scrolls to the section
    std::string term;                 // text key of the title
    std::string layout;               // name of the layout; its root element must be a ShopSection
    std::function<bool()> isShown;    // empty if the section is always shown
    std::function<void()> onHelp;     // called by the help button beside the title; empty for no button

    // Returns true if the player can collect something for free. The shop's button then has a red dot, and the shop opens at this section.
    std::function<bool()> isMarked;

    static bool Add(ShopEntry entry);
    static std::vector<const ShopEntry*> Shown();    // sorted by `order`
    static const ShopEntry* FirstMarked();           // nullptr if no section has anything to collect

    bool IsShown() const { return !isShown || isShown(); }
};
