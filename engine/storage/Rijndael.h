#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The Rijndael block cipher in CBC mode with PKCS7 padding. With 128-bit blocks, it is AES. This class also supports 256-bit blocks, which
// OpenSSL doesn't.
class Rijndael
{
public:
    // The key and the initialisation vector must each be 16 or 32 bytes long; otherwise, this throws. The blocks are as long as the vector.
    Rijndael(std::string_view key, std::string_view iv);

    std::string Encrypt(std::string_view plain) const;
    std::optional<std::string> Decrypt(std::string_view cipher) const;    // empty if `cipher` is damaged or the key is wrong

private:
    using Block = std::array<uint32_t, 8>;    // one word per column; 128-bit blocks only use the first four

    void EncryptBlock(Block& state) const;
    void DecryptBlock(Block& state) const;

    int _columns;    // number of columns in a block: 4 or 8
    int _rounds;
    Block _iv{};
    std::vector<uint32_t> _roundKeys;           // one word for each column of each round
    std::vector<uint32_t> _inverseRoundKeys;    // for decryption, starting with the last round
};

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);    // ignores white space; empty if the text is invalid
