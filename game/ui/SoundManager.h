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

// Plays the interface's sounds and the music, as far as the player's options let it. Its layout holds a source for each.
class SoundManager : public Component
{
public:
    static Ref<SoundManager> instance;

    std::vector<Ref<SoundSource>> effects;    // their clips are named like their kinds
    std::vector<Ref<SoundSource>> sfx_touch_tooltip;
    std::vector<Ref<SoundSource>> bgm_mains;    // by theme
    Ref<SoundSource> bgm_main_background;       // beside the first theme alone
    Ref<SoundSource> bgm_observation_mode;

    bool IsAdShowing = false;    // a film is on: only rewards are heard

    static void Play(UISoundType type)    // silent until the game has its sounds
    {
        if (instance)
            instance->PlayUISFX(type);
    }

    static void PlayButton() { Play(UISoundType::sfx_button_normal); }

    static void PlayRefusal() { Play(UISoundType::sfx_refuse); }    // what one asked for can't be had yet

    void PlayUISFX(UISoundType type);
    void StopUISFX(UISoundType type);

    void PlayBgm(BgmType type);
    void StopAllPlayBgm();
    void PauseBgm();
    void ResumeBgm();

protected:
    void OnCreate() override;

private:
    SoundSource* SourceOf(UISoundType type) const;
    SoundSource& Theme() const;
    bool HasBackground() const;
};
