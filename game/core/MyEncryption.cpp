#include "game/core/MyEncryption.h"

#include "engine/base/Settings.h"
#include "engine/storage/Rijndael.h"

namespace
{
const Rijndael& TableCrypto()
{
    static const Rijndael crypto(Settings::Get("tables.key"), Settings::Get("tables.iv"));
    return crypto;
}
}

std::string MyEncryption::EncryptAES(std::string_view text)
{
    return ToBase64(TableCrypto().Encrypt(text));
}

std::optional<std::string> MyEncryption::DecryptAES(std::string_view encryptText)
{
    const std::optional<std::string> encrypted = FromBase64(encryptText);
    return encrypted ? TableCrypto().Decrypt(*encrypted) : std::nullopt;
}
