#pragma once

#include "engine/base/Json.h"

// A date from the server: "2026-12-24T20:00:00", "12/24/2026 20:00" or "12/24/2026 8:00:00 PM". The time is local, unless a time zone such
// as "Z" or "+09:00" follows. An event or a notice with an unreadable date is never shown.
struct NetDate
{
    int64_t ticks = 0;    // local time
    bool isReadable = true;

    bool operator==(const NetDate&) const = default;

    static std::optional<NetDate> Parse(std::string_view text);
    static std::optional<NetDate> ParseHeader(std::string_view text);    // from an HTTP header: "Tue, 05 Jan 2021 03:04:05 GMT"
    std::string ToString() const;
};

template <>
struct JsonConverter<NetDate>
{
    static void Write(JsonWriter& writer, const NetDate& value) { writer.Text(value.ToString()); }

    static bool Read(const JsonValue& json, NetDate& value);
};
