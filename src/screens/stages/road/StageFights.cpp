/*
 * Works out how many fights a stage still allows, what a single one or a batch costs, and which
 * stage is the latest that can be swept. Row data and the counts left come from StageRows, the
 * player's records from PlayerStages. CheckFightSweepCount is the gate before fighting: when too
 * few are left it explains why, or hands an elite stage to OfferEliteFights. ShowFace uses the
 * separate test IsExhausted, so an elite button can stay lit with nothing left and lead to that
 * offer.
 */
#include "screens/stages/road/StageFights.h"

#include "core/player/PlayerStages.h"
#include "core/player/PlayerVip.h"
#include "core/player/StageRecords.h"
#include "net/requests/StageRequests.h"
#include "screens/stages/StageRows.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Vip.h"

namespace {

constexpr int kBatch = 10;
constexpr int kNotNow = 530333, kShowVip = 530334, kVipAllowsMore = 530337, kUsedUp = 530338; // language texts

/// The highest stage of a kind up to `last` that has all its stars and that `test` accepts; else 0.
template <class Test> int LastSweepable(int last, int stageType, Test test)
{
    // Starts at 0, so the result is 0 when nothing matches. Comparing with `found` makes the order
    // of the table irrelevant and spares the star check and `test` for lower ids.
    int found = 0;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        const int id = static_cast<int>(stage.id);
        if (id <= last && id > found && stage.stageType == stageType && StageRows::HasAllStars(id) && test(id)) {
            found = id;
        }
    }
    return found;
}

/// An elite stage isn't exhausted while some VIP level could still buy a fight.
bool IsExhausted(const StageFights& fights, bool batch)
{
    // With 7 left on a normal stage the batch button is grey and the single one is not.
    if (!fights.IsElite()) {
        return fights.Left() < (batch ? kBatch : 1);
    }
    const int most
        = Util::GetSweepMaxCount(fights.stageId, fights.stageType) + TableVIPNew::Instance().GetMaxStageCountVipLevel();
    const auto stage = PlayerStages::Instance().GetStage(fights.stageId);
    return fights.Left() < 1 && stage && stage->fightSweepCount >= most;
}

}

int StageFights::RecentlyThreeStarStage(int stageMaxId, int type, bool defaultId)
{
    return std::max(LastSweepable(stageMaxId, type, [](int) { return true; }), defaultId ? 0 : 1);
}

int StageFights::RecentlyCanSweepStage(int stageMaxId, int type)
{
    return std::max(LastSweepable(stageMaxId, type, [=](int id) { return StageRows::FightsLeft(id, type) > 0; }), 1);
}

bool StageFights::IsElite() const { return stageType == StageRows::kElite; }

int StageFights::Left() const { return StageRows::FightsLeft(stageId, stageType); }

int StageFights::Cost(bool batch) const
{
    // An elite batch with 4 left costs four times the stamina, and with none left still that of
    // one fight rather than 0. A normal batch is priced at ten even if fewer are left.
    return StageRows::StaminaCost(stageType) * (!batch ? 1 : IsElite() ? std::max(Left(), 1) : kBatch);
}

bool StageFights::CheckFightSweepCount(bool batch) const
{
    if (!PlayerStages::Instance().GetStage(stageId)) {
        return false;
    }
    // An elite batch needs just one fight left, since it takes what there is.
    if (Left() >= (batch && !IsElite() ? kBatch : 1)) {
        return true;
    }
    if (IsElite()) {
        // The answer is still false after an offer: the purchase is only requested later, from the
        // question's callback.
        OfferEliteFights(stageId);
    } else {
        Kit::Say(Left() > 0 ? Kit::Words("该关卡今日奖励剩余次数不足") : Kit::Words(kUsedUp));
    }
    return false;
}

void StageFights::ShowFace(View button, bool batch) const
{
    const bool exhausted = IsExhausted(*this, batch);
    button["SP_Button"].Show(!exhausted);
    button["SP_ButtonNull"].Show(exhausted);
}

void StageFights::OfferEliteFights(int stageId, Callback<> beforeLeaving)
{
    constexpr size_t kPrice = 2; // its place among the settings
    const int allowed = Util::GetVipPowerValueInt(Util::Power4_StageAward);
    // The stage must have a record here; CheckFightSweepCount has already turned away those
    // without one.
    if (PlayerStages::Instance().GetStage(stageId)->eliteBuyCount < allowed) {
        const int price = GameDefines::EliteStageSweepParam.at(kPrice);
        Kit::Ask(Kit::Words("是否花费{0}钻石额外购买1次精英本扫荡次数", price), [stageId, price] {
            if (Kit::CanPay({ Kit::kDiamonds, price })) {
                NetManager::RequestEliteSweepBuy(stageId);
            }
        });
        return;
    }
    // Reached when the purchases of the current VIP level are spent. If the level looked up is no
    // higher than the player's own, there is nothing further to offer.
    const int level = TableVIPNew::Instance().GetMoreStageCountVipLevel(allowed);
    if (PlayerVip::Instance().VIPLevelNew >= level) {
        Kit::Say(Kit::Words(kUsedUp));
    } else if (!GameDefines::APPLE_AUDIT) {
        const auto showVip = [beforeLeaving] {
            beforeLeaving();
            OpenScreen(UIID_VipNew);
        };
        Kit::Ask(Kit::Words(kVipAllowsMore, level), showVip, Kit::Words(kShowVip), Kit::Words(kNotNow));
    }
}
