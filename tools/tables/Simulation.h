#pragma once

// Simulates a year of play with the prices and incomes from the tables, and prints when the player gets new areas, characters and
// constellations. The simulated player is patient and always buys what pays for itself soonest. Run this to see how a new price or income
// affects the player's progress.
void SimulateEconomy();
