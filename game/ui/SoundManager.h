#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/World.h"
#include "engine/sound/SoundSource.h"

ENUM(UISoundType, None, sfx_alert_popup, sfx_cancel_btn, sfx_camera_shutter, sfx_typewrite, sfx_spawn_animal, sfx_area_open,
     sfx_button_normal, sfx_constellation_open, sfx_intro_next, sfx_touch_tooltip, sfx_notice_unlock, sfx_upgrade, sfx_reward_get,
     sfx_equip_mount, sfx_bboy_a, sfx_bboy_b, sfx_buffget, sfx_carracer_go_a, sfx_chest_get, sfx_chest_open, sfx_exploration, sfx_magichat,
     sfx_newappear, sfx_postman, sfx_raincoat, sfx_skill, sfx_skill_rain, sfx_skill_snow, sfx_spawn_animal2, sfx_spawn_animal3,
     sfx_traindeputy_go, sfx_ufo, sfx_unicorn, sfx_refuse, sfx_thing_open)

ENUM(BgmType, bgm_main, bgm_main_background, bgm_observation_mode)

// Plays the interface sounds and the music. The player can switch off either in the settings. The layout has a SoundSource for each sound.
class SoundManager : public Component
{
public:
    static Ref<SoundManager> instance;

    std::vector<Ref<SoundSource>> effects;              // each clip is named after its UISoundType
    std::vector<Ref<SoundSource>> sfx_touch_tooltip;    // variants of one sound, chosen at random
    std::vector<Ref<SoundSource>> bgm_mains;            // the themes that the player can choose from
    Ref<SoundSource> bgm_main_background;               // a second track that plays along with the first of bgm_mains
    Ref<SoundSource> bgm_observation_mode;              // plays while the player looks at the sky

    bool IsAdShowing = false;    // true during a rewarded ad, when only sfx_reward_get can be heard

    static void Play(UISoundType type)    // does nothing before the SoundManager exists
    {
        if (instance)
            instance->PlayUISFX(type);
    }

    static void PlayButton() { Play(UISoundType::sfx_button_normal); }

    static void PlayRefusal() { Play(UISoundType::sfx_refuse); }    // for a tap on something that is currently unavailable

    void PlayUISFX(UISoundType type);
    void StopUISFX(UISoundType type);

    void PlayBgm(BgmType type);    // replaces the current music; does nothing for bgm_main_background, which only plays along with a theme
    void StopAllPlayBgm();
    void PauseBgm();    // pauses the theme, for example during a rewarded ad
    void ResumeBgm();

protected:
    void OnCreate() override;

private:
    SoundSource* SourceOf(UISoundType type) const;
    SoundSource& Theme() const;    // the theme that the player has chosen
    bool HasBackground() const;    // whether the player's theme includes the track bgm_main_background
};
