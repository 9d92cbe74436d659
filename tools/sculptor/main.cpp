#include "engine/motion/Pose.h"
#include "tools/sculptor/Clips.h"
#include "tools/sculptor/Sculpt.h"
#include "tools/sculptor/Show.h"

#include <fstream>
#include <future>
#include <iostream>

namespace
{
void WriteFile(const std::string& path, const std::string& bytes)
{
    if (!(std::ofstream(path, std::ios::binary) << bytes))
        throw std::runtime_error("cannot write " + path);
}

void Cook(Library& library, const std::string& name, const std::string& path)
{
    std::string bytes;
    const Body body = library.Read(name);
    if (path.ends_with(".clips"))
        WriteBinary(bytes, SkeletonData{MakeClips(body)});
    else
        WriteBinary(bytes, Sculpt(body));
    WriteFile(path, bytes);

    std::string files;
    for (const std::string& file : library.FilesRead())
        files += " " + std::filesystem::absolute(file).string();
    WriteFile(path + ".d", path + ":" + files + "\n");
}

struct Shown
{
    std::string name;
    ModelData model;
    std::vector<ClipData> clips;    // its own and its skeleton's

    const ClipData* Clip(std::string_view clip) const
    {
        const auto found = std::ranges::find(clips, clip, &ClipData::Name);
        return found == clips.end() ? nullptr : &*found;
    }

    // Its bones at a moment of a clip, with the face that goes with it.
    std::vector<glm::mat4x3> Skin(std::string_view clip, float time) const
    {
        Pose pose(model);
        const ClipData* playing = Clip(clip);
        if (playing)
            pose.Set(*playing, time);
        if (const ClipData* face = Clip("Face" + (playing && !playing->Face.empty() ? playing->Face : "Default")))
            pose.Cover(*face, 0);
        return pose.Skin();
    }
};

Shown MakeShown(const std::string& name, const Body& body, const Body& skeleton)
{
    const auto start = std::chrono::steady_clock::now();
    Shown shown{name, Sculpt(body), {}};
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    shown.clips = shown.model.Clips;
    std::ranges::move(MakeClips(skeleton), std::back_inserter(shown.clips));

    const Vector3 size = shown.model.Maximum - shown.model.Minimum;
    std::array<char, 200> text;
    std::snprintf(text.data(), text.size(), "%-24s %6zu triangles, far %5zu, %5.2f x %.2f x %.2f, %.2f s\n", name.c_str(),
                  shown.model.Indices.size() / 3, shown.model.FarIndices.size() / 3, size.x, size.y, size.z, time.count());
    std::cout << text.data() << std::flush;
    return shown;
}

void Show(Library& library, const std::vector<std::string>& words, const std::string& path)
{
    std::vector<std::string> names, clips;
    for (const std::string& word : words)
    {
        const size_t colon = std::min(word.find(':'), word.size());
        names.push_back(word.substr(0, colon));
        clips.push_back(word.substr(std::min(colon + 1, word.size())));
    }

    std::vector<std::future<Shown>> models;
    for (const std::string& name : names)
    {
        const Body body = library.Read(name);
        const Body skeleton = body.skeleton.empty() ? Body() : library.Read(body.skeleton);
        models.push_back(std::async(std::launch::async, MakeShown, name, body, skeleton));
    }

    const bool isMoving = std::ranges::any_of(clips, [](const std::string& clip) { return !clip.empty(); });
    if (isMoving || models.size() == 1)
    {
        // One row each: from all sides, or through its clip.
        const int columns = isMoving ? 8 : 4;
        ContactSheet sheet(columns, columns * static_cast<int>(models.size()), isMoving ? 210 : 420);
        for (size_t index = 0; index < models.size(); ++index)
        {
            const Shown shown = models[index].get();
            const ClipData* clip = shown.Clip(clips[index]);
            const float length = clip ? clip->Length : 0;
            for (int column = 0; column < columns; ++column)
                sheet.Add(shown.model, clip ? 25 : std::array{0.0f, 35.0f, 90.0f, 180.0f}[column % 4],
                          shown.Skin(clips[index], length * static_cast<float>(column) / static_cast<float>(columns)));
        }
        sheet.Write(path);
        return;
    }
    const int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<double>(models.size()) * 1.4)));
    ContactSheet sheet(columns, static_cast<int>(models.size()), std::clamp(1700 / columns, 160, 420));
    for (std::future<Shown>& future : models)
    {
        const Shown shown = future.get();
        sheet.Add(shown.model, 20, shown.Skin("", 0));
    }
    sheet.Write(path);
}
}

// sculptor MODEL OUT.model                  cooks what content/models tells of it
// sculptor SKELETON OUT.clips               cooks its motions
// sculptor --show MODEL... OUT.png          many models side by side, or one from all sides
// sculptor --show MODEL:CLIP... OUT.png     each in a row, at eight moments of its clip
int main(int count, char** arguments)
try
{
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 2)
        throw std::runtime_error("usage: sculptor MODEL OUT.model | sculptor --show MODEL... OUT.png");

    Library library({"content/models", "content/motions"});
    if (words[0] == "--show")
        Show(library, {words.begin() + 1, words.end() - 1}, words.back());
    else
        Cook(library, words[0], words[1]);
    return 0;
}
catch (const std::exception& error)
{
    std::cerr << "error: " << error.what() << '\n';
    return 1;
}
