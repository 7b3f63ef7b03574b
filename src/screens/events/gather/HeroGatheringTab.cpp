/*
 * Draws the hero gathering event: a row for each chain, a box for the overall count, a big reward
 * and the time left. RefreshRandBoxGift redraws them all from the goals that HeroGathering
 * reports. Claims send a request, by kind for the chains and the box, and leave the page as it is
 * until the next redraw.
 */
#include "screens/events/gather/HeroGatheringTab.h"

#include "net/requests/ServiceRequests.h"
#include "screens/events/UI_Event.h"
#include "tables/events/Calendar.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

namespace {

void GoGathering()
{
    constexpr int kChestsTab = 3;
    const auto param = MakePtr<OpenUIShopNewParam>();
    param->tag = kChestsTab;
    OpenScreen(UIID_ShopNew, param);
}

void ShowGatheringClaim(View buttons, const HeroGathering::Goal& goal, Callback<> claim)
{
    const bool reached = goal.count >= goal.target;
    // An ended goal counts as taken only if its target was reached, so one that ended at 3 of 5 is
    // not shown as claimed.
    Kit::ShowClaim(buttons, Kit::ClaimOf(reached, reached && goal.ended), std::move(claim), [] { GoGathering(); });
}

}

void HeroGatheringTab::RefreshRandBoxGift()
{
    for (const HeroGathering::Kind chain : HeroGathering::kChains) {
        ShowChain(chain);
    }
    ShowBox();
    ShowBigReward();
    UpdateRandBoxGiftTime();
}

void HeroGatheringTab::ShowChain(HeroGathering::Kind chain)
{
    constexpr int kFirstTitle = 3050010;
    // Indexed by the chain's own value, which is also added to the first title's id: chain 2 uses
    // the third row and text 3050012. The kinds in kChains must therefore stay within 0 to 3, in
    // this order.
    constexpr std::string_view kRows[]
        = { "FR_AnimalCount", "FR_HeroAnimalCount", "FR_BranchCount", "FR_HeroBranchCount" };
    const auto task = HeroGathering::TaskOf(chain);
    const View row = Ui(kRows[chain]).Show(task != nullptr);
    if (!task) {
        return;
    }
    const HeroGathering::Goal goal = HeroGathering::GoalOf(chain);
    row["LB_Title"].Text(Kit::Words(kFirstTitle + chain, goal.count, goal.target));
    Kit::Fill(row["Grid"], task->RewardIDs, [](View cell, const Ints& reward) {
        Kit::ShowItem(cell, reward.at(0));
        cell["LB_Num"].Number(reward.at(1));
    });
    ShowGatheringClaim(row["FR_Buttons"], goal, [this, chain] { RequestSmallReward(chain); });
}

void HeroGatheringTab::ShowBox()
{
    const HeroGathering::Goal goal = HeroGathering::GoalOf(HeroGathering::kAllCount);
    const View box = Ui("FR_Bg/FR_AllCount");
    box["FR_Box"].Show(goal.Waits());
    // A box that does not wait has two looks: opened once the goal has ended, and a closed gold
    // chest while it is still being counted.
    box["SP_BoxOpen"].Show(!goal.Waits()).Picture(goal.ended ? "gather-box-open" : "icon-chest-gold");
    box["LB_Count"].Text(Format("{0}/{1}", goal.count, goal.target));
    box.Click([this] {
        // Checked again at the tap, as the goal may have changed since the drawing; a box that
        // does not wait ignores the tap.
        if (HeroGathering::GoalOf(HeroGathering::kAllCount).Waits()) {
            RequestSmallReward(HeroGathering::kAllCount);
        }
    });
}

void HeroGatheringTab::ShowBigReward()
{
    const HeroGathering::BigReward big = HeroGathering::NextBigReward();
    Kit::ShowProgress(Ui("FR_Progress"), big.goal.count, big.goal.target);
    Ui("FR_Progress/LB_Value").Text(Format("{0}/{1}", big.goal.count, big.goal.target));
    Kit::ShowItem(Ui("BT_Gift"), big.itemId);
    Ui("BT_Gift/LB_Num").Text(Format("x{0}", big.itemCount));
    ShowGatheringClaim(Ui("FR_BigButtons"), big.goal, [this] { RequestBigReward(); });
}

void HeroGatheringTab::UpdateRandBoxGiftTime()
{
    constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    if (!Calendar::Runs(EEventType::YingXiongJiJie)) {
        return;
    }
    const int left = Calendar::SecondsLeft(EEventType::YingXiongJiJie);
    // The form picks its parts by index, so seconds go unused from a day upwards: 93784 seconds
    // give 1 day, 02 hours and 03 minutes, while 7384 give 2 hours, 03 minutes and 04 seconds.
    const std::string_view form = left >= kDay ? "{0}天{1:00}小时{2:00}分" : "{1}小时{2:00}分{3:00}秒";
    Ui("LB_Time").Text(Kit::Words(form, left / kDay, left % kDay / kHour, left % kHour / kMinute, left % kMinute));
}

void HeroGatheringTab::RequestSmallReward(HeroGathering::Kind kind)
{
    Send([kind] { NetManager::TakeRandBoxGiftSmall(kind); });
}

void HeroGatheringTab::RequestBigReward()
{
    Send([] { NetManager::TakeRandBoxGiftBig(); });
}
