/*
 * Checks that rewards a player has reached but not taken come to him by letter, and that bought
 * fights and tickets outlast the day. Other players join, send requests as action numbers with
 * fields and leave; then the clock is moved. A later visit under the same name reads the letters,
 * where Mailed adds up the amount of one item. Where a test needs a state that its requests don't
 * bring about, OnServer writes it into the realm.
 */
#include "features/events/dice/DiceParams.h"
#include "standin/Realm.h"
#include "standin/events/Activities.h"
#include "standin/events/dice/DiceFigure.h"
#include "standin/guild/city/Cities.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "util/text/FixedText.h"
#include "util/text/ServerText.h"

class UntakenJourney : public Journey {
protected:
    /// How much of an item the letters bring that tell of what a player didn't take.
    static int Mailed(OtherPlayer& player, int item)
    {
        int sum = 0;
        const std::optional<ActionParam> box = player.Ask(2018);
        for (const ActionParam& mail : box->GetList()) {
            // Letters with other titles are passed over. An entry is a pair of item and amount,
            // and letters that bring the same item add up, as with the 40 + 400 + 34 of the first
            // case below.
            if (mail.Get<std::string>("title") == "没领的奖励") {
                for (const std::vector<int>& reward :
                    ServerText::Entries(mail.Get<std::string>("mail_rewards_str"), 2)) {
                    sum += reward[0] == item ? reward[1] : 0;
                }
            }
        }
        return sum;
    }
};

TEST_F(UntakenJourney, WhateverWasReachedComesByMailThoughHeStaysAwayForAMonth)
{
    struct Request {
        int action;
        ActionParam fields;
    };
    // Ten wishes in one request; the fifteen copies below make the step of 150.
    const Request tenWishes { 4007, { { "count", 10 }, { "itemList", "1,1,1,1,1,1,1,1" } } };
    const struct {
        const char* what;
        std::vector<Request> requests; // that reach it; a veteran has reached the others
        int item, count; // with what every veteran gets
    } cases[] = {
        { "a full column of five in a row, the gathering, the weekend's award", {}, 80004, 40 + 400 + 34 },
        { "the sign-in gift of fourteen days", {}, 270002, 1 },
        { "the gifts for fifteen cells of a scratch card",
            { { 2403, { { "scratchCard_type", 1 }, { "scratchCard_subId", "1,2,3,4,5,6,7,8,9,10,11,12,13,14,15" } } } },
            270011, 1 },
        { "the step of 150 wishes", std::vector(15, tenWishes), 50019, 60 },
        { "the targets of the books' contest", { { 5018, { { "BookPower", 5000 } } } }, 81112, 1500 + 1100 },
        { "the chest behind the rescue's boss", { { 6012, {} } }, 81114, 1 },
    };
    StartAsVeteran({ .clock = "2027-01-30 12:00", .day = 59 }); // a Saturday
    for (const auto& c : cases) {
        // The case's text serves as the player's name, so both loops meet the same player and no
        // case mixes with another. He leaves at the end of each turn of the loop.
        OtherPlayer player(*this, c.what);
        for (const auto& [action, fields] : c.requests) {
            EXPECT_TRUE(player.Ask(action, fields)) << c.what;
        }
    }
    Wait(1); // until the server knows that they have gone
    // Thirty days on, and none of them has been back in between.
    SetClock("2027-03-01 12:00");
    for (const auto& c : cases) {
        OtherPlayer player(*this, c.what);
        // At least, since the same item may come from something else as well.
        EXPECT_GE(Mailed(player, c.item), c.count) << c.what;
    }
}

TEST_F(UntakenJourney, AGoalOfTheFirstDaysIsStillRewardedAfterThem)
{
    constexpr int kWhetstone = 81112;
    StartAsNewcomer({ .clock = "2027-01-04 12:00" });
    // A temporary: she joins and leaves within the statement, which makes this her first day.
    OtherPlayer(*this, "ann");
    SetClock("2027-01-05 12:00");
    OtherPlayer(*this, "ann").Ask(2464, { { "missionInfoStr", "25,4" } }); // four ropes cut
    Wait(1);
    SetClock("2027-01-20 12:00");
    OtherPlayer ann(*this, "ann");
    // Exactly 100, so the reward is neither lost nor sent twice.
    EXPECT_EQ(Mailed(ann, kWhetstone), 100);
}

TEST_F(UntakenJourney, NothingComesFromAShopThatIsntOpenYet)
{
    constexpr int kWishStone = 81194;
    StartAsNewcomer({ .clock = "2027-01-04 12:00" });
    OtherPlayer(*this, "ann");
    // Books a chest and a stage without playing them. A letter with the item would mean that such
    // deeds already count towards the shop.
    OnServer([](Player& him) {
        for (Player& each : him.realm.Players()) {
            if (!each.IsInvented()) {
                each.Did(Deeds::kChestOpened, 1, 1002);
                each.Did(Deeds::kStageWon, 5, 1);
            }
        }
    });
    SetClock("2027-01-05 12:00");
    OtherPlayer ann(*this, "ann");
    EXPECT_EQ(Mailed(ann, kWishStone), 0);
}

TEST_F(UntakenJourney, TheLeadersAwardsComeOnlyFromDaysThatHaveThem)
{
    constexpr int kDiamonds = 80004;
    StartAsVeteran({ .clock = "2027-01-05 12:00" });
    // Ann fights on a Tuesday and finds 75 at noon of the next day; Bob fights on the Wednesday
    // and finds nothing.
    const struct {
        const char *name, *day, *next;
        int awards;
    } cases[] = { { "ann", "2027-01-05 12:00", "2027-01-06 12:00", 75 },
        { "bob", "2027-01-06 12:00", "2027-01-07 12:00", 0 } }; // on Wednesdays servers share the boss
    for (const auto& c : cases) {
        SetClock(c.day);
        {
            // Gone at the end of the block, so the fighter is away when the day changes.
            OtherPlayer fighter(*this, c.name);
            // The fight is begun first, and its score is sent only if that was granted.
            EXPECT_TRUE(fighter.Ask(4029) && fighter.Ask(4017, { { "score", 9000 } }));
        }
        Wait(1);
        SetClock(c.next);
        OtherPlayer fighter(*this, c.name);
        EXPECT_EQ(Mailed(fighter, kDiamonds), c.awards) << c.day;
    }
}

TEST_F(UntakenJourney, AFightThatWasPaidForWaitsUntilItIsFought)
{
    struct Request {
        int action;
        ActionParam fields;
    };
    const struct {
        const char* what;
        Request purchase, fight;
        // The fights of one day without the bought one.
        int ofADay;
    } cases[] = {
        { "world boss", { 4027, {} }, { 4029, {} }, 2 },
        { "elite stage", { 2623, { { "stageId", 9001 } } }, { 2196, { { "stageId", 9001 } } }, 3 },
        { "co-op", { 2789, { { "type", 2 } } }, { 2769, { { "stageID", 1001 }, { "count", 1 } } }, 3 + 2 },
    };
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    for (const auto& c : cases) {
        // Sets the clock back, as the case before left it two days later.
        SetClock("2027-01-04 12:00");
        OtherPlayer player(*this, c.what);
        OnServer([](Player& him) {
            // Done after the player has joined, so that it holds for him too.
            for (Player& each : him.realm.Players()) {
                each.Set("VIPLevelNew", 1);
            }
        });
        EXPECT_TRUE(player.Ask(c.purchase.action, c.purchase.fields)) << c.what;
        // Two changes of day lie between purchase and fight. The daily fights are renewed without
        // piling up and the bought one remains, which makes 2 + 1, 3 + 1 and 5 + 1.
        SetClock("2027-01-06 12:00");
        int fights = 0;
        // Fights until the server says no; nine, more than any case allows, stops the loop if it
        // doesn't.
        while (fights < 9 && player.Ask(c.fight.action, c.fight.fields)) {
            ++fights;
        }
        EXPECT_EQ(fights, c.ofADay + 1) << c.what;
    }
}

TEST_F(UntakenJourney, ABoughtTicketOfTheCityWarWaitsForDays)
{
    constexpr int kADay = 20;
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    OtherPlayer ann(*this, "ann");
    EXPECT_TRUE(ann.Ask(2657, { { "count", 1 } }));
    for (const char* day : { "2027-01-05 12:00", "2027-01-06 12:00", "2027-01-07 12:00" }) {
        SetClock(day);
        OnServer([&](Player& him) {
            CityFighter& fighter = him.realm.Find(ann.Id())->State<CityFighter>();
            // The day's twenty and the bought one. 41 would mean that unused tickets pile up, 20
            // that the bought one was lost.
            EXPECT_EQ(fighter.tickets, kADay + 1) << day;
            // Uses up the day's share and leaves 1, which has to be 21 again on the next day.
            fighter.tickets -= kADay;
        });
    }
}

TEST_F(UntakenJourney, TheLetterNamesWhatItsRewardsAreFrom)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00", .english = true, .day = 52 });
    OnServer([](Player& him) {
        for (const auto& [type, listeners] : him.realm.answers.onEventEnds) {
            // A name that comes back unchanged has no English text, and the letter would show it
            // as it is.
            const std::string name(Activities::NameOf(type));
            EXPECT_NE(Util::FixedText(name), name) << type;
        }
        // Leaves the dice figure in the middle of a game, for the letter to name the dice board
        // too.
        him.State<DiceFigure>().game = DiceGrid::kMora;
    });
    SetClock("2027-02-04 12:00");
    // The client starts anew after the jump of a month, like a player who comes back.
    Restart();
    Tap("BT_Mail");
    // The title that Mailed looks for, in English.
    Tap("Uncollected rewards");
    Shot("mail-uncollected");
    for (const char* name : { "Five in a Row", "Dice in the clouds" }) {
        EXPECT_NE(Read("mail_detail/LB_Des").find(name), std::string::npos) << name;
    }
}
