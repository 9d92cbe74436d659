#pragma once

#include "engine/render/Image.h"

// The few things that the graphics machine keeps for the game. Each frees its own when it goes. They need an open Display.

bool HasGraphicsCard();    // else the processor draws

// A name that the machine gave.
class GlHandle
{
public:
    using Free = void (*)(uint32_t name);

    GlHandle() = default;

    GlHandle(uint32_t name, Free free) : _name(name), _free(free) {}

    GlHandle(GlHandle&& other) noexcept { *this = std::move(other); }

    GlHandle& operator=(GlHandle&& other) noexcept
    {
        std::swap(_name, other._name);
        std::swap(_free, other._free);
        return *this;
    }

    ~GlHandle()
    {
        if (_name)
            _free(_name);
    }

    operator uint32_t() const { return _name; }

private:
    uint32_t _name = 0;
    Free _free = nullptr;
};

class Texture
{
public:
    enum class Format
    {
        Colours,    // red, green, blue, alpha: a byte each
        Grey,       // a byte
        Numbers,    // four floats
        Depth,      // what a camera measures; reading it compares, for shadows
        Distance    // the same as numbers from 0 to 1, copied from a target with samples; Nearest only
    };

    enum Sampling
    {
        Nearest = 0,      // each pixel stays a square
        Linear = 1,       // between pixels it mixes
        Mipmapped = 2,    // smaller copies, for what is seen small; whoever writes it writes them too
        Repeats = 4
    };

    static constexpr int MipLevels = 4;    // each half as large as the one before

    Texture() = default;
    Texture(glm::ivec2 size, Format format = Format::Colours, int sampling = Linear,
            const void* pixels = nullptr);    // the first row is the lowest

    void Bind(int unit) const;
    void Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels, int level = 0) const;

    glm::ivec2 Size() const { return _size; }

    uint32_t Name() const { return _name; }

private:
    GlHandle _name;
    glm::ivec2 _size{0};
    Format _format = Format::Colours;
};

// Where drawing goes.
class RenderTarget
{
public:
    RenderTarget() = default;    // the window

    explicit RenderTarget(glm::ivec2 size) : _size(size) {}

    RenderTarget(const Texture* colours, const Texture* depth);
    RenderTarget(glm::ivec2 size, int samples);    // colours and depth for smooth edges, to be copied from when it is done

    void Bind() const;                                                       // with all of it to draw on
    bool CopyTo(const RenderTarget& target, bool hasDepth = false) const;    // false when they are too different, as some windows are
    Image Read() const;

    void Use(glm::ivec2 size) { _size = size; }    // only so much of it, from its lower left corner

    glm::ivec2 Size() const { return _size; }

private:
    GlHandle _frame, _colours, _depth;
    glm::ivec2 _size{0};
};

// Both stages of drawing, told in the machine's language without its first lines.
//
//     uniform vec4 colour;          shader.Set("colour", Vector4(1));
//     uniform sampler2D picture;    shader.Set("picture", 0);    the unit that a texture is bound to
class Shader
{
public:
    Shader() = default;
    Shader(std::string_view vertexText, std::string_view fragmentText);

    static void ReleaseCompiler();    // gives back the memory that making shaders took; the next one takes it again

    void Use() const;    // before Set

    uint32_t Name() const { return _program ? static_cast<uint32_t>(*_program) : 0; }

    bool Has(const char* uniform) { return Find(uniform) >= 0; }    // and uses it

    void Set(const char* uniform, int value);
    void Set(const char* uniform, float value);
    void Set(const char* uniform, Vector2 value);
    void Set(const char* uniform, Vector3 value);
    void Set(const char* uniform, std::span<const Vector4> values);
    void Set(const char* uniform, const Matrix4& value);

    void Set(const char* uniform, Vector4 value) { Set(uniform, std::span<const Vector4>(&value, 1)); }

private:
    int Find(const char* uniform);

    std::shared_ptr<const GlHandle> _program;    // the same for all shaders of the same text
    std::vector<std::pair<std::string, int>> _places;
};

// Numbers that drawing reads: corners, indices, or a set for each copy.
class GpuBuffer
{
public:
    template <class T>
    void Write(const std::vector<T>& values, bool isForThisFrame = false)
    {
        Write(values.data(), values.size() * sizeof(T), isForThisFrame);
    }

    void Write(const void* bytes, size_t size, bool isForThisFrame);
    void WritePart(size_t offset, const void* bytes, size_t size) const;
    void Copy(const GpuBuffer& other, size_t from, size_t to, size_t size) const;
    void BindAsUniformBlock() const;    // all shaders read it as their uniform block

    uint32_t Name() const { return _name; }

private:
    GlHandle _name;
};

// Which buffers feed a drawing, and how.
//
//     layout.SetAttributes(corners, sizeof(Corner), {{0, offsetof(Corner, place), 3}, {1, offsetof(Corner, colour), 4, Kind::Normalised}});
//     layout.SetIndices(indices);
//     layout.Draw(0, indexCount);
class VertexLayout
{
public:
    // What one "layout(location = …) in" reads: floats, bytes as 0 to 1, bytes as whole numbers for an in of that kind, or a
    // PackedDirection.
    struct Attribute
    {
        enum class Kind
        {
            Floats,
            Normalised,
            Numbers,
            Direction
        };

        int location;
        size_t offset;
        int count;
        Kind kind = Kind::Floats;
    };

    void SetAttributes(const GpuBuffer& buffer, size_t stride, std::initializer_list<Attribute> attributes, bool isPerInstance = false);
    void SetIndices(const GpuBuffer& buffer, size_t size = sizeof(uint32_t));    // of each, or sizeof(uint16_t)

    void Draw(size_t firstIndex, size_t count, size_t instances = 1) const;    // triangles
    void DrawPoints(size_t count) const;

private:
    void Bind();

    GlHandle _name;
    size_t _indexSize = sizeof(uint32_t);
};

// What was drawn since the last call, for measuring.
struct DrawCount
{
    int calls = 0;
    int triangles = 0;

    static DrawCount Take();
};

// One triangle over the whole target, for a shader made of this and a second stage with "in vec2 at;", 0 to 1 across it.
void DrawFullScreen();
extern const std::string_view fullScreenVertexShader;
