/*
 * Checks the error file through MyDebug, with logging switched off: what is masked, what is
 * written once and how large the file grows.
 */
#include "engine/base/ErrorFile.h"

#include "engine/base/MyDebug.h"

#include <gtest/gtest.h>
#include <unistd.h>
#include <fstream>

TEST(ErrorFile, KeepsEachErrorOnceWithoutSecretsAndStaysSmall)
{
    const std::filesystem::path file = std::filesystem::temp_directory_path() / ("velume-errors-" + std::to_string(getpid()));
    const auto read = [&]
    {
        std::ifstream in(file);
        return std::string(std::istreambuf_iterator<char>(in), {});
    };
    MyDebug::SetEnabled(false);
    ErrorFile::Begin(file);
    ErrorFile::Tag("in_game_user_id 8c7f1a52-77aa-4c0e-9b1d-0a1b2c3d4e5f");
    MyDebug::LogWarning("> Sprites: slow");
    for (int frame = 0; frame < 3; ++frame)
        MyDebug::LogError("> World: a callback failed: vector::_M_range_check");
    MyDebug::LogError("> Http: /login?token=c0ffee5ecret0123 of ada@example.org, 8c7f1a52-77aa-4c0e-9b1d-0a1b2c3d4e5f");

    std::string kept = read();
    EXPECT_TRUE(kept.starts_with("in_game_user_id 8c7f1a52-77aa-4c0e-9b1d-0a1b2c3d4e5f\n")) << kept;
    // The three lines are the tag, the callback error, logged three times but written once, and
    // the Http error. The warning adds none.
    EXPECT_EQ(std::ranges::count(kept, '\n'), 3);
    EXPECT_NE(kept.find("> World: a callback failed: vector::_M_range_check\n"), kept.npos);
    // The = belongs to a word, so "token=" is masked along with its value, while / and ? end a
    // word and "/login" stays.
    EXPECT_NE(kept.find("> Http: /login?*** of ***, ***\n"), kept.npos) << kept;

    // Each run writes 100 errors of 521 bytes: 20 for the time, 500 of text and a line break.
    // Without the rename, five runs would exceed the limit with 260,500 bytes.
    for (int run = 0; run < 5; ++run)
    {
        ErrorFile::Begin(file);
        for (int error = 0; error < 1000; ++error)
            MyDebug::LogError(std::to_string(error) + std::string(10'000, '!'));
    }
    EXPECT_LT(std::filesystem::file_size(file), 200'000u);
    // Stops writing first, so that a later error can't create the file again.
    ErrorFile::Begin({});
    std::filesystem::remove(file);
    std::filesystem::remove(file.string() + ".old");
}
