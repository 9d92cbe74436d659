#include "engine/ui/InterfaceRenderer.h"

#include "engine/base/MyDebug.h"
#include "engine/input/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/text/GlyphAtlas.h"

#include <epoxy/gl.h>

namespace
{
constexpr const char* vertexShader = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 inside;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 edgeColour;
layout(location = 4) in vec4 shape;
layout(location = 5) in vec4 more;
uniform mat4 toScreen;
uniform vec4 window;      // its middle and half its size
uniform vec2 softness;
out vec2 at;
out vec4 fading;
out vec4 paint;
flat out vec4 edgePaint;
flat out vec4 form;
flat out vec4 rest;
void main()
{
    at = inside;
    vec2 beyond = place.xy - window.xy;
    fading = vec4(window.zw - beyond, window.zw + beyond) / softness.xyxy;
    paint = vec4(colour.rgb * colour.a, colour.a);
    edgePaint = vec4(edgeColour.rgb * edgeColour.a, edgeColour.a);
    form = shape;
    rest = more;
    gl_Position = toScreen * vec4(place, 1.0);
}
)";

constexpr const char* fragmentStart = R"(#version 300 es
precision highp float;
in vec2 at;
in vec4 fading;    // at the edges of a soft window
in vec4 paint;
flat in vec4 edgePaint;
flat in vec4 form;
flat in vec4 rest;
uniform sampler2D picture;
out vec4 result;
float Shown()
{
    vec4 part = clamp(fading, 0.0, 1.0);
    return part.x * part.y * part.z * part.w;
}
)";

constexpr const char* spriteShader = "void main() { result = paint * texture(picture, at) * Shown(); }";

constexpr const char* glyphShader = "void main() { result = paint * (texture(picture, at).r * Shown()); }";

// A face, the edge below it and the shadow below both, in one pass.
constexpr const char* boxShader = R"(
float Distance(vec2 from, vec2 halfSize)
{
    vec2 beyond = abs(from) - halfSize + form.z;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - form.z;
}
void main()
{
    vec2 below = vec2(0.0, rest.x * 0.5);
    float whole = clamp(0.5 - Distance(at + below, form.xy + below) / form.w, 0.0, 1.0);
    float face = clamp(0.5 - Distance(at, form.xy) / form.w, 0.0, 1.0);
    vec4 seen = paint * face + edgePaint * max(whole - face, 0.0);
    if (rest.y > 0.0)
    {
        float depth = clamp(0.5 - Distance(at + below + vec2(0.0, rest.y * 0.5), form.xy + below) / (rest.y * 2.0), 0.0, 1.0);
        float shadow = depth * depth * (3.0 - 2.0 * depth) * rest.w;
        seen += vec4(0.094 * shadow, 0.094 * shadow, 0.227 * shadow, shadow) * (1.0 - seen.a);
    }
    result = seen * Shown();
}
)";

GLuint Compile(GLenum kind, const std::string& text)
{
    const GLuint shader = glCreateShader(kind);
    const char* start = text.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint isGood = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (!isGood)
    {
        std::array<char, 1000> message{};
        glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
        MyDebug::LogError(std::string("> InterfaceRenderer: ") + message.data());
    }
    return shader;
}

struct Program
{
    GLuint program = glCreateProgram();
    GLint toScreen = 0, window = 0, softness = 0;

    explicit Program(const char* fragmentShader)
    {
        glAttachShader(program, Compile(GL_VERTEX_SHADER, vertexShader));
        glAttachShader(program, Compile(GL_FRAGMENT_SHADER, std::string(fragmentStart) + fragmentShader));
        glLinkProgram(program);
        toScreen = glGetUniformLocation(program, "toScreen");
        window = glGetUniformLocation(program, "window");
        softness = glGetUniformLocation(program, "softness");
    }
};

struct Machine
{
    std::array<Program, 3> programs{Program(boxShader), Program(glyphShader), Program(spriteShader)};    // by kind
    GLuint vertices = 0, indices = 0, layout = 0, glyphs = 0;
    std::vector<GLuint> atlases;    // 0 for those that nothing has shown yet

    Machine()
    {
        glGenVertexArrays(1, &layout);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        const auto part = [](GLuint index, GLint size, GLenum type, bool isShare, size_t offset)
        {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, size, type, isShare, sizeof(Painter::Vertex), reinterpret_cast<const void*>(offset));
        };
        part(0, 3, GL_FLOAT, false, offsetof(Painter::Vertex, place));
        part(1, 2, GL_FLOAT, false, offsetof(Painter::Vertex, inside));
        part(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Painter::Vertex, colour));
        part(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Painter::Vertex, edgeColour));
        part(4, 4, GL_FLOAT, false, offsetof(Painter::Vertex, shape));
        part(5, 4, GL_FLOAT, false, offsetof(Painter::Vertex, more));

        glGenTextures(1, &glyphs);
        glBindTexture(GL_TEXTURE_2D, glyphs);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, GlyphAtlas::Width, GlyphAtlas::Height);
        Smooth(false);
    }

    static void Smooth(bool hasLevels)
    {
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, hasLevels ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }

    GLuint Atlas(int index)
    {
        atlases.resize(Atlases::Count());
        if (!atlases[index])
        {
            const AtlasData& atlas = Atlases::Get(index);
            glGenTextures(1, &atlases[index]);
            glBindTexture(GL_TEXTURE_2D, atlases[index]);
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, atlas.Width, atlas.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE, atlas.Pixels().data());
            glGenerateMipmap(GL_TEXTURE_2D);
            Smooth(true);
        }
        return atlases[index];
    }

    void BringGlyphs() const
    {
        const auto [from, to] = GlyphAtlas::TakeChangedRows();
        if (to <= from)
            return;
        glBindTexture(GL_TEXTURE_2D, glyphs);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, GlyphAtlas::Width, to - from, GL_RED, GL_UNSIGNED_BYTE,
                        GlyphAtlas::Pixels() + static_cast<size_t>(from) * GlyphAtlas::Width);
    }

    void BringQuads(const Painter& painter) const
    {
        const auto bring = [](GLenum target, const auto& all)
        { glBufferData(target, static_cast<GLsizeiptr>(all.size() * sizeof(all[0])), all.data(), GL_STREAM_DRAW); };
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        bring(GL_ARRAY_BUFFER, painter.Vertices());
        bring(GL_ELEMENT_ARRAY_BUFFER, painter.Indices());
    }
};

Machine& TheMachine()
{
    static Machine machine;
    return machine;
}

const bool isHooked = (Picture::DrawOver(&InterfaceRenderer::DrawInterface), true);
}

void InterfaceRenderer::DrawInterface()
{
    static Painter painter;
    static Canvas::Picture picture;
    GlyphAtlas::MakeRoom();
    Canvas::Collect(picture);
    painter.Begin();
    painter.Draw(picture, Canvas::PixelsPerUnit(), true);
    painter.End();

    const Vector2 half = Canvas::ScreenSize() / 2.0f;
    Matrix4 toScreen(1);
    toScreen[0][0] = 1 / half.x;
    toScreen[1][1] = 1 / half.y;
    toScreen[2][2] = 0;
    glDisable(GL_DEPTH_TEST);
    Draw(painter, picture, toScreen);
}

void InterfaceRenderer::Draw(const Painter& painter, const Canvas::Picture& picture, const Matrix4& toScreen)
{
    if (painter.Batches().empty())
        return;

    Machine& machine = TheMachine();
    machine.BringGlyphs();
    machine.BringQuads(painter);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);
    glDepthMask(false);
    for (const Painter::Batch& batch : painter.Batches())
    {
        const Program& program = machine.programs[static_cast<size_t>(batch.kind)];
        const Canvas::Window window =
            batch.window < 0 ? Canvas::Window{{-1e6f, -1e6f, 1e6f, 1e6f}, Vector2(0)} : picture.windows[batch.window];
        const Vector2 softness = glm::max(window.softness, Vector2(1e-2f)), middle = window.area.Centre(), half = window.area.Size() / 2.0f;
        glUseProgram(program.program);
        glUniformMatrix4fv(program.toScreen, 1, false, &toScreen[0][0]);
        glUniform4f(program.window, middle.x, middle.y, half.x, half.y);
        glUniform2f(program.softness, softness.x, softness.y);
        glBindTexture(GL_TEXTURE_2D, batch.atlas >= 0 ? machine.Atlas(batch.atlas) : machine.glyphs);
        glDrawElements(GL_TRIANGLES, batch.count, GL_UNSIGNED_INT, reinterpret_cast<const void*>(batch.first * sizeof(uint32_t)));
    }
    glDepthMask(true);
}
