/*
 * Runs the room in which two players prepare a fight, with seats, difficulty, help mode,
 * invitations and a robot partner for an owner who is left waiting. The room's state is kept in
 * P2VEData: a player's settings go out as requests through Change, and the screen redraws on the
 * room's event. OnFrame closes the screen when the room is gone, lets the owner's side run the
 * robot and counts down the world invitation. All timers follow RunsOut: from 0 up they run, below
 * 0 they are off.
 */
#include "screens/modes/coop/UI_CoopeationRoom.h"

#include "core/Ticking.h"
#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerProfile.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/modes/P2VEData.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/CoopRequests.h"
#include "screens/home/UI_Main.h"
#include "screens/modes/coop/CoopInviteBox.h"
#include "screens/modes/coop/CoopViews.h"
#include "settings/ModeSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Messages.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kOnlyOwner = 3090020, kNoFightsLeft = 3200010;

/// An empty one when he is in none.
P2VERoomDetail MyRoom()
{
    const Ptr<P2VERoomDetail>& room = P2VEData::Instance().my2VERoomData;
    // Returns a copy, which Change can edit without touching the shared room. It doesn't follow
    // later updates, so code that runs after a delay has to call this again.
    return room ? *room : P2VERoomDetail {};
}

bool OwnsRoom() { return MyRoom().mainPlayerID == PlayerProfile::Instance().ID; }
// Each seat has its own flag; this reads that of the player's own.
bool OnlyHelps() { return OwnsRoom() ? MyRoom().bMainPlayerHelpMode : MyRoom().bSubPlayerHelpMode; }
bool HasEnergy() { return PlayerHome::Instance().vitCount >= GameDefines::P2VEVitCost; }
int RoomFightsLeft() { return P2VEData::Instance().GetStageBattleRestCount(MyRoom().stageID); }
int RoomStagePassed() { return P2VEData::Instance().passDic.Get(MyRoom().stageID); }

std::string RoomStageName()
{
    const auto stage = Table2VEBattleStage::Instance().GetDataByStageID(MyRoom().stageID);
    return stage ? stage->stageName : "";
}

float RobotWaitTime()
{
    constexpr float kForBeginners = 2, kNever = -1;
    constexpr int kSteps = 10000; // in a second
    P2VEData& coop = P2VEData::Instance();
    const P2VERoomDetail room = MyRoom();
    // Comes before the table, so on the first coop stage the wait is 2 seconds whatever the row
    // says.
    if (coop.IsFirstCoopStage()) {
        return kForBeginners;
    }
    const auto row = Table2VEBattleStage::Instance().GetDataByStageID(room.stageID, room.difficultyLevel);
    const auto robot = static_cast<size_t>(room.robotCounter);
    // robotCounter picks the entry of waiting times, so no further robot comes once the counter is
    // past the list. The cast turns a negative counter into a huge one, which ends here too. The
    // size tests have to precede the reads of span[0] and span[1] below.
    if (!row || robot >= row->robotWaitTime.size() || row->robotWaitTime[robot].size() < 2
        || room.stageID < coop.GetMaxPassStageID()) {
        return kNever;
    }
    const Ints& span = row->robotWaitTime[robot];
    const Floats& rates = GameDefines::P2VERobotWaitRateArr;
    const auto hour = static_cast<size_t>(Util::GetCurrentDateTime().Hour());
    // Drawn in steps of 1/10000 second, so that the wait isn't bound to whole seconds. For a span
    // of 5 to 10, a draw of 72000 gives 7.2 seconds, and an hour with rate 1.5 makes that 10.8. An
    // hour beyond the rates counts as 1.
    return static_cast<float>(Util::RandomRange(span[0] * kSteps, span[1] * kSteps)) / kSteps
        * (hour < rates.size() ? rates[hour] : 1);
}

/// True in the frame in which it runs out.
bool RunsOut(float& timer) { return timer >= 0 && (timer -= Clock::UnscaledDelta()) < 0; }

// What both seats show. ShowSeats fills it by position, so the order of the fields has to match
// the lists there; swapped ints would still compile.
struct Seated {
    int id;
    std::string name;
    int level, sex, clothes, title;
    bool helps;
};

void ShowSeat(View seat, const Seated& player)
{
    constexpr float kScale = 56;
    const bool robot = player.id == GameDefines::P2VERobotID;
    // The robot's head is a fixed picture, as there is no player to look up by its id.
    Kit::ShowHead(seat["Head"], robot ? Kit::Head { .icon = P2VEData::kRobotsFace } : Kit::Head { .id = player.id });
    seat["LB_Name"].Literal(player.name);
    seat["LB_Level"].Text(Kit::Level(player.level));
    seat["SP_Sex"].Picture(player.sex == 1 ? "icon_female" : "icon_male");
    seat["LB_Help"].Show(player.helps);
    Util::SetPlayerSkelda(seat["SP_RoleIcon"].GetNode(), player.clothes, 0, 0, kScale, kScale);
    Util::SetPlayerTitle(&seat["SP_Title"].GetNode(), player.title);
    for (const char* part : { "Head", "Sprite" }) {
        seat[part].Click([id = player.id] { CoopViews::AskForCard(id); });
    }
}

}

void UI_CoopeationRoom::Initialize()
{
    Ui("BT_Back").Click([this] {
        P2VEData::Instance().LeaveRoom();
        Close();
    });
    Ui("FR_Help").Click([this] { OnClickHelp(); });
    Ui("FR_Prograss").Click([this] { OnClickPublic(); });
    Ui("BT_Purchase").Click([this] { OnClickPurchase(); });
    Ui("BT_Quickly").Click([this] { OnClickStart(); });
    Ui("BT_Ready").Click([this] { OnClickReady(); });
    Ui("BT_GetReady").Click([this] { OnClickReady(); });
    Ui("BT_Kick").Click([this] { Kick(); });
    Ui("BT_Down").Click([this] { SlideRewards(!bAwardUp); });
    Ui("BT_Invitation").Click([this] { InviteWorld(); });
    Ui("BT_Seat").Click([this] { Kit::PageOf<CoopInviteBox>(Ui("an_center"), "FR_InvitationList").Show(); });
}

void UI_CoopeationRoom::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_P2VERoomChanged, EID_2VEInfoChanged });
    Listen<&UI_CoopeationRoom::StopHelpingIfAble>(EID_2VEInfoChanged);
    Listen<&UI_CoopeationRoom::StopHelpingIfRested>(EID_BuyVitSuccessed);
    Listen<&UI_CoopeationRoom::EventSimpleInfomation>(EID_SimpleInfomation);
    Ui().Optional("FR_InvitationList").Hide();
    // Whoever lacks fights or energy enters as a helper, since he couldn't fight on his own
    // account. The test of roomID keeps the request from going out when he is in no room.
    if ((RoomFightsLeft() < 1 || !HasEnergy()) && !OnlyHelps() && MyRoom().roomID > 0) {
        SetHelpMode(true);
    }
    // Every opening draws a new wait for the robot. The other two timers stay off until RunRobot
    // has called one.
    robotInTimer = RobotWaitTime();
    robotReadyTime = robotOutTime = -1;
    calledRobot = 0;
    SlideRewards(false);
    // Ends the slide at once, so that the rewards are already closed when the screen appears.
    Ui("FR_Reward/Open").Get<Tween>()->Finish();
    Screen::OnPanelOpen(param);
}

void UI_CoopeationRoom::SlideRewards(bool up)
{
    bAwardUp = up;
    Ui("FR_Reward/Open").Get<Tween>()->Play(up);
    Ui("BT_Down/SP_Icon").GetNode().SetAngle(up ? -90 : 90);
}

void UI_CoopeationRoom::Refresh()
{
    constexpr int kFightsLeft = 3090010, kNumber = 3090011, kPurchasesLeft = 3090033;
    constexpr size_t kMostRewards = 8, kRewardsInRow = 4;
    const P2VERoomDetail room = MyRoom();
    // Without a room there is nothing to draw; OnFrame closes the screen.
    if (room.roomID == 0) {
        return;
    }
    const bool owner = OwnsRoom();
    const int left = RoomFightsLeft();
    if (room.subPlayerID != 0 && !IsCalledRobot(room)) { // such a robot makes room for whom he invites
        Ui().Optional("FR_InvitationList").Hide();
    }
    const auto stage = Table2VEBattleStage::Instance().GetDataByStageID(room.stageID);
    Ui("SP_Boss").Picture(stage ? stage->bossIcon : "");
    Ui("LB_BossName").Text(Kit::Words(RoomStageName()));
    Ui("LB_RoomID").Text(Kit::Words(kNumber, room.roomID));
    Ui("FR_Help")["SP_On"].Show(OnlyHelps());
    Ui("FR_Prograss/SP_Public").Show(room.bPublic);
    Ui("FR_Prograss/SP_Private").Show(!room.bPublic);
    CoopViews::ShowDifficulties(Ui(), room.difficultyLevel, RoomStagePassed(), [this](int n) { OnClickDifficulty(n); });
    const size_t rewards
        = CoopViews::CreatReward(room.stageID, Ui("FR_Reward/Open/Grid"), room.difficultyLevel, kMostRewards);
    Ui("BT_Down").Show(rewards > kRewardsInRow);
    // When a change of difficulty takes the rewards from 6 to 4, the button for sliding them back
    // has just been hidden, so an open grid has to be closed here.
    if (rewards <= kRewardsInRow && bAwardUp) {
        SlideRewards(false);
    }
    Ui("LB_Times").Show(left > 0).Text(Kit::Words(kFightsLeft, left));
    Ui("BT_Purchase").Show(left < 1);
    Kit::ShowPrice(Ui("BT_Purchase"), { Kit::kGold, P2VEData::Instance().BattlePrice() });
    Ui("LB_Purchases").Text(Kit::Words(kPurchasesLeft, P2VEData::Instance().PurchasesLeft()));
    Ui("BT_Invitation").Show(owner);
    Ui("BT_Quickly").Show(owner);
    // Both buttons toggle the guest's readiness. BT_Ready stands there while he isn't ready,
    // BT_GetReady while he is.
    Ui("BT_Ready").Show(!owner && !room.bSubPlayerReady);
    Ui("BT_GetReady").Show(!owner && room.bSubPlayerReady);
    ShowSeats(room);
}

void UI_CoopeationRoom::ShowSeats(const P2VERoomDetail& room)
{
    ShowSeat(Ui("FR_Owner"),
        { room.mainPlayerID, room.mainPlayerName, room.mainPlayerLevel, room.mainPlayerSex, room.mainClothesId,
            room.mainTitleId, room.bMainPlayerHelpMode });
    Ui("FR_Otherempty").Show(room.subPlayerID == 0);
    // The seat is filled only while it is shown, so an empty place isn't drawn with blank data.
    if (const View seat = Ui("FR_Other"); seat.Show(room.subPlayerID != 0).Shown()) {
        ShowSeat(seat,
            { room.subPlayerID, room.subPlayerName, room.subPlayerLevel, room.subPlayerSex, room.subClothesId,
                room.subTitleId, room.bSubPlayerHelpMode });
        seat["BT_Kick"].Show(OwnsRoom());
        seat["LB_Ready"].Show(room.bSubPlayerReady);
        seat["LB_NotReady"].Show(!room.bSubPlayerReady);
    }
}

void UI_CoopeationRoom::OnFrame()
{
    Screen::OnFrame();
    // Tested every frame, so the screen closes however the room was lost. The return keeps the
    // rest from working on an empty room.
    if (!P2VEData::Instance().my2VERoomData) {
        Close();
        return;
    }
    // Left to the owner, or both players' devices would call and steer robots for the same room.
    if (OwnsRoom()) {
        RunRobot(MyRoom());
    }
    // The result isn't needed: the call is made for the countdown, which stops once the value is
    // below 0.
    RunsOut(worldInviteCD);
    Ui("LB_CD").Show(worldInviteCD > 0).Number(ToInt(worldInviteCD));
}

bool UI_CoopeationRoom::IsCalledRobot(const P2VERoomDetail& room) const
{
    // The counter tells this robot from earlier ones. RunRobot notes the counter plus 1 when it
    // calls: at 2 it notes 3, and the robot is recognised once the room says 3 as well.
    return room.subPlayerID == GameDefines::P2VERobotID && room.robotCounter == calledRobot;
}

void UI_CoopeationRoom::RunRobot(const P2VERoomDetail& room)
{
    constexpr int kLeastThinking = 1, kMostThinking = 5, kLeastPatience = 35, kMostPatience = 64;
    const Ticking now;
    const bool robot = IsCalledRobot(room);
    // RunsOut stands last, so the wait runs only while the seat is empty, the room public and the
    // owner not helping. Otherwise it pauses where it is, and goes on later.
    if (room.subPlayerID == 0 && room.bPublic && !room.bMainPlayerHelpMode && RunsOut(robotInTimer)) {
        NetManager::RequestRobotJoinRoom(room.roomID);
        calledRobot = room.robotCounter + 1;
        // The robot thinks for 6 seconds at most and stays for at least 35, so it is ready well
        // before its patience ends.
        robotReadyTime = static_cast<float>(Util::RandomRange(kLeastThinking, kMostThinking + 1));
        robotOutTime = static_cast<float>(Util::RandomRange(kLeastPatience, kMostPatience + 1));
    }
    // Here RunsOut stands first, so the timer runs down even if the robot has gone, and then sends
    // nothing. The owner's side declares the robot ready: `true` takes the place of
    // bSubPlayerReady, and the other settings are repeated as they are.
    if (RunsOut(robotReadyTime) && robot) {
        NetManager::RequestChangeRoomInfo(room.difficultyLevel, room.bPublic, true, OnlyHelps());
    }
    // A robot that has waited too long for the start leaves by way of Kick, which also draws the
    // wait for the next one.
    if (RunsOut(robotOutTime) && robot) {
        Kick();
    }
}

void UI_CoopeationRoom::Kick()
{
    NetManager::Request2VEKickRole();
    // Without a new wait the timer would stay below 0 after a robot had come, and the seat would
    // get no other.
    robotInTimer = RobotWaitTime();
    robotReadyTime = robotOutTime = -1; // whoever comes next isn't that robot
}

template <class Edit> void UI_CoopeationRoom::Change(Edit edit)
{
    P2VERoomDetail room = MyRoom();
    // Works on a copy, so nothing changes on the screen until the room itself is updated. The
    // request carries all four settings at once, and those that `edit` leaves alone go back as
    // they were. Of the two help flags only that of the player's own seat is sent.
    edit(room);
    const bool helps = OwnsRoom() ? room.bMainPlayerHelpMode : room.bSubPlayerHelpMode;
    Send([&] { NetManager::RequestChangeRoomInfo(room.difficultyLevel, room.bPublic, room.bSubPlayerReady, helps); });
}

void UI_CoopeationRoom::SetHelpMode(bool helps)
{
    // Sets both flags, because Change picks the one for his seat; the partner's is not sent.
    Change([helps](P2VERoomDetail& room) { room.bMainPlayerHelpMode = room.bSubPlayerHelpMode = helps; });
}

void UI_CoopeationRoom::StopHelpingIfAble()
{
    // Without this test every EID_2VEInfoChanged would send a needless request for a player who
    // has fights left and isn't helping.
    if (OnlyHelps()) {
        StopHelpingIfRested();
    }
}

void UI_CoopeationRoom::StopHelpingIfRested()
{
    if (RoomFightsLeft() > 0) {
        SetHelpMode(false);
    }
}

void UI_CoopeationRoom::OnClickHelp()
{
    constexpr int kTooTired = 3200049;
    // Without fights the mode can't be changed at all. Otherwise turning it on is free, while
    // turning it off takes energy, as he would then fight on his own account.
    if (RoomFightsLeft() < 1) {
        Kit::Say(Kit::Words(kNoFightsLeft));
    } else if (OnlyHelps() && !HasEnergy()) {
        Kit::Say(Kit::Words(kTooTired));
    } else {
        SetHelpMode(!OnlyHelps());
    }
}

void UI_CoopeationRoom::OnClickPublic()
{
    if (OwnsRoom()) {
        Change([](P2VERoomDetail& room) { room.bPublic = !room.bPublic; });
    } else {
        Kit::Say(Kit::Words(kOnlyOwner));
    }
}

void UI_CoopeationRoom::OnClickDifficulty(int difficulty)
{
    constexpr int kTooHard = 3090022, kTooHardForGuest = 3090028;
    // Both players limit the choice. If the owner has passed 2 and the guest 1, difficulty 2 is
    // set, but 3 is refused for the guest's sake. An empty seat sets no limit.
    if (!OwnsRoom()) {
        Kit::Say(Kit::Words(kOnlyOwner));
    } else if (difficulty > RoomStagePassed() + 1) {
        Kit::Say(Kit::Words(kTooHard));
    } else if (MyRoom().subPlayerID != 0 && difficulty > MyRoom().subPlayerMaxDifficulty + 1) {
        Kit::Say(Kit::Words(kTooHardForGuest));
    } else {
        Change([difficulty](P2VERoomDetail& room) { room.difficultyLevel = difficulty; });
    }
}

void UI_CoopeationRoom::OnClickReady()
{
    // A helper needs no energy, so he can get ready without it; anyone else is offered some first,
    // and then has to tap again.
    if (HasEnergy() || OnlyHelps()) {
        Change([](P2VERoomDetail& room) { room.bSubPlayerReady = !room.bSubPlayerReady; });
    } else {
        Util::CheckAndBuyVit();
    }
}

void UI_CoopeationRoom::OnClickStart()
{
    constexpr int kGuestNotReady = 3090021, kBothHelp = 3090023;
    const P2VERoomDetail room = MyRoom();
    const auto start = [this, id = room.roomID] { Send([id] { NetManager::RequestStart2VEBattle(id); }); };
    // The room may change while the question is open, and `room` is an old copy by then. The seat
    // is therefore looked up anew on the answer, and a partner who has just come isn't left
    // behind.
    const auto startAlone = [start] { MyRoom().subPlayerID != 0 ? Kit::Say(Kit::Words("房间信息已更新")) : start(); };
    // The tests go from the player's own energy to the partner, and the first that fails answers
    // the tap. A helper alone is refused before the question about fighting alone can come up.
    if (!HasEnergy() && !OnlyHelps()) {
        Util::CheckAndBuyVit();
    } else if (room.subPlayerID == 0 && OnlyHelps()) {
        Kit::Say(Kit::Words("助战模式下无法进行单人挑战"));
    } else if (room.subPlayerID == 0) {
        Util::ShowMessageYesNo(TipType::OkayAndCancel,
            Kit::Words("没有队友的帮助，这场战斗会更加艰难，确定要单人挑战吗"), {}, { this, startAlone });
    } else if (!room.bSubPlayerReady) {
        Kit::Say(Kit::Words(kGuestNotReady));
    } else if (room.bMainPlayerHelpMode && room.bSubPlayerHelpMode) {
        // At least one of the two has to fight on his own account.
        Kit::Say(Kit::Words(kBothHelp));
    } else {
        start();
    }
}

void UI_CoopeationRoom::OnClickPurchase()
{
    const P2VEData& coop = P2VEData::Instance();
    // With no purchases left the price isn't tested and nothing is sent.
    if (coop.PurchasesLeft() > 0 && Util::MoneyEnough(coop.BattlePrice())) {
        Send([] { NetManager::RequestBuy2VEBattleCount(); });
    }
}

void UI_CoopeationRoom::InviteWorld()
{
    constexpr int kTooSoon = 3090016;
    const P2VERoomDetail room = MyRoom();
    // Any partner fills the room, a robot included, so the owner has to wait until it leaves or
    // kick it first.
    if (room.subPlayerID != 0) {
        Kit::Say(Kit::Words("房间人数已满，无法发送邀请"));
    } else if (worldInviteCD > 0) {
        Kit::Say(Kit::Words(kTooSoon));
    } else {
        UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
        NetManager::SendCooperateInvite(
            room.roomID, Kit::Words(RoomStageName()), CoopViews::DifficultyName(room.difficultyLevel));
        // Starts with the sending, without waiting for an answer, so that a second tap is turned
        // away at once.
        worldInviteCD = static_cast<float>(GameDefines::P2VEWorldInviteCD);
    }
}
