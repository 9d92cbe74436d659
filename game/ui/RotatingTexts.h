#pragma once

#include "engine/objects/Component.h"

class Label;

// Texts of one place that take turns: one slides out, the next one in.
//
//     <Panel width="880" height="100"> <RotatingTexts> <Label id="texts" … /> <Label id="texts" … /> </RotatingTexts> </Panel>
class RotatingTexts : public Component
{
public:
    std::vector<Ref<Label>> texts;
    float distance = 900;    // how far away the others wait

    void Show(const std::vector<std::string>& words);    // empty ones have no turn

protected:
    void OnStart() override;

private:
    Task _takeTurns();

    std::vector<Ref<Label>> _spoken;
};
