#pragma once

#include "base/Callback.h"
#include "core/EventParam.h"
#include "core/PlayerManager.h"

#include <string>
#include <vector>

class DataWishTask;

/// A line for the list of great prizes; it comes with `EID_UpdateWish`.
struct Event_GetWishReward : EventParam {
    std::string Name;
    std::string ItemName; // with the amount
};

/// How far a task or a step of a bar is.
enum class WishState { Open, Ready, Taken };
constexpr WishState WishStateOf(bool reached, bool taken)
{
    return taken ? WishState::Taken : reached ? WishState::Ready : WishState::Open;
}

/// The wish event: which of its rewards can be fetched, and the last draw.
class WishManager : public PlayerManager<WishManager> {
public:
    static constexpr int WishPoolSize = 8;
    static constexpr int WishProcessSize = 5; // the most steps of a bar

    /// Of the rows in force; 0 while the event doesn't run.
    static int GetGroupID();
    /// Those that the player sees and can take.
    static std::vector<const DataWishTask*> ShownTasks();
    /// The server counts steps and packs from 1.
    static int SlotID(int slot) { return slot + 1; }
    static int GetReqNum(const DataWishTask& task);
    static WishState TaskState(int taskID);
    /// Whether the reward of that step of the tasks' bar is taken.
    static bool HasAward(int slot);
    /// "Whetstone X3" for { item, count }; empty for anything else.
    static std::string PrizeText(const std::vector<int>& prize);

    static bool CanGetProcessTaskAward();
    static bool EnableWishPickUpRewards();
    static bool EnableWishTaskPickUpRewards();
    static bool EnableGiftPickUpRewards();
    static bool HasCatCoin();
    /// The red dot of the event's button.
    static bool EnablePickUpRewards();

    /// Keeps a draw and tells who waits for it.
    void UpdateResult(std::vector<int> result, std::vector<std::vector<int>> awardList);

    std::vector<int> Result; // the slots on which the last draw landed
    std::vector<std::vector<int>> ResultAwards; // { item, count }
    Callback<> OnResultCallbackDelegte; // runs once
};
