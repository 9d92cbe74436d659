#include "engine/device/Device.h"
#include "game/devtools/Workshop.h"
#include "game/services/MyReviewManager.h"

// What phones have and this machine lacks
namespace
{
void InstallServices()
{
    std::set<std::string>& installed = Device::Current().shareServices;
    installed = installed.empty() ? std::set<std::string>{"Twitter", "Facebook", "Instagram"} : std::set<std::string>();
}

const bool areOnBoard = Workshop::Add({.name = "Phone: share services", .open = InstallServices, .isInGarden = true}) &&
                        Workshop::Add({.name = "Phone: review", .open = MyReviewManager::ShowAppReview, .isInGarden = true});
}
