/*
 * Fills CompetitionManager with today's ranking, the results of earlier days and the player's own
 * score and awards. Each reply is complete for its part, so the old content is cleared before the
 * new is stored. Rankings of today and of earlier days share one conversion of their entries. When
 * a day is settled, the push brings no data that is used; it raises an event and asks for the log.
 */
#include "families/CompetitionMessages.h"

#include "core/events/Ranks.h"
#include "features/ranks/CompetitionManager.h"
#include "net/requests/ChallengeRequests.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"

namespace {

// Serves 2625 and 2626, so both Entry tables need these six names; the "key" of 2626 is left to
// its caller. The values are placed by position and must follow the members of
// CompetitionRankInfo.
CompetitionRankInfo CompetitorOf(const ActionResult& entry)
{
    return { entry.Get<int>("rank"), entry.Get<int>("userId"), entry.Get<std::string>("name"), entry.Get<int>("score"),
        entry.Get<int>("topActorId"), entry.Get<int>("groupType") };
}

/// Today's ranking.
struct Action2625 final : Message<Action2625, 2625> {
    static constexpr Field Entry[] = { { "rank", Int32 }, { "userId", Int32 }, { "name", String }, { "score", Int32 },
        { "topActorId", Int32 }, { "groupType", Int32 } };
    static constexpr Field Reply[] = { { "entries", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        // A reference to the manager's own list: clearing and appending change it in place, and
        // the order of the reply is kept.
        CompetitionManager::Ranking& today = CompetitionManager::Instance().rankInfoList;
        today.clear();
        std::ranges::transform(reply.GetList("entries"), std::back_inserter(today), CompetitorOf);
        SendEvent(EID_CompetitionRankUpdate);
    }
};

/// How the earlier days have ended.
struct Action2626 final : Message<Action2626, 2626> {
    static constexpr Field Entry[] = { { "key", Int32 }, { "rank", Int32 }, { "userId", Int32 }, { "name", String },
        { "score", Int32 }, { "topActorId", Int32 }, { "groupType", Int32 } };
    static constexpr Field Reply[] = { { "entries", List, Entry } };
    void Apply(const ActionResult& reply) override
    {
        auto& days = CompetitionManager::Instance().logInfoDic;
        days.Clear();
        for (const ActionResult& entry : reply.GetList("entries")) {
            // Groups the entries by "key"; the first entry of a key creates its list. Keys 3, 3
            // and 5 give two lists, one with two competitors and one with one. No event is sent
            // afterwards.
            days[entry.Get<int>("key")].push_back(CompetitorOf(entry));
        }
    }
};

/// Takes a `CompetitionAward`; "param" names one for a score.
struct Action2627 final : Message<Action2627, 2627> {
    static constexpr Field Request[] = { { "type", Int32 }, { "param", Int32 } };
};

/// Push: the player's score, and what he has taken.
struct Action2628 final : Message<Action2628, 2628> {
    static constexpr Field Taken[] = { { "id", Int32 } };
    static constexpr Field Reply[]
        = { { "mysmallAward", Int32 }, { "myWorship", Int32 }, { "myScore", Int32 }, { "taken", List, Taken } };
    void Apply(const ActionResult& reply) override
    {
        CompetitionManager& competition = CompetitionManager::Instance();
        competition.mysmallAward = reply.Get<int>("mysmallAward");
        competition.myWorship = reply.Get<int>("myWorship");
        competition.myScore = reply.Get<int>("myScore");
        // The push names all that was taken, so without this the ids of the push before would be
        // listed again.
        competition.myScoreAwardList.clear();
        for (const ActionResult& award : reply.GetList("taken")) {
            competition.myScoreAwardList.push_back(award.Get<int>("id"));
        }
        SendEvent(EID_CompetitionAwardUpdate);
    }
};

/// Push: a day has been settled.
struct Action2629 final : Message<Action2629, 2629> {
    void Apply(const ActionResult&) override
    {
        // Goes out before the log is even requested, so a listener can't count on finding the
        // settled day in logInfoDic yet.
        SendEvent(EID_CompetitionLogUpdate);
        NetManager::RequestCompetitionLog();
    }
};

}

void AddCompetitionMessages(ActionFactory& all)
{
    all.Add<Action2625, Action2626, Action2627, Action2628, Action2629>();
}
