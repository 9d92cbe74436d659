#include "engine/base/PerRun.h"

namespace
{
std::vector<PerRunBase*>& All()
{
    static auto* all = new std::vector<PerRunBase*>;    // outlives every static value
    return *all;
}
}

PerRunBase::PerRunBase()
{
    All().push_back(this);
}

PerRunBase::~PerRunBase()
{
    std::erase(All(), this);
}

void PerRunBase::ResetAll()
{
    const std::vector<PerRunBase*> all = All();
    for (auto value = all.rbegin(); value != all.rend(); ++value)
        (*value)->Reset();
}
