#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// Announces a recipe that the player has found. If the player already knew it, PopupRecipeReward follows, and shows the materials that the
// player gets instead.
class PopupOpenRecipe : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Own, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Sprite> imgSprite;
    Ref<Label> baseDescLabel;
    Ref<Object> contentsPivot, touchLabelObj, particleEffectObj;

    void Init(const std::string& recipeId, bool isNew);

    void OnCloseButtonClick() override;    // does nothing for the first 0.2 seconds, until the label that asks for a tap appears

private:
    Task _StartInit();

    std::string _id;
    bool _isNew = false;
    bool _isAllowTouch = false;
};

// Shows the materials that the player gets instead of a recipe that they already know.
class PopupRecipeReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocallyAndRemotely};

    Ref<Object> _grid;

    void Init(const std::string& recipeId);
};

// A material in PopupRecipeReward.
class MaterialListItem : public Component
{
public:
    Ref<Sprite> iconSprite;
    Ref<Label> countLabel;

    void Init(const std::string& imgName, int count);
};

// Lists the recipes that the shop sells at random, with the chance of getting each.
class PopupRecipeShopInfo : public Popup
{
public:
    Ref<MySuperScrollListWrapper> wrapper;

    void Init();
};

// A recipe in PopupRecipeShopInfo.
class RecipeShopInfoListItem : public Component
{
public:
    Ref<Sprite> picture;
    Ref<Label> nameLabel, valueLabel;

    struct Chance
    {
        std::string recipeId;
        double percent = 0;
    };

    void Init(const Chance& chance);

    static std::vector<Chance> Chances();    // sorted by grade, lowest first
};

// The help pages for the crafting machine and the recipe shop. Each has pictures and a short text.
class PopupMakingHelp : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
};

class PopupRecipeShopHelp : public Popup
{
};
