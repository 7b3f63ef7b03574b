/*
 * Shows one store's offers and takes a purchase from the click on a card to the request. What
 * differs between stores comes from the Store record, whose optional functions are tested before
 * use, and from a few checks on ViewID. Refresh reads the offers, narrows them to the chosen
 * category where the store has categories, and fills the grid. A click then passes the lock, the
 * stock and the count dialog before Buy checks the offer once more. The free functions at the top
 * draw cards and chips for other screens too.
 */
#include "screens/shops/stores/StorePage.h"

#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "engine/controls/ScrollView.h"
#include "features/modes/TrialTowerManager.h"
#include "screens/shops/ItemBuyFrame.h"
#include "screens/shops/stores/UI_AllShops.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"

void ShowStoreOffer(View card, const StoreOffer& offer)
{
    Kit::ShowItem(card["FR_Item"], offer.item, offer.count);
    card["LB_Name"].Text(Kit::ItemName(offer.item));
    card["LB_Tip"].Text(offer.limitText);
    // A sold-out offer keeps its button, in grey, while an owned one loses it.
    card["BT_Buy"].Show(!offer.owned).Picture(offer.SoldOut() ? "ui-btn-grey" : "ui-btn");
    Kit::ShowPrice(card["BT_Buy"], offer.price);
    card["IsHave"].Show(offer.owned);
    // For a discount of 8 the values are 8, for eight tenths of the price, and 100 - 10 * 8 = 20,
    // for the percentage taken off. The text given here uses just the first.
    card["FR_Discount"].Show(offer.discount > 0).Text(Kit::Words("{0}折", offer.discount, 100 - 10 * offer.discount));
    card["SP_Rare"].Show(offer.rare);
    card["LB_SoldOut"].Show(offer.risen);
    card["FR_Locked"].Show(!offer.lockMark.empty())["LB_Need"].Text(offer.lockMark);
    card["FR_RedNotice"].Show(offer.dot);
}

void ShowStoreChip(View chip, std::string_view text, bool chosen, Callback<> choose)
{
    chip["FR_Selected"].Show(chosen).Text(text);
    chip["FR_UnSelected"].Show(!chosen).Text(text);
    chip.Click(std::move(choose));
}

void AskStoreCount(const StoreOffer& offer, Callback<int> buy)
{
    const BuyItemInfo info { .itemId = offer.item,
        .itemCount = offer.count,
        .onePrice = static_cast<int>(offer.price.count),
        .coins = Kit::Owned(offer.price.item),
        .residueCount = offer.left.value_or(0),
        .coinsItemId = offer.price.item };
    TipFrame::Get<ItemBuyFrame>().Open(info, std::move(buy));
}

void StorePage::Initialize()
{
    // The node's name must equal the PanelName of a store, as UI_AllShops arranges when it adds
    // the pages. The pointer is kept, so the list behind AllStores must outlive the page.
    _store = &*std::ranges::find(AllStores(), GetNode().Name(), &Store::PanelName);
    Ui("BT_Goto").Click(_store->Goto);
}

void StorePage::OnOpen()
{
    Owner<UI_AllShops>().RefreshButtons();
    // With no category chosen, InitTabContainer picks the first one at the next refresh.
    _category.reset();
    Kit::ScrollTo(Ui("FR_Goods"));
    if (_store->ViewID == AllShopView::AchieveShop) {
        _decorations.Begin();
    }
}

void StorePage::OnShow()
{
    Owner<UI_AllShops>().GetNode().GetBelow<PlayerWealthBarWidget>()->SetShowState(static_cast<int>(_store->wealth));
    const EventCallBack showNews = EventCallBack::Of<&StorePage::RefreshButtonNotice>(this);
    Listen(_store->changed, showNews);
    if (_store->ViewID == AllShopView::GVGShop) {
        Listen(EID_PlayerBaseDataChanged, showNews);
    }
    RefreshOn({ _store->changed, EID_PlayerBaseDataChanged });
    if (_store->ViewID == AllShopView::AchieveShop) {
        Listen(EID_DecorationUpdate, [this](Maybe<EventParam>) { _decorations.Collect(); });
    }
    // Runs last, so that the page is already listening if the store's own step raises an event.
    if (_store->OnShow) {
        _store->OnShow();
    }
}

void StorePage::RefreshButtonNotice()
{
    View(Owner<UI_AllShops>().GetNode())[_store->ButtonName].Dot(_store->Notice());
}

void StorePage::Refresh()
{
    const std::string talk = _store->Talk ? _store->Talk() : "";
    Ui("LB_Content").Show(!talk.empty()).Text(talk);
    Ui("LB_Greeting").Show(talk.empty());
    StoreOffers offers = _store->Offers();
    if (_store->CategoryNotice) {
        // Must see the offers before they are filtered, both to find the categories and to settle
        // _category, which the filter compares with. Filtered first, the other chips would vanish.
        InitTabContainer(offers);
        std::erase_if(offers, [this](const StoreOffer& offer) { return offer.category != _category; });
    }
    RefreshShopItemGrid(std::move(offers));
}

/// Two rows fill the list exactly: an arrow tells of more.
void StorePage::OnFrame()
{
    constexpr float kAtEnd = 0.95f;
    ScrollView& list = *Ui("FR_Goods/Scrollview").Get<ScrollView>();
    const bool isLong = list.ContentBounds().Size().y > list.Window().Size().y;
    Ui("SP_More").Show(isLong && list.DragAmount().y < kAtEnd);
}

void StorePage::RefreshShopItemGrid(StoreOffers offers)
{
    Kit::Fill(Ui("FR_Goods"), std::move(offers), [this](View card, const StoreOffer& offer) {
        ShowStoreOffer(card, offer);
        card.Click([this, offer] { OnShopItemClick(offer); });
    });
}

void StorePage::InitTabContainer(const StoreOffers& offers)
{
    Ints categories;
    for (const StoreOffer& offer : offers) {
        // Categories keep the order in which they first appear: offers of 2, 1, 2 give the chips 2
        // and 1.
        if (std::ranges::count(categories, offer.category) == 0) {
            categories.push_back(offer.category);
        }
    }
    // The player's choice survives a refresh as long as the category still has offers. An empty
    // _category equals no number, so it also ends up here.
    if (std::ranges::count(categories, _category) == 0 && !categories.empty()) {
        _category = categories.front();
    }
    Kit::Fill(Ui("FR_Button"), categories, [this](View chip, int category) {
        chip.Dot(_store->CategoryNotice(category));
        ShowStoreChip(
            chip, Kit::Words("货架{0}", category), category == _category, [this, category] { OnSelectItem(category); });
    });
}

void StorePage::OnSelectItem(int category)
{
    _category = category;
    Refresh();
    Kit::ScrollTo(Ui("FR_Goods"));
}

void StorePage::OnShopItemClick(const StoreOffer& offer)
{
    constexpr int kNo = 606;
    // The lock comes before the stock: a locked offer leads to the place the store names, even
    // when it is sold out.
    if (!offer.lockText.empty()) {
        Kit::Ask(offer.lockText, _store->Goto, Kit::Words("前往"), Kit::Words(kNo));
    } else {
        DisplayShopItemDetail(offer);
    }
}

void StorePage::DisplayShopItemDetail(const StoreOffer& offer)
{
    if (_store->ViewID == AllShopView::TrialShop && !TrialTowerManager::Instance().shopInfoList.Contains(offer.id)) {
        return; // its purchases aren't known yet
    }
    if (offer.SoldOut()) {
        Kit::Say(Kit::Words("剩余数量不足"));
    } else if (_store->ViewID == AllShopView::DailyShop && offer.IsGift()) {
        // A gift skips the count dialog and takes the whole remaining number at once.
        Buy(offer.id, *offer.left);
    } else {
        // Just the id is kept for the answer, since Buy reads the offer again.
        AskStoreCount(offer, { this, [this, id = offer.id](int count) { Buy(id, count); } });
    }
}

/// The offer is looked up anew: a day may have turned while the player chose the count.
void StorePage::Buy(int id, int count)
{
    const StoreOffers offers = _store->Offers();
    const auto offer = std::ranges::find(offers, id, &StoreOffer::id);
    // An offer without a limit compares the count with itself and passes. With 3 left, a count of
    // 5 is refused, as is an offer that is no longer listed.
    if (offer == offers.end() || count > offer->left.value_or(count)) {
        Kit::Say(Kit::Words("剩余数量不足"));
    } else if (CanPayStore({ offer->price.item, offer->price.count * count })) {
        Send([&] { _store->Buy(id, count); });
    }
}
