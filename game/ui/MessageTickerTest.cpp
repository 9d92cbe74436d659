#include "game/ui/MessageTicker.h"

#include "engine/ui/InterfaceTest.h"

namespace
{
class MessageTickerTest : public InterfaceTest
{
protected:
    static int CountLines()
    {
        const std::vector<Label*> labels = FindComponents<Label>();
        return static_cast<int>(std::ranges::count_if(labels, [](const Label* label) { return label->alpha > 0; }));
    }
};
}

TEST_F(MessageTickerTest, NewLinesPushOldOnesUpAndAllFade)
{
    MessageTicker::ShowMessageTicker("ignored, because there is no ticker yet");
    Content::Provide("layouts/Tickers.xml", R"xml(<Canvas><MessageTicker><Riseboard id="riseboard"/></MessageTicker></Canvas>)xml");
    Layout::Create("Tickers");
    for (const char* text : {"one", "two", "three", "four", "five", "six", "seven", "eight"})
        MessageTicker::ShowMessageTicker(text);
    Advance(1);
    EXPECT_EQ(CountLines(), 5);    // the three oldest lines were pushed out
    MessageTicker::ShowMessageTicker("nine");
    Advance(0.5);
    EXPECT_EQ(CountLines(), 5);
    Advance(2);
    for (int time = 0; time < 30; ++time)    // as if the player were holding a button that repeats this message
    {
        MessageTicker::ShowMessageTicker("nine");
        Advance(0.1);
    }
    EXPECT_EQ(CountLines(), 1);
    Advance(3.5);
    EXPECT_EQ(CountLines(), 0);
    EXPECT_TRUE(complaints.empty());
}

TEST_F(MessageTickerTest, NoLineIsCutOffAtTheTopOfTheScreen)
{
    Content::Provide("layouts/Tickers.xml",
                     R"xml(<Canvas><MessageTicker position="0 780 0"><Riseboard id="riseboard"/></MessageTicker></Canvas>)xml");
    Layout::Create("Tickers");
    for (const char* text : {"one", "two", "three", "four", "five"})
        MessageTicker::ShowMessageTicker(text);
    Advance(1);
    EXPECT_EQ(CountLines(), 3);
}
