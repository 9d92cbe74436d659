/*
 * Switches a component on or off, destroys its owner and makes delayed calls. The delayed calls
 * run as coroutines that are methods of the component, so they end when it is destroyed.
 */
#include "engine/objects/Component.h"

#include "engine/objects/World.h"

void Component::SetEnabled(bool isEnabled)
{
    _isEnabled = isEnabled;
    const Ref<Component> self(this);
    World::Settle({&self, 1});
}

void Component::DestroyMe()
{
    World::Destroy(_owner);
}

TaskHandle Component::Invoke(double seconds, std::function<void()> call)
{
    return Run(_invoke(seconds, std::move(call)));
}

Task Component::_invoke(double seconds, std::function<void()> call)
{
    co_await Seconds(seconds);
    call();
}

TaskHandle Component::Repeat(double seconds, std::function<void()> call)
{
    return Run(_repeat(seconds, std::move(call)));
}

Task Component::_repeat(double seconds, std::function<void()> call)
{
    while (true)
    {
        // Waiting first means that the first call comes after one interval, not at once.
        co_await Seconds(seconds);
        call();
    }
}
