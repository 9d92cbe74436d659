#pragma once

#include "engine/ui/Widget.h"

// The interface of a scene: everything below its object is drawn over the world and touched before it.
//
// 1080 × 1920 units always fit onto the screen; one that is longer or wider shows more of them. The origin is in its middle, y up.
// An object's place in the world is its place on the canvas. Of several canvases the one with the higher depth lies above.
class Canvas : public Widget
{
public:
    static Vector2 ScreenSize();    // what the screen shows, in units
    static float PixelsPerUnit();
    static Vector2 FromScreen(Vector2 pixels);
    static Vector2 ToScreen(Vector2 point);

    // What can be seen, the lowest first.
    struct VisibleWidget
    {
        const Widget* widget;
        glm::mat4x3 place;
        float alpha;     // with that of everything above it in the tree
        int clipArea;    // the panel that cuts it off; -1 for none
    };

    struct Window
    {
        Rect area;           // on the canvas
        Vector2 softness;    // how far from its edges things fade
    };

    struct DrawList
    {
        std::vector<VisibleWidget> shown;
        std::vector<Window> windows;
    };

    static void Collect(DrawList& drawList);
    static void Collect(const Object* object, DrawList& drawList, float alpha = 1);    // adds what is below an object

protected:
    std::optional<Vector2> NaturalSize() const override { return ScreenSize(); }

    void OnCreate() override;

    void OnEnable() override;
    void OnDisable() override;

private:
    struct Branch;

    static void Collect(const Object* object, Branch branch, DrawList& drawList);
};
