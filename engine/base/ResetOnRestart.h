#pragma once

#include "engine/Std.h"

// A wrapper for static variables that resets them to their initial values when the game quits. Tests start the game several times in one
// process, and a new run must not see any values from the previous one.
//
//     static ResetOnRestart<bool> IsPauseAll;
template <class T>
class ResetOnRestart;

class ResetOnRestartBase
{
public:
    // Resets all wrapped variables, in reverse order of construction.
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

    explicit ResetOnRestart(T initial) : _initial(initial), _value(std::move(initial)) {}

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
            _value = _initial;
        else
            _value = T();
    }

    T _initial{};
    T _value{};
};
