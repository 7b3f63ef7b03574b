#pragma once

#include "screens/guild/city/CityWarLook.h"

/// One territory: who holds it and what it yields. The player attacks it from here, or tends his own.
class CityTerritoryPage final : public CityPopUp {
public:
    void Open(int cityId, int mineId);
    void Refresh() override { RefreshMineDetail(); }

private:
    static constexpr int kGuardStage = 1'000'000;

    void Initialize() override;
    void OnShow() override;
    /// Null: the guard.
    Ptr<GVGMineInfo> Holder() const { return CityLook::Season().GetMineInfo(_cityId, _selectMineId); }
    bool IsOwn() const;

    void RefreshMineDetail();
    void ShowHolder();
    Routine DelayShowTag(View tag);
    void ShowRewards();
    void ShowTeamChoice();
    /// Fetches another player's team when it isn't known.
    void ShowDefenders();
    void ShowFormationDetail(const FormationData& formation, int power);
    void ShowTeamInhibit();
    void OnMineToggleClick(int teamId);
    void OnMineAbandonClick();
    void OnMineGetClick();
    void ChangeOwnTeam(int type);

    // CityTerritoryPage.Battle.cpp
    static bool IsSweepUnlocked();
    void BindBattleButtons();
    void ShowBattleButtons();
    /// Why he can't attack now, or has to win elsewhere first; else empty.
    std::string Obstacle() const;
    void ShowBattleDeal(bool quick);
    void OnOneKeyClick();

    int _cityId = 0, _selectMineId = 0;
    int _selectToggleId = 0; // the team that attacks
    RequestGuard _fetch;
};
