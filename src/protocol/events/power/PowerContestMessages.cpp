/*
 * Stores the player's power, the rankings and the taken awards of five contests through four
 * shared templates. Each PowerContest names, by pointers to members, which fields of PlayerPower
 * belong to it, so one Apply serves them all. The concrete actions add the message number, the
 * name of the request field and, for book and beast, one more number in the push. Reports and
 * rankings are stored without an event; a push stores power and awards and then raises one.
 */
#include "families/PowerContestMessages.h"

#include "core/events/Events.h"
#include "core/player/PlayerPower.h"
#include "features/events/power/PowerContest.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"

// Each of the five contests has the same four messages.
namespace {

// Contest is a reference fixed at compile time, so it must name an object with static storage. The
// request is left to the concrete action, because its field has a different name in each contest.
template <class Self, int Id, const PowerContest& Contest> struct PowerReport : Message<Self, Id> {
    static constexpr Wire::Field Reply[] = { { "power", Wire::Int32 } };
    // Contest.power is resolved first and gives a pointer to a member, which .* then applies to
    // the player. For kBook and kStar the same line can therefore write different fields.
    void Apply(const ActionResult& reply) override { PlayerPower::Instance().*Contest.power = reply.Get<int>("power"); }
};

template <class Self, int Id, const PowerContest& Contest> struct PowerRanking : Message<Self, Id> {
    static constexpr Wire::Field RankData[] = { { "UserId", Wire::Int32 }, { "Rank", Wire::Int32 },
        { "Power", Wire::Int32 }, { "Name", Wire::String }, { "GuildName", Wire::String } };
    static constexpr Wire::Field Reply[] = { { "rankList", Wire::PlainList, RankData } };
    void Apply(const ActionResult& reply) override
    {
        // The new ranking replaces the old one as a whole.
        PlayerPower::Instance().*Contest.ranking = PowerContest::ReadRanking(reply.GetList("rankList"));
    }
};

/// What he has taken comes with the contest's `PowerPush`.
template <class Self, int Id> struct PowerClaim : Message<Self, Id> {
    static constexpr Wire::Field Request[] = { { "AwardId", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "done", Wire::Bool } };
};

// The only one of the four templates that raises an event; it is also where a claim becomes
// visible in the player's data.
template <class Self, int Id, const PowerContest& Contest> struct PowerPush : Message<Self, Id> {
    static constexpr Wire::Field Award[] = { { "id", Wire::Int32 } };
    static constexpr Wire::Field Reply[] = { { "power", Wire::Int32 }, { "awardList", Wire::PlainList, Award } };
    void Apply(const ActionResult& reply) override
    {
        PlayerPower& player = PlayerPower::Instance();
        // In the lines below, the brackets around the .* expression are needed, because a call
        // such as clear() would otherwise bind to Contest.taken first. The list is emptied before
        // it is filled, so awards do not pile up over repeated pushes.
        player.*Contest.power = reply.Get<int>("power");
        (player.*Contest.taken).clear();
        for (const ActionResult& award : reply.GetList("awardList")) {
            (player.*Contest.taken).push_back(award.Get<int>("id"));
        }
        // All contests share this event, and it does not say which one changed. In a template the
        // base depends on Self, so SendEvent is found only through this.
        this->SendEvent(EID_refreshBookPowerAward);
    }
};

struct Action5018 final : PowerReport<Action5018, 5018, PowerContest::kBook> {
    static constexpr Field Request[] = { { "BookPower", Int32 } };
};
struct Action5019 final : PowerRanking<Action5019, 5019, PowerContest::kBook> { };
struct Action5020 final : PowerClaim<Action5020, 5020> { };
struct Action5021 final : PowerPush<Action5021, 5021, PowerContest::kBook> {
    // Hides the template's Reply. It repeats "power" and "awardList" because PowerPush::Apply
    // still reads them.
    static constexpr Field Reply[] = { { "power", Int32 }, { "oldPower", Int32 }, { "awardList", PlainList, Award } };
    void Apply(const ActionResult& reply) override
    {
        // Stored before the shared part, which ends by raising the event; listeners then see old
        // and new power together.
        PlayerPower::Instance().OldBookPower = reply.Get<int>("oldPower");
        PowerPush::Apply(reply);
    }
};

struct Action5055 final : PowerReport<Action5055, 5055, PowerContest::kStar> {
    static constexpr Field Request[] = { { "StarPower", Int32 } };
};
struct Action5058 final : PowerRanking<Action5058, 5058, PowerContest::kStar> { };
struct Action5061 final : PowerClaim<Action5061, 5061> { };
struct Action5064 final : PowerPush<Action5064, 5064, PowerContest::kStar> { };

// The star, prop and weapon contests share one block of numbers ordered by kind: reports are 5055
// to 5057, rankings 5058 to 5060, claims 5061 to 5063 and pushes 5064 to 5066.
struct Action5056 final : PowerReport<Action5056, 5056, PowerContest::kProp> {
    static constexpr Field Request[] = { { "PropPower", Int32 } };
};
struct Action5059 final : PowerRanking<Action5059, 5059, PowerContest::kProp> { };
struct Action5062 final : PowerClaim<Action5062, 5062> { };
struct Action5065 final : PowerPush<Action5065, 5065, PowerContest::kProp> { };

struct Action5057 final : PowerReport<Action5057, 5057, PowerContest::kWeapon> {
    static constexpr Field Request[] = { { "WeaponPower", Int32 } };
};
struct Action5060 final : PowerRanking<Action5060, 5060, PowerContest::kWeapon> { };
struct Action5063 final : PowerClaim<Action5063, 5063> { };
struct Action5066 final : PowerPush<Action5066, 5066, PowerContest::kWeapon> { };

struct Action5072 final : PowerReport<Action5072, 5072, PowerContest::kBeast> {
    static constexpr Field Request[] = { { "BeastPower", Int32 } };
};
struct Action5073 final : PowerRanking<Action5073, 5073, PowerContest::kBeast> { };
struct Action5074 final : PowerClaim<Action5074, 5074> { };
struct Action5075 final : PowerPush<Action5075, 5075, PowerContest::kBeast> {
    static constexpr Field Reply[] = { { "power", Int32 }, { "count", Int32 }, { "awardList", PlainList, Award } };
    void Apply(const ActionResult& reply) override
    {
        // The count goes in first for the same reason as the old power of the book contest: the
        // shared Apply raises the event.
        PlayerPower::Instance().BeastCount = reply.Get<int>("count");
        PowerPush::Apply(reply);
    }
};

}

// Each line registers one contest, in the order report, ranking, claim, push.
void AddPowerContestMessages(ActionFactory& all)
{
    all.Add<Action5018, Action5019, Action5020, Action5021>();
    all.Add<Action5055, Action5058, Action5061, Action5064>();
    all.Add<Action5056, Action5059, Action5062, Action5065>();
    all.Add<Action5057, Action5060, Action5063, Action5066>();
    all.Add<Action5072, Action5073, Action5074, Action5075>();
}
