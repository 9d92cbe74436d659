#pragma once

#include "engine/input/Input.h"
#include "engine/objects/WorldTest.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TouchDispatcher.h"

// A test fixture with an empty canvas and simulated touches. Points are in canvas units.
class InterfaceTest : public WorldTest
{
protected:
    InterfaceTest() : canvas(World::Create("UI Root")) { canvas->AddComponent<Canvas>(); }

    // Creates objects from layout XML: Make(R"xml(<Button width="200" …/>)xml"). They are added to the canvas, unless another parent is
    // given.
    Object* Make(std::string_view xml, Object* parent = nullptr)
    {
        const std::string name = "Made" + std::to_string(++_made);
        Content::Provide("layouts/" + name + ".xml", std::string(xml));
        Object* made = Layout::Create(name, parent ? parent : canvas);
        EXPECT_TRUE(complaints.empty()) << complaints.front();
        return made;
    }

    // Sends a touch event and runs a frame. Before a press, waits until the widget accepts it, because a button that has just appeared
    // ignores presses.
    static void Touch(::Touch::Phase phase, Vector2 point, int finger = 0)
    {
        if (phase == ::Touch::Phase::Began)
            for (const Object* touched = TouchDispatcher::At(point); touched && !TouchDispatcher::IsMeant(*touched, point);
                 touched = TouchDispatcher::At(point))
                World::Frame(1 / 60.0);
        TouchAtOnce(phase, point, finger);
    }

    // Does the same as Touch, but without waiting.
    static void TouchAtOnce(::Touch::Phase phase, Vector2 point, int finger = 0)
    {
        Input::Post({.finger = finger, .phase = phase, .position = Canvas::ToScreen(point)});
        World::Frame(1 / 60.0);
    }

    static void Tap(Vector2 point)
    {
        Touch(::Touch::Phase::Began, point);
        Touch(::Touch::Phase::Ended, point);
    }

    static void Tap(const Object* object) { Tap(Vector2(object->Position())); }

    static void Drag(Vector2 from, Vector2 to, int frames = 10)
    {
        Touch(::Touch::Phase::Began, from);
        for (int frame = 1; frame <= frames; ++frame)
            Touch(::Touch::Phase::Moved, glm::mix(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
        Touch(::Touch::Phase::Ended, to);
    }

    Object* canvas;

private:
    int _made = 0;
};
