#pragma once

#include "screens/room/UnitPage.h"

/// The three abilities of a hero with all its stars, and the bonus that they earn together.
class UnitAbilityPage final : public UnitPage {
public:
    /// With the position chosen that is most worth raising.
    void OpenAblity(const RoomUnit& hero);
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void ShowAbility(View cell, int position);
    void ShowAbilityCenter();
    void ShowLinkTotals();
    void CelebrateOnce();
    void OnAbilityLevelClick();
    void AbilityLevelUpdate();
    void AbilityUnlock();

    int _abilitySelectPos = 1;
    int _lastAbilityPower = 0;
};
