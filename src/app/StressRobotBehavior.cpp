/*
 * Gives a logged-in client means for a load test and then lets it act by itself. InitStressRobot
 * sends the two grants and starts a routine, which after a pause calls InvokeRepeat; that picks
 * the next entry of the actions list by a running index. The actions are static and take what they
 * need from the player's shared data.
 */
#include "app/StressRobotBehavior.h"

#include "app/GameRoot.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerEnums.h"
#include "core/player/TalkRecords.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ReplayRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/StageRequests.h"
#include "settings/ShopSettings.h"
#include "tables/shops/ShopTables.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kLevelRanking = 1, kPropRanking = 4, kSniperRanking = 5, kWizzleRanking = 6;

}

void StressRobotBehavior::InitStressRobot()
{
    constexpr int kGrantedExp = 50000;
    if (!GameRoot::IsDeveloperBuild()) {
        return;
    }
    // The command is one text with semicolons between its parts: for the ID 42 it is
    // "42;diamondadd;99999999". The player's ID must therefore be known by now.
    NetManager::RequstGM(Format("{0};diamondadd;99999999", PlayerData::Instance().ID));
    NetManager::RequestUpdateExp(kGrantedExp);
    StartOnApp(this, RepeatInvokeRepeat(1));
}

// The count is the round to begin with, and the last round is included: from 1 to 1 there is one
// pause and one action, and a start at 2 would do nothing.
Routine StressRobotBehavior::RepeatInvokeRepeat(int count)
{
    constexpr int kLastRound = 1;
    for (; count <= kLastRound; ++count) {
        co_await Seconds(1);
        InvokeRepeat();
    }
}

// The index only grows and the remainder wraps it: with two entries, calls 0, 1 and 2 run the
// first, the second and the first again. The list must not be empty.
void StressRobotBehavior::InvokeRepeat() { actions[index++ % actions.size()](); }

void StressRobotBehavior::ChangeIcon() { NetManager::RequestChangeIcon("PlayerIcon_2", 0); }

void StressRobotBehavior::SendWorldTalk()
{
    constexpr int kPlainTalk = 2;
    PlayerData& player = PlayerData::Instance();
    // This is a static of TalkGroup, so the mode stays on world talk after the call.
    TalkGroup::isGuildTalkMode = WorldTalkGroupType::Wolrd;
    NetManager::SendWorldTalk(player.Name, "", kPlainTalk, player.TalkBgIcon(), false);
}

void StressRobotBehavior::exchangeMoney()
{
    constexpr uint32_t kMoneyOffer = 405;
    Util::BuyGO(TableShopItem::Instance().GetData(kMoneyOffer));
}

void StressRobotBehavior::lottery()
{
    constexpr int kSuperChest = 2;
    if (Util::DiamondEnough(GameDefines::SUPER_CHEST_COST)) {
        NetManager::RequestBuyChest(kSuperChest, GameDefines::SUPER_CHEST_COST);
    }
}

void StressRobotBehavior::UpdateRankChampion() { NetManager::RequestRankingList_Week(); }
void StressRobotBehavior::UpdateRankTopPlayers() { NetManager::RequestRankingList(); }
void StressRobotBehavior::UpdateRankOthers() { NetManager::RequestOtherRanks(kLevelRanking); }
void StressRobotBehavior::UpdateRankOthers_1() { NetManager::RequestOtherRanks(kPropRanking); }
void StressRobotBehavior::UpdateRankOthers_2() { NetManager::RequestOtherRanks(kWizzleRanking); }
void StressRobotBehavior::UpdateRankOthers_3() { NetManager::RequestOtherRanks(kSniperRanking); }
void StressRobotBehavior::UpdateReplays() { NetManager::RequestReplays(0, ""); }
void StressRobotBehavior::UpdateReplays_1() { NetManager::RequestReplays(1, ""); }
