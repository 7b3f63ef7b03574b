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

enum GatheredKind { kAnimalsOwned, kHeroAnimalsOwned, kBoardsOwned, kHeroBoardsOwned, kAllOwned };

struct Gathered {
    static constexpr auto kSavedAs = "heroGathering";
    void Keep(Keeper& keep) { keep(lastTask, tasks, bigRewards, boxes); }
    std::map<int, int> lastTask; // by kind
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

void OpenGatheringBox(Call& call, Gathered& state)
{
    constexpr int kTargetsSetting = 20109, kDiamondsPerBox = 50;
    int owned = 0;
    for (int kind = 0; kind < kAllOwned; ++kind) {
        owned += CountGathered(call.Who(), kind);
    }
    const int target = Rules::Setting(kTargetsSetting, static_cast<size_t>(state.boxes));
    Require(target > 0 && owned >= target);
    Rewards::Present(call, { { Rewards::kPaidDiamonds, ++state.boxes * kDiamondsPerBox } });
}

ActionParam TakeGatheringTask(Call& call)
{
    Player& player = call.Who();
    Gathered& state = player.State<Gathered>();
    const int kind = call.Value(2);
    Require(kind >= 0 && kind <= kAllOwned && Activities::Running(player, EEventType::YingXiongJiJie));
    if (kind == kAllOwned) {
        OpenGatheringBox(call, state);
        return GatheredState(call);
    }
    const auto& task = Need(Rules::First<TableEvent12>([&](const DataEvent12& row) {
        return row.Type == kind + 1 && std::cmp_greater(row.ID, state.lastTask[kind]);
    }));
    Require(CountGathered(player, kind) >= task.NeedCount);
    state.lastTask[kind] = static_cast<int>(task.ID);
    ++state.tasks;
    Rewards::Present(call, Rewards::FromTable(task.RewardIDs));
    return GatheredState(call);
}

ActionParam TakeGatheringPrize(Call& call)
{
    constexpr int kPrizesSetting = 20098; // "tasks,item,count;…"
    Gathered& state = call.Who().State<Gathered>();
    const IntLists prizes = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kPrizesSetting)).value, 3);
    Require(Activities::Running(call.Who(), EEventType::YingXiongJiJie) && state.bigRewards < std::ssize(prizes));
    const Ints& prize = prizes[static_cast<size_t>(state.bigRewards)];
    Require(state.tasks >= prize[0]);
    ++state.bigRewards;
    Rewards::Present(call, { { prize[1], prize[2] } });
    return GatheredState(call);
}

}

void AddGatheringAnswers(Answers& answers)
{
    answers.Add(3405, 0, GatheredState);
    answers.Add(3405, 1, TakeGatheringTask);
    answers.Add(3405, 2, TakeGatheringPrize);
}
