#pragma once

#include "game/core/Singletons.h"
#include "game/sky/SkyView.h"
#include "game/sky/StarObject.h"

// The stars of all constellations, and the labels with the stars' names. Each star is identified by its StarInfo::id.
class ConstellationStarsManager : public DestroyableSingleton<ConstellationStarsManager>
{
public:
    void AddStarObj(StarObject star);    // ignored if there is already a star with this id
    const StarObject* GetStarObject(int id) const;
    void SetScale(int id, float scale);

    void UpdateStarImageType();    // redraws the stars; call this after changing ConstellationStarsGenerator::starImageType

    // If `isLabelVisible` is true, shows the names of the stars in view. Hides all other names. Call this function after the sky or the
    // camera has turned.
    void UpdateByRotate(const SkyView& view, bool isLabelVisible);

protected:
    void OnLateUpdate() override;

private:
    void ShowLabel(StarObject& star, bool isVisible);

    std::vector<StarObject> _stars;
    std::unordered_map<int, size_t> _starMap;    // maps StarInfo::id to the index in _stars
    bool _hasChanged = true;                     // true if the mesh that all stars share must be rebuilt, because a star has changed
};
