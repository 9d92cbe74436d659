#pragma once

// Plays the economy of the tables on fast time, as a patient player who always buys what pays back soonest, and prints when areas, folk and
// constellations open. Whoever changes a price or an income looks here at what becomes of the weeks after it.
void SimulateEconomy();
