/*
 * Finds screens that nobody can reach. ReadAllThatOpens joins the sources and tables into one
 * text, IsOpened looks in it for a screen's name where it could open the screen, and the test
 * gathers the names without a hit. These must match kClosed in both directions: a listed screen
 * that gains a door fails the test just as an unlisted one without a door does. AddAppComponents
 * has to run first, since screens whose class the table doesn't know are passed over.
 */
#include "app/AppComponents.h"
#include "engine/object/Component.h"
#include "engine/storage/Files.h"
#include "ui/framework/UIConfig.h"

#include <gmock/gmock.h>

#include <filesystem>

namespace {

/// Screens that exist and that nothing opens, each with the reason.
constexpr std::pair<EUIResID, std::string_view> kClosed[] = {
    { UIID_ChooseMode, "the battle hall has taken its place" },
    { UIID_Loading, "the curtain covers scenes that load" },
    { UIID_Stages, "the stage map has taken its place" },
    { UIID_BattleShop, "its stall is always shut" },
    { UIID_Card, "the hub's tabs sell the month cards" },
    { UIID_FreeBattle, "its invitation has no request" },
    { UIID_Eggs, "the beasts' screen shows what hatches" },
    { UIID_Gift, "it only promises" },
    { UIID_Elf, "an elf changes nothing for its owner" },
    { UIID_Bag, "the pack has taken its place" },
    { UIID_UnitChest, "the shop sells the chests" },
    { UIID_EventSunDay, "a picture without an occasion" },
    { UIID_Picture, "no advertisement asks for it" },
    { UIID_BananaModeAds, "the battle hall tells of the day's brawl" },
    { UIID_VIPShop, "it shows none of its goods" },
    { UIID_HeroHall, "the shop summons heroes" },
    { UIID_CatTemp, "posters without an occasion" },
    { UIID_Update, "the update itself tells of a new version" },
    { UIID_AchieveShop, "the street of shops has its goods" },
    { UIID_TrialTowerShopNew, "the street of shops has its goods" },
    { UIID_XunBaoShop, "the street of shops has its goods" },
    { UIID_Lvintro, "animals come out of chests, not with levels" },
    { UIID_ArenaRoom, "who looks at his stage is called to his fight" },
};

/// All that could open a screen: the sources but for the list of screens, and the tables, which hold jumps.
std::string ReadAllThatOpens()
{
    const std::filesystem::path content = Files::ContentRoot();
    std::string all;
    for (const auto& folder : { content.parent_path() / "src", content / "tables" }) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            // Left out by file name alone, in whichever folder the file lies.
            const std::string name = file.path().filename();
            if (file.is_regular_file() && name != "UIConfig.cpp" && name != "EUIResID.h") {
                all += Files::Read(file.path().string()).value_or("");
            }
        }
    }
    return all;
}

/// Named other than to define it, to compare it or to give it a row in a list of screens.
bool IsOpened(std::string_view all, std::string_view screen)
{
    // Compared with the text right before the name, spaces included: "case UIID_Bag" is no door,
    // "PushGamePanel(UIID_Bag" is one.
    constexpr std::string_view kNoDoors[] = { "Screen<", "== ", "!= ", "return ", "case ", "{ ", "PopGamePanel(" };
    for (size_t at = all.find(screen); at != all.npos; at = all.find(screen, at + 1)) {
        const std::string_view before = all.substr(0, at), after = all.substr(at + screen.size(), 1);
        // UIID_Guild is also found inside UIID_GuildList, where the L that follows rules it out.
        // At the end of the text nothing follows, and the name counts as whole.
        const bool isWhole = after.empty() || (std::isalnum(static_cast<unsigned char>(after[0])) == 0 && after != "_");
        if (isWhole && std::ranges::none_of(kNoDoors, [&](auto each) { return before.ends_with(each); })) {
            return true;
        }
    }
    return false;
}

}

TEST(ScreenDoorsTest, EveryScreenCanBeOpenedOrHasAReason)
{
    AddAppComponents();
    const std::string all = ReadAllThatOpens();
    // With little or nothing read, nearly every screen would seem closed; this tells a wrong
    // folder from a missing door.
    ASSERT_GT(all.size(), 1'000'000u);
    std::vector<std::string_view> closed, explained;
    for (int id = UIID_Begin + 1; id < UIID_End; ++id) {
        const auto screen = static_cast<EUIResID>(id);
        const auto config = UIConfig::GetUIConfig(screen);
        // A screen passed over here must not stand in kClosed either, or the lists differ.
        if (config && ComponentTable::Instance().Find(config->screenClass)
            && !IsOpened(all, UIConfig::ScreenName(screen))) {
            closed.push_back(UIConfig::ScreenName(screen));
        }
    }
    for (const auto& [screen, reason] : kClosed) {
        explained.push_back(UIConfig::ScreenName(screen));
    }
    EXPECT_THAT(closed, testing::UnorderedElementsAreArray(explained));
}
