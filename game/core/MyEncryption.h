#pragma once

#include "engine/Std.h"

// Encrypts and decrypts the definition tables, with the key and the initialisation vector from the game's settings.
class MyEncryption
{
public:
    static std::string EncryptAES(std::string_view text);                          // returns Base64
    static std::optional<std::string> DecryptAES(std::string_view encryptText);    // nullopt if the text is damaged or the key is wrong
};
