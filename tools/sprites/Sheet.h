#pragma once

#include "engine/picture/AtlasData.h"
#include "tools/sprites/Drawing.h"

// Draws them all and lays them into one texture.
AtlasData DrawAtlas(const std::vector<Drawing>& drawings);

// A picture of everything that an atlas holds, with names: for looking at one's work.
void WriteContactSheet(const AtlasData& atlas, const std::string& path);
