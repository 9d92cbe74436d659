#include "game/account/PopupCloudOverWrite.h"

#include "game/GameTest.h"
#include "game/ui/PopupManager.h"

TEST_F(GameTest, ShowsTheCloudSaveBeforeThePlayerChooses)
{
    WaitUntil([] { return bool(PopupManager::instance); });
    SaveUserInfo info;
    info.Cash = 41;
    info.Heart = 12'340'000;
    info.savedDateTime = DateTime{2026, 12, 24, 0, 5}.ToTicks();
    std::vector<PopupCloudOverWrite::SaveLocation> answers;
    const auto show = [&]
    {
        auto* popup = PopupManager::instance->ShowPopup<PopupCloudOverWrite>(info);
        popup->WhenClosed([&answers, popup](bool) { answers.push_back(popup->Answer()); });
    };

    show();
    WaitFor("12.34b");
    EXPECT_TRUE(Sees("41"));
    EXPECT_NE(Describe().find(":\n24 Dec, 0:05\""), std::string::npos) << Describe();
    Advance(1);
    Tap("loadButton");
    show();
    Advance(1);
    Back();
    using enum PopupCloudOverWrite::SaveLocation;
    EXPECT_EQ(answers, (std::vector{Cloud, Undecided}));
}
