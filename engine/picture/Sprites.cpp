#include "engine/picture/Sprites.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
struct Shelf
{
    // A sprite, and where its pixels lie.
    struct Kept
    {
        SpriteData sprite;
        std::string file;
        size_t from, size;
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
        const std::string bytes = Content::Read(file).value_or("");
        std::string_view rest = bytes;
        uint32_t count = 0;
        bool isGood = ReadBinary(rest, count);
        for (uint32_t index = 0; index < count && isGood; ++index)
        {
            SpriteData sprite;
            isGood = ReadBinary(rest, sprite);
            const size_t size = std::exchange(sprite.Packed, std::string()).size();
            all.push_back({std::move(sprite), file, bytes.size() - rest.size() - size, size});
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
    whole.Packed = Content::Read(kept.file, kept.from, kept.size).value_or("");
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
