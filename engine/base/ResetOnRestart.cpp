#include "engine/base/ResetOnRestart.h"

namespace
{
std::vector<ResetOnRestartBase*>& All()
{
    static auto* all = new std::vector<ResetOnRestartBase*>;    // never deleted, because destructors of static variables use it at exit
    return *all;
}
}

ResetOnRestartBase::ResetOnRestartBase()
{
    All().push_back(this);
}

ResetOnRestartBase::~ResetOnRestartBase()
{
    std::erase(All(), this);
}

void ResetOnRestartBase::ResetAll()
{
    const std::vector<ResetOnRestartBase*> all = All();
    for (auto value = all.rbegin(); value != all.rend(); ++value)
        (*value)->Reset();
}
