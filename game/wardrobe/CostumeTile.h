#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/tables/HumanEquipTable.h"

// A tile that shows a costume item with its grade, its level and the pieces collected for the next level. A locked item appears as a
// silhouette. In layouts, the style "costume" contains the tile's pictures and labels:
//
//     <Widget class="CostumeTile" width="176" height="216"> <Box id="bgSprite" style="costume"/> </Widget>
class CostumeTile : public Component
{
public:
    Ref<Box> bgSprite;
    Ref<Sprite> equipSprite, useHumanSprite;    // the item, and the character who wears it
    Ref<Label> levelLabel, countLabel;
    Ref<ProgressBar> bar;
    Ref<Object> levelPivot, noticeObj;

    void Init(const HumanEquipTableInfo& info);

    const std::string& EquipId() const { return _info.HumanEquipId; }

protected:
    HumanEquipTableInfo _info;
};
