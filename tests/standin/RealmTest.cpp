#include "engine/storage/Files.h"
#include "features/ranks/GradeRules.h"
#include "features/shops/UserBuffAdapter.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/guild/club/Guilds.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/room/Units.h"
#include "standin/shops/paying/Payments.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/friends/Friends.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/RechargeTables.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>

namespace {

// A state made up for the tests, with nested records, a map, a set, a date and numbers, so that
// one round trip through a save covers them all.
struct Diary {
    struct Page {
        void Keep(Keeper& keep) { keep(text, when, mood); }
        bool operator==(const Page&) const = default;

        std::string text;
        DateTime when;
        float mood = 0;
    };
    // LongerDiary inherits this name and therefore reads what Diary has saved.
    static constexpr auto kSavedAs = "diary";
    void Keep(Keeper& keep) { keep(pages, readers, locked); }
    bool operator==(const Diary&) const = default;

    std::map<int, std::vector<Page>> pages;
    // Not empty by default, so an empty set that was saved can be told from one that was never
    // read.
    std::set<int> readers { 1 };
    bool locked = false;
};

// The same state as a later program might have it: the old fields in their old order and a new one
// at the end, which keeps its 3 when the save doesn't have it.
struct LongerDiary : Diary {
    void Keep(Keeper& keep) { keep(pages, readers, locked, ribbons); }

    int ribbons = 3;
};

}

TEST(StandInRealm, AChangeIsOnDiskBeforeItsReplyAndOutlastsRunsThatDoNotUseIt)
{
    const TempFolder folder;
    const Diary diary { { { 7, { { "云", DateTime(2027, 1, 4), 0.5f } } } }, {}, true };
    {
        Counter first({ .cipherKey = "", .saveFolder = folder / "a" });
        // The diary goes to the realm and to the guest, as both keep states of their own.
        first.Guest(1).State<Diary>() = first.server.GetRealm().State<Diary>() = diary;
        ASSERT_TRUE(first.Ask(1, 2009, { { "role_name", "Momo" } }));
        // Copied while the first server still runs. Whatever it would write at its end is not in
        // the copy, so the change must have been saved before the reply.
        Files::Write(folder / "b/players.json", Files::Read(folder / "a/players.json").value_or(""));
        EXPECT_THROW(Counter({ .cipherKey = "", .saveFolder = folder / "a" }), std::runtime_error) << "it is in use";
    }
    // This run never asks for a Diary. It has to carry the entry along unread for the next run to
    // find it.
    Counter({ .cipherKey = "", .saveFolder = folder / "b" }).Guest(1);
    Counter again({ .cipherKey = "", .saveFolder = folder / "b" });
    EXPECT_EQ(again.Guest(1).Name(), "Momo");
    EXPECT_TRUE(again.Guest(1).State<Diary>() == diary);
    const LongerDiary& longer = again.server.GetRealm().State<LongerDiary>();
    EXPECT_TRUE(longer.pages == diary.pages);
    EXPECT_EQ(longer.ribbons, 3);
    // The realm has already read this entry as a LongerDiary, and one entry can't be held as two
    // types in the same run.
    EXPECT_THROW(again.server.GetRealm().State<Diary>(), std::logic_error);
}

TEST(StandInRealm, InPlaceOfADamagedSaveTheOneBeforeItIsUsed)
{
    const TempFolder folder;
    const Responder::Settings settings { .cipherKey = "", .saveFolder = folder.Path() };
    // Starts a server, notes the place it has loaded, changes it and ends the server. The returned
    // place tells which save was used.
    const auto move = [&](const std::string& place) {
        Counter counter(settings);
        const std::string former = counter.Guest(1).Text("player_province");
        EXPECT_TRUE(counter.Ask(1, 2077, { { "str_locate", place } }));
        EXPECT_FALSE(counter.server.GetRealm().Find(5)) << "half a player";
        return former;
    };
    move("first");
    move("second");
    for (int start = 0; start < 2; ++start) {
        // Valid as JSON, but the player in it has little more than an id. Player 5 must not be
        // left behind from the attempt to read it.
        Files::Write(folder / "players.json", "{\"realm\":{},\"players\":[{\"id\":5}]}");
        // Each round falls back to "first" and then saves "second". Had the first round kept the
        // damaged file as its predecessor, the second would have no "first" to return to.
        EXPECT_EQ(move("second"), "first") << "and what was damaged never becomes the one before";
    }
    Files::Remove(folder / "players.json");
    EXPECT_EQ(move("third"), "first") << "a missing save is no new realm";
}

TEST(StandInRealm, ADamagedSaveIsLeftAlone)
{
    const TempFolder folder;
    // There is no earlier save here to fall back on, so the start must fail and leave the text as
    // it was, instead of beginning a new realm over it.
    Files::Write(folder / "players.json", "{\"realm\":");
    EXPECT_THROW(Counter({ .cipherKey = "", .saveFolder = folder.Path() }), std::runtime_error);
    EXPECT_EQ(Files::Read(folder / "players.json"), "{\"realm\":");
}

TEST(StandInRealm, WhatCannotBeSavedIsRefusedAndSaysSo)
{
    constexpr int kNotice = 2024;
    const TempFolder folder;
    const std::string save = folder / "players.json", name = "Momo";
    // A folder with the save's own name makes writing fail, and reading as well.
    const auto obstruct = [&] {
        Files::Remove(save);
        Files::MakeFolder(save); // no file can take its place
    };
    {
        Counter counter({ .cipherKey = "", .saveFolder = folder.Path() });
        counter.Guest(1);
        obstruct();
        EXPECT_FALSE(counter.Ask(1, 2009, { { "role_name", name } }));
        // The failed request also brings one notice to the player; the same request brings none
        // once saving works again.
        EXPECT_EQ(std::ranges::count(counter.SentTo(1), kNotice), 1);
        Files::RemoveFolder(save);
        // The same name is accepted now, so the refused attempt has not left the server unable to
        // save.
        EXPECT_TRUE(counter.Ask(1, 2009, { { "role_name", name } }));
        EXPECT_EQ(std::ranges::count(counter.SentTo(1), kNotice), 0);
    }
    // Read before the folder takes its place, as obstruct removes the file. It is written back for
    // the last start.
    const std::string kept = Files::Read(save).value_or("");
    obstruct();
    // A save that can't be read must stop the start; a new realm in its place would lose the name.
    EXPECT_THROW(Counter({ .cipherKey = "", .saveFolder = folder.Path() }), std::runtime_error);
    Files::RemoveFolder(save);
    Files::Write(save, kept);
    EXPECT_EQ(Counter({ .cipherKey = "", .saveFolder = folder.Path() }).Guest(1).Name(), name);
}

TEST(StandInRealm, GoodsAreTakenWholeOrNotAtAll)
{
    constexpr int kStone = 81112, kSheep = Animals::Item(Species::Sheep), kSheepType = Animals::Type(Species::Sheep);
    Counter counter;
    Player& player = counter.Guest(1);
    const int64_t gold = Rewards::Count(player, Rewards::kGold);
    Rewards::Give(player, { { kStone, 3 }, { kSheep, 1 } });
    EXPECT_GT(NumberOf(*player.Record("Children_1", "typeId", kSheepType), "pieceCount"), 0)
        << "he has a sheep already";
    // He has 3 stones and 4 are asked for. The gold comes first in the list and must stay
    // untouched too, which the count at the end confirms.
    EXPECT_THROW(Rewards::Take(player, { { Rewards::kGold, 10 }, { kStone, 4 } }), Refusal);
    // Taking -10 would be the same as giving 10.
    EXPECT_THROW(Rewards::Take(player, { { Rewards::kGold, -10 } }), Refusal);
    // 2^20 times 2^12 is 2^32, which no 32-bit int holds.
    EXPECT_THROW(Rewards::FromTable({ { kStone, 1 << 20 } }, 1 << 12), Refusal);
    Rewards::Take(player, { { Rewards::kGold, 10 }, { kStone, 3 } });
    // One of the calls has gone through, so exactly 10 are missing.
    EXPECT_EQ(Rewards::Count(player, Rewards::kGold), gold - 10);
    EXPECT_EQ(Rewards::Count(player, kStone), 0);
}

TEST(StandInRealm, TheDayTurnsAtFiveAndTimersFollowTheClock)
{
    // Ten minutes before the day turns, so that the stamina bought next still belongs to the day
    // before.
    ServerTime::Set(DateTime(2027, 1, 4, 4, 50));
    Counter counter;
    Player& player = counter.Guest(1);
    ASSERT_TRUE(counter.Ask(1, 2606));
    // Set at 4:50 for 15 minutes, and thus due at 5:05.
    counter.server.GetRealm().After(15 * 60, [&] { player.Set("rang", 1); });
    // At 4:59 the purchase still counts for today; at 5:00 the day's count is back at 0 while the
    // timer waits; at 5:06 the timer has rung.
    const struct {
        int hour, minute, boughtToday, rang;
    } moments[] = { { 4, 59, 1, 0 }, { 5, 0, 0, 0 }, { 5, 6, 0, 1 } };
    for (const auto& moment : moments) {
        // One second past the minute, which puts the second moment just behind the turn of the
        // day.
        ServerTime::Set(DateTime(2027, 1, 4, moment.hour, moment.minute, 1));
        counter.server.Step();
        EXPECT_EQ(player.Int("vitBoughtCount"), moment.boughtToday) << moment.minute;
        EXPECT_EQ(player.TotalToday(Deeds::kStaminaBought), moment.boughtToday);
        EXPECT_EQ(player.Int("rang"), moment.rang);
    }
    // The turn of the day clears the day's count and leaves the total of his life alone.
    EXPECT_EQ(player.Total(Deeds::kStaminaBought), 1);
    EXPECT_EQ(ServerTime::Today() % 7, 0) << "a Monday";
}

TEST(StandInRealm, AMachineThatHasLostTheDateCostsNothing)
{
    constexpr int kWonStage = 2607, kTimeTold = 2119;
    const TempFolder folder;
    Responder::Settings settings { .cipherKey = "", .saveFolder = folder.Path() };
    // Static, because the clock's lambda captures nothing and still has to see each change.
    static DateTime now; // the machine's
    const DateTime evening(2027, 1, 4, 20), lost(2020, 1, 3, 12);
    now = evening;
    SetUtcClock([] { return now; });
    int64_t stamina = 0;
    {
        Counter counter(settings);
        Player& player = counter.Guest(1);
        ASSERT_TRUE(counter.Ask(1, kWonStage, { { "type", "1" } }));
        stamina = player.Number("vitCount");
    }
    now = lost;
    {
        Counter counter(settings);
        // The machine says 2020, but the save knows of an evening in 2027, and time doesn't fall
        // behind it.
        EXPECT_EQ(ServerTime::Today(), ServerTime::DayOf(evening));
        Player& player = counter.Guest(1);
        ASSERT_TRUE(counter.Ask(1, 10014));
        // Ten minutes pass on the wrong clock. They must still count as time gone by, or the
        // stamina would stand still until the date is right again.
        now = lost.AddSeconds(600); // before that evening, still
        ASSERT_TRUE(counter.Ask(1, kWonStage));
        EXPECT_GT(player.Number("vitCount"), stamina);

        // Now the machine is ahead of the saved evening, so its date is taken over and the client
        // is told once.
        now = evening.AddDays(1);
        ASSERT_TRUE(counter.Ask(1, kWonStage));
        EXPECT_EQ(ServerTime::Now(), now) << "the network has told the date";
        EXPECT_EQ(std::ranges::count(counter.SentTo(1), kTimeTold), 1);
        // The evening was day 1 and this is the day after; the leap between the two dates must not
        // add any days.
        EXPECT_EQ(player.DayOfLife(), 2);
    }
    now = lost;
    // With this set, the machine's earlier date is accepted as it is, in spite of the later one in
    // the save.
    settings.travels = true;
    const Counter counter(settings);
    EXPECT_EQ(ServerTime::Today(), ServerTime::DayOf(lost)) << "that time was asked for";
}

TEST(StandInRealm, WhoBeginsOnAWrongDateIsStillNewOnTheRightOne)
{
    static DateTime now; // the machine's
    // Two dates before the right one and one after it, so the correction is tried in both
    // directions.
    for (const int year : { 1970, 2023, 2031 }) {
        now = DateTime(year, 1, 1, 12);
        SetUtcClock([] { return now; });
        Counter counter;
        const Player& player = counter.Guest(1);
        now = DateTime(2027, 5, 3, 12);
        // Step is where the server meets the changed date; no request is sent in between.
        counter.server.Step();
        EXPECT_EQ(player.DayOfLife(), 1) << year;
        now = now.AddDays(1);
        counter.server.Step();
        EXPECT_EQ(player.DayOfLife(), 2) << year;
    }
}

TEST(StandInRealm, AVeteranStaysOneOnAServerThatMakesNewcomers)
{
    const TempFolder folder;
    static DateTime now; // the machine's
    now = DateTime(2026, 12, 30, 12);
    SetUtcClock([] { return now; });
    // This server ends with the statement. The next one is started without veteranDays, so his age
    // can come from the save alone.
    Counter({ .cipherKey = "", .saveFolder = folder.Path(), .veteranDays = 40 }).Guest(1);
    Counter counter({ .cipherKey = "", .saveFolder = folder.Path() });
    // The clock leaps ahead by years and then returns to the day after the start.
    for (const DateTime& date : { DateTime(2031, 3, 1, 12), DateTime(2026, 12, 31, 12) }) { // the first one is wrong
        now = date;
        counter.server.Step();
    }
    // The 40 days he was given and the one from 30 to 31 December; nothing remains of the leap to
    // 2031.
    EXPECT_EQ(counter.Guest(1).DayOfLife(), 41);
}

/// After an evening with a wrong date, or a flight to the west.
TEST(StandInRealm, WhatGathersGoesOnWhenTheClockWasSetBack)
{
    // Everything is first taken on day 40, then the clock goes back and the same must be there to
    // take on day 3.
    constexpr int kChest = 1001, kTimedChest = 2129, kStages = 2034;
    const Call::Fields study { { "skillId", "1101" }, { "studyType", "2" } };
    // Things that gather or are granted with time, each with the request that takes it. The name
    // serves the message of a failure.
    const struct {
        const char* name;
        int action;
        Call::Fields fields;
    } awards[] = {
        { "the yard's coins", 2801, { { "Count", "1" }, { "TypeId_0", ToText(Animals::Type(Species::Sheep)) } } },
        { "the pond", 2454, {} },
        { "finds of the stage", 2419, { { "typeId", "2" } } },
        { "the month cards' gift", 2799, { { "type", "2" } } },
        { "the grade's award", 3453, { { "v_1", ToText(GradeRules::GetAward) } } },
        { "studies", 2602, study },
        { "the chest", kTimedChest, { { "index", "0" }, { "type", "4" } } },
    };
    Counter counter({ .cipherKey = "", .veteranDays = 40 });
    Player& player = counter.Guest(1);
    // Compares his total gains around each request. The total doesn't fall when goods are spent,
    // so a request that also costs something is still measured rightly.
    const auto takeAll = [&](int day) {
        ServerTime::SetLead(TimeSpan::FromSeconds(86400.0 * day));
        for (const auto& award : awards) {
            const int64_t before = player.Total(Deeds::kGained);
            counter.Ask(1, award.action, award.fields);
            EXPECT_GT(player.Total(Deeds::kGained), before) << award.name << " on day " << day;
        }
    };
    // The first of the four places gets a chest whose time is 1, a moment long past, and so it can
    // be opened on day 40.
    player.SetAll({ { "chest_id_data_str", ToText(kChest) + ",0,0,0" }, { "chest_time_data_str", "1,0,0,0" } });
    takeAll(40);
    // A new chest is put under way on day 40, so that it is still running when the clock goes
    // back.
    UnitChests::Award(player, kChest);
    EXPECT_TRUE(counter.Ask(1, kTimedChest, { { "index", "0" }, { "type", "1" } }));
    // Studies until it is refused, so that on day 3 a study can't be one left over from now.
    while (counter.Ask(1, 2602, study)) { }
    ServerTime::SetLead({});
    // The login and the request for the stages reach the server at the earlier time, before
    // anything is taken again.
    counter.Guest(1);
    counter.Ask(1, kStages);
    // This lies 37 days before the last taking. Anything that waited for that moment to come round
    // again would give nothing here.
    takeAll(3);
}

TEST(StandInRealm, NothingLastsForYearsWhenTheClockWasSetBack)
{
    constexpr int kChest = 1001, kTimedChest = 2129, kFeed = 2803, kStages = 2034, kFinds = 2419, kBuffs = 2550;
    constexpr int kMonthCard = 20025, kTakeSeeds = 6, kUseItem = 7, kDay = 86400;
    constexpr int kSheep = Animals::Type(Species::Sheep);
    Counter counter({ .cipherKey = "", .veteranDays = 40 });
    Player& player = counter.Guest(1);
    ASSERT_TRUE(counter.Ask(1, kFinds, { { "typeId", "2" } }));
    // Counts days from the machine's clock, and Step lets the server act on the new time.
    const auto setDay = [&](int day) {
        ServerTime::SetLead(TimeSpan::FromSeconds(double(day) * kDay));
        counter.server.Step();
    };
    // More than four years ahead. Whatever is begun from here on gets an end that lies far behind
    // the date to which the clock returns.
    setDay(1500);
    EXPECT_TRUE(Payments::Deliver(player, kMonthCard));
    player.SetAll({ { "chest_id_data_str", "0,0,0,0" }, { "chest_time_data_str", "0,0,0,0" } });
    UnitChests::Award(player, kChest);
    EXPECT_TRUE(counter.Ask(1, kTimedChest, { { "index", "0" }, { "type", "1" } }));
    EXPECT_TRUE(counter.Ask(1, kFeed, { { "id", ToText(kSheep) } }));
    Rewards::Give(player, { { UserBuffSeedTicketAdapter::kItem, 1 } });
    EXPECT_TRUE(counter.Ask(1, kBuffs,
        { { "v_1", ToText(kUseItem) }, { "v_2", ToText(int { UserBuffSeedTicketAdapter::kItem }) }, { "v_3", "1" } }));
    // The team spends two minutes on each of two stages, so finds have gathered under the wrong
    // date and at more than one stage.
    for (const int stage : { 3, 4 }) {
        ServerTime::SetLead(ServerTime::Lead() + TimeSpan::FromSeconds(120));
        EXPECT_TRUE(counter.Ask(1, kStages, { { "hangUpStageID", ToText(stage) } }));
    }

    setDay(1);
    counter.Guest(1);
    const DateTime now = ServerTime::Now();
    // The card must have its 30 days, not the 1499 more by which the clock went back.
    EXPECT_EQ(player.Text("vip_level_str"), "30,0");
    // The field holds one time for each place, parted by commas and counted in ticks; the chest
    // lies in the first.
    const DateTime chest(NumberOr<int64_t>(Text::Split(player.Text("chest_time_data_str"), ",").at(0)));
    EXPECT_LE((chest - now).TotalHours(), 12);
    const ActionParam& sheep = *player.Record(Units::kAnimals, "typeId", kSheep);
    // The feeding was also begun on day 1500, and its end has to move back with the clock.
    EXPECT_LE((DateTime(sheep.Get<int64_t>("fastUntil")) - now).TotalHours(), 12);
    const int64_t gained = player.Total(Deeds::kGained);
    counter.Ask(1, kFinds, { { "typeId", "2" } });
    // What was found up to day 1, to be compared with the finds of one plain day after it.
    const int64_t ofADay = player.Total(Deeds::kGained) - gained;
    setDay(2);
    counter.Ask(1, kFinds, { { "typeId", "2" } });
    // If day 2 brings 100, day 1 may have brought up to 400. Finds for the years in between would
    // be far beyond that.
    EXPECT_LE(ofADay, 4 * (player.Total(Deeds::kGained) - gained - ofADay)) << "the team's finds, on another stage";
    const int seeds = player.Int("Seed");
    // Asks for seeds on the 17 days from 3 to 19. The ticket must still give some, but has to run
    // out instead of lasting for years.
    for (int day = 3; day < 20; ++day) {
        setDay(day);
        counter.Ask(1, kBuffs, { { "v_1", ToText(kTakeSeeds) } });
    }
    EXPECT_LE(player.Int("Seed") - seeds, 700);
    EXPECT_GT(player.Int("Seed") - seeds, 0);
}

// The second player has no card and takes the same letters, so the difference between the two is
// what the card pays.
TEST(StandInRealm, AMonthCardPaysItsDaysOnceWhateverTheDateWas)
{
    constexpr int kMonthCard = 20025, kTakeLetters = 2020, kDays = 30, kDiamondsADay = 30;
    for (const int wrongDay : { 10, 15, 30, -15 }) {
        Counter counter({ .cipherKey = "", .veteranDays = 40 });
        Player& owner = counter.Guest(1);
        Player& other = counter.Guest(2); // gets all else that comes by post
        const auto ahead = [&] {
            return Rewards::Count(owner, Rewards::kFreeDiamonds) - Rewards::Count(other, Rewards::kFreeDiamonds);
        };
        EXPECT_TRUE(Payments::Deliver(owner, kMonthCard));
        // Read after the delivery, so what the purchase itself brings isn't counted again below.
        const int64_t bought = ahead();
        // With 10 the days come in order. With 15 and 30 the clock runs ahead and returns, and
        // with -15 it falls back before the purchase. Day 41 lies behind the card's last day.
        for (const int day : { 9, wrongDay, 11, 12, 40, 41 }) {
            ServerTime::SetLead(TimeSpan::FromSeconds(86400.0 * day));
            counter.server.Step();
            // The ids are simply tried in turn; whether a letter exists doesn't matter, so the
            // answers aren't checked.
            for (int letter = 1; letter < 30; ++letter) {
                counter.Ask(1, kTakeLetters, { { "mail_id", ToText(letter) } });
                counter.Ask(2, kTakeLetters, { { "mail_id", ToText(letter) } });
            }
        }
        // 29 days at 30 diamonds make 870, whichever wrong day came between: none is lost and none
        // is paid twice.
        EXPECT_EQ(ahead() - bought, kDiamondsADay * (kDays - 1)) << wrongDay;
    }
}

// Fills the player with things that have an end, then compares two saves between which the clock
// has gone back by a second.
TEST(StandInRealm, WhatHasBeenBoughtStaysToTheTickWhenItIsReadAgain)
{
    constexpr int kTimedChest = 2129, kTellPlace = 2077;
    const TempFolder folder;
    Counter counter({ .cipherKey = "", .saveFolder = folder.Path(), .veteranDays = 40 });
    Player& player = counter.Guest(1);
    for (const DataRecharge& row : Rules::Rows<TableRecharge>()) {
        Guarded("Not for sale", [&] { Payments::Deliver(player, static_cast<int>(row.id)); });
    }
    Rewards::Give(player, { { UserBuffSeedTicketAdapter::kItem, 1 } });
    player.State<Channels::Manners>().mutedUntil = ServerTime::Now().AddDays(30);
    counter.Ask(1, kTimedChest, { { "index", "0" }, { "type", "1" } });
    // Moves the clock, lets a small request bring about a save, and returns the text from this
    // player's id on. What stands before it in the file is left out. If the id weren't found,
    // substr would throw.
    const auto saved = [&](double seconds) {
        ServerTime::SetLead(ServerTime::Lead() + TimeSpan::FromSeconds(seconds));
        EXPECT_TRUE(counter.Ask(1, kTellPlace, { { "str_locate", "home" } }));
        const std::string all = Files::Read(folder / "players.json").value_or("");
        return all.substr(all.find(Format("\"id\":{0},", player.id)));
    };
    // First 100 seconds on, then one back. An end that was worked out anew from the clock at each
    // reading would differ by that second.
    const std::string before = saved(100);
    EXPECT_TRUE(saved(-1) == before) << "the clock was set back a little";
}

TEST(StandInRealm, ANameWhoseAnswerWasLostIsPaidOnce)
{
    Counter counter;
    Player& player = counter.Guest(1);
    // The third name is the first to cost something. The fourth request repeats it, as a client
    // does that has not received its answer.
    for (const char* name : { "Momo", "Mimi", "Mumu", "Mumu" }) { // the first two are free
        ASSERT_TRUE(counter.Ask(1, 2009, { { "role_name", name } }));
    }
    const int64_t diamonds = Rewards::Count(player, Rewards::kPaidDiamonds);
    ASSERT_TRUE(counter.Ask(1, 2009, { { "role_name", "Mumu" } }));
    EXPECT_EQ(Rewards::Count(player, Rewards::kPaidDiamonds), diamonds);
    // Five requests, but three different names; the repeated ones count neither as a change nor as
    // a purchase.
    EXPECT_EQ(player.Int("change_name_times"), 3);
}

TEST(StandInRealm, PushesFindTheirLineAndTheirPlaceBesideTheReply)
{
    Counter counter;
    Player& player = counter.Guest(1);
    // A known session lets the requests below name him from other connections; Counter adds the
    // Uid that belongs to it.
    player.session = "s";
    ASSERT_TRUE(counter.Ask(1, 10014));
    // The reply stands first and the push after it.
    EXPECT_EQ(counter.SentTo(1).at(0), 10014);
    EXPECT_EQ(counter.SentTo(1).at(1), 10002);

    // A battle request on a second connection makes that one his battle line. The reply goes
    // there, while the push goes to the line he already had.
    ASSERT_TRUE(counter.Ask(2, 2607, { { "Sid", "s" } }));
    EXPECT_EQ(player.battleClient, 2);
    EXPECT_EQ(counter.SentTo(1), std::vector { 2605 });
    EXPECT_EQ(counter.SentTo(2), std::vector { 2607 });
    counter.server.OnClosed(2);
    // Losing the battle line doesn't log him off, as his first line still stands.
    EXPECT_TRUE(player.IsOnline());

    // He comes back on a third connection while the first still counts as open. The late end of
    // the old line must not take him offline.
    ASSERT_TRUE(counter.Ask(3, 9998, { { "Sid", "s" } })); // before the old line is found dead
    counter.server.OnClosed(1);
    ASSERT_TRUE(counter.Ask(3, 1, { { "Sid", "s" } }));
    EXPECT_GT(counter.SentTo(3).size(), 100u) << "his whole state";
    // With no battle line of his own, push and reply share one connection, and here the push comes
    // before the reply.
    ASSERT_TRUE(counter.Ask(3, 2607, { { "Sid", "s" } }));
    EXPECT_EQ(counter.SentTo(3), (std::vector { 2605, 2607 }));
    EXPECT_EQ(player.battleClient, Player::kNoClient);
    // Counter leaves a given Uid as it is. The session is right, the id isn't, and so the request
    // is refused.
    EXPECT_FALSE(counter.Ask(3, 2607, { { "Sid", "s" }, { "Uid", "0" } })) << "each request says whose it is";
}

TEST(StandInRealm, ATestHasRequestsRefusedOrIgnored)
{
    Counter counter;
    counter.Guest(1);
    counter.server.Treat(kEveryAction, Treatment::Refuse);
    // A treatment for one action goes before the one for all of them.
    counter.server.Treat(2119, Treatment::Ignore);
    EXPECT_FALSE(counter.Ask(1, 2034));
    // A refusal is still a message to the client, whereas an ignored request leaves nothing sent
    // at all.
    EXPECT_EQ(counter.SentTo(1), std::vector { 2034 });
    EXPECT_FALSE(counter.Ask(1, 2119));
    EXPECT_TRUE(counter.sent.empty());
    EXPECT_TRUE(counter.Ask(1, 1)) << "the heartbeat";
    // Also ends the separate treatment of 2119, as the next request shows.
    counter.server.Treat(kEveryAction, Treatment::Answer);
    EXPECT_TRUE(counter.Ask(1, 2119));
}

TEST(StandInRealm, InventedPlayersDifferAndAreTheSameInEveryRealm)
{
    // Two realms made independently, compared player by player through their ids.
    Counter one, other;
    std::set<std::string> names;
    std::set<int> guilds;
    for (Player& player : one.server.GetRealm().Players()) {
        names.insert(player.Name());
        guilds.insert(player.GuildId());
        EXPECT_EQ(player.Formation(), other.server.GetRealm().Find(player.id)->Formation());
    }
    // A set drops equal names, so 60 entries mean 60 different ones.
    EXPECT_EQ(names.size(), 60u);
    // Guilds 1 to 6 all have members, and 0 stands for those who are in none.
    EXPECT_EQ(guilds, (std::set { 0, 1, 2, 3, 4, 5, 6 }));
}

TEST(StandInRealm, AtTheSameMomentEveryRealmBeginsAlikeWhateverBecameOfTheLast)
{
    const TempFolder folder;
    // The inner block ends the server before its file is read. A level above 0 changes two players
    // and the realm first.
    const auto save = [&](const std::string& name, int level) {
        {
            Counter counter({ .cipherKey = "", .saveFolder = folder / name });
            Realm& realm = counter.server.GetRealm();
            if (level > 0) {
                realm.Find(501)->Set("level", level);
                realm.State<Diary>().locked = realm.Find(502)->State<Diary>().locked = true;
            }
        }
        return Files::Read(folder / name + "/players.json").value_or("");
    };
    const std::string first = save("first", 0);
    // A missing file would read as an empty text, and two of those would be equal; the size rules
    // that out.
    EXPECT_GT(first.size(), 100'000u);
    // Saved between the two that are compared. It proves that changes do reach the file, and that
    // none of them lives on in the process for the next realm.
    EXPECT_NE(save("changed", 3), first);
    EXPECT_TRUE(save("last", 0) == first);
}

TEST(StandInAccounts, NeitherANameNorAnIdOpensAnothersAccount)
{
    Counter counter;
    counter.Ask(1, 10001, { { "device_id", "GUE103" }, { "distinct_id", "his" } });
    const Player& guest = *counter.server.GetRealm().FindByPassport("GUE103");
    // Registers the name for an account that exists already, the guest's, given by his id. The
    // device and the server have to fit as well.
    const auto takeOver = [&](std::string_view device, std::string_view server) {
        return counter.Ask(2, 10011,
            { { "passport_id", "momo" }, { "password", "secret" }, { "user_id", ToText(guest.id) },
                { "distinct_id", std::string(device) }, { "block_id", std::string(server) } });
    };
    EXPECT_FALSE(takeOver("", "3"));
    EXPECT_FALSE(takeOver("another", "3"));
    EXPECT_FALSE(takeOver("his", "1")) << "he plays on another server";
    EXPECT_EQ(guest.passport, "GUE103");
    EXPECT_TRUE(takeOver("his", "3"));
    // The same player under his new name: the reference still points to the guest, so no second
    // account was made for him.
    EXPECT_EQ(guest.passport, "momo");

    // A registered name without its password, by either way in, and then a guest without a device.
    EXPECT_FALSE(counter.Ask(2, 10001, { { "device_id", "momo" } }));
    EXPECT_FALSE(counter.Ask(2, 10013, { { "platform_userid_str", "momo" } }));
    EXPECT_FALSE(counter.Ask(2, 10001, { { "device_id", "" } }));
    // The login's own result isn't looked at; whether it worked shows in 10014, which needs a
    // player on this connection.
    counter.Ask(2, 10012, { { "passport_id", "momo" }, { "password", "wrong" } });
    EXPECT_FALSE(counter.Ask(2, 10014));
    counter.Ask(2, 10012, { { "passport_id", "momo" }, { "password", "secret" } });
    EXPECT_TRUE(counter.Ask(2, 10014));
}

TEST(StandInAccounts, WhoLogsInOnAnotherDeviceEndsOnTheFirst)
{
    Counter counter;
    counter.Ask(1, 10011, { { "passport_id", "momo" }, { "password", "secret" } });
    const Call::Fields login { { "passport_id", "momo" }, { "password", "secret" } };
    counter.Ask(1, 10012, login);
    const Player& momo = *counter.server.GetRealm().FindByPassport("momo");
    // Copies the session as it is now. The second login replaces it in the account, so these
    // fields then hold the old one.
    const Call::Fields first { { "Sid", momo.session } };
    ASSERT_TRUE(counter.Ask(1, 2034, first));
    counter.Ask(2, 10012, login);
    // The first device is told that it has been replaced, and this is the one message it gets.
    EXPECT_EQ(counter.SentTo(1), std::vector { 2024 });
    EXPECT_FALSE(counter.Ask(1, 2034, first));
    // The old session doesn't work from a fresh connection either.
    EXPECT_FALSE(counter.Ask(3, 9998, first));
    // Read again through the reference, and so the session of the second login.
    EXPECT_TRUE(counter.Ask(2, 2034, { { "Sid", momo.session } }));
}

TEST(StandInAccounts, OneConnectionMakesOnlySoManyAccounts)
{
    Counter counter;
    int made = 0;
    // Each device name is new and asks for another account. The bound of 100 ends the loop if the
    // server never refuses.
    while (made < 100 && counter.Ask(1, 10001, { { "device_id", Format("GUE-{0}", made) } })) {
        ++made;
    }
    EXPECT_EQ(made, 16);
}

TEST(StandInRealm, ChestsHelpTheTeamThatHangs)
{
    constexpr int kPlainBoard = 10010, kSilverChest = 1002, kChests = 100;
    Counter counter;
    Player& player = counter.Guest(1);
    // Both kinds of diamonds are set high enough for a hundred chests, so none is refused for want
    // of money.
    player.Set("diamond_info", 1'000'000);
    player.Set("rmbdiamond", 1'000'000);
    for (int i = 0; i < kChests; ++i) {
        ASSERT_TRUE(counter.Ask(1, 2133, { { "id", ToText(kSilverChest) }, { "counts", "1" } }));
    }
    // Pieces by type of animal, read once the chests are open.
    std::map<int, int> copies;
    for (const ActionParam& animal : player.List(Units::kAnimals)) {
        copies[NumberOf(animal, "typeId")] = NumberOf(animal, "pieceCount");
    }
    int all = 0, own = 0;
    std::ranges::for_each(copies, [&](const auto& each) { all += each.second; });
    // Adds up the pieces of the animals in his formation. If 101 pieces came in all, these must
    // have at least 51.
    for (const Units::Hung& animal : Units::InFormation(player, Units::Animal)) {
        own += copies[animal.type];
    }
    EXPECT_GT(own, all / 2) << "of " << copies.size() << " animals";
    EXPECT_EQ(NumberOf(*Units::Find(player, Units::Board, kPlainBoard), "pieceCount"), 0) << "it never grows";
}

// Each request to an invented player or guild is followed at once by the server's end. What was
// promised must be in the save, and be carried out by the next server.
TEST(StandInRealm, WhatTheInventedWereAskedForOutlastsTheServersEnd)
{
    constexpr int kSheep = Animals::Type(Species::Sheep), kGuild = 1;
    const TempFolder folder;
    // A new server on the same folder with the guest logged in. Used as a temporary, it ends with
    // its statement, so "start()->Ask" means ask and shut down.
    const auto start = [&] {
        auto counter = std::make_unique<Counter>(Responder::Settings { .cipherKey = "", .saveFolder = folder.Path() });
        counter->Guest(1);
        EXPECT_TRUE(counter->Ask(1, 10014));
        return counter;
    };
    // Four seconds pass before Step, which gives the invented ones time to act on what the former
    // server was asked.
    const auto afterSomeSeconds = [](Counter& counter) -> Player& {
        ServerTime::SetLead(ServerTime::Lead() + TimeSpan::FromSeconds(4));
        counter.server.Step();
        return counter.Guest(1);
    };
    EXPECT_TRUE(start()->Ask(1, 2160, { { "guild_id", ToText(kGuild) } }));
    EXPECT_EQ(afterSomeSeconds(*start()).GuildId(), kGuild);
    EXPECT_TRUE(start()->Ask(1, 2301, { { "item_id", ToText(kSheep) } }));
    const auto pieces
        = [&](Player& player) { return NumberOf(*player.Record("Children_1", "typeId", kSheep), "pieceCount"); };
    // The server lives until the statement is over, so the returned reference to its player is
    // still valid when the pieces are counted.
    EXPECT_EQ(pieces(afterSomeSeconds(*start())), 2);

    constexpr int kFriend = Invented::kFirstId, kTalk = 2114;
    const auto askAndGive = [&](Counter& counter) {
        Player& player = counter.Guest(1);
        // He gets 9 pieces of each animal, so he can grant a wish whichever animal it is for.
        for (const DataAnimals& animal : Rules::Rows<TableAnimals>()) {
            Units::Add(player, Units::Animal, static_cast<int>(animal.id)).Set("pieceCount", 9);
        }
        EXPECT_TRUE(counter.Ask(1, 2075, { { "target_role_id", ToText(kFriend) } }));
        // Tries the members in turn and stops at the first whose wish can be granted; one is
        // enough.
        EXPECT_TRUE(std::ranges::any_of(Guilds::Of(player)->members, [&](const auto& member) {
            return counter.Ask(1, 2302, { { "target_role_id", ToText(member.first) } });
        })) << "one of them wishes for something";
        EXPECT_TRUE(counter.Ask(1, 2301, { { "item_id", ToText(kSheep) } }));
    };
    constexpr double kDay = 24 * 3600;
    ServerTime::SetLead(TimeSpan::FromSeconds(kDay));
    // Friendship, gift and wish are all asked for on day 1. No server runs while day 2 begins, so
    // the next one has to catch up at its start.
    askAndGive(*start());
    ServerTime::SetLead(TimeSpan::FromSeconds(2 * kDay));
    const auto nextDay = start();
    // Read from the messages of the last request in start, the login: the thanks wait for him
    // there.
    EXPECT_EQ(std::ranges::count(nextDay->SentTo(1), kTalk), 1) << "thanks";
    Player& player = nextDay->Guest(1);
    // The 9 he was given and the 2 that the guild has sent for his wish.
    EXPECT_EQ(pieces(player), 9 + 2);
    EXPECT_TRUE(Friends::Are(player, kFriend));
}
