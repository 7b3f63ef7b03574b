#pragma once

#include "features/RequestRecords.h"
#include "ui/kit/Page.h"

/// The box in which the player chooses medals and turns them into VIP experience.
class VipMedalBox final : public Page {
public:
    static bool HasAny();
    /// Opens with `count` of `medal` chosen; without a count all that he has, without a medal the smallest kind.
    void Offer(int medal = 0, int count = 0);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ReadDropItems();
    void ShowMedal(View cell, size_t index);
    void onClickSelectDropItem(size_t index);
    void OnClickUseDropItem();
    void KeepSurplus();

    std::vector<DropItem> _dropItems;
    int _medal = 0, _count = 0;
};
