#include "game/rules/SeasonRules.h"

#include "game/core/PeriodNotes.h"
#include "game/core/Save.h"
#include "game/rules/RewardRules.h"
#include "game/tables/constants/EventConstants.h"

namespace
{
// Returns how many missions the player must have completed for each step of the season pass.
const std::vector<int>& Steps()
{
    return EventConstants::Instance()->PremiumPassRewardCount;
}

int Passed(int count)    // number of steps that need fewer missions than `count`
{
    return static_cast<int>(std::ranges::count_if(Steps(), [&](int one) { return one < count; }));
}
}

SaveUserInfo& SeasonRules::Record()
{
    SaveUserInfo& save = Save();
    const VelumeUtil::Season season = VelumeUtil::SeasonAt(MyDeviceTime::DateTimeNow());
    if (PeriodNotes::TurnTo("Season", {season.start, season.end}, save.SeasonTime, save.SeasonMissionCount, save.GetNormalMissonRewardList,
                            save.GetPremiumMissonRewardList, save.PurchaseSeason))
    {
        save.PurchaseSeason = "None";
        RewardRules::RemoveNoticeList(NoticeType::MissionReward, "None");    // the previous season's rewards can't be collected any more
    }
    save.Season = season.code;
    return save;
}

std::string SeasonRules::GetSeasonDate(std::string_view season)
{
    static const std::map<std::string_view, std::string> dates{{"Aqr", "1.20 ~ 2.18"},   {"Psc", "2.19 ~ 3.20"},   {"Ari", "3.21 ~ 4.19"},
                                                               {"Tau", "4.20 ~ 5.20"},   {"Gem", "5.21 ~ 6.21"},   {"Cnc", "6.22 ~ 7.22"},
                                                               {"Leo", "7.23 ~ 8.22"},   {"Vir", "8.23 ~ 9.23"},   {"Lib", "9.24 ~ 10.22"},
                                                               {"Sco", "10.23 ~ 11.22"}, {"Sgr", "11.23 ~ 12.24"}, {"Cap", "12.25 ~ 1.19"}};
    const auto found = dates.find(season);
    return found == dates.end() ? "None" : found->second;
}

int SeasonRules::GetSeasonStep(int count)
{
    return 1 + Passed(count);
}

int SeasonRules::GetSeasonMissionClearCount(int count)
{
    return Steps().empty() ? 0 : Steps()[std::min(Passed(count), static_cast<int>(Steps().size()) - 1)];
}

bool SeasonRules::IsMissionClearCount(int count)
{
    return std::ranges::count(Steps(), count) > 0;
}
