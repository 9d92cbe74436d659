#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"

// One of many, from a list that a tap unfolds: for the workshop's screens.
//
//     <DropDown id="_selectMotion" style="dropDown" onChange="OnChangeMotion"/>
//
//     _selectMotion->SetOptions({"Idle", "Walk"});       _selectMotion->Chosen()
class DropDown : public Button
{
public:
    Action onChange;    // by the player
    Ref<Label> valueLabel;
    Ref<Object> list;
    Ref<MySuperScrollListWrapper> wrapper;

    void SetOptions(std::vector<std::string> options);    // the first one is chosen

    int Chosen() const { return _chosen; }

    const std::string& ChosenOption() const { return _options.at(_chosen); }

protected:
    void OnClick() override;

private:
    void Choose(int option);
    void Unfold(bool isUnfolded);

    std::vector<std::string> _options;
    int _chosen = 0;
};
