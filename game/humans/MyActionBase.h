#pragma once

#include "engine/tasks/Task.h"

class MyHumanController;

// Something that a character does, such as working or dancing. Each instance is played only once. CoPlay plays the action. Exit undoes its
// changes to the character, such as a facial expression, and is called exactly once, whether CoPlay has finished or was interrupted.
//
//     human->PlayFirst(std::make_shared<DefaultMyAction>(*human, point));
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
