/*
 * Wins battles in several modes and compares what the screens say about the reward with what the
 * player's account on the server gains. The parameterized test counts the items before it enters a
 * mode, taps its way in, reads the promise if that mode has one, wins, and then sets the result's
 * list against the difference in the account. Two plain tests cover the streak counters and the
 * gold of a ranked win.
 */
#include "core/player/PlayerScores.h"
#include "engine/widget/Label.h"
#include "settings/ItemSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/room/ItemTables.h"
#include "tests/journey/Sight.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/kit/Price.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"

namespace {

struct Fight {
    const char* name;
    EUIResID screen = UIID_ChooseMode;
    std::vector<const char*> taps {}; // none: a quick duel
    const char* promise = nullptr; // what lists the prize before the fight
};

// Each row is one run of the parameterized test. The first name doubles as the name of the test,
// so it has to be unique and made of letters and digits only. The last tap must be the one that
// starts the battle, because the promise is read right before it.
const Fight kFights[] = {
    { "QuickDuel" },
    { "Stage", UIID_StageNew, { "FR_Bottom/BT_Battle", "FR_Detail/BT_Start" } },
    { "DailyChallenge", UIID_DailyChallenge, { "FR_LeftButton/3", "Stages/0/BT_5_Battle" }, "Stages/0" },
    { "Brawl", UIID_ArcadeMode, { "Week/0" }, "UI_ArcadeMode" },
    { "Coop", UIID_CoopeationBoss,
        { "FR_Choose/0/BT_Enter", "BT_CreateRoom", "FR_Prograss", "BT_Quickly", "确定" }, // alone
        "UI_CoopeationRoom" },
};

/// Every mode whose result lists what the victory brings.
class FightRewardsJourney : public DuelJourney, public testing::WithParamInterface<Fight> {
protected:
    using Amounts = std::map<int, int64_t>; // by item

    Amounts Owned()
    {
        // Takes a count for each row of the item table, including items he has none of. Two calls
        // therefore yield the same keys, and a lookup of an earlier count with at() finds its
        // entry.
        Amounts owned;
        OnServer([&](Player& him) {
            for (const DataItem& item : Rules::Rows<TableItem>()) {
                owned[static_cast<int>(item.id)] = Rewards::Count(him, static_cast<int>(item.id));
            }
        });
        return owned;
    }
    // Maps each item shown below the given screen to its amount as displayed. The screen must be
    // open, since at(0) throws when nothing is found.
    static std::map<int, std::string> Listed(std::string_view screen)
    {
        std::map<int, std::string> listed;
        for (const auto& cell : Sight::Find(screen).at(0)->AllBelow<FloatGoodsItemInstance>(false)) {
            for (const Ref<Label>& label : Sight::Labels(cell->GetNode())) {
                std::string words = Sight::Words(*label);
                // Drops a leading multiplication sign, so that "x20" becomes "20". A label of
                // nothing but such signs becomes empty, and one that doesn't start with a digit is
                // no amount; both are passed over.
                words.erase(0, words.find_first_not_of("xX"));
                if (!words.empty() && isdigit(words[0])) {
                    listed[cell->Item()] = words;
                }
            }
        }
        return listed;
    }
};

/// Those of an event fall beside the victory's own, and the grade's coins are for its rights. Diamonds are one purse
/// with two items.
bool IsOfTheVictory(int item)
{
    constexpr int kClover = 81135, kFeather = 81136, kGradeCoins = 80021;
    return item != kClover && item != kFeather && item != kGradeCoins && item != Rewards::kFreeDiamonds;
}

}

TEST_F(DuelJourney, AQuickWinEndsTheRowOfDefeats)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Two defeats in a row are set up first, so that the zero expected below can only come
        // from the win.
        him.SetAll({ { "cur_win_streak_counts", 0 }, { "cur_lose_streak_counts", 2 }, { "favoriteAnimalID", 0 } });
    });
    Search(GameType::Relex);
    WinBattle();
    AwaitSettlement();
    EXPECT_EQ(PlayerScores::Instance().CurWinStreak, 1);
    EXPECT_EQ(PlayerScores::Instance().CurLoseStreak, 0); // so he isn't asked for another team
}

TEST_F(DuelJourney, ARankedWinPaysWhatItsLeagueTells)
{
    StartAsVeteran();
    Open(UIID_RankFight);
    Tap("BT_intro");
    const int told = NumberOr(Read("当前段位/FR_BananaWin"));
    GoHome();
    // Counted after the league's page is closed and right before the search, so that the
    // difference is what the duel itself has brought.
    const int64_t gold = Kit::Owned(Kit::kGold);
    Search();
    WinBattle();
    AwaitSettlement();
    EXPECT_EQ(Kit::Owned(Kit::kGold) - gold, told);
}

TEST_P(FightRewardsJourney, WhatIsPromisedAndWhatTheResultListsIsWhatArrives)
{
    StartAsVeteran();
    const Amounts before = Owned();
    Open(GetParam().screen);
    std::map<int, std::string> promised;
    for (const char* button : GetParam().taps) {
        // The tap that follows leaves the screen with the promise, so this is the last moment to
        // read it.
        if (GetParam().promise && button == GetParam().taps.back()) {
            promised = Listed(GetParam().promise);
        }
        Tap(button);
    }
    if (GetParam().taps.empty()) {
        Search(GameType::Relex);
    }
    WinBattle();
    AwaitSettlement();
    Wait(4);
    std::map<int, std::string> listed = Listed(Shows("UI_Account") ? "UI_Account" : "UI_StageAccount");
    std::erase_if(
        listed, [](const auto& cell) { return cell.first == GameDefines::ExpItem || !IsOfTheVictory(cell.first); });
    std::map<int, std::string> arrived;
    for (const auto& [item, count] : Owned()) {
        // Only gains count: an item that went from 5 to 8 arrives as 3, while one that was spent
        // is left out.
        if (count > before.at(item) && IsOfTheVictory(item)) {
            // The screens show shortened text, so the gain goes through a formatter too and the
            // maps are compared as words.
            arrived[item] = Util::PetMoneyConvert(count - before.at(item));
        }
    }
    // Without this, a fight that lists nothing and brings nothing would pass as equal.
    EXPECT_FALSE(arrived.empty());
    EXPECT_EQ(listed, arrived);
    if (GetParam().promise) {
        EXPECT_EQ(promised, arrived);
    }
}

INSTANTIATE_TEST_SUITE_P(Modes, FightRewardsJourney, testing::ValuesIn(kFights),
    [](const testing::TestParamInfo<Fight>& fight) { return std::string(fight.param.name); });
