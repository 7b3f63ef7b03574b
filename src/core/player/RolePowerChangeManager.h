#pragma once

#include "core/PlayerManager.h"

/// What the player changed; each has the time that its own animation takes.
enum class PowerChangeType : int {
    Formation,
    UnitLevel,
    UnitChangeStar,
    MagicStrong,
    MagicMakeStar,
    EquipChange,
    EquipStrong,
    EquipBreak,
    SoulLevel,
    SoulMake,
    BookLevel,
    RoleTalent,
    RoleClothes,
    Treasure,
    Beast,
    Badge,
};

/// Shows by how much a change has raised the player's power, once the change's animation is over.
class RolePowerChangeManager : public PlayerManager<RolePowerChangeManager> {
public:
    /// `oldPower` is the power before the change. Only the latest request counts.
    void ChangePower(PowerChangeType type, int oldPower, bool isInRoom);
    void Update() override;

private:
    float _delayTime = 0;
    int _oldPower = 0;
    bool _isZeroShow = true; // the latest request is done
    bool _isInRoom = false; // compares the room's power instead of the player's
};
