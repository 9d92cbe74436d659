#include "game/ui/SoundManager.h"

#include "engine/objects/WorldTest.h"
#include "game/core/PPManager.h"

TEST_F(WorldTest, MusicAndSoundsFollowTheThemeAndTheOptions)
{
    auto* sound = ::Create<SoundManager>();
    const auto playing = [&]
    {
        std::string names;
        for (const SoundSource* source : sound->Owner()->GetComponentsInChildren<SoundSource>())
            if (source->IsPlaying())
                names += source->clip + " ";
        return names;
    };

    sound->PlayBgm(BgmType::bgm_main);
    EXPECT_EQ(playing(), "BGM1 BGM1Background ");
    sound->PlayBgm(BgmType::bgm_observation_mode);
    EXPECT_EQ(playing(), "Observation ");
    PPManager::SetBGMTheme(2);
    sound->PlayBgm(BgmType::bgm_main);
    EXPECT_EQ(playing(), "BGM3 ");
    sound->PauseBgm();
    EXPECT_EQ(playing(), "");
    sound->ResumeBgm();
    EXPECT_EQ(playing(), "BGM3 ");

    PPManager::SetOptionBGM(false);
    sound->PauseBgm();
    EXPECT_EQ(playing(), "BGM3 ");
    sound->StopAllPlayBgm();
    sound->PlayBgm(BgmType::bgm_main);
    EXPECT_EQ(playing(), "");

    sound->PlayUISFX(UISoundType::sfx_typewrite);
    EXPECT_EQ(playing(), "sfx_typewrite ");
    sound->StopUISFX(UISoundType::sfx_upgrade);
    EXPECT_EQ(playing(), "sfx_typewrite ");
    sound->StopUISFX(UISoundType::sfx_typewrite);
    sound->PlayUISFX(UISoundType::sfx_exploration);    // can be stopped, because the player can skip the flight
    sound->StopUISFX(UISoundType::sfx_exploration);
    EXPECT_EQ(playing(), "");
    PPManager::SetOptionEffectSound(false);
    sound->PlayUISFX(UISoundType::sfx_typewrite);
    EXPECT_EQ(playing(), "");
}

TEST_F(WorldTest, EverySoundTypeHasAClip)
{
    std::string clips = "None sfx_alert_popup sfx_cancel_btn ";    // these types have no sound
    for (const SoundSource* source : ::Create<SoundManager>()->Owner()->GetComponentsInChildren<SoundSource>())
        clips += source->clip + " ";
    for (const auto& [name, type] : NamesOf(UISoundType()).All())
        EXPECT_NE(clips.find(name), clips.npos) << "SoundManager.xml has no SoundSource for " << name;
}
