#include "engine/render/Sprites.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

namespace
{
// The records of all sprites, without their images. They are read when the first sprite is needed.
struct SpriteFiles
{
    struct Entry
    {
        SpriteData sprite;
        std::string file;
        size_t offset;    // bytes from the start of the file to the sprite's images
    };

    std::deque<Entry> all;
    std::unordered_map<std::string_view, const Entry*> byName;

    SpriteFiles()
    {
        for (const std::string& file : Content::List("sprites/"))
            if (!Read(file))
                MyDebug::LogError("> Sprites: no valid sprite records at the beginning of " + file);
        for (const Entry& entry : all)
            byName[entry.sprite.Name] = &entry;
    }

    bool Read(const std::string& file)    // adds the file's records; returns false if they are damaged
    {
        uint32_t size = 0;
        const std::string start = Content::Read(file, 0, sizeof size).value_or("");
        std::string_view in = start;
        ReadBinary(in, size);
        const std::string records = Content::Read(file, sizeof size, size).value_or("");
        in = records;
        std::vector<SpriteData> sprites;
        const bool isGood = ReadBinary(in, sprites);
        size_t offset = sizeof size + size;
        for (SpriteData& sprite : sprites)
        {
            all.push_back({std::move(sprite), file, offset});
            offset += all.back().sprite.PackedSize;
        }
        return isGood;
    }
};

const SpriteFiles& TheFiles()
{
    static const SpriteFiles files;
    return files;
}
}

const SpriteData* Sprites::Find(std::string_view sprite)
{
    const auto found = TheFiles().byName.find(sprite);
    return found == TheFiles().byName.end() ? nullptr : &found->second->sprite;
}

std::vector<glm::u8vec4> Sprites::PixelsOf(const SpriteData& sprite, bool isLarge)
{
    const SpriteFiles::Entry& entry = *TheFiles().byName.at(sprite.Name);
    SpriteData whole = sprite;
    whole.Packed = Content::Read(entry.file, entry.offset, sprite.PackedSize).value_or("");
    return whole.Pixels(isLarge);
}

std::vector<std::string> Sprites::NamesWith(std::string_view prefix)
{
    std::vector<std::string> names;
    for (const auto& [name, entry] : TheFiles().byName)
        if (name.starts_with(prefix))
            names.emplace_back(name);
    std::ranges::sort(names);
    return names;
}
