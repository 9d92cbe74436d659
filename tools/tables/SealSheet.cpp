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

namespace
{
// The game takes the text to its last character, so it may not end with a line end.
std::string Text(const std::filesystem::path& sheet)
{
    std::string text = MyTableManager::CSVFileMinimizeFilter(ReadFile(sheet));
    while (text.ends_with('\n'))
        text.pop_back();
    return text;
}
}

void SealSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder)
{
    const std::string name = sheet.stem().string();
    std::ofstream file(folder / ("res_data_" + name.substr(name.rfind('_') + 1)), std::ios::binary);
    file << MyEncryption::EncryptAES(Text(sheet));
    if (!file.flush())
        throw std::runtime_error("can't write into " + folder.string());
}
