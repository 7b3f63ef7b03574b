/*
 * Rewards the player for the animals and boards he owns. There are tasks for each of four kinds,
 * boxes for the sum of them, and bigger prizes for the number of tasks taken. Each of the
 * NextGathering functions moves its own counter on by one award and returns that award, or returns
 * nothing and changes nothing. A request therefore takes one award, while the end of the event
 * repeats the calls until nothing comes.
 */
#include "families/GatheringAnswers.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/room/Units.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/LimitedEventTables.h"
#include "util/text/ServerText.h"

namespace {

// The order matters: kinds below kBoardsOwned count animals, kind + 1 is the Type in the task
// table, and kAllOwned is both the number of real kinds and the kind that stands for the boxes.
enum GatheredKind { kAnimalsOwned, kHeroAnimalsOwned, kBoardsOwned, kHeroBoardsOwned, kAllOwned };

struct Gathered {
    static constexpr auto kSavedAs = "heroGathering";
    void Keep(Keeper& keep) { keep(lastTask, tasks, bigRewards, boxes); }
    std::map<int, int> lastTask; // by kind
    // The tasks are counted over all kinds, and the prizes are measured by them.
    int tasks = 0, bigRewards = 0, boxes = 0;
};

int CountGathered(const Player& player, int kind)
{
    const bool heroesOnly = kind == kHeroAnimalsOwned || kind == kHeroBoardsOwned;
    return static_cast<int>(std::ranges::count_if(player.List(kind < kBoardsOwned ? Units::kAnimals : Units::kBoards),
        [=](const ActionParam& unit) { return !heroesOnly || NumberOf(unit, "typeId") > GameDefines::_infiniteID; }));
}

ActionParam GatheredState(Call& call)
{
    Gathered& state = call.Who().State<Gathered>();
    return { { "function", 0 }, { "friendId", state.lastTask[kAnimalsOwned] },
        { "heroFriendId", state.lastTask[kHeroAnimalsOwned] }, { "boardId", state.lastTask[kBoardsOwned] },
        { "heroBoardId", state.lastTask[kHeroBoardsOwned] }, { "bigTaken", state.bigRewards },
        { "boxesTaken", state.boxes } };
}

// Each takes the next award of its kind; nothing while that isn't reached.

Rewards::Items NextGatheringBox(Player& player)
{
    constexpr int kTargetsSetting = 20109, kDiamondsPerBox = 50;
    Gathered& state = player.State<Gathered>();
    int owned = 0;
    for (int kind = 0; kind < kAllOwned; ++kind) {
        // A hero counts twice, as a hero and among all of its sort: 10 animals with 3 heroes and 5
        // boards with 1 hero make 19.
        owned += CountGathered(player, kind);
    }
    // The boxes taken so far are the index of the next target. A target below 1 means that there
    // is no further box.
    const int target = Rules::Setting(kTargetsSetting, static_cast<size_t>(state.boxes));
    if (target < 1 || owned < target) {
        return {};
    }
    // Raised before it is multiplied, so the first box brings 50, the second 100 and the third
    // 150.
    return { { Rewards::kPaidDiamonds, ++state.boxes * kDiamondsPerBox } };
}

Rewards::Items NextGatheringTask(Player& player, int kind)
{
    Gathered& state = player.State<Gathered>();
    // Takes the first row of the kind above the last one taken, so the rows of a kind must stand
    // in rising order of ID or some would be skipped.
    const auto task = Rules::First<TableEvent12>(
        [&](const DataEvent12& row) { return row.Type == kind + 1 && std::cmp_greater(row.ID, state.lastTask[kind]); });
    if (!task || CountGathered(player, kind) < task->NeedCount) {
        return {};
    }
    state.lastTask[kind] = static_cast<int>(task->ID);
    ++state.tasks;
    return Rewards::FromTable(task->RewardIDs);
}

Rewards::Items NextGatheringPrize(Player& player)
{
    constexpr int kPrizesSetting = 20098; // "tasks,item,count;…"
    Gathered& state = player.State<Gathered>();
    const IntLists prizes = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kPrizesSetting)).value, 3);
    const auto next = static_cast<size_t>(state.bigRewards);
    // The size is checked first, so that the index stays within the list once all prizes are
    // taken. The tasks aren't used up: each prize compares its own number with the full count.
    if (next >= prizes.size() || state.tasks < prizes[next][0]) {
        return {};
    }
    ++state.bigRewards;
    return { { prizes[next][1], prizes[next][2] } };
}

Rewards::Items NextGatheringAward(Player& player, int kind)
{
    return kind == kAllOwned ? NextGatheringBox(player) : NextGatheringTask(player, kind);
}

ActionParam PresentGathered(Call& call, const Rewards::Items& award)
{
    // An empty award means not reached or nothing left, and the request is refused.
    Require(!award.Empty());
    Rewards::Present(call, award);
    return GatheredState(call);
}

ActionParam TakeGatheringTask(Call& call)
{
    const int kind = call.Value(2);
    Require(kind >= 0 && kind <= kAllOwned && Activities::Running(call.Who(), EEventType::YingXiongJiJie));
    return PresentGathered(call, NextGatheringAward(call.Who(), kind));
}

ActionParam TakeGatheringPrize(Call& call)
{
    Require(Activities::Running(call.Who(), EEventType::YingXiongJiJie));
    return PresentGathered(call, NextGatheringPrize(call.Who()));
}

void TakeAllGathered(Player& player, Rewards::Items& untaken)
{
    Rewards::Items award;
    for (int kind = 0; kind <= kAllOwned; ++kind) {
        // Each award that comes moves a counter on, so the loop stops at the first that isn't
        // reached.
        while (!(award = NextGatheringAward(player, kind)).Empty()) {
            Rewards::Add(untaken, award);
        }
    }
    // Has to follow the tasks, because those taken just above raise the count that the prizes
    // need.
    while (!(award = NextGatheringPrize(player)).Empty()) {
        Rewards::Add(untaken, award);
    }
}

}

void AddGatheringAnswers(Answers& answers)
{
    answers.Add(3405, 0, GatheredState);
    answers.Add(3405, 1, TakeGatheringTask);
    answers.Add(3405, 2, TakeGatheringPrize);
    answers.onEventEnds[EEventType::YingXiongJiJie] += TakeAllGathered;
}
