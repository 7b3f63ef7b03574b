/*
 * Settles daily challenge fights and lets a stage that was won be swept for its award without a
 * fight. Both answers work on one saved record per player: a won fight adds the stage to the
 * passed ones, and a sweep accepts only stages found there. Sweeps are counted by type, and the
 * count decides whether the next one is free, paid or refused. Each answer ends by pushing the
 * record, which is also pushed on a tell.
 */
#include "families/DailyChallengeAnswers.h"

#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/spring/SpringBonus.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/paying/Payments.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/shops/VipTables.h"

#include <map>
#include <set>

namespace {

struct Challenges {
    static constexpr auto kSavedAs = "dailyChallenge";
    void Keep(Keeper& keep) { keep(passed, sweeps); }
    std::set<int> passed;
    std::map<int, int> sweeps; // today's, by type
};

void PushChallenges(Player& player)
{
    Challenges& own = player.State<Challenges>();
    ActionParam::List stages, types;
    for (const int stage : own.passed) {
        stages.push_back({ { "stageId", stage }, { "isPass", 1 } });
    }
    for (const DataTypeDailyChallenge& type : Rules::Rows<TableTypeDailyChallenge>()) {
        const auto id = static_cast<int>(type.stageType);
        types.push_back({ { "stageType", id }, { "count", own.sweeps[id] } });
    }
    player.Push(2643, { { "stages", stages } });
    player.Push(2644, { { "types", types } });
}

ActionParam SettleChallenge(Call& call)
{
    Player& player = call.Who();
    std::set<int>& passed = player.State<Challenges>().passed;
    const int id = call.Int("stageId");
    const DataStageDailyChallenge& stage = Need(Rules::Find<TableStageDailyChallenge>(id));
    // A `needStage` below 1 means that no earlier stage is required.
    Require(player.Level() >= stage.unlockLevel && (stage.needStage < 1 || passed.contains(stage.needStage)));
    const bool won = call.Int("isWin") > 0;
    const int factor = SpringBonus::Factor(player, SpringFestivalPlay::DailyChange);
    const bool again = passed.contains(id); // it is told twice: a stage that was won is only swept
    // A lost fight or a repeated win leaves the award empty, so the steps below run the same way
    // in each case.
    const Rewards::Items award = won && !again ? Rewards::FromTable(stage.award, factor) : Rewards::Items();
    if (won) {
        passed.insert(id);
    }
    Rewards::Give(player, award);
    player.Did(Deeds::kChallengeFought, !again, id);
    PushChallenges(player);
    return { { "win", won ? 1 : 0 }, { "awards", Rewards::Listed(award) } };
}

/// One sweep of a stage; or, of the hardest stage won, all that are free, and without any all that can be paid for.
ActionParam SweepChallenge(Call& call)
{
    enum { kFree = 1, kPaid, kAll };
    Player& player = call.Who();
    Challenges& own = player.State<Challenges>();
    const int typeId = call.Int("stageType"), how = call.Int("type");
    const DataTypeDailyChallenge& type = Need(Rules::Find<TableTypeDailyChallenge>(typeId));
    Maybe<const DataStageDailyChallenge> stage;
    // Later matches replace earlier ones, so for `kAll` the last passed row in table order is
    // used; otherwise only the stage named by `param` can match.
    for (const DataStageDailyChallenge& each : Rules::Rows<TableStageDailyChallenge>()) {
        const auto id = static_cast<int>(each.stageId);
        if (each.stageType == typeId && own.passed.contains(id) && (how == kAll || id == call.Int("param"))) {
            stage = &each;
        }
    }
    const auto vip
        = Rules::First<TableVIPNew>([&](const auto& row) { return row.level == Payments::VipLevel(player); });
    const int free = type.dailySweepCount + ToInt(GradeRights::Of(call.Who(), GradeType::DailyChangeFreeCount));
    // With 2 free and 1 swept, `paid` is -1 and 1 is left, free. With 2 free, 3 swept and a
    // `value14` of 4, `paid` is 1 and 3 are left to pay for.
    const int paid = own.sweeps[typeId] - free; // below 0: so many are free
    const int left = paid < 0 ? -paid : (vip ? vip->value14 : 0) - paid;
    Require(stage && left > 0 && (how != kFree || paid < 0));
    const int times = how == kAll ? left : 1;
    int cost = 0;
    // Nothing is added while `paid` is below 0. With `paid` 1 and 3 times, the prices at 1, 2 and
    // 3 are summed; past the end of the list the last price repeats.
    for (int next = paid; next >= 0 && next < paid + times; ++next) {
        cost += type.sweepCost.at(std::min(static_cast<size_t>(next), type.sweepCost.size() - 1));
    }
    Rewards::Take(player, { { Rewards::kPaidDiamonds, cost } });
    own.sweeps[typeId] += times;
    player.Did(Deeds::kChallengeFought, times, static_cast<int>(stage->stageId));
    Rewards::Present(
        call, Rewards::FromTable(stage->award, times * SpringBonus::Factor(player, SpringFestivalPlay::DailyChange)));
    PushChallenges(player);
    return {};
}

}

void AddDailyChallengeAnswers(Answers& answers)
{
    answers.Add(2645, SettleChallenge);
    answers.Add(2646, SweepChallenge);
    answers.onTell += PushChallenges;
    answers.onVeteran += [](Player& player) { player.State<Challenges>().passed = { 101, 102, 201 }; };
    // The passed stages stay, so they can still be swept and their first award is not given again.
    answers.onNewDay += [](Player& player) { player.State<Challenges>().sweeps.clear(); };
}
