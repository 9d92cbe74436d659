/*
 * Serves data files from two sources: the folder whose manifest Open has read, and texts held in
 * memory by Provide. Has, Read and List look at both, and Read prefers the provided text. PathOf
 * knows only the manifest, because provided texts have no file. Open replaces the folder and the
 * names but keeps the provided texts.
 */
#include "engine/base/Content.h"

#include <fstream>

namespace
{
std::filesystem::path folder;
std::set<std::string, std::less<>> names;                    // names of all files in the manifest
std::map<std::string, std::string, std::less<>> provided;    // contents of the files added by Content::Provide, keyed by file name
}

bool Content::Open(const std::filesystem::path& path)
{
    folder = path;
    names.clear();
    std::ifstream manifest(folder / "manifest.txt");
    for (std::string name; std::getline(manifest, name);)
        if (!name.empty())
            names.insert(name);
    return !names.empty();
}

bool Content::Has(std::string_view name)
{
    return names.contains(name) || provided.contains(name);
}

std::filesystem::path Content::PathOf(std::string_view name)
{
    return names.contains(name) ? folder / name : std::filesystem::path();
}

std::optional<std::string> Content::Read(std::string_view name, size_t from, size_t size)
{
    // The offset is limited to the text's size because substr throws if it starts past the end.
    if (const auto found = provided.find(name); found != provided.end())
        return found->second.substr(std::min(from, found->second.size()), size);

    // Opens the file at its end, so that tellg returns its size.
    std::ifstream file(PathOf(name), std::ios::binary | std::ios::ate);
    if (!names.contains(name) || !file)
        return {};

    const auto whole = static_cast<size_t>(file.tellg());
    // Keeps the subtraction below from wrapping around. In a file of 10 bytes, from = 8 and size =
    // 5 read 2 bytes, and from = 20 gives an empty string, not nullopt.
    from = std::min(from, whole);
    std::string text(std::min(size, whole - from), '\0');
    file.seekg(static_cast<std::streamoff>(from));
    file.read(text.data(), static_cast<std::streamsize>(text.size()));
    return text;
}

std::vector<std::string> Content::List(std::string_view prefix)
{
    std::set<std::string> found;
    // In sorted order, names with the same prefix are adjacent, so the loop can stop at the first
    // one that differs.
    for (auto name = names.lower_bound(prefix); name != names.end() && name->starts_with(prefix); ++name)
        found.insert(*name);
    for (auto text = provided.lower_bound(prefix); text != provided.end() && text->first.starts_with(prefix); ++text)
        found.insert(text->first);
    return {found.begin(), found.end()};
}

void Content::Provide(std::string_view name, std::string text)
{
    provided.insert_or_assign(std::string(name), std::move(text));
}

void Content::ForgetProvided()
{
    provided.clear();
}
