/*
 * Shows saved progress in popups that take the place of the platform's own screens. PopupPlatform
 * registers ShowAchievements and ShowLeaderboard with the current GameService, and its buttons go
 * through MyAuthManager. Both functions turn saved data into pairs of name and value, and pass
 * them to a PlatformList, which makes a PlatformListItem from each pair.
 */
#include "engine/device/GameService.h"
#include "engine/text/Texts.h"
#include "game/backend/MyAuthManager.h"
#include "game/core/GameData.h"
#include "game/core/NumUtils.h"
#include "game/devtools/Workshop.h"
#include "game/rules/AchieveRules.h"
#include "game/ui/ListPopup.h"
#include "game/ui/PopupManager.h"

// A popup that stands in for the achievement list and the leaderboard of the platform's game service. The leaderboard shows only the
// current player.
class PlatformList : public ListPopup
{
public:
    Ref<Label> titleLabel;

    struct Line
    {
        std::string name, value;
    };

    void Init(const std::string& title, const std::vector<Line>& lines);
};

class PlatformListItem : public Component
{
public:
    Ref<Label> nameLabel, valueLabel;

    void Init(const PlatformList::Line& line)
    {
        nameLabel->SetText(line.name);
        valueLabel->SetText(line.value);
    }
};

// A popup for signing in to the platform's game service, signing out, and opening the achievement list and the leaderboard.
class PopupPlatform : public Popup
{
public:
    Ref<Label> nameLabel;

    void Init();

    void OnSignInButtonClick();
    void OnSignOutButtonClick();
    void OnShowAchievementsButtonClick();
    void OnShowLeaderboardButtonClick();

private:
    void ShowName();
};

LAYOUT(PlatformList, titleLabel);
LAYOUT(PlatformListItem, nameLabel, valueLabel);
LAYOUT(PopupPlatform, nameLabel, OnSignInButtonClick, OnSignOutButtonClick, OnShowAchievementsButtonClick, OnShowLeaderboardButtonClick);

static const bool isRegistered = Workshop::Add({Workshop::Page::Unused, "Game service", PopupManager::ShowByButton<PopupPlatform>});

void PlatformList::Init(const std::string& title, const std::vector<Line>& lines)
{
    titleLabel->SetText(title);
    wrapper->Fill<PlatformListItem>(lines);
}

namespace
{
void ShowAchievements()
{
    std::vector<PlatformList::Line> lines;
    for (const AchieveType type : AchieveRules::Sorted())
    {
        const SaveAchieveInfo& saved = AchieveRules::Find(type);
        // The name depends only on the group of the step, so any step of group 2 uses the text
        // AchieveName/Achieve2. The step also supplies the target that the saved progress is shown
        // against.
        const AchieveInfo& step = AchieveRules::StepOf(type);
        lines.push_back({Text("AchieveName/Achieve" + std::to_string(step.Group)),
                         NumUtils::NumToString(saved.Progress) + " / " + NumUtils::NumToString(step.AchieveClearValue)});
    }
    PopupManager::instance->ShowPopup<PlatformList>("Achievements", lines);
}

void ShowLeaderboard()
{
    // The rank is a fixed 1, because the current player is the only entry. The score is the number
    // of stars in the save.
    const std::vector<PlatformList::Line> lines{{"1  " + MyAuthManager::UserName(), NumUtils::NumToString(Save().Star)}};
    PopupManager::instance->ShowPopup<PlatformList>("Best players", lines);
}
}

void PopupPlatform::Init()
{
    // These are free functions that hold no reference to the popup, so they can still be called
    // after it has been closed.
    GameService::Current().showAchievements = ShowAchievements;
    GameService::Current().showLeaderboard = ShowLeaderboard;
    ShowName();
}

void PopupPlatform::ShowName()
{
    nameLabel->SetText(MyAuthManager::UserName() + (MyAuthManager::IsAuthenticated() ? ", signed in" : ", a guest"));
}

void PopupPlatform::OnSignInButtonClick()
{
    // The popup may be gone by the time the sign-in ends, so the callback checks its Ref before
    // using it. It ignores the result and lets ShowName ask MyAuthManager for the state, which
    // covers success and failure alike.
    MyAuthManager::SignIn(
        [self = Ref(this)](bool)
        {
            if (self)
                self->ShowName();
        });
}

void PopupPlatform::OnSignOutButtonClick()
{
    MyAuthManager::SignOut();
    MyAuthManager::SetGuestAuthId();
    // Comes last, because the label is built from the user name and the sign-in state, which the
    // calls above may change.
    ShowName();
}

void PopupPlatform::OnShowAchievementsButtonClick()
{
    MyAuthManager::ShowAchievementsUI();
}

void PopupPlatform::OnShowLeaderboardButtonClick()
{
    MyAuthManager::ShowLeaderboardUI();
}
