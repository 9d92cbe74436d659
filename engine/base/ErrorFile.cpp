#include "engine/base/ErrorFile.h"

#include <ctime>
#include <fstream>
#include <iomanip>

namespace
{
std::mutex writing;
std::filesystem::path errorFile;
std::string newTag;
std::set<std::string, std::less<>> keptErrors;    // of this run

// Identifiers, keys, tokens and addresses are long words with digits, or have an @.
std::string WithoutSecrets(std::string_view msg)
{
    std::string open;
    while (!msg.empty())
    {
        const auto isOfWord = [](char letter)
        { return std::isalnum(static_cast<uint8_t>(letter)) || strchr("-_+=%.@", letter) != nullptr; };
        const size_t length = std::ranges::find_if_not(msg, isOfWord) - msg.begin();
        const std::string_view word = msg.substr(0, std::max<size_t>(length, 1));
        const bool isSecret = word.find('@') != word.npos ||
                              (word.size() >= 16 && std::ranges::any_of(word, [](char letter) { return letter >= '0' && letter <= '9'; }));
        open += isSecret ? "***" : word;
        msg.remove_prefix(word.size());
    }
    return open;
}
}

void ErrorFile::Begin(const std::filesystem::path& file)
{
    const std::lock_guard lock(writing);
    errorFile = file;
    newTag.clear();
    keptErrors.clear();
}

void ErrorFile::Tag(std::string tag)
{
    const std::lock_guard lock(writing);
    newTag = std::move(tag);
}

void ErrorFile::Add(std::string_view msg)
{
    const std::lock_guard lock(writing);
    constexpr size_t mostErrors = 100, mostLetters = 500;
    constexpr uintmax_t mostBytes = 100'000;
    const std::string line = WithoutSecrets(msg).substr(0, mostLetters);
    if (errorFile.empty() || keptErrors.size() >= mostErrors || !keptErrors.insert(line).second)
        return;

    std::error_code ignored;
    if (const uintmax_t size = std::filesystem::file_size(errorFile, ignored); !ignored && size > mostBytes)
        std::filesystem::rename(errorFile, errorFile.string() + ".old", ignored);
    const std::time_t now = std::time(nullptr);
    std::ofstream out(errorFile, std::ios::app);
    if (!newTag.empty())
        out << std::exchange(newTag, {}) << '\n';
    out << std::put_time(std::gmtime(&now), "%F %T ") << line << '\n';
}
