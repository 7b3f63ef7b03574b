/*
 * Two tour hints, each opening a settlement screen with data in its own way: one opens the screen,
 * then sends a made-up win as an event and waits; the other passes a parameter object to Open.
 */
#include "battle/flow/Event_Account.h"
#include "core/EventManager.h"
#include "core/events/Modes.h"
#include "features/versus/SettlementRecords.h"
#include "tests/journey/tour/TourHint.h"

namespace {

const TourHint kSettlementHint(UIID_Account, { .open = [](Journey& journey) {
    const auto result = MakePtr<Event_Account>();
    result->win = true;
    result->award = "80001,12345;80004,20";
    journey.Open(UIID_Account);
    EventManager::Instance().SendEvent(EID_WorldBossAccount, result);
    journey.Wait(2);
} });

const TourHint kBossSettlementHint(UIID_BossAccount,
    { .open = [](Journey& journey) { journey.Open(UIID_BossAccount, MakePtr<OpenBossAccountParamter>()); } });

}
