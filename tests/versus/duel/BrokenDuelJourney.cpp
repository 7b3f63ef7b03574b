#include "tests/versus/duel/DuelJourney.h"

#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "battle/sync/NetSync.h"
#include "battle/sync/SideState.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RecordData.h"
#include "core/player/SocialRecords.h"
#include "engine/storage/Preferences.h"
#include "net/requests/FightReport.h"
#include "settings/GameConfige.h"
#include "standin/Player.h"
#include "standin/Realm.h"
#include "standin/StandIn.h"
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "util/SeededRandom.h"
#include "util/battle/BattleStart.h"
#include "util/battle/BattleSync.h"
#include "util/room/FormationJson.h"
#include "util/text/Language.h"

#include <nlohmann/json.hpp>

/// The player, who begins, against Bob, who has no screen.
class BrokenDuelJourney : public DuelJourney {
protected:
    // Whoever searches first begins, so the player searches before Bob asks. The score is noted
    // before that, which makes ScoreChange() cover the whole duel. Without bobComes Bob gets the
    // battle key but never answers with it, so the client stays waiting for him. A second call
    // replaces Bob with a new one.
    void Meet(bool bobComes = true)
    {
        StartAsVeteran();
        score = PlayerScores::Instance().Score_normal;
        bob.emplace(*this, "bob");
        Search();
        bob->Ask(2001, { { "battle_type", GameType::Rank } });
        key = bob->Heard(1001).at(0).Get<std::string>("battle_key");
        if (bobComes) {
            bob->Ask(1000, { { "battle_key", key } });
            AwaitTurn();
        }
    }
    // isTuoGuan lets the game play the turn by itself. It goes off again once the turn is Bob's,
    // or the player's next turn would be played as well.
    void PlayOwnTurn()
    {
        Battle().isTuoGuan = true;
        WaitUntil("Bob's turn", [] { return Battle()._isRightTurn(); }, 40);
        Battle().isTuoGuan = false;
    }
    // The numbers of both lines are read on the server before either is dropped, since dropping
    // the first may already change what the server keeps for the player.
    void CutBothLines()
    {
        Rig().ExpectBadLine();
        std::array<int, 2> lines {};
        OnServer([&](Player& own) { lines = { own.gameClient, own.battleClient }; });
        for (const int line : lines) {
            StandIn::Current()->Drop(line);
        }
    }
    // Counts from score, so a test that doesn't use Meet() has to set score itself.
    int ScoreChange() const { return PlayerScores::Instance().Score_normal - score; }

    std::optional<OtherPlayer> bob;
    std::string key;
    int score = 0;
};

/// His own client counts it, too.
TEST_F(BrokenDuelJourney, WhatTheOthersTeamDealsMoreInDuelsCountsHere)
{
    StartAsVeteran();
    bob.emplace(*this, "bob");
    OnServer([&](Player& him) {
        Player& other = *him.realm.Find(bob->Id());
        auto team = nlohmann::json::parse(other.Formation());
        // Attribute 41 comes out as 竞技增伤 and 42 as 竞技减伤. The team is changed before the duel
        // starts, because the server hands it out with the match.
        team["gradeAttributeDicStr"] = "41,0.1;42,0.2;";
        other.Set("formation_info_str1", team.dump());
        Duels::Start(him, other, { .type = GameType::Rank });
    });
    bob->Ask(1000, { { "battle_key", bob->Heard(1001).at(0).Get<std::string>("battle_key") } });
    AwaitTurn();
    ATKAndDamage& his = *Battle().Animals(false).at(0)->Get<ATKAndDamage>();
    EXPECT_FLOAT_EQ(his.Get竞技增伤(), 0.1f);
    EXPECT_FLOAT_EQ(his.Get竞技减伤(), 0.2f);
}

/// Else the two would fight different duels.
TEST_F(BrokenDuelJourney, WhoGrowsWhileHeIsMatchedFightsTheTeamThatTheOtherOneMeets)
{
    StartAsVeteran();
    Wait(5);
    bob.emplace(*this, "bob");
    OnServer([&](Player& him) {
        // The talents grow right before the start, so the client's own team is already newer than
        // the one that Bob is sent.
        him.Push(2631, { { "stage", 4 }, { "step", 0 } }); // talents
        Duels::Start(him, *him.realm.Find(bob->Id()), { .type = GameType::Rank });
    });
    const ActionParam match = bob->Heard(1001).at(0);
    bob->Ask(1000, { { "battle_key", match.Get<std::string>("battle_key") } });
    AwaitTurn();
    const auto talents = [](const std::string& team) { return nlohmann::json::parse(team)["leadAttributeDicStr"]; };
    const auto met = talents(match.Get<std::string>("enemy_formation_str"));
    EXPECT_EQ(talents(Util::GetFormationToJson(*PlayerBattle::Instance().GetLeftFormationData())), met);
    // Shows that the talents did grow. Without this the check above would pass even if nothing had
    // changed.
    EXPECT_NE(talents(Util::GetFormationToJson(*PlayerUnits::Instance().GetCurrentPlayerFormation())), met);
}

/// The cup calls some seconds after its page was opened, a co-op room's owner whenever he likes.
TEST_F(BrokenDuelJourney, NobodyIsCalledOutOfAStage)
{
    StartAsVeteran();
    bob.emplace(*this, "bob");
    Util::LoadPVEBattleScene(1);
    AwaitTurn();
    OnServer([&](Player& him) { Duels::Start(*him.realm.Find(bob->Id()), him, { .type = GameType::Arena }); });
    Wait(8);
    // Eight seconds are enough for the duel to be called off for Bob, while the stage is still the
    // running game and can be won.
    EXPECT_EQ(bob->Heard(1015).size(), 1u);
    EXPECT_EQ(GameConfige::_gameType, GameType::Stage_tree);
    WinBattle();
    WaitFor("WinP/BUTTONS/3");
}

/// A server on which nobody has searched yet.
TEST_F(BrokenDuelJourney, AFriendsDuelNamesTheServerThatItIsPlayedOn)
{
    StartAsVeteran();
    bob.emplace(*this, "bob");
    bob->Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    Tap("来战");
    const auto news = bob->Heard(1001);
    ASSERT_EQ(news.size(), 1u);
    // No search has brought anyone an address here, so the match itself must carry one.
    EXPECT_NE(news[0].Get<std::string>("battle_server_url"), "");
    bob->Ask(1000, { { "battle_key", news[0].Get<std::string>("battle_key") } });
    WaitUntil("Bob's turn", [this] { return !bob->Heard(1009).empty(); }, 30);
}

// Bob never answers with the battle key. The client calls the duel off with 1015 and then asks for
// a search with 2001 by itself, as nothing here taps for one.
TEST_F(BrokenDuelJourney, AFriendsDuelThatNeverBeginsLeadsBackToTheLastSearch)
{
    StartAsVeteran();
    bob.emplace(*this, "bob");
    PlayerScores::Instance().Cur_Matching_GameType = GameType::Relex; // the last search
    bob->Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    Tap("来战");
    WaitUntil("the end", [this] { return Asked(1015) > 0; }, 60);
    WaitUntil("the search", [this] { return Asked(2001) > 0; }, 30);
}

TEST_F(BrokenDuelJourney, WhoseAnimalsFallInTheOthersTurnWaitsForHisWord)
{
    StartAsVeteran();
    score = PlayerScores::Instance().Score_normal;
    bob.emplace(*this, "bob");
    bob->Ask(2001, { { "battle_type", GameType::Rank } }); // who begins
    Search();
    key = bob->Heard(1001).at(0).Get<std::string>("battle_key");
    bob->Ask(1000, { { "battle_key", key } });
    // Bob asked first, so here the left turn is his. The instance is checked first because the
    // battle may not be loaded yet.
    WaitUntil("Bob's turn", [] { return GameManager::Instance() && Battle()._isLeftTurn(); }, 30);
    const auto fell = [](bool left) {
        for (const Ref<Node>& animal : Battle().Animals(left)) {
            animal->Get<ATKAndDamage>()->Hp = 0;
        }
    };
    Battle()._lastAttacker = Battle().Animals(true).at(0); // Bob has thrown
    fell(true); // on this client alone
    Wait(2);
    EXPECT_EQ(Asked(1012), 0) << "what this client sees may not have happened";
    fell(false);
    Wait(1);
    bob->HangUp();
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), 30) << "who stays has won, also with nobody left";
}

/// On the result's page, as many do.
TEST_F(BrokenDuelJourney, WhoMinimisesTheGameAfterADuelIsFreeForTheNext)
{
    StartAsVeteran();
    Search();
    WinBattle();
    AwaitSettlement();
    StayAway(5);
    Wait(1);
    MakePtr<MainScene>()->Load();
    AwaitHome();
    Errors(); // the pause writes some
    OnServer([](Player& own) { EXPECT_EQ(own.battleClient, Player::kNoClient) << "friends read that he fights"; });
    // Noted again, since the first victory has already changed the score.
    score = PlayerScores::Instance().Score_normal;
    bob.emplace(*this, "bob");
    Search();
    bob->Ask(2001, { { "battle_type", GameType::Rank } });
    key = bob->Heard(1001).at(0).Get<std::string>("battle_key");
    bob->Ask(1000, { { "battle_key", key } });
    AwaitTurn();
    EXPECT_TRUE(bob->Heard(1007).empty()) << "he hasn't run away";
    EXPECT_EQ(ScoreChange(), 0);
}

TEST_F(BrokenDuelJourney, WhoGivesUpLosesAndTheOtherIsTold)
{
    Meet();
    Tap("an_tl/FR_Head");
    Tap("BT_TouXiang");
    Shot("give-up");
    Tap("确定");
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), -20);
    EXPECT_EQ(bob->Heard(1007).size(), 1u);
}

TEST_F(BrokenDuelJourney, WhoGivesUpWhileTheOtherStillLoadsLosesOnce)
{
    Meet(false);
    WaitUntil(
        "the wait for Bob",
        [] { return GameManager::Instance() && Battle().GameState() == GameState::WaitingForEmReady; }, 30);
    Tap("an_tl/FR_Head");
    Tap("BT_TouXiang");
    Tap("确定");
    AwaitSettlement();
    // Leaves time for the wait for Bob to end as well, which must not bring a second 1005 or take
    // another 20.
    Wait(5);
    EXPECT_EQ(Asked(1005), 1);
    EXPECT_EQ(ScoreChange(), -20);
}

TEST_F(BrokenDuelJourney, AKilledOpponentHasLost)
{
    Meet();
    PlayOwnTurn();
    bob->HangUp();
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), 30);
}

TEST_F(BrokenDuelJourney, ADuelWhoseVerdictNeverComesIsLeft)
{
    Meet();
    // The server stays silent from here to AnswerAgain(), so the client must offer a way out by
    // its own clock.
    Ignore();
    Battle().OnRunAway(0);
    WaitUntil("a way out", [this] { return CanTap("8_Replay/1"); }, 90);
    AnswerAgain();
    Tap("8_Replay/1");
    Wait(21); // what was never answered runs out
    AwaitHome();
}

TEST_F(BrokenDuelJourney, AKilledClientFindsItsDefeatAtTheNextLogin)
{
    Meet();
    Restart();
    // score belongs to the test and outlives the restarted client, so the loss shows although the
    // client has begun anew.
    EXPECT_EQ(ScoreChange(), -20);
    EXPECT_EQ(bob->Heard(1007).size(), 1u);
    Tap("BT_Mail");
    EXPECT_TRUE(Says("没打完的对战"));
}

TEST_F(BrokenDuelJourney, WhoClosesTheWholeProgramAgainstARobotHasLostToo)
{
    StartAsVeteran();
    score = PlayerScores::Instance().Score_normal;
    const int64_t experience = PlayerLevel::Instance().Exp;
    OnServer([](Player& him) { him.State<DuelRecord>().unsettled = GameType::Rank; }); // its duels are gone with it
    Restart();
    EXPECT_EQ(ScoreChange(), -20);
    EXPECT_EQ(PlayerLevel::Instance().Exp, experience);
    // The first login has settled the duel. A second one must not take another 20, which would
    // make -40.
    Restart();
    EXPECT_EQ(ScoreChange(), -20);
    Tap("BT_Mail");
    EXPECT_TRUE(Says("没打完的对战"));
}

TEST_F(BrokenDuelJourney, ADuelThatNeverBeginsLeadsBackToTheHall)
{
    Meet(false);
    WaitUntil("the battle", [this] { return Asked(1014) > 0; }, 30);
    WaitUntil("the end", [this] { return Asked(1015) > 0; }, 30);
    Wait(0.5f);
    EXPECT_FALSE(Says(Util::GetLanguageStr(20234))) << "its end is told once";
    AwaitHome();
    EXPECT_EQ(Top(), UIID_NewMode);
    // A duel that was called off leaves nothing to settle at the next login.
    Restart();
    EXPECT_EQ(ScoreChange(), 0);
}

/// A newer game has units that this one lacks, and a stranger may send anything.
TEST_F(BrokenDuelJourney, AnOpponentWhomThisVersionCantShowCostsNobodyAnything)
{
    // Each case swaps one piece of Bob's team. 19876 is a unit that this game lacks, a 9 before
    // the number turns formation 1 into 91, and a doubled brace is no JSON. The last one puts an
    // empty actorList in front and renames the real list to x, so the text stays readable but has
    // no animals.
    const struct {
        const char *was, *is, *words;
    } cases[] = { { "\"TypeID\":10001,", "\"TypeID\":19876,", "当前版本无法进行这一局" },
        { "\"formationID\":", "\"formationID\":9", "当前版本无法进行这一局" }, { "{", "{{", "当前版本无法进行这一局" },
        { "\"actorList\":[", "\"actorList\":[],\"x\":[", "有一方没有上阵动物" } };
    StartAsVeteran();
    score = PlayerScores::Instance().Score_normal;
    bob.emplace(*this, "bob");
    std::string formation;
    OnServer([&](Player& own) { formation = own.realm.Find(bob->Id())->Formation(); });
    for (const auto& each : cases) {
        // Replace would change nothing if the piece weren't there, and the duel would then begin
        // as usual.
        ASSERT_TRUE(Text::Contains(formation, each.was)) << formation;
        OnServer([&](Player& own) {
            Player& him = *own.realm.Find(bob->Id());
            him.Set("formation_id", 1);
            him.Set("formation_info_str1", Text::Replace(formation, each.was, each.is));
        });
        Search();
        bob->Ask(2001, { { "battle_type", GameType::Rank } });
        WaitUntil("the words", [&] { return Says(each.words); });
        Shot("duel-called-off");
        Wait(3);
        EXPECT_EQ(Top(), UIID_Main);
        // Bob stays the same through all rounds, so a count of 1 holds only if Heard() doesn't
        // return the news of earlier rounds again.
        EXPECT_EQ(bob->Heard(1015).size(), 1u) << each.is;
        EXPECT_EQ(GameConfige::BattleKey(), "");
    }
    Errors();
    Restart();
    EXPECT_EQ(ScoreChange(), 0);
}

TEST_F(BrokenDuelJourney, TheOwnTurnGoesOnWhileTheGameIsAway)
{
    Meet();
    const float left = Battle()._inputTimer;
    StayAway(4);
    EXPECT_LE(Battle()._inputTimer, left - 4);
    EXPECT_TRUE(bob->Heard(1010).empty());
    // Together with the first absence this uses up the turn, which ends by itself and reaches Bob
    // as one 1010.
    StayAway(10);
    WaitUntil("Bob's turn", [] { return Battle()._isRightTurn(); }, 5);
    EXPECT_EQ(bob->Heard(1010).size(), 1u);
    Errors(); // the pause writes some
}

/// His shot may be on its way.
TEST_F(BrokenDuelJourney, TheOpponentEndsHisTurnWhileTheGameIsAway)
{
    Meet();
    PlayOwnTurn();
    StayAway(20);
    Wait(0.5f);
    EXPECT_TRUE(Battle()._isRightTurn());
    Errors(); // the pause writes some
}

TEST_F(BrokenDuelJourney, AStalledTurnCallsItOffForBoth)
{
    Meet();
    PlayOwnTurn();
    // Bob stays connected but sends no shot. The client gives up waiting and goes home, and both
    // sides leave without a result.
    AwaitHome();
    EXPECT_EQ(Top(), UIID_NewMode);
    EXPECT_EQ(bob->Heard(1015).size(), 1u);
    EXPECT_TRUE(PlayerBattle::Instance().GetPlayerRecords().empty()) << "nobody has won it";
}

TEST_F(BrokenDuelJourney, WhoLetsHisTurnRunOutWhileHeIsAwayHasLost)
{
    Meet();
    PlayOwnTurn();
    // Tells the server that Bob is away. The same silence that only calls the duel off in
    // AStalledTurnCallsItOffForBoth now costs him the duel.
    bob->Ask(1020, { { "battle_key", key }, { "user_id", bob->Id() }, { "is_disconnect", 1 } });
    WaitFor("an_tr/FR_Head/SP_Disconnect");
    WaitUntil("the end", [] { return Battle().IsOver(); }, 40);
    AwaitSettlement();
    EXPECT_EQ(Asked(1015), 0) << "the server ends it first";
    EXPECT_EQ(ScoreChange(), 30);
    const auto verdicts = bob->Heard(1012);
    ASSERT_EQ(verdicts.size(), 1u);
    EXPECT_FALSE(verdicts[0].Get<bool>("is_win"));
}

/// For so long that the client drops the line on which it was told to him.
TEST_F(BrokenDuelJourney, WhoLosesInALongAbsenceReadsItWhenHeIsBack)
{
    // After 3 minutes the settlement shows as soon as the game is back. After 61 the player has to
    // enter the game again and finds a mail instead. Meet() notes the score anew each time, so
    // both rounds expect -20.
    for (const double minutes : { 3, 61 }) {
        Meet();
        Rig().ExpectBadLine();
        GameRoot::Root()->OnAppPause(true);
        Rig().AnswerClient();
        // 3 minutes are moved as 1 and 2, 61 as 1 and 60. The server answers after the first part,
        // so the defeat is sent before the rest of the absence passes.
        for (const double part : { 1., minutes - 1 }) { // his turn runs out in the first one
            Rig().MoveClock(TimeSpan::FromSeconds(part * 60));
            Rig().AnswerClient();
        }
        GameRoot::Root()->OnAppPause(false);
        if (minutes < 60) {
            AwaitSettlement();
        } else {
            EnterGame();
            AwaitHome();
            EXPECT_TRUE(std::ranges::any_of(PlayerSocial::Instance().GetMails(false),
                [](const auto& mail) { return mail->mailTitle == "没打完的对战"; }));
        }
        EXPECT_EQ(ScoreChange(), -20) << minutes;
        Errors(); // the pause writes some
    }
}

/// As he sees it he has won, but the server hears of the cut line first.
TEST_F(BrokenDuelJourney, WhoIsCutOffBeforeHisVictoryIsHeardReadsThatHeHasLost)
{
    Meet();
    // Keeps the claim unanswered, so that the lines can be cut between the victory seen here and
    // its confirmation.
    Ignore(1012);
    WinBattle();
    WaitUntil("the claim", [this] { return Asked(1012) == 1; });
    AnswerAgain();
    CutBothLines();
    WaitFor("-20", 20);
    EXPECT_EQ(ScoreChange(), -20);
    // The page must still show the defeat after a time in which a late answer to the claim could
    // have come.
    Wait(5);
    EXPECT_TRUE(Says("-20"));
}

/// A new one knows neither the duel nor the session.
TEST_F(BrokenDuelJourney, AVictoryThatGoesWithTheServerIsAskedForNoMore)
{
    Meet();
    Ignore(1012);
    WinBattle();
    WaitUntil("the claim", [this] { return Asked(1012) == 1; });
    AnswerAgain();
    // Makes the running server look like a new one: the duel is off, its key is gone, and with
    // each player's session cleared the client can't resume and has to log in.
    OnServer([](Player& own) {
        Duels::Of(own)->calledOff = true;
        Duels::Of(own)->terms.key.clear();
        for (Player& each : own.realm.Players()) {
            each.session.clear();
        }
    });
    CutBothLines();
    WaitFor("Fr_Okay/BT_Okay");
    Wait(10);
    EXPECT_EQ(Asked(1012), 1);
    Tap("Fr_Okay/BT_Okay");
    LogIn();
    EXPECT_EQ(ScoreChange(), 0);
}

TEST_F(BrokenDuelJourney, ACutLineEndsInADefeat)
{
    Meet();
    Wait(31); // a line lost right after the start is taken for the return from the background
    Rig().ExpectBadLine();
    int line = 0;
    OnServer([&](Player& own) { line = own.gameClient; });
    StandIn::Current()->Drop(line);
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), -20);
    // The player began and is on the left, so 0 is his defeat.
    EXPECT_EQ(PlayerBattle::Instance().GetPlayerRecords().back()->bLeftWin, 0);
}

/// He has heard of his defeat only on a line that was dead.
TEST_F(BrokenDuelJourney, WhoPullsHisCableEscapesNoDefeat)
{
    constexpr int kHeartbeat = 2015;
    Meet();
    const int heartbeats = Asked(kHeartbeat);
    Rig().ExpectBadLine();
    // Only replies get through now. What the server sends of its own accord, such as the end of
    // the duel, is lost on the way.
    Deliver(Delivery::RepliesOnly);
    int line = 0;
    OnServer([&](Player& own) { line = own.battleClient; });
    StandIn::Current()->Drop(line);
    Wait(2);
    EXPECT_FALSE(Battle().IsOver());
    // A heartbeat's reply would still have come through, so none may fall into these two seconds.
    EXPECT_EQ(Asked(kHeartbeat), heartbeats);
    Deliver(Delivery::Sound);
    CutLine();
    AwaitSettlement();
    EXPECT_EQ(ScoreChange(), -20);
}

TEST_F(BrokenDuelJourney, WhoHasLeftACoopFightLosesNoOtherOneByItsEnd)
{
    StartAsVeteran();
    bob.emplace(*this, "bob");
    std::string first;
    OnServer([&](Player& him) {
        Player& other = *him.realm.Find(bob->Id());
        Duel& duel = Duels::Start(him, other, { .type = GameType::Rank, .together = true });
        first = duel.terms.key;
        duel.begun = true;
        Duels::Leave(him);
    });
    Wait(1);
    Search();
    AwaitTurn();
    // Names the fight that was left. The client is in another one by now, which must not end by
    // news about the first.
    bob->Ask(1012, { { "battle_key", first } });
    Wait(2);
    EXPECT_FALSE(Battle().IsOver());
}

TEST_F(BrokenDuelJourney, WhenTheServerEndsNobodyHasLost)
{
    Meet();
    Wait(1);
    Rig().ExpectBadLine();
    Rig().SetServerAway(true);
    // Looks every second, because a defeat that was shown for a moment would be gone once the
    // login page is there.
    for (int second = 0; second < 30 && !Shows("UI_Login"); ++second) {
        EXPECT_TRUE(!GameManager::Instance() || !Battle().IsOver()) << second;
        Wait(1);
    }
    EXPECT_TRUE(Shows("UI_Login"));
    EXPECT_FALSE(FightReport::HasLost());
    EXPECT_TRUE(PlayerBattle::Instance().GetPlayerRecords().empty());
    EXPECT_EQ(Preferences::GetInt("local_rep_count"), 0);
}

TEST_F(BrokenDuelJourney, ALineLostBeforeTheBeginningIsToldOnce)
{
    Meet(false);
    WaitUntil("the battle", [this] { return Asked(1014) > 0; }, 30);
    Wait(1);
    int line = 0;
    OnServer([&](Player& own) { line = own.battleClient; });
    StandIn::Current()->Drop(line);
    AwaitSettlement();
    // Gives the wait for Bob time to run out, which must not call the duel off after the defeat.
    Wait(11);
    EXPECT_EQ(Asked(1015), 0) << "the defeat is told, so nothing is called off";
}

TEST_F(BrokenDuelJourney, ABattleLineLostAfterTheVictoryTakesNothingBack)
{
    Meet();
    WinBattle();
    int line = 0;
    OnServer([&](Player& own) { line = own.battleClient; });
    StandIn::Current()->Drop(line);
    AwaitSettlement();
    EXPECT_TRUE(GameConfige::isWin);
    EXPECT_EQ(ScoreChange(), 30);
}

/// The account, the next turn and the verdict arrive together, while Bob's shot still flies here.
TEST_F(BrokenDuelJourney, APoisonThatDecidesStrikesHereToo)
{
    Meet();
    PlayOwnTurn();
    const std::vector<std::string> shots
        = Text::Split(PlayerBattle::Instance()._rePlayBattleDataDic.Get(0).Get(NetSync::Shot), "&");
    const Ptr<AttackNetInfo> shot = SideState::ReadShot(shots.at(0));
    // Bob's shot is the player's recorded one, given to Bob's first animal and turned straight up,
    // so that the deaths below come from the poison.
    shot->_pelkoID = Battle().Animals(false).at(0)->Get<ObjIndex>()->posID;
    shot->_dir = { 0, 1, 0 };
    AttackOverNetInfo poisoned = SideState::GetInfo(true), others = SideState::GetInfo(false);
    // Each living animal of the player is left with 1 hp and a poison of 1000 for two counts, so
    // the first strike kills it.
    for (HpInfo& life : poisoned._hpInfoList) {
        if (life.hp > 0) {
            life.hp = 1;
            life.continueDamageList = { { ._buffType = BuffType::毒蛇武器, ._damage = 1000, ._damageCounts = 2 } };
        }
    }
    // Adds the key and turn 1 to each message. Turn 0 was the player's, and what Bob sends belongs
    // to the next.
    const auto ask = [this](int action, ActionParam values) {
        values.Set("battle_key", key);
        values.Set("battle_turn", 1);
        bob->Ask(action, values);
    };
    ask(1002, { { "attack_str", Util::ConvertToString_AttackInfo(*shot, ',') }, { "attack_str2", shots.at(1) } });
    ask(1006,
        { { "send_sync_infos", Util::ConverToString_SyncAttackInfo(poisoned, ',') },
            { "send_sync_infos2", Util::ConverToString_SyncAttackInfo(others, ',') } });
    ask(1012, {});
    AwaitSettlement();
    EXPECT_FALSE(GameConfige::isWin);
    const auto diedOfIt = [] {
        return std::ranges::all_of(Battle().Animals(true),
            [](const Ref<Node>& animal) { return animal->Get<ATKAndDamage>()->DeathType() == DamageType::毒蛇武器; });
    };
    EXPECT_TRUE(diedOfIt());
    Util::LoadReplay(Preferences::GetString("ReplayData"), static_cast<int>(ReplayType::NormalPVP));
    WaitUntil("the replay's end", [] { return GameConfige::isReplay() && Battle().HasWon(); }, 90);
    EXPECT_TRUE(diedOfIt());
}

TEST_F(BrokenDuelJourney, GarbledTextsStopNoTurn)
{
    constexpr const char* kJunk[]
        = { "", "nan", "-1", "0", "7", "99", "1e30", "2147483647", "-2147483648", "1,1", "$" };
    Meet();
    PlayOwnTurn();
    const auto own = PlayerBattle::Instance()._rePlayBattleDataDic.Get(0);
    SeededRandom chance(1);
    const auto garbled = [&](NetSync::Entry entry, size_t half) {
        std::vector<std::string> items = Text::Split(Text::Split(own.Get(entry), "&").at(half), ",");
        const int count = static_cast<int>(items.size());
        // One time in three the place is among the first 14, so the head of a long list is hit
        // more often than its share. This needs lists of at least 14 items.
        const int place = chance.Next(0, 3) == 0 ? chance.Next(0, 14) : chance.Next(0, count);
        items[static_cast<size_t>(place)] = kJunk[chance.Next(0, std::ssize(kJunk))];
        return Text::Join(items, ",");
    };
    for (int i = 0; i < 150; ++i) {
        NetSync& sync = NetSync::Instance();
        PlayerBattle::Instance()._rePlayBattleDataDic.Remove(1); // or only the first would count
        sync.ReceiveSyncOnAttack(garbled(NetSync::Shot, 0), garbled(NetSync::Shot, 1));
        sync.ReceiveSyncOnAttackOver(garbled(NetSync::Account, 1), garbled(NetSync::Account, 0), "x");
        sync.ReceiveReconnectionSyncEnemy(garbled(NetSync::Account, 0));
        Wait(0.08f);
    }
    // After the direct calls one broken account goes through the server, and the duel must still
    // reach turn 2 or its end.
    bob->Ask(1006, { { "send_sync_infos", "3,x" }, { "battle_key", key }, { "battle_turn", 1 } });
    WaitUntil("the next turn", [] { return Battle().Turns() == 2 || Battle().IsOver(); }, 20);
    EXPECT_TRUE(Text::Contains(Errors(), "toRepair"));
}
