#pragma once

#include "game/core/Singletons.h"
#include "game/sky/SkyView.h"
#include "game/sky/StarObject.h"

// The stars of all constellations, and their names. Each star is identified by its StarInfo::id.
class ConstellationStarsManager : public DestroyableSingleton<ConstellationStarsManager>
{
public:
    void AddStarObj(StarObject star);    // ignored if there is already a star with this id
    const StarObject* GetStarObject(int id) const;
    void SetScale(int id, float scale);

    void UpdateStarImageType();    // call this after changing ConstellationStarsGenerator::starImageType

    // Shows the names of the stars in view, and hides the others. Call this function after the sky or the camera has turned.
    void UpdateByRotate(const SkyView& view, bool isLabelVisible);

protected:
    void OnLateUpdate() override;

private:
    void ShowLabel(StarObject& star, bool isVisible);

    std::vector<StarObject> _stars;
    std::unordered_map<int, size_t> _starMap;    // maps StarInfo::id to the index in _stars
    bool _hasChanged = true;                     // whether a star has changed since the mesh was built
};
