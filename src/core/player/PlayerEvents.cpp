/*
 * Fills and reads the part of the player model that deals with limited-time events. Updaters parse
 * text into lists and dictionaries; the gift and rebate functions work out their answers from
 * stored counters, the configuration and the event calendar.
 */
#include "core/player/PlayerEvents.h"
#include "core/player/EventRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/ServerLists.h"
#include "settings/EventSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "util/Time.h"

#include <limits>

namespace {

constexpr int kMagicStonesOfGift = 20132; // row of the client configuration
constexpr int kPurchaseRebateEvent = 11;

}

// These three records exist from the start, so they can be read before a reply has filled them.
PlayerEvents::PlayerEvents()
    : eventActivityData(MakePtr<EventActivityData>())
    , MyRankActivityData(MakePtr<RankActivityData>())
    , FirstData(MakePtr<WorldPvBossFirst>())
{
}

void PlayerEvents::UpdateGemWish(std::string_view wishStr)
{
    // No text means no news: the old wishes stay.
    if (wishStr.empty()) {
        return;
    }
    gemWishList.clear();
    for (const std::string_view piece : Text::SplitViews(wishStr, ';')) {
        auto wish = MakePtr<GemWishInfo>();
        // A short piece still yields a wish with its default values, which keeps the later ones at
        // their positions.
        if (const auto parts = Text::SplitViews(piece, ','); parts.size() >= 2) {
            wish->remainNum = NumberOr<int>(parts[0]);
            wish->isOpen = NumberOr<int>(parts[1]) > 0;
        }
        gemWishList.push_back(wish);
    }
}

void PlayerEvents::InitFestivalDic(std::string_view str) { festivalDic = ServerLists::ToCounts(str); }

int PlayerEvents::SumTakeGiftCount() const
{
    const auto config = TableClientConfig::Instance().GetData(kMagicStonesOfGift);
    constexpr int kNever = std::numeric_limits<int>::max();
    // Falls back to the largest int, so that no gift comes due without a readable setting.
    return config ? NumberOr(config->value, kNever) : kNever;
}

int PlayerEvents::GetMagicStoneGiftFinishCount() const
{
    // The factor can be the largest int, hence 64 bits. For 75 found, 1 taken and 60 a gift the
    // result is 15.
    const int64_t taken = int64_t(MagicStoneTakeStoneGiftCount) * SumTakeGiftCount();
    return static_cast<int>(
        std::clamp<int64_t>(MagicStoneTotalFindStoneCount - taken, 0, std::numeric_limits<int>::max()));
}

const std::vector<int>& PlayerEvents::Event09HasTakenList()
{
    // What was taken in an earlier run of the event doesn't count.
    if (Event09LastUpdateTime != TableMainActivity::Instance().GetCurEventStartTime(kPurchaseRebateEvent).Date()) {
        _event09HasTakenList.clear();
    }
    return _event09HasTakenList;
}

void PlayerEvents::UpdateEvent09Data(DateTime dateTime, std::string_view str, DateTime dailyTime)
{
    Event09LastUpdateTime = dateTime;
    Event09DailyReward = dailyTime;
    // Replaces the list for the run that the time above names.
    _event09HasTakenList = ServerLists::ToNumbers(str);
}
