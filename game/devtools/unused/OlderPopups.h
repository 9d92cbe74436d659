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

// What the game once had a way to, or was to have. The workshop's drawer opens it.

// A question that stands before models.
class PopupMsgBox3D : public PopupMsgBox
{
public:
    void Init(MsgBoxTitleType titleType, const std::string& desc, PopupMsgBoxType type) { PopupMsgBox::Init(titleType, desc, type); }
};

// What PopupMsgBoxEx shows above its text. Areas and all else are pictures.
ENUM(MsgBoxExType, Animal, Constellation, Area)

// News with a picture: who came, or what has opened.
class PopupMsgBoxEx : public Popup
{
public:
    Ref<Label> descLabel;
    Ref<Object> animalPivot;
    Ref<Model> animal3D;
    Ref<Sprite> imgSprite;

    void Init(MsgBoxExType type, const std::string& name, const std::string& desc);
};

// Waits before models, until somebody hides it.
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

// What each of the folk can be asked to do, for hearts.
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

// Raising an animal further: not yet.
class PopupAnimalEnhance : public ListPopup
{
public:
    Ref<Label> nameLabel;

    void Init();
    void OnRecallButtonClick();
    void OnKeepButtonClick();
};

// Places for animals that nobody has seen so far.
class RareAnimalList : public ListPopup
{
public:
    void Init();
};

// Tells that an animal has come.
class SpawnAnimalEff : public Component
{
public:
    void Init(const std::string& animalId) { Run(_tell(animalId)); }

private:
    Task _tell(std::string animalId);
};

// Tries a sky on, until the garden is entered anew.
class PopupSkybox : public Popup
{
public:
    static inline SkyTheme skyTheme = SkyTheme::Default;

    Ref<Grid> grid;

    void Init();
    void OnChangeSkyTheme(SkyTheme theme);
};

// The same with stars.
class PopupStarImage : public Popup
{
public:
    Ref<Grid> grid;

    void Init();
    void OnChangeStarImage(StarImageType type);
};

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

// The basket for the first evenings as a parcel on the shop's table. It got a button in the garden instead.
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

// How to mend the sign-in with the platform.
class PopupFixGameCenter : public Popup
{
public:
    void OnHelpButtonClick();
    void OnOkButtonClick();

    void OnCloseButtonClick() override { OnOkButtonClick(); }
};
