#pragma once

#include "engine/render/Image.h"

// Thin wrappers around OpenGL objects. Each wrapper deletes its OpenGL object when it is destroyed. Call Renderer::Open or
// Renderer::OpenInWindow before using them.

bool HasGraphicsCard();    // returns false if the CPU does the rendering

// Owns an OpenGL object. `name` is the number that identifies the object in OpenGL, or 0 if there is no object.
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
        Colours,    // red, green, blue and alpha, one byte each
        Grey,       // one byte
        Floats,     // four floats; works only with Nearest
        Depth,      // for shadow maps: a shader gets the result of a depth comparison, not the depth itself

        // Depth that a shader reads as a number from 0 to 1. Multisampled targets can copy their depth to such a texture. Works only with
        // Nearest.
        ReadableDepth
    };

    // Flags, which can be combined with |.
    enum Sampling
    {
        Nearest = 0,      // nearest-neighbour filtering
        Linear = 1,       // linear filtering
        Mipmapped = 2,    // has mipmaps; the caller must write each level
        Repeats = 4       // repeats beyond its edges; without this flag, its edge pixels extend outwards
    };

    static constexpr int MipLevels = 4;    // number of mipmap levels; each has half the width and height of the one before

    Texture() = default;

    // Creates a texture of this size in pixels. `pixels` starts with the bottom row. If it is nullptr, the texture's content is undefined
    // until Write is called.
    Texture(glm::ivec2 size, Format format = Format::Colours, int sampling = Linear, const void* pixels = nullptr);

    void Bind(int unit) const;

    // Replaces the pixels of a rectangle. `corner` is its lower left corner.
    void Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels, int level = 0) const;

    glm::ivec2 Size() const { return _size; }

    uint32_t Name() const { return _name; }

private:
    GlHandle _name;
    glm::ivec2 _size{0};
    Format _format = Format::Colours;
};

// A framebuffer, or part of one.
class RenderTarget
{
public:
    RenderTarget() = default;    // a placeholder without pixels

    explicit RenderTarget(glm::ivec2 size) : _size(size) {}    // draws into the window; `size` is in pixels

    RenderTarget(const Texture* colours, const Texture* depth);    // draws into these textures; one of them may be nullptr
    RenderTarget(glm::ivec2 size, int samples);    // multisampled colours and depth; CopyTo resolves them into another target

    void Bind() const;    // also sets the viewport to Size()

    // Copies the colours to another target, along with the depth if `hasDepth` is true. An active scissor test restricts the copy. Returns
    // false if the formats don't match, which happens with some windows.
    bool CopyTo(const RenderTarget& target, bool hasDepth = false) const;
    Image Read() const;    // waits until everything is drawn, and returns the pixels

    void Restrict(glm::ivec2 size) { _size = size; }    // restricts all functions to an area of this size in the lower left corner

    glm::ivec2 Size() const { return _size; }

private:
    GlHandle _frame, _colours, _depth;
    glm::ivec2 _size{0};
};

// A shader program, consisting of a vertex and a fragment shader. Their GLSL must not contain version or precision lines, because the
// constructor adds them. Set assigns a value to a uniform, or the number of a texture unit to a sampler:
//
//     uniform vec4 colour;          shader.Set("colour", Vector4(1));
//     uniform sampler2D picture;    shader.Set("picture", 0);
class Shader
{
public:
    Shader() = default;

    // Compiles and links a program. `fragmentName` appears in error messages.
    Shader(std::string_view vertexText, std::string_view fragmentText, std::string_view fragmentName = "a fragment shader");

    static void ReleaseCompiler();    // frees the shader compiler's memory; the next shader allocates it again

    void Use() const;    // must be called before Set

    uint32_t Name() const { return _program ? static_cast<uint32_t>(*_program) : 0; }

    // Returns whether the shader uses this uniform. A uniform that is only declared doesn't count.
    bool Has(const char* uniform) { return Find(uniform) >= 0; }

    void Set(const char* uniform, int value);
    void Set(const char* uniform, float value);
    void Set(const char* uniform, Vector2 value);
    void Set(const char* uniform, Vector3 value);
    void Set(const char* uniform, std::span<const Vector4> values);
    void Set(const char* uniform, const Matrix4& value);

    void Set(const char* uniform, Vector4 value) { Set(uniform, std::span<const Vector4>(&value, 1)); }

private:
    int Find(const char* uniform);    // returns the location of the uniform, or -1 if the shader doesn't use it

    std::shared_ptr<const GlHandle> _program;               // shared by all shaders with the same text
    std::vector<std::pair<std::string, int>> _locations;    // cached uniform locations, by name
};

// A buffer on the GPU, for vertices, indices, per-instance data or a uniform block.
class GpuBuffer
{
public:
    template <class T>
    void Write(const std::vector<T>& values, bool isForThisFrame = false)
    {
        Write(values.data(), values.size() * sizeof(T), isForThisFrame);
    }

    // Replaces the entire content. `isForThisFrame` tells the driver that the data will be replaced again in the next frame. If `bytes` is
    // nullptr, the memory is reserved but not filled. Sizes and offsets are in bytes.
    void Write(const void* bytes, size_t size, bool isForThisFrame);
    void WritePart(size_t offset, const void* bytes, size_t size) const;
    void Copy(const GpuBuffer& other, size_t from, size_t to, size_t size) const;    // copies part of another buffer into this one
    void BindAsUniformBlock() const;    // makes all shaders read their uniform block from this buffer

    uint32_t Name() const { return _name; }

private:
    GlHandle _name;
};

// The buffers from which a draw call reads its vertices, and the vertex format.
//
//     layout.SetAttributes(buffer, sizeof(Vertex),
//                          {{0, offsetof(Vertex, position), 3}, {1, offsetof(Vertex, colour), 4, Kind::Normalised}});
//     layout.SetIndices(indices);
//     layout.Draw(0, indices.size());
class VertexLayout
{
public:
    // One vertex attribute, which the shader declares as `layout(location = …) in`.
    struct Attribute
    {
        enum class Kind
        {
            Floats,
            Normalised,    // bytes that the shader reads as numbers from 0 to 1
            Integers,      // bytes that the shader reads as integers
            Direction      // a PackedDirection, which the shader reads as a vector
        };

        int location;
        size_t offset;    // bytes from the start of a vertex
        int count;        // number of components, 1 to 4
        Kind kind = Kind::Floats;
    };

    // Sets the buffer from which the shader reads these attributes. `stride` is the size of a vertex in bytes.
    void SetAttributes(const GpuBuffer& buffer, size_t stride, std::initializer_list<Attribute> attributes, bool isPerInstance = false);
    void SetIndices(const GpuBuffer& buffer, size_t size = sizeof(uint32_t));    // `size` is 4 bytes per index, or 2 for uint16_t

    void Draw(size_t firstIndex, size_t count, size_t instances = 1) const;    // draws triangles; `count` is the number of indices
    void DrawPoints(size_t count) const;                                       // draws one point for each vertex, without indices

private:
    void Bind();

    GlHandle _name;
    size_t _indexSize = sizeof(uint32_t);
};

// The number of draw calls and triangles since the last call to Take, for measurements.
struct DrawCount
{
    int calls = 0;
    int triangles = 0;

    static DrawCount Take();
};

// Draws one triangle that covers the whole target. The vertex shader in use must be `fullScreenVertexShader`. It passes the position to the
// fragment shader as `in vec2 at`, from 0 to 1 across the target.
void DrawFullScreen();
extern const std::string_view fullScreenVertexShader;
