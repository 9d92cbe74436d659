#pragma once

#include "engine/Std.h"

// The cooked content that the game loads, by name: "Tables/res_data_1001", "layouts/PopupMsgBox.xml".
// Only names of the manifest are ever looked for, so a name may come from a save or a server.
class Content
{
public:
    static bool Open(const std::filesystem::path& folder);    // false when there is no manifest

    static bool Has(std::string_view name);
    static std::optional<std::string> Read(std::string_view name, size_t from = 0, size_t size = std::string::npos);
    static std::vector<std::string> List(std::string_view prefix);    // sorted
    static std::filesystem::path PathOf(std::string_view name);       // for libraries that read files themselves; empty if unknown

    // Puts a text in place of a file, or beside them: for tests.
    static void Provide(std::string_view name, std::string text);
    static void ForgetProvided();
};
