#pragma once

#include "ui/kit/Page.h"

struct NewUnitData;

/// Gives soul items to one of the units that take them.
class SoulUsePanel final : public Page {
public:
    /// The level that a unit is heading for, and how much it still lacks for that.
    struct Reach {
        int level = 0, lacking = 0;
    };
    /// Nothing for a unit that can't rise any further. `quality` is that of its row.
    static std::optional<Reach> CheckUnitLevelParam(const NewUnitData& unit, int quality);

    void RefreshSoulUseUI(int soulItemId);

private:
    struct Taker {
        Ptr<NewUnitData> unit;
        int quality = 0;
    };

    void Initialize() override;
    void Refresh() override;
    void CheckSoulTypeData();
    void OnSoulUnitClick(const Taker& taker);
    void OnSoulValueChange(int count);
    void OnSoulUseClick();

    int _soulItemId = 0;
    bool _bActorSoul = false;
    std::vector<Taker> _soulUseList;
    Taker _selectData;
};
