#pragma once

#include "features/RequestRecords.h"
#include "ui/kit/Page.h"

/// The box in which the player chooses medals and turns them into VIP experience.
class VipMedalBox final : public Page {
public:
    static bool HasAny();
    void Refresh() override;
    /// When its screen opens: what was chosen is forgotten.
    void ReadDropItems();
    void EventGoods();

private:
    void Initialize() override;
    void ShowMedal(View cell, size_t index);
    void onClickSelectDropItem(size_t index);
    void OnClickUseDropItem();

    std::vector<DropItem> _dropItems;
};
