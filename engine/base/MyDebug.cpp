#include "engine/base/MyDebug.h"

#include "engine/base/ErrorFile.h"

#include <cxxabi.h>
#include <csignal>
#include <iostream>

namespace
{
bool isLogEnabled = true;
MyDebug::Listener currentListener;
std::mutex logMutex;    // platform services may log from their own threads

void Write(MyDebug::Level level, std::string_view msg)
{
    const std::lock_guard lock(logMutex);
    if (currentListener)
        currentListener(level, msg);
    if (level == MyDebug::Level::Error)
        ErrorFile::Add(msg);
    if (!isLogEnabled)
        return;

    constexpr std::array<std::string_view, 3> prefixes = {"", "warning: ", "error: "};
    std::clog << prefixes[static_cast<size_t>(level)] << msg << std::endl;
}
}

void MyDebug::Log(std::string_view msg)
{
    Write(Level::Info, msg);
}

void MyDebug::LogWarning(std::string_view msg)
{
    Write(Level::Warning, msg);
}

void MyDebug::LogError(std::string_view msg)
{
    Write(Level::Error, msg);
}

void MyDebug::Assert(bool condition, std::string_view assertString, bool pauseOnFail)
{
    if (condition)
        return;

    LogError("assert failed! " + std::string(assertString));
    const char* wantsBreak = std::getenv("VELUME_BREAK");    // set VELUME_BREAK only in a debugger: without one, SIGTRAP ends the game
    if (pauseOnFail && wantsBreak)
        std::raise(SIGTRAP);
}

void MyDebug::SetEnabled(bool isEnabled)
{
    isLogEnabled = isEnabled;
}

MyDebug::Listener MyDebug::Listen(Listener listener)
{
    const std::lock_guard lock(logMutex);
    return std::exchange(currentListener, std::move(listener));
}

std::string MyDebug::NameOf(const std::type_info& type)
{
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : type.name();
}
