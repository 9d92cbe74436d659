#include "engine/motion/Pose.h"
#include "engine/storage/File.h"
#include "tools/sculptor/Clips.h"
#include "tools/sculptor/ContactSheet.h"
#include "tools/sculptor/Sculpt.h"

#include <future>
#include <iostream>
#include <sstream>

namespace
{
// Writes a .model or .clips file, and a .d file that lists its sources for the build. The paths in the .d file are relative to the build
// folder, because absolute paths may contain characters that a .d file doesn't allow.
void Cook(Library& library, const std::string& name, const std::filesystem::path& build, const std::string& file)
{
    std::string bytes;
    const Body body = library.Read(name);
    if (file.ends_with(".clips"))
        WriteBinary(bytes, SkeletonData{MakeClips(body)});
    else
        WriteBinary(bytes, Sculpt(body));
    WriteFile(build / file, bytes);

    std::string sources = file + ":";
    for (const std::string& source : library.FilesRead())
        sources += " " + std::filesystem::relative(source, build).string();
    WriteFile(build / (file + ".d"), sources + "\n");
}

// A model to show, with the clothes that it wears and the items that it holds.
struct Shown
{
    ModelData model;
    std::vector<ModelData> worn;
    std::vector<std::pair<std::string, ModelData>> held;    // items, each with the name of the bone that holds it
    std::vector<ClipData> clips;                            // the model's own clips, then those of its skeleton

    const ClipData* Clip(std::string_view clip) const
    {
        const auto found = std::ranges::find(clips, clip, &ClipData::Name);
        return found == clips.end() ? nullptr : &*found;
    }

    // Returns the model and its items as a single mesh, in the pose that they have `time` seconds into a clip.
    ModelData At(std::string_view clip, float time) const
    {
        Pose pose(model);
        const ClipData* playing = Clip(clip);
        if (playing)
            pose.Set(*playing, time);
        if (const ClipData* face = Clip("Face" + (playing && !playing->Face.empty() ? playing->Face : "Default")))
            pose.Cover(*face, 0);

        ModelData all{.Minimum = model.Minimum, .Maximum = model.Maximum};
        Append(all, model, pose.Skin());
        for (const ModelData& piece : worn)
            Append(all, piece, pose.SkinOf(piece));
        for (const auto& [point, piece] : held)
        {
            const int bone = pose.Find(point);
            glm::mat4x3 place = pose.BoneMatrices()[bone];
            for (int axis = 0; axis < 3; ++axis)
                place[axis] *= model.Bones[bone].Build[axis];
            Append(all, piece, {place});
        }
        return all;
    }

    // Adds `piece`, the mesh of the model or of an item, to `all`. `skin` holds the transform of each bone; if it is empty, the mesh isn't
    // transformed.
    static void Append(ModelData& all, const ModelData& piece, const std::vector<glm::mat4x3>& skin)
    {
        const size_t first = all.Vertices.size();
        for (VertexData vertex : piece.Vertices)
        {
            glm::mat4x3 sum(0);
            for (int index = 0; index < 2 && !skin.empty(); ++index)
                sum += skin[vertex.Bones[index]] * (static_cast<float>(vertex.Weights[index]) / 255);
            if (!skin.empty())
            {
                vertex.Position = sum * Vector4(vertex.Position, 1);
                vertex.Normal = glm::normalize(glm::mat3(sum) * Vector3(vertex.Normal) + Vector3(1e-6f));
            }
            all.Vertices.push_back(vertex);
        }
        for (const uint16_t index : piece.Indices)
            all.Indices.push_back(static_cast<uint16_t>(first + index));
    }
};

std::vector<std::string> Split(const std::string& text, char mark)
{
    std::vector<std::string> parts;
    std::istringstream in(text);
    for (std::string part; std::getline(in, part, mark);)
        parts.push_back(part);
    return parts;
}

// Returns the name of the bone to which an item is attached.
std::string BoneOf(const std::string& piece)
{
    if (piece.ends_with("_lh"))
        return "eventpoint_01";
    const bool isOnNeck = piece.starts_with("bowtie"), isOnChest = piece.starts_with("wings") || piece.starts_with("satchel");
    const bool isOnNose = piece.starts_with("roundglasses") || piece.starts_with("goggles");
    return isOnNeck ? "Point_neck" : isOnChest ? "Point_chest" : isOnNose ? "Point_glasses" : "Point_head";
}

// Builds a model from bodies[0] and its items from the other bodies, and prints the model's dimensions and number of triangles. `name`
// contains all their names: "HumanCat1+wateringcan_01_lh".
Shown MakeShown(const std::string& name, const std::vector<Body>& bodies, const Body& skeleton)
{
    const auto start = std::chrono::steady_clock::now();
    Shown shown{.model = Sculpt(bodies[0])};
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    const std::vector<std::string> pieces = Split(name, '+');
    for (size_t index = 1; index < bodies.size(); ++index)
        if (bodies[index].skeleton.empty())
            shown.held.emplace_back(BoneOf(pieces[index]), Sculpt(bodies[index]));
        else
            shown.worn.push_back(Sculpt(bodies[index]));
    shown.clips = shown.model.Clips;
    std::ranges::move(MakeClips(skeleton), std::back_inserter(shown.clips));

    const Vector3 size = shown.model.Maximum - shown.model.Minimum;
    std::array<char, 200> text;
    std::snprintf(text.data(), text.size(), "%-24s %6zu triangles, far %5zu, %5.2f x %.2f x %.2f, %.2f s\n", name.c_str(),
                  shown.model.Indices.size() / 3, shown.model.FarIndices.size() / 3, size.x, size.y, size.z, time.count());
    std::cout << text.data() << std::flush;
    return shown;
}

// Writes an image of several models, each given as MODEL, MODEL+ITEM or MODEL:CLIP. `from` rotates the models, and `pitch` raises the
// camera, both in degrees.
void Show(Library& library, const std::vector<std::string>& words, float from, float pitch, const std::string& path)
{
    std::vector<std::string> clips;
    std::vector<std::future<Shown>> models;
    for (const std::string& word : words)
    {
        const std::vector<std::string> parts = Split(word, ':');
        clips.push_back(parts.size() > 1 ? parts[1] : "");
        std::vector<Body> bodies;
        for (const std::string& name : Split(parts[0], '+'))
            bodies.push_back(library.Read(name));
        const Body skeleton = bodies[0].skeleton.empty() ? Body() : library.Read(bodies[0].skeleton);
        models.push_back(std::async(std::launch::async, MakeShown, parts[0], bodies, skeleton));
    }

    const bool isMoving = std::ranges::any_of(clips, [](const std::string& clip) { return !clip.empty(); });
    const int count = static_cast<int>(models.size());
    const int columns = isMoving || count == 1 ? 4 : static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count) * 1.4f)));
    const bool isMap = pitch > 45;
    const int views = isMap || (!isMoving && count > 1) ? 1 : isMoving ? 8 : 4;    // views per model
    ContactSheet sheet(isMap ? 1 : columns, views * count, isMap ? 1200 : std::clamp(1700 / columns, 160, 420));
    for (int index = 0; index < count; ++index)
    {
        const Shown shown = models[index].get();
        const ClipData* clip = shown.Clip(clips[index]);
        for (int view = 0; view < views; ++view)
        {
            const float turn = isMap ? 0 : views == 1 ? 20 : isMoving ? 25 : std::array{0.0f, 35.0f, 90.0f, 180.0f}[view];
            const float share = static_cast<float>(view) / static_cast<float>(views);
            sheet.Add(shown.At(clips[index], clip ? clip->Length * share : 0), from + turn, pitch, isMoving ? 1.25f : 1);
        }
    }
    sheet.Write(path);
}
}

// sculptor MODEL FOLDER OUT.model           builds a model from content/models and writes it to FOLDER/OUT.model
// sculptor SKELETON FOLDER OUT.clips        builds the animation clips of a skeleton
// sculptor --show MODEL... OUT.png          draws several models side by side, or a single model from four sides
// sculptor --behind MODEL... OUT.png        draws the models from behind, which is how players see the areas
// sculptor --above MODEL... OUT.png         draws the models from above, like a map
// sculptor --show MODEL:CLIP... OUT.png     draws each model at eight moments of a clip; MODEL+ITEM:CLIP adds something to hold or wear
int main(int count, char** arguments)
try
{
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 3)
        throw std::runtime_error("usage: sculptor MODEL FOLDER OUT.model | sculptor --show MODEL... OUT.png");

    Library library({"content/models", "content/motions"});
    const std::vector<std::string> names(words.begin() + 1, words.end() - 1);
    if (words[0] == "--show")
        Show(library, names, 0, 12, words.back());
    else if (words[0] == "--behind")
        Show(library, names, 160, 12, words.back());
    else if (words[0] == "--above")
        Show(library, names, 180, 88, words.back());
    else
        Cook(library, words[0], words[1], words[2]);
    return 0;
}
catch (const std::exception& error)
{
    std::cerr << "error: " << error.what() << '\n';
    return 1;
}
