#pragma once

#include "screens/role/RolePage.h"

class DataTreasureStar;
class DisplayRoleTreasure;
struct Treasure;

/// The chosen treasure's way to its next star: it is tempered until the bar is full, then the star is bought.
class TreasureStarBox final : public RoleBox {
public:
    void OpenFor(DisplayRoleTreasure& page);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;

    void ShowWay(const Treasure& treasure, const DataTreasureStar& now, const DataTreasureStar& next);
    void Temper(int tries);
    void UpStar();
    void OnClickUpStarOverview();
    void RefreshUpStarProAni(Maybe<EventParam> param);

    Ref<DisplayRoleTreasure> _page;
    int _type = 0;
};
