/*
 * Runs the pool: the player's choice for each slot, the draw with its running light, and the bar
 * of rewards for the number of wishes. Choices live in _selected, counted from 1, and go out with
 * requests as the text from SelecteItem. A draw goes from Draw through the pushed OnResultCallback
 * to Update, which moves the light until ShowAwards shows the prizes held in _awards. OnShow and
 * EID_UpdateWishExtraAward refresh choices, bar and notices through UpdateExtraProgerssAward.
 */
#include "screens/events/wish/WishPanel.h"

#include "core/events/Events.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "features/HowType.h"
#include "net/requests/FestivalRequests.h"
#include "screens/events/wheel/DrawPrizes.h"
#include "screens/events/wish/UI_Wish.h"
#include "services/AudioManager.h"
#include "services/QoMath.h"
#include "settings/ShopSettings.h"
#include "tables/events/WishTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Boxes.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kSlots = WishManager::WishPoolSize;

IntLists OptionsOfSlot(int slot)
{
    const auto row = TableWish::Instance().GetByIndex(WishManager::GetGroupID(), slot);
    return row ? row->Award : IntLists();
}

/// The animal that the shop sells under the item's name, else the item's own picture.
std::string FrescoOf(int itemId)
{
    constexpr int kAnimals = 2;
    const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(itemId));
    if (!item) {
        return {};
    }
    for (const DataShopItem& row : TableShopItem::Instance().Values()) {
        if (row.type_id == kAnimals && row.item_id == item->itemId && !row.icon.empty()) {
            return row.icon.front();
        }
    }
    return item->icon;
}

std::vector<const DataWishProcess*> WishSteps()
{
    auto steps = TableWishProcess::Instance().List(WishManager::GetGroupID());
    steps.resize(std::min<size_t>(steps.size(), WishManager::WishProcessSize));
    return steps;
}

}

void WishPanel::Initialize()
{
    WishWin& win = Window();
    win.OnOneBtnClickCallback = [this] { Draw(1, GameDefines::OneWishCost); };
    win.OnTenBtnClickCallback = [this] { Draw(10, GameDefines::TenWishTimeCost); };
    win.OnSelectClickCallback = [this](int slot) { OnRequestCallback(slot); };
    win.OnAnimationCloseBtnClickCallback = [this] { OnClickCloseAnimation(); };
    win.OnGetAwardClickCallback
        = [this](int step) { Send([step] { NetManager::RequestReward(WishManager::SlotID(step)); }); };
}

void WishPanel::OnShow()
{
    Listen(EID_SecondTicking, EventCallBack::Of<&WishPanel::Ticking>(this));
    Listen(EID_UpdateWishExtraAward, EventCallBack::Of<&WishPanel::UpdateExtraProgerssAward>(this));
    // Emptied so that no choice from an earlier showing outlives the refill in UpdateData.
    _selected.Clear();
    InitProcessAwardInfo();
    UpdateExtraProgerssAward();
    Ticking();
}

void WishPanel::OnHide()
{
    // No slot is -1, so this puts all lights out.
    UpdateHightLight(-1);
    // A result that comes after hiding no longer calls this panel.
    WishManager::Instance().OnResultCallbackDelegte = {};
}

// --- the choice

void WishPanel::UpdateData()
{
    const std::vector<int>& saved = PlayerEvents::Instance().WishTargetList;
    for (int slot = 0; slot < kSlots; ++slot) {
        const auto options = std::ssize(OptionsOfSlot(slot));
        // A saved entry wins, even a 0. Past the end of the saved list, a slot with a single
        // option takes it by itself, and one with several stays at 0, which is no choice.
        const int index = slot < std::ssize(saved) ? saved[static_cast<size_t>(slot)] : options == 1 ? 1 : 0;
        // Numbers outside 1 to options are not stored, so the slot keeps what it had and, if that
        // was nothing, blocks Draw.
        if (index >= 1 && index <= options) {
            _selected[slot] = index;
        }
        UpdateSelected(slot);
    }
}

void WishPanel::UpdateData(int slot, int index)
{
    _selected[slot] = index;
    UpdateSelected(slot);
}

void WishPanel::UpdateSelected(int slot)
{
    const WishItem item = WishItem::At(OptionsOfSlot(slot), _selected.Get(slot) - 1);
    if (item.id == 0) {
        Window().UpdateEmpty(slot);
    } else {
        Window().UpdateFullIndex(slot, item);
    }
    if (slot == 0) {
        Window().UpdateFresco(FrescoOf(item.id));
    }
}

// With no choice yet the default of 1 becomes place 0, so the chooser marks the first option.
WishOptions WishPanel::GetPoolItem(int slot) const { return { OptionsOfSlot(slot), _selected.Get(slot, 1) - 1 }; }

std::string WishPanel::SelecteItem() const
{
    std::vector<std::string> options;
    for (int slot = 0; slot < kSlots; ++slot) {
        // Slots without a choice are sent as 0, so the places in the text stay in step with the
        // slots.
        options.push_back(ToText(_selected.Get(slot)));
    }
    return Text::Join(options, ",");
}

void WishPanel::SaveOptions() const { NetManager::RequestWishOptions(SelecteItem()); }

// --- the draw

void WishPanel::Draw(int count, int price)
{
    // A slot has an entry once it is chosen, so fewer entries than slots means a gap.
    if (static_cast<int>(_selected.Size()) < kSlots) {
        Kit::Say(Kit::Words("神兵锻造池未满"));
        return;
    }
    if (PlayerBag::Instance().CatCoin() < price) {
        OpenHow(HowType::CatCoin);
        return;
    }
    // A press during the light's run just ends it and starts no new draw.
    if (_panel.Active()) {
        OnClickCloseAnimation();
        return;
    }
    if (Send([&] { NetManager::RequestWish(count, SelecteItem()); })) { // the result is a push
        WishManager::Instance().OnResultCallbackDelegte = Callback<>::Of<&WishPanel::OnResultCallback>(this);
    }
}

void WishPanel::OnResultCallback()
{
    constexpr float kSlotsPerSecond = 30, kLeastSeconds = 1;
    const WishManager& draw = WishManager::Instance();
    _awards = draw.ResultAwards;
    // Without a valid slot to stop at, the prizes are shown at once.
    if (!draw.Result.empty() && draw.Result.front() >= 0 && draw.Result.front() < kSlots) {
        _panel.Start(kSlots, kSlotsPerSecond, kLeastSeconds, BandAidIndex(draw.Result.front()));
    } else {
        ShowAwards();
    }
    UpdateCoin();
    Owner<UI_Wish>().UpdateTabNotice();
}

// Turns a place along the light's path into a slot and back: the first half runs forwards, the
// second backwards. With ten slots, 4 stays 4, 5 becomes 9 and 9 becomes 5. Being its own inverse,
// it serves both for the target and for the light.
int WishPanel::BandAidIndex(int index)
{
    constexpr int kRow = kSlots / 2;
    return index < kRow ? index : kSlots + kRow - 1 - index;
}

void WishPanel::Update(float deltaTime)
{
    constexpr int kSlotsPerTick = 3;
    if (!_panel.Active()) {
        return;
    }
    const int before = _panel.Value();
    _panel.Update(deltaTime);
    if (!_panel.Active()) {
        ShowAwards();
        return;
    }
    UpdateHightLight(BandAidIndex(_panel.Value()));
    // Sounds once per three places: from 2 to 3 the quotient goes from 0 to 1, from 3 to 4 it
    // stays.
    if (_panel.Value() / kSlotsPerTick != before / kSlotsPerTick) {
        AudioManager::Instance().play(AudioFile::Carnival_Ing);
    }
}

void WishPanel::OnClickCloseAnimation()
{
    if (_panel.Active()) {
        _panel.End();
        ShowAwards();
    }
}

void WishPanel::UpdateHightLight(int target)
{
    for (int slot = 0; slot < kSlots; ++slot) {
        Window().UpdateHightLight(slot, slot == target);
    }
}

void WishPanel::ShowAwards()
{
    UpdateHightLight(-1);
    // The exchange empties _awards, so the same prizes are not shown twice.
    ShowDrawPrizes(std::exchange(_awards, {}));
}

// --- labels and the bar

void WishPanel::Ticking()
{
    Window().UpdateTime(WishTimeLeft());
    UpdateCoin();
}

void WishPanel::UpdateCoin()
{
    const auto against = [coins = PlayerBag::Instance().CatCoin()](int price) {
        return Format("{0}/{1}", coins < price ? Util::GetRedSpecailStr(ToText(coins)) : ToText(coins), price);
    };
    Window().UpdateOneCoin(against(GameDefines::OneWishCost));
    Window().UpdateTenTimeCoin(against(GameDefines::TenWishTimeCost));
}

void WishPanel::InitProcessAwardInfo()
{
    const auto steps = WishSteps();
    Window().SpreadSteps(static_cast<int>(steps.size()));
    for (int step = 0; const DataWishProcess* row : steps) {
        // Step 0 belongs to mark 1, as mark 0 is the start of the bar.
        Window().InitProcessContion(step + 1, row->WishNum);
        Window().UpdateProcessAwardItem(step++, WishItem::At(row->Award, 0));
    }
}

void WishPanel::UpdateAwardProcess(int step, WishState state)
{
    Window().UpdateProcessAchieved(step + 1, state != WishState::Open);
    Window().UpdateProcessAward(step, state);
}

void WishPanel::UpdateItemProcess(int num)
{
    const TableWishProcess& table = TableWishProcess::Instance();
    const int group = WishManager::GetGroupID();
    const auto steps = WishSteps();
    const auto count = static_cast<int>(steps.size());
    int from = 0, to = table.GetWishNum(group, 0);
    const int reached = table.SearhID(group, num, from, to);
    Window().UpdateProcess(QoMath::Ratio(reached, count, num, from, to));
    for (int step = 0; step < count; ++step) {
        const bool taken = PlayerEvents::Instance().WishProcessAwardDic.Contains(WishManager::SlotID(step));
        // With reached at 2, steps 0 and 1 pass as reached, and whether they are taken is looked
        // up by SlotID.
        UpdateAwardProcess(step, WishStateOf(step < reached, taken));
    }
    Window().UpdateTotalNum(num);
}

void WishPanel::UpdateExtraProgerssAward()
{
    UpdateData();
    UpdateItemProcess(PlayerEvents::Instance().WishCount);
    Owner<UI_Wish>().UpdateTabNotice();
}
