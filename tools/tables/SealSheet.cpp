#include "tools/tables/SealSheet.h"

#include "game/core/MyEncryption.h"
#include "game/tables/MyTableManager.h"

#include <fstream>

std::string ReadFile(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string TableText(std::string_view sheet)
{
    std::string text = MyTableManager::CSVFileMinimizeFilter(sheet);
    while (text.ends_with('\n'))
        text.pop_back();
    return text;
}

void SealSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder)
{
    const std::string name = sheet.stem().string();
    const std::filesystem::path path = folder / ("res_data_" + name.substr(name.rfind('_') + 1)), next = path.native() + ".new";
    std::ofstream file(next, std::ios::binary);
    file << MyEncryption::EncryptAES(TableText(ReadFile(sheet)));
    file.close();
    if (!file)
        throw std::runtime_error("can't write into " + folder.string());
    std::filesystem::rename(next, path);
}
