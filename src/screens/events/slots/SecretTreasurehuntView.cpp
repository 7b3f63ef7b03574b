/*
 * Runs a slot event with a common and an advanced pool. Spin sends the request, and the prizes
 * come back through an event to gainRewards, which keeps them and starts the machine. Update then
 * counts the show down, and _endAnimation stops the reels, opens the reward pop-up and redraws. A
 * tap on the mask, closing the panel or a newer result ends the show by that same path. The spin
 * counts come from the player's event records.
 */
#include "screens/events/slots/SecretTreasurehuntView.h"

#include "core/events/Events.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerWallet.h"
#include "engine/object/Clock.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/account/UI_Get.h"
#include "screens/events/UI_EventActivity.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/text/ServerText.h"

namespace {

// Row ids in TableClientConfig. The values are text and are parsed where they are used.
constexpr int kCommonSpinsSetting = 30045, kSpinPricesSetting = 30046, kBigPrizeCycleSetting = 20185;
constexpr int kTenSpins = 10;

std::string SlotSetting(int id)
{
    const auto row = TableClientConfig::Instance().GetData(id);
    return row ? row->value : std::string();
}

Kit::Price SpinPrice(bool ten)
{
    const auto prices = ServerText::Entries(SlotSetting(kSpinPricesSetting), 2);
    // The setting lists the price of one spin first and that of ten second, each as an item and an
    // amount.
    const auto& price = prices.at(ten ? 1 : 0);
    return { price[0], price[1] };
}

int SpinsMade(bool advanced)
{
    for (const auto& record : PlayerEvents::Instance().eventActivityData->TreasurehuntList) {
        // A positive IsNormal marks the advanced pool, contrary to what the name suggests. A pool
        // without a record counts as never spun.
        if (record->TypeId == EEventType::SecretTreasurehunt && (record->IsNormal > 0) == advanced) {
            return record->Count;
        }
    }
    return 0;
}

// The -1 for an unknown item is what PrizesOf uses to drop its row.
int QualityOfPrize(int itemId)
{
    const auto item = TableItem::Instance().GetData(itemId);
    return item ? item->itemColor : -1;
}

void ShowPoolProgress(View progress, int value, int target, const std::string& tip)
{
    Kit::ShowProgress(progress["SP_Bar"], value, target);
    // The label stops at the target, so 105 of 100 reads 100/100, while the bar is given the
    // uncapped value.
    progress["LB_Progress"].Text(Format("{0}/{1}", std::min(value, target), target));
    progress["LB_Tip"].Text(tip);
}

}

SecretTreasurehuntView::SecretTreasurehuntView(Maybe<TableContainer> container, View view, View button)
    : SubView(container, view, button)
    , _common(view["FR_CommonPool"])
    , _advanced(view["FR_AdvancedPool"])
{
}

bool SecretTreasurehuntView::HasRedPoint() { return PlayerWallet::Instance().HoodleCoin > 0; }

void SecretTreasurehuntView::Init()
{
    Ui("BT_Single").Click([this] { Spin(false); });
    Ui("BT_Ten").Click([this] { Spin(true); });
    Ui("BT_GO").Click([] { UI_EventActivity::SelectActivityTab(UI_EventActivity::kTasks); });
    Ui("AnimationMask").Click([this] { _endAnimation(); });
    for (const int type : { kCommon, kAdvanced }) {
        const View frame = MachineOf(type).Frame();
        frame["BT_RewardPool"].Click([this, type] { onClickPreview(type); });
    }
}

void SecretTreasurehuntView::OnPanelOpen()
{
    // Opening is the one time the reels are filled. Later redraws pass false, because filling them
    // again would throw them back to their first places.
    ShowView(true, 0);
    Listen(EID_UpdateGainRewards_Laohuji, EventCallBack::Of<&SecretTreasurehuntView::gainRewards>(this));
    ActivityPages::ReportShown(_button);
}

// Closing in the middle of a show still brings up the prizes; without a show it does nothing.
void SecretTreasurehuntView::OnPanelClose() { _endAnimation(); }

SecretTreasurehuntView::Prizes SecretTreasurehuntView::PrizesOf(int type) const
{
    const auto activity = Config();
    Prizes prizes
        = activity ? TableEvent15_Chest::Instance().getListByType(type, SubViewType(), activity->Group) : Prizes();
    // Keeps the promise the other methods rely on: each row left has an item the table knows and
    // an amount, so ChestId[0] and ChestId[1] can be read. The size test has to come first.
    std::erase_if(
        prizes, [](const auto* row) { return row->ChestId.size() < 2 || QualityOfPrize(row->ChestId[0]) < 0; });
    return prizes;
}

void SecretTreasurehuntView::Spin(bool ten)
{
    constexpr int kTooFewCoins = 3301000;
    // The coins are checked before anything is sent, so a player who is short gets a message and
    // no request goes out.
    if (!Util::EnoughCostByType(EMoneyType::HoodleCoin, SpinPrice(ten).count)) {
        Kit::Say(Kit::Words(kTooFewCoins));
        return;
    }
    if (!Send([=, this] { NetManager::ChestTreasurehunt(SubViewType(), ten); }, [this] { ShowView(false, 0); })) {
        return;
    }
    if (ten) {
        // Moves the common pool's bar ten ahead at once; a single spin waits for the result.
        // Redraws with a count of 0 go back to the recorded number.
        ShowView(false, kTenSpins);
    }
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "godswill_gift_get", { { "get_way", "超值好礼" }, { "get_type", ten ? kTenSpins : 1 } });
}

void SecretTreasurehuntView::ShowView(bool initAllItems, int checkcount)
{
    // The shutter doesn't fall on spins that are still to be shown.
    const bool commonIsOpen = SpinsMade(false) < NumberOr(SlotSetting(kCommonSpinsSetting));
    ShowProgress(SpinsMade(false) + checkcount);
    Ui("FR_CommonPool/FR_Progress").Show(commonIsOpen);
    ShowDrawView(kCommon, commonIsOpen, initAllItems);
    ShowDrawView(kAdvanced, !commonIsOpen, initAllItems);
    Kit::ShowPrice(Ui("BT_Single"), SpinPrice(false));
    Kit::ShowPrice(Ui("BT_Ten"), SpinPrice(true));
}

void SecretTreasurehuntView::ShowProgress(int commonSpins)
{
    constexpr int kUntilAdvanced = 556522, kFirstWins = 556523, kUntilBigPrize = 556524;
    const int limit = NumberOr(SlotSetting(kCommonSpinsSetting));
    // The cycle is a divisor below, so it must not be zero.
    const int cycle = std::max(NumberOr(SlotSetting(kBigPrizeCycleSetting)), 1);
    ShowPoolProgress(Ui("FR_CommonPool/FR_Progress"), commonSpins, limit,
        Kit::Words(kUntilAdvanced, std::max(limit - commonSpins, 0)));

    const View advanced = Ui("FR_AdvancedPool/FR_Progress");
    if (const int spins = SpinsMade(true); spins > 0) {
        // With a cycle of 50, 120 spins show 20/50 and 30 to go. At exactly 100 the bar is empty
        // again and 50 remain.
        ShowPoolProgress(advanced, spins % cycle, cycle, Kit::Words(kUntilBigPrize, cycle - spins % cycle));
    } else {
        // Until the first advanced spin there is no cycle to count, so the bar is empty and the
        // tip is a different one.
        ShowPoolProgress(advanced, 0, 1, Kit::Words(kFirstWins));
    }
}

void SecretTreasurehuntView::ShowDrawView(int type, bool isOpen, bool initAllItems)
{
    constexpr float kShutScale = 0.9f;
    const View frame = MachineOf(type).Frame();
    frame["SP_Close"].Show(!isOpen);
    frame["trigger"].Show(isOpen);
    frame["SP_Mood"].Picture(isOpen ? "face-happy" : "face-asleep");
    frame["SP_Bg"].GetNode().SetScale(Vec2 { 1, 1 } * (isOpen ? 1 : kShutScale));
    if (const View big = frame.Optional("BT_BigAward"); big && Config()) {
        // The prize is looked up in the advanced pool whichever machine is being drawn, so a
        // common frame with this button advertises the advanced prize.
        const auto prize = TableEvent15_Chest::Instance().GetBigAward(SubViewType(), Config()->Group, kAdvanced);
        const int itemId = prize->ChestId.at(0);
        big["SP_Award"].Picture(TableItem::Instance().GetData(itemId)->icon_little);
        big.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(itemId);
    }
    if (initAllItems) {
        initRollElements(type);
    }
}

void SecretTreasurehuntView::initRollElements(int type)
{
    std::vector<SlotMachine::Symbol> symbols;
    for (const DataEvent15_Chest* row : PrizesOf(type)) {
        symbols.push_back({ row->ChestId[0], row->ChestId[1] });
    }
    MachineOf(type).SetSymbols(std::move(symbols));
}

void SecretTreasurehuntView::onClickPreview(int type)
{
    Prizes prizes = PrizesOf(type);
    const DataEvent15_Chest* big = nullptr;
    for (const DataEvent15_Chest* row : prizes) {
        // If several rows qualify, the last one wins.
        big = row->IsBig == 1 || row->IsBig == 3 ? row : big;
    }
    std::ranges::stable_sort(prizes, {}, [big](const DataEvent15_Chest* row) {
        // False sorts before true, so the big prize leads; the negated quality puts the best of
        // the others next, and item ids settle ties. Without a big prize the first key is the same
        // for all rows.
        return std::tuple(row != big, -QualityOfPrize(row->ChestId[0]), row->ChestId[0]);
    });
    ShowPreviewItems(std::move(prizes));
}

void SecretTreasurehuntView::ShowPreviewItems(Prizes prizes)
{
    const View publicity = Ui("FR_Publicity");
    Kit::Pop(publicity);
    Kit::Fill(publicity["Scroll View"], std::move(prizes), [](View item, const DataEvent15_Chest* row) {
        Kit::ShowItem(item["FR_Item_2"], row->ChestId[0], row->ChestId[1]);
        item["FR_Probability/LB_Probability"].Text(Format("{0}%", row->displayProbaility));
    });
}

void SecretTreasurehuntView::gainRewards(Maybe<EventParam> param)
{
    const auto won = param.As<Eventparam_LaohujiReward>();
    if (!won) {
        return;
    }
    // Must come before the new result is stored: it still reads the old one, and its prizes would
    // otherwise be overwritten without being shown.
    _endAnimation();
    if (won->rewards.empty()) {
        // Nothing to animate, but the ten spins counted ahead have to be taken back.
        ShowView(false, 0);
        return;
    }
    gainRewardToShow = *won;
    _playRewardAnimation(won->type);
}

void SecretTreasurehuntView::_playRewardAnimation(int type)
{
    // Needs at least one reward, which gainRewards has checked. The reels show the best of up to
    // ten prizes, the first one on a tie, and the pop-up lists them all.
    const auto best = std::ranges::max(gainRewardToShow.rewards, {},
        [](const PlayerStages::RewardData& each) { return QualityOfPrize(each.item_id); });
    _isShowingAnimation = true;
    _animationTimer = SlotMachine::kShowSeconds;
    Ui("AnimationMask").Show();
    MachineOf(type).Start({ best.item_id, best.num });
}

void SecretTreasurehuntView::Update()
{
    if (!_isShowingAnimation) {
        return;
    }
    _animationTimer -= Clock::Delta();
    if (_animationTimer > 0) {
        MachineOf(gainRewardToShow.type).Run(_animationTimer);
    } else {
        _endAnimation();
    }
}

void SecretTreasurehuntView::_endAnimation()
{
    // Several paths lead here, and clearing the flag first makes any further call return at once,
    // so the prizes pop up once per show.
    if (!std::exchange(_isShowingAnimation, false)) {
        return;
    }
    Ui("AnimationMask").Hide();
    MachineOf(gainRewardToShow.type).Finish();
    if (const auto popUp = UI_Get::Instance()) {
        popUp->ShowReward(gainRewardToShow.rewards, true);
    }
    // If these spins used up the common pool, this is where its shutter falls, after the reels
    // have stopped.
    ShowView(false, 0);
}
