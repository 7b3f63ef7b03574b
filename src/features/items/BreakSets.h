#pragma once

#include "core/player/GoodData.h"

#include <map>

class DataEquipBreak;

/// One state of a part's equipment, and the player's unworn pieces in it.
struct EquipBreakSetInfo {
    int equipId = 0, part = 0, quality = 0, breakLevel = 0;
    bool showRedPoint = false; // it can be reached now
    GoodList curGoodList; // the most strengthened first

    /// The row of the state that it is made from.
    Maybe<const DataEquipBreak> NeedRow() const;
};

/// Several like pieces become one piece of the next state.
struct EquipBreakPlan {
    struct Step {
        Ptr<GoodData> kept;
        GoodList consumed;
    };

    /// Two strengthened pieces meet, so that stones are given back.
    bool MergesStrength() const;
    std::string KeptText() const; // "11;15"
    std::string ConsumedText() const; // "20,19;18,17"

    std::vector<Step> steps;
};

/// What can break through in the bag, as it was when this was made.
class BreakSets {
public:
    static BreakSets OfBag();

    /// By rising quality and break level.
    const std::vector<EquipBreakSetInfo>& OfPart(int part) const;
    Maybe<const EquipBreakSetInfo> GetBreakSetInfo(int part, int quality, int breakLevel) const;
    int CountReachable(int part) const;
    /// 0 when nothing can be reached.
    int FirstReachablePart() const;

    /// Pieces in the state that the target is made from, and how many one break takes.
    int SourceCount(const EquipBreakSetInfo& target) const;
    static int NeedCount(const EquipBreakSetInfo& target);
    int MostBreaks(const EquipBreakSetInfo& target) const;
    /// The strongest pieces are kept and the weakest consumed; no more breaks than there are pieces for.
    EquipBreakPlan Plan(const EquipBreakSetInfo& target, int times) const;

private:
    void AddStates();
    void AddGoods();
    void CheckBreakSetRedPoint();
    Maybe<const EquipBreakSetInfo> SourceOf(const EquipBreakSetInfo& target) const;

    std::map<int, std::vector<EquipBreakSetInfo>> _breakSetDic; // by part
};
