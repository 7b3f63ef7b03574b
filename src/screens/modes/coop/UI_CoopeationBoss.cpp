/*
 * Shows the bosses with their locks and pass rewards, and swaps the list for one boss's page
 * within the same screen. Choose switches between the two and closes the gift list on the way. A
 * stage counts as unlocked once P2VEData's passDic has an entry for it; until then its tile states
 * what is lacking. When the screen opens, the first stage that could be unlocked is put into
 * playUnlockAnimationStageID. Whoever plays the animation takes the id out, so it runs once
 * although both OnPanelOpen and OnShow look for it.
 */
#include "screens/modes/coop/UI_CoopeationBoss.h"

#include "battle/modes/P2VEBattleManager.h"
#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/ScrollView.h"
#include "features/modes/P2VEData.h"
#include "net/requests/CoopRequests.h"
#include "screens/modes/ModeScreen.h"
#include "screens/modes/coop/CoopStagePage.h"
#include "screens/modes/coop/CoopViews.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/kit/Kit.h"

namespace {

/// What keeps a stage locked, but for the player's strength; empty when nothing does.
std::string LockOf(const Data2VEBattleStage& stage)
{
    constexpr int kLevelTooLow = 3090002, kPassFormerFirst = 3090003;
    // The level is tested first, so its message wins when the former stage hasn't been passed
    // either.
    if (PlayerLevel::Instance().Level < stage.unlockLevel) {
        return Kit::Words(kLevelTooLow, stage.unlockLevel);
    }
    const auto stages = Table2VEBattleStage::Instance().GetStageList();
    // The search compares addresses, so `stage` has to be a row of the table itself; a copy
    // wouldn't be found.
    const auto place = std::ranges::find(stages, &stage);
    // The first stage has none before it, and testing for that first keeps place[-1] from reaching
    // before the list. A later stage needs a value above 0 for its forerunner: an entry of 0 means
    // unlocked but not passed.
    const bool reached = place == stages.begin() || P2VEData::Instance().passDic.Get(place[-1]->stageID) > 0;
    return reached ? "" : Kit::Words(kPassFormerFirst);
}

bool IsStrongEnoughFor(const Data2VEBattleStage& stage)
{
    return PlayerUnits::Instance().PlayerHighestPower >= stage.power;
}

int FirstUnlockable()
{
    for (const Data2VEBattleStage* stage : Table2VEBattleStage::Instance().GetStageList()) {
        // Goes by the order of the table and stops at the first match, so one opening of the
        // screen unlocks at most one stage. The 0 at the end means that there is nothing to play.
        if (!P2VEData::Instance().passDic.Contains(stage->stageID) && LockOf(*stage).empty()
            && IsStrongEnoughFor(*stage)) {
            return stage->stageID;
        }
    }
    return 0;
}

void ShowLocked(View tile, const Data2VEBattleStage& stage)
{
    static constexpr int kTapToUnlock = 3090001, kTooWeak = 3303005;
    const std::string lock = LockOf(stage);
    tile["LB_Lock"].Text(lock.empty() ? Kit::Words(kTapToUnlock) : lock);
    const bool ready = lock.empty() && IsStrongEnoughFor(stage);
    tile["BT_Unlock"].Text(Kit::Words(ready ? "解锁" : "未解锁"));
    // The handler keeps a reference to `stage`, which therefore has to outlive the tile; the lock
    // text is a local and is copied. Strength is measured again on the tap, whereas the lock is
    // the one from the last redraw.
    tile["BT_Unlock"].Picture(ready ? "ui-btn-teal" : "ui-btn-grey").Click([&stage, lock] {
        if (!lock.empty() || !IsStrongEnoughFor(stage)) {
            Kit::Say(lock.empty() ? Kit::Words(kTooWeak, stage.power) : lock);
        } else {
            UI_Tips::Instance()->Show2VEBossUnlockAnimaltion1(stage.stageID);
        }
    });
}

}

void UI_CoopeationBoss::Initialize()
{
    ModeScreen::Bind(*this, Ui("BT_Back"), Ui("BT_Intro"), EIntroDes::p2ve_room);
    Ui("BT_BackToList").Click([this] { Choose(0); });
    Ui("FR_Choose")["Scrollview"].Get<ScrollView>()->onDragFinished.Add({ this, [this] { CenterNearestTile(); } });
}

/// The rooms of the last boss are asked for behind the list, too.
void UI_CoopeationBoss::OnFrame()
{
    Screen::OnFrame();
    Kit::PageOf<CoopStagePage>(Ui(), "FR_Detail").RunRoomTimer();
}

/// As far as the list's ends allow: the first tile stays at the left.
void UI_CoopeationBoss::CenterNearestTile()
{
    ScrollView& list = *Ui("FR_Choose")["Scrollview"].Get<ScrollView>();
    const Node& tiles = Ui("FR_Choose")["grid"].GetNode();
    const auto distance = [&](const Node& tile) { return std::abs(list.MiddleOf(tile).x - list.Window().Center().x); };
    Maybe<Node> nearest = tiles.Child(0);
    for (size_t i = 1; const Maybe<Node> tile = tiles.Child(i); ++i) {
        // With the window's centre at 500 and tiles at 320, 560 and 800, the distances are 180, 60
        // and 300, so the second wins. On a tie the earlier tile stays.
        nearest = distance(*tile) < distance(*nearest) ? tile : nearest;
    }
    list.CenterOn(*nearest);
}

void UI_CoopeationBoss::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kLesson = 6700;
    if (!P2VEBattleManager::IsEmpty()) {
        P2VEBattleManager::Release();
    }
    ModeScreen::Visit(kLesson);
    RefreshOn({ EID_2VEInfoChanged });
    Listen<&UI_CoopeationBoss::EventSimpleInfomation>(EID_SimpleInfomation);
    Choose(0);
    Screen::OnPanelOpen(param);
    RefreshGradeIcon(Ui(), ResID());

    // Set before the branch below, because both ways use it: one plays it now, the other keeps it
    // until the room is left.
    playUnlockAnimationStageID = FirstUnlockable();
    // The exchange comes first in the condition, so the flag is cleared even when there is no room
    // and can't send the player into one on a later visit.
    if (std::exchange(GameConfige::_playerClickedAutoMatch, false) && P2VEData::Instance().my2VERoomData) {
        Start(ReturnToRoom());
    } else {
        ShowWaitingUnlock();
    }
}

Routine UI_CoopeationBoss::ReturnToRoom()
{
    constexpr float kPause = 0.1f;
    // Taken out for the length of the pause, so that an OnShow in between finds 0 and doesn't play
    // the animation just before the room opens. It is put back after OpenScreen, for the OnShow
    // that follows the room.
    const int waiting = std::exchange(playUnlockAnimationStageID, 0);
    co_await Seconds(kPause);
    OpenScreen(UIID_CoopeationRoom);
    playUnlockAnimationStageID = waiting;
}

void UI_CoopeationBoss::OnShow()
{
    Screen::OnShow();
    ShowWaitingUnlock();
}

void UI_CoopeationBoss::ShowWaitingUnlock()
{
    if (const int stageID = std::exchange(playUnlockAnimationStageID, 0)) {
        UI_Tips::Instance()->Show2VEBossUnlockAnimaltion1(stageID);
    }
}

void UI_CoopeationBoss::Refresh()
{
    const auto stages = Table2VEBattleStage::Instance().GetStageList();
    Kit::Fill(Ui("FR_Choose"), stages, [this](View tile, const Data2VEBattleStage* stage) {
        // Having an entry is enough, whatever its value. A boss without one is tinted black, which
        // leaves only his outline.
        const bool unlocked = P2VEData::Instance().passDic.Contains(stage->stageID);
        tile["LB_Name"].Text(Kit::Words(stage->stageName));
        tile["SP_Boss"].Picture(stage->bossIcon).Tint(unlocked ? Color() : Color { 0, 0, 0 });
        const std::string power = Kit::Words("要求总强度：{0}", stage->power);
        tile["LB_PowerEnable"].Show(IsStrongEnoughFor(*stage)).Text(power);
        tile["LB_PowerDisable"].Show(!IsStrongEnoughFor(*stage)).Text(power);
        tile["FR_Unlock"].Show(unlocked);
        tile["FR_Lock"].Show(!unlocked);
        unlocked ? ShowUnlocked(tile, *stage) : ShowLocked(tile, *stage);
    });
    // An open gift list is drawn again as well, so that a claimed reward changes its button. A
    // closed one needs nothing, as BT_Gift fills it on opening.
    if (Ui("FR_GiftList").Shown()) {
        ShowPassAwards();
    }
}

void UI_CoopeationBoss::ShowUnlocked(View tile, const Data2VEBattleStage& stage)
{
    constexpr int kFightsLeft = 3090010, kMostRewards = 6, kAnyDifficulty = 0;
    P2VEData& coop = P2VEData::Instance();
    const int id = stage.stageID;
    const auto rows = Table2VEBattleStage::Instance().GetDataListByStageID(id);
    tile["LB_CostEmpty"].Text(Format("x{0}", GameDefines::P2VEVitCost));
    // A count below 0 is shown as 0.
    tile["LB_Times"].Text(Kit::Words(kFightsLeft, std::max(0, coop.GetStageBattleRestCount(id))));
    tile["LB_Level"].Text(Kit::Level(stage.bossLevel));
    CoopViews::CreatReward(id, tile["Grid"], kAnyDifficulty, kMostRewards);
    tile["BT_Enter"].Click([this, id] { Choose(id); });
    // With one reward taken and another ready, the button shows with a dot; once all are taken, it
    // goes. A stage without rows hides it too, since all_of is true for an empty list.
    tile["BT_Gift"]
        .Show(!std::ranges::all_of(rows, [&](const auto* row) { return coop.HasTakenPassAward(*row); }))
        .Dot(std::ranges::any_of(rows, [&](const auto* row) { return coop.CanGetPassAward(*row); }))
        .Click([this, id] {
            // Has to be set before ShowPassAwards, which reads the stage from here, as do later
            // redraws.
            passSelectStageId = id;
            Kit::Pop(Ui("FR_GiftList"));
            ShowPassAwards();
        });
}

void UI_CoopeationBoss::ShowPassAwards()
{
    const auto rows = Table2VEBattleStage::Instance().GetDataListByStageID(passSelectStageId);
    Kit::Fill(Ui("Gifts"), rows, [this](View view, const Data2VEBattleStage* row) {
        const P2VEData& coop = P2VEData::Instance();
        view["LB_Goal"].Text(Kit::Words("通关{0}难度", CoopViews::DifficultyName(row->difficulty)));
        Kit::ShowItems(view["FR_ItemList"], row->passAwardList);
        // The claim sends the id of the table row, which stands for a stage at one difficulty, and
        // not the stage's id. The other callback leads to the stage's page, where the difficulty
        // can be fought.
        Kit::ShowClaim(
            view["Claim"], Kit::ClaimOf(coop.CanGetPassAward(*row), coop.HasTakenPassAward(*row)),
            [this, id = static_cast<int>(row->id)] { Send([id] { NetManager::Request2VEBattlePassAward(id); }); },
            [this] { Choose(passSelectStageId); });
    });
}

void UI_CoopeationBoss::Choose(int stageID)
{
    // The gift list lies over the tiles and belongs to one of them, so it closes on every switch.
    Ui("FR_GiftList").Hide();
    Ui("FR_Choose").Show(stageID == 0);
    Ui("BT_Back").Show(stageID == 0);
    Ui("BT_BackToList").Show(stageID != 0);
    CoopStagePage& page = Kit::PageOf<CoopStagePage>(Ui(), "FR_Detail");
    stageID == 0 ? page.Hide() : page.Open(stageID);
}
