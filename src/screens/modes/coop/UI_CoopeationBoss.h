#pragma once

#include "screens/modes/coop/CoopViews.h"
#include "ui/kit/Screen.h"

class Data2VEBattleStage;

/// The bosses that two players fight together.
class UI_CoopeationBoss final : public Screen<UIID_CoopeationBoss> {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnShow() override;
    void Refresh() override;
    void EventSimpleInfomation(Maybe<EventParam> param) { CoopViews::ShowCard(param); }

    void ShowUnlocked(View tile, const Data2VEBattleStage& stage);
    void CenterNearestTile();
    void ShowPassAwards();
    /// 0: back to the list.
    void Choose(int stageID);
    void ShowWaitingUnlock();
    Routine ReturnToRoom();

    int playUnlockAnimationStageID = 0; // waits until the room is left
    int passSelectStageId = 0;
};
