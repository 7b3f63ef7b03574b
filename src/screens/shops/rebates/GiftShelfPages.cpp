#include "core/player/PlayerData.h"
#include "features/events/EventData.h"
#include "net/NetManager.h"
#include "platform/PurchaseManager.h"
#include "screens/shops/rebates/RebatePages.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"

namespace {

using ShelfGift = GiftShelfPage::Gift;

constexpr int kNoGiftLimit = std::numeric_limits<int>::max();
constexpr int kGiftLevelText = 20061;

template <class Row> std::vector<ShelfGift> ShelfGiftsOf(const std::vector<const Row*>& rows)
{
    std::vector<ShelfGift> gifts;
    for (const Row* row : rows) {
        const int limit = row->dayLimitCount > 0 ? row->dayLimitCount : row->turnLimitCount;
        gifts.push_back({ static_cast<int>(row->id), row->awardList, row->rechargeId, limit > 0 ? limit : kNoGiftLimit,
            row->limitLevel, row->dayLimitCount > 0, row->heroType, row->originPrice, row->disCount, row->giftNameId,
            row->giftItemId, row->giftHeroNameId });
    }
    return gifts;
}

/// Only the first free gift counts, and only one with a limit: another would be news for ever.
bool IsFreeGiftLeft(const std::vector<ShelfGift>& gifts, const std::function<int(int)>& boughtCount)
{
    const auto free = std::ranges::find_if(gifts, [](const ShelfGift& gift) { return gift.product < 1; });
    return free != gifts.end() && free->limit != kNoGiftLimit && boughtCount(free->id) < free->limit;
}

std::vector<const DataOpenServerGift*> OpenServerRows()
{
    return TableOpenServerGift::Instance().GetDataListByGroup(EventData::Instance().openServerGroup);
}

std::vector<const DataLimitShopNew*> LimitShopRows(int activityId)
{
    const auto activity = TableMainActivity::Instance().GetData(activityId);
    return TableLimitShopNew::Instance().GetDataListByGroup(activity ? NumberOr<int>(EditionOf(activity->Group)) : 0);
}

}

void GiftShelfPage::ShowTitles(const Ints& texts)
{
    Ui("LB_Title_1").Text(texts.empty() ? "" : Kit::Words(texts[0]));
    Ui("LB_Title_2").Text(texts.size() < 2 ? "" : Kit::Words(texts[1]));
}

void GiftShelfPage::ShowGifts(std::vector<Gift> gifts)
{
    std::ranges::stable_partition(gifts, [this](const Gift& gift) { return Left(gift) > 0; });
    Kit::Fill(Ui("FR_Gifts"), std::move(gifts), [this](View card, const Gift& gift) { ShowGift(card, gift); });
}

void GiftShelfPage::ShowGift(View card, const Gift& gift)
{
    constexpr int kDayLimit = 450513, kEventLimit = 450514, kUsualPrice = 3301517;
    const bool left = Left(gift) > 0, onSale = left && gift.product > 0;
    const auto item = TableItem::Instance().GetData(gift.item);
    card["LB_Name"].Text(Kit::Words(gift.nameId));
    card["SP_Gift"].Picture(item ? item->icon : "icon-gift");
    card["FR_Hero"].Show(gift.featured).Text(gift.heroNameId > 0 ? Kit::Words(gift.heroNameId) : "");
    Kit::ShowItems(card["FR_Award"], gift.awards);
    card["SP_Discount"].Show(onSale && gift.disCount > 0).Text(Format("{0}%", gift.disCount * 100));
    card["LB_Origin"].Show(onSale && gift.disCount > 0).Text(Kit::Words(kUsualPrice, gift.originPrice));
    card["LB_Tip"].Show(left).Text(PlayerData::Instance().Level < gift.level ? Kit::Words(kGiftLevelText, gift.level)
            : gift.limit != kNoGiftLimit ? Kit::Words(gift.daily ? kDayLimit : kEventLimit, Left(gift), gift.limit)
                                         : "");
    card["BT_Geted"].Show(!left);
    card["BT_Free"].Show(left && !onSale).Click([this, id = gift.id] { Send([&] { RequestFree(id); }); });
    card["BT_Buy"].Show(onSale).Text(PurchaseManager::PriceText(gift.product)).Click([this, gift] { Confirm(gift); });
}

void GiftShelfPage::Confirm(const Gift& gift)
{
    if (PlayerData::Instance().Level < gift.level) {
        Kit::Say(Kit::Words(kGiftLevelText, gift.level));
        return;
    }
    const View box = Ui("FR_BuyDetail");
    Kit::Pop(box);
    box["LB_Title"].Text(Kit::Words(gift.nameId));
    box["LB_Note"].Text(gift.limit != kNoGiftLimit ? Kit::Words("还可购买{0}次", Left(gift)) : "");
    Kit::ShowItems(box["FR_Contents"], gift.awards);
    box["BT_Ok"].Text(PurchaseManager::PriceText(gift.product)).Click([this, box, gift] {
        if (Left(gift) < 1) {
            Kit::Say(Kit::Words("已达限购最大次数"));
            return;
        }
        box.Hide();
        PurchaseManager::Instance().Purchase(gift.product);
    });
}

std::string OpenServerPage::Caption()
{
    const auto rows = OpenServerRows();
    return rows.empty() ? Kit::Words("开服特惠") : Kit::Words(rows.front()->GiftTap);
}

bool OpenServerPage::CanOpenServerGetAward()
{
    return Rebates::IsFreeBoxReady(EEventType::OpenServer)
        || IsFreeGiftLeft(
            ShelfGiftsOf(OpenServerRows()), [](int id) { return EventData::Instance().GetOpenServerBoughtCount(id); });
}

void OpenServerPage::Refresh()
{
    const auto rows = OpenServerRows();
    if (!rows.empty()) {
        ShowTitles(rows.front()->GiftTitle);
    }
    ShowFreeBox(EEventType::OpenServer);
    ShowRestOf(EEventType::OpenServer);
    ShowGifts(ShelfGiftsOf(rows));
}

int OpenServerPage::BoughtCount(int id) const { return EventData::Instance().GetOpenServerBoughtCount(id); }

void OpenServerPage::RequestFree(int id) { NetManager::Instance().RequestOpenServerFreeGet(id); }

std::vector<int> LimitShopPage::Offered()
{
    std::vector<int> activities;
    for (const auto& shop : EventData::Instance().limitShopDic) {
        const auto activity = TableMainActivity::Instance().GetData(shop.key);
        if (activity && activity->unlockLevel <= PlayerData::Instance().Level && !LimitShopRows(shop.key).empty()) {
            activities.push_back(shop.key);
        }
    }
    std::ranges::sort(activities, {}, [](int activity) {
        const DataLimitShopNew& first = *LimitShopRows(activity).front();
        return std::pair(first.Sort, first.id);
    });
    return activities;
}

std::string LimitShopPage::Caption(int activity) { return Kit::Words(LimitShopRows(activity).front()->containerId); }

bool LimitShopPage::CanLimitShopGetAwardSub(int activity)
{
    return IsFreeGiftLeft(ShelfGiftsOf(LimitShopRows(activity)),
        [=](int id) { return EventData::Instance().GetLimitShopBoughtCount(activity, id); });
}

void LimitShopPage::Refresh()
{
    const auto rows = LimitShopRows(activityId);
    if (rows.empty()) {
        return;
    }
    const TableMainActivity& calendar = TableMainActivity::Instance();
    const DataLimitShopNew& first = *rows.front();
    const auto bannerItem = TableItem::Instance().GetData(NumberOr<int>(first.bannerIcon));
    Ui("SP_Picture").Show(!first.bannerIcon.empty()).Picture(bannerItem ? bannerItem->icon : first.bannerIcon);
    ShowTitles(first.titleNameId);
    Kit::Countdown(Ui("FR_Time"), calendar.GetRestTime_Sec(*calendar.GetData(activityId)));
    ShowGifts(ShelfGiftsOf(rows));
}

int LimitShopPage::BoughtCount(int id) const { return EventData::Instance().GetLimitShopBoughtCount(activityId, id); }

void LimitShopPage::RequestFree(int id) { NetManager::Instance().RequestLimitShopFreeGet(activityId, id); }
