#include "game/ui/PopupPage.h"

#include "engine/base/Settings.h"
#include "engine/device/Device.h"
#include "game/core/MyUtils.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupPage, titleLabel, pageLabel);

namespace
{
void Show(std::string_view setting, void (*browse)(), std::string_view title, std::string_view text)
{
    if (Settings::Get(setting).empty())
        PopupManager::instance->ShowPopup<PopupPage>(title, text);
    else if (Device::Current().hasNetwork)
        browse();
    else
        PopupManager::instance->ShowPopupInternetNotCoonnected();
}
}

void PopupPage::ShowTerms()
{
    Show("page.terms", MyUtils::MoveToTermsUrl, "UIMenu/Consent_Terms", "UIMenu/Page_Terms");
}

void PopupPage::ShowPrivacy()
{
    Show("page.privacy", MyUtils::MoveToPricacyUrl, "UIMenu/Consent_Privacy", "UIMenu/Page_Privacy");
}

void PopupPage::Init(std::string_view title, std::string_view text)
{
    titleLabel->SetTerm(title);
    pageLabel->SetTerm(text);
}
