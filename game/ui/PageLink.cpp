#include "engine/base/Settings.h"
#include "engine/layout/Layout.h"

namespace
{
// A link to a web page. It is hidden if the settings contain no URL for that page.
//
//     <Widget class="PageLink" page="page.updateHelp"> … </Widget>
struct PageLink : Component
{
    std::string page;    // name of the setting that holds the page's URL

    void OnCreate() override { Owner()->SetActive(!Settings::Get(page).empty()); }
};

LAYOUT(PageLink, page);
}
