#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/PostEffect.h"

// Post-processes a frame: applies effects to the image of the world, one after the other.
class PostEffectChain
{
public:
    // Call this at the beginning of a frame with effects. Returns the render target to which the world must be drawn before Run is called.
    const RenderTarget& Start(glm::ivec2 size);

    // Applies the effects in the given order, and draws the result to the screen, scaled to fill it.
    void Run(const std::vector<PostEffect*>& effects, const RenderTarget& screen);

    void SkipFrame();    // call this instead of Start in frames without effects; after 300 in a row, it frees the textures and shaders

private:
    // The shader of one effect.
    struct Step
    {
        Shader shader;
        bool needsBlur = false;    // whether the shader reads the blurred copy of the image
    };

    // A texture, and the render target that draws to it.
    struct Buffer
    {
        Texture colours;
        RenderTarget target;
    };

    static const RenderTarget& Resize(Buffer& buffer, glm::ivec2 size);
    Step& StepOf(const std::string& effect);
    void Blur(const Texture& image);
    void Draw(const PostEffect* effect, const Texture& image, const RenderTarget& target);

    std::map<std::string, Step> _steps;    // by effect name
    std::array<Buffer, 2> _images;         // each effect reads one of them and draws to the other
    std::array<Buffer, 2> _blurred;        // Blur draws to each of them in turn; the second one then holds the blurred copy of the image
    Shader _blurShader;
    int _skippedFrames = 0;    // frames since the last call to Start
};
