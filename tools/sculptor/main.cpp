#include "engine/motion/Pose.h"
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
    WriteBinary(bytes, Sculpt(library.Read(name)));
    WriteFile(path, bytes);

    std::string files;
    for (const std::string& file : library.FilesRead())
        files += " " + std::filesystem::absolute(file).string();
    WriteFile(path + ".d", path + ":" + files + "\n");
}

void Show(Library& library, const std::vector<std::string>& names, const std::string& path)
{
    std::vector<std::future<ModelData>> models;
    for (const std::string& name : names)
        models.push_back(std::async(
            std::launch::async,
            [body = library.Read(name), name]
            {
                const auto start = std::chrono::steady_clock::now();
                ModelData model = Sculpt(body);
                const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
                const Vector3 size = model.Maximum - model.Minimum;
                std::array<char, 200> text;
                std::snprintf(text.data(), text.size(), "%-24s %6zu triangles, far %5zu, %5.2f x %.2f x %.2f, %.2f s\n", name.c_str(),
                              model.Indices.size() / 3, model.FarIndices.size() / 3, size.x, size.y, size.z, time.count());
                std::cout << text.data() << std::flush;
                return model;
            }));

    if (models.size() == 1)
    {
        ContactSheet sheet(4, 4, 420);
        const ModelData model = models[0].get();
        for (const float turn : {0.0f, 35.0f, 90.0f, 180.0f})
            sheet.Add(model, turn, Pose(model).Skin());
        sheet.Write(path);
        return;
    }
    const int columns = static_cast<int>(std::ceil(std::sqrt(static_cast<double>(models.size()) * 1.4)));
    ContactSheet sheet(columns, static_cast<int>(models.size()), std::clamp(1700 / columns, 160, 420));
    for (std::future<ModelData>& future : models)
    {
        const ModelData model = future.get();
        sheet.Add(model, 20, Pose(model).Skin());
    }
    sheet.Write(path);
}
}

// sculptor MODEL OUT.model            cooks what content/models tells of it
// sculptor --show MODEL... OUT.png    many models side by side, or one from all sides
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
