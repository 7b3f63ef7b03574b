#pragma once

#include "screens/role/profile/ProfilePart.h"

/// The hero with level, talent and power; beside him who the player is and what he has collected.
class ProfileMainPage final : public ProfilePage {
public:
    void RefreshMainUI();

private:
    void Initialize() override;
    void Init() override { _fromTop = true; }

    void RefreshPlayerExp();
    void RefreshPlayerTalent();
    void RefreshPlayerSkelda();
    void RefreshPlayerAttribute();
    AttributeDic Totals() const;
    void ShowClothesDetail();
    bool OwnsClothes(uint32_t id) const;
    /// The worn outfit, then the owned ones.
    bool SortByLock(const DataRoleClothes& a, const DataRoleClothes& b) const;

    bool _fromTop = false;
};
