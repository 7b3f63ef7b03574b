#include "app/StressRobotBehavior.h"

#include "app/GameRoot.h"
#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "screens/home/UI_Main.h"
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
    NetManager::Instance().RequstGM(Format("{0};diamondadd;99999999", PlayerData::Instance().ID));
    NetManager::Instance().RequestUpdateExp(kGrantedExp);
    StartOnApp(this, RepeatInvokeRepeat(1));
}

Routine StressRobotBehavior::RepeatInvokeRepeat(int count)
{
    constexpr int kLastRound = 1;
    for (; count <= kLastRound; ++count) {
        co_await Seconds(1);
        InvokeRepeat();
    }
}

void StressRobotBehavior::InvokeRepeat() { actions[index++ % actions.size()](); }

void StressRobotBehavior::ChangeIcon() { NetManager::Instance().RequestChangeIcon("PlayerIcon_2", 0); }

void StressRobotBehavior::SendWorldTalk()
{
    constexpr int kPlainTalk = 2;
    PlayerData& player = PlayerData::Instance();
    UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
    NetManager::Instance().SendWorldTalk(player.Name, "", kPlainTalk, player.TalkBgIcon(), false);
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
        NetManager::Instance().RequestBuyChest(kSuperChest, GameDefines::SUPER_CHEST_COST);
    }
}

void StressRobotBehavior::UpdateRankChampion() { NetManager::Instance().RequestRankingList_Week(); }
void StressRobotBehavior::UpdateRankTopPlayers() { NetManager::Instance().RequestRankingList(); }
void StressRobotBehavior::UpdateRankOthers() { NetManager::Instance().RequestOtherRanks(kLevelRanking); }
void StressRobotBehavior::UpdateRankOthers_1() { NetManager::Instance().RequestOtherRanks(kPropRanking); }
void StressRobotBehavior::UpdateRankOthers_2() { NetManager::Instance().RequestOtherRanks(kWizzleRanking); }
void StressRobotBehavior::UpdateRankOthers_3() { NetManager::Instance().RequestOtherRanks(kSniperRanking); }
void StressRobotBehavior::UpdateReplays() { NetManager::Instance().RequestReplays(0, ""); }
void StressRobotBehavior::UpdateReplays_1() { NetManager::Instance().RequestReplays(1, ""); }
