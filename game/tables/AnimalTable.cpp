#include "game/tables/AnimalTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(AnimalTable, AnimalInfo);

bool ParseCell(const TableCell& cell, NumberFlag& flag)
{
    int number = 0;
    const bool isRead = ParseCell(cell, number);
    flag.value = number != 0;
    return isRead;
}

std::vector<AnimalInfo> AnimalTable::GetUseAnimalInfoList() const
{
    constexpr int inUse = 33;    // increase this when you add a kind of animal
    std::vector<AnimalInfo> animals = Rows();
    animals.resize(std::min<size_t>(animals.size(), inUse));
    return animals;
}
