#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/Graphics.h"
#include "engine/render/SceneUniforms.h"

// Any number of stars, softly glowing and slowly twinkling, in one drawing call. They turn with their object.
//
//     stars->Set({{.position = info.position * 500.0f, .size = 3.7f, .colour = colour}, …});
class Stars : public Listed<Stars>
{
public:
    struct Star
    {
        Vector3 position{0};    // from the object
        float size = 1;         // of its picture, glow included, in metres
        Colour colour;
    };

    float alpha = 1;
    float twinkle = 0.4f;    // 0 shines steadily, 1 goes out now and then
    std::string sprite;      // none: bright points with their glow

    void Set(std::vector<Star> stars);

protected:
private:
    friend class StarRenderer;

    std::vector<Star> _stars;
    bool _isNew = true;    // for the machine
    GpuBuffer _buffer;
    VertexLayout _layout;
};

class StarRenderer
{
public:
    StarRenderer();

    void Draw(const Camera& camera);

private:
    struct Corner;

    static void Upload(Stars& stars);

    Shader _shader;
};
