#include "app/GuildScenes.h"
#include "battle/Shorthand.h"
#include "battle/flow/BattleSeed.h"
#include "battle/flow/GameManager.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Sprite.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "settings/GameConfige.h"
#include "standin/guild/war/GuildWars.h"
#include "standin/versus/duel/Duels.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/UIFactory.h"

namespace {

// Goes the way a player would, by the guild's page, so it also works from home after a Restart. It
// returns only when the diamond is there and one more second has passed, since the callers tap
// forts right away.
void EnterGuildWar(Journey& journey)
{
    journey.Open(UIID_Guild);
    journey.Tap("FR_Buttons/BT_Battle");
    journey.Tap("BT_Mode_2");
    journey.WaitFor("SP_Diamond");
    journey.Wait(1);
}

/// The strongest of the second guild; his fort stands beside the crystal.
int NearestWarEnemy()
{
    const GuildWarManager& war = GuildWarManager::Instance();
    // The list is read anew on each call and its order can change with the defenders' power, so a
    // test that needs the same fort later has to keep the id. With no second guild or no members,
    // at() throws.
    return war.GetGuildWarInfo(war.guildWarGroupList.at(1))->MemberList.at(0).userId;
}

// Needs the map to be open with the fort in reach, and stops on the result page, which the caller
// has to close himself.
void WinWarFight(Journey& journey)
{
    journey.Tap("FR_PlayerTree/" + ToText(NearestWarEnemy()));
    journey.Shot("war-target");
    journey.Tap("BT_Start");
    journey.WinBattle();
    journey.WaitFor("UI_GuildBattleAccount");
}

void ReloadWarMap(Journey&) { MakePtr<GuildBattleScene>()->Load(); }

// Noon on a Wednesday lies within the fighting hours, so the map has forts that can be attacked.
const TourHint kWarMapHint(
    UIID_GuildBattle, { .clock = "2027-01-06 12:00", .open = EnterGuildWar, .reopen = ReloadWarMap });
const TourHint kWarResultHint(UIID_GuildBattleAccount, { .clock = "2027-01-06 12:00", .open = [](Journey& journey) {
                                                            EnterGuildWar(journey);
                                                            WinWarFight(journey);
                                                        } });

class GuildWarJourney : public Journey {
protected:
    static GuildWarManager& War() { return GuildWarManager::Instance(); }
};

// The shortcut depends on the answer to 2501 alone: with that held back through a whole start it
// stays away, and it appears as soon as the answer comes, without another start.
TEST_F(GuildWarJourney, ItsShortcutComesWithTheNewsOfTheWar)
{
    constexpr int kWar = 2501;
    const std::string shortcut = "FR_NoticeList/BT_GuildBattle";
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    Ignore(kWar);
    Restart();
    Wait(2);
    EXPECT_FALSE(Shows(shortcut));
    AnswerAgain();
    NetManager::RequestGuildWarInfo(MyGuild::Id(), 0); // as if its first answer came only now
    Settle();
    EXPECT_TRUE(Shows(shortcut));
}

TEST_F(GuildWarJourney, WhoComesBackToHisGuildIsToldOfItsWar)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    // The guild's id is captured when the lambda is made, before Leave runs; afterwards the client
    // could no longer be relied on to name it.
    OnServer([own = MyGuild::Id()](Player& him) {
        Guilds::Leave(him);
        Guilds::Join(him, *Guilds::Find(him.realm, own));
    });
    Wait(2);
    EXPECT_TRUE(Shows("FR_NoticeList/BT_GuildBattle"));
    EXPECT_TRUE(War().RefreshGuildWarNotice());
}

// One war from end to end, moved on by the clock alone: enrolment, preparation on the 5th, the
// fight on the 6th from 10:00, the report after 22:00, and then enrolment for Sunday's war. Each
// part builds on what the one before has left on the server.
TEST_F(GuildWarJourney, AWarIsEnrolledForPreparedFoughtAndReported)
{
    StartAsVeteran();
    const PlayerWallet& player = PlayerWallet::Instance();
    EnterGuildWar(*this);
    // A refused enrolment must not claim success (报名成功), and the same button has to work once the
    // server answers again.
    Refuse(2503);
    Tap("BT_Signin_Each");
    EXPECT_FALSE(Says("报名成功"));
    AnswerAgain();
    Tap("BT_Signin_Each");
    EXPECT_TRUE(War().CheckMyIsApply());
    Tap("BT_Signin_Finish");
    EXPECT_TRUE(Says("已报名，周三10点开战"));
    Shot("war-enrolling");

    SetClock("2027-01-05 09:00");
    Wait(2);
    // A group is made of three guilds. The rest of the test opens forts of this group, so it stops
    // here if one is absent.
    ASSERT_EQ(War().guildWarInfoList.size(), 3u);
    Tap("BT_MyTree");
    Wait(1);
    Shot("war-preparing");
    const std::string own = "FR_PlayerTree/" + ToText(PlayerProfile::Instance().ID);
    EXPECT_EQ(At(own + "/SP_GuildIcon").Get<Sprite>()->SpriteName(), MyGuild::MedalIcon(MyGuild::Get()->medalID));
    Tap(own);
    Tap("BT_Set");
    Wait(1);
    UIFactory::Instance().PopGamePanel(UIID_MyRoomNew);
    Wait(1);
    // Looking at one's own defence and closing the page again sends it exactly once.
    EXPECT_EQ(Asked(2507), 1);

    SetClock("2027-01-06 10:01");
    Wait(2);
    Tap("GuildWarTargetBox/SP_Close");
    DragAt({ 0, -150 }, { -500, -150 });
    Wait(1);
    // All three are taken before the fight, as the fight changes lives and coins, and the id is
    // needed again after the war has ended.
    const int enemy = NearestWarEnemy(), lives = War().GetMemberInfo(enemy)->blood, coins = player.GuildMedalCounts;
    ASSERT_GT(lives, 0);
    WinWarFight(*this);
    Wait(1);
    Shot("war-result");
    // The same battle is reported a second time. It must still be told as won, yet cost the fort
    // one life and not two, which the comparison with lives - 1 below shows.
    NetManager::RequestGuildWarOver(1, War().battleId); // as when the line broke before its answer
    Settle();
    EXPECT_TRUE(Says("进攻成功"));
    Tap("UI_GuildBattleAccount/BT_Back");
    EXPECT_EQ(Read("LB_Ticket"), "剩余进攻 5次");
    EXPECT_EQ(War().GetMemberInfo(enemy)->blood, lives - 1);
    EXPECT_GT(player.GuildMedalCounts, coins);
    // Neither value can be -1 after a proper answer, so the checks below pass only if both
    // requests really fill them in again.
    War().Me()->fightNum = War().Me()->blood = -1;
    NetManager::RequestGuildFightCount();
    NetManager::RequestGuildBlood();
    Settle();
    EXPECT_EQ(War().Me()->fightNum, 5);
    EXPECT_GE(War().Me()->blood, 0);
    Tap("BT_Records");
    Tap("BT_Minus");
    Tap("BT_Minus");
    Shot("war-fighting");
    Tap("BT_Award");
    Shot("war-levels");

    SetClock("2027-01-06 22:01");
    Wait(2);
    Tap("GuildWarLevelBox/SP_Close");
    Tap("BT_Report");
    Tap("BT_Like[0]");
    Tap("BT_Like[0]");
    // The second tap on the same button adds nothing: it reads x1, just as after a single tap.
    EXPECT_EQ(Read("BT_Like[0]"), "x1");
    Shot("war-report");
    // The sum is made before the tap, because taking the award ends its pending state and its
    // jewels may not be there to add afterwards.
    const auto diamonds = player.RmbDiamond + War().guildWarGetAward.guildBattleJewels;
    Tap("FR_Award/BT_Get");
    EXPECT_EQ(player.RmbDiamond, diamonds);
    EXPECT_FALSE(War().guildWarGetAward.Pending());

    Restart();
    EXPECT_EQ(War().Me()->likeCount, 2);
    EnterGuildWar(*this);
    Tap("BT_Signin_All");
    // One tap enrols the whole guild, so the count has to equal the number of its members, himself
    // included.
    EXPECT_EQ(War().GetMyGuildApplyCount(), std::ssize(MyGuild::Get()->members));
    Wait(1);
    // While the next war enrols, the map still shows the last one. Its forts can be opened, but
    // the start button is replaced by one that only tells when fighting begins again, on Sunday at
    // 10 (周日10点开战).
    Tap("FR_PlayerTree/" + ToText(enemy));
    Shot("war-last-target");
    EXPECT_TRUE(Shows("BT_Team"));
    Tap("BT_CantStart");
    EXPECT_TRUE(Says("周日10点开战"));
}

// Messages 1012 and 1015 speak of duels. They arrive here in the middle of a guild fight, which
// must neither end nor lose its own result through them.
TEST_F(GuildWarJourney, NoWordOnADuelEndsItsFights)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    EnterGuildWar(*this);
    Tap("FR_PlayerTree/" + ToText(NearestWarEnemy()));
    Tap("BT_Start");
    AwaitTurn();
    OnServer([](const Player& him) {
        him.Push(1012, { { "is_win", false } }); // on an earlier one, as his line is back
        him.Push(1015, { { "bwin", 0 } }); // one just found is called off
    });
    Wait(1);
    EXPECT_FALSE(Battle().IsOver());
    WinBattle();
    WaitFor("UI_GuildBattleAccount");
    EXPECT_TRUE(Says("进攻成功"));
}

TEST_F(GuildWarJourney, WhoMissesItsEndHearsOfItByMail)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    // More than three weeks pass in one leap, so the server has to finish this war and those after
    // it without him, and the award he never fetched must be waiting in his mail.
    SetClock("2027-01-30 20:00"); // the wars between went on without him
    Wait(2);
    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    Open(UIID_Mail);
    Tap("俱乐部战奖励");
    Wait(1);
    Shot("war-letter");
    Tap("mail_detail/BT_Get");
    EXPECT_GT(PlayerWallet::Instance().RmbDiamond, diamonds);
}

TEST_F(GuildWarJourney, TheOthersAttackUntilTheWarEnds)
{
    StartAsVeteran({ .clock = "2027-01-06 10:01" });
    EnterGuildWar(*this);
    size_t known = War().guildWarLogList.size();
    for (const char* clock : { "2027-01-06 14:00", "2027-01-06 18:00", "2027-01-06 21:59" }) {
        SetClock(clock);
        Wait(2);
        // Each of the three stretches has to bring more than five new fights; known is then moved
        // up, so a burst in the first one can't make up for silence later.
        EXPECT_GT(War().guildWarLogList.size(), known + 5) << clock;
        known = War().guildWarLogList.size();
    }
    std::set<int> seeds;
    for (const auto& fight : War().guildWarLogList) {
        // The seed comes from the battle's id alone. As a set drops duplicates, its size equals
        // the length of the log only if no two fights share a seed.
        seeds.insert(BattleSeed::FromKey(ToText(fight.battleID)));
    }
    EXPECT_EQ(seeds.size(), known) << "each fight has its own luck";
    Restart();
    EnterGuildWar(*this);
    // Starting again must neither lose fights nor add any, since the clock has not moved.
    EXPECT_EQ(War().guildWarLogList.size(), known);
}

TEST(GuildWar, TheBestLikedNeedNotHaveFought)
{
    GuildWarManager& war = GuildWarManager::Instance();
    PlayerProfile::Instance().ID = 7;
    GuildWarInfo guild { .guildId = 1,
        .MemberList = { { .userId = 7, .enrolled = true, .lovers = { 8 } }, { .userId = 8, .lovers = { 7, 9 } },
            { .userId = 9, .enrolled = true, .lovers = { 7, 8 } } } };
    war.guildWarLastInfoList = { MakePtr<GuildWarInfo>(guild) };
    // Despite its name the result is a player's id and not a count. Player 7 has one lover, 8 and
    // 9 have two each, and 8 is chosen although he was not enrolled.
    EXPECT_EQ(war.GetMaxLoversCount(), 8);
}

// The seconds lead to the phase's end: from the 6th at 21:00 fighting has 3600 left, until 22:00;
// from the 9th at 23:00 preparing has 39600, which is 11 hours, until Sunday 10:00; from the 10th
// at 23:00 enrolling has 90000, which is 25 hours, until the 12th at 0:00. Matching has none.
TEST(GuildWar, PhasesEndByTheCalendar)
{
    using enum GuildWarManager::BattleStatus;
    const struct {
        DateTime now;
        GuildWarManager::BattleStatus phase;
        int left;
    } cases[] = { { { 2027, 1, 6, 21 }, Fighting, 3600 }, { { 2027, 1, 9, 23 }, Preparing, 39600 },
        { { 2027, 1, 10, 9 }, Preparing, 3600 }, { { 2027, 1, 4, 12 }, Enrolling, 43200 },
        { { 2027, 1, 7 }, Enrolling, 172800 }, { { 2027, 1, 10, 23 }, Enrolling, 90000 },
        { { 2027, 1, 7 }, Matching, 0 } };
    for (const auto& each : cases) {
        // The time is copied into the lambda, so the clock never refers to the table, which is
        // gone when the test ends.
        SetUtcClock([now = each.now] { return now; });
        EXPECT_EQ(GuildWarManager::GetRemainTime(each.phase), each.left) << each.now.ToString();
    }
}

}

TEST_F(GuildWarJourney, TheMapTellsThatGuildsAreMissing)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    // One of the three guilds is taken from the client, and with 2501 left unanswered it can't
    // come back, so the bar stays at 2/3 until the map gives up waiting.
    War().guildWarInfoList.pop_back();
    Ignore(2501);
    EnterGuildWar(*this);
    Wait(2);
    EXPECT_EQ(Read("Loading/BarUP"), "2/3");
    Shot("war-loading");
    Wait(21);
    EXPECT_FALSE(Shows("Loading")) << "nothing is on its way any more";
}

TEST_F(GuildWarJourney, AFortUnderAPanelShowsOnceItIsDraggedFree)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    EnterGuildWar(*this);
    const GuildWarInfo& enemies = *War().GetGuildWarInfo(War().guildWarGroupList.at(1));
    // The fifth of the second guild stands far enough to the side to be covered by a panel at
    // first; dragging the map 300 to the left brings him out.
    const std::string fort = "FR_PlayerTree/" + ToText(enemies.MemberList.at(4).userId);
    Wait(2); // until the scene takes touches
    EXPECT_FALSE(CanTap(fort));
    DragAt({ 0, -150 }, { -300, -150 });
    Wait(1);
    EXPECT_TRUE(CanTap(fort));
}

TEST_F(GuildWarJourney, AStrongerDefenceMovesToTheFront)
{
    StartAsVeteran({ .clock = "2027-01-05 12:00" });
    EnterGuildWar(*this);
    // The weakest of the enrolled is chosen, so that only a new sorting can bring him to the
    // front. The power pushed for him is far above what the others have.
    const int last = War().GetGuildWarInfo(War().guildWarGroupList.at(1))->Enrolled().back().userId;
    OnServer([=](Player& him) { him.Push(2507, { { "userId", last }, { "endPower", 90'000'000 } }); });
    Settle();
    EXPECT_EQ(NearestWarEnemy(), last);
    EXPECT_EQ(Read(Format("FR_PlayerTree/{0}/LB_Rank", last)), "1");
}

TEST_F(GuildWarJourney, AFightWhoseEndIsRefusedHasAWayOutAndCountsLater)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    EnterGuildWar(*this);
    Tap("FR_PlayerTree/" + ToText(NearestWarEnemy()));
    Tap("BT_Start");
    // 2525 reports the end of a fight. Refusing it from here on lets the battle be won on the
    // device while the server does not know of it.
    Refuse(2525);
    WinBattle();
    WaitFor("8_Replay", 20);
    AnswerAgain();
    Tap("8_Replay/1");
    WaitFor("UI_GuildBattle");
    Wait(2);
    // Exactly 1 means that the result got through after all, and that sending it again did not
    // count it twice.
    OnServer([](Player& him) { EXPECT_EQ(him.Total(Guilds::kWarFought), 1); });
    EXPECT_EQ(Top(), UIID_GuildBattle);
}

TEST_F(GuildWarJourney, WhoChangesHisGuildWhileItEnrolsIsEnrolledWithTheNewOne)
{
    StartAsVeteran();
    EnterGuildWar(*this);
    Tap("BT_Signin_Each");
    OnServer([](Player& him) {
        Guilds::Leave(him);
        // Leaving during enrolment strikes him from the list at once; otherwise he would stay
        // enrolled for a guild he no longer belongs to.
        EXPECT_FALSE(GuildWars::Of(him.realm).now.fighters.contains(him.id));
    });
    NetManager::RequestApplyGuild(2, 0);
    Tap("UI_GuildBattle/BT_Back");
    WaitFor("BT_Mode_2");
    EXPECT_TRUE(Shows("BT_Mode_2/FR_SignIn")) << "the new guild has enrolled";
    Tap("BT_Mode_2");
    Tap("BT_Signin_Each");
    OnServer([](Player& him) { EXPECT_EQ(GuildWars::Of(him.realm).now.fighters.at(him.id).guild, 2); });
}

// Guild 4 is outside the group of his war and guild 3 is within it. With the first he is shut out
// (你不在这次俱乐部战里), with the second he may enter, attack guild 2 and like others in the report, all
// still on his old guild's side.
TEST_F(GuildWarJourney, WhoChangesItLaterGoesOnFightingForTheOldOneIfTheyAreOfOneGroup)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    const auto join = [this](int guild) {
        OnServer([=](Player& him) {
            Guilds::Leave(him);
            Guilds::Join(him, *Guilds::Find(him.realm, guild));
        });
    };
    join(4);
    Open(UIID_Guild);
    Tap("FR_Buttons/BT_Battle");
    Tap("BT_Mode_2");
    EXPECT_TRUE(Says("你不在这次俱乐部战里"));
    EXPECT_FALSE(War().RefreshGuildWarNotice()) << "no dot for what he can't enter";
    GoHome();

    join(3);
    EnterGuildWar(*this);
    EXPECT_EQ(War().SortByTotalForce().size(), War().guildWarGroupList.size());
    Tap("FR_PlayerTree/" + ToText(NearestWarEnemy()));
    // Guild 2 is still the enemy, so the sides were not turned round by his joining guild 3.
    EXPECT_EQ(War().GetGuildWarInfoByUserId(NearestWarEnemy())->guildId, 2);
    Tap("BT_Start");
    WinBattle();
    Tap("UI_GuildBattleAccount/BT_Back");
    EXPECT_EQ(War().ResidueFightCount(), 5) << "his fight is in the log";

    SetClock("2027-01-06 22:01");
    Wait(2);
    Tap("BT_Report");
    Tap("BT_Like[0]");
    EXPECT_EQ(Read("BT_Like[0]"), "x1");
}

// The map is never opened here, so whatever the page shows has to come from the client following
// the clock by itself.
TEST_F(GuildWarJourney, TheGuildsPageFollowsThePhasesWithoutTheMap)
{
    StartAsVeteran({ .clock = "2027-01-06 21:59" });
    Open(UIID_Guild);
    Tap("FR_Buttons/BT_Battle");
    SetClock("2027-01-06 22:01");
    OnServer([](Player& him) { GuildWars::Of(him.realm).awards.clear(); });
    Wait(2);
    EXPECT_EQ(War().GetMyGuildCount(), std::ssize(War().GetGuildWarInfo(MyGuild::Id())->MemberList));
    OnServer([](Player& him) {
        // Without this nobody of his guild would be enrolled for Sunday, and the page would have
        // no fight to show on the 10th at 10:01.
        GuildWars::Of(him.realm).Enrol(him, him.Formation(), him.Power());
        GuildWars::Of(him.realm).EnrolInvented(him.realm, *Guilds::Of(him));
    });
    SetClock("2027-01-10 10:01");
    Wait(2);
    EXPECT_TRUE(Says("6/6")) << Read("BT_Mode_2/FR_Battle/LB_Open");
}

TEST_F(GuildWarJourney, AtAWarsEndItsAwardWaitsWhereverThePlayerIs)
{
    StartAsVeteran({ .clock = "2027-01-06 21:59" });
    SetClock("2027-01-06 22:01");
    Wait(2);
    EXPECT_TRUE(War().guildWarGetAward.Pending());
    // The award belongs to the player and not to his membership: it stays pending while he moves
    // to a guild of another group, and he can still take it there.
    OnServer([](Player& him) {
        Guilds::Leave(him);
        Guilds::Join(him, *Guilds::Find(him.realm, 4));
    });
    EnterGuildWar(*this);
    Tap("BT_Report");
    Tap("FR_Award/BT_Get");
    EXPECT_FALSE(War().guildWarGetAward.Pending());
}

TEST_F(GuildWarJourney, AnAttackThatCountsNoMoreSaysSoAndAFortWithoutLivesLosesNothing)
{
    StartAsVeteran({ .clock = "2027-01-06 21:50" });
    OnServer([](Player& him) {
        GuildWars& wars = GuildWars::Of(him.realm);
        for (int i = 0; i < GuildWarRound::kLives; ++i) {
            // Each round is begun and won by 501, so after kLives rounds the fort of 502 has
            // nothing left to lose. The Restart below brings this to the client.
            wars.Decide(wars.Begin(501, 502), true);
        }
    });
    Restart();
    EnterGuildWar(*this);
    const auto attack = [this](int enemy) {
        Tap("FR_PlayerTree/" + ToText(enemy));
        Tap("BT_Start");
    };
    attack(502);
    WinBattle();
    WaitFor("UI_GuildBattleAccount");
    // The attack is still won, but it weakens the other side by 0.
    EXPECT_TRUE(Says("削弱对方势力 0"));
    Tap("UI_GuildBattleAccount/BT_Back");
    WaitFor("SP_Diamond");
    Wait(1);
    attack(502);
    // The war ends at 22:00 while this battle is running. The clock has to move after the start
    // and before the win, or the attack could not begin or would still count.
    SetClock("2027-01-06 22:01");
    WinBattle();
    WaitFor("UI_GuildBattleAccount");
    EXPECT_TRUE(Says("来晚了，这次进攻不算数"));
    Wait(1);
    Shot("war-too-late");
}

/// The cup calls some seconds after its page was opened, a co-op room's owner whenever he likes.
TEST_F(GuildWarJourney, NobodyIsCalledOutOfAnAttack)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    const OtherPlayer bob(*this, "bob");
    EnterGuildWar(*this);
    Tap("FR_PlayerTree/" + ToText(NearestWarEnemy()));
    Tap("BT_Start");
    AwaitTurn();
    OnServer([&](Player& him) { Duels::Start(*him.realm.Find(bob.Id()), him, { .type = GameType::Arena }); });
    // Long enough for the call to the duel to arrive, so that the checks below don't pass merely
    // because it was still on its way.
    Wait(8);
    EXPECT_EQ(GameConfige::_gameType, GameType::GuildBattle);
    WinBattle();
    WaitFor("UI_GuildBattleAccount");
}

/// Nor does the login decide it before its result is told.
TEST_F(GuildWarJourney, AnAttackThatWasLeftBlocksAFortForAQuarterOfAnHour)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00" });
    const auto attackOf502 = [this] {
        GuildWarRound::Fight fight;
        // Takes the newest fight, whatever fort it was for, so it speaks of 502 only as long as no
        // other attack has begun since.
        OnServer([&](Player& him) { fight = GuildWars::Of(him.realm).now.fights.back(); });
        return fight;
    };
    OtherPlayer bob(*this, "bob");
    bob.Ask(2520, { { "userID", 502 } });
    // He goes without reporting an end, which leaves his attack open and the fort taken.
    bob.HangUp();
    ASSERT_EQ(attackOf502().attacker, bob.Id());
    EnterGuildWar(*this);
    ASSERT_TRUE(War().GetCurrentAttackInfo(502));
    // 16 * 60 is 960 seconds, one minute more than the quarter of an hour for which the fort is
    // blocked.
    MoveClock(TimeSpan::FromSeconds(16 * 60));
    Wait(2);
    EXPECT_FALSE(War().GetCurrentAttackInfo(502));
    Tap("FR_PlayerTree/502");
    Tap("BT_Start");
    Refuse(2525);
    WinBattle();
    WaitFor("8_Replay", 20);
    AnswerAgain();
    // The client starts anew while its win is still untold. The login must leave the fight
    // undecided until that result arrives, or it would be kept as lost.
    Restart();
    Wait(2);
    EXPECT_EQ(attackOf502().result, GuildWarRound::kWon);
}

// An officer who is around keeps the choice: nobody is enrolled at the end of the first war. Only
// after bob has been gone for eleven days does the guild enrol without him.
TEST_F(GuildWarJourney, AGuildWhoseOfficersHaveLeftEnrolsByItself)
{
    StartAsVeteran();
    const auto enrolled = [this] {
        size_t fighters = 0;
        OnServer([&](Player& him) { fighters = GuildWars::Of(him.realm).now.Side(him.GuildId()).size(); });
        return fighters;
    };
    OnServer([](Player& him) { Guilds::Of(him)->members[him.id].position = Guild::kMember; });
    OtherPlayer bob(*this, "bob");
    OnServer([&](Player& him) { ASSERT_EQ(Guilds::Of(him)->members.at(bob.Id()).position, Guild::kOfficer); });
    SetClock("2027-01-06 22:01");
    Wait(2);
    EXPECT_EQ(enrolled(), 0u);
    bob.HangUp();
    SetClock("2027-01-17 22:01");
    Wait(2);
    EXPECT_GT(enrolled(), 5u);
}

TEST_F(GuildWarJourney, AGuildOfPeopleEnrolsWithoutItsOfficersToo)
{
    StartAsVeteran({ .clock = "2027-01-08 12:00" });
    std::vector<int> others;
    for (const char* name : { "ann", "bob", "cat", "dan" }) {
        OtherPlayer other(*this, name);
        others.push_back(other.Id());
        other.HangUp();
    }
    OnServer([&](Player& him) {
        for (const int id : others) {
            Guilds::Leave(*him.realm.Find(id));
        }
        Guilds::Leave(him);
        Guild& guild = Guilds::Found(*him.realm.Find(others[0]), { .name = "Mittens" });
        for (const int id : { others[1], others[2], others[3], him.id }) {
            Guilds::Join(*him.realm.Find(id), guild);
        }
    });
    SetClock("2027-01-17 22:01");
    Wait(2);
    EnterGuildWar(*this);
    // The four others hung up at the start and have been away for nine days, so he alone is
    // enrolled, although he is not the founder.
    OnServer([](Player& him) { EXPECT_EQ(GuildWars::Of(him.realm).now.Side(him.GuildId()), std::vector { him.id }); });
}

TEST_F(GuildWarJourney, NoTapBesideTheMapClosesIt)
{
    StartAsVeteran({ .clock = "2027-01-06 12:00", .width = 2560 });
    EnterGuildWar(*this);
    Wait(2); // until the scene takes touches
    // With a width of 2560 the left edge lies at -1280, so this tap lands 10 inside the screen and
    // beside the map.
    TapAt({ -1270, 0 });
    Wait(1);
    EXPECT_EQ(Top(), UIID_GuildBattle);
}
