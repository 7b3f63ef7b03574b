#pragma once

#include "features/RequestRecords.h"
#include "ui/kit/Page.h"

/// The box in which the player chooses medals and turns them into VIP experience.
class VipMedalBox final : public Page {
public:
    static bool HasAny();
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ReadDropItems();
    void ShowMedal(View cell, size_t index);
    void onClickSelectDropItem(size_t index);
    void OnClickUseDropItem();

    std::vector<DropItem> _dropItems;
};
