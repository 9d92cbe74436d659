#pragma once

#include "engine/render/Model.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Sprite.h"
#include "game/shop/PackageShop.h"
#include "game/sky/ConstellationStarsGenerator.h"
#include "game/sky/MySkySystemManager.h"
#include "game/tables/CustomizeTable.h"
#include "game/ui/ListPopup.h"
#include "game/ui/PopupMsgBox.h"

// Old and unfinished popups. The game itself never opens them, but the developer tools list them among the unused features.

// A message box with a 3D model above its text.
class PopupMsgBox3D : public PopupMsgBox
{
public:
    void Init(MsgBoxTitleType titleType, const std::string& desc, PopupMsgBoxType type) { PopupMsgBox::Init(titleType, desc, type); }
};

// What a PopupMsgBoxEx announces. Animals are shown as 3D models, everything else as sprites.
ENUM(MsgBoxExType, Animal, Constellation, Area)

// Announces a new animal, constellation or area, with a picture.
class PopupMsgBoxEx : public Popup
{
public:
    Ref<Label> descLabel;
    Ref<Object> animalPivot;
    Ref<Model> animal3D;
    Ref<Sprite> imgSprite;

    void Init(MsgBoxExType type, const std::string& name, const std::string& desc);    // `name` is the name of the model or sprite
};

// A loading overlay that also covers the 3D models in popups. It stays until HideLoading3D is called.
class PopupLoading3D : public Component
{
public:
    static Ref<PopupLoading3D> instance;

    Ref<Sprite> textSprite;

    static void ShowLoading3D();
    static void HideLoading3D();

protected:
    void OnStart() override;

private:
    Task _blink();
};

// A list with an action for each character. The actions were never finished: tapping one costs hearts and does nothing else.
class PopupHumanManager : public ListPopup
{
public:
    void Init();

    void OnCloseButtonClick() override { Close(false); }
};

class HumanActionListItem : public Component
{
public:
    Ref<Label> nameLabel;
    Ref<Sprite> actionSprite;

    void UpdateUI(int index);
    void OnButtonClick();
};

// A placeholder for animal upgrades. Its buttons only show a message that the feature isn't ready yet.
class PopupAnimalEnhance : public ListPopup
{
public:
    Ref<Label> nameLabel;

    void Init();
    void OnRecallButtonClick();
    void OnKeepButtonClick();
};

// A placeholder for a list of rare animals. All its slots are empty.
class RareAnimalList : public ListPopup
{
public:
    void Init();
};

// Plays a sound and shows a short message to announce a new animal.
class SpawnAnimalEff : public Component
{
public:
    void Init(const std::string& animalId) { Run(_announce(animalId)); }

private:
    Task _announce(std::string animalId);
};

// A popup that changes the look of the sky until the scene is reloaded.
class PopupSkybox : public Popup
{
public:
    static inline SkyTheme skyTheme = SkyTheme::Default;

    Ref<Grid> grid;

    void Init();
    void OnChangeSkyTheme(SkyTheme theme);
};

// A popup that changes the look of the stars until the scene is reloaded.
class PopupStarImage : public Popup
{
public:
    Ref<Grid> grid;

    void Init();
    void OnChangeStarImage(StarImageType type);
};

// A button that chooses a look for the sky or the stars, in the two popups above.
class LookListItem : public Component
{
public:
    Ref<Sprite> imgSprite;
    Ref<Label> nameLabel;

    void Init(const CustomizeInfo& info, std::function<void()> apply);
    void OnButtonClick();

private:
    std::function<void()> _apply;
};

// The starter pack as a row in the shop. The game doesn't use this row: it sells the starter pack from a button on the main screen.
class BeginnerShopListItem : public PackageShopListItem
{
public:
    void Init(const PackageShopInfo& info);

protected:
    void OnStart() override;
};

class PopupBeginnerShop : public Popup
{
};

// A popup that explains how to fix problems with signing in to the platform's game service.
class PopupFixGameCenter : public Popup
{
public:
    void OnHelpButtonClick();
    void OnOkButtonClick();

    void OnCloseButtonClick() override { OnOkButtonClick(); }
};
