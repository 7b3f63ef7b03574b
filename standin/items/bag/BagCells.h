#pragma once

#include "standin/Rewards.h"

#include <array>

/// The free cells of a player's bag while goods are laid into it. A piece of equipment takes one, and so does each kind
/// of gem, consumable and material. What he has beyond his cells stays his.
class BagCells {
public:
    /// The player's values that hold how many cells he owns, in the order of the bag's tabs.
    static constexpr const char* kOwned[]
        = { "OwnEquipmentGrid", "OwnStoneGrid", "OwnConsumptionGrid", "OwnMaterialGrid" };

    explicit BagCells(Player& player)
        : _player(player)
    {
    }
    /// How many of so many fit.
    int Lay(int item, int amount);
    /// All of them or none.
    bool LayAll(const Rewards::Items& items);
    /// A stack of its own, as each purchase on the market gets one.
    bool LayStack(int item);

private:
    static constexpr size_t kTabs = std::size(kOwned);

    size_t TabOf(int item) const; // kTabs for what doesn't lie in a cell
    int& FreeIn(size_t tab);

    Player& _player;
    std::array<std::optional<int>, kTabs> _free;
};
