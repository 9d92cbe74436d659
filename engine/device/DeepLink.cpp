#include "engine/device/DeepLink.h"

#include "engine/app/App.h"

#include <fstream>

namespace
{
constexpr std::string_view FileName = "link";
}

void DeepLink::Store(const std::filesystem::path& profile, const std::string& link)
{
    std::filesystem::create_directories(profile);
    const std::filesystem::path path = profile / FileName, next = path.string() + ".next";
    std::ofstream(next) << link;
    std::filesystem::rename(next, path);
}

std::string DeepLink::Take()
{
    const std::filesystem::path path = App::Profile() / FileName;
    std::ifstream file(path);
    std::string link;
    if (file && std::getline(file, link))
    {
        std::error_code ignored;
        std::filesystem::remove(path, ignored);
    }
    return link;
}
