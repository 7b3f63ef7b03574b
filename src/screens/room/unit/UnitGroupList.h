#pragma once

#include "screens/room/UnitPage.h"

/// Friends who make a unit stronger once the player owns them all.
struct UnitGroup {
    std::string name, bonus;
    std::vector<RoomUnit> members;
    size_t progress = 0; // how many of them are owned, in either form

    static std::vector<UnitGroup> Of(const RoomUnit& unit);
    bool Complete() const { return progress == members.size(); }
};

/// The window on all groups of a unit.
class UnitGroupList final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
};
