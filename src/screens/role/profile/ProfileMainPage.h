#pragma once

#include "screens/role/profile/ProfilePart.h"

/// The hero with level, talent and power; beside him who the player is and what he has collected.
class ProfileMainPage final : public ProfilePage {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void Init() override { _fromTop = true; }

    void RefreshPlayerExp();
    void RefreshPlayerTalent();
    void RefreshPlayerSkelda();
    void ShowTotals();
    void ShowClothesDetail();
    bool OwnsClothes(uint32_t id) const;

    bool _fromTop = false;
};
