#pragma once

#include "engine/ui/Widget.h"

// The root of a UI, which is drawn in front of the 3D world and is the first to receive touches.
//
// A canvas fills the screen. It measures 1080 × 1920 units, or more in one direction if the screen has a different aspect ratio. The origin
// is in the middle of the screen, and y points up. An object's world position is also its position on the canvas.
//
// If there are several canvases, the one with the highest `depth` is in front. Changing `depth` has no effect until the canvas is next
// enabled.
class Canvas : public Widget
{
public:
    static Vector2 ScreenSize();    // returns the size of the screen in canvas units
    static float PixelsPerUnit();

    // Convert between screen pixels, counted from the lower left corner, and positions on the canvas.
    static Vector2 FromScreen(Vector2 pixels);
    static Vector2 ToScreen(Vector2 point);

    struct VisibleWidget
    {
        const Widget* widget;
        glm::mat4x3 transform;    // from the object's local space to the canvas
        float alpha;              // the widget's own alpha times that of all its ancestors
        int clipArea;             // index of the clip area in DrawList::clipAreas; -1 if nothing clips the widget
    };

    // The rectangle to which a panel clips its descendants.
    struct ClipArea
    {
        Rect area;           // on the canvas
        Vector2 softness;    // width of the fade at the edges of `area`
    };

    struct DrawList
    {
        std::vector<VisibleWidget> shown;    // from back to front
        std::vector<ClipArea> clipAreas;
    };

    static void Collect(DrawList& drawList);    // replaces the list's contents with the visible widgets of all canvases

    // Adds the visible widgets of an object and its descendants. Their alpha is multiplied by `alpha`.
    static void Collect(const Object* object, DrawList& drawList, float alpha = 1);

protected:
    std::optional<Vector2> NaturalSize() const override { return ScreenSize(); }

    void OnCreate() override;

    void OnEnable() override;
    void OnDisable() override;

private:
    struct Inherited;

    static void Collect(const Object* object, Inherited inherited, DrawList& drawList);
};
