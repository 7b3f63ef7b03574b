#pragma once

#include "core/events/Guild.h"
#include "screens/guild/city/CityWarLook.h"

/// The streets of a city with who holds their territories, and the bar that leads to each.
class CityDistricts final : public Page {
public:
    /// Shows the district of a territory; with 0 the best one in which the player stands, else the last.
    void Open(int cityId, int mineId);
    void Refresh() override { RefreshMineList(); }
    void OnLateFrame() override { SetScrollView(); }

private:
    using Mines = std::vector<const DataGVGMine*>;

    void OnShow() override { RefreshOn({ EID_GVGMineUpdate }); }
    View Beside(std::string_view name) const;
    void RefreshMineList();
    void MineListUpdateCallBack(View item, int key, const Mines& mines);
    void ShowTerritory(View cell, int mineId);
    void InitScrollBar();
    void onClickScrollTo(int key);
    /// Keeps the bar's mark on the district in view.
    void SetScrollView();
    void OnGroupEffectClick(int key);
    void OnMineItemClick(int mineId);

    int _cityId = 0;
    Dict<int, Mines> _mineDic; // by district
    int _inView = -1; // its place in the list
};

/// What a district's output is made of.
class CityRateInfo final : public CityPopUp {
public:
    /// `members` of the player's guild stand in the district.
    void RefreshMineRate(int cityId, int members);
};
