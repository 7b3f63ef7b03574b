#pragma once

#include "core/player/PlayerBattle.h"
#include "net/ListState.h"
#include "ui/kit/Screen.h"

/// Recorded duels: those that players have shared, and the last ones of this device.
class UI_Replays final : public Screen<UIID_Replays>, public ReplayListState {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

    /// One of this device's list, to which it leads back.
    static void WatchOwn(const PlayerBattle::RecordData& record);

private:
    void ClickedWorldReps();
    void ClickedPlayerReps();
    void UpdateReplays(Maybe<EventParam> param);
    void ShowRow(View row, const PlayerBattle::RecordData& record);
    void ClickedWatch(const std::string& key);
    void ClickedShare(const std::string& key);
    void ClickedNameReplay();
    /// For all to watch, with a line about it in the channel. Failures are told.
    void Share(const PlayerBattle::RecordData& record, const std::string& name);
    void OnShared();

    bool _showsWorld = true;
    std::string battle_key; // of the one that is being named
};
