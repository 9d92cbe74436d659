#include "game/effects/MyEffectManager.h"

#include "engine/objects/WorldTest.h"

namespace
{
struct EffectsTest : WorldTest
{
    MyEffectManager& effects = *World::Create("Effects")->AddComponent<MyEffectManager>();
    Object* human = World::Create("human");
    Object* animal = World::Create("animal");
};
}

TEST_F(EffectsTest, TheEffectThatWasReturnedLastIsReusedFirst)
{
    const Ref<MyEffect> first = effects.GetEffect(MyEffectType::HumanAngry, human);
    const Ref<MyEffect> second = effects.GetEffect(MyEffectType::HumanAngry, human);
    const Vector3 position = second->Owner()->LocalPosition();
    EXPECT_FALSE(first == second);

    second->Owner()->SetLocalPosition({0, 9, 0});
    human->SetLocalScale(2);
    effects.ReturnEffect(first);
    effects.ReturnEffect(second);
    EXPECT_FALSE(second->activeSelf());

    EXPECT_TRUE(effects.GetEffect(MyEffectType::HumanAngry, animal) == second);
    EXPECT_TRUE(second->activeSelf());
    EXPECT_EQ(second->Owner()->Parent(), animal);
    EXPECT_EQ(second->Owner()->LocalPosition(), position);
    EXPECT_EQ(second->Owner()->LocalScale(), Vector3(1));
    EXPECT_FALSE(effects.GetEffect(MyEffectType::HumanSkill, animal) == first);
}

TEST_F(EffectsTest, NoneAndDestroyedEffectsAreIgnored)
{
    EXPECT_FALSE(effects.GetEffect(MyEffectType::None, human));

    const Ref<MyEffect> effect = effects.GetEffect(MyEffectType::HumanSkill, human);
    World::Destroy(human);
    effects.ReturnEffect(effect);
    EXPECT_FALSE(effects.GetEffect(MyEffectType::HumanSkill, animal) == effect);
}

TEST_F(EffectsTest, EffectsStartedDuringAPauseBeginAfterIt)
{
    const Ref<MyEffect> effect = effects.GetEffect(MyEffectType::HumanSkill, human);
    const auto* particles = effect->GetComponent<Particles>();
    for (int round = 0; round < 2; ++round)
    {
        MyPauseObject::PauseAll(true);
        effects.ReturnEffect(effect);
        effects.GetEffect(MyEffectType::HumanSkill, human);
        EXPECT_FALSE(particles->IsPlaying());
        MyPauseObject::PauseAll(false);
        EXPECT_TRUE(particles->IsPlaying());
    }
}

TEST_F(EffectsTest, EachTypeHasALayoutAndShortEffectsDestroyThemselves)
{
    for (const auto& [name, value] : NamesOf(MyEffectType{}).All())
        EXPECT_EQ(bool(effects.GetEffect(static_cast<MyEffectType>(value), human)), value != 0) << name;

    const Ref<Object> surprise = effects.GetInstanceEffect(InstanceEffectType::HumanSurprise, human);
    const Ref<Object> glow = effects.GetInstanceEffect(InstanceEffectType::SummonsFallDownBefore, human);
    Advance(4);
    EXPECT_FALSE(surprise);
    EXPECT_TRUE(glow);
}
