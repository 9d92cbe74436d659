/*
 * Creates OpenGL ES 3.0 objects, fills them and draws with them, so a context must be current
 * first. A GlHandle owns each object, while most functions leave whatever they touched bound, so
 * later code has to bind what it needs again. Indexed draws go through SubmitFullBatch, which
 * hands work to the driver in portions if the CPU renders. The draw counter, the compiler flag,
 * the batch fences and the table of shared programs last as long as the process.
 */
#include "engine/render/Graphics.h"

#include "engine/base/MyDebug.h"

#include <epoxy/gl.h>

namespace
{
// Creates an OpenGL object with `create`, such as glGenTextures. The returned GlHandle deletes it with `destroy`.
template <auto& create, auto& destroy>
GlHandle Make()
{
    // `create` and `destroy` are references because libepoxy's functions are pointer variables,
    // which get their final value at run time. The lambda captures nothing, so it converts to the
    // plain function pointer that GlHandle stores.
    GLuint name = 0;
    create(1, &name);
    return {name, [](uint32_t old) { destroy(1, &old); }};
}

DrawCount drawn;
// Starts as true because nothing has been compiled yet. Link clears it, and ReleaseCompiler sets
// it again, so releasing twice in a row does nothing.
bool isCompilerReleased = true;

GlHandle MakeTexture()
{
    return Make<glGenTextures, glDeleteTextures>();
}

// What OpenGL's texture functions need to know about a Texture::Format.
struct PixelFormat
{
    GLenum internalFormat, format, type;
};

PixelFormat PixelFormatOf(Texture::Format format)
{
    switch (format)
    {
    case Texture::Format::Grey:
        return {GL_R8, GL_RED, GL_UNSIGNED_BYTE};
    case Texture::Format::Floats:
        return {GL_RGBA32F, GL_RGBA, GL_FLOAT};
    case Texture::Format::Depth:
        return {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT};
    case Texture::Format::ReadableDepth:
        return {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT};
    default:
        return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
    }
}

GlHandle Compile(GLenum stage, std::string_view text, std::string_view nameInErrors)
{
    GlHandle shader(glCreateShader(stage), [](uint32_t name) { glDeleteShader(name); });
    const std::string whole =
        "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n" + std::string(text);
    const char* start = whole.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled)
    {
        std::array<char, 1000> message{};
        glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
        MyDebug::LogError("> Shader: cannot compile " + std::string(nameInErrors) + ": " + message.data());
    }
    // The shader is returned even if it didn't compile. Linking then fails too, so the log gets a
    // second message.
    return shader;
}

GlHandle Link(std::string_view vertexText, std::string_view fragmentText, std::string_view fragmentName)
{
    GlHandle program(glCreateProgram(), [](uint32_t name) { glDeleteProgram(name); });
    isCompilerReleased = false;
    // Both stages are deleted when this function returns, because the linked program no longer
    // needs them.
    const GlHandle vertexStage = Compile(GL_VERTEX_SHADER, vertexText, "a vertex shader");
    const GlHandle fragmentStage = Compile(GL_FRAGMENT_SHADER, fragmentText, fragmentName);
    glAttachShader(program, vertexStage);
    glAttachShader(program, fragmentStage);
    glLinkProgram(program);
    GLint isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked)
    {
        std::array<char, 1000> message{};
        glGetProgramInfoLog(program, message.size(), nullptr, message.data());
        MyDebug::LogError(std::string("> Shader: cannot link a vertex shader and a fragment shader: ") + message.data());
    }
    for (const GlHandle* stage : {&vertexStage, &fragmentStage})
        glDetachShader(program, *stage);    // otherwise, the driver would keep the source text in memory
    return program;
}

// Returns how many vertices to submit at a time. With software rendering, one thread transforms all vertices, and the other threads wait
// until there are triangles to fill. With small batches, they can start earlier. A graphics card is faster if it gets the whole frame at
// once.
size_t BatchSize()
{
    // A batch has 21,000 indices. Being a multiple of 3, this never cuts a triangle in two. With a
    // graphics card, SIZE_MAX means that a batch is never full.
    constexpr size_t triangles = 7'000;
    return HasGraphicsCard() ? SIZE_MAX : triangles * 3;
}

// Counts the vertices of draw calls, and submits the calls to the driver once they fill a batch.
void SubmitFullBatch(size_t newVertices)
{
    // Adds up over several draw calls: after 9,000, 9,000 and 6,000 vertices, the third call
    // reaches 24,000 and submits all of them.
    static size_t waiting = 0;
    waiting += newVertices;
    if (waiting < BatchSize())
        return;
    waiting = 0;

    // A submitted batch takes up memory until it is drawn, so at most four may be waiting at a time.
    static std::array<GLsync, 4> batches{};
    static size_t next = 0;
    // The fences form a ring. The fifth batch finds the fence of the first in its slot, and waits
    // until that batch is drawn. In the first round the slots are still null, which glDeleteSync
    // ignores.
    GLsync& oldest = batches[next++ % batches.size()];
    if (oldest)
        glClientWaitSync(oldest, 0, GL_TIMEOUT_IGNORED);
    glDeleteSync(oldest);
    oldest = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    // Also submits the fence itself. Without this, the wait above, which passes no flush flag,
    // might never end.
    glFlush();
}
}

bool HasGraphicsCard()
{
    // Asked only once, so the first call needs a current context, and the answer holds for the
    // rest of the process.
    static const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    static const bool hasCard = renderer.find("llvmpipe") == renderer.npos && renderer.find("SwiftShader") == renderer.npos;
    return hasCard;
}

// --- Texture ---

Texture::Texture(glm::ivec2 size, Format format, int sampling, const void* pixels) : _name(MakeTexture()), _size(size), _format(format)
{
    const bool isSmooth = sampling & Linear, hasLevels = sampling & Mipmapped;
    glBindTexture(GL_TEXTURE_2D, _name);
    // This storage is immutable: size and number of levels are fixed, and Write can only replace
    // pixels. Four levels require a longer side of at least 8 pixels.
    glTexStorage2D(GL_TEXTURE_2D, hasLevels ? MipLevels : 1, PixelFormatOf(format).internalFormat, size.x, size.y);
    const GLint wrap = sampling & Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isSmooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasLevels ? GL_LINEAR_MIPMAP_LINEAR : isSmooth ? GL_LINEAR : GL_NEAREST);
    if (format == Format::Depth)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    // Fills level 0 only.
    if (pixels)
        Write({0, 0}, size, pixels);
}

void Texture::Bind(int unit) const
{
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    glBindTexture(GL_TEXTURE_2D, _name);
    // The constructor and Write bind their texture to the active unit. Going back to unit 0 keeps
    // them from replacing textures bound to other units, but unit 0 itself should be bound last.
    glActiveTexture(GL_TEXTURE0);
}

void Texture::Write(glm::ivec2 corner, glm::ivec2 size, const void* pixels, int level) const
{
    const PixelFormat pixelFormat = PixelFormatOf(_format);
    glBindTexture(GL_TEXTURE_2D, _name);
    // Rows follow each other without padding. By default, OpenGL expects each row to start at a
    // multiple of 4 bytes, so it would skip 3 bytes after each row of a grey texture 5 pixels
    // wide.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, level, corner.x, corner.y, size.x, size.y, pixelFormat.format, pixelFormat.type, pixels);
}

// --- RenderTarget ---

RenderTarget::RenderTarget(const Texture* colours, const Texture* depth)
    : _frame(Make<glGenFramebuffers, glDeleteFramebuffers>()), _size(colours ? colours->Size() : depth->Size())
{
    // At least one texture is needed, as the size is taken from it. The caller still owns both;
    // `_colours` and `_depth` stay empty here.
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    if (colours)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colours->Name(), 0);
    if (depth)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth->Name(), 0);
}

RenderTarget::RenderTarget(glm::ivec2 size, int samples) : _frame(Make<glGenFramebuffers, glDeleteFramebuffers>()), _size(size)
{
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    const auto attach = [&](GlHandle& renderbuffer, GLenum format, GLenum attachment)
    {
        renderbuffer = Make<glGenRenderbuffers, glDeleteRenderbuffers>();
        glBindRenderbuffer(GL_RENDERBUFFER, renderbuffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, renderbuffer);
    };
    // Resolving multisampled pixels requires equal formats on both sides. These two match
    // Format::Colours and Format::ReadableDepth, so changing one means changing the other.
    attach(_colours, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(_depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
}

void RenderTarget::Bind() const
{
    // A target for the window has an empty handle, which converts to 0, the number of the default
    // framebuffer.
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glViewport(0, 0, _size.x, _size.y);
}

bool RenderTarget::CopyTo(const RenderTarget& target, bool hasDepth) const
{
    glGetError();    // clears any earlier error, which would look like a failed copy
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target._frame);
    // Source and destination rectangles are equal, as resolving multisampled pixels demands.
    // Afterwards `target` remains bound for drawing, but the viewport is unchanged, so call Bind
    // before drawing into it.
    glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, _size.x, _size.y, GL_COLOR_BUFFER_BIT | (hasDepth ? GL_DEPTH_BUFFER_BIT : 0),
                      GL_NEAREST);
    return glGetError() == GL_NO_ERROR;
}

Image RenderTarget::Read() const
{
    Image image(_size);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // The first row written is the bottom one. OpenGL refuses to read multisampled targets, so
    // copy those to a plain one first.
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    return image;
}

// --- Shader ---

// Shaders with the same text share a program, because compiling one takes a while and, with software rendering, each takes up a megabyte of
// memory. They therefore share the values of uniforms, too: if one of these shaders calls Set, the value changes for all.
Shader::Shader(std::string_view vertexText, std::string_view fragmentText, std::string_view fragmentName)
{
    // Holds weak pointers, so a program is deleted along with the last Shader that uses it. The
    // entry stays, and the program is compiled anew when the same text comes back.
    static std::map<std::string, std::weak_ptr<const GlHandle>> programs;
    std::weak_ptr<const GlHandle>& known = programs[std::string(vertexText).append(fragmentText)];
    _program = known.lock();
    if (!_program)
        known = _program = std::make_shared<const GlHandle>(Link(vertexText, fragmentText, fragmentName));
}

void Shader::ReleaseCompiler()
{
    if (!std::exchange(isCompilerReleased, true))
        glReleaseShaderCompiler();
}

void Shader::Use() const
{
    glUseProgram(Name());
}

int Shader::Find(const char* uniform)
{
    const auto known = std::ranges::find(_locations, uniform, &std::pair<std::string, int>::first);
    if (known != _locations.end())
        return known->second;
    // Stores -1 as well, so the driver is asked just once about a uniform that the shader lacks.
    // OpenGL ignores values set at location -1.
    return _locations.emplace_back(uniform, glGetUniformLocation(Name(), uniform)).second;
}

void Shader::Set(const char* uniform, int value)
{
    glUniform1i(Find(uniform), value);
}

void Shader::Set(const char* uniform, float value)
{
    glUniform1f(Find(uniform), value);
}

void Shader::Set(const char* uniform, Vector2 value)
{
    glUniform2f(Find(uniform), value.x, value.y);
}

void Shader::Set(const char* uniform, Vector3 value)
{
    glUniform3f(Find(uniform), value.x, value.y, value.z);
}

void Shader::Set(const char* uniform, std::span<const Vector4> values)
{
    // `values` must not be empty, because its first element is accessed. For an array uniform, the
    // plain name gives the location of element 0, and the rest follow.
    glUniform4fv(Find(uniform), static_cast<GLsizei>(values.size()), &values[0].x);
}

void Shader::Set(const char* uniform, const Matrix4& value)
{
    // No transposition is needed: GLM stores matrices by column, as OpenGL expects.
    glUniformMatrix4fv(Find(uniform), 1, false, &value[0][0]);
}

// --- GpuBuffer, VertexLayout ---

void GpuBuffer::Write(const void* bytes, size_t size, bool isForThisFrame)
{
    // The name is created on the first call and then kept, so layouts that refer to this buffer
    // remain valid when its content is replaced.
    if (!_name)
        _name = Make<glGenBuffers, glDeleteBuffers>();
    glBindBuffer(GL_COPY_WRITE_BUFFER, _name);    // binding it as GL_ELEMENT_ARRAY_BUFFER would change the current VertexLayout
    glBufferData(GL_COPY_WRITE_BUFFER, static_cast<GLsizeiptr>(size), bytes, isForThisFrame ? GL_STREAM_DRAW : GL_STATIC_DRAW);
}

void GpuBuffer::WritePart(size_t offset, const void* bytes, size_t size) const
{
    // The part must lie within the size given to the last Write, since this can't enlarge the
    // buffer.
    glBindBuffer(GL_COPY_WRITE_BUFFER, _name);
    glBufferSubData(GL_COPY_WRITE_BUFFER, static_cast<GLintptr>(offset), static_cast<GLsizeiptr>(size), bytes);
}

void GpuBuffer::Copy(const GpuBuffer& other, size_t from, size_t to, size_t size) const
{
    glBindBuffer(GL_COPY_READ_BUFFER, other._name);
    glBindBuffer(GL_COPY_WRITE_BUFFER, _name);
    // If both buffers are the same, the two ranges must not overlap.
    glCopyBufferSubData(GL_COPY_READ_BUFFER, GL_COPY_WRITE_BUFFER, static_cast<GLintptr>(from), static_cast<GLintptr>(to),
                        static_cast<GLsizeiptr>(size));
}

void GpuBuffer::BindAsUniformBlock() const
{
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _name);    // shaders read their uniform block from binding 0 by default
}

void VertexLayout::Bind()
{
    if (!_name)
        _name = Make<glGenVertexArrays, glDeleteVertexArrays>();
    glBindVertexArray(_name);
}

void VertexLayout::SetAttributes(const GpuBuffer& buffer, size_t stride, std::initializer_list<Attribute> attributes, bool isPerInstance)
{
    Bind();
    // Each attribute remembers the buffer bound at this moment. A layout can therefore combine
    // several buffers through several calls, such as one for vertices and one for instances.
    glBindBuffer(GL_ARRAY_BUFFER, buffer.Name());
    for (const Attribute& attribute : attributes)
    {
        const auto* offset = reinterpret_cast<const void*>(attribute.offset);
        const auto location = static_cast<GLuint>(attribute.location);
        glEnableVertexAttribArray(location);
        // Integers need their own function, as the others convert to floats. A Direction is always
        // 4 components packed into 32 bits, so its `count` is ignored; normalisation turns the
        // 10-bit value 511 into 1.
        if (attribute.kind == Attribute::Kind::Integers)
            glVertexAttribIPointer(location, attribute.count, GL_UNSIGNED_BYTE, static_cast<GLsizei>(stride), offset);
        else if (attribute.kind == Attribute::Kind::Direction)
            glVertexAttribPointer(location, 4, GL_INT_2_10_10_10_REV, true, static_cast<GLsizei>(stride), offset);
        else
            glVertexAttribPointer(location, attribute.count, attribute.kind == Attribute::Kind::Floats ? GL_FLOAT : GL_UNSIGNED_BYTE,
                                  attribute.kind == Attribute::Kind::Normalised, static_cast<GLsizei>(stride), offset);
        glVertexAttribDivisor(location, isPerInstance ? 1 : 0);
    }
}

void VertexLayout::SetIndices(const GpuBuffer& buffer, size_t size)
{
    // The index buffer binding is part of the vertex array, so the array must be bound first.
    Bind();
    _indexSize = size;
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer.Name());
}

DrawCount DrawCount::Take()
{
    return std::exchange(drawn, {});
}

void VertexLayout::DrawPoints(size_t count) const
{
    glBindVertexArray(_name);
    glDrawArrays(GL_POINTS, 0, static_cast<GLsizei>(count));
    ++drawn.calls;
}

void VertexLayout::Draw(size_t firstIndex, size_t count, size_t instances) const
{
    glBindVertexArray(_name);
    const GLenum indexType = _indexSize == sizeof(uint16_t) ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT;
    // With software rendering, 48,000 indices become calls of 21,000, 21,000 and 6,000. The first
    // two are submitted at once, and the last waits for later draws. Instanced draws are never
    // split.
    const size_t end = firstIndex + count, most = instances > 1 ? count : std::min(count, BatchSize());
    for (size_t first = firstIndex; first < end; first += most)
    {
        const size_t part = std::min(most, end - first);
        const auto* start = reinterpret_cast<const void*>(first * _indexSize);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part), indexType, start, static_cast<GLsizei>(instances));
        SubmitFullBatch(part * instances);
    }
    // Counts a split draw as one call.
    ++drawn.calls;
    drawn.triangles += static_cast<int>(count / 3 * instances);
}

// Vertices 0, 1 and 2 get `at` = (0, 0), (2, 0) and (0, 2), hence the corners (-1, -1), (3, -1)
// and (-1, 3). Clipping leaves exactly the target, where `at` runs from 0 to 1.
const std::string_view fullScreenVertexShader = R"(
out vec2 at;
void main()
{
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
)";

void DrawFullScreen()
{
    // The vertex shader computes everything from gl_VertexID, so no layout is needed. These draws
    // don't appear in DrawCount.
    glBindVertexArray(0);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}
