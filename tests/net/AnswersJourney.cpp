/*
 * Drives the whole client against a server whose answers are refused, delayed, doubled, reordered
 * or left out, and checks what the player keeps, sees and can still tap. Belongings() turns the
 * client's state into named texts, and ExpectSame() compares two such pictures, one from before
 * the trouble and one from after. The order within a test matters: first a start, then a call that
 * spoils the line, then the action, then a wait in which a bad answer could do its harm. BadLine
 * sets what the client believes after random play against what it learns from the server after a
 * restart.
 */
#include "core/player/FormationData.h"
#include "core/player/GoodData.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "features/guild/GVGManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/TrialTowerManager.h"
#include "features/role/LeadManager.h"
#include "net/ActionParam.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/Request.h"
#include "protocol/ActionFactory.h"
#include "standin/Player.h"
#include "tests/endurance/Monkey.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "ui/framework/UIFactory.h"
#include "util/Time.h"
#include "util/room/FormationJson.h"

#include <map>

namespace {

/// What a player would miss.
std::map<std::string, std::string> Belongings()
{
    PlayerData& player = PlayerData::Instance();
    // Entries in braces are evaluated from first to last, so GetPlayerPower() has done its work
    // before the other values here, and the teams below, are read.
    std::map<std::string, std::string> all {
        { "power", ToText(player.GetPlayerPower()) }, // works out what strengthens the teams, too
        { "name", player.Name },
        { "coins", ToText(player.Money) },
        { "diamonds", ToText(player.Diamond) },
        { "experience", ToText(player.Exp) },
        { "guild", player.GuildName() },
        { "mails", ToText(player.server_mails.size()) },
        { "VIP", Format("{0}, {1}", player.VIPLevelNew, player.VIPExpNew) },
        { "month card", ToText(player.MonthCardRestDays_1) },
        { "title", ToText(LeadManager::Instance().currentTitleId) },
        { "tower", ToText(TrialTowerManager::Instance().historyMaxPass) },
        { "co-op", ToText(P2VEData::Instance().passDic.Size()) },
        { "city war", ToText(GVGManager::Instance().myTeamInfoDic.Size()) },
        { "stone plans", ToText(player.myPropData->Map.size()) },
        { "year", Util::GetCurrentDateTime().ToString("yyyy") },
    };
    // The teams stand in list order, so one that changes its place counts as a difference.
    for (const Ptr<FormationData>& team : player.playerFormationsList) {
        all["teams"] += Util::GetFormationToJson(*team) + "\n";
        for (const auto& [place, animal] : team->actorsDic) {
            all["who hangs where"] += Format("{0}: {1}, ", place, animal->typeId);
        }
    }
    // Stacks of one item are added up and sorted by the map, so it makes no difference how the
    // list splits or orders them: item 12 in stacks of 3 and 4 gives "12: 7".
    std::map<int, int> goods;
    for (const Ptr<GoodData>& good : player.goodList) {
        goods[good->itemId] += good->count;
    }
    for (const auto& [item, count] : goods) {
        // An item with a count of 0 leaves no text, just like one that is not in the list at all.
        all["goods"] += count > 0 ? Format("{0}: {1}\n", item, count) : "";
    }
    // Goes through a sorted map, so that the text does not depend on the order in which
    // _newActorDic hands out its entries.
    std::map<int, int> animals;
    for (const auto& [type, unit] : player._newActorDic) {
        animals[type] = unit->level;
    }
    for (const auto& [type, level] : animals) {
        all["animals"] += Format("{0}: {1}, ", type, level);
    }
    return all;
}

// Compares the keys of the earlier picture only: a loss or a change is reported, something under a
// wholly new key is not. The later picture is taken by value because operator[] adds an empty text
// for a key it lacks, which then differs from an earlier text that was not empty.
void ExpectSame(const std::map<std::string, std::string>& before, std::map<std::string, std::string> after)
{
    for (const auto& [what, value] : before) {
        EXPECT_EQ(after[what], value) << what;
    }
}

class AnswersJourney : public Journey {
protected:
    static constexpr int kEnter = 10014, kTakeUp = 9998, kSaveTeams = 2003, kStages = 2034, kOnlineCount = 2015;

    void SendEverything()
    {
        // The values are left empty, so some requests fail to go out; the caller clears up after
        // them with Errors().
        for (const auto& [action, kind] : ActionFactory::Instance().Kinds()) {
            // The id is copied into the callback, since the reply may come when the loop has moved
            // on to the next action.
            const ActionCallback answered = ForReply([&, id = action] { applied.push_back(id); });
            Guarded("Request", [&, id = action] { Net::Instance().Send(id, answered, {}, true); });
            Settle();
        }
    }

    // Actions whose callback was called, in that order. It has to be emptied between rounds, or
    // the entries of the first would count again in the second.
    std::vector<int> applied;
};

class BadLine : public AnswersJourney, public testing::WithParamInterface<Delivery> { };

}

TEST_F(AnswersJourney, ARefusalTakesNothingWhateverWasAsked)
{
    StartAsVeteran();
    const auto before = Belongings();
    // Both rounds are measured against the one picture taken before them, so damage done by the
    // first would still show after the second.
    for (const bool low : { true, false }) {
        low ? Decline() : Refuse();
        SendEverything();
        Errors(); // some requests can't go out without their values
        ExpectSame(before, Belongings());
        EXPECT_EQ(std::exchange(applied, {}), (std::vector { kTakeUp, kOnlineCount })) << "these keep the line";
        // At most three saves over both rounds, so a refused save is not sent again and again.
        EXPECT_LE(Asked(kSaveTeams), 3);
        EXPECT_EQ(Top(), UIID_Main);
        EXPECT_TRUE(CanTap("BT_Setting"));
    }
}

TEST_F(AnswersJourney, ASlowServerIsWaitedForAndNotAskedToBeginAgain)
{
    StartAtLogin();
    Deliver(Delivery::Late);
    LogIn();
    Shot("slow-home");
    // Two minutes of slow answers must not make the client take the line for lost, or it would ask
    // to take up its session or enter a second time.
    Wait(120);
    EXPECT_EQ(Asked(kTakeUp), 0);
    EXPECT_EQ(Asked(kEnter), 1) << "he has entered once";
    Deliver(Delivery::Sound);
    Wait(20);
    EXPECT_TRUE(CanTap("BT_Setting"));
}

TEST_F(AnswersJourney, ADayThatBeginsInTheMiddleOfALoginLeadsNobodyInWithoutASession)
{
    StartAsVeteran({ .clock = "2027-01-05 04:58" });
    NetManager::RequestReloginAndResetServer();
    Ignore(kEnter);
    Tap("UI_Login/main/BT_Start");
    Tap("BT_Guestlogin");
    // StartAsVeteran() has entered once already, so the second request belongs to this login. It
    // stays unanswered, and the clock reaches five while there is no session.
    WaitUntil("the question to enter", [this] { return Asked(kEnter) == 2; });
    SetClock("2027-01-05 05:00");
    Wait(5);
    EXPECT_FALSE(Shows("UI_Main"));
    EXPECT_EQ(Errors(), "") << "requests without a session";
}

TEST_F(AnswersJourney, ALateAnswerPutsNoEarlierTeamBack)
{
    StartAsVeteran();
    PlayerUnits& player = PlayerData::Instance();
    Deliver(Delivery::Late);
    player.SendFormationToServer(true);
    WaitUntil("the save", [&, before = Asked(kSaveTeams)] { return Asked(kSaveTeams) > before; });
    // The save is on its way with the earlier team when the player changes the team and the map.
    // An answer applied without regard to this would fill place 1 again and set the map back.
    player.GetCurrentPlayerFormation()->actorsDic.Remove(1);
    player.playerSelectMapID = 2;
    Wait(20);
    EXPECT_FALSE(player.playerFormationsList[0]->actorsDic.Contains(1));
    EXPECT_EQ(player.playerSelectMapID, 2);

    OnServer([](Player& him) { him.Push(kSaveTeams, him.Values()); }); // one that comes after its request has run out
    Wait(20);
    EXPECT_FALSE(player.playerFormationsList[0]->actorsDic.Contains(1));
    EXPECT_EQ(player.playerSelectMapID, 2);
}

TEST_F(AnswersJourney, TheWayInShowsThatItIsLoadingUntilItEnds)
{
    StartAtLogin();
    // Without the stages the way in can't finish, so the animation has to stay until the message
    // comes, and must then be gone.
    Ignore(kStages);
    JourneyRig::AgreeToTerms();
    Tap("UI_Login/main/BT_Start");
    Tap("BT_Guestlogin");
    Tap("Fr_OkayCancel/BT_Okay"); // to the number of the new guest
    WaitUntil("the request for the stages", [&] { return Asked(kStages) > 0; });
    Wait(15);
    Shot("late-stages");
    EXPECT_TRUE(Shows("LoginAnimation"));
    WaitFor("Fr_Okay/BT_Okay");
    Wait(1);
    EXPECT_FALSE(Shows("LoginAnimation"));
}

TEST_F(AnswersJourney, OnTheWayInManyAnswersAreTakenInAtOnce)
{
    StartAsVeteran();
    // Puts the client into the state of the way in, which lasts until the stages arrive.
    LoginWatch::Instance().Await(kStages);
    for (int i = 0; i < 80; ++i) {
        Request(kOnlineCount);
    }
    Request(kStages);
    int frames = 0;
    // The limit of 100 ends the loop if the stages don't come. For the 81 answers, fewer than 20
    // frames means more than four in a frame on average.
    for (; LoginWatch::Instance().IsWaiting() && frames < 100; ++frames) {
        Rig().RunFrame();
    }
    EXPECT_LT(frames, 20);
}

TEST_F(AnswersJourney, ARequestThatTakesLongShowsThatTheGameWaits)
{
    constexpr int kGuildBoss = 2169;
    StartAsVeteran();
    Ignore(kGuildBoss);
    Request(kGuildBoss, { { "guild_id", 1 } });
    const auto shown
        = [] { return UIFactory::Instance().NetMask->Find("an_center/SP_Waits")->Get<Sprite>()->FinalAlpha(); };
    Wait(0.4f);
    EXPECT_EQ(shown(), 0) << "most answers come at once";
    Wait(1);
    EXPECT_EQ(shown(), 1);
    Shot("waits");
}

TEST_F(AnswersJourney, WhileARequestIsUnderWayTabsTurnAndATouchedButtonShowsTheWait)
{
    constexpr int kGuildBoss = 2169;
    StartAsVeteran();
    Open(UIID_Guild);
    // Both spots are worked out before the request goes out; from then on only positions are
    // touched, whatever lies over the buttons.
    const Vec2 leave = Aim(At("UI_Guild/BT_Close")).value(), wishes = Aim(At("BT_Pray")).value();
    Ignore(kGuildBoss);
    Request(kGuildBoss, { { "guild_id", 1 } });
    // Holds a finger on the close button for the given time, lifts it, and tells how visible the
    // wait is one frame later.
    const auto touch = [&](float seconds) {
        Input::FingerDown(0, Interface::ToScreen(leave));
        Wait(seconds);
        Input::FingerUp(0, Interface::ToScreen(leave));
        Rig().RunFrame();
        return UIFactory::Instance().NetMask->Find("an_center/SP_Waits")->Get<Sprite>()->FinalAlpha();
    };
    EXPECT_EQ(touch(0.12f), 0) << "a double tap whose answer is about to come";
    EXPECT_EQ(touch(0.5f), 1);
    EXPECT_EQ(touch(0.1f), 1) << "it doesn't begin anew";
    // All three touches were on the close button, so none of them may have closed the guild.
    EXPECT_EQ(Top(), UIID_Guild);
    Settle();
    TapAt(wishes);
    EXPECT_TRUE(Shows("GuildWishPage"));
}

TEST_F(AnswersJourney, NoReportOfAFightCoversItsResult)
{
    constexpr int kSummary = 2216, kSkill = 2108;
    StartAsVeteran();
    Open(UIID_StageNew);
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    // Neither report is answered, so a mask held for one of them would still lie over the result.
    // The counts below show that both were really sent, without which the last check would prove
    // little.
    Ignore(kSummary);
    Ignore(kSkill);
    WinBattle();
    WaitFor("UI_StageAccount");
    Settle();
    EXPECT_EQ(Asked(kSummary), 1);
    EXPECT_EQ(Asked(kSkill), 1);
    EXPECT_FALSE(UIFactory::Instance().NetMask->ActiveInTree());
}

TEST_P(BadLine, LeavesClientAndServerOfOneMind)
{
    StartAsVeteran();
    Deliver(GetParam());
    Monkey monkey(*this, EnduranceSeed());
    monkey.Play(60);
    Deliver(Delivery::Sound);
    // Gives answers left over from the bad spell time to arrive before the client's state is read.
    Wait(20);
    if (Shows("UI_Login")) {
        monkey.Step(); // he goes in again
    }
    if (UIFactory::Instance().GetUiPanel(UIID_Main)) {
        GoHome(); // leaving the room saves the teams
        Wait(1);
    }
    // What the client believes, read before Restart() replaces it with what the server tells at a
    // new login.
    auto known = Belongings();
    known.erase("city war"); // asked for when it opens
    Errors();
    Restart();
    if (GetParam() == Delivery::RepliesOnly) {
        // The rest is told by news, also what strengthens a team.
        std::erase_if(known, [](const auto& each) { return each.first != "name" && each.first != "who hangs where"; });
    }
    ExpectSame(known, Belongings());
}

// Makes four runs of the one test, numbered from 0 in this order:
// Answers/BadLine.LeavesClientAndServerOfOneMind/1 is the one with Delivery::Late.
INSTANTIATE_TEST_SUITE_P(
    Answers, BadLine, testing::Values(Delivery::Twice, Delivery::Late, Delivery::Reversed, Delivery::RepliesOnly));
