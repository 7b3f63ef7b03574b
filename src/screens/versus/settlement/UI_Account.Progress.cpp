/*
 * Shows what a battle brought and what to aim for next. SetExp stores the gain and the total
 * before it, and UpdateTimer runs the bar from one to the other frame by frame. CheckPlayerTarget
 * shows the chest that was won and, in the modes that give chests, starts the routine that picks
 * an achievement as the next target. That choice prefers a ranked streak or score, then one that
 * is nearly done, then the one furthest along.
 */
#include "screens/versus/settlement/UI_Account.h"

#include "battle/flow/Event_Account.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "engine/layout/Layout.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "features/missions/AchievementManager.h"
#include "screens/room/WaysToGrow.h"
#include "settings/GameConfige.h"
#include "settings/PlayerSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/missions/MissionTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"

namespace {

Maybe<const DataAchievement> AchievementRow(int id)
{
    return TableAchievement::Instance().GetData(static_cast<uint32_t>(id));
}

/// 0 to 1; one that doesn't exist counts as done.
float ShareDone(int id)
{
    const auto row = AchievementRow(id);
    // A row that asks for nothing counts as done too, which also keeps the division below from
    // dividing by zero.
    if (!row || row->analysis_count <= 0) {
        return 1;
    }
    // Progress can run past the goal. Capped, the share stays at 1 at most, and callers can read
    // less than 1 as unfinished.
    const int progress = std::min(AchievementManager::Instance().GetAchievementProgress(id), row->analysis_count);
    return static_cast<float>(progress) / static_cast<float>(row->analysis_count);
}

/// A streak that is under way, or a score that has come near; 0 for none.
int RankedTarget()
{
    struct Streak {
        int id, least, most;
    };
    // Each streak has an id and the range of wins in which it is worth showing. Three wins in a
    // row pick 21002 if its progress is 3 as well; five or six pick none.
    constexpr Streak kStreaks[] = { { 21001, 2, 2 }, { 21002, 3, 4 }, { 21003, 7, 9 } };
    constexpr std::pair<int, int> kScores[]
        = { { 55001, 300 }, { 55002, 1300 }, { 55003, 2900 }, { 55004, 4700 }, { 55005, 7200 } };
    const PlayerScores& player = PlayerScores::Instance();
    const int streak = player.CurWinStreak;
    for (const auto& [id, least, most] : kStreaks) {
        if (streak >= least && streak <= most && AchievementManager::Instance().GetAchievementProgress(id) == streak) {
            return id;
        }
    }
    // The scores rise, and the first unfinished one that the player has passed is taken. With 1500
    // points that is 55001, or 55002 if the first is done.
    for (const auto& [id, score] : kScores) {
        if (player.Score_normal > score && ShareDone(id) < 1) {
            return id;
        }
    }
    return 0;
}

int NearestTarget()
{
    constexpr float kNearlyDone = 0.8f;
    constexpr int kAlways = 1, kWhenRanked = 2; // `show_type`
    AchievementManager& all = AchievementManager::Instance();
    // The groups are tried in this order and the first fit wins, even if a later one is further
    // along. The share must be above 0.8: 9 of 10 fits, 8 of 10 doesn't.
    for (const int group : { 27000, 28000, 29000, 30000, 20000 }) {
        const int id = all.GetCurrentProgressingAchievement(group);
        if (ShareDone(id) > kNearlyDone && ShareDone(id) < 1) {
            return id;
        }
    }
    // With nothing nearly done, the current achievement of every group is compared. On equal
    // shares the earlier one stays, and 0 is left if none fits.
    int best = 0;
    for (const auto& [group, rows] : TableAchievement::Instance().GetAchieveDic()) {
        const int id = all.GetCurrentProgressingAchievement(group);
        const auto row = AchievementRow(id);
        const bool fits = row
            && (row->show_type == kAlways
                || (row->show_type == kWhenRanked && GameConfige::_gameType == GameType::Rank));
        if (fits && ShareDone(id) < 1 && (best == 0 || ShareDone(id) > ShareDone(best))) {
            best = id;
        }
    }
    return best;
}

}

// --- experience

void UI_Account::SetExp(int64_t add, int64_t sum)
{
    // UpdateTimer reads both on each frame, and takes the sum as the total before this gain.
    addExp = add;
    sumExp = sum;
    const bool ranked = GameConfige::_gameType == GameType::Rank;
    Ui("EXPLable_Days").Show(ranked && add >= 1);
    Ui("EXPLable_DaysFull").Show(ranked && add < 1);
    Ui("Exp_Num").Text(Format("+{0}", add));
    Ui("Exp_NumAll")
        .Text(
            Kit::Words("今日对战经验 {0}/{1}", PlayerLevel::Instance().TodayGainExpFromFight, Util::GetDailyExpCap()));
}

void UI_Account::UpdateTimer()
{
    constexpr int kCapReached = 20432;
    // Below 0 the animation is at rest; from 0 to 1 the timer is the share of the gain already
    // shown.
    if (animationTimer < 0) {
        return;
    }
    // Held at 1, so that the last step shows exactly the whole gain however long the frame took.
    animationTimer = std::min(1.f, animationTimer + Clock::Delta());
    const PlayerLevel& player = PlayerLevel::Instance();
    // At 0.25 a gain of 200 adds 50 to the sum. The product is taken in double because float would
    // round large amounts.
    const auto gained = ToInt<int64_t>(static_cast<double>(animationTimer) * static_cast<double>(addExp));
    const LevelProgress progress = TableExp::Instance().ProgressAt(player.Level, sumExp + gained);
    const int cap = Util::GetDailyExpCap();
    const bool capped = cap > 0 && player.TodayGainExpFromFight >= cap;
    const View bar = Ui("SP_EXP");
    bar["SP_EXPValue"].Get<Sprite>()->SetFillAmount(progress.Share());
    bar["LB_EXP"].Text(capped ? Kit::Words(kCapReached) : progress.Text());
    // The player's level plus one as soon as the bar is full. A span of 0 adds nothing.
    bar["LB_LV"].Number(player.Level + (progress.span > 0 && progress.gained >= progress.span));
    if (animationTimer >= 1) {
        // Put to rest only after the full bar has been drawn.
        animationTimer = -1;
    }
}

// --- gains

bool UI_Account::isChestFull() { return Util::GetChestEmptyIndex() < 0; }

/// A chest that was won lies in the place that was free when the search began.
void UI_Account::CheckPlayerTarget(const Event_Account& p)
{
    const auto type = static_cast<GameType>(p.game_type);
    const bool forChests = type == GameType::Rank || type == GameType::Relex;
    const std::vector<int>& chests = PlayerShops::Instance().UnitChestIDList;
    const int place = GameConfige::enterChestEmptyIndex;
    const bool hadRoom = place >= 0 && place < std::ssize(chests);
    // The win itself may have filled the last place. If place 2 was noted at the search and all
    // are taken now, this isn't full, and the chest at 2 is shown.
    const bool full = isChestFull() && !hadRoom;
    Ui("FR_ChestFull").Show(full && forChests && p.win);
    Ui("FR_ChestPrefab").Hide();
    if (!full && !IsFriendlyBattle(type) && type != GameType::Arcade) {
        full_chest_temp = false;
        // With no place noted, the last filled one is taken: 5, 0, 7, 0 gives 7. Without any the
        // id is 0.
        const auto newest = std::find_if(chests.rbegin(), chests.rend(), [](int id) { return id > 0; });
        ShowChest(hadRoom ? chests[static_cast<size_t>(place)] : newest != chests.rend() ? *newest : 0);
    }
    if (forChests) {
        // Started as a routine because it waits before it picks.
        StartRoutine(RefreshOtherTarget(type));
    }
}

void UI_Account::ShowChest(int chestId)
{
    constexpr int kUnitChests = 54, kPlainChest = 1001, kLessonChests[] = { 2001, 2002 };
    // The two lesson chests are shown as the plain one, so 2001 and 2002 both look up 1001.
    const int id = std::ranges::count(kLessonChests, chestId) > 0 ? kPlainChest : chestId;
    const auto chest = TableUnitChest::Instance().GetData(static_cast<uint32_t>(id));
    if (!chest) {
        return;
    }
    const View cell = Ui("FR_ChestPrefab").Show();
    const auto item = TableItem::Instance().GetDataByItemTypeAndItemId(kUnitChests, id);
    if (item) {
        Kit::ShowItem(cell, static_cast<int>(item->id));
    }
    // Set after ShowItem, so that the chest's own icon is used. Without an item row the colour is
    // 1.
    Kit::ShowIcon(cell, chest->icon, item ? item->itemColor : 1);
    cell["LB_Num"].Show().Text("X1");
}

Routine UI_Account::DelayShwoTrial(float time)
{
    co_await Seconds(time);
    // A copy, because the shared list is emptied before its numbers are used. Emptying it keeps a
    // later result from showing the same gift again.
    const Ints lucky = GameConfige::TianYunAwardArr;
    if (lucky.size() < 2) {
        co_return;
    }
    GameConfige::TianYunAwardArr.clear();
    // First the item, then its amount; an amount of 0 shows nothing, though the list is emptied
    // all the same.
    if (lucky[1] > 0) {
        Kit::ShowItem(Ui("FR_ItemTianYun").Show(), lucky[0], lucky[1]);
        ArrangeGains();
    }
}

void UI_Account::ArrangeGains() { Ui("grid").Get<Layout>()->Reposition(); }

// --- what to do next

Routine UI_Account::RefreshOtherTarget(GameType type)
{
    co_await Seconds(0.3f); // the battle counts towards the achievements after it has told its result
    // Only ranked duels look at streaks and scores. When those give 0, the nearest target of any
    // kind is used.
    const int ranked = type == GameType::Rank ? RankedTarget() : 0;
    _target = ranked > 0 ? ranked : NearestTarget();
    ShowAchieveTarget();
}

void UI_Account::ShowAchieveTarget()
{
    const auto row = AchievementRow(_target);
    // No target was found, or it has no row: the frame is left as it is.
    if (!row) {
        return;
    }
    const View target = Ui("FR_Achievement").Show();
    target["SP_Icon"].Picture(row->icon);
    target["LB_Name"].Text(Kit::Words(row->name_id));
    target["LB_Des"].Text(Kit::Words(row->des_id));
    const int progress = AchievementManager::Instance().GetAchievementProgress(_target);
    // Capped at the goal, so that 12 of 10 reads as 10 of 10.
    Kit::ShowProgress(target["FR_Bar"], std::min(progress, row->analysis_count), row->analysis_count);
}

// Called after wins as well as losses; the outcome goes along with the frame.
void UI_Account::CheckToBeStrong(const Event_Account& p) { WaysToGrow::AfterDuel(Ui("FR_FailedTips"), p.win); }
