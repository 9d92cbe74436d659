#include "engine/base/Content.h"
#include "engine/layout/Layout.h"

#include <iostream>

namespace
{
int CheckContent()
{
    const std::vector<LayoutProblem> problems = Layout::CheckAll();
    for (const LayoutProblem& problem : problems)
        std::cerr << problem.file << ".xml:" << problem.line << ": " << problem.message << '\n';
    return problems.empty() ? 0 : 1;
}
}

int main(int count, char** arguments)
{
    const std::vector<std::string_view> words(arguments + 1, arguments + count);
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    if (std::ranges::find(words, "--check-content") != words.end())
        return CheckContent();
    return 0;
}
