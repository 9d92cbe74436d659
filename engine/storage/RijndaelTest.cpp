#include "engine/storage/Rijndael.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>

namespace
{
std::string FromHex(std::string_view hex)
{
    std::string bytes;
    for (size_t place = 0; place < hex.size(); place += 2)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(place, 2)), nullptr, 16));
    return bytes;
}

std::string WithOpenSsl(const std::string& key, const std::string& iv, const std::string& plain)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    const auto bytes = [](const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    std::string cipher(plain.size() + 32, '\0');
    auto* out = reinterpret_cast<unsigned char*>(cipher.data());
    int first = 0, last = 0;
    EVP_EncryptInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, bytes(key), bytes(iv));
    EVP_EncryptUpdate(context.get(), out, &first, bytes(plain), static_cast<int>(plain.size()));
    EVP_EncryptFinal_ex(context.get(), out + first, &last);
    cipher.resize(first + last);
    return cipher;
}
}

TEST(Rijndael, BlocksOf128BitsGiveTheSameResultAsAes)
{
    const std::string key = "60517092856150723920571860954716", iv = "5061957208164950";
    for (const size_t length : {0, 15, 16, 31, 32, 33, 1000})
        EXPECT_EQ(Rijndael(key, iv).Encrypt(std::string(length, 'x')), WithOpenSsl(key, iv, std::string(length, 'x'))) << length;
}

// Compares the cipher text with a published test vector, whose key, initialisation vector and plain text consist of zeros.
TEST(Rijndael, BlocksOf256BitsGiveThePublishedResult)
{
    const std::string key(32, '\0'), iv(32, '\0');
    const std::string cipher = Rijndael(key, iv).Encrypt(std::string(32, '\0'));
    EXPECT_EQ(cipher.substr(0, 32), FromHex("C6227E7740B7E53B5CB77865278EAB0726F62366D9AABAD908936123A1FC8AF3"));
}

TEST(Rijndael, ThrowsForAKeyOrAnInitialisationVectorOf24Bytes)
{
    const std::string valid(32, '1'), other(24, '1');
    EXPECT_THROW(Rijndael(other, valid), std::invalid_argument);
    EXPECT_THROW(Rijndael(valid, other), std::invalid_argument);
}

TEST(Rijndael, DecryptsItsOwnTextsAndReturnsNothingForDamagedOnes)
{
    const Rijndael cipher("60517092856150723920571860954716", "91705628460193577205816093745168");
    for (const size_t length : {0, 15, 31, 32, 33, 500})
    {
        const std::string text(length, 'y');
        const std::string sealed = ToBase64(cipher.Encrypt(text));
        EXPECT_EQ(sealed.size() % 4, 0u);
        EXPECT_EQ(cipher.Decrypt(*FromBase64(sealed.substr(0, 20) + "\r\n " + sealed.substr(20))), text);
    }
    EXPECT_EQ(ToBase64(cipher.Encrypt("")).size(), 44u);
    EXPECT_EQ(cipher.Decrypt("too short"), std::nullopt);
    EXPECT_EQ(cipher.Decrypt(std::string(64, 'z')), std::nullopt);
    EXPECT_EQ(FromBase64("ab*d"), std::nullopt);
    EXPECT_EQ(FromBase64("abcde"), std::nullopt);
    EXPECT_EQ(FromBase64("YQ=="), "a");
}
