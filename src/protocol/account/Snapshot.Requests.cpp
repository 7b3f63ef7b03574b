#include "protocol/account/Snapshot.h"

#include "core/player/PlayerData.h"
#include "features/UnLockType.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/ArenaBattleManager.h"
#include "net/LoginWatch.h"
#include "net/NetManager.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "settings/PetSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

using WarPhase = GuildWarManager::BattleStatus;

constexpr uint8_t kThisWeek = 0, kLastWeek = 1;

/// Tells the server what it doesn't know of this device.
void SendDevice(const ActionResult& reply, const PlayerData& player)
{
    const auto send = [&](std::string_view known, const std::string& own, int type) {
        if (known.empty() || known != own) {
            NetManager::Instance().RequestSendDeviceToken(own, type);
        }
    };
    send(reply.Get<std::string>("device_token"), player.device_token, 1);
    send(reply.Get<std::string>("device_type"), player.device_type, 2);
}

/// Between two wars the last one is shown, and of the next only the player's own guild.
void OnGuildWarGroup()
{
    NetManager& net = NetManager::Instance();
    const GuildWarManager& war = GuildWarManager::Instance();
    const auto fetchGroup = [&](uint8_t week) {
        for (const int guild : war.guildWarGroupList) {
            net.RequestGuildWarInfo(guild, week);
        }
    };
    if (war.battleType == WarPhase::Waiting || war.battleType == WarPhase::Enrolling) {
        if (war.guildWarLastInfoList.empty()) {
            fetchGroup(kLastWeek);
        }
        if (war.guildWarInfoList.empty()) {
            net.RequestGuildWarInfo(MyGuild::Id(), kThisWeek);
        }
    } else if (war.guildWarGroupList.size() >= war.guildWarInfoList.size()) {
        fetchGroup(kThisWeek);
    }
}

void OnGuildWarType()
{
    NetManager& net = NetManager::Instance();
    if (GuildWarManager::Instance().battleType == WarPhase::Enrolling) {
        net.RequestGuildWarIsGetAward();
    }
    if (MyGuild::Exists()) {
        net.RequsetGuildMemberInfo(MyGuild::Id());
        net.RequestGuildWarGroup(ActionCallback(&OnGuildWarGroup));
    }
}

void FetchGuild()
{
    NetManager& net = NetManager::Instance();
    GuildWarManager& war = GuildWarManager::Instance();
    war.isChangeType = true;
    net.RequestGuildWarLog();
    war.guildWarLastInfoList.clear();
    war.guildWarInfoList.clear();
    if (MyGuild::Exists()) {
        net.RequestGuildBuildData(MyGuild::Id());
        net.RequestGuildTaskData(MyGuild::Id());
    }
    net.RequestGuildGetType(ActionCallback(&OnGuildWarType));
    if (MyGuild::Exists() && Util::IsUnlockFunction(UnLockType::GVG)
        && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()) {
        net.RequestGVGBuyBattle(0);
        net.RequestGVGMyMaxPass();
        net.RequestGVGTimerFlagDone(0);
        net.RequestGVGMissionUpdate(0);
        net.RequestGVGShopUpdate(0, 0);
    }
}

}

void Action10002::FetchFirst(const ActionResult& reply)
{
    NetManager& net = NetManager::Instance();
    SendDevice(reply, Player());
    net.RequestSyncPopPurchase();
    net.RequestCompetitionLog();
    net.RequestSignInInfo();
    net.RequestOnlineCount();
    net.RequestMailList();
    for (const int type : GameDefines::FoodAndWaterTypeArr) {
        net.RequestWaterOrFoodDeal(type, 0, 0, 0);
    }
    net.RequestBadgesInfo();
    if (!LOGIN_OKAY) {
        constexpr int kStages = 2034;
        LoginWatch::Instance().Await(kStages);
    }
    net.RequestStages(ActionCallback(&CallBackStages));
    net.ReceiveRoleFormation(reply.Get<std::string>("formation_info_str1"),
        reply.Get<std::string>("formation_info_str2"), reply.Get<std::string>("formation_info_str3"),
        reply.Get<int>("formation_id"), reply.Get<int>("maxPower"));
    net.RequestZhanXingInfo();
    net.RequestResourceInfo();
    net.RequestDailyDiscountInfo();
}

void Action10002::SendClientInfo()
{
    constexpr double kFreshMinutes = 10;
    NetManager& net = NetManager::Instance();
    net.ChangeLanguage(static_cast<int>(GameConfige::languageType));
    net.RequestUpdateClientInfo();
    const DateTime now = Util::GetCurrentDateTime();
    if ((now - Player().lastRefreshWorldGuildListDateTime).TotalMinutes() > kFreshMinutes) {
        net.RequestGuildRank(1);
        Player().lastRefreshWorldGuildListDateTime = now;
    }
}

void Action10002::FetchEvents()
{
    NetManager& net = NetManager::Instance();
    net.RequestChapterAwardInfo();
    net.RequestGiveGuildGift(0, 0);
    net.RequestThankGuildGift(0, 0);
    net.RequestScrathCardList();
    net.RequestGetLeiChongAward(0);
    net.RequestBeThanked(0, 0);
    net.RequestChangeNewbeeFingerState({});
    net.RequestOnHookAward(3, 0);
    net.RequestWuZiLianZhuUpdate(1, 0, 0);
    net.RequestWuZiLianZhuGetList(0);
    net.RequestGetFreeBox(0);
    net.RequestXunBaoShopItems();
    net.RequestAchieveShopItems();
}

void Action10002::FetchCompany()
{
    NetManager& net = NetManager::Instance();
    net.RequestFriendsList();
    if (TableEventActive::Instance().GetCurData(EEventType::ScratchCard)) {
        net.RequestGetTodayWinStreakScratchCard();
    }
    UserTokenManager::Instance().DataInitialized = false;
    UserTokenManager::Instance().Service.RequestAllTokenData();
    net.RequestTotalBenefits();
    net.RequestMy2VEInfo();
    FetchGuild();
}

void Action10002::FetchServices()
{
    constexpr int kTokenPass = 2530;
    NetManager& net = NetManager::Instance();
    ::Request(kTokenPass, FunctionalSetter(1, Player().ID));
    net.RequestSuperMoneyChestInfo();
    net.RequestDailyItems();
    net.RequestMagicStoneDailyInfo();
    net.RequestEvent09Info();
    net.RequestRandBoxGiftInfo();
}

void Action10002::FetchArena()
{
    constexpr int kGroups = 1, kKnockout = 2;
    NetManager& net = NetManager::Instance();
    const int current = ArenaBattleManager::Instance().curBattleType;
    net.RequestArenaBattleInfo(kGroups, current);
    net.RequestArenaBattleInfo(kKnockout, current);
    net.RequestArenaRank(current == 1 ? 2 : 1); // of the tournament that isn't running
}
