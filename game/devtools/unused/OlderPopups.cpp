#include "game/devtools/unused/OlderPopups.h"

#include "engine/base/Format.h"
#include "game/core/GameData.h"
#include "game/core/MyUtils.h"
#include "game/rules/Wallet.h"
#include "game/shop/PackageSales.h"
#include "game/sky/ConstellationStarsManager.h"
#include "game/tables/HumanCharTable.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/RewardAppearance.h"

LAYOUT(PopupMsgBoxEx, descLabel, animalPivot, animal3D, imgSprite);
LAYOUT(PopupMsgBox3D);
LAYOUT(PopupLoading3D, textSprite);
LAYOUT(PopupHumanManager);
LAYOUT(HumanActionListItem, nameLabel, actionSprite, OnButtonClick);
LAYOUT(PopupAnimalEnhance, nameLabel, OnRecallButtonClick, OnKeepButtonClick);
LAYOUT(RareAnimalList);
LAYOUT(PopupSkybox, grid);
LAYOUT(PopupStarImage, grid);
LAYOUT(LookListItem, imgSprite, nameLabel, OnButtonClick);
LAYOUT(BeginnerShopListItem);
LAYOUT(PopupBeginnerShop);
LAYOUT(PopupFixGameCenter, OnHelpButtonClick, OnOkButtonClick);

// --- the loading overlay ---

Ref<PopupLoading3D> PopupLoading3D::instance;

void PopupLoading3D::ShowLoading3D()
{
    if (!instance)
        instance = ::Create<PopupLoading3D>(FindObject("PopupPivot"));
}

void PopupLoading3D::HideLoading3D()
{
    if (instance)
        instance->DestroyMe();
}

void PopupLoading3D::OnStart()
{
    Run(_blink());
}

Task PopupLoading3D::_blink()
{
    for (bool isSecondImage = true;; isSecondImage = !isSecondImage)
    {
        co_await Seconds(0.3);
        textSprite->sprite = isSecondImage ? "font_ef_02_02" : "font_ef_02_01";
    }
}

// --- characters ---

void PopupHumanManager::Init()
{
    constexpr int rows = 20;
    wrapper->SetRefreshCallback([](Object* go, int index) { go->GetComponent<HumanActionListItem>()->UpdateUI(index); });
    wrapper->SpawnNewList("HumanActionListItem", rows, 0);
}

void HumanActionListItem::UpdateUI(int index)
{
    const std::vector<HumanCharInfo>& folk = HumanCharTable::Instance()->HumanCharTableList();
    const std::string& id = folk[index % folk.size()].HumanCharId;
    nameLabel->SetTerm("HumanCharName/" + id);
    actionSprite->sprite = id;
}

void HumanActionListItem::OnButtonClick()
{
    constexpr double price = 300;
    if (Save().Heart < price)
        return;
    Wallet::DecreaseHeart(price);
    Owner()->GetComponentInParent<PopupHumanManager>()->OnCloseButtonClick();
}

// --- animals ---

void PopupAnimalEnhance::Init()
{
    constexpr int rows = 5;
    nameLabel->SetTerm("AnimalName/Dog");
    wrapper->SetRefreshCallback([](Object*, int) {});
    wrapper->SpawnNewList("AnimalEnhanceListItem", rows, 0);
}

void PopupAnimalEnhance::OnRecallButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopupMsgBox("준비중 입니다.");
}

void PopupAnimalEnhance::OnKeepButtonClick()
{
    OnRecallButtonClick();
}

void RareAnimalList::Init()
{
    constexpr int slots = 12;
    wrapper->SetRefreshCallback([](Object*, int) {});
    wrapper->SpawnNewList("RareAnimalListItem", slots, 0);
}

Task SpawnAnimalEff::_announce(std::string animalId)
{
    co_await Seconds(1);
    SoundManager::Play(UISoundType::sfx_spawn_animal);
    co_await Seconds(3);
    MyUtils::PlayHapticSuccess();
    MessageTicker::ShowMessageTicker(Format("[00c4ffff]{0}[-] {1}", Text("AnimalName/" + animalId), Text("NoticeTicker/AnimalSpawn")));
    DestroyMe();
}

// --- the appearance of the sky ---

namespace
{
template <class Apply>
void FillLooks(Grid& grid, CustomizeType type, Apply apply)
{
    for (const CustomizeInfo& info : CustomizeTable::Instance()->CustomizeTableList())
        if (info.CustomizeType == type)
            ::Create<LookListItem>(grid.Owner())->Init(info, [apply, id = info.CustomizeId] { apply(id); });
}
}

void PopupSkybox::Init()
{
    FillLooks(*grid, CustomizeType::Theme, [this](const std::string& id) { OnChangeSkyTheme(*ParseEnum<SkyTheme>(id)); });
}

void PopupSkybox::OnChangeSkyTheme(SkyTheme theme)
{
    skyTheme = theme;
    MySkySystemManager::instance->SetSkyTheme(theme);
}

void PopupStarImage::Init()
{
    FillLooks(*grid, CustomizeType::StarSkin, [this](const std::string& id) { OnChangeStarImage(*ParseEnum<StarImageType>(id)); });
}

void PopupStarImage::OnChangeStarImage(StarImageType type)
{
    ConstellationStarsGenerator::instance->starImageType = type;
    ConstellationStarsManager::Instance()->UpdateStarImageType();
}

void LookListItem::Init(const CustomizeInfo& info, std::function<void()> apply)
{
    imgSprite->sprite = RewardAppearance::GetCustomizeImgName(info.CustomizeId);
    nameLabel->SetTerm(RewardAppearance::GetCustomizeNameKey(info.CustomizeId));
    _apply = std::move(apply);
}

void LookListItem::OnButtonClick()
{
    SoundManager::PlayButton();
    _apply();
}

// --- the starter pack ---

void BeginnerShopListItem::OnStart()
{
    Init(PackageShopTable::Instance()->GetPackageShopInfo(std::string(PackageSales::BeginnerPackage)));
}

void BeginnerShopListItem::Init(const PackageShopInfo& info)
{
    PackageShopListItem::Init(info);
    // The base class shows the rewards in reverse order. This row keeps the order of the table.
    for (size_t index = 0; index < std::min(rewardItems.size(), info.RewardInfoList.size()); ++index)
        rewardItems[index]->Init(info.RewardInfoList[index]);
}

// --- the platform's game service, and announcements ---

void PopupFixGameCenter::OnHelpButtonClick()
{
    SoundManager::PlayButton();
    MyUtils::MoveToGameCenterHelpUrl();
}

void PopupFixGameCenter::OnOkButtonClick()
{
    SoundManager::PlayButton();
    Close(true);
}

void PopupMsgBoxEx::Init(MsgBoxExType type, const std::string& name, const std::string& desc)
{
    SoundManager::Play(UISoundType::sfx_notice_unlock);
    const bool isAnimal = type == MsgBoxExType::Animal;
    animalPivot->SetActive(isAnimal);
    imgSprite->Owner()->SetActive(!isAnimal);
    if (isAnimal)
        animal3D->SetModel(name);
    else
        imgSprite->sprite = name;
    descLabel->SetText(desc);
}
