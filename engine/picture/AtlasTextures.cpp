#include "engine/picture/AtlasTextures.h"

const Texture& AtlasTextures::Get(int atlas)
{
    static auto* textures = new std::vector<Texture>(Atlases::Count());    // the machine goes before it does
    Texture& texture = (*textures)[atlas];
    if (!texture.Name())
    {
        const AtlasData& data = Atlases::Get(atlas);
        texture = Texture({data.Width, data.Height}, Texture::Format::Colours, Texture::Smooth | Texture::HasLevels, data.Pixels().data());
    }
    return texture;
}
