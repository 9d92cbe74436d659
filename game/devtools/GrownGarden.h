#pragma once

// Unlocks all areas, characters, constellations, planets, animals, costumes and recipes in the current save, by applying the game's own
// rules. Raises each area to half its maximum level, and leaves enough hearts and stars for the other half.
void GrowGarden();
