/*
 * Shows the extra attributes of a piece beside the result of its last wash, and lets the player
 * lock some, wash again or take the result. The current extras are in baseProperty and the waiting
 * result in proWashProperty, which is empty when there is none. The number of locks sets the
 * price, and the price decides whether stones or diamonds are offered, so a change of lock redraws
 * the whole page. The choice of money is kept on the equipment page, not here.
 */
#include "screens/room/equipment/WashPage.h"

#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/NewBeeFingerManager.h"
#include "ui/kit/Kit.h"
#include "util/Messages.h"
#include "util/Shortcuts.h"
#include "util/room/DataUtil.h"

namespace {

bool SortBySubId(const PropertyData& a, const PropertyData& b) { return a.subId < b.subId; }

}

void WashPage::Initialize()
{
    Ui("BT_Wash").Click([this] { OnEvolvementWashClick(); });
    Ui("BT_Replace").Click([this] { OnEvolvementExchangeClick(); });
    Ui("Toggle0").Click([this] { OnWashCostSelectClick(false); });
    Ui("Toggle1").Click([this] { OnWashCostSelectClick(true); });
}

void WashPage::ShowEvolvementWash()
{
    constexpr int kWashHint = 900000;
    const GoodData& piece = *Piece();
    // A copy is sorted, so the piece keeps its own order. When it is empty, the right side falls
    // back on the current extras and there is nothing to take over.
    std::vector<PropertyData> after = piece.proWashProperty;
    std::ranges::stable_sort(after, SortBySubId);
    ShowSide(Ui("Before"), piece.baseProperty, true);
    ShowSide(Ui("After"), after.empty() ? piece.baseProperty : after, false);
    Ui("BT_Replace").Enable(!after.empty());
    ShowPayment();
    NewBeeFingerManager::Instance().CloseFingerTrigger(kWashHint);
}

void WashPage::ShowSide(View side, const std::vector<PropertyData>& extras, bool isBase)
{
    const GoodData& piece = *Piece();
    // Without a waiting result the right side hides its worth and blanks its lines, except for
    // locked extras, whose values are shown.
    const bool known = isBase || !piece.proWashProperty.empty();
    PackItem::Refresh(side["FR_Equip"], PackItem::Sample(piece.itemId));
    side["LB_Upgrade"].Text(piece.strongLevel > 0 ? Format("+{0}", piece.strongLevel) : "");
    side["LB_Name"].Text(EquipLook::Name(piece));
    side["FR_Worth"].Show(known)["LB_Power"].Text(known ? ToText(DataUtil::GetIntEquipPower(piece, isBase)) : "");
    side["LB_MainAttr"].Text(EquipLook::MainLine(piece));
    side["LB_Gear"].Text(EquipLook::GearLevelText(piece.Level()));
    Kit::Fill(side["AdditionAttrList"], extras, [&](View line, const PropertyData& extra, int place) {
        const bool shown = known || extra.isLock;
        // Values are stored as fractions: 0.1234 is printed as "12.34%".
        const std::string percent = Format("{0:0.####}%", extra.value * 100);
        line["LB_Num"].Text(shown ? EquipLook::ExtraLine(piece, extra) : "");
        line["LB_Percent"].Text(shown ? EquipLook::GetColorStrByPercent(extra.value, percent) : "");
        // The place is an index into baseProperty. That holds because the lock buttons show only
        // on the left side, whose rows are filled from that very list.
        const auto flip = [this, place] { OnWashItemLockClick(static_cast<size_t>(place)); };
        line["Sp_Lock"].Show(isBase && extra.isLock).Click(flip);
        line["Sp_Unlock"].Show(isBase && !extra.isLock).Click(flip);
    });
}

size_t WashPage::GetSelectEquipLockNum() const
{
    return static_cast<size_t>(std::ranges::count_if(Piece()->baseProperty, &PropertyData::isLock));
}

/// With more locks than there are prices, the last price holds.
Kit::Price WashPage::PriceOf(EquipWashCostType type) const
{
    const Ints& prices = type == MoneyCost ? GameDefines::EquipWashMoneyCost
        : type == RMBCost                  ? GameDefines::EquipWashRMBCost
                                           : GameDefines::EquipWashStoneCost;
    const int item = type == MoneyCost ? Kit::kGold : type == RMBCost ? Kit::kDiamonds : GoodRules::kWashStone;
    // The number of locks is the index of the price. With prices 10, 20 and 40, one lock costs 20
    // and five locks still cost 40. An empty list gives 0.
    return { item, prices.empty() ? 0 : prices[std::min(GetSelectEquipLockNum(), prices.size() - 1)] };
}

WashPage::EquipWashCostType WashPage::OtherPayment() const
{
    // Stones are offered only if they cover the price at the present number of locks, otherwise
    // diamonds. One more lock can therefore turn the offer from stones to diamonds.
    return Kit::Owned(GoodRules::kWashStone) >= PriceOf(StoneCost).count ? StoneCost : RMBCost;
}

WashPage::EquipWashCostType WashPage::Payment() const
{
    // While the tutorial guides the player, money is used whatever the toggle says.
    return Host().washesForMoney || Util::IsGuiding() ? MoneyCost : OtherPayment();
}

void WashPage::ShowPayment()
{
    constexpr int kWashForMoney = 450393, kWashForOther = 450394;
    // The order matches the click handlers: Toggle0 stands for stones or diamonds, Toggle1 for
    // money. OtherPayment never gives MoneyCost, so exactly one of them shows as selected.
    for (const auto& [toggle, type] :
        { std::pair(Ui("Toggle0"), OtherPayment()), std::pair(Ui("Toggle1"), MoneyCost) }) {
        const Kit::Price price = PriceOf(type);
        toggle["Select"].Show(type == Payment());
        toggle["LB_Num"].Text(Price(Kit::Owned(price.item), price.count, type == MoneyCost));
    }
    Ui("StoneSprite").Show(OtherPayment() == StoneCost);
    Ui("RMBSprite").Show(OtherPayment() == RMBCost);
    Ui("BT_Wash").Text(Kit::Words(Payment() == MoneyCost ? kWashForMoney : kWashForOther));
}

void WashPage::OnWashCostSelectClick(bool money)
{
    Host().washesForMoney = money;
    ShowPayment();
}

void WashPage::OnWashItemLockClick(size_t place)
{
    const Ptr<GoodData> piece = Piece();
    // The piece is held by the callback, so an answer that comes later still changes the piece
    // that was tapped and not a newly selected one. The lock is recorded with the host before the
    // page is drawn again.
    const Callback<> flip(this, [this, piece, place] {
        piece->baseProperty.at(place).isLock ^= true;
        Host().RecordLockInfo(*piece);
        ShowEvolvementWash();
    });
    // Unlocking, or locking with no result waiting, takes effect at once. Only a new lock on top
    // of a waiting result needs consent, as it throws that result away.
    if (piece->baseProperty.at(place).isLock || piece->proWashProperty.empty()) {
        flip();
        return;
    }
    const Callback<> dropAndLock(this, [this, piece, flip] {
        // The flip is handed to the request as its callback, so the lock is not set at the moment
        // of consent.
        Send([&] {
            NetManager::RequestUpDateEquipAttr(piece->uid, EquipmentPage::DropWash, 0, "", 0, [flip] { flip(); });
        });
    });
    Util::ShowMessageYesNo(TipType::OkayAndCancel, Kit::Words("锁定功能将清空上次洗练结果，继续锁定？"),
        Kit::Words("取消"), Kit::Words("锁定"), {}, {}, dropAndLock);
}

void WashPage::OnEvolvementWashClick()
{
    constexpr int kNothingToWash = 450381, kAllLocked = 450382, kTooFewDiamonds = 450384, kWashLesson = 4700;
    const GoodData& piece = *Piece();
    const int extras = piece.Equipment()->extra_Num;
    // At least one extra must stay unlocked. A piece with none also ends here, since 0 >= 0, and
    // gets a message of its own; three locks on three extras get the other.
    if (static_cast<int>(GetSelectEquipLockNum()) >= extras) {
        Kit::Say(Kit::Words(extras < 1 ? kNothingToWash : kAllLocked));
        return;
    }
    const bool isGuiding = Util::IsGuiding() && Util::BGuidingType(kWashLesson);
    const Kit::Price price = PriceOf(Payment());
    // The lesson skips the check of what the player owns, and the same flag goes along with the
    // request.
    if (!isGuiding && Kit::Owned(price.item) < price.count) {
        if (Payment() == MoneyCost) {
            Kit::CanPay(price);
        } else {
            // Stones are chosen only when there are enough of them, so a shortage that is not of
            // money can only be one of diamonds.
            Kit::Say(Kit::Words(kTooFewDiamonds));
        }
        return;
    }
    std::vector<std::string> locked;
    for (const PropertyData& extra : piece.baseProperty) {
        if (extra.isLock) {
            // Locked extras are named by their subId and not by their place, joined by commas,
            // such as "3,7".
            locked.push_back(ToText(extra.subId));
        }
    }
    Send([&] {
        NetManager::RequestUpDateEquipAttr(
            piece.uid, EquipmentPage::Wash, Payment(), Text::Join(locked, ","), isGuiding);
    });
}

void WashPage::OnEvolvementExchangeClick()
{
    constexpr int kTakeNew = 450395;
    // The uid is taken when the question is asked, so a yes applies to that piece even if another
    // has been selected by then.
    Kit::Ask(Kit::Words(kTakeNew),
        { this, [this, uid = Piece()->uid] {
             Send([=] { NetManager::RequestUpDateEquipAttr(uid, EquipmentPage::KeepWash, 0, "", 0); });
         } });
}
