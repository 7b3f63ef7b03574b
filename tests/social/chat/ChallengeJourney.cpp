/*
 * Plays challenges to duels and invitations to rooms between the client and other players, who
 * speak to the server by message number. A challenge is 2013 and carries a battle_key, 2014
 * answers it by that key, 2097 withdraws it, and 1001 announces the duel; 2430 and 2431 ask and
 * answer beforehand whether somebody is fighting. Waits are part of what is tested, since answers,
 * notices and windows come and go by time. Heard hands over what came since it was last called,
 * which the repeated at(0) checks depend on.
 */
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/StageRecords.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "screens/modes/UI_InvitationTip.h"
#include "screens/social/invitations/UI_FriendBattle.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "standin/Player.h"
#include "standin/Realm.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/framework/RewardPopUps.h"
#include "util/room/FormationRules.h"

/// Friends call each other to duels and rooms.
class ChallengeJourney : public DuelJourney { };

// Bob stays silent at first. After two seconds there is still no answer, after four there is one,
// and it says 1: whoever doesn't react counts as fighting.
TEST_F(ChallengeJourney, TheServerAnswersForAGameThatStandsStill)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    ann.Ask(2430, { { "InviteId", ann.Id() }, { "BeInvitedId", bob.Id() } });
    Wait(2);
    EXPECT_TRUE(ann.Heard(2431).empty());
    Wait(2);
    const auto answers = ann.Heard(2431);
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].Get<int>("isFighting"), 1);

    for (const float second : { 0.f, 2.f }) { // he is asked again, and takes his time
        ann.Ask(2430, { { "InviteId", ann.Id() }, { "BeInvitedId", bob.Id() } });
        Wait(second);
        bob.Ask(2431, { { "InviteId", ann.Id() }, { "BeInvitedId", bob.Id() }, { "isFighting", 0 } });
        EXPECT_EQ(ann.Heard(2431).at(0).Get<int>("isFighting"), 0);
        // Each round lasts two seconds, 0 + 2 and then 2 + 0. An answer still due from the first
        // round would thus fall into the second and stand as a 1 before his 0.
        Wait(2 - second);
    }
}

TEST_F(ChallengeJourney, TheAnswerOfWhomHeWantedToChallengeBeforeKeepsNobodyFromTheNext)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    for (OtherPlayer* each : { &bob, &ann }) {
        auto target = MakePtr<UIOpenFriendBattle>();
        target->curSelectFriendID = each->Id();
        Open(UIID_FriendBattle, target);
        Tap("BT_ESports");
    }
    // Bob, picked first, also answers first; that answer must not end the wait for ann's, which is
    // what sends her the 2013.
    for (OtherPlayer* each : { &bob, &ann }) {
        each->Ask(2431, { { "InviteId", PlayerProfile::Instance().ID }, { "BeInvitedId", each->Id() } });
    }
    EXPECT_EQ(ann.Heard(2013).size(), 1u);
}

TEST_F(ChallengeJourney, WhoSearchesForAnOpponentCanTakeUpAFriendsChallengeInstead)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    Search();
    bob.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    Shot("challenged-while-searching");
    Tap("Fr_wait_ac_invite/BT_Okay");
    // Taking up the challenge has to end the search as well. Otherwise a match found during the
    // next five seconds could replace the game type bob chose.
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
    Wait(5); // no robot comes any more
    EXPECT_EQ(GameConfige::_gameType, GameType::FairBattle);
    EXPECT_EQ(bob.Heard(1001).size(), 1u);
}

TEST_F(ChallengeJourney, NoRewardThatWasStillShownCoversTheDuel)
{
    const std::vector<PlayerStages::RewardData> rewards { { .item_id = 80001, .num = 5 } };
    for (const char* popUp : { "UI_Get", "UI_GetActive" }) {
        StartAsVeteran();
        OtherPlayer bob(*this, "bob");
        if (popUp == std::string_view("UI_Get")) {
            RewardPopUp::Instance()->ShowReward(rewards);
        } else {
            FundPopUp::Instance()->ShowReward(1, rewards, {});
        }
        bob.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
        // The reward must still be up when the challenge arrives, or its absence after WaitFor
        // would prove nothing.
        EXPECT_TRUE(Shows(popUp));
        Tap("Fr_wait_ac_invite/BT_Okay");
        WaitFor("UI_BattleMain");
        EXPECT_FALSE(Shows(popUp));
    }
}

TEST_F(ChallengeJourney, WhoSearchesForAnOpponentCanJoinAFriendsRoomInstead)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), ann(*this, "ann");
    // Bob opens a room with type 1, hears its number in 2788, and ann enters it with type 3 and
    // that number. The two fill it, so the player's first acceptance fails and his search has to
    // go on; once ann leaves with type 4, the same invitation works.
    bob.Ask(2791, { { "type", 1 }, { "extraParam", "1001,1,1" } });
    ann.Ask(2791, { { "type", 3 }, { "extraParam", ToText(bob.Heard(2788).back().Get<int>("roomID")) } });
    const auto invite = [&] { bob.Ask(2783, { { "targetID", PlayerProfile::Instance().ID } }); };
    Search();
    invite();
    Wait(0.5f);
    Shot("invited-while-searching");
    Tap("FR_Invitaion(Clone)/BT_Okay");
    EXPECT_TRUE(UI_Tips::Instance()->Matching()) << "the room is full";
    ann.Ask(2791, { { "type", 4 } });
    invite();
    Tap("FR_Invitaion(Clone)/BT_Okay");
    WaitFor("UI_CoopeationRoom");
    EXPECT_FALSE(UI_Tips::Instance()->Matching());
    EXPECT_EQ(Asked(2002), 1);
    GoHome();

    Search();
    WaitUntil("an opponent", [] { return UI_Tips::Instance()->HasFoundOpponent(); }, 30);
    invite();
    EXPECT_FALSE(Shows("FR_Invitaion(Clone)")) << "it would lead out of the duel";
}

TEST_F(ChallengeJourney, ASecondChallengeDoesNotMeddleWithTheFirst)
{
    constexpr int kNotice = 2024;
    StartAsVeteran();
    OtherPlayer bob(*this, "bob"), carl(*this, "carl");
    const int me = PlayerProfile::Instance().ID;
    NetManager::RequestInvateIntoFight(bob.Id(), GameType::FairBattle, true, false);
    WaitFor("Fr_wait_others_ac_invite");
    // While the player waits for bob he counts as fighting, so carl's question gets a 1. If carl
    // challenges all the same, he gets the notice and the player sees no second window.
    carl.Ask(2430, { { "InviteId", carl.Id() }, { "BeInvitedId", me } });
    Settle();
    EXPECT_EQ(carl.Heard(2431).at(0).Get<int>("isFighting"), 1);
    carl.Ask(2013, { { "id", me }, { "battle_type", GameType::FairBattle } });
    EXPECT_EQ(carl.Heard(kNotice).size(), 1u);
    EXPECT_FALSE(Shows("Fr_wait_ac_invite"));
    // Giving up the wait withdraws the challenge, and bob hears 2097. This also clears the way for
    // the next part, in which both challenge each other and one acceptance has to give one duel,
    // not two.
    Tap("Fr_wait_others_ac_invite/BT_Okay");
    EXPECT_EQ(bob.Heard(2097).size(), 1u);

    bob.Ask(2013, { { "id", me }, { "battle_type", GameType::FairBattle } });
    NetManager::RequestInvateIntoFight(bob.Id(), GameType::FairBattle, true, false); // at the same moment
    Tap("Fr_wait_ac_invite/BT_Okay");
    EXPECT_EQ(bob.Heard(1001).size(), 1u);
}

TEST_F(ChallengeJourney, AFriendlyDuelDrawsANewTeamEachTime)
{
    constexpr int kFriend = 514;
    StartAsVeteran();
    const auto animalsOf = [](const FormationData& team) {
        std::set<int> types;
        for (const auto& [place, animal] : team.actorsDic) {
            types.insert(animal->typeId);
        }
        return types;
    };
    // A set of sets: two equal teams, say {3, 7} and {7, 3}, would leave one entry, so a size of 2
    // proves that the second duel drew other animals. Places don't count, as animalsOf drops them.
    std::set<std::set<int>> own;
    for (int duel = 0; duel < 2; ++duel) {
        NetManager::RequestInvateIntoFight(kFriend, GameType::FriendBattle, true, false);
        WaitFor("UI_BattleMain");
        own.insert(animalsOf(*PlayerUnits::Instance().GetPlayerBattleFormation()));
        WinBattle();
        AwaitSettlement();
        MakePtr<MainScene>()->Load();
        AwaitHome();
    }
    EXPECT_EQ(own.size(), 2u);
}

TEST_F(ChallengeJourney, WhoWaitsForAFriendsTeamIsToldWhenNoneComes)
{
    constexpr int kNotice = 2024;
    StartAsVeteran();
    std::optional<OtherPlayer> bob;
    const auto agree = [&] {
        bob.emplace(*this, "bob");
        NetManager::RequestInvateIntoFight(bob->Id(), GameType::FriendBattle, true, false);
        WaitFor("Fr_wait_others_ac_invite");
        bob->Ask(2014, { { "b_accept", 1 }, { "battle_key", bob->Heard(2013).at(0).Get<std::string>("battle_key") } });
        // Four seconds are enough for a refusal to show, as WhoIsRefusedOrLeftAloneIsToldSo finds
        // it after 3.5, so silence here means that the acceptance was understood.
        Wait(4);
        EXPECT_FALSE(Says("对方拒绝了")) << "he only draws slowly";
    };
    agree();
    Wait(12);
    EXPECT_TRUE(Says("有一方没赶上，这局取消"));
    EXPECT_EQ(bob->Heard(kNotice).size(), 1u);
    Wait(4);

    agree();
    bob->HangUp();
    Wait(0.5f);
    EXPECT_TRUE(Says("有一方没赶上，这局取消"));

    agree();
    // Bob has no client to draw a team, so he sends one of the player's. It is this 2132, not his
    // acceptance, that lets the battle open.
    bob->Ask(2132, { { "formation_str", PlayerUnits::Instance().RandomFormationStrPratice }, { "type", 2 } });
    WaitFor("UI_BattleMain");
}

TEST_F(ChallengeJourney, WhoTakesUpTheChallengeOfOneWhoHasGoneIsToldSo)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    WaitFor("Fr_wait_ac_invite");
    bob.HangUp();
    Tap("Fr_wait_ac_invite/BT_Okay");
    EXPECT_TRUE(Says("对方现在不能应战"));
}

TEST_F(ChallengeJourney, FriendsSeeHowOftenTheyHaveBeatenEachOther)
{
    StartAsVeteran();
    OtherPlayer ann(*this, "ann");
    OtherPlayer bob(*this, "bob");
    for (const int duels : { 1, 2 }) {
        ann.Ask(2013, { { "id", bob.Id() }, { "battle_type", GameType::FairBattle } });
        bob.Ask(2014, { { "b_accept", 1 }, { "battle_key", bob.Heard(2013).at(0).Get<std::string>("battle_key") } });
        const auto key = ann.Heard(1001).at(0).Get<std::string>("battle_key");
        // Bob reports first, and the reply to him must already count this defeat although ann
        // hasn't reported yet. The counts go from 1 to 2 over the two duels, while ann's losses
        // stay at 0.
        const auto lost = bob.Ask(1005, { { "battle_key", key }, { "battle_result", 0 } });
        const auto won = ann.Ask(1005, { { "battle_key", key }, { "battle_result", 1 } });
        ASSERT_TRUE(won && lost);
        EXPECT_EQ(won->Get<int>("friends_win_times"), duels);
        EXPECT_EQ(won->Get<int>("friends_lose_times"), 0);
        EXPECT_EQ(lost->Get<int>("friends_lose_times"), duels);
    }
}

TEST_F(ChallengeJourney, AnInventedFriendFightsAsHeIsShown)
{
    constexpr int kFriend = 514;
    StartAsVeteran();
    OtherPlayer ann(*this, "ann");
    ann.Ask(2013, { { "id", kFriend }, { "battle_type", GameType::FairBattle } });
    // Nobody in the test acts for 514, so within three seconds the server has to accept for him.
    // The match ann gets must then agree with the realm's own record of him, which is read on the
    // server.
    Wait(3);
    const ActionResult match = ann.Heard(1001).at(0);
    OnServer([&](Player& him) {
        const Player& invented = *him.realm.Find(kFriend);
        EXPECT_EQ(match.Get<std::string>("enemy_name"), invented.Name());
        EXPECT_EQ(match.Get<int>("ai_level"), invented.Level());
        EXPECT_EQ(match.Get<int>("enemy_is_robot"), 1) << "ann's client plays his side";
    });
}

TEST_F(ChallengeJourney, AnInvitationRunsOutOnce)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    WaitFor("Fr_wait_ac_invite");
    Shot("invited");
    // The invitation lasts between 7 and 14 seconds. If the rate sped up its countdown, 7 seconds
    // would count as 15.4 and the first check would find it gone.
    GameConfige::GameTimeScalRate = 2.2f; // which leaves no less time for an answer
    GameRoot::SetTimeScale(1);
    Wait(7);
    EXPECT_TRUE(Shows("Fr_wait_ac_invite"));
    Wait(7);
    EXPECT_FALSE(Shows("Fr_wait_ac_invite"));
    EXPECT_EQ(Asked(2014), 1);
    EXPECT_EQ(bob.Heard(2014).size(), 1u);
}

TEST_F(ChallengeJourney, WhoIsRefusedOrLeftAloneIsToldSo)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const auto challenge = [&] {
        NetManager::RequestInvateIntoFight(bob.Id(), GameType::FairBattle, true, false);
        WaitFor("Fr_wait_others_ac_invite");
        return bob.Heard(2013).at(0).Get<std::string>("battle_key");
    };
    bob.Ask(2014, { { "b_accept", 0 }, { "battle_key", challenge() } });
    Wait(3.5f);
    EXPECT_TRUE(Says("对方拒绝了"));
    Wait(3); // until the notice has gone

    bob.Ask(2014, { { "b_accept", 1 }, { "battle_key", challenge() } });
    // Bob accepts but sends no team. The notice is a passing one, so it is looked for each second
    // instead of once at the end.
    for (int second = 0; second < 4; ++second) {
        Wait(1);
        EXPECT_FALSE(Says("对方拒绝了"));
    }
}

TEST_F(ChallengeJourney, WhoIsChallengedHearsThatItIsOver)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    bob.Ask(2013, { { "id", PlayerProfile::Instance().ID }, { "battle_type", GameType::FairBattle } });
    WaitFor("Fr_wait_ac_invite");
    bob.Ask(2097, { { "battle_key", PlayerSocial::Instance().LastInviteBattleKey } });
    Settle();
    EXPECT_TRUE(Says("对方收回了战书"));
}

TEST_F(ChallengeJourney, RoomInvitationsWaitTheirTurnAndStrangersCanBeShutOut)
{
    constexpr int kStranger = 9999;
    StartAsVeteran();
    for (const char* name : { "Ann", "Ben", "Cid" }) {
        TipFrame::Get<UI_InvitationTip>().OnInvitated({ 1, 1, 2, kStranger, name });
    }
    // Ann's invitation gives way to Ben's within 10.5 seconds. Cid's still waits then, and tapping
    // BT_Ignore before cancelling Ben's must keep it from showing.
    Wait(10.5f);
    EXPECT_EQ(Read("LB_Invite"), "Ben");
    Shot("room-invitation");
    Tap("BT_Ignore");
    Tap("FR_Invitaion(Clone)/BT_Cancel");
    EXPECT_FALSE(Shows("LB_Invite"));
}
