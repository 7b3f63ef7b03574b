/*
 * Keeps a player's item counts as stacks, each found by its item and its buy time together. Change
 * spreads an amount over the stacks and leaves the writing to ChangeOne, which also creates a
 * stack that isn't there yet. Emptied stacks stay in the list with a count of 0 until DropEmpty
 * removes them, so searches have to reckon with them.
 */
#include "standin/items/Stacks.h"

#include "standin/Rewards.h"

namespace {

// A plain stack has no BuyTime field and reads as kPlain.
int64_t BuyTimeOf(const ActionParam& stack)
{
    return stack.Contains("BuyTime") ? stack.Get<int64_t>("BuyTime") : Stacks::kPlain;
}

auto IsStackOf(int item, int64_t buyTime)
{
    return [=](const ActionParam& stack) { return NumberOf(stack, "ItemID") == item && BuyTimeOf(stack) == buyTime; };
}

}

int64_t Stacks::Total(const Player& player, int item)
{
    // Wider than one count, as several stacks together may exceed an int.
    int64_t total = 0;
    for (const ActionParam& stack : player.List("goods")) {
        total += NumberOf(stack, "ItemID") == item ? NumberOf(stack, "Counts") : 0;
    }
    return total;
}

int Stacks::Count(const Player& player, int item, int64_t buyTime)
{
    const ActionParam::List& stacks = player.List("goods");
    const auto stack = std::ranges::find_if(stacks, IsStackOf(item, buyTime));
    return stack == stacks.end() ? 0 : NumberOf(*stack, "Counts");
}

void Stacks::Change(Player& player, int item, int amount)
{
    const auto isPurchase = [item](const ActionParam& stack) {
        // Without the test for a count above 0, an emptied purchase would be found again and again
        // and the loop would never end.
        return NumberOf(stack, "ItemID") == item && BuyTimeOf(stack) != kPlain && NumberOf(stack, "Counts") > 0;
    };
    // Each round empties one purchase or finishes the loss. With purchases of 3 and 4, a loss of 9
    // takes both and leaves 2 for the plain stack.
    while (amount < 0) {
        const ActionParam::List& stacks = player.List("goods");
        const auto purchase = std::ranges::find_if(stacks, isPurchase);
        if (purchase == stacks.end()) {
            break;
        }
        const int taken = std::min(-amount, NumberOf(*purchase, "Counts"));
        ChangeOne(player, item, BuyTimeOf(*purchase), -taken);
        amount += taken;
    }
    if (amount != 0) {
        ChangeOne(player, item, kPlain, amount);
    }
}

void Stacks::ChangeOne(Player& player, int item, int64_t buyTime, int amount)
{
    ActionParam::List& stacks = player.Records("goods");
    auto stack = std::ranges::find_if(stacks, IsStackOf(item, buyTime));
    if (stack == stacks.end()) {
        ActionParam fresh { { "UID", Rewards::NextUid(player) }, { "ItemID", item } };
        if (buyTime != kPlain) {
            fresh.Set("BuyTime", buyTime);
        }
        stack = stacks.insert(stacks.end(), std::move(fresh));
    }
    // Adds in 64 bits before clamping, so a full stack stays at INT32_MAX instead of overflowing,
    // and too large a loss ends at 0.
    const auto count
        = static_cast<int>(std::clamp<int64_t>(int64_t { NumberOf(*stack, "Counts") } + amount, 0, INT32_MAX));
    stack->Set("Counts", count);
    if (player.IsOnline()) { // a new account gets some hundred stacks
        player.Push(2306, { { "Children_1", ActionParam::List { *stack } } });
    }
}

void Stacks::DropEmpty(Player& player)
{
    std::erase_if(player.Records("goods"), [](const ActionParam& stack) { return NumberOf(stack, "Counts") == 0; });
}
