#pragma once

#include "engine/Std.h"

// How the definition tables are sealed. Key and vector are settings of the build.
class MyEncryption
{
public:
    static std::string EncryptAES(std::string_view text);                          // as Base64
    static std::optional<std::string> DecryptAES(std::string_view encryptText);    // none for damaged text or another key
};
