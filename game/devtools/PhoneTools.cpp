#include "engine/device/Device.h"
#include "game/devtools/Workshop.h"
#include "game/services/MyReviewManager.h"

// Developer tools for phone features that computers lack.
namespace
{
// Installs three simulated photo-sharing apps, or removes them if they are installed.
void ToggleShareServices()
{
    std::set<std::string>& installed = Device::Current().shareServices;
    installed = installed.empty() ? std::set<std::string>{"Twitter", "Facebook", "Instagram"} : std::set<std::string>();
}

void ShowReviewSheet()
{
    Device::Current().hasReviewSheet = true;
    MyReviewManager::ShowAppReview();
}

const bool areRegistered = Workshop::Add({.name = "Phone: share services", .open = ToggleShareServices, .isInGarden = true}) &&
                           Workshop::Add({.name = "Phone: review", .open = ShowReviewSheet, .isInGarden = true});
}
