#include "engine/base/Content.h"

#include <gtest/gtest.h>

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    Content::Open(std::filesystem::canonical("/proc/self/exe").parent_path() / "content");
    return RUN_ALL_TESTS();
}
