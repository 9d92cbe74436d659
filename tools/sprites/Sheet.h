#pragma once

#include "engine/render/SpriteData.h"
#include "tools/sprites/Drawing.h"

std::vector<SpriteData> DrawSprites(const std::vector<Drawing>& drawings);

// A picture of them all, with their names: for looking at one's work.
void WriteContactSheet(const std::vector<SpriteData>& sprites, const std::string& path);
