#include "engine/app/App.h"

#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/input/Gestures.h"
#include "engine/ui/Button.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <sstream>

namespace
{
std::string calls;    // the callbacks that Counter has received, in order

// The only component of a tiny test game; it counts taps.
struct Counter : Component
{
    static inline ResetOnRestart<int> taps;

    void OnStart() override { calls += "start " + std::to_string(taps) + ","; }

    void OnPause(bool isPaused) override { calls += isPaused ? "pause," : "resume,"; }

    void OnQuit() override { calls += std::string("quit ") + (FindObject("button") ? "with objects" : "without objects") + ","; }

    void OnDestroy() override { calls += "destroy,"; }

    void OnTap() { taps = taps + 1; }

    void OnUpdate() override
    {
        if (Input::WasPressed(Key::Back))
            App::Quit();
    }
};

LAYOUT(Counter, OnTap);

class AppTest : public testing::Test
{
protected:
    AppTest()
    {
        calls.clear();
        Content::Provide("layouts/scCounter.xml", R"xml(<Scene class="Counter"><Canvas name="UI">
            <Button name="button" width="200" height="200" onClick="OnTap"><Label text="Tap me"/></Button>
            <Button name="covered" y="400" width="200" height="200" onClick="OnTap"/>
            <Button name="cover" y="400" width="300" height="300" onClick="OnTap"/>
            <Button name="clear" x="400" width="200" height="200" alpha="0" onClick="OnTap"/>
        </Canvas>
        <Camera/>
        <Collider name="cat" position="2 0 10" size="1 1 1"/>
        <Collider name="fence" position="-1 0 5" size="1 1 1"/>
        <Collider name="mouse" position="-2 0 10" size="1 1 1"/>
        <Collider name="moon" position="0 0 -10" size="1 1 1"/>
        </Scene>)xml");
    }

    ~AppTest() override
    {
        Content::ForgetProvided();
        Layout::Forget();
    }

    // Runs a step and returns the message of the exception it throws, or "no error".
    std::string ErrorOf(const std::function<void()>& step)
    {
        try
        {
            step();
        }
        catch (const std::runtime_error& error)
        {
            return error.what();
        }
        return "no error";
    }
};
}

TEST_F(AppTest, EachPauseHasOneResumeAndARestartBeginsAnew)
{
    HeadlessPlayer player("scCounter");
    player.Tap("button");
    player.Tap("Tap me");
    EXPECT_EQ(Counter::taps, 2);
    const Ticks before = Clock::UtcNow();
    const double played = Clock::Time();
    player.Away(3600);
    EXPECT_GT(Clock::UtcNow(), before + TicksPerHour);
    EXPECT_LT(Clock::Time(), played + 1);

    App::Resume();
    App::Pause();
    App::Pause();
    player.Advance(1);    // has no effect while the game is paused
    App::Resume();
    player.Back();
    EXPECT_FALSE(App::IsRunning());
    EXPECT_TRUE(World::Roots().empty());
    player.Start();
    EXPECT_EQ(calls, "start 0,pause,resume,pause,resume,quit with objects,destroy,start 0,");
}

TEST_F(AppTest, OnlyOneProcessCanPlayAProfile)
{
    HeadlessPlayer player("scCounter");
    player.Quit();
    const int other = open((player.Profile() / "lock").c_str(), O_RDWR);
    flock(other, LOCK_EX);
    EXPECT_TRUE(ErrorOf([&] { player.Start(); }).starts_with("the profile is already in use: "));
    close(other);
    player.Start();
}

TEST_F(AppTest, ATapNeedsATargetThatIsVisibleAndUncovered)
{
    HeadlessPlayer player("scCounter");
    EXPECT_EQ(ErrorOf([&] { player.Tap("covered"); }), "cannot tap covered: the touch would reach scCounter/UI/cover");
    EXPECT_EQ(ErrorOf([&] { player.Tap("clear"); }),
              "cannot tap clear: there is no such widget on the screen, and no such object with a collider in the 3D world");
    EXPECT_TRUE(ErrorOf([&] { player.WaitFor("PopupNever", 1); }).starts_with("gave up waiting for PopupNever after 1 s"));
    EXPECT_EQ(ErrorOf([&] { player.Tap("mouse"); }), "cannot tap mouse: fence is in front of it");
    EXPECT_EQ(ErrorOf([&] { player.Tap("moon"); }), "cannot tap moon: it is outside the view of the camera");
    EXPECT_EQ(Counter::taps, 0);
    player.Tap("cat");
    EXPECT_EQ(Gestures::Taps().size(), 1u);
}

TEST_F(AppTest, AScriptReportsTheLineThatFails)
{
    Content::Provide("layouts/scTitle.xml", *Content::Read("layouts/scCounter.xml"));
    std::istringstream script("# a first evening\ntap button\nsee Tap me\naway 8h\nadvance 0.5m\nquit\nstart\ntap nothing\n");
    std::ostringstream out;
    EXPECT_EQ(PlayScript(script, out), 1);
    EXPECT_TRUE(out.str().find("tap nothing\nline 8: cannot tap nothing: there is no such widget") != std::string::npos) << out.str();
}
