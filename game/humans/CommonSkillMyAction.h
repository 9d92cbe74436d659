#pragma once

#include "game/effects/ShownEffect.h"
#include "game/humans/CommonMyAction.h"

// What somebody can do best: they run to their place, glow, and stay in the pose until the skill ends. With the camera on them, when the player
// has asked for it.
class CommonSkillMyAction : public CommonMyAction
{
public:
    CommonSkillMyAction(MyHumanController& human, Ref<MyHumanActionPoint> point, bool isUsingCamera)
        : CommonMyAction(human, point), _isUsingCamera(isUsingCamera)
    {
    }

    Task CoPlay() override;
    void Exit() override;

protected:
    virtual Task Show();    // what the camera stays for

    bool HasCamera() const;    // is it here for this skill, and still?

private:
    void ReleaseCamera();

    bool _isUsingCamera;
    std::optional<ShownEffect> _glow;
};
