#pragma once

#include "engine/Std.h"

// The log for developers. By convention, callers start each message with "> " and the name of their class or function.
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

    // If the condition is false, logs an error and carries on. If `pauseOnFail` is true and the environment variable VELUME_BREAK is set,
    // the game also stops in the debugger.
    static void Assert(bool condition, std::string_view assertString = {}, bool pauseOnFail = false);

    static std::string NameOf(const std::type_info& type);    // returns the type's name as written in the source code

    static void SetEnabled(bool isEnabled);    // whether to write messages to the terminal; the listener and the error file aren't affected

    // Sets the listener, a function that receives every message, and returns the previous listener. The listener may be called on any
    // thread. It must not log anything itself, because that would cause a deadlock.
    using Listener = std::function<void(Level, std::string_view)>;
    static Listener Listen(Listener listener);
};
