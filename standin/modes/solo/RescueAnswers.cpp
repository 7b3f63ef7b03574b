/*
 * Runs a map that is drawn anew for each day and crossed column by column from a finished start to
 * a boss. Choosing an event closes the rest of its column; finishing it opens the ways to the next
 * column. Finds are finished as soon as they are chosen, while fights wait until their result is
 * settled and then offer a buff. All answers share the player's saved map, and a new one is drawn
 * only when the map is pushed on another day.
 */
#include "families/RescueAnswers.h"

#include "features/modes/RescuePath.h"
#include "settings/Animals.h"
#include "settings/ItemSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/modes/solo/RescueDeeds.h"
#include "tables/modes/RescueTables.h"
#include "util/text/ServerText.h"

#include <set>

namespace {

using namespace RescuePath;

// An event starts as `kOpen`. It becomes `kChosen` and then `kDone`, or `kPassedOver` when another
// one in its column is entered.
struct MapEvent {
    void Keep(Keeper& keep) { keep(kind, column, row, state, values, buffs, picked); }
    int kind = 0, column = 0, row = 0, state = kOpen;
    std::string values; // an animal's, or a fight's score
    std::vector<int> buffs; // that a fight offers
    // 0 until a buff is picked, which is how `PickBuff` knows that the offer still stands.
    int picked = 0;
};

struct RescueMap {
    static constexpr auto kSavedAs = "rescue";
    void Keep(Keeper& keep) { keep(day, events, buffs, hurt, pagers, crossed, captive, rewarded, unfinished); }

    // The reference points into `events`, so it must not be used after `DrawMap` has replaced the
    // map. A place that is not on the map is refused, as is any place before the first draw.
    MapEvent& At(int column, int row)
    {
        const auto found = std::ranges::find_if(
            events, [=](const MapEvent& event) { return event.column == column && event.row == row; });
        Require(found != events.end());
        return *found;
    }
    // An event can be entered if it is open and a finished one in the column before has a way to
    // its row. The start is drawn as done, so the second column can be reached at once.
    bool LeadsTo(const MapEvent& next) const
    {
        return next.state == kOpen && std::ranges::any_of(events, [&](const MapEvent& from) {
            return from.state == kDone && from.column + 1 == next.column && Way(from.column, from.row, next.row) > 0;
        });
    }
    /// Nobody chooses the boss.
    bool IsUnderWay(const MapEvent& fight) const
    {
        return fight.state == kChosen || (fight.kind == kBoss && LeadsTo(fight));
    }
    // Built from `captive` each time, so what is told, what is taken and what is handed over at
    // the end of the day agree for the same map.
    IntLists BossAward() const
    {
        return { { captive, 10 }, { Rewards::kPaidDiamonds, 50 }, { GameDefines::PagerId, 1 } };
    }

    // -1 stands for no map yet; `PushMap` draws one whenever this differs from today.
    int day = -1; // on which it was drawn
    std::vector<MapEvent> events; // column by column
    std::vector<int> buffs;
    std::set<int> hurt;
    // `pagers` counts for this map only, while `crossed` counts beaten bosses and is carried from
    // map to map.
    int pagers = 0, crossed = 0;
    int captive = 0; // the pieces that the boss keeps
    // Turns 1 once the boss award was taken or handed over at the end of the day.
    int rewarded = 0;
    int unfinished = 0; // a kind of fight that was under way when the map before this one ended
};

template <class Numbers> ActionParam::List AsRecords(const Numbers& numbers)
{
    ActionParam::List records;
    for (const int number : numbers) {
        records.push_back({ { "id", number } });
    }
    return records;
}

ActionParam::List ToldEvents(const RescueMap& map)
{
    ActionParam::List told;
    for (const MapEvent& event : map.events) {
        // A fight with the score 4175, the buffs 3, 7 and 9 and none picked is told as
        // "4175;3,7,9;0". The indices rely on `DrawBuffs` giving exactly three.
        const std::vector<int>& b = event.buffs;
        told.push_back(
            { { "eventId", event.kind }, { "posId", event.column }, { "subId", event.row }, { "state", event.state },
                { "extraParam",
                    b.empty() ? event.values
                              : Format("{0};{1},{2},{3};{4}", event.values, b[0], b[1], b[2], event.picked) } });
    }
    return told;
}

// Draws three different buffs: the weight of a drawn one is set to 0, so 5, 3, 2 becomes 5, 0, 2
// after the second was drawn. The table must therefore have at least three rows with a weight
// above 0.
std::vector<int> DrawBuffs(Realm& realm)
{
    const auto rows = Rules::Rows<TableRescueBuff>();
    std::vector<int> weights, drawn;
    std::ranges::transform(rows, std::back_inserter(weights), &DataRescueBuff::weight);
    while (drawn.size() < 3) {
        const size_t index = realm.DrawByWeight(weights);
        weights[index] = 0;
        drawn.push_back(static_cast<int>(rows[index].buffId));
    }
    return drawn;
}

/// Columns of fights and of finds take turns, so every way has some of each.
void DrawMap(Player& player)
{
    constexpr int kHighestScore = 5000, kScores = 40; // the second: of a column, from day to day
    Realm& realm = player.realm;
    const int today = realm.Draw(0, kScores - 1);
    const auto anyAnimal = [&] { return Species { realm.Draw(1, std::size(Animals::kAll)) }; };
    RescueMap& map = player.State<RescueMap>();
    // Looked up before the map is replaced, as it points into the old events.
    const auto fight = std::ranges::find_if(map.events, [&](const MapEvent& event) { return map.IsUnderWay(event); });
    // The new map is built completely before it is assigned, so `crossed` and `fight->kind` are
    // still read from the old one. Fields not named here, such as buffs, hurt, pagers and
    // rewarded, go back to their defaults. A fight left over from an even older map is forgotten.
    map = { .day = ServerTime::Today(),
        .crossed = map.crossed,
        .captive = Animals::PieceItem(anyAnimal()),
        .unfinished = fight == map.events.end() ? 0 : fight->kind };
    for (int column = 1; column <= kLastColumn; ++column) {
        for (int row = 1; row <= EventsIn(column); ++row) {
            MapEvent event { .column = column, .row = row };
            // With a `score_normal` of 8000, column 4 and a draw of 15 this is 4000 + 160 + 15 =
            // 4175. The draw stays below `kScores`, so each column scores higher than the one
            // before it on the same map.
            const int score = std::min(player.Int("score_normal") / 2, kHighestScore) + column * kScores + today;
            if (column == 1) {
                event.kind = kStart;
                event.state = kDone;
            } else if (column == kLastColumn) {
                event.kind = kBoss;
                event.values = ToText(score);
            } else if (column % 2 == 0) {
                // Plain and hard fights alternate by row, and the pattern flips at the next column
                // of fights: row 1 is `kFight` in column 2 and `kHardFight` in column 4.
                event.kind = (row + column / 2) % 2 == 0 ? kFight : kHardFight;
                event.values = ToText(score);
                event.buffs = DrawBuffs(realm);
            } else if (row == 2 && column < 7) {
                event.kind = kAnimal;
                event.values = Format("{0};{1};0", Animals::Type(anyAnimal()), player.Level());
            } else {
                event.kind = row == 2 ? kSpring : realm.Draw(kParcel, kChest);
            }
            map.events.push_back(std::move(event));
        }
    }
}

void PushMap(Player& player)
{
    RescueMap& map = player.State<RescueMap>();
    // The draw waits until the map is pushed, so other answers may still work on yesterday's map
    // after the day has turned.
    if (map.day != ServerTime::Today()) {
        DrawMap(player);
    }
    std::string award;
    for (const Ints& item : map.BossAward()) {
        award += Format("{0},{1};", item[0], item[1]);
    }
    player.Push(2467,
        { { "nextRefreshTime", ServerTime::StartOf(map.day + 1).Ticks() }, { "bossAward", award },
            { "isGet", map.rewarded }, { "events", ToldEvents(map) }, { "pagerUseCount", map.pagers },
            { "rescueTurnCount", map.crossed }, { "buffs", AsRecords(map.buffs) }, { "hurt", AsRecords(map.hurt) },
            { "onlineDays", player.DayOfLife() } });
}

void PushHurt(Player& player) { player.Push(2470, { { "hurt", AsRecords(player.State<RescueMap>().hurt) } }); }

// Closes the whole column first and then marks the chosen event, which is in that column too; the
// other way round it would be passed over itself. `chosen` must be an element of `map.events`.
void Enter(RescueMap& map, MapEvent& chosen)
{
    for (MapEvent& event : map.events) {
        event.state = event.column == chosen.column ? kPassedOver : event.state;
    }
    chosen.state = kChosen;
}

/// Adds what it gives to `award`.
void Finish(Player& player, MapEvent& event, Rewards::Items& award)
{
    RescueMap& map = player.State<RescueMap>();
    // The start is column 1, so column 2 is reported as step 1.
    player.Did(Deeds::kRescueWalked, 1, event.column - 1);
    event.state = kDone;
    map.crossed += event.kind == kBoss;
    if (event.kind == kSpring) {
        map.hurt.clear();
    }
    for (const Floats& item : Need(Rules::Find<TableRescueMode>(event.kind)).award) {
        for (const auto& [id, count] : Rewards::FromTable({ { ToInt(item.at(0)), ToInt(item.at(1)) } })) {
            award[id] += count;
        }
    }
}

ActionParam ChooseEvent(Call& call)
{
    RescueMap& map = call.Who().State<RescueMap>();
    const auto changes = ServerText::Entries(call.Text("eventStr"), 4); // column, kind, row, state
    // The list may also name the events passed over, so the first entry with another state is the
    // choice. Its kind is not used; the event on the map decides that.
    const auto change = std::ranges::find_if(changes, [](const Ints& each) { return each[3] != kPassedOver; });
    Require(change != changes.end());
    MapEvent& event = map.At((*change)[0], (*change)[2]);
    // Must be checked before `Enter`, which overwrites the states that it reads.
    Require(map.LeadsTo(event));
    Enter(map, event);
    // A fight stays `kChosen` until `SettleRescueFight`. Anything else is over now, and the hurt
    // are pushed because a spring may have healed them.
    if (!IsFight(event.kind)) {
        Rewards::Items award;
        Finish(call.Who(), event, award);
        Rewards::Present(call, award);
        PushHurt(call.Who());
    }
    return { { "events", ToldEvents(map) }, { "isShowAnimation", 1 } };
}

/// The map may have changed since the fight began; it still pays. A result that is told again is answered again.
ActionParam SettleRescueFight(Call& call)
{
    Player& player = call.Who();
    RescueMap& map = player.State<RescueMap>();
    // The place must exist on the present map even when the fight belongs to the last one;
    // `onTheLast` is filled from the call alone.
    MapEvent &onThisMap = map.At(call.Int("posId"), call.Int("subId")),
             onTheLast { .kind = call.Int("eventId"), .column = call.Int("posId") };
    const bool underWay = map.IsUnderWay(onThisMap);
    // Neither map has this fight open, so it can only be a repeat: it must match a finished event
    // of the same kind, and it is answered without award, hurt or deeds.
    if (!underWay && (map.unfinished == 0 || map.unfinished != onTheLast.kind)) {
        Require(onThisMap.state == kDone && onThisMap.kind == onTheLast.kind);
        player.Push(2469, { { "events", ToldEvents(map) } });
        return { { "win", 1 }, { "type", call.Int("type") } };
    }
    MapEvent& fight = underWay ? onThisMap : onTheLast;
    // Cleared whatever the result, so a fight from the last map is settled at most once. A lost
    // fight on this map keeps its state and can be fought again.
    map.unfinished = 0;
    const bool won = call.Int("isWin") > 0, onMap = call.Int("type") > 0;
    const std::vector<int> hurt = ServerText::Numbers(call.Text("hurtStr"));
    map.hurt.insert(hurt.begin(), hurt.end());
    if (won) {
        Rewards::Items award;
        Finish(player, fight, award);
        onMap ? Rewards::Present(call, award) : Rewards::Give(player, award);
    }
    player.Did(Deeds::kRescueFought);
    player.Push(2469, { { "events", ToldEvents(map) } });
    PushHurt(player);
    // `hurtCount` is what this call sent, not the size of `map.hurt`, which also holds those hurt
    // earlier.
    return { { "win", won ? 1 : 0 }, { "hurtCount", static_cast<int>(hurt.size()) }, { "type", onMap ? 1 : 0 } };
}

ActionParam PickBuff(Call& call)
{
    RescueMap& map = call.Who().State<RescueMap>();
    MapEvent& fight = map.At(call.Int("posId"), call.Int("subId"));
    const int buff = call.Int("buffId");
    // Only a won fight offers buffs, only one of those drawn for it is accepted, and only once.
    Require(fight.state == kDone && fight.picked == 0 && std::ranges::count(fight.buffs, buff) > 0);
    fight.picked = buff;
    map.buffs.push_back(buff);
    call.Who().Push(2469, { { "events", ToldEvents(map) }, { "isShowAnimation", 1 } });
    return { { "pagerUseCount", map.pagers }, { "buffs", AsRecords(map.buffs) } };
}

/// Heals all, and makes them stronger: that is the buff 0.
ActionParam UsePager(Call& call)
{
    constexpr int kPagerPrice = 20037; // setting
    Player& player = call.Who();
    // A pager that the player owns is used up first; diamonds are the price only without one.
    if (!Rewards::TryTake(player, { { GameDefines::PagerId, 1 } })) {
        Rewards::Take(player, { { Rewards::kPaidDiamonds, Rules::Setting(kPagerPrice) } });
    }
    RescueMap& map = player.State<RescueMap>();
    map.hurt.clear();
    // Only the first pager on a map adds the buff; later ones just heal and are counted.
    if (map.pagers++ == 0) {
        map.buffs.push_back(0);
    }
    PushMap(player);
    return { { "used", 1 } };
}

ActionParam CrossAtOnce(Call& call)
{
    Player& player = call.Who();
    RescueMap& map = player.State<RescueMap>();
    // Refused before the first draw and once the boss, the last event, is done.
    Require(!map.events.empty() && map.events.back().state != kDone);
    Rewards::Take(player, { { GameDefines::PagerId, 1 } });
    Rewards::Items award;
    // One pass is enough because events are stored column by column: finishing one makes those it
    // leads to in the next column pass the test further on. `Enter` closes the rest of the column,
    // so the first row that can be reached is taken. A fight already chosen is finished as well.
    for (MapEvent& event : map.events) {
        if (event.state == kChosen || map.LeadsTo(event)) {
            Enter(map, event);
            Finish(player, event, award);
            // The count is 1 for a fight and 0 for a find.
            player.Did(Deeds::kRescueFought, IsFight(event.kind));
            // Closes the offer, so `PickBuff` refuses this fight afterwards; `map.buffs` is left
            // as it is.
            event.picked = event.buffs.empty() ? 0 : event.buffs[0];
        }
    }
    Rewards::Present(call, award);
    PushMap(player);
    return {};
}

ActionParam TakeBossAward(Call& call)
{
    RescueMap& map = call.Who().State<RescueMap>();
    // The boss stands in row 1 of the last column.
    Require(map.At(kLastColumn, 1).state == kDone && map.rewarded == 0);
    map.rewarded = 1;
    Rewards::Present(call, Rewards::FromTable(map.BossAward()));
    return { { "isGet", 1 } };
}

}

void AddRescueAnswers(Answers& answers)
{
    answers.Add(2468, TakeBossAward);
    answers.Add(2469, ChooseEvent);
    answers.Add(2471, PickBuff);
    answers.Add(2472, SettleRescueFight);
    answers.Add(2475, UsePager);
    answers.Add(6012, CrossAtOnce);
    answers.onTell += PushMap;
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        RescueMap& map = player.State<RescueMap>();
        // `std::exchange` comes last, so the award is marked as taken only if the boss was beaten.
        // It also makes a second run, or a later `TakeBossAward` on the same map, give nothing.
        // This has to run before `DrawMap` resets `captive` and `rewarded`.
        if (!map.events.empty() && map.events.back().state == kDone && std::exchange(map.rewarded, 1) == 0) {
            Rewards::Add(untaken, Rewards::FromTable(map.BossAward()));
        }
    };
}
