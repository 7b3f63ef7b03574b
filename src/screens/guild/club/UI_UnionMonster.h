#pragma once

#include "ui/kit/Screen.h"

class DataGuildBoss;

/// The boss that each member attacks once a day: its life, what it pays and who has hurt it.
class UI_UnionMonster final : public Screen<UIID_UnionMonster> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void OnClickDetail() { ShowTab(false); }
    void OnClickRank() { ShowTab(true); }
    void ShowTab(bool ranks);
    void RefreshMonsterUI(const DataGuildBoss& boss);
    void ShowAwards(const DataGuildBoss& boss);
    void ShowDamages(const DataGuildBoss& boss);
    void OnClickAttack();
    void ToggleSkip();
};
