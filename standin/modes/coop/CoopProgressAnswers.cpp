/*
 * Keeps a player's way through the boss stages for two: it unlocks stages, sells fights and
 * tickets, sweeps stages, hands out awards and lists the quickest pairs. The fights a player may
 * still have come from several sources, which FightsLeft adds up and Spend draws on one at a time.
 * Spend itself refuses nothing, so FightsLeft has to be asked before it. Changes are answered or
 * pushed as the whole progress, not as single differences.
 */
#include "families/CoopProgressAnswers.h"

#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/modes/coop/CoopProgress.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/paying/Payments.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/shops/VipTables.h"
#include "util/goods/Prices.h"

namespace {

constexpr int kCoopFights = 30012, kCoopFees = 30013, kCoopEnergy = 30014; // settings
constexpr int kCoopTicket = 81141, kCoopTicketPrice = 30;

ActionParam CoopInfo(const Player& player)
{
    // Writes key and value pairs, each closed by a semicolon: stage 1 at difficulty 3 and stage 2
    // at 0 become "1,3;2,0;".
    const auto pairs = [](const std::map<int, int>& values) {
        std::string text;
        for (const auto& [key, value] : values) {
            text += Format("{0},{1};", key, value);
        }
        return text;
    };
    const CoopProgress& progress = player.State<CoopProgress>();
    std::string awards;
    for (const int id : progress.awards) {
        awards += Format("{0},", id);
    }
    return { { "passDicStr", pairs(progress.passed) }, { "battleCountStr", pairs(progress.fights) },
        { "todayBuyBattleCountTimes", progress.bought }, { "extraBattleCount", progress.extra },
        { "passAwardStr", awards } };
}

void UnlockCoopStage(Player& player, int stageID)
{
    CoopProgress& progress = player.State<CoopProgress>();
    Require(player.Level() >= CoopProgress::Stage(stageID, 1).unlockLevel);
    for (const Data2VEBattleStage& row : Rules::Rows<Table2VEBattleStage>()) {
        // Each stage with a lower number must have been won at least on difficulty 1; being
        // unlocked isn't enough.
        Require(row.stageID >= stageID || progress.Passed(row.stageID) > 0);
    }
    // Leaves an existing entry as it is, so unlocking a stage twice doesn't lower the difficulty
    // reached. The 0 marks it as open but not yet won.
    progress.passed.try_emplace(stageID, 0);
}

void BuyCoopFight(Player& player)
{
    CoopProgress& progress = player.State<CoopProgress>();
    const int level = Payments::VipLevel(player);
    const auto& vip = Need(Rules::First<TableVIPNew>([=](const DataVIPNew& row) { return row.level == level; }));
    // The VIP row sets how many fights may be bought in a day. That is why bought and extra are
    // counted apart: the first limits the purchases, the second is used up by fighting.
    Require(progress.bought < vip.value10);
    const int fee = Prices::Rising(Rules::Settings(kCoopFees), progress.bought);
    Rewards::Take(player, Rewards::FromTable({ { Rewards::kGold, fee } }));
    ++progress.bought;
    ++progress.extra;
}

ActionParam ChangeCoopProgress(Call& call)
{
    enum { kUnlock = 1, kBuyFight, kTakeAward };
    Player& player = call.Who();
    const int type = call.Int("type"), subject = call.Int("extraParam");
    if (type == kUnlock && subject > 0) {
        UnlockCoopStage(player, subject);
    } else if (type == kBuyFight) {
        BuyCoopFight(player);
    } else if (type == kTakeAward) {
        CoopProgress& progress = player.State<CoopProgress>();
        const auto& row = Need(Rules::Find<Table2VEBattleStage>(subject));
        // The insertion comes last, so an award that isn't earned yet isn't marked as taken, and a
        // second request for the same one is refused.
        Require(progress.Passed(row.stageID) >= row.difficulty && progress.awards.insert(subject).second);
        Rewards::Present(call, Rewards::FromTable(row.passAwardList));
    }
    // An unknown type changes nothing and still gets the present state.
    return CoopInfo(player);
}

ActionParam SweepCoopStage(Call& call)
{
    Player& player = call.Who();
    CoopProgress& progress = player.State<CoopProgress>();
    const int stageID = call.Int("stageID"), count = call.Int("count");
    // A sweep is for stages won on the hardest difficulty. The count must be positive before it is
    // multiplied into prices and rewards.
    Require(progress.Passed(stageID) == CoopProgress::kHardest && count > 0
        && count <= CoopProgress::FightsLeft(player, stageID));
    Rewards::Take(player, { { kCoopTicket, count }, { Rewards::kStamina, count * CoopProgress::Energy() } });
    // Spent one by one, because the source can change on the way: with one daily fight left and no
    // grade right, a sweep of three takes that one and two bought ones.
    for (int i = 0; i < count; ++i) {
        CoopProgress::Spend(player, stageID);
    }
    player.Did(Deeds::kCoopFought, count, stageID);
    Rewards::Present(call, Rewards::FromTable(CoopProgress::Stage(stageID, CoopProgress::kHardest).reward, count));
    CoopProgress::Push(player);
    return {};
}

ActionParam BuyCoopTickets(Call& call)
{
    const int count = call.Int("count");
    Require(count > 0);
    Rewards::Take(call.Who(), Rewards::FromTable({ { Rewards::kPaidDiamonds, kCoopTicketPrice } }, count));
    Rewards::Present(call, { { kCoopTicket, count } });
    return {};
}

ActionParam BestPairs(Call& call)
{
    // Asking for the stage refuses an unknown number before the lookup below can create an entry
    // for it.
    const int stageID = CoopProgress::Stage(call.Int("stageID"), 1).stageID;
    CoopRecords& records = call.realm.State<CoopRecords>();
    if (records.best[stageID].empty()) {
        for (int i = 0; i < 3; ++i) {
            // Stage 2 gets the turns 10 and 11, 12 and 13, 14 and 15, with 8, 10 and 12 rounds.
            // They are entered while the stage has no pair at all, and kept from then on.
            const int turn = 5 * stageID + 2 * i; // each boss has pairs of its own
            records.Enter(stageID, Presence::Somebody(call.realm, turn).id, Presence::Somebody(call.realm, turn + 1).id,
                6 + stageID % 3 + 2 * i);
        }
    }
    ActionParam::List list;
    for (const Ints& pair : records.best[stageID]) {
        list.push_back({ { "score", pair[0] }, { "mainPlayerID", pair[1] }, { "subPlayerID", pair[2] } });
    }
    return { { "list", list } };
}

}

const Data2VEBattleStage& CoopProgress::Stage(int stageID, int difficulty)
{
    return Need(Rules::First<Table2VEBattleStage>(
        [=](const Data2VEBattleStage& row) { return row.stageID == stageID && row.difficulty == difficulty; }));
}

int CoopProgress::Energy() { return Rules::Setting(kCoopEnergy); }
void CoopProgress::Push(Player& player) { player.Push(2789, CoopInfo(player)); }
// A locked stage and one that is open but not won both give 0; who must tell them apart looks into
// passed itself.
int CoopProgress::Passed(int stageID) const { return passed.contains(stageID) ? passed.at(stageID) : 0; }

int CoopProgress::FightsLeft(const Player& player, int stageID)
{
    const CoopProgress& own = player.State<CoopProgress>();
    // With 2 fights a day, 1 gifted, 1 already fought, 4 bought and 1 by grade, 2 + 1 - 1 + 4 + 1
    // = 7 are left.
    return Rules::Setting(kCoopFights) + own.gifted - (own.fights.contains(stageID) ? own.fights.at(stageID) : 0)
        + own.extra + ToInt(GradeRights::Left(player, GradeType::JoinBattleChange));
}

void CoopProgress::Spend(Player& player, int stageID)
{
    CoopProgress& own = player.State<CoopProgress>();
    // Fights beyond the daily number aren't counted in fights, so FightsLeft doesn't subtract them
    // a second time. The last branch takes a bought fight without a check and relies on the
    // caller's.
    if (own.fights[stageID] < Rules::Setting(kCoopFights) + own.gifted) {
        ++own.fights[stageID];
    } else if (!GradeRights::TryUse(player, GradeType::JoinBattleChange)) {
        --own.extra;
    }
}

void CoopRecords::Enter(int stageID, int owner, int guest, int rounds)
{
    constexpr size_t kKept = 3;
    auto& pairs = best[stageID];
    pairs.push_back({ rounds, owner, guest });
    // Sorts by rounds first, then by the ids, as the numbers stand in that order. With 8, 10 and
    // 12 kept, a new 9 pushes out the 12.
    std::ranges::sort(pairs);
    pairs.resize(std::min(pairs.size(), kKept));
}

void AddCoopProgressAnswers(Answers& answers)
{
    answers.Add(2768, BuyCoopTickets);
    answers.Add(2769, SweepCoopStage);
    answers.Add(2785, BestPairs);
    answers.Add(2789, ChangeCoopProgress);
    answers.onVeteran += [](Player& player) { // the first boss can be swept, the second waits
        auto& passed = player.State<CoopProgress>().passed;
        for (const Data2VEBattleStage& row : Rules::Rows<Table2VEBattleStage>()) {
            // The size decides what a row does: the first stage is entered as won on the hardest,
            // further rows of that stage change nothing, the next stage is entered with 0, and
            // then the loop has no more effect.
            if (passed.size() < 2) {
                passed.try_emplace(row.stageID, passed.empty() ? CoopProgress::kHardest : 0);
            }
        }
    };
    answers.onNewDay += [](Player& player) {
        CoopProgress& progress = player.State<CoopProgress>();
        // The bought fights in extra stay, since they outlast the day.
        progress.fights.clear();
        progress.bought = 0;
    };
    answers.onTell += CoopProgress::Push;
}
