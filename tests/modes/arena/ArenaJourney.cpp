/*
 * Plays the arena's weekly cup through the client's screens, against a clock that each test sets:
 * sign-up on Monday, tryouts on Tuesday, groups on Wednesday, knockout rounds from Thursday and
 * the podium on Sunday night. A later stage builds on what an earlier one has left on the server,
 * so the order of the dates matters. Where playing would take too long, OnServer writes the week's
 * Tournament record or decides matches directly, and a Tournament built afterwards shows them. The
 * last test needs no journey and checks plain rules such as odds and pairings.
 */
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "features/modes/ArenaBattleManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/FightReport.h"
#include "screens/modes/arena/ArenaBattleLogFrame.h"
#include "screens/modes/arena/UI_ArenaDetail.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "standin/Rewards.h"
#include "standin/modes/arena/Tournament.h"
#include "tables/modes/ArenaTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/WhyLit.h"
#include "tests/journey/tour/TourHint.h"
#include "util/Shortcuts.h"

#include <numeric>

namespace {

ArenaBattleManager& Arena() { return ArenaBattleManager::Instance(); }

const TourHint kHub(UIID_ArenaDetail, { .clock = "2027-01-08 10:00" });
const TourHint kGroups(UIID_ArenaGroup, { .clock = "2027-01-08 10:00" });
const TourHint kBracket(UIID_ArenaBattle, { .clock = "2027-01-09 10:00" });
const TourHint kRoom(UIID_ArenaRoom, { .clock = "2027-01-07 10:00", .open = [](Journey& journey) {
                                          auto room = MakePtr<UIArenaRoomParam>();
                                          room->uiType = 2;
                                          room->group = 1;
                                          room->list = Arena().GetArenaBattleDic(SameBattle).Get(1);
                                          journey.Open(UIID_ArenaRoom, room);
                                      } });
const TourHint kShow(UIID_ArenaShow, { .clock = "2027-01-07 10:00", .open = [](Journey& journey) {
                                          auto show = MakePtr<UIArenaShowParam>();
                                          show->showFlag = 2;
                                          journey.Open(UIID_ArenaShow, show);
                                      } });

}

class ArenaJourney : public Journey {
protected:
    // Goes home first, so that the taps start from the same screen whatever a test had open, and
    // gives the client two seconds to follow the new clock. Without an entrance it stops at the
    // page of the local cup.
    void Enter(const char* clock, const char* entrance = nullptr)
    {
        GoHome();
        SetClock(clock);
        Wait(2);
        Tap("BT_PVP");
        Tap("LocalServer");
        if (entrance) {
            Tap(entrance);
        }
    }
    // Expects the page with the due fight to be open, as Enter leaves it. The restart comes only
    // after the result is shown, so what a test reads afterwards has survived a new start of the
    // client.
    void WinTheFightThatIsDue()
    {
        WinBattle();
        WaitFor("11_WIN_LOSE_NewPVP");
        Restart();
    }
};

TEST_F(ArenaJourney, TheTryoutsOpenWithTheSignUpAtWhateverHour)
{
    StartAsVeteran();
    // Read as weekday and hour, the first row runs from Monday 9:00 to Tuesday 0:00 and the second
    // begins on Tuesday at 8:00. 2027-01-04 is a Monday, so 10:00 lies in the first row only.
    LoadText(TableNewPVPSchedule::Instance(), "1\t1,9\t2,0\n2\t2,8\t2,23\n3\t3,5\t3,6\n11\t7,20\t7,22");
    Enter("2027-01-04 10:00");
    EXPECT_TRUE(Shows("BT_EntranceAudition"));
}

TEST_F(ArenaJourney, AWeekFromTheSignUpToTheChampionsLikes)
{
    StartAsVeteran();
    const int me = PlayerProfile::Instance().ID;
    Enter("2027-01-04 11:00", "BT_EntranceAudition");
    Tap("FR_PlayerInfo/BT_Battle");
    ASSERT_TRUE(Arena().Joined(SameBattle));

    // He enters a minute before eight and stays on the page, so the tryouts have to begin before
    // his eyes. One victory is then worth 10 points.
    Enter("2027-01-05 07:59", "BT_EntranceAudition");
    Wait(60); // the tryouts begin
    WinTheFightThatIsDue();
    EXPECT_EQ(Arena().auditionScore, 10);

    for (const char* round : { "2027-01-06 09:00", "2027-01-06 14:00", "2027-01-06 19:00" }) {
        Enter(round, "BT_EntranceGroup");
        WinTheFightThatIsDue();
    }
    Enter("2027-01-07 10:00", "BT_Guess");
    const auto own = ArenaBattleManager::GetBattleInfoByUserId(Arena().GetArenaBattleDic(SameBattle), me);
    ASSERT_TRUE(own);
    const int match = own->group, side = own->subId;
    const int odds = ArenaBattleManager::Odds(Arena().GetArenaBattleDic(SameBattle).Get(own->group), *own);
    // Matches count from 1 and the rows of the list from 0, so match 3 is found at Guesses/2. Side
    // 1 stands on the left.
    Tap(Format("Guesses/{0}/{1}/SP_Gou", match - 1, side == 1 ? "FR_LeftGuessScore" : "FR_RightGuessScore"));

    Enter("2027-01-07 20:00", "BT_EntranceOut");
    WinTheFightThatIsDue();
    Enter("2027-01-08 10:00", "BT_Guess");
    const int64_t gold = PlayerWallet::Instance().Money;
    Tap("FR_AwardTips/BT_Award");
    EXPECT_EQ(PlayerWallet::Instance().Money, gold + odds);

    Restart();
    Enter("2027-01-08 11:00", "BT_EntranceOut");
    Shot("arena-bracket");
    Tap(Format("Match_{0}/BT__Play", match));
    WaitFor("LB_Continue");
    Wait(1);
    Shot("arena-replay");
    // The two labels name places and not outcomes: he has won this match, yet his name is expected
    // in LB_PlayerNameLose when he stood on side 2.
    EXPECT_EQ(Read(side == 1 ? "LB_PlayerNameWin" : "LB_PlayerNameLose"), PlayerProfile::Instance().Name);
    Tap("LB_Continue");
    for (const auto& [group, fights] : Arena().GetArenaLogDic(SameBattle)) {
        for (const ArenaLogInfo::Side& fighter : { fights.at(0).win, fights.at(0).lose }) {
            EXPECT_EQ(std::accumulate(fighter.powers.begin(), fighter.powers.end(), 0), fighter.power) << fighter.name;
        }
    }

    Enter("2027-01-10 23:00");
    const int likes = Arena().arenaRankDic.Get(SameBattle).at(0).likes;
    Shot("arena-podium");
    // The first tap is refused and the second answered. The count may rise by one only, so the
    // refused like must neither be counted nor keep the button from working again.
    Refuse(2698);
    Tap("FR_AfterSeason/1/BT_Likes");
    AnswerAgain();
    Tap("FR_AfterSeason/1/BT_Likes");
    EXPECT_EQ(Arena().arenaRankDic.Get(SameBattle).at(0).likes, likes + 1);
    EXPECT_FALSE(Shows("BT_Out"));

    Enter("2027-01-11 10:00");
    for (const auto& [button, screen] : { std::pair { "BT_Out", UIID_ArenaBattle }, { "BT_Group", UIID_ArenaGroup } }) {
        Tap(button);
        EXPECT_EQ(Top(), screen) << "one can look at how it went";
        Tap("BT_Back");
    }
    GoHome();
    Tap("BT_PVP");
    Shot("arena-entry");
    Tap("CrossServer");
    Shot("arena-cross-sign-up");
    EXPECT_TRUE(Read("FR_Season/LB_Time").starts_with("报名还剩"));
}

TEST_F(ArenaJourney, WhoLeavesAFightHasLostIt)
{
    StartAsVeteran();
    Enter("2027-01-04 11:00", "BT_EntranceAudition");
    Tap("FR_PlayerInfo/BT_Battle");

    // Fights are lost in two ways here, by restarting the client in the middle of one and by
    // staying away during a turn. Each has to count as fought, so auditionFights goes 1, 2, 3
    // while the score stays 0.
    Enter("2027-01-05 09:00", "BT_EntranceAudition");
    AwaitTurn();
    Restart();
    EXPECT_EQ(Arena().auditionFights, 1);
    Wait(61); // he could still report a victory
    for (const int fights : { 2, 3 }) {
        Enter("2027-01-05 10:00", "BT_EntranceAudition");
        AwaitTurn();
        StayAway(30);
        WaitUntil("home", [] { return Util::IsMainScene(); });
        Settle();
        Errors(); // a turn that has lasted too long is one
        Restart();
        EXPECT_EQ(Arena().auditionFights, fights);
    }
    EXPECT_EQ(Arena().auditionScore, 0);
}

TEST_F(ArenaJourney, AVictoryCountsAlsoWhenItsVerdictIsLost)
{
    StartAsVeteran();
    Enter("2027-01-04 11:00", "BT_EntranceAudition");
    Tap("FR_PlayerInfo/BT_Battle");

    Enter("2027-01-05 09:00", "BT_EntranceAudition");
    // 1012 has to go unanswered before the battle is won, or its answer would arrive in time.
    // Answers are on again before the line is cut, so that what the client asks after coming back
    // can settle the fight.
    Ignore(1012);
    WinBattle();
    AnswerAgain();
    CutLine();
    WaitFor("11_WIN_LOSE_NewPVP");
    EXPECT_EQ(Arena().auditionScore, 10);
}

TEST_F(ArenaJourney, AFightIsReportedOnceThoughItsVerdictDiffersFromWhatHeSaw)
{
    StartAsVeteran();
    for (const int winner : { 1, 2 }) {
        // Both calls carry the same battle key and opposite winners: 3 - winner names the other
        // one, so 1 beats 2 and then 2 beats 1. SendLost has to make a single report of them.
        NetManager::KeepArenaBattleResult(1, winner, 3 - winner, "100-cup");
    }
    FightReport::Instance().SendLost();
    Settle();
    EXPECT_EQ(Asked(6001), 1);
}

TEST_F(ArenaJourney, WhoLosesHisTryoutsIsOut)
{
    StartAsVeteran();
    Enter("2027-01-04 11:00", "BT_EntranceAudition");
    Tap("FR_PlayerInfo/BT_Battle");
    const auto rank = [this] {
        int rank = 0;
        OnServer([&](Player& him) { rank = Tournament(him.realm, Tournament::ThisWeek()).RankOf(him.id); });
        return rank;
    };
    SetClock("2027-01-06 09:00");
    EXPECT_GT(rank(), 0);
    OnServer([](Player& him) { Tournament::RecordOf(him.realm, Tournament::ThisWeek()).beaten = { him.id }; });
    EXPECT_EQ(rank(), 0);
}

TEST_F(ArenaJourney, TwoWhoMeetInTheCupFightOneDuel)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const int me = PlayerProfile::Instance().ID;
    SetClock("2027-01-04 11:00");
    OnServer(
        [&](Player& him) { Tournament::RecordOf(him.realm, Tournament::ThisWeek()).entrants = { him.id, bob.Id() }; });
    SetClock("2027-01-07 04:00");
    // In group 1 he wins each match that he is in. Elsewhere groups.at(1).at(1) wins his, and bob
    // wins all of his own but the one against that player, which leaves him second. A match with
    // none of them goes to its left side.
    OnServer([&](Player& him) { // the first of a group meets the second of the next
        Tournament cup(him.realm, Tournament::ThisWeek());
        for (const Tournament::Match& match : cup.groupMatches) {
            const int first = match.group == 1 ? him.id : cup.groups.at(1).at(1);
            cup.Decide(match, match.Holds(first) ? first : match.Holds(bob.Id()) ? bob.Id() : match.left);
        }
    });
    // Reading takes what has been heard out of the list. Emptied here, it later holds only the
    // call to the cup's duel, which is why exactly one is expected.
    bob.Heard(1001);
    Enter("2027-01-07 18:59", "BT_EntranceOut");
    EXPECT_TRUE(bob.Heard(2430).empty());
    WaitUntil("the beginning of the round", [&] { return !bob.Heard(2430).empty(); }, 70);
    bob.Ask(2431, { { "InviteId", me }, { "BeInvitedId", bob.Id() } });
    WaitUntil("the match", [] { return !GameConfige::BattleKey().empty(); });
    const auto met = bob.Heard(1001);
    ASSERT_EQ(met.size(), 1u);
    EXPECT_EQ(met[0].Get<int>("enemy_id"), me);
    EXPECT_EQ(met[0].Get<std::string>("extra_param"), "");
    const std::string key = met[0].Get<std::string>("battle_key");
    bob.Ask(1000, { { "battle_key", key } });
    WinBattle();
    WaitFor("11_WIN_LOSE_NewPVP");
    const auto results = bob.Heard(6001);
    ASSERT_EQ(results.size(), 1u) << "he reports nothing";
    EXPECT_EQ(results[0].Get<int>("result"), 0);
    OnServer([&](Player& him) {
        const Tournament cup(him.realm, Tournament::ThisWeek());
        EXPECT_EQ(cup.knockout.at(0).winner, me);
    });
}

TEST_F(ArenaJourney, WhoWinsAgainIsPaidForTheFrameThatHeHas)
{
    constexpr int kFrame = 621081, kFirstPrize = 100, kWorthOfFrame = 100;
    StartAsVeteran();
    SetClock("2027-01-04 11:00");
    OnServer([](Player& him) {
        Rewards::Give(him, { { kFrame, 1 } });
        Tournament::RecordOf(him.realm, Tournament::ThisWeek()).entrants = { him.id };
    });
    SetClock("2027-01-10 04:00");
    OnServer([](Player& him) {
        // A Tournament shows the pairs as they stand when it is built, so each pass builds one
        // anew to find the matches that the last pass has opened. Deciding an old match again only
        // names the same winner.
        for (int round = 0; round < 6; ++round) { // each leads to the next
            Tournament cup(him.realm, Tournament::ThisWeek());
            for (const auto* matches : { &cup.groupMatches, &cup.knockout }) {
                for (const Tournament::Match& match : *matches) {
                    if (match.Holds(him.id)) {
                        cup.Decide(match, him.id);
                    }
                }
            }
        }
    });
    SetClock("2027-01-10 23:00");
    Restart();
    std::map<int, int> prize;
    for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
        for (const auto& reward : mail->mailRewards) {
            // Only letters that tell him his place count, others add 0. The frame he already has
            // must not come again, and the diamonds are 100 for the first prize and 100 in its
            // stead, 200 together.
            prize[reward.itemID] += mail->mailMsg.find("你的名次") != std::string::npos ? reward.count : 0;
        }
    }
    EXPECT_EQ(prize[kFrame], 0);
    EXPECT_EQ(prize[Rewards::kPaidDiamonds], kFirstPrize + kWorthOfFrame);
}

TEST_F(ArenaJourney, OthersSeeNoWinnerBeforeAFightIsOver)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    SetClock("2027-01-04 11:00");
    OnServer([&](Player& him) { Tournament::RecordOf(him.realm, Tournament::ThisWeek()).entrants = { him.id }; });
    const auto points = [&] {
        const auto groups = bob.Ask(2691, { { "type", 1 }, { "dataType", SameBattle } });
        const ActionParam::List& players = groups->GetList("players");
        return std::accumulate(players.begin(), players.end(), 0,
            [](int points, const ActionResult& player) { return points + player.Get<int>("score"); });
    };
    Enter("2027-01-06 09:00", "BT_EntranceGroup");
    AwaitTurn();
    EXPECT_EQ(points(), 0);
    WinBattle();
    WaitFor("11_WIN_LOSE_NewPVP");
    EXPECT_EQ(points(), 3);
}

/// A client keeps a result whose answer was lost, and tells it at its next login.
TEST_F(ArenaJourney, AVictoryThatIsToldInTheNextWeekCountsForItsOwn)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    int week = 0;
    const auto isBeaten = [&] {
        bool beaten = false;
        OnServer([&](Player& him) { beaten = Tournament::RecordOf(him.realm, week).beaten.contains(bob.Id()); });
        return beaten;
    };
    SetClock("2027-01-04 11:00");
    OnServer([&](Player& him) {
        // The week is kept, as ThisWeek() names another one once the clock stands at the 12th. The
        // late report has to change the record of this one.
        week = Tournament::ThisWeek();
        Tournament::RecordOf(him.realm, week).entrants = { bob.Id() };
    });
    SetClock("2027-01-05 09:00");
    // Bob comes to his fight step by step: he asks for the page, is called with 2430, answers with
    // 2431 and gets the key with 1001. After 1017 he counts as beaten until his victory is
    // reported, here a week later.
    bob.Ask(2692, { { "type", 1 }, { "dataType", SameBattle } });
    Wait(5);
    const int rival = bob.Heard(2430).at(0).Get<int>("inviteId");
    bob.Ask(2431, { { "InviteId", rival }, { "BeInvitedId", bob.Id() } });
    const std::string key = bob.Heard(1001).at(0).Get<std::string>("battle_key");
    bob.Ask(1017, { { "battle_key", key } });
    EXPECT_TRUE(isBeaten());
    SetClock("2027-01-12 09:00");
    EXPECT_EQ(bob.Ask(6001, { { "winUserId", bob.Id() }, { "battleKey", key } })->Get<int>("result"), 1);
    EXPECT_FALSE(isBeaten());
}

TEST_F(ArenaJourney, WhoComesLateToTheNextCupChangesNothing)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.HangUp();
    // The week is looked up at each call, so on the 13th this is the record of the next cup. Both
    // are expected in it, though the test has entered them in the first one only.
    const auto entrants = [](Player& him) -> std::set<int>& {
        return Tournament::RecordOf(him.realm, Tournament::ThisWeek()).entrants;
    };
    SetClock("2027-01-04 11:00");
    OnServer([&](Player& him) { entrants(him) = { him.id, bob.Id() }; });
    SetClock("2027-01-13 11:00");
    OnServer([&](Player& him) { EXPECT_EQ(entrants(him), std::set({ him.id, bob.Id() })); });
}

TEST_F(ArenaJourney, TheCupsTakeTurnsOnMondayAtMidnight)
{
    StartAsVeteran();
    Enter("2027-01-10 23:00");
    EXPECT_EQ(Arena().curBattleType, SameBattle);
    GoHome();
    SetClock("2027-01-11 02:00");
    Wait(2);
    EXPECT_EQ(Arena().curBattleType, OtherBattle);
    EXPECT_EQ(ArenaBattleManager::GetTimeByType(ArenaStepType::Join, true).Date(), DateTime(2027, 1, 11));
}

TEST_F(ArenaJourney, TheDotGoesOutWithTheLastGuess)
{
    StartAsVeteran();
    SetClock("2027-01-09 20:00");
    Restart();
    // WhyLit gives an empty text for a dark dot. On Sunday two guesses are open, and with both
    // made it has to go out and stay dark for a client that starts anew.
    EXPECT_EQ(WhyLit("BT_PVP"), "") << "the semi-finals are on, it is too late for guesses";
    Enter("2027-01-09 20:05", "BT_Guess");
    Tap("Guesses/12/FR_LeftGuessScore/SP_Gou");
    EXPECT_TRUE(Says("竞猜时间已过"));
    Shot("cup-too-late");
    Enter("2027-01-10 10:00", "BT_Guess");
    EXPECT_NE(WhyLit("BT_PVP"), "");
    for (const int match : { 14, 15 }) {
        Tap(Format("Guesses/{0}/FR_LeftGuessScore/SP_Gou", match));
    }
    EXPECT_EQ(WhyLit("BT_PVP"), "");
    Restart();
    Wait(3);
    EXPECT_EQ(WhyLit("BT_PVP"), "");
    EXPECT_FALSE(Shows("BT_PVP/red_notice_obj"));
}

TEST_F(ArenaJourney, TheCupsLetterNamesThePlacesAndBringsTheirPrize)
{
    StartAsVeteran();
    Enter("2027-01-04 11:00", "BT_EntranceAudition");
    Tap("FR_PlayerInfo/BT_Battle");
    GoHome();
    SetClock("2027-01-10 23:00");
    Restart();
    Tap("BT_Mail");
    Tap("Mails/本服锦标赛");
    EXPECT_TRUE(Says("4 – 16"));
    Shot("cup-letter");
    SetClock("2027-01-11 12:00");
    Restart();
    Tap("BT_Mail");
    Tap("Mails/没领的奖励");
    EXPECT_TRUE(Text::Contains(Read("mail_detail/LB_Des"), "本服锦标赛")) << "the box of the tryouts";
}

TEST_F(ArenaJourney, TheScheduleTellsTipsAndAnnouncements)
{
    StartAsVeteran();
    const struct {
        const char* clock;
        int tip, announcement;
    } cases[] = { { "2027-01-04 05:00", 3317210, 11 }, { "2027-01-05 00:00", 3317211, 7 },
        { "2027-01-06 09:00", 3317217, 1 }, { "2027-01-07 04:59", 3317218, 7 }, { "2027-01-07 05:00", 3317219, 2 },
        { "2027-01-10 05:00", 3317228, 6 }, { "2027-01-10 22:00", 0, 7 } };
    for (const auto& each : cases) {
        SetClock(each.clock);
        Wait(3);
        // The flags are cleared so that none set for an earlier case bears on the next. The table
        // includes an edge: at 04:59 on Thursday tip 3317218 and announcement 7 are due, at 05:00
        // tip 3317219 and announcement 2.
        Arena().timeFlagList.clear();
        EXPECT_EQ(ArenaStageTip(0), each.tip) << each.clock;
        EXPECT_EQ(Arena().GetArenaPopupType(), each.announcement) << each.clock;
    }
    SetClock("2027-01-11 04:59");
    // Opened on a Friday, the arena stays shut over the weekend and unlocks on the Monday after at
    // 05:00, not a minute earlier.
    GameDefines::serverOpenTime = DateTime(2027, 1, 8, 10, 0, 0); // a Friday
    EXPECT_FALSE(ArenaBattleManager::IsUnlockArena());
    SetClock("2027-01-11 05:00");
    EXPECT_TRUE(ArenaBattleManager::IsUnlockArena());
}

TEST(ArenaRules, OddsPairingsAndTies)
{
    GameDefines::ArenaGuessParam = { 80001, 100 };
    const ArenaBattleManager::Players three { { .userId = 1, .subId = 1, .startPower = 1000 },
        { .userId = 2, .subId = 2, .startPower = 3000 }, { .userId = 3, .subId = 3 } };
    // The results follow 100 * 4000 / own power: 400 for 1000, and 133 for 3000 with the fraction
    // dropped. The third has no power to divide by and gets 100.
    EXPECT_EQ(ArenaBattleManager::Odds(three, three[0]), 400);
    EXPECT_EQ(ArenaBattleManager::Odds(three, three[1]), 133);
    EXPECT_EQ(ArenaBattleManager::Odds(three, three[2]), 100);

    std::string rounds;
    for (const ArenaLogInfo& log :
        ArenaBattleManager::GetLogList(three, { { .win = { .userId = 3 }, .lose = { .userId = 1 } } })) {
        rounds += Format("{0}:{1}{2}{3} ", log.turn, log.win.userId, log.isFalseLog ? "-" : ">", log.lose.userId);
    }
    // Only the fight of 3 against 1 is given. The other two pairings are filled in with isFalseLog
    // set, shown as a dash, so that the three players make three turns: 1 and 2, 3 and 1, 2 and 3.
    EXPECT_EQ(rounds, "1:1-2 2:3>1 3:2-3 ");

    // The empty part and the short one, 2,7, are dropped, so three units remain of five parts.
    // They come out by rising type id, not in the order of the text.
    const auto units = ArenaBattleManager::GetFormationData("1,2001,9,4;;2,1001,5,2;2,7;1,2000,9,4");
    ASSERT_EQ(units.size(), 3u);
    EXPECT_EQ((std::vector { units[0].typeId, units[1].typeId, units[2].typeId }), (std::vector { 1001, 2000, 2001 }));

    EXPECT_TRUE(ArenaBattleLogFrame::LeftWins({ .power = 5000 }, { .power = 6000 }, 2));
    EXPECT_FALSE(ArenaBattleLogFrame::LeftWins({ .power = 6000 }, { .power = 5000 }, 2));
}
