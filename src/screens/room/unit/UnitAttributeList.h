#pragma once

#include "core/player/AttributeDic.h"
#include "screens/room/UnitPage.h"

class DataAttribute;

/// All attributes of a unit in three sections. A finger on one brings up what it does.
class UnitAttributeList final : public UnitPage {
public:
    static std::string ValueText(const DataAttribute& attribute, float value);
    /// The figure in an attribute's explanation, such as the share of damage that a defence keeps off.
    static double GetAttributeNumber(
        const DataAttribute& attribute, const AttributeDic& all, const AttributeDic& noBeast);

    void Refresh() override;

private:
    void Initialize() override;
    void ShowAttribute(View cell, const DataAttribute& attribute);

    AttributeDic _totalAttrDic, _totalAttrDicNoBeast;
};
