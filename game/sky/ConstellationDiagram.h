#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"

// A figure of the sky on a flat picture: its stars, the lines between them, and what the folk see in them.
//
//     <ConstellationDiagram id="figure" width="860" height="860"/>        figure->Show("Aqr");
class ConstellationDiagram : public Widget
{
public:
    Ref<Sprite> imgSprite;
    Ref<Widget> constellationView;    // its lines
    Ref<Object> starPivot;

    void Show(const std::string& id);
    void Gleam();    // all of it, once

private:
    Task _drawLines(std::string id);
    void Join(Vector2 from, Vector2 to);

    std::map<int, Vector2> _stars;    // by their numbers in the lines
};
