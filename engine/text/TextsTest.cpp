#include "engine/text/Texts.h"

#include "engine/objects/WorldTest.h"

using TextsTest = WorldTest;

TEST_F(TextsTest, ReturnsTextsInThePlayersLanguage)
{
    EXPECT_EQ(Text("UICommon/BTN_Yes"), "Yes");
    EXPECT_EQ(Text("UICommon/Time_Day", 3), "3 d");
    EXPECT_EQ(Text("UICommon/Time_Day"), "{0} d");
    EXPECT_EQ(Text("UICommon/NoSuchTerm", 3), "");

    EXPECT_TRUE(Texts::SetLanguage("German"));
    EXPECT_EQ(Text("UICommon/BTN_Yes"), "Ja");
    EXPECT_FALSE(Texts::SetLanguage("Klingon"));
    EXPECT_EQ(Texts::Language(), "German");
}

TEST_F(TextsTest, CallsListenersAfterAChangeUntilTheyAreDestroyed)
{
    int calls = 0;
    Object* object = World::Create("listener");
    Texts::WhenChanged(object->AddComponent<Component>(), [&] { ++calls; });

    Texts::SetLanguage("French");
    Texts::SetLanguage("French");
    EXPECT_EQ(calls, 1);

    World::Destroy(object);
    Texts::SetLanguage("Italian");
    EXPECT_EQ(calls, 1);
}

TEST_F(TextsTest, StartsInTheFirstSupportedLanguageOfTheDevice)
{
    struct Case
    {
        std::vector<std::string> locales;
        const char* language;
    };

    for (const Case& c : {Case{{}, "English"}, Case{{"nb-NO", "pt_BR"}, "Portuguese"}, Case{{"zh-TW"}, "Chinese (Traditional)"},
                          Case{{"zh"}, "Chinese (Simplified)"}, Case{{"nb"}, "English"}})
    {
        ResetOnRestartBase::ResetAll();
        Texts::SetDeviceLocales(c.locales);
        EXPECT_EQ(Texts::Language(), c.language);
    }
    Texts::SetDeviceLocales({});

    EXPECT_TRUE(Texts::HasLanguage("English (Canada)"));
    EXPECT_FALSE(Texts::HasLanguage("english"));
}
