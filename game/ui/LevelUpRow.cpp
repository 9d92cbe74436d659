#include "game/ui/LevelUpRow.h"

#include "game/core/NumUtils.h"

LAYOUT(LevelUpRow, levelLabel, nameLabel, getValueLabel, addValueLabel, unlockDescLabel, picture, content, tile, unlockPivot, lockPivot,
       levelPivot, upgradeButtonObj, levelUpEffObj, pumping);

void LevelUpRow::ShowPicture(const std::string& id, bool isUnlocked)
{
    picture->sprite = id + (isUnlocked ? "" : "_d");
    content->colour = Colour::Of(isUnlocked ? "row" : "locked");
    content->edgeColour = Colour::Of(isUnlocked ? "rowEdge" : "unavailable");
}

void LevelUpRow::ShowLevel(int level, const Income& income)
{
    for (const Ref<Object>& part : {levelPivot, unlockPivot})
        part->SetActive(true);
    lockPivot->SetActive(false);
    upgradeButtonObj->Owner()->SetActive(true);

    levelLabel->SetTerm("UICommon/LBL_Level", level);
    getValueLabel->SetText(
        Format("{0} / {1} {2}", NumUtils::NumToString(income.now), static_cast<int>(income.seconds), Text("UICommon/Time2_sec")));
    addValueLabel->SetText("+" + NumUtils::NumToString(income.next - income.now));
}

void LevelUpRow::ShowLocked(const std::string& reason)
{
    for (const Ref<Object>& part : {levelPivot, unlockPivot})
        part->SetActive(false);
    lockPivot->SetActive(true);
    upgradeButtonObj->Owner()->SetActive(false);
    unlockDescLabel->SetText(reason);
}

void LevelUpRow::StartLevelUpEffNew()
{
    levelUpEffObj->Play();
    for (const Ref<WidgetTween>& pump : pumping)
        pump->Restart();
}
