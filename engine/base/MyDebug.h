#pragma once

#include "engine/Std.h"

// The game's log. Messages start with "> " and the name of the class or method.
class MyDebug
{
public:
    enum class Level
    {
        Info,
        Warning,
        Error
    };

    static void Log(std::string_view msg);
    static void LogWarning(std::string_view msg);
    static void LogError(std::string_view msg);

    // A false condition is logged; the game goes on.
    static void Assert(bool condition, std::string_view assertString = {}, bool pauseOnFail = false);

    static std::string NameOf(const std::type_info& type);    // as the code writes it

    static void SetEnabled(bool isEnabled);

    // Hears every message, also while the log is switched off; returns the listener that was set before.
    using Listener = std::function<void(Level, std::string_view)>;
    static Listener Listen(Listener listener);
};
