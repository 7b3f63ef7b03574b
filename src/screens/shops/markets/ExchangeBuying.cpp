/*
 * Lets the player browse market listings by kind, item or name, and buy from one of them. _kind,
 * _selectItemId and _search say what is listed; Choose and Search set all three together, so that
 * a name search and a chosen item exclude each other, and Refresh draws what Chosen returns. A
 * tapped card is looked up again by its uid and handed to ExchangeBuyBox, which compares it with
 * the market once more before sending the request. A uid of 0 marks the tutorial's listing, which
 * skips these lookups.
 */
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerProfile.h"
#include "engine/controls/InputField.h"
#include "features/social/FriendVisitManager.h"
#include "net/requests/CollectionRequests.h"
#include "screens/items/tip/CountField.h"
#include "screens/shops/markets/ExchangePages.h"
#include "screens/shops/markets/UI_ExchangeShop.h"
#include "settings/GameDefines.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/text/TextTools.h"

namespace {

constexpr PetFeedKind kMarketKinds[] = { PetFeedKind::All, PetFeedKind::Toy, PetFeedKind::Clean, PetFeedKind::Medical };

/// The one listing that the tutorial has the player buy. It alone has no uid.
SwopItemInfo TutorialListing()
{
    constexpr int kMedicine = 2291433, kPrice = 4500;
    return { .itemId = kMedicine, .count = 1, .onePrice = kPrice * GameDefines::MONEY_RATE };
}

}

void ExchangeBuyPage::Initialize()
{
    for (const PetFeedKind kind : kMarketKinds) {
        Ui(Format("BT_Kind_{0}", static_cast<int>(kind))).Click([this, kind] { ChooseKind(kind); });
    }
    InputField& field = *Ui("LB_Search").Get<InputField>();
    // While typing, a name without matches is passed over silently; the search button says why
    // nothing was found.
    field.onChange.Set([this](const std::string& name) { Search(name, false); });
    Ui("BT_Search").Click([this, &field] {
        Search(field.Text(), true);
        // Search ignores an empty name that was not submitted, so clearing the field leaves the
        // results in place.
        field.SetText("");
    });
}

void ExchangeBuyPage::Begin(int wishItemId, bool isVisitFriend)
{
    // Has to be set before Choose, whose refresh already scrolls to the wished item and uses the
    // wish up.
    _openShowItemId = wishItemId;
    _isVisitFriend = isVisitFriend;
    _folded = false;
    Ui("LB_Search").Get<InputField>()->SetText("");
    Choose(PetFeedKind::All, -1);
}

void ExchangeBuyPage::OnShow()
{
    RefreshOn({ EID_PlayerBaseDataChanged }); // prices are red until he can pay
    Listen(EID_SwopItemDealWith, EventCallBack::Of<&ExchangeBuyPage::OnMarketChanged>(this));
}

/// The kind's own listings take the place of what was searched for.
void ExchangeBuyPage::OnMarketChanged()
{
    _search.clear();
    Refresh();
}

/// A second tap folds the kind's items away, or brings them back.
void ExchangeBuyPage::ChooseKind(PetFeedKind kind)
{
    // Worked out before Choose overwrites the kind and the item. Another kind always starts
    // unfolded. On the same kind, a tap with an item chosen folds, and without one it toggles: the
    // first tap opens the toys, the second folds them, the third brings them back.
    _folded = kind == _kind && (_selectItemId > 0 || !_folded);
    Choose(kind, -1);
}

void ExchangeBuyPage::Choose(PetFeedKind kind, int itemNumber)
{
    _kind = kind;
    // -1 stands for no item, so the whole kind is listed.
    _selectItemId = itemNumber;
    _search.clear();
    Kit::ScrollTo(Ui("FR_Goods"));
    Refresh();
}

void ExchangeBuyPage::Search(const std::string& name, bool submitted)
{
    if (name.empty() || BourseManager::Instance().GetSwopListByName(name).empty()) {
        if (submitted) {
            Kit::Say(name.empty() ? Kit::Words("请输入商品名称") : Kit::Words("暂时没有该类型的商品"));
        }
        // What is listed now stays, so a half-typed name does not empty the page.
        return;
    }
    _kind = PetFeedKind::All;
    _selectItemId = -1;
    _search = name;
    Refresh();
    Kit::ScrollTo(Ui("FR_Goods"));
}

// The order of the tests is the order of precedence: a search beats the kind, the tutorial's
// listing replaces the medical kind while guiding, and a chosen item narrows its kind.
BourseManager::Listings ExchangeBuyPage::Chosen() const
{
    const BourseManager& market = BourseManager::Instance();
    if (!_search.empty()) {
        return market.GetSwopListByName(_search);
    }
    if (_kind == PetFeedKind::Medical && Util::IsGuiding()) {
        return { TutorialListing() };
    }
    return _selectItemId > 0 ? market.OnSale(BourseManager::GetItemTypeByEnum(_kind), _selectItemId)
                             : market.GetKindListByKind(_kind);
}

void ExchangeBuyPage::Refresh()
{
    for (const PetFeedKind kind : kMarketKinds) {
        Ui(Format("BT_Kind_{0}/FR_Selected", static_cast<int>(kind))).Show(kind == _kind);
    }
    ShowItemButtons();
    const BourseManager::Listings listings = Chosen();
    Kit::FillLong(
        Ui("FR_Goods"), listings, [this](View card, const SwopItemInfo& listing) { UpdateItemDetail(card, listing); });
    if (_openShowItemId > 0 && !listings.empty()) {
        // The exchange uses the wish up, so later refreshes do not scroll again. It is reached
        // only when there are listings; until then the wish is kept. If the item is not among
        // them, the list goes to its top.
        const auto wished = std::ranges::find(listings, std::exchange(_openShowItemId, 0), &SwopItemInfo::itemId);
        Kit::ScrollTo(Ui("FR_Goods"), wished == listings.end() ? 0 : static_cast<int>(wished - listings.begin()));
    }
}

void ExchangeBuyPage::UpdateItemDetail(View card, const SwopItemInfo& listing)
{
    ExchangeViews::ShowListing(card, listing);
    if (Kit::Owned(Kit::kGold) < listing.onePrice) {
        card["LB_Price"].Text(Util::GetRedStr(Util::PetMoneyConvert(listing.onePrice)));
    }
    // Marked only while no item is chosen, since afterwards the item's button carries the mark.
    card["LB_Need"].Show(_selectItemId < 1 && IsWished(listing.itemId));
    card.Click([this, listing] { OnItemdDetailClick(listing); });
}

void ExchangeBuyPage::ShowItemButtons()
{
    std::vector<const DataItem*> items;
    // With all kinds shown, or the kind folded, the list stays empty and so no item buttons are
    // filled in.
    if (_kind != PetFeedKind::All && !_folded) {
        items = TableItem::Instance().GetItemListByType(BourseManager::GetItemTypeByEnum(_kind));
    }
    Kit::Fill(Ui("FR_Items"), items, [this](View button, const DataItem* item) {
        button["SP_Icon"].Picture(item->icon);
        button["LB_TypeName"].Text(Kit::Words(item->itemName_id));
        button["FR_Selected"].Show(item->itemId == _selectItemId);
        button["LB_Need"].Show(IsWished(static_cast<int>(item->id)));
        button.Click([this, item] { Choose(_kind, item->itemId); });
    });
}

/// A pet wishes for it, and the player has none.
bool ExchangeBuyPage::IsWished(int itemId) const
{
    const auto& visited = FriendVisitManager::friendInteractionInfo;
    // On a visit the friend's pets count, provided his data is there; otherwise the player's own.
    const auto& wishes = _isVisitFriend && visited ? visited->passivityList : PlayerHome::Instance().petPassivityList;
    return Kit::Owned(itemId) < 1
        && std::ranges::any_of(
            wishes,
            [=](const auto& wish) {
                const auto need = wish->PassivityData();
                return need && need->needItemId == itemId;
            });
}

void ExchangeBuyPage::OnItemdDetailClick(const SwopItemInfo& shown)
{
    // The card may be older than the market's data, so the present record is fetched; it is
    // missing once the listing is gone.
    const auto listing = shown.uid == 0 ? shown : BourseManager::Instance().GetSwopInfo(shown.uid);
    if (!listing) {
        Kit::Say(Kit::Words("未选中物品"));
    } else if (listing->userId == PlayerProfile::Instance().ID) {
        Kit::Say(Kit::Words("这是您自己的商品哦"));
    } else {
        Kit::PageOf<ExchangeBuyBox>(Owner<UI_ExchangeShop>().GetNode(), "FR_Details").Open(*listing);
    }
}

void ExchangeBuyBox::Open(const SwopItemInfo& listing)
{
    // Set before the count field begins, because its callback takes the price from here.
    _selectInfo = listing;
    ExchangeViews::ShowGoods(Ui("FR_Left"), listing.itemId);
    Ui("FR_UnitPrice/LB_Num").Text(Util::PetMoneyConvert(listing.onePrice));
    CountField::On(Ui("FR_Num")).Begin(1, listing.count, [this](int count) {
        Ui("FR_Total/LB_Num").Text(Util::PetMoneyConvert(int64_t(count) * _selectInfo.onePrice));
    });
    Ui("BT_Cancel").Click([this] { Hide(); });
    Ui("BT_Buy").Click([this] { Buy(); });
    Kit::Pop(Ui());
}

void ExchangeBuyBox::Buy()
{
    const int count = CountField::On(Ui("FR_Num")).Count();
    const bool guided = _selectInfo.uid == 0;
    if (!guided) {
        const auto now = BourseManager::Instance().GetSwopInfo(_selectInfo.uid);
        // Too few left or another price reopens the box with the present data, so that the player
        // confirms again: wanting 5 when 3 remain starts over with at most 3. A listing that has
        // vanished passes this test and is turned down below as expired.
        if (now && (now->count < count || now->onePrice != _selectInfo.onePrice)) {
            Open(*now); // it has changed meanwhile
            return;
        }
        if (!Util::MoneyEnough(int64_t(count) * _selectInfo.onePrice)) {
            return;
        }
        if (!now || !now->IsOnSale()) {
            Kit::Say(Kit::Words("商品已经过期，无法购买"));
            return;
        }
    }
    // The last argument tells a tutorial purchase, sent with uid 0, from an ordinary one.
    NetManager::RequestBuySwopItem(_selectInfo.uid, _selectInfo.itemId, count, guided ? 1 : 0);
    Hide();
}
