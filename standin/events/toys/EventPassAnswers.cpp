/*
 * Runs two passes by the same rules, each described by one row of kEventPasses. The player earns
 * points through deeds, and each level he reaches has a common award and, if he bought the pass, a
 * super one. RunningRound is the gate to all of this: it closes a round whose time is over, mails
 * what was left in it and opens the next. Code that reads or adds points for a round has to call
 * it first, because it may reset them. The end of the event closes the round through EndRound as
 * well.
 */
#include "families/EventPassAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/events/Activities.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/TokenTables.h"

namespace {

struct PassTrack {
    int type, event, product, push;
    std::string_view points; // the player's value
    int pointsCode;
    Deed earnedBy;
    int pointsPerDeed, veteranPoints;
};

constexpr PassTrack kEventPasses[] = {
    { 1, EEventType::TuPoZhanLing, 80004, 2493, "jadeCoin", 1024, Deeds::kRescueFought, 10, 70 },
    { 2, EEventType::HunPoZhanLing, 80003, 2494, "soulCoin", 1025, Deeds::kMissionDone, 2, 50 },
};

struct PassRound {
    void Keep(Keeper& keep) { keep(keep.Ahead(end), bought, common, super, points); }
    // Also tells rounds apart: RunningRound compares it with the end it works out. The default
    // value means that no round was ever opened.
    DateTime end;
    bool bought = false;
    std::set<int> common, super; // the levels taken
    int64_t points = 0; // when it ended
};

struct PassRounds {
    static constexpr auto kSavedAs = "eventPasses";
    void Keep(Keeper& keep) { keep(byType, before); }
    std::map<int, PassRound> byType;
    std::map<int, PassRound> before; // the last that ended; an evening with a wrong date ends none for good
};

std::vector<const IDataTokenFather*> PassLevels(const PassTrack& track)
{
    // The two tables have different row types, so the rows are handed out as pointers to their
    // common base.
    std::vector<const IDataTokenFather*> levels;
    const auto add = [&](const IDataTokenFather& row) { levels.push_back(&row); };
    // Every type but 1 reads the soul table, so a third pass would need its own branch.
    if (track.type == 1) {
        std::ranges::for_each(Rules::Rows<TableJadeToken>(), add);
    } else {
        std::ranges::for_each(Rules::Rows<TableSoulToken>(), add);
    }
    return levels;
}

void SetPassPoints(Player& player, const PassTrack& track, int64_t points)
{
    player.Set(track.points, points);
    player.Push(2004, { { "currency_type", track.pointsCode }, { "value", points } });
}

/// Ends the round. Gives what he reached in it and didn't take.
Rewards::Items EndRound(Player& player, const PassTrack& track)
{
    PassRound& round = player.State<PassRounds>().byType[track.type];
    // Kept in the round, because the player's own value is about to be used for the next one.
    round.points = player.Number(track.points);
    Rewards::Items untaken;
    for (const IDataTokenFather* row : PassLevels(track)) {
        const auto id = static_cast<int>(row->level);
        // A round that was never opened gives nothing, whatever the points are.
        if (round.end != DateTime() && round.points >= row->needCount) {
            // The insertion marks the level as taken, so ending the same round twice gives its
            // awards once.
            Rewards::Add(untaken,
                Rewards::FromTable(round.common.insert(id).second ? IntLists { row->commonAward } : IntLists()));
            Rewards::Add(untaken,
                Rewards::FromTable(round.bought && round.super.insert(id).second ? row->superAward : IntLists()));
        }
    }
    return untaken;
}

/// Nothing while the event doesn't run. It is cut into rounds of four weeks, each of which begins without points.
Maybe<PassRound> RunningRound(Player& player, const PassTrack& track)
{
    constexpr int kRoundDays = 28;
    const auto run = Activities::Running(player, track.event);
    if (!run) {
        return nullptr;
    }
    // On the 30th day after the start, 30 / 28 makes one past round, so the current one ends 56
    // days after the start, or with the event if that is sooner.
    const int past = (ServerTime::Today() - ServerTime::DayOf(run->start)) / kRoundDays;
    const DateTime end = std::min(run->start.AddDays((past + 1) * kRoundDays), run->end);
    PassRounds& rounds = player.State<PassRounds>();
    PassRound& round = rounds.byType[track.type];
    if (round.end != end) {
        // Must come before the swap, as EndRound works on the round that is still in byType.
        Mail::SendUntaken(player, Activities::NameOf(track.event), EndRound(player, track));
        // The ended round is put aside, and the one put aside earlier comes back. If that has the
        // wanted end, as when the date jumped ahead and then returned, it goes on with its points,
        // its levels and its purchase. Otherwise a blank one replaces it.
        std::swap(round, rounds.before[track.type]);
        if (round.end != end) {
            round = { .end = end };
        }
        SetPassPoints(player, track, round.points);
    }
    // Points into the player's state, so what a caller changes in it stays.
    return &round;
}

void PushEventPass(Player& player, const PassTrack& track)
{
    const Maybe<PassRound> round = RunningRound(player, track);
    if (!round) {
        return;
    }
    ActionParam::List levels;
    for (const IDataTokenFather* row : PassLevels(track)) {
        const auto id = static_cast<int>(row->level);
        levels.push_back({ { "tokenId", id }, { "common", int { round->common.contains(id) } },
            { "super", int { round->super.contains(id) } } });
    }
    // The field called startTime carries the end of the round.
    player.Push(track.push, { { "startTime", round->end }, { "bought", int { round->bought } }, { "levels", levels } });
}

ActionParam TakePassLevel(Call& call)
{
    Player& player = call.Who();
    const auto track = std::ranges::find(kEventPasses, call.Int("tokenType"), &PassTrack::type);
    Require(track != std::end(kEventPasses));
    // Fetched before the points are checked, since opening a new round resets them.
    PassRound& round = Need(RunningRound(player, *track));
    const int id = call.Int("tokenId");
    const auto levels = PassLevels(*track);
    const auto level = std::ranges::find(levels, static_cast<uint32_t>(id), &IDataTokenFather::level);
    const bool isSuper = call.Int("isSuper") > 0;
    Require(level != levels.end() && player.Number(track->points) >= (*level)->needCount && (!isSuper || round.bought));
    // Comes after the other checks, so a refused level isn't marked as taken. A level that was
    // taken before is refused here.
    Require((isSuper ? round.super : round.common).insert(id).second);
    Rewards::Present(call, Rewards::FromTable(isSuper ? (*level)->superAward : IntLists { (*level)->commonAward }));
    PushEventPass(player, *track);
    return {};
}

ProductKind EventPassOnSale(const PassTrack& track)
{
    const auto offers = [&track](Player& player, const Order& order) {
        // RunningRound can end a round and send mail, so it is called only for this pass's own
        // product.
        const Maybe<PassRound> round = order.id == track.product ? RunningRound(player, track) : nullptr;
        return round && !round->bought;
    };
    const auto deliver = [&track](Player& player, const Order&) {
        Need(RunningRound(player, track)).bought = true;
        PushEventPass(player, track);
        // The purchase brings no items by itself. It opens the super side of all levels reached in
        // this round, also those whose common award is taken.
        return Rewards::Items {};
    };
    return { offers, deliver };
}

void EarnPassPoints(Player& player, const PassTrack& track, int points)
{
    // Called first so that the points count for the current round. Added before, they would go to
    // the old one and be reset with it.
    if (RunningRound(player, track)) {
        SetPassPoints(player, track, player.Number(track.points) + points);
    }
}

}

void AddEventPassAnswers(Answers& answers)
{
    answers.Add(2495, TakePassLevel);
    for (const PassTrack& track : kEventPasses) {
        answers.products.push_back(EventPassOnSale(track));
        answers.onTellOpen += [&track](Player& player) {
            // Sets the value to itself, just to send it to the client.
            SetPassPoints(player, track, player.Number(track.points));
            PushEventPass(player, track);
        };
        answers.onEventEnds[track.event] +=
            [&track](Player& player, Rewards::Items& untaken) { Rewards::Add(untaken, EndRound(player, track)); };
        answers.OnDeed(track.earnedBy) +=
            [&track](Player& player, int times, int) { EarnPassPoints(player, track, times * track.pointsPerDeed); };
        answers.onVeteran += [&track](Player& player) { EarnPassPoints(player, track, track.veteranPoints); };
    }
}
