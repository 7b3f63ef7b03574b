#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

/// Whetstones and gold: what a level of strengthening takes, or what there is to pay with.
struct StrongCost {
    /// Of the step that follows a level; nothing where the table ends.
    static std::optional<StrongCost> From(int strongLevel);
    /// The same; nothing either at the player's own level, beyond which no gear grows.
    static std::optional<StrongCost> Now(int strongLevel);
    static StrongCost Owned();

    bool Covers(const StrongCost& cost) const { return stones >= cost.stones && money >= cost.money; }
    /// When it is false, the player has been shown where to get more.
    bool CanPay() const;
    /// Of the button that strengthens gear of this level for whoever owns `owned`.
    static std::string_view ButtonPicture(int strongLevel, const StrongCost& owned);

    int64_t stones = 0, money = 0;
};
