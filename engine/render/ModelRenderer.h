#pragma once

#include "engine/render/Frustum.h"
#include "engine/render/Graphics.h"
#include "engine/render/Model.h"
#include "engine/render/ModelShaders.h"
#include "engine/render/ScatteredModels.h"
#include "engine/render/SceneUniforms.h"
#include "engine/render/StaticTriangles.h"

// Draws the models of the world: copies of one model go together in one call.
class ModelRenderer
{
public:
    ModelRenderer();

    // Decides what the camera sees and what throws shadows there, and brings it to the machine. A part of the picture, 0 to 1, is not
    // looked at.
    void Collect(const Camera& camera, const SceneUniforms& uniforms, const Rect& hidden = {}, LayerMask layers = {~0u});

    void Upload(const ModelData& data) { MeshOf(data, Lod::Far); }    // to the machine, for later

    float Top() const { return _top; }    // how high up the picture they reach, 0 to 1

    bool AreStaticShadowsNew() const { return _areStaticShadowsNew; }    // since they were drawn

    void DrawStaticShadows();
    void DrawMovingShadows();
    void SetLight(const Texture* shadows, const Texture* lamps);    // for what is drawn next; without them all is lit by the moon alone

    void SetMirrorImage(bool isMirrorImage) { _isMirrorImage = isMirrorImage; }    // what is drawn is seen in a mirror

    void SetMirror(const Texture* mirror, glm::ivec2 pictureSize);    // what water shows; nothing but the sky without one
    void DrawSolid();
    void DrawTranslucent();    // the farthest first

    static void Join(Model* model);
    static void Leave(Model* model);
    static const std::vector<Model*>& All();

private:
    // What one copy of a model has for itself.
    struct Instance
    {
        std::array<Vector4, 3> place{Vector4(1, 0, 0, 0), {0, 1, 0, 0}, {0, 0, 1, 0}};    // the rows of its matrix
        Vector4 tint{1};                                                                  // and alpha
        Vector4 look{0};                                                                  // glow, dissolve, its first bone, sway
    };

    // Copies that are drawn alike.
    struct Kind
    {
        const ModelData* data = nullptr;
        Lod detail = Lod::All;
        bool isMirrored = false;    // its triangles turn the other way
        bool isDissolving = false;
        bool isWater = false;

        auto operator<=>(const Kind&) const = default;
    };

    struct Seen
    {
        Kind kind;
        float distance;
        Instance instance;
    };

    struct Batch
    {
        Kind kind;
        size_t first, count;    // copies
    };

    // A model in the machine's memory.
    struct Mesh
    {
        GpuBuffer vertices, indices;
        int drawn = 0;    // in which frame, the last time
    };

    // One whose corners are among the still models'.
    struct Triangles
    {
        std::vector<uint16_t> corners;
        int drawn = 0;
    };

    template <class T>
    using Forms = std::unordered_map<const ModelData*, std::array<T, 4>>;    // one for each Lod

    // A piece of a wide model.
    struct Part
    {
        Vector3 middle;
        float radius;
        std::vector<uint16_t> corners;    // of triangles
    };

    struct View;
    struct Sight;

    void Begin();
    void Add(const Model& model, const View& view);
    void Add(const ScatteredModels& scattered, const View& view);
    static Sight SightOf(const Model& model, const View& view);
    bool IsStatic(const Model& model, const Sight& sight);
    void AddInstance(const Model& model, const Sight& sight);
    void UploadAll();
    float AddBones(const Model& model);
    void UploadBones();
    static void Sort(std::vector<Seen>& seen);
    void PutTogether(const std::vector<Seen>& seen, std::vector<Batch>& batches);
    static Lod LodFor(const ModelData& data, float pixels);
    void AddStatic(StaticTriangles& triangles, const Model& model, Lod detail, const Frustum& frustum);
    const std::vector<Part>& PartsOf(const ModelData& data);
    bool UploadStatic(StaticTriangles& triangles);
    static void ReadCorners(VertexLayout& layout, const GpuBuffer& corners);
    void SetInstanceAttributes(VertexLayout& layout, size_t first) const;
    void Use(Shader& shader, bool isMirrored) const;
    void SetMirror(Shader& shader) const;
    void Draw(const std::vector<Batch>& batches, ModelShaders& shaders);
    Mesh& MeshOf(const ModelData& data, Lod detail);
    const std::vector<uint16_t>& TrianglesOf(const ModelData& data, Lod detail);
    template <class T>
    void ReleaseUnused(Forms<T>& forms) const;

    Forms<Mesh> _meshes;
    Forms<Triangles> _triangles;
    int _frame = 0;
    std::unordered_map<const ModelData*, std::vector<glm::mat4x3>> _resting;    // bones that nothing moves
    std::unordered_map<const ModelData*, std::vector<Part>> _parts;
    ModelShaders _plain{""}, _dissolving{"DISSOLVING"}, _water{"WATER"}, _shadow{"SHADOW"};
    VertexLayout _layout;    // of what is drawn now
    GpuBuffer _instanceBuffer;
    std::vector<Instance> _instances;
    std::vector<Vector4> _bones;    // three for each, the rows of its matrix
    Texture _boneTexture;
    std::vector<Vector4> _feet;    // where somebody stands, and how widely: what is sown there bows
    Texture _noShadows{{1, 1}, Texture::Format::Depth}, _noLamps;
    std::vector<Seen> _solidSeen, _translucentSeen, _shadowSeen;    // kept for their memory
    std::vector<Batch> _solid, _translucent, _shadows;
    float _top = 0;
    bool _isMirrorImage = false;
    const Texture* _mirror = nullptr;
    glm::ivec2 _mirrorSize{1};

    StaticModels _static;
    StaticTriangles _staticSolid, _staticShadows;
    bool _areStaticShadowsNew = false;
};
