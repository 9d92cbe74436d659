#include "engine/render/Sprites.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
struct Shelf
{
    struct Kept
    {
        SpriteData sprite;
        std::string file;
        size_t from;    // where its pictures lie there
    };

    std::deque<Kept> all;
    std::unordered_map<std::string_view, const Kept*> named;

    Shelf()
    {
        for (const std::string& file : Content::List("sprites/"))
            if (!Read(file))
                MyDebug::LogError("> Sprites: cannot read " + file);
        for (const Kept& kept : all)
            named[kept.sprite.Name] = &kept;
    }

    bool Read(const std::string& file)
    {
        uint32_t size = 0;
        const std::string start = Content::Read(file, 0, sizeof size).value_or("");
        std::string_view in = start;
        ReadBinary(in, size);
        const std::string records = Content::Read(file, sizeof size, size).value_or("");
        in = records;
        std::vector<SpriteData> sprites;
        const bool isGood = ReadBinary(in, sprites);
        size_t from = sizeof size + size;
        for (SpriteData& sprite : sprites)
        {
            all.push_back({std::move(sprite), file, from});
            from += all.back().sprite.PackedSize;
        }
        return isGood;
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
    const auto found = TheShelf().named.find(sprite);
    return found == TheShelf().named.end() ? nullptr : &found->second->sprite;
}

std::vector<glm::u8vec4> Sprites::PixelsOf(const SpriteData& sprite, bool isLarge)
{
    const Shelf::Kept& kept = *TheShelf().named.at(sprite.Name);
    SpriteData whole = sprite;
    whole.Packed = Content::Read(kept.file, kept.from, sprite.PackedSize).value_or("");
    return whole.Pixels(isLarge);
}

std::vector<std::string> Sprites::NamesWith(std::string_view prefix)
{
    std::vector<std::string> names;
    for (const auto& [name, kept] : TheShelf().named)
        if (name.starts_with(prefix))
            names.emplace_back(name);
    std::ranges::sort(names);
    return names;
}
