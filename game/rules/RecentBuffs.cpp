#include "game/rules/RecentBuffs.h"

#include "game/core/Save.h"

void RecentBuffs::Add(const CurrentApplyBuffInfo& buff)
{
    constexpr size_t most = 20;
    haveChanged = true;
    std::vector<CurrentApplyBuffInfo>& buffs = Save().CurrentApplyBuffInfoList;
    buffs.insert(buffs.begin(), buff);
    buffs.resize(std::min(buffs.size(), most));
}

void RecentBuffs::Remove(const std::string& id)
{
    std::vector<CurrentApplyBuffInfo>& buffs = Save().CurrentApplyBuffInfoList;
    if (const auto buff = std::ranges::find(buffs, id, &CurrentApplyBuffInfo::Id); buff != buffs.end())
        buffs.erase(buff);
}
