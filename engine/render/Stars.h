#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneUniforms.h"

// Any number of glowing, slowly twinkling stars in one draw call. They move and turn with their object.
//
//     stars->Set({{.position = info.position * 500.0f, .size = 3.7f, .colour = colour}, …});
class Stars : public Listed<Stars>
{
public:
    struct Star
    {
        Vector3 position{0};    // relative to the object
        float size = 1;         // diameter in metres, including the glow
        Colour colour;
    };

    float alpha = 1;
    float twinkle = 0.4f;    // 0: the stars shine steadily; 1: each star goes completely dark from time to time
    std::string sprite;      // image of each star; if empty, stars are bright points with a glow

    void Set(std::vector<Star> stars);    // replaces all stars

private:
    friend class StarRenderer;

    std::vector<Star> _stars;
    bool _isNew = true;    // the stars aren't on the GPU yet
    GpuBuffer _buffer;
    VertexLayout _layout;
};

// Renders all Stars components.
class StarRenderer
{
public:
    StarRenderer();

    void Draw(const Camera& camera);

private:
    struct Vertex;

    static void Upload(Stars& stars);

    Shader _shader;
};
