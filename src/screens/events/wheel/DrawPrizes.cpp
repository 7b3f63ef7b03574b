/*
 * Turns the raw lists of a draw into rewards and shows them at once or queues them in
 * PlayerStages; an entry with fewer than two numbers is skipped.
 */
#include "screens/events/wheel/DrawPrizes.h"

#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "screens/account/UI_Get.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/framework/UIFactory.h"

void ShowDrawPrizes(const std::vector<std::vector<int>>& prizes)
{
    UI_Get::Rewards rewards;
    for (const std::vector<int>& prize : prizes) {
        if (prize.size() > 1) {
            rewards.push_back({ .item_id = prize[0], .num = prize[1] });
        }
    }
    if (rewards.empty()) {
        return;
    }
    const auto display = UI_Get::Instance();
    const auto top = UIFactory::Instance().GetTopPanel();
    // The null checks come first, as the calls after them need the objects.
    if (!display || display->Shows() || !top || top->ResID() == UIID_ChestGet) {
        PlayerStages::Instance().EnqueneRewards(rewards);
    } else {
        display->ShowReward(rewards);
    }
}
