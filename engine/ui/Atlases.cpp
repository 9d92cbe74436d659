#include "engine/ui/Atlases.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
struct Shelf
{
    std::vector<std::unique_ptr<AtlasData>> atlases;
    std::unordered_map<std::string_view, Atlases::Found> sprites;

    Shelf()
    {
        for (const std::string& file : Content::List("sprites/"))
        {
            const std::optional<std::string> bytes = Content::Read(file);
            std::string_view rest = bytes ? *bytes : std::string_view();
            auto atlas = std::make_unique<AtlasData>();
            if (!file.ends_with(".atlas") || !ReadBinary(rest, *atlas))
            {
                MyDebug::LogError("> Atlases: cannot read " + file);
                continue;
            }
            for (const SpriteData& sprite : atlas->Sprites)
                sprites[sprite.Name] = {&sprite, static_cast<int>(atlases.size())};
            atlases.push_back(std::move(atlas));
        }
    }
};

const Shelf& TheShelf()
{
    static const Shelf shelf;
    return shelf;
}
}

Atlases::Found Atlases::Find(std::string_view sprite)
{
    const auto found = TheShelf().sprites.find(sprite);
    return found == TheShelf().sprites.end() ? Found() : found->second;
}

const AtlasData& Atlases::Get(int atlas)
{
    return *TheShelf().atlases[atlas];
}

int Atlases::Count()
{
    return static_cast<int>(TheShelf().atlases.size());
}

std::vector<std::string> Atlases::NamesWith(std::string_view prefix)
{
    std::vector<std::string> names;
    for (const auto& [name, found] : TheShelf().sprites)
        if (name.starts_with(prefix))
            names.emplace_back(name);
    std::ranges::sort(names);
    return names;
}
