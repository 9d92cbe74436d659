#pragma once

#include "game/tables/Table.h"

// Where a star stands on its constellation's flat picture.
struct StarPosition2DTableInfo
{
    int idx = 0;
    int starId = 0;
    std::string constellationId;
    int containIdx = 0;    // its number in the constellation's lines
    float spriteX = 0;     // parts of the picture's width and height
    float spriteY = 0;

    FIELDS(idx, starId, constellationId, containIdx, spriteX, spriteY)
};

class StarPosition2DTable : public Table<StarPosition2DTable, StarPosition2DTableInfo>
{
public:
    StarPosition2DTable() : Table("res_data_1003.txt", Keys::Repeated) {}

    const std::vector<StarPosition2DTableInfo>& StarPosition2DTableList() const { return Rows(); }

    const std::vector<StarPosition2DTableInfo>& GetStarPosition2DTableList(const std::string& id) const { return _constellations[id]; }

protected:
    void OnLoaded() override { _constellations.Make(Rows(), &StarPosition2DTableInfo::constellationId); }

private:
    Groups<std::string, StarPosition2DTableInfo> _constellations;
};
