#include "engine/objects/WorldTest.h"

namespace
{
struct Lamp : Component
{
    float power = 1;
    int ends = 0;    // how many times OnEnd was called
    std::string arrival;

    Task MoveAndCheck()
    {
        co_await MoveTo({1, 0, 0}, 0.3);
        arrival += Owner()->LocalPosition() == Vector3(1, 0, 0) ? "there" : "somewhere";
    }
};

class TweenTest : public WorldTest
{
protected:
    TweenTest() : lamp(World::Create("lamp")->AddComponent<Lamp>()), object(lamp->Owner()) {}

    std::function<void()> CountEnds()
    {
        return [this] { ++lamp->ends; };
    }

    Lamp* lamp;
    Object* object;
};
}

TEST_F(TweenTest, EndsExactlyAtItsValueBeforeATaskThatWaitedAsLongContinues)
{
    const Vector3 goal(0.1f, -3.7f, 1e-3f);
    for (const double length : {0.0, 0.1, 0.3, 1 / 3.0, 1.0})
    {
        lamp->ends = 0;
        object->SetLocalPosition({5, 5, 5});
        bool wasThere = false;
        object->MoveTo(goal, length).Ease(Easing::InOutSine).OnEnd(CountEnds());
        lamp->Invoke(length, [&] { wasThere = object->LocalPosition() == goal; });
        Advance(length + 0.1);
        EXPECT_TRUE(wasThere) << length;
        EXPECT_EQ(lamp->ends, 1) << length;
    }
}

TEST_F(TweenTest, ALaterTweenReplacesAnEarlierOneOfTheSameProperty)
{
    object->MoveTo({10, 10, 10}, 1).OnEnd(CountEnds());
    object->MoveYTo(-4, 0.5);    // replaces only the movement along the y axis
    object->ScaleTo(3, 1).OnEnd(CountEnds());
    object->ScaleTo(2, 0.5);
    Tween::Change(lamp, &Lamp::power, 8, 1);
    Tween::Change(lamp, &Lamp::power, 0, 0.5);
    Advance(1.1);
    EXPECT_EQ(object->LocalPosition(), Vector3(10, -4, 10));
    EXPECT_EQ(object->LocalScale(), Vector3(2));
    EXPECT_EQ(lamp->power, 0);
    EXPECT_EQ(lamp->ends, 1);    // only MoveTo calls OnEnd, because the first ScaleTo was replaced
}

TEST_F(TweenTest, CancelCallsOnEndOnlyIfAsked)
{
    const Tween first = object->MoveXTo(10, 1).OnEnd(CountEnds());
    Advance(0.5);
    first.Cancel();
    EXPECT_EQ(lamp->ends, 0);
    object->MoveXTo(10, 1).OnEnd(CountEnds());
    Tween::Change(lamp, &Lamp::power, 0, 1).OnEnd(CountEnds());
    Tween::CancelAll(object, true);
    Advance(1);
    EXPECT_EQ(lamp->ends, 2);
    EXPECT_NEAR(object->LocalPosition().x, 5, 0.01);
    EXPECT_EQ(lamp->power, 1);
}

TEST_F(TweenTest, EndsWithoutOnEndWhenItsTargetIsDestroyed)
{
    int ends = 0;
    Object* other = World::Create("other");
    other->MoveXTo(1, 0.1).OnEnd([&] { ++ends; });
    Tween::Count(other, 0, 1, 1, [&](float) { World::Destroy(other); }).OnEnd([&] { ++ends; });
    Advance(1.2);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(complaints.empty());
}

TEST_F(TweenTest, OnEndMayStartAnotherTween)
{
    object->ScaleTo(1.5f, 0.1).OnEnd([this] { object->ScaleTo(1, 0.1).OnEnd(CountEnds()); });
    Advance(0.3);
    EXPECT_EQ(object->LocalScale(), Vector3(1));
    EXPECT_EQ(lamp->ends, 1);

    ::Run(lamp->MoveAndCheck());
    Advance(0.31);
    EXPECT_EQ(lamp->arrival, "there");
}

TEST_F(TweenTest, DelayPostponesTheStartAndRealTimeIgnoresTheTimeScale)
{
    object->MoveXTo(1, 0.5).Delay(0.5);
    object->SetLocalPosition({3, 0, 0});    // the tween starts from here, as its delay isn't over yet
    Advance(0.75);
    EXPECT_NEAR(object->LocalPosition().x, 2, 1e-4);

    Clock::SetTimeScale(0);
    object->ScaleTo(2, 0.5).InRealTime();
    Advance(1);
    EXPECT_NEAR(object->LocalPosition().x, 2, 1e-4);
    EXPECT_EQ(object->LocalScale(), Vector3(2));
}

TEST_F(TweenTest, TurnsTheShorterWayRound)
{
    object->SetLocalAngles({0, 350, 0});
    object->RotateTo(Vector3(0, 30, 0), 1);
    Advance(0.5);
    EXPECT_NEAR(object->LocalAngles().y, 10, 0.01);
    Advance(0.51);
    EXPECT_EQ(object->LocalRotation(), FromAngles({0, 30, 0}));
}

TEST_F(TweenTest, MovesAlongAPathAtConstantSpeed)
{
    // The control points are unevenly spaced, so the speed would vary if the Bezier parameter increased linearly.
    const BezierPath path({{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {8, 0, 0}, {9, 0, 0}, {10, 0, 0}, {10, 2, 0}});
    EXPECT_NEAR(path.Length(), path.At(0.5f).x * 2, 0.05);
    object->MoveAlong(path, 1);
    float last = 0;
    for (int frame = 1; frame < 40; ++frame)
    {
        Advance(1 / 60.0);
        const float x = object->Position().x;
        EXPECT_NEAR(x - last, path.Length() / 60, 0.01) << frame;
        last = x;
    }
    Advance(0.5);
    EXPECT_EQ(object->Position(), Vector3(10, 2, 0));
}

TEST(Easing, StartsAt0AndEndsAt1)
{
    for (const auto& [name, value] : NamesOf(Easing{}).All())
    {
        const auto easing = static_cast<Easing>(value);
        EXPECT_NEAR(Ease(easing, 0), 0, 1e-3) << name;
        EXPECT_NEAR(Ease(easing, 1), 1, 1e-3) << name;
    }

    struct Case
    {
        Easing easing;
        float at, value;
    };

    for (const Case& c :
         {Case{Easing::InQuad, 0.5f, 0.25f}, Case{Easing::OutCubic, 0.5f, 0.875f}, Case{Easing::InOutQuart, 0.25f, 0.03125f},
          Case{Easing::OutBack, 0.5f, 1.0877f}, Case{Easing::InOutSine, 0.25f, 0.14645f}})
        EXPECT_NEAR(Ease(c.easing, c.at), c.value, 1e-4) << EnumName(c.easing);
}

TEST(Curve, PassesThroughItsKeys)
{
    Curve curve;
    ASSERT_TRUE(ParseValue("0 0, 0.3997 1.1403, 0.7002 0.9165, 1 1", curve));
    EXPECT_FLOAT_EQ(curve.At(0.3997f), 1.1403f);
    EXPECT_GT(curve.At(0.38f), 1.1f);
    EXPECT_FLOAT_EQ(curve.At(5), 1);
    const Curve straight{{0, 1, 0, 2}, {2, 5, 2, 0}};
    EXPECT_FLOAT_EQ(straight.At(0.5f), 2);
}
