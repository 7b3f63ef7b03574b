#include "screens/items/UI_TipsResources.h"

#include "core/player/PlayerData.h"
#include "features/GradeType.h"
#include "features/items/ResourceAllowance.h"
#include "net/NetManager.h"
#include "screens/OpenScreen.h"
#include "screens/tips/TipFrame.h"
#include "settings/GameDefines.h"
#include "tables/missions/ResourceTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kGoldRights[] = { static_cast<int>(GradeType::BuyFreeMoney), static_cast<int>(GradeType::BuyDoubleMoney),
    static_cast<int>(GradeType::ShopFreeGoods) };
constexpr int kStoneRights[] = { static_cast<int>(GradeType::GoldStone) };

/// What the pages differ in; their ids count from 1.
struct ResourcePage {
    int PlayerData::*done;
    int32_t DataVIPNew::*vipExtra = &DataVIPNew::value16;
    std::span<const int> gradeKeys {}; // the privileges on its badge; the first gives free purchases
    bool alwaysListed = false;
};
constexpr ResourcePage kResourcePages[] = {
    { .done = &PlayerData::ResourceMoneyRechargeCount, .vipExtra = &DataVIPNew::value15, .gradeKeys = kGoldRights },
    { .done = &PlayerData::ShenDuanShiRechargeCount, .gradeKeys = kStoneRights },
    { .done = &PlayerData::QiangHuaShiRechargeCount },
    { .done = &PlayerData::TujianJingShiRechargeCount, .alwaysListed = true },
    { .done = &PlayerData::MofaJieJingRechargeCount },
    { .done = &PlayerData::GaoJiShouHunZhuRechargeCount },
};
constexpr int kResourcePageCount = std::size(kResourcePages);

Maybe<const DataResourceGet> ResourceRow(int id) { return TableResourceGet::Instance()[static_cast<uint32_t>(id)]; }

int Privilege(int type) { return static_cast<int>(PlayerData::Instance().GetGradeParamByType(type)); }

ResourceAllowance AllowanceOf(int id)
{
    const PlayerData& player = PlayerData::Instance();
    const ResourcePage& page = kResourcePages[id - 1];
    const DataResourceGet& row = *ResourceRow(id);
    const auto vip = player.VIPLevelNew >= 1 ? TableVIPNew::Instance().GetVIPData(player.VIPLevelNew) : nullptr;
    const int free = row.Limit + (page.gradeKeys.empty() ? 0 : Privilege(page.gradeKeys.front()));
    return { .done = std::max(player.*page.done, 0),
        .free = free,
        .total = free + (vip ? (*vip).*page.vipExtra : 0),
        .prices = row.Cost };
}

struct ResourcesFrame final : TipFrame {
    static constexpr std::string_view kName = "Fr_Resources";
};

class ResourcePurchase final : public Page {
public:
    void Open(int id)
    {
        _id = id;
        GetNode().Active() ? Refresh() : Show();
    }

private:
    void Initialize() override
    {
        Ui("BT_Close").Click([this] { Hide(); });
        Ui("SP_BgMask").Click([this] { Hide(); });
        Ui("SP_Te").Click([this] { Ui("FR_RightTips").Show(!Ui("FR_RightTips").Shown()); });
        Ui("FR_RightTips").Click([this] { Ui("FR_RightTips").Hide(); });
    }

    void OnShow() override
    {
        RefreshOn({ EID_ResourcePurchaseInfo, EID_PlayerBaseDataChanged });
        Listen(EID_ResourcePurchaseInfo, EventCallBack::Of<&ResourcePurchase::TellWealthBar>(this));
    }

    void TellWealthBar() { EventManager::Instance().SendEvent(EID_GoldStoneFreeUpdate); }

    void Refresh() override
    {
        constexpr int kLeft = 3307002, kSoldOut = 3307003;
        const DataResourceGet& row = *ResourceRow(_id);
        const ResourceAllowance allowance = AllowanceOf(_id);
        const int batch = allowance.Affordable(PlayerData::Instance().RmbDiamond);
        Ui("LB_Limited").Text(Kit::Words(allowance.Left() > 0 ? kLeft : kSoldOut, allowance.Left(), allowance.total));
        Kit::ShowItem(Ui("FR_Get/Item"), row.ItemID);
        Ui("LB_ItemName").Text(Kit::ItemName(row.ItemID));
        Ui("GetNum").Text("x" + Util::PetMoneyConvert(row.Count));
        FillOffer(Ui("FR_One"), allowance, 1);
        FillOffer(Ui("FR_ManyTimes").Show(batch > 1), allowance, batch);
        RefreshTabs();
        RefreshGradeIcon();
    }

    void FillOffer(View offer, const ResourceAllowance& allowance, int count)
    {
        const bool isFree = count <= allowance.FreeLeft();
        offer["LB_Free"].Show(isFree).Text(
            count == 1 ? Kit::Words("免费 {0} 次", allowance.FreeLeft()) : Kit::Words("免费"));
        Kit::ShowPrice(offer["FR_Cost"].Show(!isFree), { Kit::kDiamonds, allowance.PriceOfNext(count) });
        offer["BT_Okay"].Text(Kit::Words("购买{0}次", count)).Click([this, count] { Take(count); });
    }

    void RefreshTabs()
    {
        std::vector<int> listed;
        for (int id = 1; id <= kResourcePageCount; ++id) {
            const auto row = ResourceRow(id);
            if (row && (kResourcePages[id - 1].alwaysListed || PlayerData::Instance().Level >= row->UnlockLevel)) {
                listed.push_back(id);
            }
        }
        Kit::Fill(Ui("FR_List"), listed, [this](View tab, int id) {
            const std::string name = Kit::ItemName(ResourceRow(id)->ItemID);
            tab["LB_List"].Text(name);
            tab["SP_Selected"].Show(id == _id).Text(name);
            tab.Dot(AllowanceOf(id).FreeLeft() > 0).Click([this, id] { Open(id); });
        });
    }

    void RefreshGradeIcon()
    {
        const std::span<const int> keys = kResourcePages[_id - 1].gradeKeys;
        int sum = 0;
        for (const int type : keys) {
            sum += Privilege(type);
        }
        const Maybe<const std::string> text = TableGradeRight::Instance().GetText(keys);
        Ui("FR_Right").Show(sum > 0);
        Ui("LB_Right").Text(Format(text ? Kit::Words(Util::WordsOf(*text)) : "+{0}", sum));
    }

    void Take(int count)
    {
        const ResourceAllowance allowance = AllowanceOf(_id);
        if (count > allowance.Left()) {
            OfferVip();
        } else if (const int price = allowance.PriceOfNext(count); price > 0 && !Util::RMBDiamondEnough(price)) {
            Hide();
        } else {
            Send([id = _id, count] { NetManager::Instance().RechargeResource(id, count); });
        }
    }

    void OfferVip()
    {
        constexpr int kQuestion = 530332, kNo = 530333, kYes = 530334;
        const int level = PlayerData::Instance().VIPLevelNew;
        const auto go = [this] {
            Hide();
            OpenScreen(UIID_VipNew);
        };
        if (level >= TableVIPNew::Instance().MaxLevel()) {
            Hide();
        } else if (!GameDefines::APPLE_AUDIT) {
            Kit::Ask(Kit::Words(kQuestion, level + 1), { this, go }, Kit::Words(kYes), Kit::Words(kNo));
        }
    }

    int _id = 1;
};

}

void UI_TipsResources::Show(int page)
{
    if (page >= 1 && page <= kResourcePageCount && ResourceRow(page)) {
        TipFrame::Get<ResourcesFrame>().GetNode().GetOrAdd<ResourcePurchase>().Open(page);
    }
}
