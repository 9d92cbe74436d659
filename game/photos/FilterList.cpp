#include "game/photos/FilterList.h"

#include "engine/ui/MyScreenSizeManager.h"
#include "game/camera/MyCameraController.h"
#include "game/core/GameData.h"
#include "game/ui/HomeLooks.h"
#include "game/ui/SoundManager.h"

LAYOUT(FilterList, wrapper, centerOnChild, filterNameLabel, lockLabel, lockDescLabel, lockSpriteObj, progress);
LAYOUT(FilterListItem, nameLabel, filterIcon, checkSpriteObj, lockObj, OnFilterButtonClick);
LAYOUT(FilterTagList, wrapper);
LAYOUT(FilterTagListItem, nameLabel, OnButtonClick);

Ref<FilterList> FilterList::instance;

namespace
{
struct FilterTag
{
    std::string_view term;
    float progress;    // of the strip
};

constexpr std::array tags{
    FilterTag{"FilterTag/Cute", 0},         FilterTag{"FilterTag/Pretty", 0.1f},        FilterTag{"FilterTag/Comic", 0.2f},
    FilterTag{"FilterTag/Dark", 0.3f},      FilterTag{"FilterTag/BlackAndWhite", 0.4f}, FilterTag{"FilterTag/Real", 0.5f},
    FilterTag{"FilterTag/Distance", 0.55f}, FilterTag{"FilterTag/Odd", 0.6f},           FilterTag{"FilterTag/Film", 0.7f},
    FilterTag{"FilterTag/Halo", 0.8f},      FilterTag{"FilterTag/Neon", 0.9f},          FilterTag{"FilterTag/Plain", 1},
};
}

// --- the strip ---

void FilterList::OnCreate()
{
    if (!instance)
        instance = this;
    centerOnChild->onCenter = [this](Object* entry) { OnCenterFillter(entry); };
    if (MyScreenSizeManager::instance)
        MyScreenSizeManager::instance->Subscribe(this, [this](int, int) { ScreenSizeChangeEventByFilterList(); });
}

void FilterList::Init()
{
    _cameraFilterInfoList = CameraFilterTable::Instance()->GetSortedCameraFilterInfoList();
    ShowList();
}

void FilterList::ShowList()
{
    wrapper->SetRefreshCallback([this](Object* entry, int index) { entry->GetComponent<FilterListItem>()->Init(Shown(index)); });
    wrapper->SpawnNewList("FilterListItem", static_cast<int>(_cameraFilterInfoList.size()), progress);
    centerOnChild->Recenter();
}

// A wider screen shows more of them.
void FilterList::ScreenSizeChangeEventByFilterList()
{
    if (!IsActiveInHierarchy() || _resize.IsRunning())
        return;
    wrapper->Clear();
    _resize = Invoke(0.2, [this] { ShowList(); });
}

void FilterList::OnCenterFillter(Object* entry)
{
    if (const auto* item = entry ? entry->GetComponent<FilterListItem>() : nullptr)
        Tell(*item);
}

void FilterList::Tell(const FilterListItem& item)
{
    filterNameLabel->SetText(item.NameStr());
    lockDescLabel->SetText(item.LockDescStr());
    lockSpriteObj->SetActive(item.IsLock());
    lockLabel->Owner()->SetActive(item.IsLock());
    lockDescLabel->Owner()->SetActive(item.IsLock());
}

// --- one filter ---

void FilterListItem::Init(const CameraFilterInfo& info)
{
    const std::string id(EnumName(info.CameraFilterType));
    const std::vector<std::string>& owned = GameData::instance->SaveUserInfo.GotCameraFilterList;
    _filterType = info.CameraFilterType;
    _isLock = std::ranges::find(owned, id) == owned.end();
    _nameStr = Text("FilterName/" + id);
    _lockDescStr = _isLock ? HomeLooks::GetUnlockDesc(info.UnLockType, info.UnLockValue, info.UnLockCount, true) : "";
    nameLabel->SetText(_nameStr);
    filterIcon->SetSprite(info.ImgName);
    filterIcon->alpha = _isLock ? 0.45f : 1;
    lockObj->SetActive(_isLock);
    ShowCheck();
}

void FilterListItem::ShowCheck()
{
    checkSpriteObj->SetActive(MyCameraController::instance->CurrCameraFilterType == _filterType);
}

void FilterListItem::OnFilterButtonClick()
{
    SoundManager::PlayButton();
    FilterList::instance->Tell(*this);
    if (_isLock)
        return;
    MyCameraController& camera = *MyCameraController::instance;
    camera.SetCameraFilter(camera.CurrCameraFilterType == _filterType ? CameraFilterType::None : _filterType);
    for (FilterListItem* item : Owner()->Parent()->GetComponentsInChildren<FilterListItem>())
        item->ShowCheck();
}

// --- its tags ---

void FilterTagList::OnStart()
{
    wrapper->SetRefreshCallback([](Object* entry, int index) { entry->GetComponent<FilterTagListItem>()->Init(index); });
    wrapper->SpawnNewList("FilterTagListItem", static_cast<int>(tags.size()), 0);
}

void FilterTagListItem::Init(int index)
{
    _index = index;
    nameLabel->SetTerm(tags[index].term);
}

void FilterTagListItem::OnButtonClick()
{
    SoundManager::PlayButton();
    FilterList::instance->wrapper->SetProgress(tags[_index].progress);
}
