/*
 * Turns the server's replies and pushes about rank awards, rank lists and likes into state held by
 * the RankAwardManager singleton, then tells the screens by event. Each Action pairs static field
 * tables, which describe what is sent and read, with an Apply that copies the decoded reply into
 * the manager. Stores come before the events, so a listener that reads the manager finds the new
 * data. Award states and red dots travel as compact text, which MarksByAward turns into a
 * dictionary. AddHonorMessages registers the types with the factory.
 */
#include "families/HonorMessages.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerScores.h"
#include "core/player/RankRecords.h"
#include "features/ranks/RankAwardManager.h"
#include "net/Net.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "util/text/Language.h"

namespace {

RankAwardManager& Honors() { return RankAwardManager::Instance(); }

/// "award,mark;…". A part without its comma is left out, and the others stay.
Dict<int, int> MarksByAward(std::string_view text)
{
    Dict<int, int> marks;
    for (const std::string_view part : Text::SplitViews(text, ';')) {
        // For "3,1;7;9,0" the result is 3 to 1 and 9 to 0: the part "7" gives only one piece and
        // is skipped. Pieces after the second are ignored.
        if (const auto pair = Text::SplitViews(part, ','); pair.size() >= 2) {
            marks.Set(NumberOr(pair[0]), NumberOr(pair[1]));
        }
    }
    return marks;
}

/// Who has reached the awards of a kind.
struct Action2552 final : Message<Action2552, 2552> {
    static constexpr Field Request[] = { { "type", Int32 } };
    static constexpr Field Reacher[]
        = { { "id", Int32 }, { "userId", Int32 }, { "reachTime", Int64 }, { "name", String } };
    static constexpr Field Reply[] = { { "type", Int32 }, { "reachers", List, Reacher } };
    void Apply(const ActionResult& reply) override
    {
        // A type of 0 or below stores nothing, yet the event after this block is still sent, so a
        // waiting screen hears of the reply either way.
        if (const int type = reply.Get<int>("type"); type > 0) {
            std::vector<RankAwardInfo> reachers;
            for (const ActionResult& each : reply.GetList("reachers")) {
                reachers.push_back({ each.Get<int>("id"), each.Get<int>("userId"), each.Get<int64_t>("reachTime"),
                    each.Get<std::string>("name") });
            }
            // The whole list of this kind is replaced, and before UpdateAwardRed runs, so the
            // update works on the new list. `reachers` is moved from and must not be read
            // afterwards.
            Honors().rankAwardDic.Set(type, std::move(reachers));
            Honors().UpdateAwardRed();
        }
        SendEvent(EID_RankAwardPlayerInfo);
    }
};

/// Takes the award `id`, or all of the kind `type`.
struct Action2553 final : Message<Action2553, 2553> {
    static constexpr Field Request[] = { { "type", Int32 }, { "id", Int32 } };
    static constexpr Field Reply[] = { { "states", String } };
    void Apply(const ActionResult& reply) override
    {
        // The new states replace the old dictionary as a whole and are not merged into it. Text
        // without a usable pair leaves the old states as they were.
        if (Dict<int, int> states = MarksByAward(reply.Get<std::string>("states")); !states.Empty()) {
            Honors().getRankAwardState = std::move(states);
        }
        Honors().UpdateAwardRed();
        // The event goes out only when the message is not being applied as a push, since it would
        // open the list of awards without the player asking for it.
        if (!Net::Instance().AppliesPush()) { // the list of awards opens at it
            SendEvent(EID_RankAwardPlayerInfo);
        }
    }
};

struct Action2554 final : Message<Action2554, 2554> {
    static constexpr Field Reply[] = { { "firstPlayers", String } };
    void Apply(const ActionResult& reply) override
    {
        Honors().UpdateFirstPlayerInfo(reply.Get<std::string>("firstPlayers"));
    }
};

/// Push: the awards that have a red dot.
struct Action2555 final : Message<Action2555, 2555> {
    static constexpr Field Reply[] = { { "marks", String } };
    void Apply(const ActionResult& reply) override
    {
        // As with the states of 2553, a usable text replaces all marks at once. An empty one
        // changes nothing, so the red dots are not worked out again either.
        if (Dict<int, int> marks = MarksByAward(reply.Get<std::string>("marks")); !marks.Empty()) {
            Honors().AwardRedDic = std::move(marks);
            Honors().UpdateAwardRed();
        }
    }
};

/// One list, and the player's place in it.
struct Action2556 final : Message<Action2556, 2556> {
    static constexpr Field Request[] = { { "rank_type", Int32 }, { "award_type", Int32 } };
    static constexpr Field Entry[] = { { "id", Int32 }, { "name", String }, { "value", Int32 },
        { "guild_name", String }, { "level", Int32 }, { "likeCount", Int32 }, { "topDays", Int32 },
        { "extraParam1", Int32 }, { "extraParam2", Int32 }, { "extraParam3", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Entry }, { "rank_type", Int32 }, { "my_score", Int32 },
        { "my_rank", Int32 }, { "my_extraParam1", Int32 }, { "my_extraParam2", Int32 }, { "my_extraParam3", Int32 } };

    /// Robots are named by a language text.
    static RankPlayerInfo PlayerOf(const ActionResult& entry)
    {
        const auto name = entry.Get<std::string>("name");
        // A name that reads as a number other than 0 is taken as the id of a language text, and
        // that text becomes the shown name. With 0 the name is kept as it was sent.
        const int text = NumberOr(name);
        return { entry.Get<int>("id"), text != 0 ? Util::GetLanguageStr(text) : name, entry.Get<int>("value"),
            entry.Get<std::string>("guild_name"), entry.Get<int>("level"), entry.Get<int>("likeCount"),
            entry.Get<int>("topDays"), entry.Get<int>("extraParam1"), entry.Get<int>("extraParam2"),
            entry.Get<int>("extraParam3") };
    }

    void Apply(const ActionResult& reply) override
    {
        // Nothing of this reply is put into the object. It is only made to exist before
        // EID_OtherRankUpdate goes out, the same event that reply 2061 sends after filling it.
        if (!PlayerScores::Instance().my_otherRankData) {
            PlayerScores::Instance().my_otherRankData = MakePtr<PlayerScores::OtherRankData>();
        }
        std::vector<RankPlayerInfo> players;
        for (const ActionResult& entry : reply.GetList()) {
            RankPlayerInfo next = PlayerOf(entry);
            // An id stands once in the list. The first entry keeps its place and its other fields,
            // and only its value can rise: id 5 with 80 and later id 5 with 95 leave one entry
            // with 95 at the first position. The list is not sorted here, so the order is the
            // server's.
            if (const auto twin = std::ranges::find(players, next.id, &RankPlayerInfo::id); twin != players.end()) {
                twin->value = std::max(twin->value, next.value);
            } else {
                players.push_back(std::move(next));
            }
        }
        const int list = reply.Get<int>("rank_type");
        Honors().RankPlayerInfoDic.Set(list, std::move(players));
        // The rank comes first and the score second in this record, while the one that 2061 stores
        // in otherRankDic starts with the score. Keep the two orders apart when changing either.
        Honors().MyRankInfoDic.Set(list,
            { reply.Get<int>("my_rank"), reply.Get<int>("my_score"), reply.Get<int>("my_extraParam1"),
                reply.Get<int>("my_extraParam2"), reply.Get<int>("my_extraParam3") });
        SendEvent(EID_OtherRankUpdate);
    }
};

/// Likes a player. With "reset" it tells all of today's likes.
struct Action2622 final : Message<Action2622, 2622> {
    static constexpr Field Request[] = { { "type", Int32 }, { "userId", Int32 } };
    // Each like has the same two fields as the request, so the table `Request` serves as the
    // description of the list's entries too.
    static constexpr Field Reply[] = { { "reset", Int32 }, { "likes", List, Request }, { "addMoney", Int64 } };
    void Apply(const ActionResult& reply) override
    {
        const auto param = MakePtr<HonorLikeParam>();
        param->isReset = reply.Get<int>("reset") > 0;
        param->addMoney = reply.Get<int64_t>("addMoney");
        // Clearing has to come before the loop, which only appends. If type 1 holds user 10 and
        // the reply brings user 11, the result is 10 and 11 without a reset, and 11 alone with
        // one.
        if (param->isReset) {
            Honors().likeDic.Clear();
        }
        for (const ActionResult& like : reply.GetList("likes")) {
            Honors().likeDic[like.Get<int>("type")].push_back(like.Get<int>("userId"));
        }
        // The parameter carries what likeDic can't tell: whether the likes were reset and how much
        // money was added.
        SendEvent(EID_HonorRankLikeReset, param);
    }
};

}

void AddHonorMessages(ActionFactory& all)
{
    all.Add<Action2552, Action2553, Action2554, Action2555, Action2556, Action2622>();
}
