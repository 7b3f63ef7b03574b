#pragma once

#include "ui/kit/Page.h"

/// One boss: its difficulties, rewards, rooms and best pairs, and the ways into a fight.
class CoopStagePage final : public Page {
public:
    /// At the hardest difficulty that he may try.
    void Open(int stageID);

    /// Asks for the rooms again every few seconds while they are chosen.
    void RunRoomTimer();

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowRooms();
    void ShowRanking();
    void AskForRooms(bool anew);
    void Search();
    void Sweep();

    int curStageID = 0, curDiffculty = 1;
    bool _showsRooms = false;
    float roomRefreshTimer = 0;
};
