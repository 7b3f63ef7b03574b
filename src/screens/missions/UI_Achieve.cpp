/*
 * Shows the achievements by category, sorted by progress or in the table's order, together with
 * the player's level. Both sort buttons and OnShow go through SortBy, which ends in Refresh.
 * ClickGain notes the claimed id in tempParamID and sends the request. When EID_UpdateAchievements
 * refreshes the page, EventShowShare finds the id claimed and opens the celebration. _openType
 * holds the one category whose steps are unfolded.
 */
#include "screens/missions/UI_Achieve.h"

#include "core/events/Missions.h"
#include "core/player/PlayerLevel.h"
#include "features/missions/AchievementManager.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/tips/UI_Tips.h"
#include "screens/tips/levelup/UI_LevelUp.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "tables/missions/MissionTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/LogManager.h"
#include "util/goods/Costs.h"

namespace {

// The manager's id has to exist in the table, for the row is dereferenced at once.
const DataAchievement& CurrentAchievement(int type)
{
    const int id = AchievementManager::Instance().GetCurrentProgressingAchievement(type);
    return *TableAchievement::Instance()[static_cast<uint32_t>(id)];
}

/// From 0 to 1; -1 for a category whose awards are all taken.
double CategoryProgress(int type)
{
    const AchievementManager& all = AchievementManager::Instance();
    const DataAchievement& row = CurrentAchievement(type);
    const auto id = static_cast<int>(row.id);
    // The floor of 1 prevents a division by zero. A progress of 30 with a count of 40 gives 0.75,
    // and 50 gives 1 after the cap below.
    const double share = all.GetAchievementProgress(id) / std::max<double>(row.analysis_count, 1);
    return all.IsAchievementClaimed(id) ? -1 : std::min(share, 1.0);
}

// Puts the larger share first: finished achievements at 1 lead, and claimed ones at -1 come last.
// The comparison has to stay strict, as the sort requires an order in which equals do not precede
// each other.
bool ProgressSort(int a, int b) { return CategoryProgress(a) > CategoryProgress(b); }

// An achievement's award is a package, and its contents are what the row displays. A missing or
// wrong item is logged and gives an empty list, so the category still appears, without awards.
IntLists AchievementAwards(const DataAchievement& row)
{
    constexpr int kPackage = 6;
    const auto package = TableItem::Instance()[static_cast<uint32_t>(row.award_id)];
    if (!package) {
        LogManager::LogError(Format("ID{0}不存在！！！", row.award_id));
    }
    if (!package || package->itemtype != kPackage) {
        LogManager::LogError("奖励类型必须是礼包！");
        return {};
    }
    const IntLists& awards = package->packageIDs;
    // An unknown item in the second entry is logged only; the list is returned all the same.
    if (awards.size() > 1 && !TableItem::Instance().ContainsKey(static_cast<uint32_t>(awards[1].at(0)))) {
        LogManager::LogError(Format("奖励配置错误！{0}", row.id));
    }
    return awards;
}

}

void UI_Achieve::Initialize()
{
    Ui("BT_SortByType").Click([this] { SortBy(SortType::Default); });
    // A second tap on this button goes back to the table's order, while the button above always
    // chooses that order.
    Ui("BT_SortBySchedule").Click([this] {
        SortBy(_currentSortType == SortType::Progress ? SortType::Default : SortType::Progress);
    });
    Ui("BT_ScreenShot").Show(GameDefines::OPEN_SHARE && !GameDefines::APPLE_AUDIT).Click([this] { ClickedShare(); });
    Ui("BT_AchieveShop").Click([] {
        constexpr int kAchieveShop = 5;
        auto shops = MakePtr<AllShopsParam>();
        shops->ViewID = kAchieveShop;
        OpenScreen(UIID_AllShops, shops);
    });
}

void UI_Achieve::OnShow()
{
    QoDataAnalyticsManager::Instance().OnEvent("UI_Chengjiu_Open");
    RefreshOn({ EID_UpdateAchievements });
    // Each showing begins with the order by progress, whatever was chosen before. SortBy also does
    // the first filling.
    SortBy(SortType::Progress);
}

void UI_Achieve::SortBy(SortType order)
{
    _currentSortType = order;
    Ui("BT_SortByType/SP_Selected").Show(order == SortType::Default);
    Ui("BT_SortBySchedule/SP_Selected").Show(order == SortType::Progress);
    Refresh();
    // Comes after the refill, so that the new order is seen from its start.
    Kit::ScrollTo(Ui("Categories"));
}

void UI_Achieve::Refresh()
{
    UpdateTypes();
    ShowStanding();
    EventShowShare();
}

void UI_Achieve::UpdateTypes()
{
    std::vector<int> types;
    for (const auto& category : TableAchievement::Instance().GetAchieveDic()) {
        types.push_back(category.key);
    }
    // In the default order the categories stay as the table's dictionary yields them. The stable
    // sort keeps that order among equal shares.
    if (_currentSortType == SortType::Progress) {
        std::ranges::stable_sort(types, ProgressSort);
    }
    Kit::Fill(Ui("Categories"), types, [this](View row, int type) { FillCategory(row, type); });
}

void UI_Achieve::ShowStanding()
{
    const AchievementManager::Standing standing = AchievementManager::Instance().GetStanding();
    // If the level has no row, the picture stays as it was; number and progress are still set.
    if (const auto level = TableAchieveExp::Instance()[static_cast<uint32_t>(standing.level)]) {
        Ui("SP_ACpoint").Picture(level->icon);
    }
    Ui("Label_lv").Number(standing.level);
    Kit::ShowProgress(Ui("ACpoint/progress"), standing.points, standing.threshold);
}

void UI_Achieve::FillCategory(View row, int type)
{
    const AchievementManager& all = AchievementManager::Instance();
    const DataAchievement& current = CurrentAchievement(type);
    const auto id = static_cast<int>(current.id);
    row["SP_icon"].Picture(current.icon);
    row["LB_Point"].Number(current.point);
    row["LB_Title"].Text(Kit::Words(current.name_id));
    row["LB_Des"].Text(Kit::Words(current.des_id));
    // Capped, so that a counter running on past the goal does not show more than the goal.
    const int count = current.analysis_count, progress = std::min(all.GetAchievementProgress(id), count);
    Kit::ShowProgress(row["progress"], progress, count);
    // Follows ShowProgress so that the shortened numbers are the text that remains.
    row["progress"].Text(Util::PetMoneyConvert(progress) + "/" + Util::PetMoneyConvert(count));
    // An award needs two entries, the item and its count; at would throw on a shorter one.
    Kit::Fill(row["Awards"], AchievementAwards(current), [](View cell, const Ints& award) {
        Kit::ShowItem(cell, award.at(0));
        cell["LB_Num"].Text("X" + Util::PetMoneyConvert(award.at(1)));
    });
    Kit::ShowClaim(row["Claim"], Kit::ClaimOf(all.GetIsAchievementFinish(id), all.IsAchievementClaimed(id)),
        [this, id] { ClickGain(id); });
    row["BT_All"].Click([this, type] { ClickItem(type); });
    // Only the unfolded category has its steps filled in; for the others the list is merely
    // hidden.
    if (row["childs"].Show(type == _openType).Shown()) {
        UpdateOneType(type, row["childs"]);
    }
}

void UI_Achieve::ClickItem(int type)
{
    // A tap on the open category folds it, and one on another replaces it: with 3 open, a tap on 5
    // opens 5, and a second tap on 5 leaves none open.
    _openType = type == _openType ? std::nullopt : std::optional(type);
    UpdateTypes();
}

void UI_Achieve::UpdateOneType(int type, View list)
{
    const auto current = CurrentAchievement(type).id;
    Kit::Fill(list, TableAchievement::Instance().GetAchieveItemByType(type),
        [current](View row, const DataAchievement* step) {
            const AchievementManager& all = AchievementManager::Instance();
            const auto id = static_cast<int>(step->id);
            row["LB_Title"].Text(Kit::Words(step->name_id));
            row["LB_Des"].Text(Kit::Words(step->des_id));
            row["LB_Point"].Number(step->point);
            row["SP_Finish"].Show(all.GetIsAchievementFinish(id));
            // The mark needs an unclaimed step. In a category whose awards are all taken, no step
            // carries it.
            row["SP_Current"].Show(step->id == current && !all.IsAchievementClaimed(id));
        });
}

void UI_Achieve::ClickGain(int id)
{
    Send([&] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Chengjiu_Get");
        // Noted before the request goes out, so that the answer's refresh finds the id waiting.
        tempParamID = id;
        NetManager::RequestUpdateAchievemnetProgress({ { id, 0 } });
    });
}

// Runs with every Refresh and usually has nothing to do, as 0 means that no claim waits. An id
// that is not yet claimed stays noted for a later refresh.
void UI_Achieve::EventShowShare()
{
    if (tempParamID == 0 || !AchievementManager::Instance().IsAchievementClaimed(tempParamID)) {
        return;
    }
    // The exchange resets the id before the screen opens, so one claim is celebrated once, however
    // many refreshes follow.
    const DataAchievement& row = *TableAchievement::Instance()[static_cast<uint32_t>(std::exchange(tempParamID, 0))];
    const int rank = PlayerLevel::Instance().AchieveRank;
    auto show = MakePtr<AchieveFinishOpenParam>();
    show->AchieveName = Kit::Words(row.name_id);
    show->AchieveTempDis = Kit::Words(row.temp_des_id);
    show->AchieveDis = Kit::Words(row.des_id);
    // A rank of 0 or less is shown as a dash.
    show->AchieveRank = rank > 0 ? ToText(rank) : "-";
    show->AchievePoint = ToText(row.point);
    show->AchieveIcon = row.icon;
    OpenScreen(UIID_LevelUp, show);
}

void UI_Achieve::ClickedShare()
{
    constexpr int kShutter = 78;
    // One function for both directions: the sign appears while the button is hidden, and the
    // reverse afterwards. It holds its own copy of the view, since the callbacks may outlive this
    // call.
    const auto pose = [share = Ui("BT_ScreenShot")](bool posing) {
        UI_Tips::Instance()->SetSign(posing);
        share.Show(!posing);
    };
    AudioManager::Instance().play(kShutter);
    ThirdPlatformSDKManager::Instance().ShardScreenPng([pose] { pose(true); }, [pose] { pose(false); }, {});
}
