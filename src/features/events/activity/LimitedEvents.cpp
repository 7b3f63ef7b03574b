/*
 * Answers whether limited events run and whether something in them calls for the player's
 * attention. AnyRuns and AnyWaits walk one table, kActivities, which pairs an activity's type with
 * its own check. DiceShopTempts and HasSummonNews stand apart from that table and look at the dice
 * shop and the summon coins.
 */
#include "features/events/activity/LimitedEvents.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "features/events/activity/EventGifts.h"
#include "features/events/activity/EventTasks.h"
#include "features/events/dice/CatCoins.h"
#include "features/home/MainFastShowManager.h"
#include "tables/events/CalendarTables.h"
#include "tables/stages/ForestTables.h"
#include "util/Witness.h"

namespace {

struct LimitedActivity {
    int type;
    // A plain function pointer takes free functions and lambdas without captures, so a check has
    // to fetch its state itself when it is called.
    bool (*waits)();

    bool Runs() const { return TableMainActivity::Instance().GetRestTime_Sec(type) > 0; }
    std::string WitnessName() const { return Format("activity {0}", type); }
};

constexpr LimitedActivity kActivities[] = {
    { EEventType::SecretTreasurehunt, [] { return PlayerWallet::Instance().HoodleCoin > 0; } },
    { EEventType::SpecialGifts, EventGifts::AnyFreeInChain },
    { EEventType::ActivityTask, [] { return EventTasks::AnyDone(EEventType::ActivityTask); } },
    { EEventType::WelfareExchange,
        [] {
            // The numbers of the settings don't follow the order of the entries: this one obeys
            // ExchangeSetting2, the discount below ExchangeSetting1. While its setting is on, an
            // affordable gift doesn't count.
            return !MainFastShowManager::Instance().ExchangeSetting2()
                && EventGifts::AnyAffordable(EEventType::WelfareExchange);
        } },
    { EEventType::WelfareDrop, [] { return false; } }, // nothing there waits to be claimed
    { EEventType::LimitTimeDiscount,
        [] {
            return !MainFastShowManager::Instance().ExchangeSetting1()
                && EventGifts::AnyAffordable(EEventType::LimitTimeDiscount);
        } },
    { EEventType::GratitudeMajorCredit, [] { return EventGifts::AnyFree(EEventType::GratitudeMajorCredit); } },
};

}

bool LimitedEvents::AnyRuns() { return std::ranges::any_of(kActivities, &LimitedActivity::Runs); }

bool LimitedEvents::AnyWaits()
{
    // Runs() comes first, so coins left over from an activity that has ended don't raise a notice.
    return Witness::Any(kActivities, [](const LimitedActivity& each) { return each.Runs() && each.waits(); });
}

bool LimitedEvents::DiceShopTempts()
{
    const auto shop = TableMainActivity::Instance().GetCurData(EEventType::ZillionaireShop);
    if (!shop) {
        return false;
    }
    const auto tempts = [&](const DataEvent17_ForestStore* row) {
        const CatCoins::Price price = CatCoins::PriceOf(*row);
        const auto record = CatCoins::RecordOf(*row, shop->TypeId);
        // No record means that nothing was bought yet, so for a row with a limit the price alone
        // then decides.
        return row->LimitCount < 0 || (price.owned >= price.count && (!record || record->limitCount < row->LimitCount));
    };
    return Witness::Any(TableEvent17_ForestStore::Instance().getListByType(shop->TypeId, shop->Group), tempts);
}

bool LimitedEvents::HasSummonNews()
{
    // Each coin is paired with its own flag, so opening one summon doesn't silence the other.
    return (PlayerBag::Instance().SummonXRCoin() > 0 && !PlayerEvents::Instance().SummonXROPen)
        || (PlayerBag::Instance().SummonSSRCoin() > 0 && !PlayerEvents::Instance().SummonSSROPen);
}
