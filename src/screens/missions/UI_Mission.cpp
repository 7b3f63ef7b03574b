/*
 * Shows the daily missions and the chests that their liveness opens. Refresh sorts and fills the
 * missions, then draws the chests with their progress. StateOfDaily settles a mission's place in
 * the list and whether it is locked, and the experience comes from the level at which the day
 * began. Taps on awards test the state in MissionManager again before they send a request, and the
 * events named in OnShow refresh the page.
 */
#include "screens/missions/UI_Mission.h"

#include "core/MissionType.h"
#include "core/events/Missions.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/missions/MissionManager.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "settings/EventSettings.h"
#include "settings/ItemSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/missions/MissionTables.h"
#include "ui/bases/GradeBadge.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace {

MissionType DailyKind(const DataMissionNew& row) { return MissionType(MissionParam::Kind(row.paramList)); }

/// Of the mission or chest of that id, at the level with which the player began the day; nothing when the table has
/// none.
Maybe<const int> ExperienceOfToday(Ints DataExp::* column, int id)
{
    // TodayLevel is used and not the present level, so a level gained during the day does not
    // alter the amounts.
    const auto level = TableExp::Instance()[static_cast<uint32_t>(PlayerLevel::Instance().TodayLevel)];
    // Ids count from 1 and the column from 0: id 1 reads the first entry. An id of 0 or one beyond
    // the column's length gives nothing.
    return level && id >= 1 && id <= std::ssize((*level).*column) ? &((*level).*column)[static_cast<size_t>(id - 1)]
                                                                  : nullptr;
}

/// With the extra of the first three days and that of the player's grade.
int DailyExperience(int missionId)
{
    // Registration is moved to its logical refresh time, so that the difference counts game days;
    // a player who registered today is on day 0.
    const DateTime registered = Util::GetLogicRefreshTime(DateTime(PlayerProfile::Instance().RegisteTimeData));
    const int day = ToInt((Util::GameDay() - registered).TotalDays());
    const Ints &extras = GameDefines::frist3DaysMissionExp, &favoured = GameDefines::frist3DaysMissionIdList;
    const Maybe<const int> usual = ExperienceOfToday(&DataExp::mission_award_exp, missionId);
    int exp = usual.Or(0);
    // The extra needs a usual amount, a day within the list and a favoured mission. That last test
    // also ensures that favoured is not empty, so the division below cannot be by zero.
    if (usual && day >= 0 && day < std::min<int>(3, std::ssize(extras)) && std::ranges::count(favoured, missionId)) {
        // The day's extra is split evenly in whole numbers: 100 among 3 missions gives 33 each.
        exp += extras[static_cast<size_t>(day)] / static_cast<int>(favoured.size());
    }
    const float right = PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::DailyMissionExp));
    // The grade's share applies to the sum, extra included: 100 with a right of 0.25 becomes 125.
    return right > 0 ? ToInt(static_cast<float>(exp) * (1 + right)) : exp;
}

// The world boss follows its own screen's rule; its unlockLevel is not consulted.
bool IsDailyOpen(const DataMissionNew& row)
{
    return DailyKind(row) == MissionType::JoinWorldBoss ? UI_WorldPvBoss::IsShow()
                                                        : PlayerLevel::Instance().Level >= row.unlockLevel;
}

std::string DailyLockNote(const DataMissionNew& row)
{
    constexpr uint32_t kWorldBossEvent = 14601;
    const auto function = TableUnlockLevel::Instance()[UnLockType::WorldBoss];
    const auto event = TableMainActivity::Instance()[kWorldBossEvent];
    // The longer note needs both table rows and a start day. If one is missing, even the world
    // boss gets the plain note about the level.
    if (DailyKind(row) == MissionType::JoinWorldBoss && function && event && !event->EventStartTime.empty()) {
        return Kit::Words(
            "等级达到[ff0000]{0}级[-]且\n开服第[ff0000]{1}天[-]解锁", function->unlockParam, event->EventStartTime[0]);
    }
    return Kit::Words("等级达到\n[ff0000]{0}级[-]解锁", row.unlockLevel);
}

enum class DailyState { Claimable, Open, Locked, Done }; // in the order of the list

// Finished is tested first, so a completed mission can be claimed even if its level would still
// lock it. The values of DailyState serve as the sort key, so moving an enumerator moves its
// missions.
DailyState StateOfDaily(const MissionInfo& mission)
{
    if (mission.Finished()) {
        return mission.isGetAward ? DailyState::Done : DailyState::Claimable;
    }
    return IsDailyOpen(*mission.MissionData()) ? DailyState::Open : DailyState::Locked;
}

// Compares the plain amounts of the table, without the extras that DailyExperience adds. A mission
// without an amount counts as 0.
bool SortByExp(const MissionInfo& a, const MissionInfo& b)
{
    return ExperienceOfToday(&DataExp::mission_award_exp, a.missionId).Or(0)
        > ExperienceOfToday(&DataExp::mission_award_exp, b.missionId).Or(0);
}

void OnMissionJumpClick(int missionId)
{
    constexpr int kMissionOfTheGuide = 2;
    const auto row = TableMissionNew::Instance()[static_cast<uint32_t>(missionId)];
    // During the guide other missions do not react, so that a tap cannot lead the player out of
    // the lesson.
    if (!row || (Util::IsGuiding() && missionId != kMissionOfTheGuide)) {
        return;
    }
    const MissionType kind = DailyKind(*row);
    if (kind == MissionType::完成战斗) {
        OpenScreen(UIID_NewMode);
    } else if (kind == MissionType::OwnPetWish) { // it waits at home, as the gold does
        MissionManager::Instance().MissionJumpByType(static_cast<int>(MissionType::CollectIdleGold), -1);
    } else {
        // The third parameter is optional; -1 goes out when the list has no more than two.
        MissionManager::Instance().MissionJumpByType(
            static_cast<int>(kind), row->paramList.size() > 2 ? MissionParam::Value(row->paramList, 2) : -1);
    }
}

void ChangeGiftBtnSprite(View icon, int index, bool isOpen)
{
    constexpr int kPictures = 4;
    // The pictures are numbered from 1 and end at 4: index 0 takes number 1, and index 5 still
    // takes number 4.
    icon.Picture(Format("UI_NewStyle_Gift_{0}{1}", std::min(index + 1, kPictures), isOpen ? "_open" : ""));
}

}

void UI_Mission::OnShow()
{
    RefreshOn({ EID_RefreshMissionUI, EID_RefreshLiveness });
    RefreshGradeIcon(Ui(), UIID_MissionAndAchieve);
    Kit::ScrollTo(Ui("Missions"));
}

void UI_Mission::Refresh()
{
    RefreshMissionUI();
    RefreshBoxUI();
}

void UI_Mission::RefreshMissionUI()
{
    std::vector<MissionInfo> missions = MissionManager::Instance().missionList;
    // Sorting and filling dereference MissionData, so missions without a row have to go first.
    std::erase_if(missions, [](const MissionInfo& mission) { return !mission.MissionData(); });
    std::ranges::stable_sort(missions, {}, StateOfDaily);
    // equal_range needs the list grouped by state, so this cannot come before the sort above.
    // Done, Open with 20, Claimable and Open with 50 end up as Claimable, Open 50, Open 20 and
    // Done.
    std::ranges::stable_sort(std::ranges::equal_range(missions, DailyState::Open, {}, StateOfDaily), SortByExp);
    Kit::Fill(Ui("Missions"), missions, [this](View row, const MissionInfo& mission) { FillMission(row, mission); });
}

void UI_Mission::FillMission(View row, const MissionInfo& mission)
{
    const DataMissionNew& data = *mission.MissionData();
    const int id = mission.missionId, target = MissionParam::Count(data.paramList);
    row["MissionName"].Text(Kit::Words(data.missonNameId));
    // The description is a pattern whose placeholder receives the shortened target.
    row["MissionDes"].Text(Format(Util::WordsOf(data.missionDes), Util::PetMoneyConvert(target)));
    Kit::ShowProgress(row["FR_Value"], mission.step, target);
    // Replaces the text after ShowProgress, with the step capped at the target and the numbers
    // shortened.
    row["FR_Value"].Text(Kit::Words(
        "进度：{0}/{1}", Util::PetMoneyConvert(std::min(mission.step, target)), Util::PetMoneyConvert(target)));
    row["LivenessLabel"].Text(Format("+{0}", data.liveness));

    // Adds 0 or 1 to the start, so at most the first award is copied and an empty list stays
    // empty.
    IntLists awards(data.award.begin(), data.award.begin() + !data.award.empty());
    if (const int exp = DailyExperience(id); exp > 0) {
        awards.push_back({ GameDefines::ExpItem, exp });
    }
    Kit::Fill(row["Awards"], awards, [](View cell, const Ints& award) {
        Kit::ShowItem(cell, award.at(0));
        cell["LB_Num"].Text("X" + Util::PetMoneyConvert(award.at(1)));
    });

    const bool locked = StateOfDaily(mission) == DailyState::Locked;
    row["FR_Unlock"].Show(locked).Text(DailyLockNote(data));
    // isGetAward counts only together with Finished, just as in StateOfDaily. A locked mission
    // shows the note in place of the button.
    Kit::ShowClaim(
        row["Claim"].Show(!locked), Kit::ClaimOf(mission.Finished(), mission.Finished() && mission.isGetAward),
        [this, id] { OnMissionAwardClick(id); }, [id] { OnMissionJumpClick(id); });
}

void UI_Mission::RefreshBoxUI()
{
    const MissionManager& missions = MissionManager::Instance();
    const auto chests = TableLiveness::Instance().Values();
    Kit::ShowProgress(Ui("FR_Progress"), missions.GetCurrentLiveness(), TableLiveness::Instance().GetMaxLiveness());
    Ui("FR_Cursor").Number(missions.GetCurrentLiveness());
    // The index chooses position and picture, while questions to the manager go by the id of the
    // row; the two need not match.
    Kit::FillRows(Ui("FR_Gift"), static_cast<int>(chests.size()), [&](View chest, int index) {
        const DataLiveness& row = chests[static_cast<size_t>(index)];
        const auto id = static_cast<int>(row.id);
        const bool ready = missions.IsCanGetLivenessById(id);
        const View icon = chest["SP_GiftIcon"];
        ChangeGiftBtnSprite(icon, index, missions.IsGetedLivenessById(id));
        icon.Get<TweenScale>()->SetEnabled(ready);
        // A tween that is switched off midway would leave the icon at an odd size, so the scale is
        // set back.
        icon.GetNode().SetScale(1);
        chest["LB_Count"].Number(row.liveness);
        // The tap is wired for chests that are not ready too, because OnBoxAwardClick then shows
        // their contents.
        chest.Dot(ready).Click([this, id] { OnBoxAwardClick(id); });
    });
}

void UI_Mission::RefreshAwardDetail(int livenessId)
{
    constexpr int kEventToken = 81120, kEventOfToken = 16;
    const DataLiveness& chest = *TableLiveness::Instance()[static_cast<uint32_t>(livenessId)];
    // A copy, since experience is added and the token may be removed; the table must keep its
    // list.
    IntLists awards = chest.awardList;
    // The chest's experience is the table's plain amount, without the extras that missions
    // receive.
    if (const int exp = ExperienceOfToday(&DataExp::mission_active_exp, livenessId).Or(0); exp > 0) {
        awards.push_back({ GameDefines::ExpItem, exp });
    }
    // The test for an empty entry has to come before its first number is read.
    const auto token
        = std::ranges::find_if(awards, [](const Ints& award) { return !award.empty() && award[0] == kEventToken; });
    if (token != awards.end() && !Calendar::Runs(kEventOfToken)) {
        awards.erase(token); // a second one is no part of the event
    }
    const View detail = Ui("FR_Detail");
    Kit::Pop(detail);
    detail["LB_Target"].Number(chest.liveness);
    Kit::ShowItems(detail["Contents"], awards);
}

void UI_Mission::OnMissionAwardClick(int missionId)
{
    constexpr int kMissionEvent = 3; // as the publisher counts them
    const MissionManager& missions = MissionManager::Instance();
    const Ref<Node> rewards = UIFactory::Instance().RewardPanel;
    // During the guide a claim also waits until the panel of rewards is closed, so a second tap
    // does not send another one.
    if (!missions.IsCanGetMissoinAwardById(missionId) || (Util::IsGuiding() && rewards && rewards->Active())) {
        return;
    }
    Send([&] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_MissionGet");
        // The mission being claimed is not yet in the count, hence the 1 added.
        QoDataAnalyticsManager::Instance().OnEventNew(
            1, Format("{0},{1}", kMissionEvent, missions.GetHaveGetCount() + 1));
        NetManager::RequestUpdateDailyMission(MissionManager::kClaim, missionId, 0, 0);
    });
}

void UI_Mission::OnBoxAwardClick(int livenessId)
{
    // A chest that cannot be claimed, whether still closed or already taken, shows its contents
    // and sends nothing.
    if (!MissionManager::Instance().IsCanGetLivenessById(livenessId)) {
        RefreshAwardDetail(livenessId);
        return;
    }
    Send([livenessId] {
        QoDataAnalyticsManager::Instance().OnEvent("UI_MissionGet");
        NetManager::RequestDailyMissionAward(livenessId, Util::IsGuiding());
    });
}
