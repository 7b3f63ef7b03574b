/*
 * Shows the rewards of a fund in one pop-up. ShowReward resets the panel, fills up to five main
 * cells and queues them in `obj`, while the extra rewards go into a second grid at once. OnFrame
 * then reveals the queued cells one after another. A click shrinks the panel, and Wait2Close
 * switches it off when the shrinking is over.
 */
#include "screens/account/UI_FundGet.h"

#include "core/player/PlayerStages.h"
#include "engine/object/Clock.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "screens/account/RewardCells.h"
#include "screens/items/UI_NewItemTip.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"

Maybe<UI_FundGet> UI_FundGet::Instance()
{
    const Ref<Node>& panel = UIFactory::Instance().FundRewardPanel;
    return panel ? panel->Get<UI_FundGet>() : nullptr;
}

void UI_FundGet::OnCreate() { Ui("SP_BgMask").Click(Callback<>::Of<&UI_FundGet::ClickedOkay>(this)); }

void UI_FundGet::ShowReward(int type, const Rewards& getList, const Rewards& extraList)
{
    constexpr int kNew = 3305001, kRewards = 3305002;
    GetNode().SetActive(false); // it begins anew
    Ui("ItemPrefab_Parents/LB_Acitbe").Text(Kit::Words(type == 1 ? kNew : kRewards));
    // A close still under way would otherwise switch off the newly filled panel up to 0.4 seconds
    // later.
    _closing.Stop();
    obj.clear();
    UIHelp::SetAllChildActive(GetNode().Find("ItemPrefab_Parents/GridGet"), false);
    GetNode().SetActive(!getList.empty());
    if (!getList.empty()) {
        RewardCells::PlaySound();
        RewardCells::Swing(GetNode(), true);
        _shield.Hold(*this, RewardCells::kUnread);
        ShowMain(getList);
        ShowExtra(extraList);
    }
}

void UI_FundGet::ShowMain(const Rewards& rewards)
{
    // Items past the fifth get no cell here, and `count` also sets how the row is centred.
    const int count = std::min(RewardCells::kPage, static_cast<int>(rewards.size()));
    Node& grid = *GetNode().Find("ItemPrefab_Parents/GridGet");
    for (int i = 0; i < count; ++i) {
        const PlayerStages::RewardData& reward = rewards[static_cast<size_t>(i)];
        Node& cell = UIHelp::GridItem(grid, i, GetNode().Find("FR_ItemPrefab"));
        // An item missing from the table is left out of `obj`, so its cell is never revealed. The
        // others keep their places, and a gap remains.
        if (FillCell(cell, reward)) {
            const float width = View(cell)["SP_ItemBg"].Get<Sprite>()->Width();
            cell.SetPosition(RewardCells::PlaceOf(i, count, width));
            obj.emplace_back(cell);
            UI_NewItemTip::GetNewItem(reward.item_id, reward.num);
        }
    }
}

void UI_FundGet::ShowExtra(const Rewards& rewards)
{
    Kit::Fill(
        Ui("ItemPrefab_Parents/GridGetActive"), rewards, [this](View cell, const PlayerStages::RewardData& reward) {
            if (const Maybe<TweenScale> tween = cell.Get<TweenScale>()) {
                tween->Restart();
            }
            FillCell(cell, reward);
        });
}

bool UI_FundGet::FillCell(View cell, const PlayerStages::RewardData& reward)
{
    const Maybe<const DataItem> item = TableItem::Instance()[static_cast<uint32_t>(reward.item_id)];
    if (!item) {
        return false;
    }
    Kit::ShowItem(cell, reward.item_id, reward.num);
    Kit::ShowIcon(cell, item->icon, item->itemColor); // the large one
    return true;
}

void UI_FundGet::OnFrame()
{
    timer += Clock::Delta();
    // At most one cell per frame, and more than 0.1 seconds after the one before. Time also runs
    // while the queue is empty, so the first cell of a new set may come at once.
    if (!obj.empty() && timer > RewardCells::kInterval) {
        RewardCells::Reveal(*obj.front());
        obj.pop_front();
        timer = 0;
    }
}

void UI_FundGet::ClickedOkay()
{
    RewardCells::Swing(GetNode(), false);
    // Stops the earlier wait, so that a further click starts the 0.4 seconds again and doesn't
    // leave two waits running.
    _closing.Stop();
    _closing = StartOnApp(this, Wait2Close());
    _shield.KeepSecondTap(RewardCells::kCloseTime);
}

Routine UI_FundGet::Wait2Close()
{
    co_await Seconds(RewardCells::kCloseTime);
    GetNode().SetActive(false);
}
