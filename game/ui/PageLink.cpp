#include "engine/base/Settings.h"
#include "engine/layout/Layout.h"

namespace
{
// Leads to a page outside the game: all below it is shown only when the settings have an address for that.
//
//     <Widget class="PageLink" page="page.updateHelp"> … </Widget>
struct PageLink : Component
{
    std::string page;

    void OnCreate() override { Owner()->SetActive(!Settings::Get(page).empty()); }
};

LAYOUT(PageLink, page);
}
