#pragma once

#include "engine/Std.h"

// A link that the system hands to the game, like "velumeorchid://options/code?q=LANTERN". It waits in the profile until the game takes it,
// so it also reaches one that runs already.
class DeepLink
{
public:
    static constexpr std::string_view Scheme = "velumeorchid://";

    static void Store(const std::filesystem::path& profile, const std::string& link);
    static std::string Take();    // once; empty when there is none
};
