#pragma once

#include "game/core/Singletons.h"
#include "game/sky/SkyView.h"
#include "game/sky/StarObject.h"

// The stars of all figures, by their ids.
class ConstellationStarsManager : public DestroyableSingleton<ConstellationStarsManager>
{
public:
    void AddStarObj(StarObject star);    // the first of an id stays
    const StarObject* GetStarObject(int id) const;
    void SetScale(int id, float scale);

    void UpdateStarImageType();    // after another theme was chosen

    // After the sky or the camera has turned: shows what the player can see.
    void UpdateByRotate(const SkyView& view, bool isLabelVisible);

protected:
    void OnLateUpdate() override;

private:
    void ShowLabel(StarObject& star, bool isVisible);

    std::vector<StarObject> _stars;
    std::unordered_map<int, size_t> _starMap;
    bool _hasChanged = true;    // since they were drawn
};
