#include "engine/base/Settings.h"
#include "game/core/MyEncryption.h"
#include "game/tables/MyTableManager.h"

#include <fstream>
#include <iostream>

// tableseal SETTINGS FOLDER SHEET...: makes Achieve_1006.csv the game's sealed FOLDER/res_data_1006
namespace
{
std::string Read(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        throw std::runtime_error("can't read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

// The game takes the text to its last character, so it may not end with a line end.
std::string Text(const std::filesystem::path& sheet)
{
    std::string text = MyTableManager::CSVFileMinimizeFilter(Read(sheet));
    while (text.ends_with('\n'))
        text.pop_back();
    return text;
}

void Seal(const std::filesystem::path& sheet, const std::filesystem::path& folder)
{
    const std::string name = sheet.stem().string();
    std::ofstream file(folder / ("res_data_" + name.substr(name.rfind('_') + 1)), std::ios::binary);
    file << MyEncryption::EncryptAES(Text(sheet));
    if (!file.flush())
        throw std::runtime_error("can't write into " + folder.string());
}
}

int main(int count, char** arguments)
try
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() < 3)
        throw std::runtime_error("usage: tableseal SETTINGS FOLDER SHEET...");
    Settings::Read(Read(words[0]));
    for (const std::string& sheet : words | std::views::drop(2))
        Seal(sheet, words[1]);
    return 0;
}
catch (const std::exception& error)
{
    std::cerr << "error: " << error.what() << '\n';
    return 1;
}
