#pragma once

#include "engine/Std.h"

// The game's data files, as prepared by the build. Their names are paths such as "Tables/res_data_1001" or "layouts/PopupMsgBox.xml". Only
// files listed in the build's manifest can be opened, so it is safe to use a name from a save or a server.
class Content
{
public:
    static bool Open(const std::filesystem::path& folder);    // reads the manifest; returns false if it is missing or empty

    static bool Has(std::string_view name);

    // Returns the whole file, or up to `size` bytes of it, starting at offset `from`. Returns nullopt if there is no such file.
    static std::optional<std::string> Read(std::string_view name, size_t from = 0, size_t size = std::string::npos);
    static std::vector<std::string> List(std::string_view prefix);    // returns all names that start with `prefix`, sorted

    // Returns the file's path, for libraries that open files themselves. Returns an empty path if the manifest doesn't list the file.
    static std::filesystem::path PathOf(std::string_view name);

    // For tests: Provide adds a file or replaces an existing one, and ForgetProvided undoes all such changes.
    static void Provide(std::string_view name, std::string text);
    static void ForgetProvided();
};
