#include "game/ui/SoundManager.h"

Ref<SoundManager> SoundManager::instance;

void SoundManager::OnCreate()
{
    if (instance)
    {
        DestroyMe();
        return;
    }
    instance = this;
    Owner()->KeepAcrossScenes();
}

void SoundManager::PlayUISFX(UISoundType) {}

void SoundManager::StopUISFX(UISoundType) {}

void SoundManager::PlayBgm(BgmType) {}

void SoundManager::StopAllPlayBgm() {}

void SoundManager::PauseBgm() {}

void SoundManager::ResumeBgm() {}
