/*
 * Answers the requests of the spring festival: throwing firecrackers at a row of monsters and
 * collecting the rewards of a daily pass with a free and a bought side. Both keep their progress
 * in one SpringState per player. The request handlers reach it through SpringOf, which blanks it
 * as soon as another run, or none, is on. The handler for the end of the event reads the stored
 * state as it is, to pay out what was left. The day of the run also decides the bonus that other
 * plays get.
 */
#include "families/SpringAnswers.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/events/activity/EventBoards.h"
#include "standin/events/spring/SpringBonus.h"
#include "standin/modes/coop/CoopProgress.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/FestivalTables.h"

namespace {

constexpr int kFirecracker = 80061, kSpringPass = 540001;

/// Of one run of the festival.
struct SpringState {
    static constexpr auto kSavedAs = "spring";
    void Keep(Keeper& keep) { keep(activity, monster, damage, hasPass, freeTaken, advancedTaken); }

    // The row Id of the run that this state belongs to, or 0 for none. SpringOf compares it with
    // the running one.
    int activity = 0;
    // The first goes up with each kill and may pass the end of the table, where MonsterOf holds it
    // at the last row. The damage is what the current monster has taken and starts again at 0
    // after a kill.
    int monster = 0, damage = 0; // its place in the table
    int hasPass = 0;
    std::set<int> freeTaken, advancedTaken;
};

std::optional<Activities::Run> SpringRun(Player& player)
{
    return Activities::Running(player, EEventType::SpringFestival);
}

/// Each day of the pass has come by then, so all that he didn't take is his if he was there at all.
void AddRestOfPass(Player& player, Rewards::Items& untaken)
{
    // Read without SpringOf, which would start a blank state for a player who never opened this
    // run. The run must still be found at this point, since its row is used directly. Another Id
    // means that he wasn't there, so he gets nothing.
    const SpringState& ended = player.State<SpringState>();
    if (std::cmp_not_equal(ended.activity, SpringRun(player)->row.Id)) {
        return;
    }
    for (const auto& row : Rules::Rows<TableEventNew_ShengZhuang>()) {
        const auto id = static_cast<int>(row.ID);
        // A row that was taken adds an empty list. The advanced side below also needs the bought
        // pass.
        Rewards::Add(untaken, Rewards::FromTable(ended.freeTaken.contains(id) ? IntLists() : row.Reward));
        Rewards::Add(untaken,
            Rewards::FromTable(ended.hasPass && !ended.advancedTaken.contains(id) ? row.AdvancedReward : IntLists()));
    }
}

SpringState& SpringOf(Player& player)
{
    SpringState& spring = player.State<SpringState>();
    const auto run = SpringRun(player);
    if (const int activity = run ? static_cast<int>(run->row.Id) : 0; spring.activity != activity) {
        // Everything but the Id falls back to its default, the bought pass included.
        spring = { .activity = activity };
    }
    return spring;
}

// --- the monsters. The last one comes back as often as it is driven off

const DataEventNew_NianShou& MonsterOf(const SpringState& spring)
{
    const auto monsters = Rules::Rows<TableEventNew_NianShou>();
    // With no rows, size() - 1 would wrap around to a huge index.
    Require(!monsters.empty());
    // With 5 rows, a count of 7 gives index 4, the last monster.
    return monsters[std::min<size_t>(spring.monster, monsters.size() - 1)];
}

ActionParam MonsterState(Player& player, ActionParam::List hits = {})
{
    const SpringState& spring = SpringOf(player);
    return { { "curMonsterId", static_cast<int>(MonsterOf(spring).ID) }, { "hurtDamage", spring.damage },
        { "extraBattleCount", player.State<CoopProgress>().gifted }, { "hits", std::move(hits) } };
}

void HitMonster(Player& player, ActionParam::List& hits)
{
    constexpr int kWeakest = 10, kStrongest = 50;
    // Gives the items and notes one hit for each different item, so an award of two items makes
    // two entries with the same damage. The award for a kill is noted with damage 0.
    const auto give = [&](const IntLists& awards, int damage) {
        const Rewards::Items items = Rewards::FromTable(awards);
        Rewards::Give(player, items);
        for (const auto& [item, count] : items) {
            hits.push_back({ { "itemId", item }, { "count", count }, { "damage", damage } });
        }
    };
    SpringState& spring = SpringOf(player);
    const DataEventNew_NianShou& monster = MonsterOf(spring);
    const int damage = player.realm.Draw(kWeakest, kStrongest);
    give({ monster.MonsterHurt.at(player.realm.Draw(0, static_cast<int>(monster.MonsterHurt.size()) - 1)) }, damage);
    spring.damage += damage;
    // Damage beyond the monster's life is lost: with 100 life, 90 done and a hit of 30, the next
    // monster starts at 0, not at 20.
    if (spring.damage >= monster.MonsterHp) {
        ++spring.monster;
        spring.damage = 0;
        // The reference still points to the beaten monster's row, though the counter has moved on.
        give(monster.MonsterKill, 0);
        const Ints& prize = monster.MonsterKill.at(0);
        EventBoards::Announce(player, EEventType::SpringFestival, 1, prize.at(0), prize.at(1));
    }
}

ActionParam ThrowFirecrackers(Call& call)
{
    Player& player = call.Who();
    const int count = call.Int("count");
    Require(SpringRun(player) && (count == 1 || count == 10));
    // All are paid for before the first is thrown.
    Rewards::Take(player, { { kFirecracker, count } });
    ActionParam::List hits;
    for (int thrown = 0; thrown < count; ++thrown) {
        HitMonster(player, hits);
    }
    return MonsterState(player, std::move(hits));
}

// --- the pass

int SpringPassDay(Player& player)
{
    const auto run = SpringRun(player);
    // Days are counted from the moment of the start: 30 hours later is 1.25 days, which makes it
    // day 2. Without a run it is day 0.
    return run ? ToInt((ServerTime::Now() - run->start).TotalDays()) + 1 : 0;
}

ActionParam SpringPassState(Player& player)
{
    const auto joined = [](const std::set<int>& rows) {
        std::string text;
        for (const int row : rows) {
            // Each number is followed by a comma, also the last: rows 1 and 2 become "1,2,".
            text += Format("{0},", row);
        }
        return text;
    };
    const SpringState& spring = SpringOf(player);
    return { { "buyToken", spring.hasPass }, { "tokenDays", SpringPassDay(player) },
        { "freeGain", joined(spring.freeTaken) }, { "advancedGain", joined(spring.advancedTaken) } };
}

ActionParam TakeSpringPass(Call& call)
{
    Player& player = call.Who();
    SpringState& spring = SpringOf(player);
    // With 0 days the loop takes no row, so a call with bSync above 0 only reads the state.
    const int days = call.Int("bSync") > 0 ? 0 : SpringPassDay(player);
    IntLists due;
    for (const auto& row : Rules::Rows<TableEventNew_ShengZhuang>() | std::views::take(days)) {
        // The insertion both checks and marks the row. The two sides are marked apart, so a pass
        // bought late still pays for the earlier days: with days 1 to 3 taken free, day 5 brings
        // the free rewards of 4 and 5 and the advanced ones of 1 to 5.
        if (spring.freeTaken.insert(static_cast<int>(row.ID)).second) {
            due.insert(due.end(), row.Reward.begin(), row.Reward.end());
        }
        if (spring.hasPass && spring.advancedTaken.insert(static_cast<int>(row.ID)).second) {
            due.insert(due.end(), row.AdvancedReward.begin(), row.AdvancedReward.end());
        }
    }
    if (!due.empty()) {
        Rewards::Present(call, Rewards::FromTable(due));
    }
    return SpringPassState(player);
}

bool OffersSpringPass(Player& player, const Order& order)
{
    // The product is compared first, so that orders for other things don't touch the spring state.
    return order.id == kSpringPass && SpringRun(player) && !SpringOf(player).hasPass;
}

Rewards::Items DeliverSpringPass(Player& player, const Order&)
{
    SpringOf(player).hasPass = 1;
    player.Push(2688, SpringPassState(player));
    // No items come with the order itself. The advanced rewards are collected through
    // TakeSpringPass.
    return {};
}

/// The client asks for none of this. It is told also when the festival has just ended, so that the fights go.
void TellSpring(Player& player)
{
    const int fights = SpringBonus::Today(player, SpringFestivalPlay::JoinBattle);
    // The exchange has to stand first, so that the new number is stored in any case. If 2 fights
    // were stored and the festival is over, 0 differs from 2 and the client is told once more; the
    // next call finds 0 and stays silent.
    if (std::exchange(player.State<CoopProgress>().gifted, fights) != fights || SpringRun(player)) {
        player.Push(2687, MonsterState(player));
        player.Push(2688, SpringPassState(player));
    }
}

}

int SpringBonus::Today(Player& player, SpringFestivalPlay play)
{
    const auto run = SpringRun(player);
    // Counted from today's midnight and not from the present moment as in SpringPassDay, so the
    // bonus doesn't change in the middle of a date.
    const int day = run ? ToInt((ServerTime::StartOf(ServerTime::Today()) - run->start).TotalDays()) + 1 : 0;
    return SpringPlays::Bonus(SpringPlays::OfDay(day), play);
}

void AddSpringAnswers(Answers& answers)
{
    answers.Add(2687, ThrowFirecrackers);
    answers.Add(2688, TakeSpringPass);
    answers.products.push_back({ OffersSpringPass, DeliverSpringPass });
    answers.onTellOpen += TellSpring;
    answers.onEventEnds[EEventType::SpringFestival] += AddRestOfPass;
}
