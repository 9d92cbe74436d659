#pragma once

#include "engine/render/SpriteData.h"
#include "tools/sprites/Drawing.h"

// Renders the drawings, on all processor cores. Returns the sprites in the same order.
std::vector<SpriteData> DrawSprites(const std::vector<Drawing>& drawings);

// Writes a PNG image that shows all sprites with their names.
void WriteContactSheet(const std::vector<SpriteData>& sprites, const std::string& path);
