#pragma once

#include "screens/guild/city/CityWarLook.h"

/// Whom the player has attacked, who has attacked him, and the enemies that he keeps an eye on.
class CityLogPage final : public CityPopUp {
public:
    void Open();
    void Refresh() override { RefreshLog(); }

private:
    static constexpr int kEnemies = 3; // the tab after those of the two logs

    void Initialize() override;
    void OnShow() override;
    void Choose(int logType);
    /// That of the tab, unless it was asked for since the page opened and nothing has happened since.
    void FetchLog();
    void FetchDefences();
    void EventForceDefendUpdate();
    void RefreshLog();
    void SetLogButton(int logType);
    void ShowLogUI(int logType);
    void ShowEnemyUI();
    void UpdateLogItem(View row, const GVGLogInfo& log);
    void UpdateEnemyItem(View row, const GVGEnemyInfo& enemy);
    void OnLogItemClick(int userId);
    void OnEnemyDeleteClick(int userId);
    void ChangeEnemy(int userId, int change);

    int _logType = CityWarCodes::kAttacks;
    bool _logReuqestAttack = false, _logRequestDefend = false;
    RequestGuard _attackFetch, _defenceFetch; // neither waits for the other
};
