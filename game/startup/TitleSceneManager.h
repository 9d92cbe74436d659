#pragma once

#include "engine/layout/Scenes.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTween.h"

// The title scene. It asks for consent, signs the player in, chooses between the save on this device and the cloud save, and loads the main
// scene. After an error, it shows a message and reloads itself.
class TitleSceneManager : public Component
{
public:
    Ref<Object> serverLoadingPivot, constellationPivot, progressBarPivot, loadingImg, titleIntroTutorialPivot, titleIntroNextButton,
        previewSkipPivot;
    Ref<Label> titleLabel, constNameLabel, titleIntroDescLabel, percentLabel;
    Ref<Sprite> constellationImage, constellationMark;
    Ref<ProgressBar> bar;
    Ref<Object> islet;          // a small island, shown until the player has reached the main scene for the first time
    Ref<Animator> sleepless;    // the character on the islet, who watches the sky

    void OnNextButtonClick();
    void OnClickPreviewSkip();

protected:
    void OnStart() override;

private:
    // The steps before the main scene loads, in the order they run
    Task _start();
    Task _askConsents();
    Task _fetchConfig();
    Task _signIn();
    Task _askLoginType();
    Task _waitAuthDone();
    Task _checkRemoteSave();
    Task _chooseSave();
    Task _login();
    Task _checkAccount();
    Task _showAccountBlock();
    Task _fail(std::string message);    // shows the message and reloads the title scene; the calling task never resumes

    // Loading the main scene
    Task _typePrologue();
    Task _startLoadSceneForFirstRun();
    Task _playPreview();
    Task _startLoadSceneForNormalRun();
    Task _loadScene();
    void ShowProgress();

    void ShowServerLoading(bool isShown);
    Task ProcessAppUpdate();
    void UpdateProgressBar(float value);

    std::shared_ptr<SceneLoad> _asyncOperation;
    float _loadingProgress = 0;    // 0 to 1
    TaskHandle _loading;
    bool _isCloudKnown = false;         // this device was the last to write or load the cloud save, so the game needn't wait for the cloud
    bool _isLocalSaveChosen = false;    // true if the player has chosen to overwrite the cloud save with the local one
    bool _isTitleIntroNextButtonClicked = false;
    bool _isSkipPreview = false;
};
