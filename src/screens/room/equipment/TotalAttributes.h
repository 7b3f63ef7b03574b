#pragma once

#include "core/player/GoodData.h"
#include "ui/kit/Page.h"

/// All that a unit's equipment adds up to. A finger on a row brings up what the attribute does.
class TotalAttributes final : public Page {
public:
    void OnEquipAttrShowPress(const GoodList& worn);

private:
    void Initialize() override;
    void ShowTotal(View row, int attributeId, float value);
    void OnAttrItemDesPress(const Node& row, int attributeId, bool pressed);
};
