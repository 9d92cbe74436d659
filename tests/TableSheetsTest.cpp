#include "game/tables/TableSheets.h"

#include "engine/base/Settings.h"
#include "game/devtools/PopupUpdateTable.h"
#include "game/tables/CommonTable.h"
#include "game/ui/PopupManager.h"
#include "tests/OnlineGameTest.h"

#include <fstream>

TEST(TableSheets, OnlyFilenamesOfTablesAreAccepted)
{
    EXPECT_TRUE(TableSheets::IsTableFile("res_data_1019.txt"));
    for (const std::string_view other :
         {"", "res_data_101.txt", "res_data_10a9.txt", "../res_data_1019.txt", "res_data_/../.txt", "save.db"})
        EXPECT_FALSE(TableSheets::IsTableFile(other)) << other;
}

TEST(TableSheets, ATableIsFoundByItsFilename)
{
    EXPECT_EQ(TableSheets::GetTableInstance("res_data_1019.txt"), CommonTable::Instance());
    EXPECT_EQ(TableSheets::GetTableInstance("Res_data_1019.txt"), nullptr);
}

TEST(TableSheets, OnlyASheetWithRowsIsThere)
{
    const auto isThere = [](std::string body) { return TableSheets::IsThere({.isSuccess = true, .status = 200, .body = std::move(body)}); };
    EXPECT_TRUE(isThere("Id,Value\r\n1,2\r\n"));
    for (const char* other : {"", "Id,Value\r\n", "<!DOCTYPE html>\n<title>Sign in</title>\n", "\n<html>\n</html>"})
        EXPECT_FALSE(isThere(other)) << other;
}

TEST(TableSheets, ACellWithALineBreakIsReported)
{
    EXPECT_FALSE(TableSheets::FindMultilineCell("Id,Value\r\n1,\"a, \"\"b\"\"\"\r\n"));
    EXPECT_EQ(TableSheets::FindMultilineCell("Id,Value\n1,2\n2,\"a\nb\"\n"), "row 3, column Value");
}

TEST(TableSheets, TypeDefinitionsKeepTheOrderOfTheSheet)
{
    const std::string text = TableSheets::DefineTableToScript("Id,Type\n1,\"struct A\r\n{\r\n};\"\n2,\n3,struct B {};\n");
    EXPECT_NE(text.find("struct A\n{\n};\n\n"), text.npos);
    EXPECT_LT(text.find("struct A"), text.find("struct B"));
    EXPECT_EQ(TableSheets::DefineTableToScript("Id,Name\n1,struct A").find("struct"), std::string::npos);
    EXPECT_THROW(TableSheets::DefineTableToScript(""), std::runtime_error);
}

class TableUpdateTest : protected ServerFirst, public GardenGameTest
{
};

// PopupUpdateTable downloads the selected tables into the profile. If a downloaded table can't be used, the old file stays.
TEST_F(TableUpdateTest, AnUnusableSheetDoesNotReplaceTheOldFile)
{
    const std::string link = " " + server.address + "/sheet";
    Settings::Set("tables.sheets",
                  "Unticked res_data_1001.txt" + link + ", Broken res_data_1002.txt" + link + ", Good res_data_1003.txt" + link);
    std::ofstream(Profile() / "res_data_1002.txt") << "old";
    auto* popup = PopupManager::instance->ShowPopup<PopupUpdateTable>();
    Advance(1);
    const auto buttons = popup->grid->Owner()->GetComponentsInChildren<SelectTableButton>();
    buttons[1]->OnSelectTableButtonClick();
    buttons[2]->OnSelectTableButtonClick();
    buttons[3]->OnSelectTableButtonClick();    // there is no sheet for this button
    EXPECT_FALSE(buttons[3]->IsCheck());

    server.Answer("Id,#Memo\n1,\"a\nb\"\n");
    server.Answer("Id,#Memo,Value\n1,note,5\n");
    popup->OnUpdateTableButtonClick();
    popup->OnUpdateTableButtonClick();    // ignored, because the first click has already started the update
    WaitUntil([] { return !PopupManager::instance->IsLoading(); }, 60);

    const auto read = [this](const std::string& name)
    {
        std::ifstream file(Profile() / name);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    EXPECT_EQ(read("res_data_1002.txt"), "old");
    EXPECT_EQ(read("res_data_1003.txt"), "Id,Value\n1,5");
    EXPECT_FALSE(std::filesystem::exists(Profile() / "res_data_1001.txt"));
    Settings::Set("tables.sheets", "");
}
