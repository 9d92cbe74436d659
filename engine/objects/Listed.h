#pragma once

#include "engine/base/ResetOnRestart.h"
#include "engine/objects/Component.h"

// A component that others find by its kind: T::All() has those that take part, in the order in which they began to.
//
//     class Lamp : public Listed<Lamp>
template <class T, class Base = Component>
class Listed : public Base
{
public:
    static const std::vector<T*>& All() { return _all; }

    // The last of them: for what a scene has one of. Nothing when it has none.
    static T* Current() { return All().empty() ? nullptr : All().back(); }

protected:
    void OnEnable() override { _all->push_back(static_cast<T*>(this)); }

    void OnDisable() override { std::erase(*_all, static_cast<T*>(this)); }

private:
    static inline ResetOnRestart<std::vector<T*>> _all;
};
