#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"

// A drop-down list, from which the player chooses one of several options. Only the developer tools use it.
//
//     <DropDown id="_selectMotion" style="dropDown" onChange="OnChangeMotion"/>
//
//     _selectMotion->SetOptions({"Idle", "Walk"});       _selectMotion->Chosen()
class DropDown : public Button
{
public:
    Action onChange;          // runs when the player chooses an option; SetOptions doesn't trigger it
    Ref<Label> valueLabel;    // shows the chosen option
    Ref<Object> list;         // shown while the drop-down is open; contains `wrapper`
    Ref<MySuperScrollListWrapper> wrapper;

    void SetOptions(std::vector<std::string> options);    // also chooses the first option

    int Chosen() const { return _chosen; }    // returns the index of the chosen option

    const std::string& ChosenOption() const { return _options.at(_chosen); }

protected:
    void OnClick() override;

private:
    void Choose(int option);
    void Unfold(bool isUnfolded);

    std::vector<std::string> _options;
    int _chosen = 0;
};
