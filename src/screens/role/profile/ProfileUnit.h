#pragma once

#include "screens/role/profile/ProfilePart.h"

struct BadgeAttributeBundleInfo;
struct GoodData;
struct NewUnitData;

/// One animal or board of a profile's formation: its figures, its equipment and its badges.
class ProfileUnit final : public ProfileBox {
public:
    void RefreshUnitDetail(Ptr<NewUnitData> unit, bool isAnimal);
    void Refresh() override;

private:
    void Initialize() override;

    void ShowUnitSelect(std::string_view page);
    void ShowUnitDetailAttr();
    void ShowUnitDetailEquip();
    void ShowUnitDetailBadge();
    /// Empty for a board.
    BadgeAttributeBundleInfo GetAttributeInfo() const;

    Ptr<NewUnitData> _selectUnitDetailData;
    bool _selectUnitDetailActor = true;
};
