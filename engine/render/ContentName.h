#pragma once

#include "engine/Std.h"

// What a layout may say as picture, model or motions: one that there is. Code that asks for an unknown picture is heard in the log, and so by
// its test.
struct SpriteName : std::string
{
    void operator=(std::string_view name);
};

struct ModelName : std::string
{
    using std::string::operator=;
};

struct MotionsName : std::string    // a state machine of content/motions
{
    using std::string::operator=;
};

bool ParseValue(std::string_view text, SpriteName& value);    // false for an unknown one
bool ParseValue(std::string_view text, ModelName& value);
bool ParseValue(std::string_view text, MotionsName& value);
