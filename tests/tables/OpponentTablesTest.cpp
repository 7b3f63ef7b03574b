/*
 * Checks how computer-played opponents get their formations, stars, guilds, skills, beasts and
 * props. The tables first narrow their rows by score, battles, streak or level and then often draw
 * by weight. Where a draw remains, a case either leaves one possible outcome, scripts the draws,
 * or repeats them and looks at the set or the share of results. The player's data serves as input,
 * so cases set wins and streaks before they ask.
 */
#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/battle/AIPropTables.h"
#include "tables/battle/AITreasureTables.h"
#include "tables/battle/OpponentStars.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tests/core/TableRows.h"
#include "util/room/FormationJson.h"

#include <gtest/gtest.h>
#include <set>

namespace {

/// What the program gives to the opponents that it plays. Draws can't be foreseen, so most cases leave no choice or
/// look at many of them.
class OpponentTables : public testing::Test {
protected:
    ~OpponentTables() override { ResetAllManagers(); }

    static constexpr int kMany = 300;
};

TEST_F(OpponentTables, NewPlayersMeetReservedFormations)
{
    TablePvPAI& table = TablePvPAI::Instance();
    LoadRows(table,
        { { { 0, "1" }, { 3, "-1" }, { 4, "-1" } }, { { 0, "2" }, { 3, "-6" }, { 4, "-6" } },
            { { 0, "3" }, { 3, "0" }, { 4, "500" } }, { { 0, "4" }, { 3, "500" }, { 4, "900" } } });
    PlayerData::Instance().Level = 40; // which doesn't matter
    struct Case {
        int battles, score;
        bool ranked;
        Ints ids;
    };
    // After 3 and 10 ranked battles the rows marked -1 and -6 are met. Without rank, or after 15
    // battles, the score decides, both ends included, which is why 500 fits two rows.
    const Case cases[] = { { 3, 500, true, { 1 } }, { 10, 500, true, { 2 } }, { 10, 500, false, { 3, 4 } },
        { 15, 500, true, { 3, 4 } }, { 15, 901, true, {} } };
    for (const Case& c : cases) {
        PlayerData::Instance().SumWin = c.battles;
        EXPECT_EQ(table.GetScoreTypeList(c.score, c.ranked), c.ids) << c.battles << " battles, score " << c.score;
    }

    LoadText(TableNewbeePVPRobot::Instance(), "1\t10\t1,1\n2\t11\t5\n3\t12\t5,2");
    PlayerData& player = PlayerData::Instance();
    player.SumWin = 5;
    player.CurWinStreak = 2;
    // Wins and streak are minimums: 5 and 2 satisfy "1,1", and the first fitting row not yet used
    // wins. Row 2 names no streak and is passed over, so row 3 follows once type 10 is used. A
    // streak of 1 then falls short of its 2.
    EXPECT_EQ(TableNewbeePVPRobot::Instance().TryGetData()->type, 10);
    player.NewbeeRobotFormationUsedList = { 10 };
    EXPECT_EQ(TableNewbeePVPRobot::Instance().TryGetData()->type, 12);
    player.CurWinStreak = 1;
    EXPECT_FALSE(TableNewbeePVPRobot::Instance().TryGetData());
}

TEST_F(OpponentTables, RescueEnemiesGrowWithTheScore)
{
    const TableAIDataCaculator& table = TableAIDataCaculator::Instance();
    EXPECT_FALSE(table.GetDataByScore(5));
    LoadText(TableAIDataCaculator::Instance(), "1\t100\n2\t200\n3\t300");
    // The chosen row is the last one whose score lies below the given one, so 300 is still row 2.
    // Where no row lies below, the first one serves.
    const std::pair<int, uint32_t> cases[] = { { 50, 1 }, { 100, 1 }, { 300, 2 }, { 301, 3 } };
    for (const auto& [score, id] : cases) {
        EXPECT_EQ(table.GetDataByScore(score)->id, id) << score;
    }
}

TEST_F(OpponentTables, StarsGoToOneUnitEach)
{
    FormationData formation;
    for (const int place : { 1, 2 }) {
        formation.actorsDic.Set(place, MakePtr<NewActorData>());
        formation.actorsDic.Get(place)->typeId = 10000 + place;
    }
    for (const int place : { 3, 7 }) {
        formation.boardsDic.Set(place, MakePtr<NewBoardData>());
        formation.boardsDic.Get(place)->typeId = place == 3 ? 10010 : 20006;
    }
    // The draws are scripted, and the list must hold a number for each one asked for, as front()
    // needs an element. The upper bound is exclusive; a bound of 0 or 1 allows just 0.
    Ints draws = { 1, 0, 2, 0, 0, 0, 0, 0 };
    const auto draw = [&draws](int min, int max) {
        const int drawn = draws.front();
        draws.erase(draws.begin());
        EXPECT_TRUE(min == 0 && drawn <= std::max(0, max - 1)) << drawn << " of " << max;
        return drawn;
    };
    const auto stars = [](int entry, const NewUnitData& unit, bool) { return unit.typeId == 20006 ? 0 : entry + 1; };
    // The list says how many units an entry raises: entry 0 one, entry 1 two, entry 2 one. The
    // function above turns these entries into 1, 2 and 3 stars, or 0 for board 20006. A unit once
    // drawn is not drawn again, so the four draws reach four units.
    OpponentStars(formation, draw, stars).Add({ 1, 2, 1 });
    // An animal, a board that keeps its form, the other animal, a board that isn't to rise.
    EXPECT_EQ(formation.actorsDic.Get(1)->typeId, 20001);
    EXPECT_EQ(formation.actorsDic.Get(1)->star, 1);
    EXPECT_EQ(formation.boardsDic.Get(3)->typeId, 10010);
    EXPECT_EQ(formation.boardsDic.Get(3)->star, 2);
    EXPECT_EQ(formation.actorsDic.Get(2)->star, 2);
    EXPECT_EQ(formation.boardsDic.Get(7)->star, 0);
    EXPECT_EQ(formation.boardsDic.Get(7)->typeId, 20006);

    constexpr int kFrozen = 10'000;
    int count = 0;
    // Throws after 10,000 draws, so that a loop over the whole count fails the test instead of
    // holding it up. Adding has to stop once the units are used up.
    const auto first = [&count](int, int) { return ++count > kFrozen ? throw std::runtime_error("It never ends") : 0; };
    EXPECT_NO_THROW(OpponentStars(formation, first, stars).Add({ INT32_MAX })) << "a server may send any number";
}

TEST_F(OpponentTables, ALionNeverHasMoreStarsThanCount)
{
    FormationData team;
    team.actorsDic.Set(1, MakePtr<NewActorData>());
    team.actorsDic.Get(1)->typeId = Animals::Type(Species::Lion);
    LoadRows(TablePvPAI::Instance(), { { { 0, "1" }, { 2, Util::GetFormationToJson(team) }, { 4, "900" } } });
    LoadText(TableStarPower::Instance(), "1\t60\t0.1\n2\t70\t0.2");
    // Enough battles to leave the reserved formations behind, so that the single row is found by
    // its score.
    PlayerData::Instance().SumWin = 20;
    const auto met = Util::GetJosnToFormationData(TablePvPAI::Instance().GetFormationStr(0, {}, 0, 0, 1));
    EXPECT_EQ(met->actorsDic.Get(1)->typeId, Animals::HeroType(Species::Lion));
    EXPECT_EQ(met->actorsDic.Get(1)->star, 2);
}

TEST_F(OpponentTables, GuildsComeWithTheLevel)
{
    TableAIGuild& guilds = TableAIGuild::Instance();
    LoadText(guilds, "1\t1\ta\t10\n2\t2\tb\t10");
    std::set<std::string> names;
    for (int i = 0; i < kMany; ++i) {
        EXPECT_FALSE(guilds.GetRandomAI(4));
        const auto guild = guilds.GetRandomAI(1000); // all of them have one
        ASSERT_TRUE(guild);
        names.insert(guild->name);
    }
    EXPECT_EQ(names.size(), 2u);
}

TEST_F(OpponentTables, SkillsAreOfDifferentKindsAndWithinTheirLevels)
{
    // The levels of both kinds run from 1 to 4.
    LoadRows(TableTreasureSkill::Instance(),
        { { { 0, "14" }, { 1, "70" }, { 3, "4" }, { 8, "9" } }, { { 0, "21" }, { 1, "71" }, { 3, "1" }, { 8, "9" } },
            { { 0, "22" }, { 1, "71" }, { 3, "2" }, { 8, "9" } },
            { { 0, "24" }, { 1, "71" }, { 3, "4" }, { 8, "9" } } });
    TableTreasureSkillForAI& table = TableTreasureSkillForAI::Instance();
    LoadText(table, "1\t500\t\t3,1\t5,1\t70,1;71,5\t0,1\t0,1\t70,1\n2\t1000\t\t1,1\t1,1\t71,1\n3\t2000");
    // Row 1 asks for three skills with a level cell of 5: there are two kinds to draw from, and
    // the level is held at 4. In row 2 a cell of 1 leads to skill 22, of level 2, so these cells
    // count from zero.
    const Ints both = table.GetSkillIDList(999, true, false);
    EXPECT_EQ(std::set<int>(both.begin(), both.end()), (std::set<int> { 14, 24 })) << "there are only two kinds";
    EXPECT_EQ(table.GetSkillIDList(1000, true, false), (Ints { 22 }));
    EXPECT_TRUE(table.GetSkillIDList(999, false, false).empty());
    EXPECT_TRUE(table.GetSkillIDList(499, true, false).empty()) << "below the first score";
    std::set<size_t> counts;
    // By its score, 0 would find no row; the last argument sets the score aside. Rows 1, 2 and 3
    // yield two, one and no skills.
    for (int i = 0; i < kMany; ++i) {
        counts.insert(table.GetSkillIDList(0, true, true).size());
    }
    EXPECT_EQ(counts, (std::set<size_t> { 0, 1, 2 })) << "the arcade draws from all rows";
}

TEST_F(OpponentTables, BeastsAreDrawnByWeight)
{
    TableBeastForAI& table = TableBeastForAI::Instance();
    LoadText(table, "1\t100\n2\t200");
    EXPECT_FALSE(table.GetDataBySocre(99));
    EXPECT_EQ(table.GetDataBySocre(200)->id, 2u);
    EXPECT_EQ(TableBeastForAI::GetWeightNumber({}), (Ints { 0, 0 }));
    int heavy = 0;
    for (int i = 0; i < kMany; ++i) {
        // Weights 1, 0 and 9 bring up 9 about 270 times in 300. The bounds of 225 and 300 leave
        // enough room that chance hardly ever fails the test.
        heavy += TableBeastForAI::GetWeightNumber({ { 7, 1 }, { 8, 0 }, { 9, 9 } })[0] == 9;
    }
    EXPECT_GT(heavy, kMany * 3 / 4); // nine tenths
    EXPECT_LT(heavy, kMany);
}

TEST_F(OpponentTables, PropsFollowLevelScoreAndAnimals)
{
    // The array is shared by the whole program, so the old one is kept and put back at the end. A
    // place for a prop opens at each of these levels.
    const Ints unlock = std::exchange(GameDefines::PropMapUnlockArr, { 1, 3, 5, 7, 9 });
    PlayerData::Instance().CurWinStreak = 1;
    // prop 2 suits the opponent's animals only when a 10005 stands on the other side
    LoadText(TablePropAI::Instance(),
        "1\t0\t\t\t\t\t\t1\t0\n2\t0\t\t\t\t\t\t1\t0\n3\t1\t10005\t\t\t\t\t1\t0\n4\t9\t\t\t\t\t\t1\t500");
    const auto props = [](int score, int level) {
        Ints ids;
        for (const auto& prop : TablePropAI::Instance().GetAIPropList({ 10001 }, { 10005, 10005 }, score, level)) {
            EXPECT_EQ(prop->stars, 1);
            ids.push_back(prop->propId);
        }
        return ids;
    };
    // Level 4 opens two places, at 1 and 3. With more props than places they are drawn by weight:
    // at score 0 prop 3 has the sole weight, and 0 fills the second place. When there is a place
    // for each prop, weights don't matter and they come in row order. Prop 4 needs a score of 500.
    EXPECT_EQ(props(0, 0), Ints());
    EXPECT_EQ(props(0, 1), (Ints { 3 }));
    EXPECT_EQ(props(0, 4), (Ints { 3, 0 })) << "no weight is left";
    EXPECT_EQ(props(0, 9), (Ints { 1, 2, 3 }));
    EXPECT_EQ(props(500, 7), (Ints { 1, 2, 3, 4 }));
    GameDefines::PropMapUnlockArr = unlock;
}

TEST_F(OpponentTables, PropWeightsMultiply)
{
    // The exponent in the weights below is the streak less one. Columns 2 and 4 multiply by 5 and
    // columns 3 and 5 by 2, times the number of such animals: 10005 stands there twice, 10002
    // three times. Column 6 divides by 10 for its animal.
    PlayerData::Instance().CurWinStreak = 3;
    // 1: 1 · 5·2 · 2·1 / 10·1 · 0.5² = 0.5, rounded up; 2: 1 · 5·1 · 2·3 · 3² = 270
    LoadText(TablePropAI::Instance(),
        "1\t1\t10005\t10006\t\t\t10001\t0.5\t0\n2\t1\t\t\t10001\t10002\t\t3\t0\n3\t0\t\t\t\t\t\t1\t0");
    int second = 0;
    for (int i = 0; i < kMany; ++i) {
        const auto props
            = TablePropAI::Instance().GetAIPropList({ 10001, 10002, 10002, 10002 }, { 10005, 10006, 10005 }, 0, 3);
        ASSERT_EQ(props.size(), 2u);
        // Two places are open and prop 3 has no weight, so chance settles just the order. With
        // weights 1 and 270, prop 2 comes first in about 270 of 271 draws.
        second += props[0]->propId == 2;
    }
    EXPECT_GT(second, kMany * 9 / 10);
}

}
