#pragma once

#include "tables/collections/MajorPowerTables.h"

#include <optional>

/// Where the player stands with one soul, at the moment of asking.
struct HeroSoul {
    struct Gift {
        int stage = 0; // its place among the soul's gifts, from 1
        int requiredLevel = 0, itemId = 0, count = 0;
    };

    /// In the table's order.
    static std::vector<HeroSoul> All();
    explicit HeroSoul(const DataMajorPowerMain& row);

    int Id() const { return static_cast<int>(row->Id); }
    bool CanUnlock() const { return ready && !unlocked; }
    bool BelowPlayer() const;
    bool CanAfford() const;
    bool GiftReady() const { return unlocked && gift && level >= gift->requiredLevel; }
    bool CellDot() const { return unlocked ? (BelowPlayer() && CanAfford()) || GiftReady() : ready; }
    bool ArrowDot() const { return GiftReady() || (BelowPlayer() && (CanAfford() || CanUnlock())); }
    /// Nothing at the top level.
    Maybe<const DataMajorPower> NextRow() const;

    const DataMajorPowerMain* row;
    int pieces = 0, needed = 0;
    int level = 0;
    bool unlocked = false;
    bool ready = false; // all pieces are there
    std::optional<Gift> gift; // the next one to take
};

/// The souls that the player can turn to: those unlocked or ready, then the first that he still collects.
std::vector<HeroSoul> HeroSoulsInReach();
