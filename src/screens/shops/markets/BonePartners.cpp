/*
 * Shows the trading partners as a list with the chosen one's offer beside it. The buying and the
 * selling page share this code and differ in _role, which IsOpenToday compares with the market's
 * present role to decide whether prices and trading appear. Both draw from the manager's
 * friendTempList, which SortByPrice reorders in place. A tapped row becomes _selectData and
 * triggers a refresh, and the trade button hands that partner to BoneDealBox.
 */
#include "core/events/Shops.h"
#include "core/player/PlayerProfile.h"
#include "core/player/SocialRecords.h"
#include "screens/shops/markets/BonePages.h"
#include "screens/shops/markets/UI_BoneMarket.h"
#include "settings/ItemSettings.h"
#include "settings/PetSettings.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/TimeText.h"

namespace {

void LookForTradingFriends()
{
    constexpr int kAddFriendPage = 2;
    auto param = MakePtr<FriendEventParam>();
    param->paramArr = { kAddFriendPage, 0 };
    OpenScreen(FriendView, param);
}

// A ratio of 0 or less means that no price is known yet.
std::string BonePriceText(float ratio) { return ratio > 0 ? Util::PetMoneyConvert(BonePriceAt(ratio)) : "???"; }

// Those without a price come after the others, and the free place last.

bool SortByPriceLowToHigh(const BonemarketManager::Partner& a, const BonemarketManager::Partner& b)
{
    // Pairs compare their first members first, and false sorts before true, so an id below 1 goes
    // last whatever its price.
    return std::pair(a->id < 1, a->tempBoneSortParam()) < std::pair(b->id < 1, b->tempBoneSortParam());
}

bool SortByPriceHighToLow(const BonemarketManager::Partner& a, const BonemarketManager::Partner& b)
{
    // Negating turns the order round: 1.4 becomes -1.4 and precedes -1.2, while a ratio of 0
    // follows all positive ones.
    return std::pair(a->id < 1, -a->boneRatio) < std::pair(b->id < 1, -b->boneRatio);
}

}

void BonePartnersPage::Initialize()
{
    constexpr int kNoPriceToday = 530150;
    Ui("BT_Sort").Click([this] { SortByPrice(); });
    Ui("BT_CantSold").Click([] { Kit::Say(Kit::Words(kNoPriceToday)); });
    // _selectData is read at the click, so the box gets whoever is chosen by then.
    Ui("BT_Sold").Click([this] {
        Kit::PageOf<BoneDealBox>(Owner<UI_BoneMarket>().GetNode(), "FR_Deal").RefreshSellBuyDetail(_selectData);
    });
}

void BonePartnersPage::OnOpen()
{
    const BonemarketManager& market = BonemarketManager::Instance();
    // With an empty list the former choice stays; if there was none, Refresh leaves the detail
    // alone.
    if (!market.friendTempList.empty()) {
        _selectData = market.friendTempList.front();
    }
}

void BonePartnersPage::OnShow()
{
    RefreshOn({ EID_BoneInfoUpdate, EID_BoneFriendGuildUpdate, EID_BoneAveragePrice });
    Owner<UI_BoneMarket>().Ticking();
}

void BonePartnersPage::Refresh()
{
    Kit::FillLong(Ui("FR_GetList"), BonemarketManager::Instance().friendTempList,
        [this](View row, const BonemarketManager::Partner& partner) { BoneUpdateCallBack(row, partner); });
    Ui("BT_Sort").Show(IsOpenToday());
    if (_selectData) {
        RefreshBoneDetail();
    }
}

void BonePartnersPage::BoneUpdateCallBack(View row, const BonemarketManager::Partner& partner)
{
    row["FR_More"].Show(partner->id < 1).Click(LookForTradingFriends);
    // Holds its own copy of the partner, since the list may be reordered before the click. The
    // refresh moves the selection mark and redraws the detail together.
    const auto choose = [this, partner] {
        _selectData = partner;
        Refresh();
    };
    row["FR_ListPrefab"].Show(partner->id >= 1).Click(choose);
    // An id below 1 is the free place, which offers only the way to find friends; the rest of the
    // row has nothing to show.
    if (partner->id < 1) {
        return;
    }
    const bool own = partner->id == PlayerProfile::Instance().ID;
    const bool buyingDay = BonemarketManager::Instance().boneType == BonemarketManager::Buyer;
    const bool soldOut = buyingDay && partner->boneSurplusCount < 1;
    row["LB_Name"].Literal(partner->name);
    Kit::ShowHead(row["Head"], own ? Kit::OwnHead() : Kit::Head { partner->id, partner->Icon, partner->headframeID });
    row["Head"].Click(choose);
    row["SP_Me"].Show(own);
    row["SP_Friend"].Show(!own && partner->boneFlag == BonemarketManager::Friend);
    row["SP_Guild"].Show(!own && partner->boneFlag == BonemarketManager::GuildMember);
    row["FR_Soldout"].Show(soldOut);
    // One of three states shows: a price is known, none is known and the time since the partner
    // was last online stands instead, or this page's role is closed today.
    row["LB_State_Online"].Show(IsOpenToday() && partner->boneRatio > 0);
    row["LB_State_OffLine"]
        .Show(IsOpenToday() && partner->boneRatio <= 0)
        .Text(Util::GetTime04_Simple(ToInt(static_cast<double>(Util::GetDeltaTime(partner->LastOnlineTimeData)))));
    row["LB_State_Closed"].Show(!IsOpenToday());
    row["SP_ListBg_Selected"].Show(partner == _selectData);
}

void BonePartnersPage::RefreshBoneDetail()
{
    constexpr int kPrice = 530115, kStock = 530184, kBuy = 530119, kSell = 530120;
    const View detail = Ui("FR_Sold");
    const int average = BonemarketManager::Instance().boneAveragePrice, stock = _selectData->boneSurplusCount;
    // A price alone makes the trade button visible; it also needs a surplus above 0 to be enabled.
    // A partner without a price gets BT_CantSold in its place, which explains itself when tapped.
    const bool trades = IsOpenToday() && _selectData->boneRatio > 0;
    const bool buying = _role == BonemarketManager::Buyer;
    Kit::ShowItem(detail["FR_BonePrefab"], GameDefines::BoneId);
    detail["LB_PartnerName"].Literal(_selectData->name);
    detail["LB_Price"].Show(IsOpenToday()).Text(Kit::Words(kPrice, BonePriceText(_selectData->boneRatio)));
    // Until an average above 0 is known, the fixed bone price stands in for it.
    detail["LB_Advance"].Text(Kit::Words("市场均价 {0}", average > 0 ? average : GameDefines::BonePrice));
    detail["BT_Sold"].Show(trades).Enable(stock > 0).Text(Kit::Words(buying ? kBuy : kSell));
    detail["BT_CantSold"].Show(IsOpenToday() && !trades);
    detail["LB_Null"].Show(!IsOpenToday());
    detail["LB_Tip"].Show(!IsOpenToday());
    detail["FR_NumEnable"].Show(trades && buying && stock > 0).Text(Kit::Words(kStock, stock));
    detail["FR_NumEmpty"].Show(trades && buying && stock < 1);
    constexpr float kBesideStock = -84;
    Node& averageLabel = detail["LB_Advance"].GetNode();
    // Makes room for the stock label on the buying page. The 0 in the other case matters too, as
    // the same label is reused for the next partner.
    averageLabel.SetPosition({ trades && buying ? kBesideStock : 0, averageLabel.Position().y });
}

/// The best price comes first.
void BonePartnersPage::SortByPrice()
{
    auto& partners = BonemarketManager::Instance().friendTempList;
    // Stable, so partners with equal prices keep their order. Cheapest first suits a buyer,
    // dearest first a seller, and the first one then becomes the choice.
    std::ranges::stable_sort(partners, _role == BonemarketManager::Buyer ? SortByPriceLowToHigh : SortByPriceHighToLow);
    _selectData = partners.front();
    Refresh();
    Kit::ScrollTo(Ui("FR_GetList"));
}
