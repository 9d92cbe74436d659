#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Content.h"
#include "engine/layout/Layout.h"
#include "engine/motion/StateMachine.h"

#include <fstream>
#include <iostream>

namespace
{
int CheckContent()
{
    const std::vector<LayoutProblem> problems = Layout::CheckAll();
    for (const LayoutProblem& problem : problems)
        std::cerr << problem.file << ".xml:" << problem.line << ": " << problem.message << '\n';
    const std::vector<std::string> motionProblems = StateMachine::CheckAll();
    for (const std::string& problem : motionProblems)
        std::cerr << problem << '\n';
    return problems.empty() && motionProblems.empty() ? 0 : 1;
}

// From a file, or from what is typed.
int PlayHeadless(std::span<const std::string_view> words)
{
    if (words.empty())
        return PlayScript(std::cin, std::cout);

    std::ifstream script{std::string(words[0])};
    if (!script)
        std::cerr << "There is no script " << words[0] << '\n';
    return script ? PlayScript(script, std::cout) : 1;
}
}

int main(int count, char** arguments)
{
    const std::vector<std::string_view> words(arguments + 1, arguments + count);
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    if (std::ranges::find(words, "--check-content") != words.end())
        return CheckContent();
    if (const auto headless = std::ranges::find(words, "--headless"); headless != words.end())
        return PlayHeadless({headless + 1, words.end()});
    return 0;
}
