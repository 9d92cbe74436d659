#pragma once

#include "engine/tasks/Task.h"

class MyHumanController;

// Something that one of the folk does for a while. It is made for one time and told as a task; Exit undoes what it has changed about them, exactly
// once, whether it has ended, was broken off or never got far.
//
//     human->PlayFirst(std::make_shared<MeetUpLovingMyAction>(*human, point));
class MyActionBase
{
public:
    explicit MyActionBase(MyHumanController& human) : _human(human) {}

    virtual ~MyActionBase() = default;
    MyActionBase(const MyActionBase&) = delete;
    MyActionBase& operator=(const MyActionBase&) = delete;

    virtual Task CoPlay() = 0;

    virtual void Exit() {}

protected:
    MyHumanController& _human;
};
