#pragma once

#include "engine/render/ModelData.h"
#include "tools/sculptor/Shape.h"
#include "tools/sculptor/Words.h"

// The skin of a model in one colour. What lies in one surface melts together; between two of them the edge stays sharp.
struct Surface
{
    std::string name;
    std::optional<Vector3> colour;
    float glow = 0;
    float cell = 0;    // how finely it is netted; 0: as its shapes need
    float detail = 1;
    float mottled = 0;                // how much lighter and darker it is here and there
    std::optional<Vector3> ground;    // whose colour it grows out of, and whose light it takes
    std::string paints;               // it has no body, but colours that surface where its shapes are
    bool isFace = false;              // hides nothing and is never hidden
    DistanceField field;
};

// A bone as a list tells it.
struct Joint
{
    std::string name, parent;
    Vector3 place{0};    // in the model
    Vector3 build{1};
    bool isHidden = false;
    bool isFoot = false;
    float soft = 0;    // how much it trails behind: an ear .3, a scarf 1
    Vector3 tip{0};    // where it ends, for a soft one
};

// What a list says of one model, all that it builds on included.
struct Body
{
    std::string skeleton;
    std::vector<Joint> joints;
    std::vector<Surface> surfaces;
    std::vector<LightData> lights;
    std::vector<Line> clips;          // its own
    std::vector<Line> sharedClips;    // of its skeleton
    bool isCarried = false;           // in a hand or on a head, not standing on the ground
    float size = 1;
    float crooked = 0;
    float detail = 1;

    Surface& SurfaceOf(std::string_view name);    // a new one when there is none yet
    int FindJoint(std::string_view name) const;
};

// All lists below a folder, and the models that they tell.
class Library
{
public:
    explicit Library(const std::vector<std::filesystem::path>& folders);

    std::vector<std::string> Models() const;
    std::vector<std::string> Skeletons() const;
    Body Read(const std::string& name);

    const std::set<std::string>& FilesRead() const { return _filesRead; }    // what the bodies read so far are made from

private:
    struct Definition
    {
        std::string kind;
        std::vector<Line> lines;
    };

    struct Colour
    {
        Vector3 value;
        std::string file;
    };

    class Reader;

    std::map<std::string, Definition> _definitions;
    std::map<std::string, Colour> _colours;
    std::set<std::string> _filesRead;
};
