#include "game/world/PopupAreaUpgradeInfo.h"

#include "game/rules/AreaRules.h"
#include "game/tables/AreaEvolutionTable.h"
#include "game/tables/AreaTable.h"
#include "game/world/AreaUpgradeInfoListItem.h"

LAYOUT(PopupAreaUpgradeInfo);

Ref<PopupAreaUpgradeInfo> PopupAreaUpgradeInfo::instance;

void PopupAreaUpgradeInfo::Init(const std::string& id)
{
    if (!instance)
        instance = this;
    _id = id;
    const GotAreaInfo* got = AreaRules::Find(AreaTable::ToEnum(id));
    _reached = got ? AreaTable::Instance()->CalcUpgradeStep(id, got->Level) - 2 : -1;

    wrapper->SetRefreshCallback([](Object* go, int index) { go->GetComponent<AreaUpgradeInfoListItem>()->Init(index); });
    wrapper->SpawnNewList("AreaUpgradeInfoListItem", static_cast<int>(AreaEvolutionTable::Instance()->GetAreaEvolutionInfoList(id).size()),
                          0);
    if (_reached >= 0)
        wrapper->LocateSpecifiedItem(_reached);
}

const AreaEvolutionInfo& PopupAreaUpgradeInfo::Evolution(int idx) const
{
    return AreaEvolutionTable::Instance()->GetAreaEvolutionInfoList(_id)[idx];
}
