#pragma once

#include "engine/base/Json.h"

// A number or text that is obfuscated in memory, so that players can't find and change it with a memory scanner. Use it like the plain
// value. Integer sums saturate at the type's minimum or maximum instead of overflowing.
template <class T>
class Protected
{
public:
    Protected() { Set(T{}); }

    Protected(T value) { Set(std::move(value)); }

    operator T() const { return Get(); }

    T Get() const
    {
        T value = _hidden;
        Mix(value, _key);
        return value;
    }

    Protected& operator+=(T amount) { return *this = Sum(Get(), amount); }

    Protected& operator-=(T amount)
    {
        if constexpr (std::is_integral_v<T>)
            return *this = Clamp(int64_t(Get()) - amount);
        else
            return *this = Get() - amount;
    }

    bool operator==(const Protected& other) const { return Get() == other.Get(); }

    template <std::convertible_to<T> Plain>
    bool operator==(const Plain& other) const
    {
        return Get() == static_cast<T>(other);
    }

    static T Sum(T left, T right)
    {
        if constexpr (std::is_integral_v<T>)
            return Clamp(int64_t(left) + right);
        else
            return left + right;
    }

private:
    static T Clamp(int64_t value)
    {
        return static_cast<T>(std::clamp<int64_t>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    }

    static uint8_t NextKey()
    {
        static uint32_t seed = std::random_device{}();
        seed = seed * 1664525 + 1013904223;
        return static_cast<uint8_t>(seed >> 24) | 1;
    }

    // Obfuscates a value, or restores one that was obfuscated with the same key.
    static void Mix(T& value, uint8_t key)
    {
        if constexpr (std::is_same_v<T, std::string>)
            for (char& character : value)
                character = static_cast<char>(character ^ key);
        else
        {
            using Bits = std::conditional_t<sizeof(T) == 8, uint64_t, uint32_t>;
            value = std::bit_cast<T>(std::bit_cast<Bits>(value) ^ (Bits(-1) / 0xFF * key));
        }
    }

    void Set(T value)
    {
        _key = NextKey();
        Mix(value, _key);
        _hidden = std::move(value);
    }

    T _hidden;
    uint8_t _key;
};

// JsonForm::Stored wraps the value in an object with the member "fakeValue", and JsonForm::Server writes the plain value. Read() accepts
// both.
template <class T>
struct JsonConverter<Protected<T>>
{
    static void Write(JsonWriter& writer, const Protected<T>& value)
    {
        if (writer.form == JsonForm::Stored)
            writer.out += "{\"fakeValue\":";
        WriteJson(writer, value.Get());
        if (writer.form == JsonForm::Stored)
            writer.out += '}';
    }

    static bool Read(const JsonValue& json, Protected<T>& value)
    {
        T plain{};
        const bool isFitting = ReadJson(json.Kind() == JsonValue::Type::Object ? json["fakeValue"] : json, plain);
        value = plain;
        return isFitting;
    }
};

using ProtectedInt = Protected<int>;
using ProtectedDouble = Protected<double>;
using ProtectedString = Protected<std::string>;
