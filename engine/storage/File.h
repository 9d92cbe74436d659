#pragma once

#include "engine/Std.h"

#include <fstream>

// A file as a whole. Who can't have it so hears why.

inline std::string ReadFile(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

// On a full disk the old one stays.
inline void WriteFile(const std::filesystem::path& path, std::string_view bytes)
{
    const std::filesystem::path next = path.native() + ".new";
    std::ofstream file(next, std::ios::binary);
    file << bytes;
    file.close();
    if (!file)
        throw std::runtime_error("can't write " + path.string());
    std::filesystem::rename(next, path);
}
