#include "game/tables/ITableBase.h"

#include "engine/base/MyDebug.h"
#include "game/tables/MyTableHelper.h"

void ITableBase::Initialize()
{
    const std::optional<std::string> csv = MyTableHelper::LoadDecryptedTable(_filename);
    if (!csv)
        IsFaultless({_filename + " is missing or damaged"});
    else if (ApplyContents(*csv))
        _isReady = true;
}

bool ITableBase::IsFaultless(std::vector<std::string> errors)
{
    _errors = std::move(errors);
    for (std::string& error : _errors)
    {
        error = MyDebug::NameOf(typeid(*this)) + ", " + error;
        MyDebug::LogError(error);
    }
    return _errors.empty();
}
