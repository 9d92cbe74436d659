#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"
#include "game/tables/Tables.h"
#include "tools/tables/Rules.h"
#include "tools/tables/Simulation.h"

#include <iostream>

// tables check       every rule between tables, constants, texts and pictures; what breaks one is told with table, row and column
// tables simulate    what becomes of a patient player
int main(int count, char** arguments)
{
    const std::string_view task = count == 2 ? arguments[1] : "";
    if (task != "check" && task != "simulate")
    {
        std::cerr << "usage: ./tool tables check|simulate\n";
        return 2;
    }

    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "content");
    MyDebug::SetEnabled(false);
    std::vector<std::string> problems = Tables::Initialize();
    if (problems.empty() && task == "check")
        problems = BrokenRules();
    for (const std::string& problem : problems)
        std::cerr << "error: " << problem << '\n';
    if (problems.empty() && task == "simulate")
        SimulateEconomy();
    return problems.empty() ? 0 : 1;
}
