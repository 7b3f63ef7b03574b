/*
 * Runs the box in which a number of bones is bought from a partner or sold to him.
 * RefreshSellBuyDetail has to come first, as it stores the partner and the side on which prices,
 * limits and the request depend. Changes of the count come back from CountField to OnInputChange,
 * which works out the total again. Buy and Sell test the limits once more before Deal sends the
 * request.
 */
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerProfile.h"
#include "core/player/SocialRecords.h"
#include "net/requests/CollectionRequests.h"
#include "screens/items/tip/CountField.h"
#include "screens/shops/markets/BonePages.h"
#include "settings/ItemSettings.h"
#include "tables/social/RedPacketTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kMostBonesTyped = 99999;

int OwnBones() { return Util::GetGoodCountByItemId(GameDefines::BoneId); }

// With a limit of 500 and 380 owned, 120 more fit. Without a storehouse row there is no answer,
// and the callers differ: the opening count falls back to 0, while Buy falls back to the largest
// count that can be typed.
std::optional<int> RoomForBones()
{
    const auto store = BonemarketManager::Instance().BuildingOf(BonemarketManager::OwnLimit);
    return store ? std::optional(ToInt(store->boneMaxTotal()) - OwnBones()) : std::nullopt;
}

}

void BoneDealBox::RefreshSellBuyDetail(BonemarketManager::Partner partner)
{
    constexpr int kBuyTitle = 530121, kSellTitle = 530122;
    _partner = std::move(partner);
    _buying = BonemarketManager::Instance().boneType == BonemarketManager::Buyer;
    Ui("LB_Title").Text(Kit::Words(_buying ? kBuyTitle : kSellTitle));
    Kit::ShowItem(Ui("FR_Item"), GameDefines::BoneId);
    // A purchase starts with as many as fit and are in stock: room for 120 and a stock of 80 give
    // 80. More may be typed, and Buy then says which limit was passed.
    const int usual = _buying ? std::min(RoomForBones().value_or(0), _partner->boneSurplusCount) : OwnBones();
    CountField::On(Ui("FR_Num")).Begin(usual, _buying ? kMostBonesTyped : OwnBones(), [this](int) { OnInputChange(); });
    Ui("BT_Add").Click([this] { Step(1); });
    Ui("BT_Minus").Click([this] { Step(-1); });
    Ui("BT_Cancel").Click([this] { Hide(); });
    Ui("BT_Buy").Show(_buying).Click([this] { Buy(); });
    Ui("BT_Sell").Show(!_buying).Click([this] { Sell(); });
    Kit::Pop(Ui());
    Refresh();
}

void BoneDealBox::OnShow() { RefreshOn({ EID_BoneInfoUpdate, EID_BoneFriendGuildUpdate, EID_PlayerBaseDataChanged }); }

int BoneDealBox::Count() const { return CountField::On(Ui("FR_Num")).Count(); }

int BoneDealBox::OnePrice() const
{
    const auto discount = BonemarketManager::Instance().BuildingOf(BonemarketManager::Reduce);
    // The reduction applies to purchases from others, not to sales or to the player's own stock.
    const bool reduced = discount && _buying && _partner->id != PlayerProfile::Instance().ID;
    return BonePriceAt(_partner->boneRatio, reduced ? discount->value : 0);
}

void BoneDealBox::Refresh()
{
    // OnePrice reads the partner, so nothing is worked out until one has been set.
    if (_partner) {
        Ui("FR_UnitPrice/LB_Num").Text(Util::PetMoneyConvert(OnePrice()));
        OnInputChange();
    }
}

void BoneDealBox::OnInputChange()
{
    // Widened before multiplying: 99999 bones at 50000 each come to 4999950000, more than an int
    // holds.
    const int64_t total = int64_t(Count()) * OnePrice();
    const std::string amount = Util::PetMoneyConvert(total);
    Ui("LB_Owned").Show(!_buying).Text(Format("{0}/{1}", Count(), OwnBones()));
    Ui("FR_Total/LB_Num").Text(_buying && Kit::Owned(Kit::kGold) < total ? Util::GetRedStr(amount) : amount);
}

void BoneDealBox::Step(int by)
{
    constexpr int kMoreThanOwned = 530117, kAtLeastOne = 530118;
    const int count = Count() + by;
    if (count < 1) {
        Kit::Say(Kit::Words(kAtLeastOne));
    } else if (!_buying && count > OwnBones()) {
        // Only a sale has its upper limit tested here; for a purchase Buy does it.
        Kit::Say(Kit::Words(kMoreThanOwned));
    } else {
        CountField::On(Ui("FR_Num")).Set(count);
    }
}

void BoneDealBox::Buy()
{
    constexpr int kNoRoom = 530409, kStockTooSmall = 530410;
    // The role may have changed since the box was opened, while _buying still holds the former
    // one.
    if (BonemarketManager::Instance().boneType == BonemarketManager::Seller) {
        Kit::Say(Kit::Words("购买时间已过"));
        Hide();
    } else if (Count() > RoomForBones().value_or(kMostBonesTyped)) {
        Kit::Say(Kit::Words(kNoRoom));
    } else if (Count() > _partner->boneSurplusCount) {
        Kit::Say(Kit::Words(kStockTooSmall));
    } else if (Util::MoneyEnough(int64_t(Count()) * OnePrice())) {
        Deal();
    }
}

void BoneDealBox::Sell()
{
    constexpr int kTooFewBones = 530147;
    if (BonemarketManager::Instance().boneType == BonemarketManager::Buyer) {
        Kit::Say(Kit::Words("卖出时间已过"));
        Hide();
    } else if (Count() > OwnBones()) {
        Kit::Say(Kit::Words(kTooFewBones));
    } else {
        Deal();
    }
}

void BoneDealBox::Deal()
{
    // The box closes at once, without waiting for an answer.
    NetManager::RequestDealBoneMarket(_partner->id, Count());
    Hide();
}
