#pragma once

#include "engine/ui/MySuperScrollListWrapper.h"

// A list whose rows begin at the upper edge of its scroll view: all that it needs to know is how high they are, with the gap between two.
//
//     <ScrollView width="920" height="1100"> <RowList id="wrapper" rowHeight="216"/> </ScrollView>
class RowList : public MySuperScrollListWrapper
{
public:
    float rowHeight = 200;

protected:
    void OnCreate() override;
};
