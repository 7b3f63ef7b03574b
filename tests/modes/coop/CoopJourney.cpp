/*
 * Plays the fights for two against a boss, with the client on one side and OtherPlayer, who speaks
 * in bare requests, on the other. The usual path is a room that one opens and the other enters,
 * the guest's readiness, the owner's start, the battle and its report. Of the requests, 2791
 * opens, enters and leaves rooms, 2788 carries a room's state, 2787 starts the fight and 2786
 * tells its end. Coop() shows what the client believes and OnServer what the server has noted; a
 * cut line, a restart or a change of place must not drive them apart.
 */
#include "app/BattleScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/EventManager.h"
#include "core/events/Modes.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "features/modes/P2VEData.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/FriendRequests.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "standin/Deeds.h"
#include "standin/modes/coop/CoopProgress.h"
#include "tables/modes/CoopBossTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/framework/UIFactory.h"
#include "util/Shortcuts.h"

namespace {

const TourHint kCoopRoomHint(UIID_CoopeationRoom, { .open = [](Journey& journey) {
    journey.Open(UIID_CoopeationBoss);
    journey.Tap("FR_Choose/0/BT_Enter");
    journey.Tap("BT_CreateRoom");
} });

class CoopJourney : public Journey {
protected:
    static P2VEData& Coop() { return P2VEData::Instance(); }
    void ChooseFirstBoss()
    {
        Open(UIID_CoopeationBoss);
        Tap("FR_Choose/0/BT_Enter");
    }
    /// From an open room of his own.
    void FightBeside(OtherPlayer& guest)
    {
        // Type 3 enters the room whose number follows. A failed ASSERT leaves only this helper and
        // not the test that called it, which would go on without a fight.
        ASSERT_TRUE(guest.Ask(2791, { { "type", 3 }, { "extraParam", ToText(Coop().my2VERoomData->roomID) } }));
        ASSERT_TRUE(guest.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
        Tap("BT_Quickly");
        WaitUntil("the match", [] { return !P2VEBattleManager::IsEmpty(); });
        guest.Ask(1000, { { "battle_key", GameConfige::BattleKey() } });
        AwaitTurn();
    }
    void FightFirstBossAlone()
    {
        ChooseFirstBoss();
        Tap("BT_CreateRoom");
        Tap("FR_Prograss");
        Tap("BT_Quickly");
        // With the second place empty the start asks back first, and this tap confirms it.
        Tap("确定");
    }
};

}

TEST_F(CoopJourney, TheFirstBossIsBeatenWithTheRobot)
{
    StartAsVeteran();
    // The boss is noted as passed at 0, and the restart lets the client read that. The victory
    // then has to raise it to 1 and to count as one fight.
    OnServer([](Player& him) { him.State<CoopProgress>().passed = { { 1001, 0 } }; });
    Restart();
    ChooseFirstBoss();
    Shot("coop-stage");
    Tap("BT_CreateRoom");
    WaitFor("LB_Ready");
    Shot("coop-room");
    Tap("BT_Quickly");
    AwaitTurn();
    EXPECT_EQ(SceneLoadManager::Instance().GetCurrentScene<BattleScene>()->Enemy().icon, P2VEData::kRobotsFace);
    Shot("coop-battle");
    ASSERT_TRUE(PlayBattle());
    WaitFor("3_WIN_LOSE_COOPERATION");
    EXPECT_EQ(Coop().passDic.Get(1001), 1);
    EXPECT_EQ(Coop().GetStageBattleCount(1001), 1);
    Tap("5_BUTTONS/1");
    WaitFor("UI_CoopeationRoom");
    Wait(5);
    Tap("UI_CoopeationRoom/BT_Back");
    EXPECT_EQ(Top(), UIID_CoopeationBoss);
}

TEST_F(CoopJourney, TheBossFallsBehindTheResult)
{
    StartAsVeteran();
    FightFirstBossAlone();
    WaitUntil("the boss", [] { return bool(P2VEBattleManager::Instance().Boss()); });
    AwaitTurn();
    Wait(2);
    // One blow ends the fight in its first round. It has to wait until the boss exists and the
    // turn has begun; earlier there would be nothing to hit.
    P2VEBattleManager::Instance().Boss()->Get<BossItem_2VE>()->TakeBossDamage(1e6f);
    WaitFor("3_WIN_LOSE_COOPERATION");
    Shot("coop-fall");
    EXPECT_EQ(Read("LB_Round/LB_SingleDamageNum"), "1");
}

TEST_F(CoopJourney, TwoFightsWhoseEndIsToldLateBothCountOnce)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    std::vector<int> rooms;
    for (int fight = 0; fight < 2; ++fight) {
        ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
        rooms.push_back(bob.Heard(2788).back().Get<int>("roomID"));
        ASSERT_TRUE(bob.Ask(2787, { { "roomID", rooms.back() } }));
        bob.Ask(1000, { { "battle_key", bob.Heard(1001).back().Get<std::string>("battle_key") } });
    }
    const auto counted = [&] {
        int64_t fights = 0;
        // OnServer hands over the client's own player, so bob is looked up in the realm. The
        // result leaves through fights, which is read after the call.
        OnServer([&](Player& own) { fights = own.realm.Find(bob.Id())->Total(Deeds::kCoopFought); });
        return fights;
    };
    const int before = counted();
    // Both fights were started before either was told. They are told in reverse order and the
    // first one twice, so remembering only the latest room would not do: three reports have to
    // make two fights.
    for (const int room : { rooms[1], rooms[0], rooms[0] }) { // the last one hasn't heard the answer
        EXPECT_EQ(bob.Ask(2786, { { "roomID", room }, { "turns", 9 }, { "bwin", 1 } })->Get<int>("bwin"), 1);
    }
    EXPECT_EQ(counted(), before + 2);
}

TEST_F(CoopJourney, WhoHasLeftAFightIsNotPaidForItWithTheNext)
{
    StartAsVeteran();
    OtherPlayer alice(*this, "alice"), bob(*this, "bob");
    ASSERT_TRUE(alice.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    const int room = alice.Heard(2788).back().Get<int>("roomID");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(room) } }));
    const auto fought = [&] {
        int64_t fights = 0;
        OnServer([&](Player& own) { fights = own.realm.Find(bob.Id())->Total(Deeds::kCoopFought); });
        return fights;
    };
    // In the first pass bob gives up and hears nothing of the victory; in the second he stays and
    // does. The duel in between gives him another fight, after which the one he left must still
    // not be paid. Alice tells two ends and bob one, and his count has to be 1.
    for (const bool leaves : { true, false }) {
        ASSERT_TRUE(bob.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
        ASSERT_TRUE(alice.Ask(2787, { { "roomID", room } }));
        for (OtherPlayer* each : { &alice, &bob }) {
            each->Ask(1000, { { "battle_key", each->Heard(1001).back().Get<std::string>("battle_key") } });
        }
        if (leaves) {
            bob.Ask(1013, {});
        }
        ASSERT_TRUE(alice.Ask(2786, { { "roomID", room }, { "turns", 9 }, { "bwin", 1 } }));
        EXPECT_EQ(bob.Heard(2786).size(), leaves ? 0u : 1u);
        if (leaves) { // another duel in between
            bob.Ask(2001, { { "battle_type", GameType::Relex } });
            alice.Ask(2001, { { "battle_type", GameType::Relex } });
            ASSERT_FALSE(bob.Heard(1001).empty());
            alice.Heard(1001);
            alice.Ask(1013, {});
        }
    }
    bob.Ask(2786, { { "roomID", room }, { "turns", 9 }, { "bwin", 1 } }); // his client tells it, too
    EXPECT_EQ(fought(), 1);
}

TEST_F(CoopJourney, AnAwardIsTakenAndSweepsRunOut)
{
    StartAsVeteran();
    Open(UIID_CoopeationBoss);
    Wait(2);
    Shot("coop-list");
    Tap("FR_Choose/0/BT_Gift");
    Tap("Gifts/0/BT_Get");
    EXPECT_EQ(Coop().passAwardList, std::vector { 10011 });
    Restart();
    GameDefines::P2VEVitCost = 10;
    // 14 would pay a cost of 10 once but not twice, and no sweep may be asked for. The restart
    // that follows drops the value set here.
    PlayerHome::Instance().vitCount = 14;
    ChooseFirstBoss();
    Tap("BT_Operation");
    EXPECT_EQ(Asked(2769), 0); // energy is offered instead
    for (int swept = 1; swept <= 3; ++swept) {
        Restart();
        ChooseFirstBoss();
        Tap("BT_Operation");
        EXPECT_EQ(Coop().GetStageBattleCount(1001), swept);
    }
    Restart();
    ChooseFirstBoss();
    const auto gold = PlayerWallet::Instance().Money;
    // Three sweeps have been made by now. The next one is paid for at the price read here, before
    // the tap, and one fight is left after it.
    const int fee = Coop().BattlePrice();
    Tap("BT_Operation");
    Tap("BT_Okay");
    EXPECT_EQ(Coop().GetStageBattleRestCount(1001), 1);
    EXPECT_EQ(PlayerWallet::Instance().Money, gold - fee);
}

TEST_F(CoopJourney, AnInvitedPlayerIsSentToTheSameBossAndFightsOnAlone)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    Tap("BT_Seat");
    Shot("coop-invite");
    // The rows on the screen follow inviteInfo, so bob's index in it is his row. If he were not in
    // it, the index would be one past the last row and the tap would find nobody.
    const auto found = std::ranges::find(Coop().inviteInfo, bob.Id(), &P2VEInviteInfo::userID);
    Tap(Format("Candidates/{0}/BT_Okay", found - Coop().inviteInfo.begin()));
    const int room = bob.Heard(2783).at(0).Get<int>("roomID");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(room) } }));
    EXPECT_FALSE(Shows("FR_InvitationList")) << "he has come";
    Tap("BT_Quickly");
    EXPECT_EQ(Asked(2787), 0) << "he isn't ready";
    EXPECT_FALSE(bob.Ask(2787, { { "roomID", room } })) << "he isn't the owner";
    ASSERT_TRUE(bob.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
    Tap("BT_Quickly");
    WaitUntil("the match", [] { return !P2VEBattleManager::IsEmpty(); });
    EXPECT_EQ(bob.Heard(1001).at(0).Get<std::string>("extra_param"), Format("{0}|1001|3", room));
    EXPECT_EQ(P2VEBattleManager::Instance().BattleStageData()->id, 10013u);

    bob.Ask(1000, { { "battle_key", GameConfige::BattleKey() } });
    LoseBattle();
    Wait(3);
    // The owner's defeat ends only his own fight. Bob hears of no result, and his victory is
    // accepted when he tells it.
    EXPECT_TRUE(bob.Heard(2786).empty()) << "he fights on when the other gives up";
    EXPECT_EQ(bob.Ask(2786, { { "turns", 9 }, { "bwin", 1 } })->Get<int>("bwin"), 1);
}

TEST_F(CoopJourney, WhoFightsElsewhereIsNotTornOutOfIt)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(Coop().my2VERoomData->roomID) } }));
    const ActionParam ready = { { "difficulty", 1 }, { "bSubReady", 1 } };
    ASSERT_TRUE(bob.Ask(2788, ready));
    ann.Ask(2013, { { "id", bob.Id() }, { "battle_type", GameType::FairBattle } });
    bob.Ask(2014, { { "b_accept", 1 }, { "battle_key", bob.Heard(2013).at(0).Get<std::string>("battle_key") } });
    // Reading the key takes this call out of what he has heard, so the empty list below means that
    // the owner's tap has not called him into a second fight.
    const std::string duel = bob.Heard(1001).at(0).Get<std::string>("battle_key");
    EXPECT_TRUE(Coop().my2VERoomData->bSubPlayerReady);
    Tap("BT_Quickly");
    EXPECT_TRUE(bob.Heard(1001).empty()) << "he is still loading";
    bob.Ask(1000, { { "battle_key", duel } });
    EXPECT_FALSE(Coop().my2VERoomData->bSubPlayerReady);
    bob.Ask(1013);

    ASSERT_TRUE(bob.Ask(2788, ready));
    bob.Ask(2001, { { "battle_type", GameType::Relex } });
    // With nobody to find, the search ends in a fight against the program, which must take back
    // his readiness just as the duel has.
    Wait(16); // nobody else searches
    bob.Ask(1017, { { "battle_key", bob.Heard(1001).at(0).Get<std::string>("battle_key") } });
    EXPECT_FALSE(Coop().my2VERoomData->bSubPlayerReady) << "against the program too";
    // A guest whose line is gone keeps his place for some seconds: after one he is still there,
    // after seven no longer.
    bob.HangUp();
    Wait(1);
    EXPECT_EQ(Coop().SubPlayerID(), bob.Id()) << "he may come back";
    Wait(6);
    EXPECT_EQ(Coop().SubPlayerID(), 0);
}

TEST_F(CoopJourney, WhosePartnerIsGoneBeforeTheFirstTurnFightsAlone)
{
    for (const bool asOwner : { true, false }) {
        StartAsVeteran();
        OtherPlayer bob(*this, "bob");
        if (asOwner) {
            ChooseFirstBoss();
            Tap("BT_CreateRoom");
            bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(Coop().my2VERoomData->roomID) } });
            bob.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } });
            Tap("BT_Quickly");
        } else {
            bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } });
            bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } });
            Tap("BT_Okay");
            Tap("BT_Ready");
            // A place left over from a former fight has to be put back when the new one begins. A
            // value above 1 would show that it has been kept.
            P2VEBattleManager::Instance().CurPosID = 3; // as a fight before has left it
            bob.Ask(2787, { { "roomID", Coop().my2VERoomData->roomID } });
        }
        WaitUntil(
            "the match", [] { return !P2VEBattleManager::IsEmpty() && P2VEBattleManager::Instance().roomID > 0; });
        EXPECT_LE(P2VEBattleManager::Instance().CurPosID, 1) << "the partner's boss hangs at the first place";
        bob.HangUp();
        AwaitTurn();
        GameManager& battle = *GameManager::Instance();
        Node& animal = *battle.Animals(GameManager::IsLocalLeft())[0];
        // The effect is given for 5 turns. At his next own turn 4 must be left, which shows that
        // his side's turns are still counted with the partner gone. The wait takes down the turn
        // it starts from, so the present one doesn't satisfy it.
        animal.Get<ATKAndDamage>()->AddContinueDamage({ ._buffType = BuffType::受伤加成, ._damageCounts = 5 });
        WaitUntil(
            "the own next turn", [&, turn = battle.Turns()] { return battle.IsLocalTurn() && battle.Turns() > turn; },
            35);
        EXPECT_EQ(GameManager::GetBuffRest(animal, BuffType::受伤加成), 4) << "what lasts on his own side runs out";
    }
}

TEST_F(CoopJourney, AnInventedFriendComesWhenAsked)
{
    StartAsVeteran();
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    Tap("BT_Seat");
    const std::string friendly = Read("Candidates/0/LB_Name");
    Tap("Candidates/0/BT_Okay");
    Tap("FR_InvitationList/BT_Close");
    Tap("BT_Quickly");
    EXPECT_TRUE(Says("没有队友的帮助"));
    // The friend arrives while the question whether to fight alone is still open. The answer to it
    // then belongs to a room that has changed, so it must not start the fight.
    WaitUntil("the friend", [] { return Coop().SubPlayerID() == GameDefines::P2VERobotID; });
    Wait(0.5f);
    Tap("确定");
    EXPECT_TRUE(Says("房间信息已更新"));
    EXPECT_EQ(Asked(2787), 0);
    EXPECT_TRUE(Says(friendly));
    Shot("coop-friend");
    Tap("BT_Quickly");
    AwaitTurn();
    EXPECT_TRUE(Says(friendly)) << "he fights along";
}

TEST_F(CoopJourney, AnInventedFriendTakesTheRobotsPlaceAndKeepsIt)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.State<CoopProgress>().passed = { { 1001, 0 } }; });
    Restart();
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    Tap("BT_Seat");
    // The invented friend and the robot share the id P2VERobotID, so only the name tells them
    // apart. After 70 seconds the place must still be the friend's.
    WaitUntil("the robot", [] { return Coop().SubPlayerID() == GameDefines::P2VERobotID; });
    const std::string friendly = Read("Candidates/0/LB_Name");
    Tap("Candidates/0/BT_Okay");
    Wait(70); // a robot has left by then
    EXPECT_FALSE(Shows("FR_InvitationList"));
    EXPECT_EQ(Coop().my2VERoomData->subPlayerName, friendly);
}

TEST_F(CoopJourney, EachLookForGuestsAsksAnewAndTheRoomsBehindTheListStayFresh)
{
    StartAsVeteran();
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    for (int looks = 1; looks <= 2; ++looks) {
        Tap("BT_Seat");
        EXPECT_EQ(Asked(2784), looks);
        Tap("FR_InvitationList/BT_Close");
    }
    Tap("BT_Back");
    Tap("BT_SortBySchedule");
    Tap("BT_BackToList");
    // The list asks about every ten seconds: 21 seconds hold two requests, ten more a third. That
    // one gets no answer, and NetMask must stay hidden all the same, as the request comes from the
    // page and not from the player.
    const int before = Asked(2790);
    Wait(21);
    EXPECT_EQ(Asked(2790), before + 2);
    Ignore(2790);
    Wait(10);
    EXPECT_EQ(Asked(2790), before + 3);
    EXPECT_FALSE(UIFactory::Instance().NetMask->ActiveInTree()) << "he hasn't asked for anything";
}

TEST_F(CoopJourney, ARobotMakesRoomForWhomHeInvited)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    Settle();
    const int room = Coop().my2VERoomData->roomID;
    // Both send the very same request. What separates them is the invitation: ann is turned away
    // while the robot sits there, for bob the robot leaves.
    const ActionParam join = { { "type", 3 }, { "extraParam", ToText(room) } };
    NetManager::Request2VEInvite(room, bob.Id());
    NetManager::RequestRobotJoinRoom(room);
    WaitUntil("the robot", [] { return Coop().SubPlayerID() == GameDefines::P2VERobotID; });
    EXPECT_FALSE(ann.Ask(2791, join)) << "nobody has invited her";
    EXPECT_TRUE(bob.Ask(2791, join));
    EXPECT_EQ(Coop().SubPlayerID(), bob.Id());
}

TEST_F(CoopJourney, NobodyIsLedIntoARoomWhoseOwnerHasGone)
{
    StartAsVeteran();
    OtherPlayer ann(*this, "ann"), cat(*this, "cat");
    {
        // Bob lives only in this block. His room passes to ann after he has hung up in the fight,
        // and when she leaves, nobody is in it. Cat, who looks for a room afterwards, must get one
        // of her own.
        OtherPlayer bob(*this, "bob");
        const ActionParam room = { { "type", 1 }, { "extraParam", "1001,1,1" } };
        ASSERT_TRUE(bob.Ask(2791, room));
        const int id = bob.Heard(2788).back().Get<int>("roomID");
        ASSERT_TRUE(ann.Ask(2791, { { "type", 3 }, { "extraParam", ToText(id) } }));
        ASSERT_TRUE(ann.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
        ASSERT_TRUE(bob.Ask(2787, { { "roomID", id } }));
        bob.HangUp();
        const std::string duel = ann.Heard(1001).at(0).Get<std::string>("battle_key");
        ann.Ask(1000, { { "battle_key", duel } });
        ASSERT_TRUE(ann.Ask(2786, { { "roomID", id }, { "turns", 9 }, { "bwin", 1 } }));
        EXPECT_EQ(ann.Heard(2788).back().Get<int>("mainPlayerID"), ann.Id()) << "it is hers now";
        ASSERT_TRUE(ann.Ask(2791, { { "type", 4 } }));
    }
    ASSERT_TRUE(cat.Ask(2791, { { "type", 2 }, { "extraParam", "1001,1" } }));
    EXPECT_EQ(cat.Heard(2788).back().Get<int>("mainPlayerID"), cat.Id());
}

TEST_F(CoopJourney, AShortCutOfTheLineCostsNobodyHisRoom)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
    Tap("BT_Okay");
    Tap("BT_Ready");
    Rig().ExpectBadLine();
    const auto cut = [this] {
        Wait(31); // a line lost so soon after the start or another one is left to the heartbeat
        int line = 0;
        // The line's number is asked for at every cut, since the one from the first cut would name
        // a connection that is gone.
        OnServer([&](const Player& him) { line = him.gameClient; });
        StandIn::Current()->Drop(line);
    };
    cut();
    ASSERT_TRUE(bob.Ask(2788, { { "difficulty", 2 } }));
    EXPECT_EQ(bob.Heard(2788).back().Get<int>("bSubReady"), 0) << "he would fight beside nobody";
    Wait(8);
    EXPECT_EQ(Top(), UIID_CoopeationRoom);
    EXPECT_EQ(Coop().my2VERoomData->difficultyLevel, 2) << "as it was changed meanwhile";

    cut();
    Rig().RunFrame();
    // This time the clock jumps past the time for which a place is kept, so the client comes back
    // to a room that has let him go, and must tell him so.
    Rig().MoveClock(TimeSpan::FromSeconds(10)); // before his client is back
    WaitUntil("the reason", [this] { return Says("你被请出了房间"); });
    Shot("coop-room-lost");
    Wait(1);
    EXPECT_NE(Top(), UIID_CoopeationRoom);
}

TEST_F(CoopJourney, WhomOneHasBlockedInvitesInVain)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    NetManager::RequestAddBlackList(bob.Id(), "bob");
    Settle();
    ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
    Wait(1);
    // These are the words by which the test of a guest who comes by invitation knows that one is
    // shown. The two checks must change together, or this one would pass for nothing.
    EXPECT_FALSE(Says("气球狮子"));
}

TEST_F(CoopJourney, WhoGoesElsewhereHasLeftHisRoom)
{
    // Each way tells how he goes away, and fromFight whether he does so from the result of a fight
    // or straight from the room. In no case does he leave the room by its own button, yet bob has
    // to become its owner.
    struct Way {
        const char* name;
        bool fromFight;
        std::function<void(OtherPlayer& partner)> take;
    };
    const Way ways[] = {
        { "his team", true, [this](OtherPlayer&) { Tap("5_BUTTONS/4.4"); } },
        { "a friend's yard", false, [](OtherPlayer&) { NetManager::RequestFriendInteractionInfo(503, ""); } },
        { "a duel", false,
            [this](OtherPlayer& partner) {
                partner.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
                Tap("Fr_wait_ac_invite/BT_Okay");
                WaitUntil("the duel", [] { return bool(SceneLoadManager::Instance().GetCurrentScene<BattleScene>()); });
            } },
    };
    for (const auto& [name, fromFight, take] : ways) {
        StartAsVeteran();
        OtherPlayer bob(*this, "bob");
        ChooseFirstBoss();
        Tap("BT_CreateRoom");
        const int room = Coop().my2VERoomData->roomID;
        ASSERT_TRUE(bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(room) } }));
        if (fromFight) {
            ASSERT_TRUE(bob.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
            Tap("BT_Quickly");
            WaitUntil("the match", [] { return !P2VEBattleManager::IsEmpty(); });
            bob.Ask(1000, { { "battle_key", GameConfige::BattleKey() } });
            AwaitTurn();
            // The victory is reported directly and not played, which leads to the same result
            // screen, from where his team is reached.
            NetManager::Request2VEBattleResult(true, room, 5000, 3);
            WaitFor("3_WIN_LOSE_COOPERATION");
        }
        take(bob);
        Wait(8);
        EXPECT_EQ(bob.Heard(2788).back().Get<int>("mainPlayerID"), bob.Id()) << "he waits for who is at " << name;
    }
}

TEST_F(CoopJourney, WhoHasGivenAFightUpLeavesHisNextRoomWithTheGame)
{
    StartAsVeteran();
    OtherPlayer ann(*this, "ann"), bob(*this, "bob");
    const auto open = [&] {
        bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } });
        return bob.Heard(2788).back().Get<int>("roomID");
    };
    // The fight from the first room is given up, and bob opens a second room. The old fight must
    // not hold his place there when his line goes: within seven seconds ann has to be the owner.
    ASSERT_TRUE(bob.Ask(2787, { { "roomID", open() } }));
    bob.Ask(1000, { { "battle_key", bob.Heard(1001).back().Get<std::string>("battle_key") } });
    bob.Ask(1013);
    ASSERT_TRUE(ann.Ask(2791, { { "type", 3 }, { "extraParam", ToText(open()) } }));
    bob.HangUp();
    Wait(7);
    EXPECT_EQ(ann.Heard(2788).back().Get<int>("mainPlayerID"), ann.Id()) << "she waits for nobody";
}

TEST_F(CoopJourney, WhoIsCutOffInAFightFindsTheRoomAsItIsByThen)
{
    for (const bool partnerStays : { true, false }) {
        StartAsVeteran();
        OtherPlayer bob(*this, "bob");
        ChooseFirstBoss();
        Tap("BT_CreateRoom");
        FightBeside(bob);
        int battle = 0, game = 0;
        // Both numbers are read before the first cut. The battle's line goes first and the game's
        // a moment later, and only then may the partner leave, so the client has to learn of it
        // when it is back.
        OnServer([&](Player& own) { battle = own.battleClient, game = own.gameClient; });
        Rig().ExpectBadLine();
        StandIn::Current()->Drop(battle);
        Wait(0.1f);
        StandIn::Current()->Drop(game);
        Wait(0.04f);
        if (!partnerStays) {
            ASSERT_TRUE(bob.Ask(2791, { { "type", 4 } }));
        }
        Wait(25);
        EXPECT_EQ(Coop().MainPlayerID(), PlayerProfile::Instance().ID);
        EXPECT_EQ(Coop().SubPlayerID(), partnerStays ? bob.Id() : 0);
        if (partnerStays) {
            EXPECT_EQ(bob.Heard(2788).back().Get<int>("mainPlayerID"), PlayerProfile::Instance().ID);
        }
    }
}

TEST_F(CoopJourney, WhoEntersARoomOnASlowLineStaysInIt)
{
    // The room's record comes a second before the answer, or both so late that he would have left his former room.
    for (const Delivery slow : { Delivery::Reversed, Delivery::Late }) {
        StartAsVeteran();
        OtherPlayer bob(*this, "bob");
        ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
        ChooseFirstBoss();
        Tap("BT_CreateRoom");
        GoHome();
        ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
        // The line becomes slow only after the invitation has been asked for. He still has a room
        // of his own, and the five seconds after the change give a late answer about it time to
        // arrive.
        Deliver(slow);
        Tap("FR_Invitaion(Clone)/BT_Okay");
        WaitUntil("the other room", [&] { return Coop().MainPlayerID() == bob.Id(); }, 20);
        Wait(5);
        EXPECT_EQ(Coop().MainPlayerID(), bob.Id());
        EXPECT_EQ(Top(), UIID_CoopeationRoom);
    }
}

TEST_F(CoopJourney, AnInvitationWaitsUntilTheCloudsBeforeHomeAreGone)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    // Restarting and logging in are two steps here, so that the invitation falls between them,
    // when the main scene is there but he has not arrived.
    Rig().RestartClient();
    WaitUntil("the way home", [] { return bool(SceneLoadManager::Instance().GetCurrentScene<MainScene>()); });
    ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
    LogIn();
    Wait(8); // of the ten seconds that it shows
    Tap("BT_Okay");
    EXPECT_EQ(Top(), UIID_CoopeationRoom);
}

TEST_F(CoopJourney, WhoComesTooLateForARoomIsToldSo)
{
    StartAsVeteran();
    Coop().JoinRoom(9999);
    Settle();
    EXPECT_TRUE(Says("没进去"));
    Shot("coop-no-way-in");
}

TEST_F(CoopJourney, AVictoryBesideAPartnerCountsThoughTheLineIsLostBeforeItIsTold)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ChooseFirstBoss();
    Tap("BT_CreateRoom");
    Settle();
    const int room = Coop().my2VERoomData->roomID;
    FightBeside(bob);
    const int before = Coop().GetStageBattleCount(1001);
    // The report goes out and gets no answer, so the client can't know that it has counted.
    // Answers are on again before the restart, and ten seconds after it the fight has to be
    // counted, and once only.
    Ignore(2786);
    NetManager::Request2VEBattleResult(true, room, 5000, 3);
    WaitUntil("the result", [this] { return Asked(2786) > 0; });
    AnswerAgain();
    Restart();
    Wait(10);
    EXPECT_EQ(Coop().GetStageBattleCount(1001), before + 1);
    Errors();
}

TEST_F(CoopJourney, AGuestComesByInvitationAndIsSentAway)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
    Wait(1);
    EXPECT_TRUE(Says("气球狮子"));
    Tap("BT_Okay");
    Tap("BT_Ready");
    EXPECT_EQ(bob.Heard(2788).back().Get<int>("bSubReady"), 1);
    // Type 5 sends the guest away, and he has to end on the main page and not in the room he has
    // lost.
    ASSERT_TRUE(bob.Ask(2791, { { "type", 5 } }));
    Wait(1);
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(CoopJourney, WhoIsCalledFromAFriendsYardFindsTheRoomAsEver)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    Vec2 places[2]; // of the chat's strip
    for (Vec2& place : places) {
        // The first pass takes the invitation at home, the second in a friend's yard. The strip's
        // place is noted in both, and the two have to be equal.
        if (&place == &places[1]) {
            Tap("BT_Diary");
            Tap("VisitScrollView/0/BT_Visit");
            WaitFor("BT_Leave");
        }
        ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
        Tap("FR_Invitaion(Clone)/BT_Okay");
        Wait(1);
        place = At("UI_WorldTalk/BT_Talk").WorldPosition();
        if (&place == &places[0]) {
            Tap("UI_CoopeationRoom/BT_Back");
            GoHome();
        }
    }
    EXPECT_EQ(places[0], places[1]);
    MakePtr<MainScene>(UIID_CoopeationBoss)->Load(); // as after a fight
    WaitUntil("the way back", [this] { return !Util::IsSceneLoading() && Top() == UIID_CoopeationBoss; });
    Wait(0.5f);
    EXPECT_FALSE(Says("你进入了"));
}

TEST_F(CoopJourney, WhoChangesRoomsHelpsInTheNewOneWhereHeHasNoFightsLeft)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    OnServer([](Player& him) {
        // His fights against boss 1001 are used up on the server and then pushed to the client. He
        // opens a room for another boss, and after the change to bob's room the owner must be able
        // to start with him.
        while (CoopProgress::FightsLeft(him, 1001) > 0) {
            CoopProgress::Spend(him, 1001);
        }
        CoopProgress::Push(him);
    });
    Open(UIID_CoopeationBoss);
    Tap("FR_Choose/1/BT_Enter");
    Tap("BT_CreateRoom");
    ASSERT_TRUE(bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }));
    Tap("BT_Okay");
    WaitUntil("the other room", [&] { return Coop().MainPlayerID() == bob.Id(); });
    Tap("BT_Ready");
    EXPECT_TRUE(bob.Ask(2787, { { "roomID", Coop().my2VERoomData->roomID } }));
}

TEST_F(CoopJourney, ARoomIsFoundInTheListAndByItsNumberAndItsGuestOnlyHelps)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } }));
    ChooseFirstBoss();
    Tap("BT_SortBySchedule");
    Shot("coop-rooms");
    Tap("Room/BT_Join");
    const int room = Coop().my2VERoomData->roomID;
    Tap("BT_Back");
    Tap("BT_SearchRoom");
    Type("Fr_Search/Input", ToText(room));
    Tap("Fr_Search/BT_Okay");
    // He is a guest here, so FR_Prograss must change nothing for bob, while FR_Help sets his own
    // mode. The last record that bob has heard has to show both.
    Tap("FR_Prograss");
    Tap("FR_Help");
    const ActionParam told = bob.Heard(2788).back();
    EXPECT_EQ(told.Get<int>("bSubPlayerHelpMode"), 1);
    EXPECT_EQ(told.Get<int>("bPublic"), 1) << "that is for the owner to change";
}

TEST_F(CoopJourney, AFightAloneThatIsLostCostsNothing)
{
    StartAsVeteran();
    const int energy = PlayerHome::Instance().vitCount;
    FightFirstBossAlone();
    LoseBattle();
    WaitFor("3_WIN_LOSE_COOPERATION");
    EXPECT_EQ(Coop().GetStageBattleCount(1001), 0);
    EXPECT_EQ(PlayerHome::Instance().vitCount, energy);
}

TEST_F(CoopJourney, WhoHasFightsLeftHelpsNoLongerThoughHeIsTired)
{
    StartAsVeteran();
    ChooseFirstBoss();
    // Only the client's number is changed. Without energy his room starts in help mode; the event
    // makes the client look again, and as he has fights left the mode has to go, though the test
    // gives him no energy in between.
    PlayerHome::Instance().vitCount = 0;
    Tap("BT_CreateRoom");
    EXPECT_TRUE(Coop().my2VERoomData->bMainPlayerHelpMode);
    EventManager::Instance().SendEvent(EID_2VEInfoChanged);
    Wait(0.5f);
    EXPECT_FALSE(Coop().my2VERoomData->bMainPlayerHelpMode);
}

TEST_F(CoopJourney, TheRoomsRewardsSlideUpToShowTheirSecondRow)
{
    StartAsVeteran();
    ChooseFirstBoss();
    Tap("BT_Difficult_3");
    Tap("BT_CreateRoom");
    Wait(1);
    Shot("coop-rewards-down");
    EXPECT_FALSE(CanTap("FR_Reward/Grid/4"));
    // Grid/4 is the fifth reward, counted from 0, and lies in the second row. Each tap on BT_Down
    // turns the panel over: up, down, up. A further one leaves it down before the first difficulty
    // is chosen.
    for (const bool up : { true, false, true }) {
        Tap("BT_Down");
        Wait(1);
        EXPECT_EQ(CanTap("FR_Reward/Grid/4"), up);
    }
    Shot("coop-rewards-up");
    Tap("BT_Down");
    Tap("BT_Difficult_1");
    Wait(1);
    EXPECT_FALSE(Shows("BT_Down")) << "one row has nothing to slide up for";
}
