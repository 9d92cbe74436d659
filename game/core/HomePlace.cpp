#include "game/core/HomePlace.h"

#include "engine/device/LocationService.h"
#include "game/core/PPManager.h"

HomePlace HomePlace::Find()
{
    const HomePlace cached{PPManager::GetCachedLatitude(), PPManager::GetCachedLongitude()};
    if (cached.latitude != 0 || cached.longitude != 0)
        return cached;
    const LocationService::Place guess = LocationService::Guess();
    return {guess.latitude, guess.longitude};
}
