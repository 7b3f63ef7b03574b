/*
 * Runs the hub screen: binds its tiles to the screens behind them, shows level and experience, and
 * follows a match search. Initialize binds the clicks, OnPanelOpen sets the game speed and
 * subscribes to events, and OnShow fills in what the player sees. When an arcade match is found,
 * UpdateArcadeMatched shows the drum and starts LoadArcadeBattle, which waits for the animation
 * before loading. CancelMatch undoes a search on the screen, in the strip of UI_Tips and on the
 * server.
 */
#include "screens/versus/hub/UI_ChooseMode.h"

#include "app/BattleScene.h"
#include "core/events/App.h"
#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MatchingRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/social/invitations/UI_FriendBattle.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/UI_NewMode.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/hub/LushiMatchEffect.h"
#include "screens/versus/ranked/GradeLook.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "tables/HelpTables.h"
#include "tables/battle/MatchingTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Progress.h"
#include "util/text/TimeText.h"

namespace {

// A tile whose click needs nothing but an unlock check before its screen opens. Tiles with further
// conditions are bound one by one in BindTiles.
struct HubDoor {
    std::string_view tile;
    int unlockType;
    EUIResID screen;
};
// An entry here gives a tile its click only. Its lock look is drawn in ShowTiles, and both places
// must name the same unlock type, or a grey tile would open or a bright one refuse.
constexpr HubDoor kHubDoors[] = {
    { "relaxMode", UnLockType::Melee, UIID_ArcadeMode },
    { "rankMode", UnLockType::Rank, UIID_RankFight },
    { "trialMode", UnLockType::TrialTower, UIID_TrialTower },
    { "BT_Adventure", UnLockType::PVEBattle, UIID_StageNew },
    { "BT_RescueMode", UnLockType::RescueMode, UIID_RescueMode },
    { "BT_DailyChallenge", UnLockType::DailyChallenge, UIID_DailyChallenge },
    { "CoopeationMode", UnLockType::JointBattle, UIID_CoopeationBoss },
};

void EnterHubDoor(const HubDoor& door)
{
    if (!Util::IsUnlockFunctionAndTips(door.unlockType, false)) {
        return;
    }
    if (door.screen == UIID_RankFight) {
        QoDataAnalyticsManager::Instance().OnEvent("UI_ClickRank");
    } else if (door.screen == UIID_StageNew && !StageRows::HasStar(1, 0)) {
        // Counted only while the first stage lookup, HasStar(1, 0), finds no star; later clicks on
        // the same tile go unrecorded.
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickPVE");
    }
    OpenScreen(door.screen);
}

}

void UI_ChooseMode::Initialize()
{
    BindTiles();
    BindIdleBox();
    Ui("BT_Exit").Click([this] { Close(); });
    Ui("BT_Intro").Click([this] { Kit::Pop(Ui("prop_intro")); });
    Ui("BT_ChangeTeam").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("FR_Matching/BT_CancelMatch").Click([this] { CancelMatch(); });
    Ui("FR_BananaBattleMatch/BT_CancelMatch").Click([this] { CancelMatch(); });
    // A tap on the waiting panel brings another random tip. The label is looked up once, at
    // binding, and kept by the handler.
    Ui("FR_Matching").Click([tip = Ui("FR_Matching/Label_Tips")] {
        Pop(tip.Text(TableMatchingTip::Instance().GetRandomTip()).GetNode());
    });
}

void UI_ChooseMode::BindTiles()
{
    constexpr int kWorldBattleClosed = 530412, kScratchCardPage = 7;
    for (const HubDoor& door : kHubDoors) {
        // The handler keeps a reference to the entry, which is sound because the table has static
        // storage and outlives the screen. A table local to this method would leave it dangling.
        Ui(door.tile).Click([&door] { EnterHubDoor(door); });
    }
    Ui("matchMode").Click([] {
        if (Util::IsUnlockFunctionAndTips(UnLockType::Matching, false)) {
            UI_NewMode::StartRelaxMatch();
        }
    });
    Ui("BT_WorldBoss").Click([] { UI_NewMode::EnterWorldBoss(); });
    Ui("BT_Quick").Click([this] { ClickedQuickGame(); });
    Ui("BT_Groups").Click([] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Paiweisai_xiangqing_Open");
        OpenScreen(UIID_UIGroupDetail);
    });
    Ui("BT_GuaGuaLe").Click([] {
        const auto page = MakePtr<OpenParamEventPanel>();
        page->target_frame = kScratchCardPage;
        OpenScreen(UIID_Event, page);
    });
    Ui("WorldPKMode").Click([this] {
        if (!Util::IsUnlockFunctionAndTips(UnLockType::WorldBattle, false)) {
            return;
        }
        // The unlock check concerns the player, this one whether the mode is open at present. If
        // it is not, he is told so and the hub stays.
        if (!Util::IsOpenWorldBattle()) {
            Kit::Say(Kit::Words(kWorldBattleClosed));
            return;
        }
        Close();
        EventManager::Instance().SendEvent(EID_WorldBattle);
        OpenScreen(UIID_FriendBattle, MakePtr<UIOpenFriendBattle>()); // a challenge to all who read the chat
    });
}

void UI_ChooseMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    // These three settings are global and outlast any screen, so they are put back to normal speed
    // and no replay at each opening.
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    GameConfige::ReplayTimeScaleRate = 1;
    GameConfige::_replayType = ReplayType::NotReplay;
    Listen<&UI_ChooseMode::UpdateLock>(EID_ExpChanged);
    Listen<&UI_ChooseMode::Ticking>(EID_SecondTicking);
    Listen<&UI_ChooseMode::UpdateArcadeMatched>(EID_ArcadeMatched);
    Listen<&UI_ChooseMode::ShowFingerState>(EID_UIEventListener_Click);
    NetManager::RequestRecommendFriendList("");
    // The flag is cleared as it is read, so a wish for another match starts one search and not one
    // at every opening. As the exchange stands first, the flag is used up even if the game type
    // does not fit.
    if (std::exchange(GameConfige::_playerClickedAutoMatch, false)
        && PlayerScores::Instance().Cur_Matching_GameType == GameType::Relex) {
        UI_NewMode::StartRelaxMatch();
    }
}

void UI_ChooseMode::OnShow()
{
    constexpr int kTeam = 20439, kPower = 20440;
    UpdateLock();
    Ui("LB_TeamNum").Text(Kit::Words(kTeam, PlayerUnits::Instance().playerSelectMapID));
    Ui("LB_PowerDes").Text(Kit::Words(kPower, PlayerPower::Instance().GetPlayerPower()));
    ShowTiles();
    GradeLook::ShowSeasonDates(Ui("LB_SeasonInfo"));
    StartRoutine(RefreshFinger(0.1f));
    // At the first opening the row has not been laid out yet, so OnFirstFrame does this again
    // after the Reposition.
    ScrollForLesson();
}

/// Only now the row of tiles knows its length.
void UI_ChooseMode::OnFirstFrame()
{
    Screen::OnFirstFrame();
    Ui("ActiveMode").Get<Layout>()->Reposition();
    ScrollForLesson();
}

void UI_ChooseMode::OnHide()
{
    // Cleared before the call, so that ShowFingerState already finds the pointing switched off.
    _pointing = false;
    ShowFingerState();
}

// Called at each show and whenever experience changes, so the introduction and the bar follow a
// new level. A level without a row gives an empty text.
void UI_ChooseMode::UpdateLock()
{
    const auto intro = TableLevelintro::Instance().GetData(static_cast<uint32_t>(PlayerLevel::Instance().Level));
    Ui("LB_LevelIntro").Text(intro ? Kit::Words(intro->des) : "");
    Util::SetExpUI(Ui("SP_EXP"));
}

// --- matches

void UI_ChooseMode::OnFrame()
{
    constexpr int kLongestSearch = 60, kWaited = 20064;
    // Needed in every frame, so it stands before the early return for a hidden panel.
    Kit::SpanDisplay(*Ui("StartGame").Get<ScrollView>());
    const View panel = Ui("FR_Matching");
    if (!panel.Shown()) {
        return;
    }
    // Unscaled time, so the wait is counted in real seconds whatever the game's speed. The time
    // grows only while the panel is shown.
    const auto seconds = static_cast<int>(matchTime += Clock::UnscaledDelta());
    // The cast drops fractions: 60.9 still counts as 60, and the key is cleared from 61 on. The
    // exchange sets the flag in the same step, so the following frames do not clear it again.
    if (seconds > kLongestSearch && !std::exchange(check_battlekey, true)) {
        GameConfige::SetBattleKey("");
    }
    panel["Label_present"].Text(Kit::Words(kWaited, Util::GetTime02(seconds)));
}

void UI_ChooseMode::CancelMatch()
{
    // Stops a LoadArcadeBattle that is still waiting; otherwise the battle would load after the
    // player had cancelled.
    StopAllRoutines();
    Ui("FR_Matching").Hide();
    Ui("FR_BananaBattleMatch").Hide();
    UI_Tips::Instance()->EndPlayBattleMatch();
    NetManager::CancelMaching();
}

void UI_ChooseMode::ClickedQuickGame()
{
    constexpr int kNoneLeft = 20374, kWinFirst = 20659;
    if (!Util::IsUnlockFunctionAndTips(UnLockType::Melee, false)) {
        return;
    }
    // The missing win is reported before the missing battles, so a player who lacks both hears
    // first that he must win.
    if (PlayerDaily::Instance().TodayArcadeWinTimes <= 0) {
        Kit::Tell(Kit::Words(kWinFirst));
    } else if (PlayerScores::Instance().TodayOtherModeBattleCounts < 1) {
        Kit::Say(Kit::Words(kNoneLeft));
    } else {
        // The count is not lowered here. The label is written again only when the reply has come,
        // from whatever the player data then holds.
        Send([this] { NetManager::RequestQuickGame({ this, [this](Ptr<ActionResult>) { UpdateOtherModeUI(); } }); });
    }
}

void UI_ChooseMode::UpdateArcadeMatched(Maybe<EventParam> param)
{
    const auto match = param.As<Event_ArcadeMatched>();
    // An event that carries another kind of parameter is ignored.
    if (!match) {
        return;
    }
    const View panel = Ui("FR_BananaBattleMatch");
    LushiMatchEffect& drum = panel.GetNode().GetOrAdd<LushiMatchEffect>();
    // The drum is set turning only when the panel opens; if it is already up, the rotation is not
    // started over.
    if (!panel.Shown()) {
        panel.Show();
        drum.StartRotate();
    }
    // From here on the battle is going to load, so the way out is taken away.
    panel["BT_CancelMatch"].Hide();
    drum.Matched(match->id);
    StartRoutine(LoadArcadeBattle(match->bs));
}

// The routine holds its own pointer to the scene, since the event that brought it is gone by the
// time the waits are over. Loading begins 3.5 seconds after the match: 1.5 until the description
// appears and 2 to read it.
Routine UI_ChooseMode::LoadArcadeBattle(Ptr<BattleScene> bs)
{
    co_await Seconds(1.5f);
    Pop(Ui("FR_Des").Show().GetNode());
    co_await Seconds(2);
    bs->Load();
}
