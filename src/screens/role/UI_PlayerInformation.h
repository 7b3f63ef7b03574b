#pragma once

#include "features/role/CollectionOrders.h"
#include "ui/kit/Screen.h"

struct FormationData;
struct PlayerDisplayInfo;

/// Any player's profile, drawn from the record of its `OpenPlayerInfoParam`. Looking changes nothing of one's own.
class UI_PlayerInformation final : public Screen<UIID_PlayerInformation>, public CollectionOrders {
public:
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
