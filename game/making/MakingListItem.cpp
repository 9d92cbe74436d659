#include "game/making/MakingListItem.h"

#include "game/core/RewardType.h"
#include "game/ui/RewardItems.h"

LAYOUT(MakingListItem, bgSprite, picture, chosenFrame, lockedSprite, guideIconPivot, runningIconPivot, completedIconPivot, newIconPivot);

void MakingListItem::Init(const MakingHelper& recipe, bool isChosen)
{
    const bool isOwned = recipe.IsOwned(), isNeeded = recipe.IsNeeded();
    const EMakingState state = isOwned ? recipe.MakingState() : EMakingState::None;
    const bool isIdle = isOwned && state == EMakingState::None;
    Owner()->name = recipe.RecipeId();

    picture->sprite = RewardIcon::PictureOfRecipe(recipe.RecipeId());
    picture->colour = isOwned ? Colour() : Colour::Of("#3B355760");    // unknown recipes appear as dark silhouettes
    bgSprite->colour = Colour::Of(!isOwned ? "locked" : !isNeeded && isIdle ? "full" : "row");
    lockedSprite->SetActive(!isOwned);
    chosenFrame->SetActive(isChosen);
    runningIconPivot->SetActive(state == EMakingState::Running);
    completedIconPivot->SetActive(state == EMakingState::Completed);
    newIconPivot->SetActive(isIdle && recipe.IsNew());
    guideIconPivot->SetActive(isIdle && !recipe.IsNew() && isNeeded && recipe.IsMakingAllow());
}
