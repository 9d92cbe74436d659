#pragma once

#include "game/tables/Table.h"

// The position of a star in the 2D drawing of its constellation.
struct StarPosition2DTableInfo
{
    int idx = 0;       // not used
    int starId = 0;    // not used
    std::string constellationId;
    int containIdx = 0;    // the star's Idx in ConstellationsStarTable
    float spriteX = 0;     // position relative to the centre, as fractions of the drawing's width and height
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
