#include "engine/picture/Sprites.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
struct Shelf
{
    std::vector<std::vector<SpriteData>> folders;
    std::unordered_map<std::string_view, const SpriteData*> sprites;

    Shelf()
    {
        for (const std::string& file : Content::List("sprites/"))
        {
            const std::optional<std::string> bytes = Content::Read(file);
            std::string_view rest = bytes ? *bytes : std::string_view();
            if (!ReadBinary(rest, folders.emplace_back()))
                MyDebug::LogError("> Sprites: cannot read " + file);
        }
        for (const std::vector<SpriteData>& folder : folders)
            for (const SpriteData& sprite : folder)
                sprites[sprite.Name] = &sprite;
    }
};

const Shelf& TheShelf()
{
    static const Shelf shelf;
    return shelf;
}
}

const SpriteData* Sprites::Find(std::string_view sprite)
{
    const auto found = TheShelf().sprites.find(sprite);
    return found == TheShelf().sprites.end() ? nullptr : found->second;
}

std::vector<std::string> Sprites::NamesWith(std::string_view prefix)
{
    std::vector<std::string> names;
    for (const auto& [name, sprite] : TheShelf().sprites)
        if (name.starts_with(prefix))
            names.emplace_back(name);
    std::ranges::sort(names);
    return names;
}
