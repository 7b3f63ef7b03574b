#pragma once

#include "features/items/BreakSets.h"
#include "net/RequestGuard.h"
#include "screens/items/tip/GoodsFrame.h"

/// Breaks unworn equipment through, part by part: the states that can be made, and the chosen one beside its source.
class EquipBreakFrame final : public GoodsFrame {
public:
    static constexpr std::string_view kName = "FR_BreakNew";

    void Open();
    void BreakSetDataReset() { _sets = BreakSets::OfBag(); }
    void OnBroken(int uid, int returnedStones);

    void OnCreate() override;

private:
    void Close();
    void BreakSetSelectIndex(int index);
    /// The first state that can be reached is chosen, else the one chosen before, else the first.
    void ShowPart(int part);
    void ShowBreakSetList();
    void OnBreakSetItemClick(int quality, int breakLevel);
    void ShowBreakSetDetail(const EquipBreakSetInfo& target);
    std::vector<EquipBreakSetInfo> Targets() const;
    Maybe<const EquipBreakSetInfo> Chosen() const;
    void OnBreakSetOneceClick();
    void SendBreakSetNetParam(const EquipBreakPlan& plan);
    void OnBreakSetOneKeyClick();
    void OnBreakAllOneKey();
    void SendBreak(int typeId, std::string kept, std::string consumed, bool warns);

    BreakSets _sets;
    int _part = 1, _breakSelectQuality = 0, _breakSelectLevel = 0;
    RequestGuard _request;
};
