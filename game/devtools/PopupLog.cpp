#include "game/devtools/PopupLog.h"

#include "engine/base/MyDebug.h"
#include "game/devtools/Workshop.h"
#include "game/ui/PopupManager.h"

#include <deque>

LAYOUT(PopupLog, logLabel);

namespace
{
constexpr size_t mostLines = 60;

std::deque<std::string>& Lines()
{
    static std::deque<std::string> lines;
    return lines;
}

void AddLine(MyDebug::Level level, std::string_view message)
{
    const std::string_view colour = level == MyDebug::Level::Error     ? "[c4304a]"
                                    : level == MyDebug::Level::Warning ? "[9a6a10]"
                                                                       : "[3b3557]";
    Lines().push_back(std::string(colour).append(message).append("[-]"));
    if (Lines().size() > mostLines)
        Lines().pop_front();
}

const bool isRegistered = Workshop::Add({.name = "Log", .open = PopupManager::ShowByButton<PopupLog>});
}

void PopupLog::KeepLines()
{
    MyDebug::Listen(AddLine);
}

void PopupLog::Init()
{
    std::string text;
    for (const std::string& line : Lines() | std::views::reverse)
        text += line + "\n";
    logLabel->SetText(text);
}
