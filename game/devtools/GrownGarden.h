#pragma once

// Opens everything in the current garden with the game's own rules: areas, folk, figures, planets, animals, costumes, recipes. Half of the growth
// is still to come, and the purse pays for it.
void GrowGarden();
