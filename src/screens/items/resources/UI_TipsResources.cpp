/*
 * Sells resources for diamonds in a tip with one tab per resource. A constant table describes the
 * resources, the page keeps a pointer to the chosen entry, and a refresh draws the offers, tabs
 * and badge from that entry together with the player's purchase counts, VIP level and privileges.
 * A click on an offer works out the allowance again and then sends a request, offers a higher VIP
 * level or closes the tip. The page does not change the counts itself; it redraws when the
 * purchase or player event arrives.
 */
#include "screens/items/UI_TipsResources.h"

#include "core/events/Items.h"
#include "core/events/Player.h"
#include "core/events/Ranks.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Grid.h"
#include "features/items/ResourceAllowance.h"
#include "net/requests/ServiceRequests.h"
#include "screens/tips/TipFrame.h"
#include "settings/GameDefines.h"
#include "tables/missions/ResourceTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace {

// The order matters: Allowance adds the privilege of the first key to the free purchases, while
// the badge sums all three.
constexpr int kGoldRights[] = { static_cast<int>(GradeType::BuyFreeMoney), static_cast<int>(GradeType::BuyDoubleMoney),
    static_cast<int>(GradeType::ShopFreeGoods) };
constexpr int kStoneRights[] = { static_cast<int>(GradeType::GoldStone) };

int Privilege(int type) { return ToInt(PlayerLevel::Instance().GetGradeParamByType(type)); }

/// One resource that is sold.
struct ResourcePage {
    int Index = 0; // its row, and its number for the server
    std::string_view SelectButton;
    // Names the counter in PlayerPurchases that belongs to this resource. RechargeCount reads
    // through it without a check, so each entry of the table has to set it.
    int PlayerPurchases::* done = nullptr;
    // The VIP column with the extra purchases; an entry that doesn't name one uses value16.
    int32_t DataVIPNew::* vipExtra = &DataVIPNew::value16;
    std::span<const int> GradeKeys {}; // the privileges on its badge; the first gives free purchases
    bool alwaysListed = false;

    Maybe<const DataResourceGet> GetData() const { return TableResourceGet::Instance()[static_cast<uint32_t>(Index)]; }
    int RechargeCount() const { return std::max(PlayerPurchases::Instance().*done, 0); }
    /// It has a tab.
    bool Valid() const
    {
        // alwaysListed lifts only the level condition. The table row is needed in either case,
        // since the tab takes its item from it.
        return GetData() && (alwaysListed || PlayerLevel::Instance().Level >= GetData()->UnlockLevel);
    }

    // Reads the table row without a check, so callers must have made sure that GetData() finds
    // one.
    ResourceAllowance Allowance() const
    {
        const int level = PlayerVip::Instance().VIPLevelNew;
        // Level 0 has no VIP row to look up, and a null row later adds nothing to the total.
        const auto vip = level >= 1 ? TableVIPNew::Instance().GetVIPData(level) : nullptr;
        const DataResourceGet& row = *GetData();
        const int free = row.Limit + (GradeKeys.empty() ? 0 : Privilege(GradeKeys.front()));
        // With a Limit of 2, a first privilege of 1 and a VIP extra of 10, 3 purchases are free
        // and 13 are possible in total.
        return {
            .done = RechargeCount(), .free = free, .total = free + (vip ? (*vip).*vipExtra : 0), .prices = row.Cost
        };
    }
};

// The page holds a pointer into this table and recognises the selected tab by address, so entries
// must be passed on by reference and not copied.
constexpr ResourcePage kResourcePages[] = {
    { .Index = 1,
        .SelectButton = "FR_ListPrefab",
        .done = &PlayerPurchases::ResourceMoneyRechargeCount,
        .vipExtra = &DataVIPNew::value15,
        .GradeKeys = kGoldRights },
    { .Index = 2,
        .SelectButton = "FR_ListPrefab_Shenduanshi",
        .done = &PlayerPurchases::ShenDuanShiRechargeCount,
        .GradeKeys = kStoneRights },
    { .Index = 3, .SelectButton = "FR_ListPrefab_QiangHuaShi", .done = &PlayerPurchases::QiangHuaShiRechargeCount },
    { .Index = 4,
        .SelectButton = "FR_ListPrefab_TujianJingShi",
        .done = &PlayerPurchases::TujianJingShiRechargeCount,
        .alwaysListed = true },
    { .Index = 5, .SelectButton = "FR_ListPrefab_MofaJieJing", .done = &PlayerPurchases::MofaJieJingRechargeCount },
    { .Index = 6,
        .SelectButton = "FR_ListPrefab_GaoJiShouHunZhu",
        .done = &PlayerPurchases::GaoJiShouHunZhuRechargeCount },
};

struct ResourcesFrame final : TipFrame {
    static constexpr std::string_view kName = "Fr_Resources";
};

class ResourcePurchase final : public Page {
public:
    void Open(const ResourcePage& page)
    {
        // Set before the branch, because Refresh reads the entry through _page.
        _page = &page;
        GetNode().Active() ? Refresh() : Show();
    }

private:
    void Initialize() override
    {
        Ui("BT_Close").Click([this] { Hide(); });
        Ui("SP_BgMask").Click([this] { Hide(); });
        Ui("SP_Te").Click([this] { Ui("FR_RightTips").Show(); });
        Ui("FR_RightTips").Click([this] { Ui("FR_RightTips").Hide(); });
        Registment();
    }

    void Registment()
    {
        for (const ResourcePage& page : kResourcePages) {
            // The captured reference is to an element of the constant table, so it is still valid
            // when the click comes.
            Ui(page.SelectButton).Click([this, &page] { Open(page); });
        }
    }

    void OnShow() override
    {
        RefreshOn({ EID_ResourcePurchaseInfo, EID_PlayerBaseDataChanged });
        Listen(EID_ResourcePurchaseInfo, EventCallBack::Of<&ResourcePurchase::EventCallback>(this));
    }

    /// The currency bar has dots for the free purchases.
    void EventCallback() { EventManager::Instance().SendEvent(EID_GoldStoneFreeUpdate); }

    void Refresh() override
    {
        constexpr int kLeft = 3307002, kSoldOut = 3307003;
        const DataResourceGet& row = *_page->GetData();
        const ResourceAllowance allowance = _page->Allowance();
        // The size of the second offer depends on the diamonds at hand as well as on the
        // allowance; at 1 or less it would add nothing to the single purchase, so it is hidden.
        const int batch = allowance.Affordable(PlayerWallet::Instance().RmbDiamond);
        Ui("LB_Limited").Text(Kit::Words(allowance.Left() > 0 ? kLeft : kSoldOut, allowance.Left(), allowance.total));
        Kit::ShowItem(Ui("FR_Get/Item"), row.ItemID);
        Ui("LB_ItemName").Text(Kit::ItemName(row.ItemID));
        Ui("GetNum").Text(Util::PetMoneyConvert(row.Count));
        FillOffer(Ui("FR_One"), allowance, 1, allowance.FreeLeft());
        FillOffer(Ui("FR_ManyTimes").Show(batch > 1), allowance, batch, allowance.FreeLeft() - batch);
        Ui("FR_ManyTimes/BT_Okay").Text(Kit::Words("购买{0}次", batch));
        Ui("Grid").Get<Grid>()->Reposition();
        RefreshTabs();
        RefreshGradeIcon();
    }

    void FillOffer(View offer, const ResourceAllowance& allowance, int count, int freeOnes)
    {
        // An offer is free only if the whole batch fits: with 3 free purchases left, a batch of 3
        // is free and one of 4 shows a price.
        const bool isFree = count <= allowance.FreeLeft();
        offer["LB_Free"].Show(isFree).Text(Kit::Words("免费 {0} 次", freeOnes));
        Kit::ShowPrice(offer["FR_Cost"].Show(!isFree), { Kit::kDiamonds, allowance.PriceOfNext(count) });
        offer["BT_Okay"].Click([this, count] { Take(count); });
    }

    void RefreshTabs()
    {
        for (const ResourcePage& page : kResourcePages) {
            const View tab = Ui(page.SelectButton).Show(page.Valid());
            // Leaving here keeps the lines below from reading the table row of an entry that may
            // have none.
            if (!tab.Shown()) {
                // A hidden tab is passed over before its table row is read, since the row may be
                // what it lacks.
                continue;
            }
            const int item = page.GetData()->ItemID;
            tab["LB_List"].Text(Kit::ItemName(item));
            tab["SP_Selected"].Show(&page == _page).Text(Kit::ItemName(item));
            tab["SP_Notice"].Show(page.Allowance().FreeLeft() > 0);
        }
        Ui("FR_List/grid").Get<Grid>()->Reposition();
    }

    void RefreshGradeIcon()
    {
        const std::span<const int> keys = _page->GradeKeys;
        // Adds up the privileges of the entry: 2, 10 and 1 show as 13. An entry without keys stays
        // at 0, which hides the badge.
        int sum = 0;
        for (const int type : keys) {
            sum += Privilege(type);
        }
        const Maybe<const std::string> text = TableGradeRight::Instance().GetText(keys);
        Ui("FR_Right").Show(sum > 0);
        // The table's text holds the place for the sum. Without a text the bare form is used, so a
        // sum of 3 reads "+3".
        Ui("LB_Right").Text(Format(text ? Kit::Words(Util::WordsOf(*text)) : "+{0}", sum));
    }

    void Take(int count)
    {
        // Worked out anew at the click, as purchases may have been made since the offer was drawn.
        const ResourceAllowance allowance = _page->Allowance();
        // The limit is tested before the price, so a player who has used up his purchases gets the
        // VIP offer and not the check for diamonds. A price of 0 skips that check.
        if (count > allowance.Left()) {
            OfferVip();
        } else if (const int price = allowance.PriceOfNext(count); price > 0 && !Util::RMBDiamondEnough(price)) {
            Hide();
        } else {
            // The number and the count are captured by value, so the request keeps them even if
            // another tab is selected afterwards.
            Send([=, id = _page->Index] { NetManager::RechargeResource(id, count); });
        }
    }

    void OfferVip()
    {
        constexpr int kQuestion = 530332, kNo = 530333, kYes = 530334;
        const int level = PlayerVip::Instance().VIPLevelNew;
        const auto go = [this] {
            Hide();
            OpenScreen(UIID_VipNew);
        };
        // At the highest level there is nothing to offer and the tip just closes. Below it the
        // question names the next level, so a player of level 3 is asked about 4; under
        // APPLE_AUDIT no question appears.
        if (level >= TableVIPNew::Instance().MaxLevel()) {
            Hide();
        } else if (!GameDefines::APPLE_AUDIT) {
            Kit::Ask(Kit::Words(kQuestion, level + 1), { this, go }, Kit::Words(kYes), Kit::Words(kNo));
        }
    }

    // Starts on the first entry and is only ever set from a reference, so it is not null.
    const ResourcePage* _page = kResourcePages;
};

}

void UI_TipsResources::Show(int page)
{
    const auto found = std::ranges::find(kResourcePages, page, &ResourcePage::Index);
    // An unknown number or an entry without a table row opens nothing, because Refresh reads that
    // row unchecked.
    if (found != std::end(kResourcePages) && found->GetData()) {
        TipFrame::Get<ResourcesFrame>().GetNode().GetOrAdd<ResourcePurchase>().Open(*found);
    }
}
