/*
 * Checks how the event tables choose, order and merge rows, using a few rows written as
 * tab-separated text in place of the game's data. LoadText fills a shared table instance, the test
 * calls its lookup methods, and the expected ids show which rows were chosen and in what order.
 * Rows that must not be found are mixed in, with another type or group. The fixture puts the
 * shared state back after each test.
 */
#include "core/Manager.h"
#include "settings/GameDefines.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/events/WishTables.h"
#include "tables/stages/ForestTables.h"

#include <gtest/gtest.h>

namespace {

// Keeps order and duplicates, so a comparison with the result also checks the sorting. The
// pointers must not be null.
template <class Row> std::vector<int> EventIds(const std::vector<const Row*>& rows)
{
    std::vector<int> ids;
    for (const Row* row : rows) {
        ids.push_back(static_cast<int>(row->Id));
    }
    return ids;
}

// The same condition stands in the row texts as "ParamCondition,2".
const Strings kSecond = { "ParamCondition", "2" }; // the group of a running event

class EventTables : public testing::Test {
protected:
    // Runs even after a failed assertion, so neither the opening time nor rows loaded by one test
    // reach the next.
    ~EventTables() override
    {
        GameDefines::serverOpenTime = {};
        ResetAllManagers();
    }
};

TEST_F(EventTables, ShowTheEditionThatRuns)
{
    TableEvent15_gift& gifts = TableEvent15_gift::Instance();
    LoadText(gifts,
        "1\t40\t\t0\t80001,5\t0\tParamCondition,2\t0\t9\n2\t40\t\t0\t\t0\tParamCondition,2\t0\t1\n"
        "3\t40\t\t0\t\t0\tParamCondition,1\t0\t0\n4\t41\t\t0\t\t0\tParamCondition,2\t0\t0\n5\t40\t\t0\t\t0\tOther,2");
    // Row 2 has priority 1 and comes before row 1 with 9. Row 3 has another group number, row 4
    // another type, and row 5 another condition with the same number.
    EXPECT_EQ(EventIds(gifts.getList(40, kSecond)), (Ints { 2, 1 })) << "by priority";
    // The count of item 80001 is multiplied by ten: 5 in the text becomes 50.
    EXPECT_EQ(gifts[1]->rewards, (IntLists { { 80001, 50 } }));

    TableEvent15_Chest& chests = TableEvent15_Chest::Instance();
    LoadText(chests, "1\t9\t2\t5,1\t0\t0\tParamCondition,2\n2\t31\t2\t5,1\t0\t3\tParamCondition,2");
    EXPECT_EQ(chests.GetBigAward(31, kSecond, 2)->Id, 2u);
    // Neither row has 30; the lookup still answers with row 1, which has 9 in that place.
    EXPECT_EQ(chests.GetBigAward(30, kSecond, 2)->Id, 1u);

    TableEvent17_ForestStore& store = TableEvent17_ForestStore::Instance();
    LoadText(store,
        "1\t\t\t0\t2\t71\t48\tParamCondition,2\n2\t\t\t0\t1\t72\t48\tParamCondition,2\n"
        "3\t\t\t0\t2\t73\t48\tParamCondition,2\n4\t\t\t0\t3\t74\t48\tParamCondition,1");
    std::vector<std::pair<int, int>> tabs;
    for (const auto& [tab, name] : store.GetTabs(48, kSecond)) {
        tabs.emplace_back(tab, name);
    }
    // Tabs keep the order of their first row, so 2 precedes 1, and tab 2 keeps the name 71
    // although row 3 says 73.
    EXPECT_EQ(tabs, (std::vector<std::pair<int, int>> { { 2, 71 }, { 1, 72 } }));
    EXPECT_EQ(EventIds(store.getListByType(2, 48, kSecond)), (Ints { 1, 3 }));
}

TEST_F(EventTables, MissionsGoByTheWeekInWhichTheEventBegins)
{
    GameDefines::serverOpenTime = DateTime(2026, 3, 2);
    TableMainActivity& calendar = TableMainActivity::Instance();
    // the same event in the first, the third and the fifth week
    const std::string days[] = { "1", "15", "29" };
    std::string rows;
    for (int i = 0; i < 3; ++i) {
        rows += Format("{0}\t0\t37\t0\t0\t2\t0\t0\t{1}\t7\t0\t\t\t\tOpenServerTimeCondition,1\n", i + 1, days[i]);
    }
    LoadText(calendar, rows);
    TableEvent15_Mission& missions = TableEvent15_Mission::Instance();
    std::string text;
    // Loaded from week 3 down to 1, so the right answer cannot come from the order of the rows.
    for (int week = 3; week > 0; --week) {
        text += Format("{0}\t37\t1\t0\t\t\t\t\t0\t0\tOpenServerTimeCondition,{0},0\n", week);
    }
    LoadText(missions, text + "9\t37\t1\t0\t\t\t\t\t0\t0\tParamCondition,1");
    // Day 15 falls in week 3 and gets row 3. Day 29 falls in week 5, which has no row, and gets
    // the latest one, again 3.
    const std::pair<int, int> cases[] = { { 1, 1 }, { 2, 3 }, { 3, 3 } };
    for (const auto& [event, week] : cases) {
        EXPECT_EQ(EventIds(missions.getList(37, *calendar[event])), (Ints { week })) << event;
    }
}

TEST_F(EventTables, WishesAdvanceStepByStep)
{
    TableWishProcess& steps = TableWishProcess::Instance();
    LoadText(steps, "1\t\t10\t\t7\n2\t\t99\t\t8\n3\t\t30\t\t7\n4\t\t60\t\t7");
    struct Case {
        int wishes, reached, min, max;
    };
    // Group 7 has steps at 10, 30 and 60. With 45 wishes two are reached and the range is 30 to
    // 60; past the last step both ends are 60. Exactly 10 already counts as reached.
    for (const auto& [wishes, reached, min, max] :
        { Case { 0, 0, -1, -1 }, { 5, 0, -1, -1 }, { 10, 1, 10, 30 }, { 45, 2, 30, 60 }, { 100, 3, 60, 60 } }) {
        int from = -1;
        int to = -1;
        EXPECT_EQ(steps.SearhID(7, wishes, from, to), reached) << wishes;
        EXPECT_EQ(std::pair(from, to), std::pair(min, max)) << wishes;
    }
    // The index counts from 0, so 2 is the third step and 3 is past the end, which gives 0.
    EXPECT_EQ(steps.GetWishNum(7, 2), 60);
    EXPECT_EQ(steps.GetWishNum(7, 3), 0);

    TableWishTask& tasks = TableWishTask::Instance();
    std::string rows;
    for (int id = 1; id <= 7; ++id) {
        rows += Format("{0}\t0\t\t\t\t0\t0\t3\n", id);
    }
    LoadText(tasks, rows);
    // Seven rows match but at most five are counted, leaving 0 to 4 as valid indexes.
    EXPECT_EQ(tasks.GetCount(3), 5);
    EXPECT_FALSE(tasks.GetByIndex(3, 5));

    TableWishDaily& daily = TableWishDaily::Instance();
    LoadText(daily, "1\t\t\t1\n2\t\t\t5\n3\t\t\t10");
    // The highest row whose level is reached wins; level 0, below them all, still gets the first.
    const std::pair<int, uint32_t> offers[] = { { 0, 1 }, { 4, 1 }, { 5, 2 }, { 10, 3 }, { 99, 3 } };
    for (const auto& [level, offer] : offers) {
        EXPECT_EQ(daily.GetDataByLevel(level)->ID, offer) << level;
    }
}

TEST_F(EventTables, BooksRiseWithTheirProgress)
{
    TableBook& books = TableBook::Instance();
    LoadText(books, "1\t1\t1\t70\t3\t0\n2\t2\t1\t71\t3\t0\n3\t1\t2\t70\t3\t20\n4\t1\t3\t70\t3\t50");
    // Book 70 needs 0, 20 and 50 for its three levels, so 19 stays at 1 and 20 gives 2.
    const std::pair<int, int> cases[] = { { -1, 0 }, { 19, 1 }, { 20, 2 }, { 99, 3 } };
    for (const auto& [progress, level] : cases) {
        EXPECT_EQ(books.GetCanMaxLevel(70, progress), level) << progress;
    }
    EXPECT_EQ(books.GetDataByItemIdAndHonorLevel(70, 3)->id, 4u);
    EXPECT_FALSE(books.GetDataByItemIdAndHonorLevel(70, 0));
    // Rows 1, 3 and 4 are levels of one book, which is listed once.
    EXPECT_EQ(books.GetListByType(1).size(), 1u);
}

TEST_F(EventTables, PrizesAreListedOnce)
{
    TableEventXunBao& hunt = TableEventXunBao::Instance();
    LoadText(hunt, "1\t5,1\t1\n2\t8,1\t0\n3\t7,1\t1\n4\t5,9\t1");
    EXPECT_EQ(hunt.ProtectedItems(), (Ints { 5, 7 }));

    TableEvent16Chest& chests = TableEvent16Chest::Instance();
    std::string rows;
    for (const int type : { 2, 1, 2, 3 }) {
        // rows is the text so far, so its size counts characters: the ids are 1, 31 and so on,
        // rising and therefore unique.
        rows += Format("{0}\t39\t{1}\t\t0\t0\t\tParamCondition,2\n", rows.size() + 1, type);
    }
    LoadText(chests, rows);
    EXPECT_EQ(chests.GetChestTypeList(39, kSecond), (Ints { 2, 1, 3 }));

    TableEvent09& recharge = TableEvent09::Instance();
    LoadText(recharge, "1\t6\t80001,1\t\t\t\t0\tA\n2\t30\t5,1\t20019\t\t\t0\tA\n3\t98\t5,1\t20025\t\t\t0\tA");
    // Row 1 names no hero, so the first row that does is returned.
    EXPECT_EQ(recharge.GetHeroID("A")->ID, 2u);
    EXPECT_EQ(recharge.GetRewards().Get("A").Get(1), (IntLists { { 80001, 10 } }));

    TableScratchCard& cards = TableScratchCard::Instance();
    LoadText(cards, "1\t\t\t80001,100;3001,1\t5,5");
    // The tenfold rule for 80001 holds inside this text too, while 3001 keeps its count. The
    // second argument counts from 1, and 4 yields an empty text.
    EXPECT_EQ(cards.GetTotalData(1, 1), "80001,1000;3001,1");
    EXPECT_EQ(cards.GetTotalData(1, 2), "5,5");
    EXPECT_EQ(cards.GetTotalData(1, 4), "");
}

}
