/*
 * Sorts the items of a reward message by their kind in the item table. Titles go to PlayerNews,
 * head frames are passed over, and the rest goes to the reward pop-up in one batch. If the pop-up
 * can't be shown now, the batch is queued in PlayerData instead of being dropped.
 */
#include "families/RewardMessages.h"
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "tables/role/RoleTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UIFactory.h"

namespace {

/// What the player was given and hasn't seen yet.
struct Action2031 final : Message<Action2031, 2031> {
    static constexpr Field Reward[] = { { "id", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "Children_1", List, Reward } };

    void Apply(const ActionResult& reply) override
    {
        constexpr int kHeadFrame = 11, kTitle = 124; // kinds of items; a head frame has a message of its own
        RewardPopUp::Rewards rewards;
        std::vector<int> titles;
        for (const ActionResult& record : reply.GetList()) {
            const int id = record.Get<int>("id");
            const Maybe<const DataItem> item = TableItem::Instance().GetData(static_cast<uint32_t>(id));
            // Both branches need a table row, so an id that the table doesn't have is left out.
            // With kinds 124, 11 and 5, the first goes to the titles, the second nowhere and the
            // third to the rewards.
            if (item && item->itemtype == kTitle) {
                titles.push_back(id);
            } else if (item && item->itemtype != kHeadFrame) {
                rewards.push_back({ .item_id = id, .num = record.Get<int>("count") });
            }
        }
        if (!titles.empty()) {
            // One title is announced per message, the first in the server's order.
            ShowTitle(titles.front());
        }
        if (!rewards.empty()) {
            Show(rewards);
        }
    }

private:
    static void ShowTitle(int item)
    {
        const auto title = TableTitle::Instance().GetDataByItemId(item);
        if (const Maybe<PlayerNews> tips = PlayerNews::Instance(); tips && title) {
            tips->ShowLeadNewTitle(static_cast<int>(title->ID));
        }
    }

    static void Show(const RewardPopUp::Rewards& rewards)
    {
        const Maybe<RewardPopUp> popup = RewardPopUp::Instance();
        const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel();
        // He is still entering the game or on his way elsewhere, and the pop-up would end with that scene.
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        const bool isLeaving = scenes.IsLoading() || scenes.GetCurrentScene<LoginScene>();
        // The order of the tests matters: popup and top are checked for null before they are used.
        // An open chest panel also makes the rewards wait, as does a pop-up that is already
        // showing.
        if (!popup || popup->Shows() || !top || isLeaving || top->ResID() == UIID_ChestGet) {
            PlayerData::Instance().EnqueneRewards(rewards);
        } else {
            popup->ShowReward(rewards);
        }
    }
};

}

void AddRewardMessages(ActionFactory& factory) { factory.Add<Action2031>(); }
