#include "game/core/SaveUserInfo.h"

template void WriteJson(JsonWriter&, const SaveUserInfo&);
template bool ReadJson(const JsonValue&, SaveUserInfo&);
