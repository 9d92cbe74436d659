#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// A recipe has been found: the machine can make something more. One that was known already has turned back into its materials, which come next.
class PopupOpenRecipe : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Own, .motion = Motion::None, .onClose = OnClose::Save};

    Ref<Sprite> imgSprite;
    Ref<Label> baseDescLabel;
    Ref<Object> contentsPivot, touchLabelObj, particleEffectObj;

    void Init(const std::string& recipeId, bool isNew);

    void OnCloseButtonClick() override;    // not before it has been seen

private:
    Task _StartInit();

    std::string _id;
    bool _isNew = false;
    bool _isAllowTouch = false;
};

// The materials of a recipe that was known already. They are the player's by now.
class PopupRecipeReward : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocallyAndRemotely};

    Ref<Object> _grid;

    void Init(const std::string& recipeId);
};

class MaterialListItem : public Component
{
public:
    Ref<Sprite> iconSprite;
    Ref<Label> countLabel;

    void Init(const std::string& imgName, int count);
};

// Every recipe of the recipe chest and its chance
class PopupRecipeShopInfo : public Popup
{
public:
    Ref<MySuperScrollListWrapper> wrapper;

    void Init();
};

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

    static std::vector<Chance> Chances();    // the most likely ones first
};

// Pages that explain with pictures and one sentence
class PopupMakingHelp : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
};

class PopupRecipeShopHelp : public Popup
{
};
