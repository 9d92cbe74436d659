#include "engine/device/Permissions.h"

#include "engine/base/ResetOnRestart.h"
#include "engine/storage/Preferences.h"

namespace
{
ResetOnRestart<Permissions> current;

std::string KeyOf(Permission permission)
{
    return "Permission_" + std::string(EnumName(permission));
}

void Grant(Permission permission)
{
    Preferences::Lasting().Set(KeyOf(permission), true);
    Preferences::Flush();
}
}

Permissions& Permissions::Current()
{
    return *current;
}

bool Permissions::Has(Permission permission) const
{
    return Preferences::Lasting().Get<bool>(KeyOf(permission));
}

void Permissions::Request(Permission permission, const std::function<void(PermissionAnswer)>& callback)
{
    if (answer == PermissionAnswer::Granted)
        Grant(permission);
    callback(answer);
}

void Permissions::OpenAppSetting()
{
    Grant(Permission::Location);
    Grant(Permission::Photos);
}
