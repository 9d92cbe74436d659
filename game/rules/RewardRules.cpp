#include "game/rules/RewardRules.h"

#include "engine/base/MyDebug.h"
#include "engine/base/Value.h"
#include "game/core/Save.h"
#include "game/core/TutorialSteps.h"
#include "game/rules/AnimalRules.h"
#include "game/rules/CostumeRules.h"
#include "game/rules/MakingObjHelper.h"
#include "game/rules/MissionRules.h"
#include "game/rules/Wallet.h"
#include "game/tables/constants/AnimalConstants.h"
#include "game/tables/constants/CostumeConstants.h"

namespace
{
bool IsAmount(RewardType type)    // true if the value of a reward of this type is an amount, not an id
{
    return (type >= RewardType::Heart && type <= RewardType::Cash) || type == RewardType::NormalChest || type == RewardType::PremiumChest ||
           (type >= RewardType::TimeShop1 && type <= RewardType::TimeShop6) || type == RewardType::AdSkip || type == RewardType::IAPAdSkip;
}

// Parses an amount. Only hearts and stars may have decimals. Returns nullopt if the text isn't a valid amount.
std::optional<double> Amount(RewardType type, const std::string& text)
{
    double value = 0;
    const bool isNumber = ParseValue(text, value) && std::isfinite(value);
    const bool isWhole = value == std::trunc(value) && std::abs(value) <= std::numeric_limits<int>::max();
    return isNumber && (isWhole || type == RewardType::Heart || type == RewardType::Star) ? std::optional(value) : std::nullopt;
}

void AddOnce(std::vector<std::string>& list, const std::string& id)
{
    if (std::ranges::find(list, id) == list.end())
        list.push_back(id);
}

// Adds pieces of an animal or a costume item to the player's list. As soon as there are `threshold` pieces, uses them up to unlock the
// animal or item, and calls opened(). Returns true if these are the player's first pieces of the animal or item.
template <class Got>
bool GivePieces(std::vector<Got>& list, std::string Got::* id, const std::string& wanted, int count, int threshold,
                const std::function<void()>& opened)
{
    auto got = std::ranges::find(list, wanted, id);
    const bool isFirst = got == list.end();
    if (isFirst)
    {
        Got fresh;
        fresh.*id = wanted;
        got = list.insert(list.end(), std::move(fresh));
    }
    got->Count = ProtectedInt::Sum(got->Count, count);
    if (!got->IsOpen && got->Count >= threshold)
    {
        got->IsOpen = true;
        got->Level = 1;
        got->Count -= threshold;
        opened();
    }
    return isFirst;
}
}

bool RewardRules::GetReward(const RewardInfo& rewardInfo, bool isNotice)
{
    return GetReward(rewardInfo.RewardType, rewardInfo.RewardValue, rewardInfo.RewardCount, isNotice);
}

bool RewardRules::GetReward(RewardType type, const std::string& value, int count, bool isNotice)
{
    const std::optional<double> amount = IsAmount(type) ? Amount(type, value) : 0;
    if (!amount)
    {
        MyDebug::LogError("> RewardRules::GetReward, " + std::string(EnumName(type)) + ": expected an amount, found \"" + value + "\"");
        return false;
    }

    const int whole = static_cast<int>(std::clamp(*amount, -2e9, 2e9));
    bool isFirst = false;
    switch (type)
    {
    case RewardType::Heart:
        Wallet::IncreaseHeart(*amount);
        break;
    case RewardType::Star:
        Wallet::IncreaseStar(*amount);
        break;
    case RewardType::Cash:
        Wallet::IncreaseCash(whole);
        break;
    case RewardType::NormalChest:
        Wallet::IncreaseNormalChest(whole);
        break;
    case RewardType::PremiumChest:
        Wallet::IncreasePremiumChest(whole);
        break;
    case RewardType::AdSkip:
        Wallet::IncreaseAdSkip(whole);
        break;
    case RewardType::IAPAdSkip:
        Wallet::IncreaseIAPAdSkip(whole);
        break;
    case RewardType::AnimalId:
        isFirst =
            GivePieces(Save().GotUIAnimalList, &GotUIAnimalInfo::AnimalId, value, count, AnimalConstants::Instance()->UnlockAnimalCount,
                       [&]
                       {
                           if (isNotice)
                               AddNoticeList(NoticeType::AnimalUnlock, value, "None", GetNoneReward());
                       });
        break;
    case RewardType::HumanEquipId:
        isFirst = GivePieces(Save().GotHumanEquipList, &GotHumanEquipInfo::Id, value, count, CostumeConstants::Instance()->UnlockEquipCount,
                             [&]
                             {
                                 if (isNotice)
                                     AddNoticeList(NoticeType::EquipUnlock, value, "None", GetNoneReward());
                                 if (Save().IsCostumeTutorial && Save().CostumeTutorialStep == CostumeTutorialStep::CostumeAreaMenuTouch)
                                     Save().CostumeTutorialStep = CostumeTutorialStep::CostumeHumanTouch;
                             });
        if (isFirst)
            Save().GotHumanEquipList.back().HumanId = "None";
        break;
    case RewardType::CustomizeId:
        AddOnce(Save().GotCustomizeList, value);
        break;
    case RewardType::CameraFilter:
        AddOnce(Save().GotCameraFilterList, value);
        break;
    case RewardType::RecipeId:
        AddOnce(Save().GotRecipeList, value);
        break;
    case RewardType::MakingObjId:
        MakingObjHelper::AddMakingObj(value);
        break;
    case RewardType::MaterialId:
        if (const auto got = std::ranges::find(Save().GotMatList, value, &GotMaterialInfo::Id); got != Save().GotMatList.end())
            got->Cnt = ProtectedInt::Sum(got->Cnt, count);
        else
            Save().GotMatList.push_back({value, count});
        MissionRules::CheckMission(MissionType::MaterialGet);
        break;
    default:
        if (type >= RewardType::TimeShop1 && type <= RewardType::TimeShop6)
            Wallet::IncreaseTimeShop(static_cast<int>(type) - static_cast<int>(RewardType::TimeShop1) + 1, whole);
    }
    return isFirst;
}

bool RewardRules::IsNewReward(const RewardInfo& rewardInfo)
{
    const std::string id = rewardInfo.RewardValue;
    const auto isMissing = [&](const auto& list, auto member) { return std::ranges::find(list, id, member) == list.end(); };
    return (rewardInfo.RewardType == RewardType::AnimalId && isMissing(Save().GotUIAnimalList, &GotUIAnimalInfo::AnimalId)) ||
           (rewardInfo.RewardType == RewardType::HumanEquipId && isMissing(Save().GotHumanEquipList, &GotHumanEquipInfo::Id));
}

bool RewardRules::IsAtMaxLevel(const RewardInfo& rewardInfo)
{
    const std::string id = rewardInfo.RewardValue;
    if (rewardInfo.RewardType == RewardType::AnimalId)
        return AnimalRules::RecordOf(id).Level >= AnimalConstants::Instance()->MaxAnimalLvUp;
    const GotHumanEquipInfo* item = rewardInfo.RewardType == RewardType::HumanEquipId ? CostumeRules::Find(id) : nullptr;
    return item && item->Level >= CostumeConstants::Instance()->MaxEquipLvUp;
}

void RewardRules::AddNoticeList(NoticeType type, const std::string& subInfo1, const std::string& subInfo2, const RewardInfo& rewardInfo)
{
    SaveUserInfo& save = Save();
    constexpr size_t most = 3;    // if the list is longer than this, the oldest notice without a reward makes room for the new one
    const auto isNews = [](const GotNoticeInfo& notice) { return notice.Type <= NoticeType::ConstellationUnlock; };
    if (save.GotNoticeList.size() > most)
        if (const auto oldest = std::find_if(save.GotNoticeList.rbegin(), save.GotNoticeList.rend(), isNews);
            oldest != save.GotNoticeList.rend())
            save.GotNoticeList.erase(std::next(oldest).base());
    save.GotNoticeList.insert(save.GotNoticeList.begin(), {type, subInfo1, subInfo2, rewardInfo, save.GotNoticeListIndex++});
}

void RewardRules::RemoveNoticeList(NoticeType type, const std::string& subInfo1)
{
    std::erase_if(Save().GotNoticeList, [&](const GotNoticeInfo& notice) { return notice.Type == type && notice.SubInfo1 == subInfo1; });
}
