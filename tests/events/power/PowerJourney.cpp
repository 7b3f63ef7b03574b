/*
 * Checks the power contests: what counts towards each, how places and targets are shown and paid,
 * and what remains when a contest is over. The tests choose a day inside, before or after a
 * contest, either with the start option or by moving the clock, and let the server book deeds or
 * post a score. They then read the contest's page or the client's PlayerPower. The hints at the
 * top tell the tour how to reach each contest's window.
 */
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/RankRecords.h"
#include "net/requests/PowerRankRequests.h"
#include "standin/Deeds.h"
#include "standin/Player.h"
#include "standin/events/power/PowerContests.h"
#include "tables/events/EEventType.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "util/room/UnitPower.h"

namespace {

// The veteran begins on his 40th day; contests begin on days 36, 43, 50, 57 and 64.
TourHint::Facts InContest(std::string button, int days)
{
    // Captures by value, because the lambdas are kept in the constants below and outlive this
    // call.
    const auto enter = [=](Journey& journey) {
        journey.GoHome();
        journey.Tap(button);
    };
    return { .open =
                 [=](Journey& journey) {
                     // Only the first opening moves the clock. Reopening uses enter alone, since a
                     // second move could lead out of the contest.
                     if (days > 0) {
                         journey.MoveClock(TimeSpan::FromSeconds(days * 86400));
                         journey.Restart();
                     }
                     enter(journey);
                 },
        .reopen = enter };
}

// 40 + 25 = day 65 lies in the contest that began on day 64. Likewise 40 + 4 = 44 follows 43, 40 +
// 11 = 51 follows 50 and 40 + 18 = 58 follows 57, while day 40 itself is within the one begun on
// day 36.
const TourHint kBookContestHint(UIID_BookPower, InContest("BT_BookPower", 25));
const TourHint kPropContestHint(UIID_PropPower, InContest("BT_PropPower", 0));
const TourHint kStarContestHint(UIID_StarPower, InContest("BT_StarPower", 4));
const TourHint kWeaponContestHint(UIID_WeaponPower, InContest("BT_WeaponPower", 11));
const TourHint kBeastContestHint(UIID_BeastPower, InContest("BT_BeastPower", 18));

}

class PowerJourney : public Journey { };

TEST_F(PowerJourney, StarsClimbTheRankingAndItsEndMailsTheReward)
{
    StartAsVeteran();
    InContest("BT_StarPower", 4).open(*this);
    EXPECT_NE(Read("FR_Myrank/LB_Rank"), "1");
    GoHome();
    OnServer([](Player& him) { him.Did(Deeds::kUnitStarred, 30); });
    Tap("BT_StarPower");
    EXPECT_EQ(Read("FR_Myrank/LB_Rank"), "1");
    EXPECT_EQ(Read("FR_Myrank/LB_BookPower"), "成绩：4500");
    Shot("power-first");

    // Day 44 + 9 = 53 is past the contest, which gave way to the next on day 50.
    MoveClock(TimeSpan::FromSeconds(9 * 86400));
    WaitUntil("the window closes itself", [&] { return Top() != UIID_StarPower; });
    GoHome();
    Tap("BT_Mail");
    WaitFor("Mails/星级榜");
}

TEST_F(PowerJourney, TheBooksContestCountsWhatTheBookItselfShows)
{
    StartAsVeteran({ .day = 66 });
    Open(UIID_Book);
    Tap("BT_Free");
    // Read after the free draw, so that the book has some power; the contest must then show
    // exactly this text.
    const std::string power = Read("FR_power/LB_Power");
    EXPECT_GT(NumberOr(power, 0), 0);
    GoHome();
    Tap("BT_BookPower");
    EXPECT_EQ(Read("FR_Myrank/LB_BookPower"), "成绩：" + power);
}

TEST_F(PowerJourney, ATargetIsTakenOnceAndGoesToTheEnd)
{
    StartAsVeteran({ .day = 66 });
    NetManager::RequestPostBookPower(3000, {});
    Settle();
    Tap("BT_BookPower");
    EXPECT_TRUE(Shows("BT_Help/SP_Notice"));
    Tap("BT_Target");
    // 3000 points reach three targets; the fourth row, of 4000, shows how far he is.
    EXPECT_EQ(Count("BT_Get"), 3);
    EXPECT_EQ(Read("grid/[3]/LB_BookPower"), "成绩：3000");
    EXPECT_EQ(Read("grid/[3]/LB_BookPowerPrgress"), "(3000/4000)");
    Refuse(5020);
    Tap("grid/[0]/BT_Get");
    AnswerAgain();
    Tap("grid/[0]/BT_Get");
    // One entry after two taps: the refused one has left nothing behind.
    EXPECT_EQ(PlayerPower::Instance().BookAwardList, std::vector { 240 });
    // The taken row moves from the first place to the last of the five.
    EXPECT_TRUE(Shows("grid/[4]/BT_Getted"));
    Restart();
    EXPECT_EQ(PlayerPower::Instance().BookAwardList, std::vector { 240 });
}

TEST_F(PowerJourney, TheTreasuresContestCountsTreasures)
{
    StartAsVeteran({ .day = 52 });
    Wait(2);
    const int before = PlayerPower::Instance().WeaponPower;
    // From here the umbrella is built by hand, and the contest's power must rise to the total
    // worked out from the player's own treasures.
    Open(UIID_Role);
    Tap("BT_Treasure");
    Tap("奶奶的伞");
    Tap("BT_CanBuild");
    WaitFor("FR_Get");
    GoHome();
    Wait(2);
    EXPECT_EQ(
        PlayerPower::Instance().WeaponPower, Util::GetTreasureTotalPower(PlayerPower::Instance().GetPlayerPower()));
    EXPECT_GT(PlayerPower::Instance().WeaponPower, before);
    Tap("BT_WeaponPower");
    Shot("power-treasures");
}

TEST_F(PowerJourney, TheEndOfAContestSettlesItsPlaces)
{
    // Fetches the list anew and gives his own listed power, or 0 if he has no place. Settle lets
    // the answer fill the list before it is searched.
    const auto listedPower = [this] {
        NetManager::SyncPropPowerList();
        Settle();
        const auto& places = PlayerPower::Instance().PropPowerRankList;
        const auto own
            = std::ranges::find(places, PlayerProfile::Instance().ID, [](const auto& place) { return place->UserId; });
        return own == places.end() ? 0 : (*own)->Power;
    };
    StartAsVeteran();
    NetManager::RequestPostPropPower(9000, {});
    EXPECT_EQ(listedPower(), 9000);
    MoveClock(TimeSpan::FromSeconds(4 * 86400));
    Wait(2);
    // On day 44 the contest begun on day 36 is over, so the higher score comes too late and 9000
    // stays.
    NetManager::RequestPostPropPower(9500, {});
    EXPECT_EQ(listedPower(), 9000);

    OtherPlayer bob(*this, "bob"); // who has registered later, and whose contest is on only now
    bob.Ask(5056, { { "PropPower", 9000 } });
    MoveClock(TimeSpan::FromSeconds(4 * 86400));
    const std::optional<ActionParam> places = bob.Ask(5059);
    EXPECT_TRUE(std::ranges::any_of(
        places->GetList("rankList"), [&](const ActionParam& place) { return place.Get<int>("UserId") == bob.Id(); }));
}

TEST_F(PowerJourney, TheBeastsContestCountsWhatHatchesInItAndItsResultsStandUntilTheNext)
{
    constexpr int kDay = 86400, kCycle = 35;
    const auto hatch = [this](int eggs) {
        OnServer([=](Player& him) { him.Did(Deeds::kBeastDrawn, eggs); });
        Settle();
    };
    StartAsVeteran({ .day = 56 });
    // Day 56 is the eve of the contest that begins on day 57. These 25 must not count, hence 0/1
    // on the next day.
    hatch(25);
    MoveClock(TimeSpan::FromSeconds(kDay));
    Wait(2);
    GoHome();
    Tap("BT_BeastPower");
    Tap("BT_Target");
    EXPECT_EQ(Read("grid/[0]/LB_BookPowerPrgress"), "(0/1)");
    hatch(2);
    // Two hatched beasts reach two targets. Only one is taken by hand, and the other is left for
    // the contest's end.
    EXPECT_EQ(Count("BT_Get"), 2);
    Tap("BT_Get");
    GoHome();

    MoveClock(TimeSpan::FromSeconds(7 * kDay));
    Restart();
    Tap("BT_BeastPower");
    Tap("BT_Target");
    EXPECT_EQ(Count("BT_Getted"), 2) << "the other came by letter";
    EXPECT_EQ(Count("BT_Get"), 0);
    GoHome();

    // 57 + 7 + 28 = 92 = 57 + 35, the first day of the next round: the old results are gone and
    // all five targets are out of reach again.
    MoveClock(TimeSpan::FromSeconds((kCycle - 7) * kDay));
    Restart();
    Tap("BT_BeastPower");
    Tap("BT_Target");
    EXPECT_EQ(Count("BT_CantGet"), 5);
}

TEST_F(PowerJourney, TheStarsContestCountsThoseGivenSinceItBegan)
{
    int before = 0, after = 0;
    StartAsVeteran({ .day = 42 });
    // Given on day 42, one day before the contest, so these 20 stars must leave the power at 0
    // when it begins.
    OnServer([](Player& him) { him.Did(Deeds::kUnitStarred, 20); });
    MoveClock(TimeSpan::FromSeconds(86400));
    OnServer([&](Player& him) {
        before = PowerInContest(him, EEventType::StarPower);
        him.Did(Deeds::kUnitStarred, 1);
        after = PowerInContest(him, EEventType::StarPower);
    });
    EXPECT_EQ(before, 0);
    EXPECT_GT(after, 0);
}
