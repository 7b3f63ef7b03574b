/*
 * Answers what the wish event has ready to collect: tasks, steps of task progress, steps of the
 * wish count, a free gift and cat coins. The running event's group selects the table rows, and
 * PlayerEvents holds progress and what was taken. EnablePickUpRewards combines the separate tests.
 * UpdateResult stands apart: it stores the outcome of a wish and passes control to whoever waits
 * for it.
 */
#include "features/events/WishManager.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPurchases.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/events/EventGroups.h"
#include "tables/events/WishTables.h"
#include "tables/room/ItemTables.h"
#include "util/Time.h"
#include "util/text/Language.h"

int WishManager::GetGroupID()
{
    const auto event = TableMainActivity::Instance().GetCurData(EEventType::WishTask);
    return event ? NumberOr(EditionOf(event->Group)) : 0;
}

std::vector<const DataWishTask*> WishManager::ShownTasks()
{
    constexpr size_t kMostTasks = 5;
    auto tasks = TableWishTask::Instance().List(GetGroupID());
    // The minimum matters for short lists too: resizing those to 5 would add null pointers.
    tasks.resize(std::min(tasks.size(), kMostTasks));
    return tasks;
}

int WishManager::GetReqNum(const DataWishTask& task)
{
    // The required number is the first one of the second list; a task without it requires 0.
    return task.paramList.size() > 1 && !task.paramList[1].empty() ? task.paramList[1][0] : 0;
}

WishState WishManager::TaskState(int taskID)
{
    const PlayerEvents& player = PlayerEvents::Instance();
    if (player.WishTaskAwardDic.Contains(taskID)) {
        return WishState::Taken;
    }
    const auto task = TableWishTask::Instance().GetData(static_cast<uint32_t>(taskID));
    // A task needs an entry in the step dictionary even when it requires 0, so one that was never
    // begun stays open.
    const bool reached
        = task && player.WishTaskStepDic.Contains(taskID) && player.WishTaskStepDic.Get(taskID) >= GetReqNum(*task);
    return reached ? WishState::Ready : WishState::Open;
}

bool WishManager::HasAward(int slot) { return PlayerEvents::Instance().WishTaskProcessAwardDic.Contains(SlotID(slot)); }

std::string WishManager::PrizeText(const std::vector<int>& prize)
{
    // A prize must be exactly an item and a count; anything else, or an unknown item, gives an
    // empty text. A count of 5 adds "X5" to the name.
    const auto item = prize.size() == 2 ? TableItem::Instance().GetData(static_cast<uint32_t>(prize[0])) : nullptr;
    return item ? Format("{0}X{1}", Util::GetLanguageStr(item->itemName_id), prize[1]) : std::string();
}

bool WishManager::CanGetProcessTaskAward()
{
    int slot = 0;
    for (const DataWishTaskProcess* step : TableWishTaskProcess::Instance().List(GetGroupID())) {
        // Stopping here relies on the steps being listed by rising liveness: after one that is out
        // of reach, no later one is looked at.
        if (step->liveness > PlayerEvents::Instance().WishTaskLiveCount) {
            return false;
        }
        if (!HasAward(slot++)) {
            return true;
        }
    }
    return false;
}

bool WishManager::EnableWishPickUpRewards()
{
    const PlayerEvents& player = PlayerEvents::Instance();
    int slot = 0;
    for (const DataWishProcess* step : TableWishProcess::Instance().List(GetGroupID())) {
        // The slot has to advance on each step, reached or not, so the increment stands in the
        // first operand, which is always evaluated.
        if (!player.WishProcessAwardDic.Contains(SlotID(slot++)) && player.WishCount >= step->WishNum) {
            return true;
        }
    }
    return false;
}

bool WishManager::EnableWishTaskPickUpRewards()
{
    const auto isReady
        = [](const DataWishTask* task) { return TaskState(static_cast<int>(task->id)) == WishState::Ready; };
    // Only the shown tasks count, so one beyond the fifth raises no notice even when it is ready.
    return std::ranges::any_of(ShownTasks(), isReady) || CanGetProcessTaskAward();
}

bool WishManager::EnableGiftPickUpRewards()
{
    const DateTime taken = PlayerPurchases::Instance().freeBoxDic.Get(EEventType::WishTask);
    return (Util::GetCurrentDateTime() - taken).TotalDays() >= 1;
}

bool WishManager::HasCatCoin() { return PlayerBag::Instance().CatCoin() > 0; }

bool WishManager::EnablePickUpRewards()
{
    return EnableWishPickUpRewards() || EnableWishTaskPickUpRewards() || EnableGiftPickUpRewards() || HasCatCoin();
}

void WishManager::UpdateResult(std::vector<int> result, std::vector<std::vector<int>> awardList)
{
    Result = std::move(result);
    ResultAwards = std::move(awardList);
    // The results are stored first so that the callback can read them. Emptying the delegate
    // before the call makes it run once and lets it register a successor that isn't wiped
    // afterwards.
    std::exchange(OnResultCallbackDelegte, {})();
}
