#include "features/events/rebates/Rebates.h"

#include "core/player/PlayerData.h"
#include "features/events/EventData.h"
#include "features/events/activity/EventTasks.h"
#include "features/events/rebates/FateFunds.h"
#include "tables/events/CalendarTables.h"
#include "util/Witness.h"

namespace {

bool IsEveryDayOffered()
{
    const Ints& firstPurchase = EventData::Instance().firstPurchase;
    return Rebates::Runs(EEventType::TianTianFanLi) && !firstPurchase.empty() && firstPurchase.front() > 0;
}

}

std::vector<Rebates::Offer> Rebates::AllOffers()
{
    std::vector<Offer> offers { { kToOpenServer, Runs(EEventType::OpenServer), CanOpenServerGetAward() } };
    for (const int id : OfferedLimitShops()) {
        offers.push_back({ kToLimitShop, true, CanLimitShopGetAwardSub(id), id });
    }
    for (const int id : PlayerData::Instance().FateIdList) {
        const auto activity = TableMainActivity::Instance().GetData(id);
        offers.push_back({ kToFateFund, activity && activity->unlockLevel <= PlayerData::Instance().Level,
            FateFunds::CanFateGetAwardSub(id), id });
    }
    offers.insert(offers.end(),
        { { kToDiamonds, Runs(EEventType::XiaoFeiFanLi), CanGetXiaoFeiFanLiAward() },
            { kToDailyFirst, Runs(EEventType::MeiRiShouChong), CanMeiRiShouChongGetAward() },
            { kToEveryDay, IsEveryDayOffered(), CanTianTianFanLiGetAward() },
            { kToDailyRecharge, Runs(EEventType::MeiRiChongZhi), CanMeiRiChongZhiGetAward() },
            { kToWeekend, Runs(EEventType::EveryDayLogin), EventTasks::AnyDone(EEventType::EveryDayLogin) },
            { kToAnimal, Runs(EEventType::MaoGouTeDian), Event09Notice() },
            { kToOncePurchase, delayFirstPurchase648(), CanOncePurchaseGetAward() },
            { kToFestival, Runs(EEventType::FestivalEvent), EventTasks::AnyDone(EEventType::FestivalEvent) },
            { kToExchange, Runs(EEventType::FestivalExchangeEvent),
                EventTrades::AnyReminds(EEventType::FestivalExchangeEvent) } });
    return offers;
}

std::vector<Rebates::Offer> Rebates::RunningOffers()
{
    std::vector<Offer> offers = AllOffers();
    std::erase_if(offers, [](const Offer& offer) { return !offer.runs; });
    return offers;
}

bool Rebates::Notice() { return Witness::Any(RunningOffers(), &Offer::news); }
