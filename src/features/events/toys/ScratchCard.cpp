/*
 * Derives the running card, the prize under a cell and the state of the gifts from the counters
 * and lists in EventData. Gifts are judged by the progress since the last completed set, while the
 * display has its own rule for a full cycle.
 */
#include "features/events/toys/ScratchCard.h"

#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "util/text/ServerText.h"

namespace ScratchCard {

Maybe<const DataScratchCard> RunningRow()
{
    const auto event = TableEventActive::Instance().GetCurData(EEventType::ScratchCard);
    return event ? TableScratchCard::Instance().GetData(event->eventParam) : nullptr;
}

Maybe<const EventData::ScratchCardEvent> PrizeOf(int cell)
{
    const auto& scratched = EventData::Instance().ScratchCardEventList;
    const auto found = std::ranges::find(scratched, cell, &EventData::ScratchCardEvent::subId);
    return found == scratched.end() ? nullptr : &*found;
}

int CycleProgress()
{
    const EventData& events = EventData::Instance();
    // Each full set of three gifts taken removes 15 scratches: 32 scratches with 6 gifts taken
    // leave 32 - 30 = 2.
    const int64_t progress = events.ScratchCardTotalCount - int64_t { kCycle } * (events.ScratchCardGetCount / kGifts);
    return static_cast<int>(std::clamp<int64_t>(progress, 0, INT32_MAX));
}

int ShownProgress()
{
    const int total = std::max(EventData::Instance().ScratchCardTotalCount, 0);
    // At 17 with no gifts taken the bar stays at 15. At 15 with all three taken it is still full,
    // and the 16th scratch brings it to 1.
    return CycleProgress() > kCycle || (total > 0 && total % kCycle == 0) ? kCycle : total % kCycle;
}

bool CanGetScratchCardGift(int gift)
{
    return CycleProgress() >= gift * kScratchesPerGift
        && std::ranges::count(ServerText::Numbers(EventData::Instance().ScratchCardAwardStr), gift) == 0;
}

// A gift within the shown progress that can't be claimed must have been taken.
bool IsGiftTaken(int gift) { return !CanGetScratchCardGift(gift) && ShownProgress() >= gift * kScratchesPerGift; }

}
