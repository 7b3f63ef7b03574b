/*
 * Fills the lists of three event tabs from the tables and the player's records. Goals and recruit
 * awards are sorted with the untaken ones first, and each card gets its progress, its gifts and a
 * claim button that sends the request. The recharge tab shows only a countdown. The lists are
 * built anew on each refresh, so a claimed award moves down once the records say that it is taken.
 */
#include "screens/events/signin/RewardListTabs.h"

#include "base/Text.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "net/requests/GiftRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/shops/ChestTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/text/TimeText.h"

namespace {

struct GradeGoal {
    const DataGradeEvent* row;
    bool taken;
};

// False sorts before true, so open goals come first and ids decide within each group: open 5,
// taken 1 and open 3 become 3, 5, 1.
bool sortGradeEvents(const GradeGoal& a, const GradeGoal& b)
{
    return std::pair(a.taken, a.row->id) < std::pair(b.taken, b.row->id);
}

std::string NameOfGrade(int grade)
{
    const auto row = TableChampionConfig::Instance().GetData(grade);
    return row ? Kit::Words(row->grade_name_id) : std::string();
}

bool IsRecruitAwardTaken(const DataTotalChest& row)
{
    // The record is a comma-separated list with one entry per id, starting at 1: "1,0,1" means
    // that 1 and 3 are taken. An id past its end counts as not taken, and the range check must
    // come before the lookup.
    const auto taken = Text::SplitViews(PlayerShops::Instance().TotalChestGetStr, ',');
    return row.id >= 1 && row.id <= taken.size() && taken[row.id - 1] == "1";
}

bool sortDataTotalChest(const DataTotalChest* a, const DataTotalChest* b)
{
    return std::pair(IsRecruitAwardTaken(*a), a->id) < std::pair(IsRecruitAwardTaken(*b), b->id);
}

struct RecruitNeed {
    std::string_view quality, color;
    int has, needs;
};

std::vector<RecruitNeed> NeedsOf(const DataTotalChest& row)
{
    const PlayerShops& me = PlayerShops::Instance();
    std::vector<RecruitNeed> needs { { "R", "sky", me.TotalChestGet_R, row.request_r },
        { "SR", "stone", me.TotalChestGet_SR, row.request_sr },
        { "SSR", "honey", me.TotalChestGet_SSR, row.request_ssr } };
    // Qualities that the row does not ask for are dropped, so a row that wants only SR leaves a
    // single need and one visible block.
    std::erase_if(needs, [](const RecruitNeed& need) { return need.needs < 1; });
    return needs;
}

void ShowGifts(View cells, const IntLists& awards)
{
    Kit::Fill(cells, awards, [](View cell, const Ints& award) {
        // An award is an item id followed by a count. The at calls throw on a shorter entry
        // instead of reading beyond it.
        Kit::ShowItem(cell, award.at(0));
        cell["LB_Num"].Text(Util::PetMoneyConvert(award.at(1)));
    });
}

void ShowRecruitNeeds(const View& card, const std::vector<RecruitNeed>& needs)
{
    constexpr size_t kBlocks = 2;
    for (size_t i = 0; i < kBlocks; ++i) {
        if (const View block = card[Format("ReQuest_{0}", i + 1)].Show(i < needs.size()); block.Shown()) {
            block["SP_Rare"].Text(needs[i].quality).Tint(needs[i].color);
            // Capped so that the bar does not run over: 12 units of 10 needed show as 10 of 10.
            Kit::ShowProgress(block["Progress"], std::min(needs[i].has, needs[i].needs), needs[i].needs);
        }
    }
}

}

void RisingStarTab::RefreshGradeEvents()
{
    // Static, so that the lambda below can use it without capturing it.
    static constexpr int kReachGrade = 20453;
    std::vector<GradeGoal> goals;
    for (const auto& entry : PlayerLevel::Instance().GradeEventList) {
        // Entries without a row in the table are left out, so the code below can rely on each goal
        // having one.
        if (const auto row = TableGradeEvent::Instance().GetData(entry->id)) {
            goals.push_back({ &*row, entry->state == 1 });
        }
    }
    std::ranges::sort(goals, sortGradeEvents);
    Kit::Countdown(Ui("FR_Time"), DateTime(PlayerLevel::Instance().GradeEventEndTime), {}, Util::GetTime03Simple02);
    Kit::Fill(
        Ui("FR_Goals"), goals, [this, grade = PlayerScores::Instance().Group()](View card, const GradeGoal& goal) {
            const int need = goal.row->group_id;
            if (const auto row = TableChampionConfig::Instance().GetData(need)) {
                card["SP_Cup"].Picture(row->grade_cup_icon);
            }
            // The player's grade is capped at the goal: grade 3 for goal 5 passes 3 and 5, and
            // grade 8 passes 5 and 5.
            card["LB_Request"].Text(Kit::Words(kReachGrade, NameOfGrade(need), std::min(grade, need), need));
            ShowGifts(card["Gifts"], goal.row->awardList);
            Kit::ShowClaim(card["Claim"], Kit::ClaimOf(grade >= need, goal.taken),
                [this, id = static_cast<int>(goal.row->id)] { ClickGetGradeAward(id); });
        });
}

void RisingStarTab::ClickGetGradeAward(int id)
{
    Send([id] { NetManager::RequestGetGradeAward(id); });
}

void TotalRecruitTab::RefreshTotalChest()
{
    QoDataAnalyticsManager::Instance().OnEvent("Event_Shoujidashi_Open");
    auto rows = TableTotalChest::Instance().Where([](const DataTotalChest&) { return true; });
    std::ranges::sort(rows, sortDataTotalChest);
    Kit::Fill(Ui("FR_Goals"), rows, [this](View card, const DataTotalChest* row) {
        const std::vector<RecruitNeed> needs = NeedsOf(*row);
        // A row without needs counts as reached, because all_of is true for an empty list.
        const bool reached = std::ranges::all_of(needs, [](const RecruitNeed& need) { return need.has >= need.needs; });
        ShowRecruitNeeds(card, needs);
        // The negated empty() adds 1 or 0 to the start, so the card shows the first award alone,
        // or none if the list is empty.
        ShowGifts(card["Gifts"], { row->awardList.begin(), row->awardList.begin() + !row->awardList.empty() });
        Kit::ShowClaim(card["Claim"], Kit::ClaimOf(reached, IsRecruitAwardTaken(*row)),
            [this, id = static_cast<int>(row->id)] { Send([id] { NetManager::RequestGetTotalChestAwrad(id); }); });
    });
}

void TotalRechargeTab::RefreshTotalRecharge()
{
    static constexpr int kTimeLeft = 20442;
    QoDataAnalyticsManager::Instance().OnEvent("Event_Dongwutedian_Open");
    // The Refresh handed over here reads the event's end time again and sets up a new countdown.
    Kit::Countdown(Ui("FR_Time"), TableEventActive::Instance().GetCurEventEndTime(EEventType::EveryWeekPurchase),
        { this, [this] { Refresh(); } }, [](int left) { return Kit::Words(kTimeLeft, Util::GetTime03Simple02(left)); });
}
