#pragma once

#include "engine/Std.h"

// A static value of a game that is running: it is as new each time the game starts.
// Within one process the headless player closes the game and starts it again, and nothing of the last run may be left then.
//
//     static ResetOnRestart<bool> IsPauseAll;
template <class T>
class ResetOnRestart;

class ResetOnRestartBase
{
public:
    // Puts all of them back to their first value, the youngest first.
    static void ResetAll();

protected:
    ResetOnRestartBase();
    ResetOnRestartBase(const ResetOnRestartBase&) = delete;
    ~ResetOnRestartBase();

    virtual void Reset() = 0;
};

template <class T>
class ResetOnRestart : ResetOnRestartBase
{
public:
    ResetOnRestart() = default;

    explicit ResetOnRestart(T first) : _first(first), _value(std::move(first)) {}

    ResetOnRestart& operator=(T value)
    {
        _value = std::move(value);
        return *this;
    }

    operator const T&() const { return _value; }

    T& operator*() { return _value; }

    T* operator->() { return &_value; }

private:
    void Reset() override
    {
        if constexpr (std::is_copy_assignable_v<T>)
            _value = _first;
        else
            _value = T();
    }

    T _first{};
    T _value{};
};
