#pragma once

#include "core/events/Guild.h"
#include "screens/guild/city/CityWarLook.h"

/// The cities of all four groups, on a map that follows the finger.
class CityWarMap final : public Page {
public:
    /// Shows the corner of the player's group, unless he has got as far as the middle.
    void CheckMapPosition();
    /// Null for a city that isn't on the map.
    Ref<Node> PictureOf(int cityId) const;
    int SelectedCity() const { return _citySelect; }

    void Refresh() override;
    void OnLateFrame() override { CheckBoard(); }

private:
    void Initialize() override;
    void OnShow() override { RefreshOn({ EID_GVGCityUpdate }); }
    /// Keeps the map on the display.
    void CheckBoard();
    void RefreshCity(View city, int cityId, int highestLevel);
    void OnCityMineClick(int cityId);
    void OnCityRankClick(int cityId);

    Dict<int, View> _cities;
    View tMapParent;
    int _citySelect = 0; // the last one touched
};
