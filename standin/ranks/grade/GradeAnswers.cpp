/*
 * Answers a player's requests about his account's grade: the daily award, raising a right by a
 * step and buying an encouragement. They share one AccountGrade per player, whose level is worked
 * out from the raised steps, so it is raising rights that lifts the level. Coins are earned by the
 * deeds hooked up in PayGradeCoins, and ChangeGradeCoins is registered as the way to change their
 * number. GradeRights reads the same state to tell what a player is granted, and counts his uses
 * until a new day clears them.
 */
#include "families/GradeAnswers.h"

#include "features/ranks/GradeRules.h"
#include "settings/GameType.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/home/Yard.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/ranks/GradeRightTables.h"

namespace {

constexpr int kGradeService = 3453;

struct AccountGrade {
    static constexpr auto kSavedAs = "grade";
    void Keep(Keeper& keep) { keep(coins, lastAward, steps, encourages, usedToday); }

    Dict<int, int> Steps() const
    {
        Dict<int, int> all;
        for (const auto& [right, step] : steps) {
            all.Set(right, step);
        }
        return all;
    }
    // Worked out afresh from the steps at each call and never stored, so it cannot disagree with
    // them.
    int Level() const { return GradeRules::GetLevel(Rules::Rows<TableGradeRight>(), Steps()); }

    int coins = 0;
    DateTime lastAward;
    std::map<int, int> steps; // by right
    std::set<int> encourages;
    std::map<int, int> usedToday; // by kind
};

ActionParam::List CountRecords(const std::map<int, int>& counts)
{
    ActionParam::List records;
    for (const auto& [id, count] : counts) {
        records.push_back({ { "id", id }, { "count", count } });
    }
    return records;
}

// The uses of today are not in here; PushUsedRights sends them on their own, as they change
// without the rest.
ActionParam GradeInfo(const Player& player)
{
    const AccountGrade& grade = player.State<AccountGrade>();
    ActionParam::List encourages;
    for (const int id : grade.encourages) {
        encourages.push_back({ { "id", id } });
    }
    return { { "function", GradeRules::Info }, { "coins", grade.coins }, { "lastAward", grade.lastAward },
        { "steps", CountRecords(grade.steps) }, { "encourages", encourages } };
}

void PushUsedRights(const Player& player)
{
    player.Push(kGradeService,
        { { "function", GradeRules::GradeUsed }, { "used", CountRecords(player.State<AccountGrade>().usedToday) } });
}

ActionParam TakeDailyAward(Call& call)
{
    AccountGrade& grade = call.Who().State<AccountGrade>();
    const DataGradeLevel& level = Need(Rules::Find<TableGradeLevel>(grade.Level()));
    // Compares with the start of today instead of counting 24 hours: an award taken shortly before
    // the day began does not hold up the next one.
    Require(grade.lastAward < ServerTime::StartOf(ServerTime::Today()));
    grade.lastAward = ServerTime::Now();
    Rewards::Present(call, { { level.Gold.at(0), level.Gold.at(1) } });
    return GradeInfo(call.Who());
}

ActionParam RaiseRight(Call& call)
{
    AccountGrade& grade = call.Who().State<AccountGrade>();
    const int id = call.Value(2);
    const DataGradeRight& right = Need(Rules::Find<TableGradeRight>(id));
    const Dict<int, int> steps = grade.Steps();
    // A right can be raised only while the account is at that right's own level, below its last
    // step, and open by the rules. All this is checked before the cost is taken.
    Require(right.LevelID == grade.Level() && steps.Get(id) < right.MaxLevel()
        && GradeRules::IsOpen(Rules::Rows<TableGradeRight>(), steps, right));
    Rewards::Take(call.Who(), Rewards::FromTable({ right.Cost }));
    ++grade.steps[id];
    // Comes after the step is counted, so that whatever it reads from the rights already includes
    // it.
    Yard::FollowPaces(call.Who());
    return GradeInfo(call.Who());
}

ActionParam BuyEncouragement(Call& call)
{
    AccountGrade& grade = call.Who().State<AccountGrade>();
    const int id = call.Value(2);
    const DataGradeEncourage& row = Need(Rules::Find<TableGradeEncourage>(id));
    // Encouragements are for the top level alone, and each can be bought once.
    Require(grade.Level() == GradeRules::kTopLevel && !grade.encourages.contains(id));
    Rewards::Take(call.Who(), Rewards::FromTable({ row.Cost }));
    grade.encourages.insert(id);
    return GradeInfo(call.Who());
}

void ChangeGradeCoins(Player& player, const DataItem&, int amount)
{
    // A negative amount spends. The client is sent the new total, not the difference.
    const int coins = player.State<AccountGrade>().coins += amount;
    player.Push(kGradeService, { { "function", GradeRules::SyncCoins }, { "coins", coins } });
}

/// Ranked wins and missions are where the coins come from.
void PayGradeCoins(Answers& answers)
{
    static constexpr int kForAWin = 10, kForAMission = 2;
    answers.OnDeed(Deeds::kDuelWon) += [](Player& player, int times, int type) {
        // Three ranked wins reported at once pay 3 * 10 = 30 coins; wins in other game types pay
        // nothing.
        if (times > 0 && static_cast<GameType>(type) == GameType::Rank) {
            Rewards::Give(player, { { GradeRules::kCoins, times * kForAWin } });
        }
    };
    answers.OnDeed(Deeds::kMissionDone) +=
        [](Player& player, int times, int) { Rewards::Give(player, { { GradeRules::kCoins, times * kForAMission } }); };
}

}

// Adds up two sources: the steps raised in rights of this kind, and the big rights of all levels
// reached so far.
float GradeRights::Of(const Player& player, GradeType type)
{
    const AccountGrade& grade = player.State<AccountGrade>();
    float sum = 0;
    for (const auto& [id, step] : grade.steps) {
        if (const auto right = Rules::Find<TableGradeRight>(id); right && right->Right == static_cast<int>(type)) {
            // Param holds the whole grant of a step, so only the reached one is read, not those
            // below. Step 3 reads index 2; a step beyond a table of 5 reads index 4. Entries are
            // made by the increment in RaiseRight, so a step is at least 1 and the index does not
            // fall below 0.
            sum += right->Param.at(static_cast<size_t>(std::min(step, right->MaxLevel()) - 1));
        }
    }
    for (const int reached = grade.Level(); const DataGradeLevel& level : Rules::Rows<TableGradeLevel>()) {
        if (static_cast<int>(level.ID) <= reached && ToInt(level.BigRight.at(0)) == static_cast<int>(type)) {
            sum += level.BigRight.at(1);
        }
    }
    return sum;
}

float GradeRights::Left(const Player& player, GradeType type)
{
    const auto& used = player.State<AccountGrade>().usedToday;
    const auto uses = used.find(static_cast<int>(type));
    // With 3 turns and 1 use, 2 are left; with a share of 0.2 and 1 use, the -0.8 is raised to 0.
    return std::max(Of(player, type) - static_cast<float>(uses == used.end() ? 0 : uses->second), 0.f);
}

// Does not check that anything is left; TryUse does so first.
void GradeRights::Use(Player& player, GradeType type)
{
    ++player.State<AccountGrade>().usedToday[static_cast<int>(type)];
    PushUsedRights(player);
}

bool GradeRights::TryUse(Player& player, GradeType type)
{
    // Needs a whole turn, so a fraction does not count as one.
    const bool has = Left(player, type) >= 1;
    if (has) {
        Use(player, type);
    }
    return has;
}

void AddGradeAnswers(Answers& answers)
{
    static constexpr int kVeteransCoins = 50'000;
    answers.Add(kGradeService, GradeRules::GetAward, TakeDailyAward);
    answers.Add(kGradeService, GradeRules::Upgrade, RaiseRight);
    answers.Add(kGradeService, GradeRules::GetBigRight, BuyEncouragement);
    answers.goodsOfItem[GradeRules::kCoins] = { .change = ChangeGradeCoins,
        .count = [](Player& player, const DataItem&) -> int64_t { return player.State<AccountGrade>().coins; } };
    PayGradeCoins(answers);
    // Sets the number and does not add to it.
    answers.onVeteran += [](Player& player) { player.State<AccountGrade>().coins = kVeteransCoins; };
    answers.onTell += [](Player& player) {
        player.Push(kGradeService, GradeInfo(player));
        PushUsedRights(player);
    };
    // The daily award needs no reset here, since TakeDailyAward compares days itself.
    answers.onNewDay += [](Player& player) { player.State<AccountGrade>().usedToday.clear(); };
}
