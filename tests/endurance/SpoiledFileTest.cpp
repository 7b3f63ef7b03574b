/*
 * Starts the program again and again on a data folder in which one file is missing, empty or cut
 * in half, and expects the player to find what he had. A first run creates the account, a password
 * and a preference. Each later run works on a damaged copy, so the sound folder stays as the
 * pattern for the next. What is compared is one line of player ID, stored password and preference.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "settings/GameDefines.h"
#include "tests/Setup.h"
#include "tests/TempFolder.h"
#include "tests/endurance/Monkey.h"
#include "ui/framework/UIFactory.h"

#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;

/// Starts the program on this data folder, and goes as far as the home screen. What the player has there is told.
std::string ComeHome(const std::string& data, bool isFirst)
{
    Options options;
    options.headless = true;
    options.seconds = 1; // it doesn't begin anew, as a walk does
    options.variables = { { "data", data }, { "account", "newcomer" }, { "entry_popups", "0" } };
    std::string found;
    RunProgram(options, [&] {
        Walker walker("");
        if (isFirst) {
            walker.LogIn();
        }
        walker.Await("home", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        // Gives the player something that could be lost; later runs just read it back.
        if (isFirst) {
            GameDefines::SetPassword("secret1");
            Preferences::SetInt("seen", 7);
        }
        found = Format(
            "{0} {1} {2}", PlayerProfile::Instance().ID, GameDefines::StoredPassword(), Preferences::GetInt("seen"));
    });
    // Saved before the client is ended, as the next start has to find the preference on disk.
    // Client and variables are then renewed, so that the next run doesn't live on what this one
    // left in memory.
    Preferences::Save();
    EndClient();
    Variables::Reload();
    return found;
}

/// All, but only one table and one picture.
std::vector<fs::path> FilesBelow(const std::string& folder)
{
    std::map<fs::path, std::vector<fs::path>> byFolder;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) {
            byFolder[entry.path().parent_path()].push_back(entry.path());
        }
    }
    std::vector<fs::path> files;
    for (auto& [parent, all] : byFolder) {
        // The order of a directory walk is unspecified; sorting makes the one file that is kept
        // the same in each run.
        std::ranges::sort(all);
        const bool areAlike = parent.filename() == "Tables" || parent.filename() == "pictures";
        all.resize(areAlike ? 1 : all.size());
        files.insert(files.end(), all.begin(), all.end());
    }
    return files;
}

}

TEST(SpoiledFile, WhicheverItIsThePlayerHasWhatHeHad)
{
    const TempFolder device;
    const std::string data = device / "data", damaged = device / "damaged";
    Files::Write(data + "/settings.txt", "entry_popups = 0\nverbose = 1\n");
    const std::string had = ComeHome(data, true);
    // An undamaged restart must already bring everything back, or the comparisons below would say
    // nothing about damage.
    ASSERT_EQ(ComeHome(data, false), had);
    const bool isLong = EnduranceFactor() > 1; // else each file is spoiled in one way
    size_t count = 0;
    for (const fs::path& file : FilesBelow(data)) {
        const std::string whole = Files::Read(file.string()).value();
        // In this order: the file is gone, it is empty, its first half is left.
        const std::optional<std::string> ways[] = { std::nullopt, "", whole.substr(0, whole.size() / 2) };
        // In a short run the ways take turns: the first file is removed, the second emptied, the
        // third halved, the fourth removed again. A long run starts at 0 and goes through all
        // three.
        const size_t first = isLong ? 0 : count++ % std::size(ways);
        for (const auto& left : std::span(ways).subspan(first, isLong ? std::size(ways) : 1)) {
            // The last start may have written into the damaged folder, so each case begins with a
            // new copy.
            fs::remove_all(damaged);
            fs::copy(data, damaged, fs::copy_options::recursive);
            const std::string place = damaged / fs::relative(file, data);
            Files::Remove(place);
            if (left) {
                Files::Write(place, *left);
            }
            EXPECT_EQ(ComeHome(damaged, false), had)
                << Format("{0}, {1} bytes left", place, left ? ToText(left->size()) : "no");
        }
    }
}
