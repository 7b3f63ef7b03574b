#pragma once

#include "ui/kit/Screen.h"

struct BeastInfo;
struct FormationData;
struct PlayerDisplayInfo;
struct PropInfo;
struct Treasure;

/// Any player's profile, drawn from the record of its `OpenPlayerInfoParam`. Looking changes nothing of one's own.
class UI_PlayerInformation final : public Screen<UIID_PlayerInformation> {
public:
    // ProfileOrders.cpp: below 0 when `a` is shown first. What has no row counts as the least.
    static int SortProp(const PropInfo& a, const PropInfo& b);
    static int SortBeast(const BeastInfo& a, const BeastInfo& b);
    static int SortTreasure(const Treasure& a, const Treasure& b);

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;

    const PlayerDisplayInfo& Info() const;
    /// Empty when the record has none.
    const FormationData& Formation() const;

private:
    enum PageType { kValues = 1, kHistory };

    void SetSwitchUI(PageType type);
    void RefreshPlayerButton();
    void ClickedShare();
    void ClickedTipOff();
    void OnIdentityChanged();

    Ptr<PlayerDisplayInfo> currentInfo;
    Ptr<FormationData> _formation;
};
