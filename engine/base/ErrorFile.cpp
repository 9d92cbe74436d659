/*
 * Appends errors to a file, each masked, shortened and stamped with the UTC time. Begin sets the
 * path and starts a new run; Tag stores a text that Add writes above the next error it accepts.
 * One mutex guards the state they share, so errors can come from several threads.
 */
#include "engine/base/ErrorFile.h"

#include <ctime>
#include <fstream>
#include <iomanip>

namespace
{
std::mutex fileMutex;
std::filesystem::path errorFile;
std::string pendingTag;
std::set<std::string, std::less<>> writtenErrors;    // the errors written in this run, so that each is written only once

// Replaces words that may be secrets with "***": words with an @ (email addresses), and long words with digits (ids, keys, tokens).
std::string WithoutSecrets(std::string_view msg)
{
    std::string masked;
    while (!msg.empty())
    {
        const auto isInWord = [](char character)
        { return std::isalnum(static_cast<uint8_t>(character)) || strchr("-_+=%.@", character) != nullptr; };
        const size_t length = std::ranges::find_if_not(msg, isInWord) - msg.begin();
        // A character outside a word is taken as a piece of length 1, so that each pass removes
        // something and the loop ends.
        const std::string_view word = msg.substr(0, std::max<size_t>(length, 1));
        const bool isSecret =
            word.find('@') != word.npos ||
            (word.size() >= 16 && std::ranges::any_of(word, [](char character) { return character >= '0' && character <= '9'; }));
        masked += isSecret ? "***" : word;
        msg.remove_prefix(word.size());
    }
    return masked;
}
}

void ErrorFile::Begin(const std::filesystem::path& file)
{
    const std::lock_guard lock(fileMutex);
    errorFile = file;
    pendingTag.clear();
    writtenErrors.clear();
}

void ErrorFile::Tag(std::string tag)
{
    const std::lock_guard lock(fileMutex);
    pendingTag = std::move(tag);
}

void ErrorFile::Add(std::string_view msg)
{
    const std::lock_guard lock(fileMutex);
    constexpr size_t maxErrors = 100, maxLength = 500;
    constexpr uintmax_t maxFileSize = 100'000;
    // Masks before cutting, since a cut could shorten a long key to under 16 characters and leave
    // it readable. Errors that differ only in masked words become the same line and are written
    // once.
    const std::string line = WithoutSecrets(msg).substr(0, maxLength);
    if (errorFile.empty() || writtenErrors.size() >= maxErrors || !writtenErrors.insert(line).second)
        return;

    // With an error code, file_size doesn't throw if the file doesn't exist yet, and the rename is
    // skipped.
    std::error_code ignored;
    if (const uintmax_t size = std::filesystem::file_size(errorFile, ignored); !ignored && size > maxFileSize)
        std::filesystem::rename(errorFile, errorFile.string() + ".old", ignored);
    const std::time_t now = std::time(nullptr);
    std::ofstream out(errorFile, std::ios::app);
    // The exchange empties the tag, so it appears only once. An error rejected above leaves it
    // pending.
    if (!pendingTag.empty())
        out << std::exchange(pendingTag, {}) << '\n';
    out << std::put_time(std::gmtime(&now), "%F %T ") << line << '\n';
}
