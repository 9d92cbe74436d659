#pragma once

#include "engine/base/Fields.h"

// Writes and reads values in a compact binary format. Lists and strings start with their length. A record is just the bytes of its fields,
// so it can no longer be read once its FIELDS have changed. That doesn't matter for content files, which every build regenerates. But
// Preferences stores numbers and strings in this format, so their encoding must never change.

// Appends a value to `out`.
void WriteBinary(std::string& out, const std::string& text);
template <class T>
void WriteBinary(std::string& out, const std::vector<T>& values);
bool ReadBinary(std::string_view& in, std::string& text);
template <class T>
bool ReadBinary(std::string_view& in, std::vector<T>& values);

template <class T>
void WriteBinary(std::string& out, const T& value)
{
    if constexpr (Record<T>)
        value.WithFields([&](const auto&... fields) { (WriteBinary(out, fields), ...); });
    else
    {
        static_assert(std::is_trivially_copyable_v<T>);
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
}

inline void WriteBinary(std::string& out, const std::string& text)
{
    WriteBinary(out, static_cast<uint32_t>(text.size()));
    out += text;
}

template <class T>
void WriteBinary(std::string& out, const std::vector<T>& values)
{
    WriteBinary(out, static_cast<uint32_t>(values.size()));
    if constexpr (std::is_trivially_copyable_v<T>)
        out.append(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(T));
    else
        for (const T& value : values)
            WriteBinary(out, value);
}

// Reads a value and removes its bytes from the front of `in`. Returns false if `in` has too few bytes.
template <class T>
bool ReadBinary(std::string_view& in, T& value)
{
    if constexpr (Record<T>)
        return value.WithFields([&](auto&... fields) { return (ReadBinary(in, fields) && ...); });
    else
    {
        static_assert(std::is_trivially_copyable_v<T>);
        if (in.size() < sizeof value)
            return false;
        std::memcpy(&value, in.data(), sizeof value);
        in.remove_prefix(sizeof value);
        return true;
    }
}

inline bool ReadBinary(std::string_view& in, std::string& text)
{
    uint32_t size = 0;
    if (!ReadBinary(in, size) || in.size() < size)
        return false;
    text = in.substr(0, size);
    in.remove_prefix(size);
    return true;
}

template <class T>
bool ReadBinary(std::string_view& in, std::vector<T>& values)
{
    uint32_t size = 0;
    // Each element takes at least one byte, so a size larger than the rest of the data is corrupt. Without this check, the vector could
    // allocate gigabytes.
    if (!ReadBinary(in, size) || in.size() < size)
        return false;
    if constexpr (std::is_trivially_copyable_v<T>)
    {
        if (in.size() / sizeof(T) < size)
            return false;
        values.resize(size);
        if (size > 0)
            std::memcpy(values.data(), in.data(), size * sizeof(T));
        in.remove_prefix(size * sizeof(T));
        return true;
    }
    else
    {
        values.resize(size);
        return std::ranges::all_of(values, [&](T& value) { return ReadBinary(in, value); });
    }
}
