#pragma once

struct BeastInfo;
struct PropInfo;

/// A player's profile.
class UI_PlayerInformation {
public:
    /// Below 0 when `a` is shown first.
    static int SortProp(const PropInfo& a, const PropInfo& b);
    static int SortBeast(const BeastInfo& a, const BeastInfo& b);
};
