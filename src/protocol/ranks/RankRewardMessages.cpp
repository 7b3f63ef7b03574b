/*
 * Stores the replies about season rewards, advert rewards and the rank fund in the player
 * singletons. The values are the server's totals and replace what was there, so nothing is counted
 * up locally. Only the rank fund sends an event; after the other two, a screen has to read the new
 * values by itself.
 */
#include "families/RankRewardMessages.h"

#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/TableText.h"

namespace {

/// Takes the reward of the past season. As a push it tells of the report that waits.
struct Action2770 final : Message<Action2770, 2770> {
    static constexpr Field Reply[] = { { "reportStr", String } };
    void Apply(const ActionResult& reply) override
    {
        // The text is kept unparsed, and an empty reply empties it, which matters to code that
        // takes a filled ReportStr as a waiting report.
        PlayerProfile::Instance().ReportStr = reply.Get<std::string>("reportStr");
    }
};

/// The reward for an advert: after a ranked fight (type 1) or at home (3).
struct Action2772 final : Message<Action2772, 2772> {
    static constexpr Field Request[] = { { "type", Int32 }, { "extraParam", String } };
    static constexpr Field Reply[] = { { "TodayRankWatchCounts", Int32 }, { "TodayChsetCDWatchCounts", Int32 },
        { "MainUIWatchTimeListStr", String }, { "MainUIWatchAdsCounts", Int32 },
        { "TodayMainUIWatchAdsCounts", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily& player = PlayerDaily::Instance();
        player.MainUIWatchAdsCounts = reply.Get<int>("MainUIWatchAdsCounts");
        player.TodayMainUIWatchAdsCounts = reply.Get<int>("TodayMainUIWatchAdsCounts");
        // The reply holds the complete list of times, so the old one is cleared first; without
        // that, every reply would append the same times again.
        player.MainUIWatchAdsTimeList.clear();
        for (const std::string& ticks : Text::Split(reply.Get<std::string>("MainUIWatchTimeListStr"), ",", true)) {
            // Each number is read as 64 bits because tick counts do not fit into an int.
            player.MainUIWatchAdsTimeList.emplace_back(NumberOr<int64_t>(ticks));
        }
        // The reply's names and the player's fields differ slightly here: the fields have "Ads" in
        // their names, the wire names do not. Field names in Get must match the table above, not
        // the member.
        player.TodayRankWatchAdsCounts = reply.Get<int>("TodayRankWatchCounts");
        player.TodayChsetCDWatchAdsCounts = reply.Get<int>("TodayChsetCDWatchCounts");
    }
};

/// Takes a step of the rank fund.
struct Action2793 final : Message<Action2793, 2793> {
    static constexpr Field Request[] = { { "id", Int32 }, { "type", Int32 } };
    static constexpr Field Reply[]
        = { { "gainAwardString", String }, { "buyStateStr", String }, { "allGetTimeStr", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPurchases& player = PlayerPurchases::Instance();
        // All three dictionaries are replaced before the single event, so a listener never sees
        // new awards beside old purchases or times.
        player.RankFunds = Util::GetDic_IntType(reply.Get<std::string>("gainAwardString"));
        player.RankBuys = Util::GetDic_IntType(reply.Get<std::string>("buyStateStr"));
        player.RankAllGetTimes = Util::GetDic_DateTimeType(reply.Get<std::string>("allGetTimeStr"));
        SendEvent(EID_RefreshEvent);
    }
};

}

void AddRankRewardMessages(ActionFactory& all) { all.Add<Action2770, Action2772, Action2793>(); }
