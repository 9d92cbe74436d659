#include "game/ui/UntilPlayerIsFree.h"

#include "game/GameTest.h"
#include "game/camera/MyCameraController.h"
#include "game/home/MainMenuManager.h"
#include "game/photos/CameraMenu.h"
#include "game/ui/PopupManager.h"

namespace
{
class UntilPlayerIsFreeTest : public GardenGameTest
{
protected:
    static Task Show(std::string text)
    {
        co_await UntilPlayerIsFree();
        PopupManager::instance->ShowPopupMsgBox(text);
    }
};
}

TEST_F(UntilPlayerIsFreeTest, WaitingPopupsOpenOneAfterTheOther)
{
    for (const char* text : {"one", "two", "three"})
        ::Run(Show(text));
    for (const char* text : {"one", "two", "three"})
    {
        Advance(2);
        EXPECT_EQ(PopupManager::instance->PopupStackCount(), 1);
        EXPECT_TRUE(Sees(text));
        Back();
    }
}

TEST_F(UntilPlayerIsFreeTest, ASecondTapOnACloseButtonDoesNotCloseTheNextPopup)
{
    PopupManager::instance->ShowPopupMsgBox("page");
    ::Run(Show("letter"));
    Advance(1);
    Tap("UICommon/BTN_Ok");
    Advance(0.5);
    TapAt({0, 900});
    EXPECT_TRUE(Sees("letter"));
}

TEST_F(UntilPlayerIsFreeTest, WaitingPopupsDoNotOpenDuringPhotosAndTheCameraTour)
{
    Tap("cameraButton");
    ::Run(Show("gems"));
    Advance(5);
    EXPECT_TRUE(PopupManager::instance->IsRootPopup());
    CameraMenu::instance->OnClosePhotoMenuButtonClick();
    WaitFor("gems", 5);
    Back();
    Advance(1);

    MainMenuManager::instance->OnObserveButtonClick();
    ::Run(Show("hearts"));
    Advance(5);
    EXPECT_TRUE(PopupManager::instance->IsRootPopup());
    Back();
    WaitFor("hearts", 10);
}
