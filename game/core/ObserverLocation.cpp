/*
 * Returns the cached position unless both coordinates are 0, which counts as having none; one
 * zero, as on the equator, is accepted.
 */
#include "game/core/ObserverLocation.h"

#include "engine/device/LocationService.h"
#include "game/core/PPManager.h"

ObserverLocation ObserverLocation::Find()
{
    const ObserverLocation cached{PPManager::GetCachedLatitude(), PPManager::GetCachedLongitude()};
    if (cached.latitude != 0 || cached.longitude != 0)
        return cached;
    const LocationService::Place guess = LocationService::Guess();
    return {guess.latitude, guess.longitude};
}
