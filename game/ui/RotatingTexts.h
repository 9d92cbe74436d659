#pragma once

#include "engine/objects/Component.h"

class Label;

// Several texts that take turns at the same position. One text slides out to the left while the next slides in from the right.
//
//     <Panel width="880" height="100"> <RotatingTexts> <Label id="texts" … /> <Label id="texts" … /> </RotatingTexts> </Panel>
class RotatingTexts : public Component
{
public:
    std::vector<Ref<Label>> texts;
    float distance = 900;    // how far a text slides, in canvas units

    void Show(const std::vector<std::string>& words);    // one text for each label; empty texts are skipped

protected:
    void OnStart() override;

private:
    Task _takeTurns();

    std::vector<Ref<Label>> _filled;    // the labels that aren't empty
};
