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
std::string story;

// A small game that counts taps.
struct Counter : Component
{
    static inline ResetOnRestart<int> taps;    // of this run

    void OnStart() override { story += "start " + std::to_string(taps) + ","; }

    void OnPause(bool isPaused) override { story += isPaused ? "pause," : "resume,"; }

    void OnQuit() override { story += std::string("quit ") + (FindObject("button") ? "whole" : "broken") + ","; }

    void OnDestroy() override { story += "destroy,"; }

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
        story.clear();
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

    std::string Why(const std::function<void()>& step)
    {
        try
        {
            step();
        }
        catch (const std::runtime_error& error)
        {
            return error.what();
        }
        return "done";
    }
};
}

TEST_F(AppTest, PausesInPairsAndStartsAsNew)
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
    player.Advance(1);    // nothing moves
    App::Resume();
    player.Back();
    EXPECT_FALSE(App::IsRunning());
    EXPECT_TRUE(World::Roots().empty());
    player.Start();
    EXPECT_EQ(story, "start 0,pause,resume,pause,resume,quit whole,destroy,start 0,");
}

TEST_F(AppTest, OneGameAProfile)
{
    HeadlessPlayer player("scCounter");
    player.Quit();
    const int other = open((player.Profile() / "lock").c_str(), O_RDWR);
    flock(other, LOCK_EX);
    EXPECT_TRUE(Why([&] { player.Start(); }).starts_with("this profile is being played already"));
    close(other);
    player.Start();
}

TEST_F(AppTest, APersonCannotTapWhatIsCoveredOrInvisible)
{
    HeadlessPlayer player("scCounter");
    EXPECT_EQ(Why([&] { player.Tap("covered"); }), "cannot tap covered: cover takes the touch");
    EXPECT_EQ(Why([&] { player.Tap("clear"); }), "cannot tap clear: it is not on the screen");
    EXPECT_TRUE(Why([&] { player.WaitFor("PopupNever", 1); }).starts_with("waited for PopupNever in vain"));
    EXPECT_EQ(Why([&] { player.Tap("mouse"); }), "cannot tap mouse: fence stands before it");
    EXPECT_EQ(Why([&] { player.Tap("moon"); }), "cannot tap moon: the camera does not see it");
    EXPECT_EQ(Counter::taps, 0);
    player.Tap("cat");
    EXPECT_EQ(Gestures::Taps().size(), 1u);
}

TEST_F(AppTest, AScriptTellsWhichLineFailed)
{
    Content::Provide("layouts/scTitle.xml", *Content::Read("layouts/scCounter.xml"));
    std::istringstream script("# a first evening\ntap button\nsee Tap me\naway 8h\nadvance 0.5m\nquit\nstart\ntap nothing\n");
    std::ostringstream out;
    EXPECT_EQ(PlayScript(script, out), 1);
    EXPECT_TRUE(out.str().ends_with("tap nothing\nline 8: cannot tap nothing: it is not on the screen\n")) << out.str();
}
