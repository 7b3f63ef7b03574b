/*
 * Compares the size of the player's collection with the next target of each reward chain. Progress
 * along a chain is known only by the ID of the task claimed last: TaskOf finds the next task from
 * it, and GetFinishCount the number already claimed. The box for all counts and the big rewards
 * take their targets from text in the client config and their progress from counters in
 * PlayerEvents. Each ends up as a Goal, which the notice asks whether it waits.
 */
#include "features/events/toys/HeroGathering.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "util/Witness.h"
#include "util/text/ServerText.h"

namespace HeroGathering {

namespace {

    constexpr uint32_t kBigRewardsRow = 20098, kAllCountRow = 20109;

    std::string Setting(uint32_t id)
    {
        const auto row = TableClientConfig::Instance().GetData(id);
        return row ? row->value : "";
    }

    int LastClaimed(Kind chain)
    {
        const PlayerEvents& me = PlayerEvents::Instance();
        // The order must be that of Kind, which is the index. Only the four chains are valid here,
        // not kAllCount.
        return std::array { me.RandBoxGiftFriendID, me.RandBoxGiftHeroFriendID, me.RandBoxGiftBoardID,
            me.RandBoxGiftHeroBoardID }[chain];
    }

    int Owned(Kind chain)
    {
        const bool heroesOnly = chain == kHeroFriends || chain == kHeroBoards;
        const auto counts = [heroesOnly](const auto& unit) { return !heroesOnly || unit.value->IsHero(); };
        const PlayerUnits& me = PlayerUnits::Instance();
        return static_cast<int>(chain < kBoards ? std::ranges::count_if(me._newActorDic, counts)
                                                : std::ranges::count_if(me._newBoardDic, counts));
    }

    // Adds up the four chains, so a hero counts twice: 10 friends with 4 heroes among them and 6
    // boards with 1 give 10 + 4 + 6 + 1 = 21. Without targets the goal keeps its default of being
    // ended.
    Goal AllCountGoal()
    {
        Goal goal;
        for (const Kind chain : kChains) {
            goal.count += Owned(chain);
        }
        if (const auto targets = ServerText::Numbers(Setting(kAllCountRow)); !targets.empty()) {
            const auto taken = static_cast<size_t>(std::max(PlayerEvents::Instance().RandBoxGiftAllCountGetCount, 0));
            // With targets 50 and 100, one box taken leads to 100. After two the index stays on
            // the last, so 100 is still shown, but the goal has ended.
            goal.target = targets[std::min(taken, targets.size() - 1)];
            goal.ended = taken >= targets.size();
        }
        return goal;
    }

}

Maybe<const DataEvent12> GetEvent12Data(int type, int currentID)
{
    const auto tasks = TableEvent12::Instance().GetDatas(type);
    const DataEvent12* next = nullptr;
    for (const DataEvent12* task : tasks) {
        // Looks for the smallest ID above the claimed one, whatever the order of the rows.
        if (std::cmp_greater(task->ID, currentID) && (!next || task->ID < next->ID)) {
            next = task;
        }
    }
    return next || tasks.empty() ? next : tasks.back();
}

int GetFinishCount(int type, int currentID)
{
    return static_cast<int>(std::ranges::count_if(TableEvent12::Instance().GetDatas(type),
        [currentID](const DataEvent12* task) { return std::cmp_less_equal(task->ID, currentID); }));
}

Maybe<const DataEvent12> TaskOf(Kind chain) { return GetEvent12Data(chain + 1, LastClaimed(chain)); }

Goal GoalOf(Kind kind)
{
    if (kind == kAllCount) {
        return AllCountGoal();
    }
    const auto task = TaskOf(kind);
    // When the chain is finished, TaskOf returns a task that was already claimed, and its ID shows
    // that here.
    return task ? Goal { Owned(kind), task->NeedCount, std::cmp_less_equal(task->ID, LastClaimed(kind)) } : Goal {};
}

BigReward NextBigReward()
{
    const auto entries = ServerText::Entries(Setting(kBigRewardsRow), 3); // tasks, item, count
    if (entries.empty()) {
        return {};
    }
    int claimed = 0;
    for (const Kind chain : kChains) {
        claimed += GetFinishCount(chain + 1, LastClaimed(chain));
    }
    const auto threshold = [](const std::vector<int>& entry) { return entry[0]; };
    const int taken = std::max(PlayerEvents::Instance().RandBoxGiftBigRewardGetCount, 0);
    const bool ended = taken >= std::ssize(entries);
    // The first `taken` entries count as claimed, and the lowest threshold among the others comes
    // next. With 5, 10 and 20 and one taken, that is 10; with three taken, 20 stays on show as
    // ended.
    const auto& next = ended ? *std::ranges::max_element(entries, {}, threshold)
                             : *std::ranges::min_element(entries.begin() + taken, entries.end(), {}, threshold);
    return { { claimed, next[0], ended }, next[1], next[2] };
}

bool RandBoxGiftNotice()
{
    // The goals know nothing of the calendar, so the event has to be checked first.
    return TableMainActivity::Instance().GetCurData(EEventType::YingXiongJiJie)
        && (Witness::Any(kChains, &Goal::Waits, GoalOf) || NextBigReward().goal.Waits() || GoalOf(kAllCount).Waits());
}

}
