#include "engine/ui/Tab.h"

LAYOUT(Tab, isChosen, page, titleLabel, Choose);

void Tab::OnStart()
{
    Show();
}

void Tab::OnClick()
{
    if (isChosen)
        return;
    onPageChange();
    Choose();
    Button::OnClick();
}

void Tab::Choose()
{
    for (const Object* sibling : Owner()->Parent()->Children())
        if (auto* tab = sibling->GetComponent<Tab>())
        {
            tab->isChosen = tab == this;
            tab->Show();
        }

    for (auto* title : Owner()->Parent()->GetComponentsInChildren<Label>())
        if (title->Owner()->name == "title")
            title->text = titleLabel->text;
}

void Tab::Show()
{
    colour = Colour::Of(isChosen ? "spend" : "tab");
    titleLabel->colour = Colour::Of(isChosen ? "onButton" : "tabText");
    if (page)
        page->SetActive(isChosen);
}
