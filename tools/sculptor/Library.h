#pragma once

#include "engine/render/ModelData.h"
#include "tools/sculptor/Shape.h"
#include "tools/sculptor/Words.h"

// A group of shapes with a single colour. They blend into each other, but the edge between two surfaces stays sharp.
struct Surface
{
    std::string name;
    std::optional<Vector3> colour;
    float glow = 0;                   // how much light the surface emits, 0 to 1
    float cell = 0;                   // cell size of the sampling grid, in metres; 0 to derive it from the finest shape
    float detail = 1;                 // above 1, the surface gets more triangles; below 1, fewer
    float mottled = 0;                // strength of the lighter and darker patches; 0 for none
    std::optional<Vector3> ground;    // colour of the ground, if the lower edge blends into it; the surface is then lit like the ground
    std::string paints;               // name of a surface to paint; if set, this one has no mesh, and its shapes mark the painted area
    bool isFace = false;              // true for eyes and mouths, which don't hide or shade other surfaces and stay detailed at a distance
    DistanceField field;
};

// A bone, as defined in a .clay file.
struct Joint
{
    std::string name, parent;
    Vector3 place{0};         // position in model space
    Vector3 build{1};         // scale of this part of the body, along each axis; 1 for the skeleton's proportions
    bool isHidden = false;    // the shapes on this bone are invisible until a clip scales it up
    bool isFoot = false;      // touches the ground when the character walks; used to calculate the speed of walking clips
    float soft = 0;           // how far the bone lags behind its parent: 0.3 for an ear, 1 for a scarf, 0 for a stiff bone
    Vector3 tip{0};           // for a soft bone: position of its tip, in model space
};

// The complete definition of a model, including what it takes from other definitions with "like" and "put".
struct Body
{
    Line heading;            // line with the definition's name, for error messages
    std::string skeleton;    // name of the skeleton whose clips the model can play; empty for none
    std::vector<Joint> joints;
    std::vector<Surface> surfaces;
    std::vector<LightData> lights;
    std::vector<Line> clips;          // lines that define the model's own clips
    std::vector<Line> sharedClips;    // lines that define the skeleton's clips
    bool isCarried = false;           // held in a hand or worn on the head, so the ground doesn't shade the model
    float size = 1;                   // scale factor
    float crooked = 0;                // metres by which the model is distorted, so that no line is quite straight
    float detail = 1;                 // above 1, the model gets more triangles; below 1, fewer

    Surface& SurfaceOf(std::string_view name);     // adds the surface if it doesn't exist yet
    int FindJoint(std::string_view name) const;    // returns -1 if there is no such joint
};

// All definitions from the .clay files in the given folders and their subfolders.
class Library
{
public:
    explicit Library(const std::vector<std::filesystem::path>& folders);

    std::vector<std::string> Models() const;       // names of all models
    std::vector<std::string> Skeletons() const;    // names of all skeletons
    Body Read(const std::string& name);            // reads a model, a part or a skeleton

    // Returns all .clay files that were needed for the bodies read so far.
    const std::set<std::string>& FilesRead() const { return _filesRead; }

private:
    struct Definition
    {
        std::string kind;    // "model", "part" or "skeleton"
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
    std::set<std::string> _underWay;    // names of the definitions that are being read, to detect one that contains itself
};
