/*
 * Checks the source tree and its documentation instead of the running program. The tests read the
 * files as text, starting from the folder above the content root, and search them with plain
 * patterns. The first two gather what breaks a rule in a set and compare it with an empty one, so
 * that a failure prints all offenders at once. The third ties the numbers of the animals to their
 * sheets.
 */
#include "engine/storage/Files.h"
#include "settings/Animals.h"

#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>

namespace {

/// Folders of src. A header includes only what stands before its own, and so do the sources of the first two, which are
/// a library; other sources may use them all but the screens.
constexpr std::string_view kFolders[] = { "base", "engine", "settings", "core", "tables", "services", "net", "util",
    "ui", "features", "tutorial", "platform", "app", "battle", "protocol", "screens" };

// Only the part before the first slash counts: "net/Net.h" gives 6. An unknown folder, or a file
// that lies in none, gives the number of folders, 16.
ptrdiff_t PlaceOf(std::string_view path)
{
    return std::ranges::find(kFolders, path.substr(0, path.find('/'))) - std::begin(kFolders);
}

// "net/Net.h" may not include "app/APP.h", since 6 is below 12, but "net/Net.cpp" may. An included
// path of no known folder is left alone, and a file of none may include everything, as its place
// is never the lower one.
bool IsUpwards(std::string_view file, std::string_view included)
{
    constexpr ptrdiff_t kLibrary = 2;
    const ptrdiff_t from = PlaceOf(file), to = PlaceOf(included);
    return to < std::ssize(kFolders) && from < to
        && (file.ends_with(".h") || from < kLibrary || included.starts_with("screens/"));
}

std::vector<std::string> IncludesOf(const std::string& text)
{
    // The newline ties the match to the start of a line, so indented or commented includes do not
    // count. The caller puts one before the text for the sake of the first line.
    constexpr std::string_view kInclude = "\n#include \"";
    std::vector<std::string> files;
    for (size_t at = text.find(kInclude); at != std::string::npos; at = text.find(kInclude, at + 1)) {
        const size_t begin = at + kInclude.size();
        files.push_back(text.substr(begin, text.find('"', begin) - begin));
    }
    return files;
}

/// The text of each source of a folder, by its path there.
std::map<std::string, std::string> SourcesIn(std::string_view folder)
{
    const std::filesystem::path root = std::filesystem::path(Files::ContentRoot()) / ".." / folder;
    std::map<std::string, std::string> sources;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        const std::string file = entry.path().lexically_relative(root).generic_string();
        if (file.ends_with(".h") || file.ends_with(".cpp")) {
            sources[file] = Files::Read(entry.path().string()).value_or("");
        }
    }
    return sources;
}

}

TEST(Folders, IncludeOnlyWhatStandsBelowThem)
{
    std::set<std::string> upwards;
    for (const auto& [file, text] : SourcesIn("src")) {
        for (const std::string& included : IncludesOf("\n" + text)) {
            if (IsUpwards(file, included)) {
                upwards.insert(file + " -> " + included);
            }
        }
    }
    EXPECT_EQ(upwards, std::set<std::string>());
}

/// Its examples name files of their own.
TEST(Folders, HoldTheFilesThatTheDocumentationNames)
{
    const std::filesystem::path root = std::filesystem::path(Files::ContentRoot()) / "..";
    // A path ends at the closing backtick or at a space, so the file of a command with arguments
    // is checked too.
    const std::regex file(R"(`((?:src|standin|content|tests|benchmarks|tools|docs)/[\w./-]+)[` ])");
    const std::regex example("[oO]tter|TowerGift|UI_Name");
    std::vector<std::filesystem::path> pages { root / "README.md", root / "content/tables/README.md" };
    std::ranges::copy(std::filesystem::directory_iterator(root / "docs"), std::back_inserter(pages));
    std::set<std::string> missing;
    for (const std::filesystem::path& page : pages) {
        // Whatever else lies in docs counts as an empty page.
        const std::string text = page.extension() == ".md" ? Files::Read(page.string()).value_or("") : "";
        for (std::sregex_iterator each(text.begin(), text.end(), file), end; each != end; ++each) {
            const std::string name = (*each)[1];
            if (!std::regex_search(name, example) && !std::filesystem::exists(root / name)) {
                missing.insert(page.filename().string() + " names " + name);
            }
        }
    }
    EXPECT_EQ(missing, std::set<std::string>());
}

/// settings/Animals.h numbers them: no other constant with an animal's name holds a number of its own.
TEST(Folders, NumberAnimalsInOnePlace)
{
    const std::map<std::string, std::string> game = SourcesIn("src");
    const std::regex row(R"(\n    (\w+) = \d+,)");
    const std::string& catalogue = game.at("settings/Animals.h");
    const std::vector<std::string> names(
        std::sregex_token_iterator(catalogue.begin(), catalogue.end(), row, 1), std::sregex_token_iterator());
    // Names and kAll are compared by index below, so both need the same length and order.
    ASSERT_EQ(names.size(), std::size(Animals::kAll));
    for (size_t i = 0; i < names.size(); ++i) {
        const std::string sheet = Files::ReadContent(Format("animals/{0}.txt", Text::ToLower(names[i]))).value_or("");
        const int number = static_cast<int>(Animals::kAll[i].species);
        EXPECT_TRUE(sheet.starts_with(Format("number\t{0}\n", number))) << "the sheet of the " << names[i];
    }
    for (const auto& sources : { game, SourcesIn("standin") }) {
        for (const auto& [file, text] : sources) {
            for (const std::string& name : names) {
                // The prefix "k", the name and " = " are four characters more than the name, so
                // the digit is looked for there. A constant set from another name passes.
                const size_t at = text.find("k" + name + " = ");
                const bool numbered = at != std::string::npos && std::isdigit(text[at + name.size() + 4]);
                EXPECT_FALSE(numbered && !file.starts_with("engine/")) << file << " numbers the " << name;
            }
        }
    }
}
