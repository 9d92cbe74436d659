#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"

// A vertical list that starts at the top of its scroll view. Unlike a plain MySuperScrollListWrapper, it needs no position, only the height
// of a row.
//
//     <ScrollView width="920" height="1100"> <RowList id="wrapper" rowHeight="216"/> </ScrollView>
class RowList : public MySuperScrollListWrapper
{
public:
    float rowHeight = 200;    // including the gap to the next row

protected:
    void OnCreate() override;
};
