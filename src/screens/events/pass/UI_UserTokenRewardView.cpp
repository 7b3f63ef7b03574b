/*
 * Shows the pass's levels as a scrolling list of columns, with the next big reward pinned at the
 * right. Refresh redraws from the shared rewards and token, and scrolls when the player's progress
 * has changed. Taking a reward arms a reminder of the paid track, which passes through three
 * steps: ReadyToShow after sending, _remindsAfterwards once the progress moves, and a short
 * countdown in OnFrame after the reward window's OK.
 */
#include "screens/events/pass/PassPages.h"

#include "core/events/Account.h"
#include "engine/controls/ScrollView.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "net/requests/Request.h"
#include "screens/items/tip/UI_BagSelectableItemTip.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

constexpr int kTakeAllFrom = 10; // rewards that wait on one track
constexpr int kLevelsInView = 5;

int CountReached(const std::vector<UserTokenRewardModel>& rewards, int level)
{
    return static_cast<int>(std::ranges::count_if(rewards, [=](const auto& reward) { return reward.Level <= level; }));
}

}

// Gives the pack's options only when the item is of a selectable kind and its options call for a
// choice. Otherwise the result is null, which callers use as a plain no.
Maybe<const DataSelectableGift> UI_UserTokenRewardView::CheckIsSelectableGift(int itemId)
{
    const auto item = TableItem::Instance().GetData(itemId);
    const auto options
        = item && Util::IsSelectableGift(item->itemtype) ? TableSelectableGift::Instance().GetData(itemId) : nullptr;
    return options && Util::IsNeedToSelectGift(item->itemtype, options->Type) ? options : nullptr;
}

void UI_UserTokenRewardView::Initialize()
{
    _levels = Ui("FR_Center");
    for (const char* way : { "BT_ViewAward", "FR_Type_Locked" }) {
        Ui(way).Click([this] { Owner<UI_UserTokenView>().DisplayGifts(); });
    }
    Ui("BT_BuyPass").Click([this] { Owner<UI_UserTokenView>().DisplayPurchaseView(); });
    Ui("BT_ReceiveAll").Click([this] { TakeAll(); });
}

void UI_UserTokenRewardView::OnShow()
{
    PassPage::OnShow();
    // Forgetting the last progress makes the next RefreshGetAwardPos see a change, so the list
    // scrolls to the right place again after each opening.
    _progress.clear();
    Listen(EID_GetUIOkButtonBeClicked, EventCallBack(this, [this] {
        // The exchange lets one armed reminder start one countdown; later OK clicks do nothing.
        if (std::exchange(_remindsAfterwards, false)) {
            _reminder = 0.5f;
        }
    }));
}

void UI_UserTokenRewardView::Refresh()
{
    OnEndTimeChange();
    ShowFlag();
    RefreshRewardList();
}

void UI_UserTokenRewardView::OnEndTimeChange() { Ui("LB_Time").Text(SeasonEnd()); }

void UI_UserTokenRewardView::RefreshRewardList()
{
    const std::vector<UserTokenRewardModel>& rewards = Pass().Rewards;
    Kit::FillLongRows(
        _levels, static_cast<int>(rewards.size()), [this](View column, int index) { ShowLevel(column, index); });
    RefreshGetAwardPos();
    // Without rewards there is no milestone to draw, and ShowLevel would fail on its checked
    // index.
    if (Ui("FR_Right").Show(!rewards.empty()).Shown()) {
        ShowLevel(Ui("FR_Right"), _milestone = NextMilestone());
    }
    const UserToken& token = Token();
    const int reached = CountReached(Pass().Rewards, token.TokenLevel);
    // Assumes one taken entry for each claimed level. With 14 levels reached, 4 taken leave 10 and
    // show the button; 5 taken leave 9 and don't.
    const auto manyWait = [=](const std::vector<int>& taken) { return reached - std::ssize(taken) >= kTakeAllFrom; };
    Ui("BT_ReceiveAll")
        .Show(manyWait(token.GainedTokenNormalReward) || (token.IsPaid() && manyWait(token.GainedTokenUpgradeReward)));
}

void UI_UserTokenRewardView::RefreshGetAwardPos()
{
    const std::vector<UserTokenRewardModel>& rewards = Pass().Rewards;
    // Stops at the first level that can be claimed or isn't reached yet. If there is none, place
    // equals the number of rewards, and the scroll below is capped at the last one.
    const auto next = std::ranges::find_if(
        rewards, [](const auto& reward) { return reward.CanGet || reward.Level > Token().TokenLevel; });
    const int place = static_cast<int>(next - rewards.begin());
    // The level and the place together stand for the progress. When neither has changed, a redraw,
    // such as after choosing from a pack, leaves the player's scroll position alone.
    if (const std::vector progress { Token().TokenLevel, place }; std::exchange(_progress, progress) != progress) {
        Kit::ScrollTo(_levels, std::min(place, static_cast<int>(rewards.size()) - 1));
        RemindOfPaidRewards();
    }
}

void UI_UserTokenRewardView::OnFrame()
{
    // The time is subtracted last, so the countdown pauses while another window is on top. From
    // 0.5 with frames of 0.2 it goes to 0.3, 0.1 and -0.1, and the box opens once, on the third
    // frame.
    if (_reminder > 0 && Util::IsOnTop(UIID_UserToken) && (_reminder -= Clock::Delta()) <= 0) {
        const View box = Owner<UI_UserTokenView>().Advertise("FR_ShowTokenReward");
        UI_UserTokenView::ShowItems(box["FR_Items"], Pass().ItemsOfTrack(true, Token().TokenLevel));
    }
    // Checked each frame because scrolling moves the milestone; the column is redrawn just when
    // the index differs.
    if (const size_t milestone = NextMilestone(); std::exchange(_milestone, milestone) != milestone) {
        ShowLevel(Ui("FR_Right"), milestone);
    }
}

/// The first from the list's right edge on, else the last level.
size_t UI_UserTokenRewardView::NextMilestone() const
{
    const std::vector<UserTokenRewardModel>& rewards = Pass().Rewards;
    const float scrolled = std::clamp(_levels["Scrollview"].Get<ScrollView>()->DragAmount().x, 0.f, 1.f);
    // The number of columns that don't fit in the view, which is 0 for a short list.
    const int hidden = std::max(static_cast<int>(rewards.size()) - kLevelsInView, 0);
    // With 25 rewards 20 are hidden, so half scrolled gives 10 + 5 - 1 = 14, the last column in
    // view. The inner max keeps an empty list at index 0, where an unsigned 0 - 1 would wrap
    // round.
    size_t index
        = std::min<size_t>(ToInt(scrolled * hidden) + kLevelsInView - 1, std::max<size_t>(rewards.size(), 1) - 1);
    while (index + 1 < rewards.size() && !rewards[index].IsBigBool) {
        ++index;
    }
    return index;
}

void UI_UserTokenRewardView::ShowLevel(View column, size_t index)
{
    const UserTokenRewardModel& reward = Pass().Rewards.at(index);
    constexpr int kMilestoneLevel = 450508;
    // A column without BT_Get is treated as the milestone: it gets the other level text and bare
    // counts, and its packs can't be opened for choosing.
    const View take = column.Optional("BT_Get");
    column["LB_Level"].Text(take ? Kit::Words("{0}级", reward.Level) : Kit::Words(kMilestoneLevel, reward.Level));
    take.Show(reward.CanGet).Click([this, index] { Take(index); });
    for (size_t i = 0; i < reward.slots.size(); ++i) {
        const UserTokenRewardModel::Slot& slot = reward.slots[i];
        const View cell = column[Format("FR_Item_{0}", i)].Show(slot.item != 0);
        // The kUp slot belongs to the free track and never shows the lock; the other slots follow
        // the state of the paid track.
        const bool free = i == UserTokenRewardModel::kUp;
        UI_UserTokenView::SetDataItem(cell["Item"], slot.item, slot.count, slot.originalItem);
        if (!take || i + 1 == reward.slots.size()) { // in full
            // Written after SetDataItem, so that this text is the one that stays.
            cell["Item/LB_Num"].Text(Format(take ? "x{0}" : "{0}", slot.count));
        }
        cell["SP_Finish"].Show(reward.Finished(i));
        cell["SP_Light"].Show(free ? reward.UpEnabled : reward.DownEnabled);
        cell["FR_Locked"].Show(!free && reward.DownLocked);
        // Asks about the original pack rather than the item shown in the slot.
        const bool choice = cell["SP_IsSelectable"].Show(CheckIsSelectableGift(slot.originalItem) != nullptr).Shown();
        cell["Item"].Click(take && choice ? Callback<>([this, index, i] { Choose(index, i); }) : Callback<>());
    }
}

void UI_UserTokenRewardView::ShowFlag()
{
    const UserToken& token = Token();
    const bool superior = token.Type == UserToken::Types::Superior;
    for (const char* icon : { "SP_TypeIcon", "SP_Token_Icon" }) {
        Ui(icon).Picture(superior ? "UI_NewStyle_BattleToken_Area_Token03" : "UI_NewStyle_BattleToken_Area_Token02");
    }
    Ui("FR_Type_Locked").Show(!token.IsPaid());
    Ui("LB_Type").Text(Kit::Words(superior ? "典藏通行证" : "进阶通行证"));
    Ui("SP_Light_Deep").Show(token.IsPaid());
    Ui("SP_Light_Deep_Extra").Show(superior);
    Ui("BT_BuyPass").Show(!token.IsPaid());
    Ui("LB_Have").Show(token.IsPaid());
}

void UI_UserTokenRewardView::Choose(size_t index, size_t slot)
{
    const UserTokenRewardModel::Slot& pack = Pass().Rewards.at(index).slots.at(slot);
    // Keeps the indices and looks the slot up again when the answer comes, since a reference into
    // the rewards could be out of date by then.
    const auto chosen = [this, index, slot](const std::string& option) {
        Pass().Rewards.at(index).slots.at(slot).Choose(option);
        RefreshRewardList();
    };
    // Both lookups are dereferenced unchecked. ShowLevel makes that valid by wiring this click
    // just where CheckIsSelectableGift found options.
    TipFrame::Get<UI_BagSelectableItemTip>().Display(pack.originalCount,
        *TableItem::Instance().GetData(pack.originalItem), *CheckIsSelectableGift(pack.originalItem), false,
        { this, chosen });
}

void UI_UserTokenRewardView::Take(size_t index)
{
    const UserTokenRewardModel& reward = Pass().Rewards.at(index);
    // Nothing is sent for a reward that can't be claimed. The flag holds whether Send accepted the
    // request and waits for RemindOfPaidRewards.
    ReadyToShow = reward.CanGet && Send([&] { UserTokenService::TakeReward(reward.Level, reward.GetString()); });
}

void UI_UserTokenRewardView::TakeAll()
{
    // Joins the strings of all rewards, reached or not, with semicolons.
    const std::string choices = Joined(Pass().Rewards, ";", [](const auto& reward) { return reward.GetString(); });
    ReadyToShow = Send([&] { UserTokenService::TakeAllRewards(choices); });
}

/// Once a day, when he has just taken the last free reward and has seen what it was.
void UI_UserTokenRewardView::RemindOfPaidRewards()
{
    constexpr std::string_view LASTSHOWTIME = "UserTokenRewardPanelLastShowTime";
    const std::string today = ToText(Util::GetCurrentDateTime().Date().Ticks());
    // The exchange comes first so the flag is used up even when a later condition ends the method;
    // otherwise an old claim could set off a reminder later.
    if (!std::exchange(ReadyToShow, false) || Token().IsPaid() || !Pass().HasAllGet()
        || Preferences::GetString(LASTSHOWTIME) == today) {
        return;
    }
    // The day is stored when the reminder is armed, not when it appears, so it counts as used even
    // if the OK click never comes.
    Preferences::SetString(LASTSHOWTIME, today);
    _remindsAfterwards = true;
}
