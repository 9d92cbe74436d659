#pragma once

#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/render/ContentName.h"

class WorldPainter;

// Something in the world that is painted, not modelled: lines, trails, sparks. Solid things hide it; it hides nothing.
class WorldDrawable : public Component
{
public:
    int order = 0;    // the higher lies above; of the same order, the nearer

protected:
    virtual void OnDraw(WorldPainter& painter) const = 0;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class WorldPainter;
};

// A picture that faces whoever looks, as a card on a stage does.
class SpriteBillboard : public WorldDrawable
{
public:
    SpriteName sprite;
    Vector2 size{1};
    Colour colour;

protected:
    void OnDraw(WorldPainter& painter) const override;
};

// A straight line between two points, seen from its object.
class Line : public WorldDrawable
{
public:
    Vector3 start{0};
    Vector3 end{0, 1, 0};
    float width = 0.05f;
    Colour colour;
    float alpha = 1;

protected:
    void OnDraw(WorldPainter& painter) const override;
};

// What its object leaves behind while it moves: wide and bright where it is, gone after a while.
class Trail : public WorldDrawable
{
public:
    float time = 1;    // seconds until it is gone
    float width = 0.3f;
    Colour colour;
    Colour endColour = Colour::Clear();
    float step = 0.05f;    // metres between its points

    void Clear();

protected:
    void OnDraw(WorldPainter& painter) const override;
    void OnLateUpdate() override;

private:
    struct Mark
    {
        Vector3 place;
        double time;
    };

    std::deque<Mark> _marks;    // the oldest first
};
