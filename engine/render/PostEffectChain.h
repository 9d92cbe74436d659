#pragma once

#include "engine/render/Graphics.h"
#include "engine/render/PostEffect.h"

// Leads the picture of the world through its effects, from one to the next.
class PostEffectChain
{
public:
    // Where the picture has to be for the first effect.
    const RenderTarget& Start(glm::ivec2 size);

    void Run(const std::vector<PostEffect*>& effects, const RenderTarget& screen);    // without any, it only shows the picture

    void Rest();    // in a frame without it; in the end it gives its memory back

private:
    struct Step
    {
        Shader shader;
        bool isSoftening = false;    // asks for the soft copy
    };

    struct Sheet
    {
        Texture colours;
        RenderTarget target;
    };

    static const RenderTarget& Fit(Sheet& sheet, glm::ivec2 size);
    Step& StepOf(const std::string& effect);
    void Soften(const Texture& picture);
    void Draw(const PostEffect* effect, const Texture& picture, const RenderTarget& target);

    std::map<std::string, Step> _steps;
    std::array<Sheet, 2> _sheets, _soft;    // the soft ones are smaller
    Shader _softener;
    int _rested = 0;    // frames
};
