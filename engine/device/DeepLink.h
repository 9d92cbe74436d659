#pragma once

#include "engine/Std.h"

// A link that opens the game at a particular page, such as "velumeorchid://options/code?q=LANTERN". The system starts a new process with
// the link, but the game may already be running in another one. So the new process stores the link in the profile, where the running game
// finds it.
class DeepLink
{
public:
    static constexpr std::string_view Scheme = "velumeorchid://";

    static void Store(const std::filesystem::path& profile, const std::string& link);
    static std::string Take();    // returns the stored link and deletes it from the profile; returns an empty string if there is none
};
