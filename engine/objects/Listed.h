#pragma once

#include "engine/base/ResetOnRestart.h"
#include "engine/objects/Component.h"

// A base class for components that other code looks up by class. T::All() returns the enabled components of class T on active objects, in
// the order in which they were enabled.
//
//     class Lamp : public Listed<Lamp>
//
// A subclass that overrides OnEnable or OnDisable must also call Listed's version.
template <class T, class Base = Component>
class Listed : public Base
{
public:
    static const std::vector<T*>& All() { return _all; }

    // Returns the most recently enabled instance, or `nullptr` if none is enabled. Use this for classes with only one instance per scene.
    static T* Current() { return All().empty() ? nullptr : All().back(); }

protected:
    void OnEnable() override { _all->push_back(static_cast<T*>(this)); }

    void OnDisable() override { std::erase(*_all, static_cast<T*>(this)); }

private:
    static inline ResetOnRestart<std::vector<T*>> _all;
};
