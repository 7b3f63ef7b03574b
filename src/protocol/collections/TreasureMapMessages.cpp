/*
 * Takes in the state of the treasure maps. Lasting values go to PlayerEvents, while the reward,
 * its count and the time travel only in the event that follows, so a listener gets both halves
 * together.
 */
#include "families/TreasureMapMessages.h"
#include "core/events/Collections.h"
#include "core/player/PlayerEvents.h"
#include "features/collections/stones/TreasureMaps.h"
#include "protocol/ActionFactory.h"
#include "protocol/Service.h"

namespace {

/// Every function is answered with the whole state.
struct Action3403 final : Service<Action3403, 3403> {
    static constexpr Field State[] = { { "map", Int32 }, { "lastBuy", Ticks }, { "bought", Int32 },
        { "RewardID", Int32 }, { "count", Int32 }, { "time", Int32 }, { "found", Int32 }, { "gifts", Int32 } };
    // Pairs a function with the layout of its answer; Info is the one function listed.
    static constexpr Answer Replies[] = { { TreasureMaps::Info, State } };

    Ptr<ActionResult> Response() override
    {
        // Other functions hand their result back untouched: no state is stored and no event sent.
        if (function != TreasureMaps::Info) {
            return actionResult;
        }
        const ActionResult& reply = *actionResult;
        PlayerEvents& player = PlayerEvents::Instance();
        player.MagicStoneMapIndex = reply.Get<int>("map");
        player.MagicStoneCoinLastBuyTime = reply.Get<DateTime>("lastBuy");
        player.MagicStoneCoinDailyCount = reply.Get<int>("bought");
        player.MagicStoneTotalFindStoneCount = reply.Get<int>("found");
        player.MagicStoneTakeStoneGiftCount = reply.Get<int>("gifts");
        const auto result = MakePtr<MagicFindingResult>();
        result->RewardID = reply.Get<int>("RewardID");
        result->count = reply.Get<int>("count");
        result->time = reply.Get<int>("time");
        // Must stay after the assignments above, or a listener could read the previous map index
        // and counts.
        SendEvent(EID_MagicStoneMapFinding, result);
        return actionResult;
    }
};

}

void AddTreasureMapMessages(ActionFactory& factory) { factory.Add<Action3403>(); }
