#include "engine/device/RewardedAdService.h"

#include "engine/base/ResetOnRestart.h"

RewardedAdService& RewardedAdService::Current()
{
    static ResetOnRestart<RewardedAdService> current;
    return *current;
}

void RewardedAdService::Notify(Event event, const std::string& details) const
{
    if (listener)
        listener(event, details);
}
