#include "engine/storage/Files.h"

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <set>

namespace {

/// Folders of src. A header includes only what stands before its own, and so do the sources of the first two, which are
/// a library; other sources may use them all but the screens.
constexpr std::string_view kFolders[] = { "base", "engine", "settings", "core", "tables", "services", "net", "util",
    "ui", "features", "tutorial", "platform", "app", "battle", "protocol", "screens" };

ptrdiff_t PlaceOf(std::string_view path)
{
    return std::ranges::find(kFolders, path.substr(0, path.find('/'))) - std::begin(kFolders);
}

bool IsUpwards(std::string_view file, std::string_view included)
{
    constexpr ptrdiff_t kLibrary = 2;
    const ptrdiff_t from = PlaceOf(file), to = PlaceOf(included);
    return to < std::ssize(kFolders) && from < to
        && (file.ends_with(".h") || from < kLibrary || included.starts_with("screens/"));
}

std::vector<std::string> IncludesOf(const std::string& text)
{
    constexpr std::string_view kInclude = "\n#include \"";
    std::vector<std::string> files;
    for (size_t at = text.find(kInclude); at != std::string::npos; at = text.find(kInclude, at + 1)) {
        const size_t begin = at + kInclude.size();
        files.push_back(text.substr(begin, text.find('"', begin) - begin));
    }
    return files;
}

}

TEST(Folders, IncludeOnlyWhatStandsBelowThem)
{
    const std::filesystem::path root = std::filesystem::path(Files::ContentRoot()) / "../src";
    std::set<std::string> upwards;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        const std::string file = entry.path().lexically_relative(root).generic_string();
        if (!file.ends_with(".h") && !file.ends_with(".cpp")) {
            continue;
        }
        for (const std::string& included : IncludesOf("\n" + Files::Read(entry.path().string()).value_or(""))) {
            if (IsUpwards(file, included)) {
                upwards.insert(file + " -> " + included);
            }
        }
    }
    EXPECT_EQ(upwards, std::set<std::string>());
}
