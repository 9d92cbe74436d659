#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The Rijndael block cipher with blocks of 128 or 256 bits, chained (CBC) and padded (PKCS7). With 128 bits it is AES.
class Rijndael
{
public:
    // A key of 16 or 32 bytes; the block is as long as the initialisation vector, 16 or 32 bytes.
    Rijndael(std::string_view key, std::string_view iv);

    std::string Encrypt(std::string_view plain) const;
    std::optional<std::string> Decrypt(std::string_view cipher) const;    // none for damaged text or a wrong key

private:
    using Block = std::array<uint32_t, 8>;    // one word a column

    void EncryptBlock(Block& state) const;
    void DecryptBlock(Block& state) const;

    int _columns;
    int _rounds;
    Block _iv{};
    std::vector<uint32_t> _keys;    // a word for each column of each round
    std::vector<uint32_t> _inverseKeys;
};

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);    // white space is ignored
