/*
 * Shows one stage's number, its stars and what idling there can bring, and lets the player move
 * the idling to it. OpenStageInfo checks the stage and stores its id, which Refresh and the
 * button's request then read. Opening and closing both tell the owning UI_StageNew, so that its
 * guiding finger follows.
 */
#include "screens/stages/road/StageInfoPage.h"

#include "net/requests/StageRequests.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/UI_StageNew.h"
#include "screens/stages/road/StageRewards.h"
#include "ui/kit/Kit.h"

void StageInfoPage::Initialize()
{
    const Callback<> close = [this] {
        Hide();
        Owner<UI_StageNew>().CheckFingerNotGuiding(0, 0);
    };
    Ui("SP_BgMask").Click(close);
    Ui("SP_Close").Click(close);
    Ui("BT_Select").Click([this] { ClickExp_BT_Explore(); });
}

void StageInfoPage::OpenStageInfo(int stageID, bool bOpenHangUpButton)
{
    UI_StageNew& screen = Owner<UI_StageNew>();
    // Refresh dereferences the row of the stored id, so an id without one must be turned away
    // before it is stored. With the button wanted, the stage where the player already idles is
    // refused too.
    if (!StageRows::Row(stageID) || screen.RefuseBeyondNext(stageID)
        || (bOpenHangUpButton && stageID == StageRows::HangUpStage())) {
        return;
    }
    _curShowInfoStageID = stageID;
    Ui("BT_Select").Show(bOpenHangUpButton);
    Show();
    screen.CheckFingerNotGuiding(0, stageID);
}

void StageInfoPage::Refresh()
{
    const DataStage& stage = *StageRows::Row(_curShowInfoStageID);
    Ui("LB_Name").Text(stage.Number());
    for (int star = 0; star < StageRows::kStars; ++star) {
        Ui(Format("FR_Stars/SP_Star_{0}", star + 1)).Show(StageRows::HasStar(_curShowInfoStageID, star));
    }
    // A copy, because the next step removes the empty entries and those without a valid item id,
    // and the table's row must keep them.
    IntLists drops = stage.hang_up_stage_award;
    std::erase_if(drops, [](const Ints& drop) { return drop.empty() || drop[0] < 1; });
    Ui("NoneFlag").Show(drops.empty());
    const bool passed = _curShowInfoStageID < Owner<UI_StageNew>().NextStage();
    Kit::Fill(Ui("FR_Award"), drops, [passed, best = StageRewards::BestQuality(stage)](View cell, const Ints& drop) {
        StageRewards::ShowDrop(cell, drop[0], passed, best);
    });
}

void StageInfoPage::ClickExp_BT_Explore()
{
    Send([this] { NetManager::RequestChangeHangUp(_curShowInfoStageID); });
}
