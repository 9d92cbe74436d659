#pragma once

#include "engine/render/Frustum.h"
#include "engine/render/Graphics.h"
#include "engine/render/Model.h"
#include "engine/render/ModelShaders.h"
#include "engine/render/ScatteredModels.h"
#include "engine/render/SceneUniforms.h"
#include "engine/render/StaticTriangles.h"

// Renders all models in the world, for one camera at a time. Instances of the same model share a draw call.
class ModelRenderer
{
public:
    ModelRenderer();

    // Finds the models that the camera sees, and those whose shadows it might see, and uploads their data to the GPU. The functions below
    // then draw them. `hidden` is the part of the image that the UI will cover, 0 to 1 on each axis; models inside it aren't drawn.
    void Collect(const Camera& camera, const SceneUniforms& uniforms, const Rect& hidden = {}, LayerMask layers = {~0u});

    void Upload(const ModelData& data) { MeshOf(data, Lod::Far); }    // uploads a model in low detail ahead of time, to avoid a hitch later

    float Top() const { return _top; }    // returns how far up the image the models reach, 0 to 1; the rows above need no anti-aliasing

    // Returns whether the shadows of models that don't move have changed since the last call to DrawStaticShadows.
    bool AreStaticShadowsNew() const { return _areStaticShadowsNew; }

    // Draw into the shadow map. Static shadows are those of models that haven't moved for a while.
    void DrawStaticShadows();
    void DrawMovingShadows();

    // Sets the shadow map and the lamp map for the following draw calls. Pass nullptr if the scene has no shadows, or no lamps.
    void SetLight(const Texture* shadows, const Texture* lamps);

    // Pass true before drawing a reflection, and false afterwards. Otherwise, the reflected models would appear inside out, because
    // mirroring reverses the winding of their triangles.
    void SetMirrorImage(bool isMirrorImage) { _isMirrorImage = isMirrorImage; }

    // Sets the image that water reflects. With nullptr, water reflects only the sky. `imageSize` is the size in pixels of the image being
    // rendered, not of `mirror`.
    void SetMirror(const Texture* mirror, glm::ivec2 imageSize);
    void DrawSolid();
    void DrawTranslucent();    // draws translucent models, farthest first

    static void Register(Model* model);         // call this when a model is enabled; Collect then includes it
    static void Unregister(Model* model);       // call this when a model is disabled
    static const std::vector<Model*>& All();    // returns all enabled models

private:
    // What the shaders need to know about one instance of a model.
    struct Instance
    {
        std::array<Vector4, 3> matrix{Vector4(1, 0, 0, 0), {0, 1, 0, 0}, {0, 0, 1, 0}};    // the rows of its transform
        Vector4 tint{1};                                                                   // colour and alpha
        Vector4 parameters{0};                                                             // glow, dissolve, index of the first bone, sway
    };

    // What instances must have in common to share a draw call.
    struct Kind
    {
        const ModelData* data = nullptr;
        Lod detail = Lod::All;
        bool isMirrored = false;    // whether a negative scale mirrors the model, which reverses the winding of its triangles
        bool isDissolving = false;
        bool isWater = false;

        auto operator<=>(const Kind&) const = default;
    };

    // An instance that Collect has found, before it becomes part of a Batch.
    struct Copy
    {
        Kind kind;
        float distance;    // distance from the camera, in metres
        Instance instance;
    };

    // Instances that are drawn with a single draw call.
    struct Batch
    {
        Kind kind;
        size_t first, count;    // range in _instances
    };

    // A model's vertices and indices on the GPU.
    struct Mesh
    {
        GpuBuffer vertices, indices;
        int lastUse = 0;    // the value of _pass when it was last drawn
    };

    // The triangles of a model whose vertices are in StaticModels.
    struct Triangles
    {
        std::vector<uint16_t> indices;
        int lastUse = 0;    // the value of _pass when they were last drawn
    };

    // Data for each model at each level of detail.
    template <class T>
    using PerLod = std::unordered_map<const ModelData*, std::array<T, 4>>;

    // A part of a large model, with its bounding sphere.
    struct Part
    {
        Vector3 centre;
        float radius;
        std::vector<uint16_t> indices;
    };

    struct View;
    struct Visibility;

    void Begin();
    void Add(const Model& model, const View& view);
    void Add(const ScatteredModels& scattered, const View& view);
    static Visibility VisibilityOf(const Model& model, const View& view);
    bool IsStatic(const Model& model, const Visibility& visibility);
    void AddInstance(const Model& model, const Visibility& visibility);
    void UploadAll();
    float AddBones(const Model& model);
    void UploadBones();
    static void Sort(std::vector<Copy>& copies);
    void MakeBatches(const std::vector<Copy>& copies, std::vector<Batch>& batches);
    static Lod LodFor(const ModelData& data, float pixels);
    void AddStatic(StaticTriangles& triangles, const Model& model, Lod detail, const Frustum& frustum);
    const std::vector<Part>& PartsOf(const ModelData& data);
    bool UploadStatic(StaticTriangles& triangles);
    static void SetVertexAttributes(VertexLayout& layout, const GpuBuffer& vertices);
    void SetInstanceAttributes(VertexLayout& layout, size_t first) const;
    void Use(Shader& shader, bool isMirrored) const;
    void SetMirror(Shader& shader) const;
    void Draw(const std::vector<Batch>& batches, ModelShaders& shaders);
    Mesh& MeshOf(const ModelData& data, Lod detail);
    const std::vector<uint16_t>& TrianglesOf(const ModelData& data, Lod detail);
    template <class T>
    void ReleaseUnused(PerLod<T>& cache) const;

    PerLod<Mesh> _meshes;
    PerLod<Triangles> _triangles;
    int _pass = 0;    // number of calls to Collect: at least one per frame, more with several cameras or a reflection
    std::unordered_map<const ModelData*, std::vector<glm::mat4x3>> _restingBones;    // bone matrices of models that aren't animated
    std::unordered_map<const ModelData*, std::vector<Part>> _parts;                  // only for large models
    ModelShaders _plain{""}, _dissolving{"DISSOLVING"}, _water{"WATER"}, _shadow{"SHADOW"};
    VertexLayout _layout;    // for the current draw call
    GpuBuffer _instanceBuffer;
    std::vector<Instance> _instances;
    std::vector<Vector4> _bones;    // three for each bone: the rows of its matrix
    Texture _boneTexture;           // contains _bones
    std::vector<Vector4> _feet;     // xyz: position of a visible character; w: radius of the area around it without plants, in metres
    Texture _noShadows{{1, 1}, Texture::Format::Depth}, _noLamps;         // used if SetLight gets nullptr
    std::vector<Copy> _solidCopies, _translucentCopies, _shadowCopies;    // kept as members to reuse their memory
    std::vector<Batch> _solid, _translucent, _shadows;
    float _top = 0;
    bool _isMirrorImage = false;
    const Texture* _mirror = nullptr;
    glm::ivec2 _imageSize{1};    // size in pixels of the image being rendered

    StaticModels _static;
    StaticTriangles _staticSolid, _staticShadows;
    bool _areStaticShadowsNew = false;
};
