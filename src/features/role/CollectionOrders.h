#pragma once

struct BeastInfo;
struct PropInfo;
struct Treasure;

/// The order in which profiles show what a player has collected: below 0 when `a` comes first. What has no row counts
/// as the least.
struct CollectionOrders {
    static int SortProp(const PropInfo& a, const PropInfo& b);
    static int SortBeast(const BeastInfo& a, const BeastInfo& b);
    static int SortTreasure(const Treasure& a, const Treasure& b);
};
