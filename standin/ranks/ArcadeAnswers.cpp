/*
 * Runs the daily missions and rewarded battles of the arcade mode. Missions and wins of the day
 * live in ArcadeDay, while the rewarded battles left are a number kept on the player. Told duels
 * move missions on and pay for wins, a report from the client can move missions too, and further
 * calls collect or redraw a mission or cash in the remaining battles. These paths end in
 * PushArcade, which also draws missing missions and so fills the list that a new day has emptied.
 * Finished missions that nobody collected are paid when the day ends.
 */
#include "families/ArcadeAnswers.h"

#include "core/MissionType.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/ranks/Tallies.h"
#include "standin/shops/paying/Payments.h"
#include "standin/versus/duel/Duels.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/VipTables.h"
#include "util/text/ServerText.h"

namespace {

// Falls with each paid win, is set afresh every new day and grows when the VIP level rises.
constexpr auto kRewardsLeft = "rest_other_mode_counts";

constexpr int kRedrawWait = 30; // seconds

// `step` climbs to TargetOf and stops there; `taken` is 0 or 1 and goes to the client as it is.
struct ArcadeMission {
    void Keep(Keeper& keep) { keep(id, step, taken, keep.Ahead(waitsUntil, kRedrawWait)); }
    int id = 0, step = 0, taken = 0;
    DateTime waitsUntil;
};

struct ArcadeDay {
    static constexpr auto kSavedAs = "arcade";
    void Keep(Keeper& keep) { keep(missions, wins); }

    // Gives an iterator into `missions`, or its end when the id isn't among today's, so callers
    // have to compare before they use it.
    auto Find(int id) { return std::ranges::find(missions, id, &ArcadeMission::id); }
    /// One that isn't among today's.
    int Draw(Realm& realm)
    {
        std::vector<int> weights;
        const auto rows = Rules::Rows<TableMeleeMission>();
        for (const DataMeleeMission& row : rows) {
            // Weight 1 for a mission that isn't listed today and 0 for one that is, so all others
            // are equally likely. There must be one weight for each row, as the drawn index is
            // used on the rows.
            weights.push_back(Find(static_cast<int>(row.id)) == missions.end());
        }
        return static_cast<int>(rows[realm.DrawByWeight(weights)].id);
    }

    std::vector<ArcadeMission> missions;
    int wins = 0;
};

/// Rewarded battles that a VIP level adds to each day.
int ExtraBattles(int vipLevel)
{
    // A level without a row adds no battles.
    const auto rights = Rules::First<TableVIP>([&](const auto& row) { return row.level == vipLevel; });
    return rights ? ToInt(rights->value3) : 0;
}

// The target is the first number of the second list: 5 in {{3}, {5}}.
int TargetOf(int mission) { return Need(Rules::Find<TableMeleeMission>(mission)).missionParam.at(1).at(0); }

void PushArcade(Player& player)
{
    constexpr size_t kMissions = 3;
    ArcadeDay& day = player.State<ArcadeDay>();
    // Each draw sees the missions added before it, so the three differ.
    while (day.missions.size() < kMissions) {
        day.missions.push_back({ .id = day.Draw(player.realm) });
    }
    ActionParam::List missions;
    for (const ArcadeMission& each : day.missions) {
        missions.push_back({ { "missionId", each.id }, { "step", each.step }, { "isGet", each.taken },
            { "refreshTime", each.waitsUntil } });
    }
    player.Push(2613, { { "missions", missions } });
    player.Push(2105, { { "counts", player.Int(kRewardsLeft) } });
    player.Push(2183,
        { { "today_win_times", day.wins },
            { "today_streak_win", player.State<Tallies>().brawlStreak.In(ServerTime::Today()) },
            { "today_streak_win_now", player.Int("other_mode_win_streak") } });
}

/// Uses up so many of today's rewarded battles, as far as they go.
Rewards::Items SpendRewardedBattles(Player& player, int battles)
{
    constexpr int kWinAward = 20085; // setting
    // Wins beyond what is left pay nothing: with 2 left and 3 wins, 2 are used up and paid.
    battles = std::min(battles, player.Int(kRewardsLeft));
    player.Add(kRewardsLeft, -battles);
    return battles < 1
        ? Rewards::Items()
        : Rewards::FromTable({ { Rules::Setting(kWinAward, 0), Rules::Setting(kWinAward, 1) } }, battles);
}

/// They ask for what a battle's result tells.
void AdvanceMissions(Player& player, MissionType kind, int times)
{
    for (ArcadeMission& mission : player.State<ArcadeDay>().missions) {
        if (MissionParam::Kind(Need(Rules::Find<TableMeleeMission>(mission.id)).missionParam) == int(kind)) {
            // Held at the target: step 4 of 5 with 3 more fights gives 5, not 7.
            mission.step = std::min(mission.step + times, TargetOf(mission.id));
        }
    }
}

void CountArcadeFight(Player& player, int times, int type)
{
    // The deed covers duels of other types as well, which mean nothing to these missions.
    if (static_cast<GameType>(type) == GameType::Arcade) {
        AdvanceMissions(player, MissionType::完成战斗, times);
        PushArcade(player);
    }
}

void CountArcadeWin(Player& player, int times, int type)
{
    // A count of 0 ends here, before anything is paid or pushed.
    if (times < 1 || static_cast<GameType>(type) != GameType::Arcade) {
        return;
    }
    AdvanceMissions(player, MissionType::WinBattle, times);
    ArcadeDay& day = player.State<ArcadeDay>();
    day.wins += times;
    int& streak = player.State<Tallies>().brawlStreak.In(ServerTime::Today());
    // The running streak may reach back to yesterday, so the day's wins limit it. With a streak of
    // 6 before this win and 2 wins today, today's streak is 2. `wins` must therefore be raised
    // first, and the outer maximum keeps a longer streak from earlier in the day.
    streak = std::max(streak, std::min(day.wins, player.Int("other_mode_win_streak") + times));
    Rewards::Give(player, SpendRewardedBattles(player, times));
    PushArcade(player);
}

ActionParam HearArcadeProgress(Call& call)
{
    ArcadeDay& day = call.Who().State<ArcadeDay>();
    // Each entry is a mission id and the steps to add. Ids that aren't among today's are passed
    // over, and a negative number counts as 0, so progress never falls.
    for (const Ints& report : ServerText::Entries(call.Text("missionInfoStr"), 2)) {
        if (const auto mission = day.Find(report[0]); mission != day.missions.end()) {
            mission->step = std::min(mission->step + std::max(report[1], 0), TargetOf(mission->id));
        }
    }
    PushArcade(call.Who());
    return {};
}

ActionParam TakeOrRedraw(Call& call)
{
    constexpr int kCollect = 1, kRedrawCost = 20075; // the latter is a setting
    Player& player = call.Who();
    ArcadeDay& day = player.State<ArcadeDay>();
    const auto mission = day.Find(call.Int("missionId"));
    const bool collects = call.Int("type") == kCollect;
    // What is asked must fit the mission's state: a finished one can only be collected, an
    // unfinished one only redrawn, and one already taken neither.
    Require(mission != day.missions.end() && !mission->taken && collects == (mission->step >= TargetOf(mission->id)));
    if (collects) {
        mission->taken = 1;
        Rewards::Present(call, Rewards::FromTable({ Rules::Find<TableMeleeMission>(mission->id)->award }));
    } else {
        const auto rights
            = Rules::First<TableVIPNew>([&](const auto& row) { return row.level == Payments::VipLevel(player); });
        // Free with the VIP right, else paid in diamonds before the mission is replaced as a
        // whole, with its step back at 0. The old mission is still listed during the draw, so it
        // can't come straight back.
        Rewards::Take(
            player, { { Rewards::kPaidDiamonds, rights && rights->value6 > 0 ? 0 : Rules::Setting(kRedrawCost) } });
        *mission = { .id = day.Draw(call.realm), .waitsUntil = ServerTime::Now().AddSeconds(kRedrawWait) };
    }
    PushArcade(player);
    return {};
}

ActionParam PlayQuickly(Call& call)
{
    Player& player = call.Who();
    Require(player.Int(kRewardsLeft) > 0);
    // All battles left are paid as if won, but missions, the day's wins and the streak stay as
    // they are.
    Rewards::Present(call, SpendRewardedBattles(player, player.Int(kRewardsLeft)));
    PushArcade(player);
    return {};
}

}

void AddArcadeAnswers(Answers& answers)
{
    answers.AddWhen(
        2001, [](const Call& call) { return static_cast<GameType>(call.Int("battle_type")) == GameType::Arcade; },
        [](Call& call) {
            constexpr int kRuleOfWeekday = 10119; // setting
            // Day number 13 gives 14 % 7 = 0, a Sunday, and 14 gives 1, a Monday; the result picks
            // the day's rule from the setting's list.
            const size_t weekday = static_cast<size_t>(ServerTime::Today() + 1) % 7; // 0 is Sunday
            const int rule = Rules::Setting(kRuleOfWeekday, weekday);
            return Duels::Search(call, { .type = GameType::Arcade, .arcadeMode = ToText(rule) });
        });
    answers.Add(2142, PlayQuickly);
    answers.Add(2611, HearArcadeProgress);
    answers.Add(2612, TakeOrRedraw);
    answers.OnDeed(Deeds::kDuelFought) += CountArcadeFight;
    answers.OnDeed(Deeds::kDuelWon) += CountArcadeWin;
    answers.onTell += PushArcade;
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        for (ArcadeMission& mission : player.State<ArcadeDay>().missions) {
            // The exchange stands last, so only finished missions are marked, and one that was
            // collected before isn't paid again.
            if (mission.step >= TargetOf(mission.id) && std::exchange(mission.taken, 1) == 0) {
                Rewards::Add(untaken, Rewards::FromTable({ Rules::Find<TableMeleeMission>(mission.id)->award }));
            }
        }
    };
    answers.onNewDay += [](Player& player) {
        constexpr int kRewardedBattles = 5;
        player.State<ArcadeDay>() = {};
        // Replaces the number instead of adding to it, so battles left over from yesterday are
        // gone.
        player.Set(kRewardsLeft, kRewardedBattles + ExtraBattles(Payments::VipLevel(player)));
    };
    answers.OnDeed(Payments::kVipRaised) += [](Player& player, int levels, int level) {
        // Only the difference is added, so battles already used today stay used. Rising by 2 to
        // level 4 adds what level 4 grants beyond level 2.
        player.Add(kRewardsLeft, ExtraBattles(level) - ExtraBattles(level - levels));
        PushArcade(player);
    };
}
