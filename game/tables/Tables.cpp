#include "game/tables/Tables.h"

#include "engine/base/ResetOnRestart.h"

namespace
{
std::map<std::string_view, Tables::Getter>& Getters()
{
    static std::map<std::string_view, Tables::Getter> getters;
    return getters;
}
}

bool Tables::Add(std::string_view name, Getter getter)
{
    return Getters().emplace(name, getter).second;
}

const std::vector<ITableBase*>& Tables::All()
{
    static ResetOnRestart<std::vector<ITableBase*>> tables;
    if (tables->empty())
        for (const auto& [name, getter] : Getters())
            tables->push_back(getter());
    return tables;
}

std::vector<std::string> Tables::Initialize()
{
    std::vector<std::string> errors;
    for (ITableBase* table : All())
    {
        table->Initialize();
        errors.insert(errors.end(), table->Errors().begin(), table->Errors().end());
    }
    return errors;
}
