#include "game/core/MyPauseObject.h"

#include "engine/base/Clock.h"

namespace
{
ResetOnRestart<std::vector<MyPauseObject*>> instances;    // all enabled instances

Task RunWhenUnpaused(Task task)
{
    co_await MyPauseObject::WaitForPauseFalse();
    co_await std::move(task);
}
}

ResetOnRestart<bool> MyPauseObject::IsPauseAll;

void MyPauseObject::PauseAll(bool setPause)
{
    IsPauseAll = setPause;
    for (MyPauseObject* object : std::vector(*instances))
        object->SetPause(setPause);
}

void MyPauseObject::SetPause(bool value)
{
    if (std::exchange(_pause, value) != value)
        OnChangePause(value);
}

void MyPauseObject::OnEnable()
{
    instances->push_back(this);
    SetPause(IsPauseAll);
}

void MyPauseObject::OnDisable()
{
    std::erase(*instances, this);
}

TaskHandle MyPauseObject::RunPausable(Task task)
{
    return Run(RunWhenUnpaused(std::move(task)), "MyPauseObject");
}

Task MyPauseObject::WaitForPauseFalse()
{
    co_await Until([] { return !IsPauseAll; });
}

Task MyPauseObject::WaitForSeconds(double delay)
{
    double passed = 0;
    do
    {
        co_await NextFrame();
        if (!IsPauseAll)
            passed += Clock::DeltaTime();
    } while (passed < delay);
}
