#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"

// A widget that draws a constellation on the screen: its picture, its stars and the lines between them.
//
//     <ConstellationDiagram id="figure" width="860" height="860"/>        figure->Show("Aqr");
class ConstellationDiagram : public Widget
{
public:
    Ref<Sprite> imgSprite;
    Ref<Widget> constellationView;    // parent of the lines
    Ref<Object> starPivot;            // parent of the stars

    void Show(const std::string& id);
    void Gleam();    // flashes once

private:
    Task _drawLines(std::string id);
    void Join(Vector2 from, Vector2 to);

    std::map<int, Vector2> _stars;    // star positions by UIStarInfo::Idx
};
