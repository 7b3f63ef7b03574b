/*
 * Links the gift tables and the player's saved choices to the window that draws the packs. A tap
 * on a slot stores the pack in _selectIndex and asks for the chooser, which reads its options
 * through GetMaxSize and GetPoolItem and returns the choice through UpdateData. Choices are kept
 * in _selected, where the server's own are copied over them on each update. Buying sends the
 * choices of all slots as one text.
 */
#include "screens/events/wish/GiftPanel.h"

#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/player/PlayerEvents.h"
#include "net/requests/FestivalRequests.h"
#include "net/requests/GiftRequests.h"
#include "screens/events/wish/UI_Wish.h"
#include "tables/events/EEventType.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Boxes.h"

namespace {

int PackCount() { return TableSuperGift::Instance().GetCount(WishManager::GetGroupID()); }

Maybe<const DataSuperGift> PackAt(int gift)
{
    return TableSuperGift::Instance().GetByIndex(WishManager::GetGroupID(), gift);
}

/// Empty for a slot that the pack doesn't have.
IntLists OptionsOfPack(int gift, int slot)
{
    const auto pack = PackAt(gift);
    const auto options = pack ? TableSuperGift::Get(*pack, slot) : nullptr;
    // A first option with item id 0 also marks the slot as absent.
    return options && WishItem::At(*options, 0).id != 0 ? *options : IntLists();
}

GiftWin::Offer OfferOfPack(int gift)
{
    constexpr int kDaily = 1;
    const auto pack = PackAt(gift);
    if (!pack) {
        // A missing pack counts as sold out, so it can't be chosen from.
        return { .soldOut = true };
    }
    const int bought = PlayerEvents::Instance().SuperGiftDic.Get(WishManager::SlotID(gift));
    // Without a second number the limit is 0, which means unlimited: the pack is then never sold
    // out. With a limit of 2, the second purchase sells it out.
    const int limit = pack->LimitNum.size() > 1 ? pack->LimitNum[1] : 0;
    return { .bought = bought,
        .limit = limit,
        .price = pack->Price,
        .soldOut = limit > 0 && bought >= limit,
        .daily = !pack->LimitNum.empty() && pack->LimitNum[0] == kDaily };
}

}

void GiftPanel::Initialize()
{
    GiftWin& win = Window();
    win.OnBuyClickCallback = [this](int gift) { OnBuyRequest(gift); };
    win.OnRequestCallback = [this](int gift, int slot) { OnSelectRequest(gift, slot); };
    win.OnFreeBoxClickCallback = [this] { Send([] { NetManager::RequestGetFreeBox(EEventType::WishTask); }); };
}

void GiftPanel::OnShow()
{
    Listen(EID_SecondTicking, EventCallBack::Of<&GiftPanel::Ticking>(this));
    Listen(EID_WishSuperGift, EventCallBack::Of<&GiftPanel::UpdateWishGiftInfo>(this));
    Listen(EID_FreeBoxDicRefreshed, EventCallBack::Of<&GiftPanel::UpdateFreeBox>(this));
    // Called once by hand, so that the time and the free box are right before the first tick.
    Ticking();
    InitGiftItemInfo();
}

/// What leaves no choice is told to the server unasked.
void GiftPanel::InitGiftItemInfo()
{
    for (int gift = 0; gift < PackCount(); ++gift) {
        // Starts at 1 because slot 0 is the fixed reward and needs no choice.
        for (int slot = 1; slot < SlotSize; ++slot) {
            if (!PlayerEvents::Instance().WishGiftSelectDict.Contains(gift) && OptionsOfPack(gift, slot).size() == 1) {
                NetManager::SaveSelectGift(gift, slot, 0);
            }
        }
    }
    // Forgets choices made earlier but not saved; those in WishGiftSelectDict are read back by the
    // next call.
    _selected.Clear();
    UpdateWishGiftInfo();
}

void GiftPanel::UpdateWishGiftInfo()
{
    for (const auto& [gift, choices] : PlayerEvents::Instance().WishGiftSelectDict) {
        for (const auto& [slot, index] : choices) {
            _selected[gift][slot] = index;
        }
    }
    Window().BeginUpdate(PackCount());
    for (int gift = 0; gift < PackCount(); ++gift) {
        Window().UpdateData(gift, OfferOfPack(gift));
        for (int slot = 0; slot < SlotSize; ++slot) {
            UpdateSelected(gift, slot);
        }
    }
}

void GiftPanel::UpdateSelected(int gift, int slot)
{
    const IntLists options = OptionsOfPack(gift, slot);
    Window().SetActive(gift, slot, !options.empty());
    Window().UpdateData(gift, slot, WishItem::At(options, ChoiceOf(gift, slot)));
}

void GiftPanel::UpdateFreeBox()
{
    UpdateAwardState();
    Owner<UI_Wish>().UpdateTabNotice();
}

void GiftPanel::Ticking()
{
    Window().UpdateTime(WishTimeLeft());
    UpdateFreeBox();
}

// --- choosing and buying

int GiftPanel::ChoiceOf(int gift, int slot) const
{
    const auto options = std::ssize(OptionsOfPack(gift, slot));
    // A slot that the pack lacks also gives 0, so it doesn't hold up the purchase.
    if (slot == 0 || options == 0) {
        return 0;
    }
    const int index = _selected.Get(gift).Get(slot, -1);
    // A stored place beyond the list counts as not chosen: 3 with three options gives -1.
    return index < options ? index : -1;
}

void GiftPanel::OnSelectRequest(int gift, int slot)
{
    if (slot > 0 && !OfferOfPack(gift).soldOut) {
        // Set before the callback, because the chooser's questions are answered for this pack.
        _selectIndex = gift;
        OnRequestCallback(slot);
    }
}

int GiftPanel::GetMaxSize() const
{
    int slots = 0;
    // Stops at the first empty slot: with options in slots 0, 1 and 3 the result is 2.
    while (slots < SlotSize && !OptionsOfPack(_selectIndex, slots).empty()) {
        ++slots;
    }
    return slots;
}

WishOptions GiftPanel::GetPoolItem(int slot) const
{
    // The chooser starts at the first option when nothing has been chosen.
    return { OptionsOfPack(_selectIndex, slot), std::max(ChoiceOf(_selectIndex, slot), 0) };
}

int GiftPanel::UpdateData(int slot, int index)
{
    _selected[_selectIndex][slot] = index;
    UpdateSelected(_selectIndex, slot);
    return _selectIndex;
}

std::string GiftPanel::SelecteItem(int gift) const
{
    std::vector<std::string> choices;
    for (int slot = 0; slot < SlotSize; ++slot) {
        const int index = ChoiceOf(gift, slot);
        if (index < 0) {
            // One open slot is enough to refuse the whole text. Otherwise it has four places, such
            // as "0,2,0,0" for a pack with only slots 0 and 1.
            return {};
        }
        choices.push_back(ToText(index));
    }
    return Text::Join(choices, ",");
}

void GiftPanel::OnBuyRequest(int gift)
{
    const std::string choices = SelecteItem(gift);
    if (choices.empty()) {
        Kit::Say(Kit::Words("请选择奖励"));
        return;
    }
    Send([&] { NetManager::RequestSuperGiftBuy(WishManager::SlotID(gift), choices); });
}
