#include "engine/render/Particles.h"

#include "engine/objects/WorldTest.h"

namespace
{
class ParticlesTest : public WorldTest
{
protected:
    Particles* Make(Object* parent = nullptr)
    {
        Particles* particles = World::Create("Sparks", parent)->AddComponent<Particles>();
        particles->duration = 1;
        particles->life = {0.5f, 0.5f};
        return particles;
    }
};
}

TEST_F(ParticlesTest, PlayPauseAndEndWithoutRendering)
{
    Particles* particles = Make();
    Particles* child = Make(particles->Owner());
    Advance(1.2);
    EXPECT_TRUE(particles->IsPlaying()) << "the last particles are still in flight";
    particles->Pause();
    Advance(1);
    EXPECT_TRUE(child->IsPaused());
    particles->Resume();
    EXPECT_TRUE(particles->IsPlaying());
    Advance(0.4);
    EXPECT_FALSE(particles->IsPlaying());
    particles->Resume();
    EXPECT_FALSE(particles->IsPlaying()) << "Resume has no effect after the end";

    particles->Play();
    EXPECT_TRUE(child->IsPlaying());
    particles->Stop();
    Advance(0.6);
    EXPECT_FALSE(particles->IsPlaying());
}

TEST_F(ParticlesTest, PlayAgainWhenTheirObjectIsReactivated)
{
    Particles* particles = Make();
    Advance(2);
    particles->Owner()->SetActive(false);
    particles->Owner()->SetActive(true);
    EXPECT_TRUE(particles->IsPlaying());
}
