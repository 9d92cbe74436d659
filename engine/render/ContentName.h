#pragma once

#include "engine/Std.h"

// The name of a sprite. Assigning an unknown name logs an error, which makes tests fail.
struct SpriteName : std::string
{
    static constexpr std::string_view Expected = "a sprite in content/sprites";

    void operator=(std::string_view name);
};

// The name of a model in content/models, such as "HumanCat1".
struct ModelName : std::string
{
    static constexpr std::string_view Expected = "a model in content/models";

    using std::string::operator=;
};

// The name of a state machine in content/motions.
struct MotionsName : std::string
{
    static constexpr std::string_view Expected = "a state machine in content/motions";

    using std::string::operator=;
};

// These return false for an unknown name, so that the build can report the layout that uses it. An empty name is valid.
bool ParseValue(std::string_view text, SpriteName& value);
bool ParseValue(std::string_view text, ModelName& value);
bool ParseValue(std::string_view text, MotionsName& value);
