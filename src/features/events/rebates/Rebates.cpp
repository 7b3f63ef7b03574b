/*
 * Gathers the rebate pages into one list of offers, each with its target, whether it runs and a
 * test for something to take. AllOffers fixes the order of the tabs, RunningOffers drops what
 * doesn't run, and Notice asks the rest for news. The tests are plain function pointers that take
 * an activity id, so that pages with one activity and pages with several can share a list.
 */
#include "features/events/rebates/Rebates.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "features/events/EventData.h"
#include "features/events/activity/EventTasks.h"
#include "features/events/rebates/FateFunds.h"
#include "tables/events/CalendarTables.h"
#include "util/Witness.h"

namespace {

// Gives a test without parameters the signature that Offer::waits needs. The test is a template
// argument because a lambda that captured it couldn't become a plain function pointer.
template <bool (*Test)()> bool Waits(int) { return Test(); }
template <int Event> bool TaskWaits(int) { return EventTasks::AnyDone(Event); }

bool IsEveryDayOffered()
{
    const Ints& firstPurchase = EventData::Instance().firstPurchase;
    return Rebates::Runs(EEventType::TianTianFanLi) && !firstPurchase.empty() && firstPurchase.front() > 0;
}

}

std::vector<Rebates::Offer> Rebates::AllOffers()
{
    std::vector<Offer> offers { { kToOpenServer, Runs(EEventType::OpenServer), Waits<CanOpenServerGetAward> } };
    for (const int id : OfferedLimitShops()) {
        // `runs` can be true outright, as OfferedLimitShops has already checked level and rows.
        offers.push_back({ kToLimitShop, true, CanLimitShopGetAwardSub, id });
    }
    for (const int id : PlayerPurchases::Instance().FateIdList) {
        const auto activity = TableMainActivity::Instance().GetData(id);
        // A fund whose activity is unknown or above the player's level still gets an entry here,
        // and RunningOffers removes it.
        offers.push_back({ kToFateFund, activity && activity->unlockLevel <= PlayerLevel::Instance().Level,
            FateFunds::CanFateGetAwardSub, id });
    }
    offers.insert(offers.end(),
        { { kToDiamonds, Runs(EEventType::XiaoFeiFanLi), Waits<CanGetXiaoFeiFanLiAward> },
            { kToDailyFirst, Runs(EEventType::MeiRiShouChong), Waits<CanMeiRiShouChongGetAward> },
            { kToEveryDay, IsEveryDayOffered(), Waits<CanTianTianFanLiGetAward> },
            { kToDailyRecharge, Runs(EEventType::MeiRiChongZhi), Waits<CanMeiRiChongZhiGetAward> },
            { kToWeekend, Runs(EEventType::EveryDayLogin), TaskWaits<EEventType::EveryDayLogin> },
            { kToAnimal, Runs(EEventType::MaoGouTeDian), Waits<Event09Notice> },
            { kToOncePurchase, delayFirstPurchase648(), Waits<CanOncePurchaseGetAward> },
            { kToFestival, Runs(EEventType::FestivalEvent), TaskWaits<EEventType::FestivalEvent> },
            { kToExchange, Runs(EEventType::FestivalExchangeEvent),
                [](int) { return EventTrades::AnyReminds(EEventType::FestivalExchangeEvent); } } });
    return offers;
}

std::vector<Rebates::Offer> Rebates::RunningOffers()
{
    std::vector<Offer> offers = AllOffers();
    std::erase_if(offers, [](const Offer& offer) { return !offer.runs; });
    return offers;
}

// HasNews calls `waits` without a null check, so every entry in AllOffers must set it.
bool Rebates::Notice() { return Witness::Any(RunningOffers(), &Offer::HasNews); }
