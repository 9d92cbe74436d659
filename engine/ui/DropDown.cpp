#include "engine/ui/DropDown.h"

LAYOUT(DropDown, onChange, valueLabel, list, wrapper);

void DropDown::SetOptions(std::vector<std::string> options)
{
    _options = std::move(options);
    Unfold(false);
    Choose(0);
}

void DropDown::Unfold(bool isUnfolded)
{
    list->SetActive(isUnfolded);
    depth = isUnfolded ? 9 : 0;    // draws the open list in front of its neighbours
}

void DropDown::Choose(int option)
{
    _chosen = option;
    valueLabel->SetText(_options.empty() ? "" : ChosenOption());
}

void DropDown::OnClick()
{
    Unfold(!list->IsActive());
    if (!list->IsActive())
        return;
    wrapper->SetRefreshCallback([this](Object* go, int index) { go->GetComponentsInChildren<Label>().front()->SetText(_options[index]); });
    wrapper->SetClickCallback(
        [this](Object*, int index)
        {
            Unfold(false);
            Choose(index);
            onChange();
        });
    wrapper->SpawnNewList("DropDownItem", static_cast<int>(_options.size()), 0);
    wrapper->LocateSpecifiedItem(_chosen);
}
