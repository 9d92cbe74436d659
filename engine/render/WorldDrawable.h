#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/render/ContentName.h"

class WorldPainter;

// Base class for 2D graphics in the 3D world, such as lines, trails and particles. They are drawn after opaque models, which can hide them.
class WorldDrawable : public Component
{
public:
    int order = 0;    // components with a higher order are drawn on top; within the same order, near ones are drawn on top of far ones

protected:
    virtual void OnDraw(WorldPainter& painter) const = 0;    // called in each frame for each camera that sees the object

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class WorldPainter;
};

// An upright sprite in the world that always faces the camera.
class SpriteBillboard : public WorldDrawable
{
public:
    SpriteName sprite;
    Vector2 size{1};    // metres
    Colour colour;

protected:
    void OnDraw(WorldPainter& painter) const override;
};

// A straight line between two points in the object's local space.
class Line : public WorldDrawable
{
public:
    Vector3 start{0};
    Vector3 end{0, 1, 0};
    float width = 0.05f;    // in local units, like `start` and `end`
    Colour colour;
    float alpha = 1;    // multiplies the alpha of `colour`

protected:
    void OnDraw(WorldPainter& painter) const override;
};

// A streak behind a moving object. At the object, it has `width` and `colour`; towards its end, it narrows and fades to `endColour`.
class Trail : public WorldDrawable
{
public:
    float time = 1;        // seconds for which each point of the streak stays visible
    float width = 0.3f;    // metres
    Colour colour;
    Colour endColour = Colour::Clear();
    float step = 0.05f;    // metres between two points of the streak

    void Clear();    // removes the streak; call it when the object jumps to another place

protected:
    void OnDraw(WorldPainter& painter) const override;
    void OnLateUpdate() override;

private:
    // A position that the object had at a certain time.
    struct PastPosition
    {
        Vector3 position;
        double time;
    };

    std::deque<PastPosition> _past;    // oldest first
};
