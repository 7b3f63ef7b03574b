#pragma once

#include "core/events/Guild.h"
#include "screens/guild/city/CityWarLook.h"

/// Where the player's teams stand and what they have earned.
class CityTeamPage final : public CityPopUp {
public:
    /// Asks for a new team, with the strongest animal that is free. `isShowFloat`: the player himself wants it.
    static void SetTeamUnlock(int teamId, bool isShowFloat);

    void OnTeamDetailClick();
    void Refresh() override { RefreshTeamDetail(); }

private:
    void OnShow() override { RefreshOn({ EID_GVGMyTeamUpdate, EID_GVGMineUpdate }); }
    void RefreshTeamDetail();
    void ShowLocked(View card, int teamId);
    void ShowTeam(View card, const GVGMineInfo& team);
    void OnTeamUnlockClick(int teamId);
    void OnOneKeyClick();
    void OnTeamSafeClick(int teamId);
    void OnTeamAbandonClick(int teamId);
    void OnTeamSetClick();
    void AskAndChange(std::string_view question, int type, int teamId);
};
