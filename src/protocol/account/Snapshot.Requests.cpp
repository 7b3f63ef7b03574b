/*
 * Sends the follow-up requests of a login, once the snapshot has been applied. They are grouped
 * into several functions that Action10002::Apply calls in turn, and most are fired without waiting
 * for an answer. Two chains do wait: the stages request, whose callback finishes the login, and
 * the guild war requests, where the war's phase leads to the group and the group to the infos of
 * its guilds. The chains pass their data through singletons such as GuildWarManager, not through
 * arguments.
 */
#include "protocol/account/Snapshot.h"

#include "app/GameRoot.h"
#include "core/player/PlayerData.h"
#include "features/UnLockType.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/ArenaBattleManager.h"
#include "net/LoginWatch.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/FestivalRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/GiftRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/PowerRankRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/Request.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/StageRequests.h"
#include "settings/GameConfige.h"
#include "settings/PetSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

using WarPhase = GuildWarManager::BattleStatus;

// The week argument of RequestGuildWarInfo: 0 asks for the running war and 1 for the one before.
constexpr uint8_t kThisWeek = 0, kLastWeek = 1;

/// Tells the server what it doesn't know of this device.
void SendDevice(const ActionResult& reply, const PlayerData& player)
{
    const auto send = [&](std::string_view known, const std::string& own, int type) {
        // Sends when the server knows nothing or something else. An empty known value leads to a
        // request even if the device's own is empty too; equal values that aren't empty cost none.
        if (known.empty() || known != own) {
            NetManager::RequestSendDeviceToken(own, type);
        }
    };
    // The last argument says which value is sent: 1 for the token, 2 for the type.
    send(reply.Get<std::string>("device_token"), player.device_token, 1);
    send(reply.Get<std::string>("device_type"), player.device_type, 2);
}

/// Between two wars the last one is shown, and of the next only the player's own guild.
void OnGuildWarGroup()
{
    const GuildWarManager& war = GuildWarManager::Instance();
    // One request for each guild in the group, so the group list must be loaded before this is
    // called.
    const auto fetchGroup = [&](uint8_t week) {
        for (const int guild : war.guildWarGroupList) {
            NetManager::RequestGuildWarInfo(guild, week);
        }
    };
    if (war.battleType == WarPhase::Waiting || war.battleType == WarPhase::Enrolling) {
        // FetchGuild empties both lists, so after a login these checks normally pass. They spare
        // the requests when a list has been filled in the meantime.
        if (war.guildWarLastInfoList.empty()) {
            fetchGroup(kLastWeek);
        }
        if (war.guildWarInfoList.empty()) {
            NetManager::RequestGuildWarInfo(MyGuild::Id(), kThisWeek);
        }
    } else if (war.guildWarGroupList.size() >= war.guildWarInfoList.size()) {
        // During a war the group is fetched unless more infos than guilds are held. Four guilds
        // with no infos give four requests, four with four are asked again, and four with five are
        // left alone.
        fetchGroup(kThisWeek);
    }
}

// Second link of the guild war chain: it runs as the callback of RequestGuildGetType and decides
// by battleType.
void OnGuildWarType()
{
    if (GuildWarManager::Instance().battleType == WarPhase::Enrolling) {
        NetManager::RequestGuildWarIsGetAward();
    }
    // A player without a guild has no group, so the chain ends here for them.
    if (MyGuild::Exists()) {
        NetManager::RequsetGuildMemberInfo(MyGuild::Id());
        NetManager::RequestGuildWarGroup(ActionCallback(&OnGuildWarGroup));
    }
}

// Starts the guild war chain and loads the guild's own data. The war log and the war's type are
// asked for even without a guild, the rest only with one.
void FetchGuild()
{
    GuildWarManager& war = GuildWarManager::Instance();
    war.isChangeType = true;
    NetManager::RequestGuildWarLog();
    // Cleared before the type is requested, because OnGuildWarGroup takes a filled list as a sign
    // that it needn't ask again.
    war.guildWarLastInfoList.clear();
    war.guildWarInfoList.clear();
    if (MyGuild::Exists()) {
        NetManager::RequestGuildBuildData(MyGuild::Id());
        NetManager::RequestGuildTaskData(MyGuild::Id());
    }
    NetManager::RequestGuildGetType(ActionCallback(&OnGuildWarType));
    // Three conditions must hold: a guild, the unlocked function, and a current time that has
    // reached the first match. The exact moment of that match already counts.
    if (MyGuild::Exists() && Util::IsUnlockFunction(UnLockType::GVG)
        && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()) {
        NetManager::RequestGVGBuyBattle(0);
        NetManager::RequestGVGMyMaxPass();
        NetManager::RequestGVGTimerFlagDone(0);
        NetManager::RequestGVGMissionUpdate(0);
        NetManager::RequestGVGShopUpdate(0, 0);
    }
}

}

// The first batch after the snapshot. Most of it is plain requests, but the formation comes from
// the reply itself and the stages request carries the callback that ends the login.
void Action10002::FetchFirst(const ActionResult& reply)
{
    SendDevice(reply, PlayerData::Instance());
    NetManager::RequestSyncPopPurchase();
    NetManager::RequestCompetitionLog();
    NetManager::RequestSignInInfo();
    NetManager::RequestOnlineCount();
    NetManager::RequestMailList();
    for (const int type : GameDefines::FoodAndWaterTypeArr) {
        NetManager::RequestWaterOrFoodDeal(type, 0, 0, 0);
    }
    NetManager::RequestBadgesInfo();
    // Only the first login of a run waits for the stages, as CallBackStages sets LOGIN_OKAY. The
    // watch is told before the request goes out, so the answer can't arrive unannounced.
    if (!LOGIN_OKAY) {
        constexpr int kStages = 2034;
        LoginWatch::Instance().Await(kStages);
    }
    NetManager::RequestStages(ActionCallback(&CallBackStages));
    NetManager::ReceiveRoleFormation(reply.Get<std::string>("formation_info_str1"),
        reply.Get<std::string>("formation_info_str2"), reply.Get<std::string>("formation_info_str3"),
        reply.Get<int>("formation_id"), reply.Get<int>("maxPower"));
    NetManager::RequestZhanXingInfo();
    NetManager::RequestResourceInfo();
    NetManager::RequestDailyDiscountInfo();
}

// Reports language and client details, then refreshes the world guild ranking if the last request
// is old enough.
void Action10002::SendClientInfo()
{
    constexpr double kFreshMinutes = 10;
    NetManager::ChangeLanguage(static_cast<int>(GameConfige::languageType));
    NetManager::RequestUpdateClientInfo();
    const DateTime now = Util::GetCurrentDateTime();
    // Strictly more than ten minutes: after 9 or exactly 10 nothing is sent, so quick reconnects
    // don't ask for the ranking again.
    if ((now - PlayerData::Instance().lastRefreshWorldGuildListDateTime).TotalMinutes() > kFreshMinutes) {
        NetManager::RequestGuildRank(1);
        // Stamped when the request is sent, not when it is answered. A lost answer is therefore
        // not asked for again here until the ten minutes are over.
        PlayerData::Instance().lastRefreshWorldGuildListDateTime = now;
    }
}

// Asks for the state of the events and their shops in one go. No call has a callback, so nothing
// here depends on the order of the answers.
void Action10002::FetchEvents()
{
    NetManager::RequestChapterAwardInfo();
    NetManager::RequestGiveGuildGift(0, 0);
    NetManager::RequestThankGuildGift(0, 0);
    NetManager::RequestScrathCardList();
    NetManager::RequestGetLeiChongAward(0);
    NetManager::RequestBeThanked(0, 0);
    NetManager::RequestChangeNewbeeFingerState({});
    NetManager::RequestOnHookAward(3, 0);
    NetManager::RequestWuZiLianZhuUpdate(1, 0, 0);
    NetManager::RequestWuZiLianZhuGetList(0);
    NetManager::RequestGetFreeBox(0);
    NetManager::RequestXunBaoShopItems();
    NetManager::RequestAchieveShopItems();
}

void Action10002::FetchCompany()
{
    NetManager::RequestFriendsList();
    // Asked only while the event table has a current scratch card event.
    if (TableEventActive::Instance().GetCurData(EEventType::ScratchCard)) {
        NetManager::RequestGetTodayWinStreakScratchCard();
    }
    // Lowered before the request, so that tokens from an earlier login don't pass as loaded while
    // the new ones are on their way.
    UserTokenManager::Instance().DataInitialized = false;
    UserTokenManager::Instance().Service.RequestAllTokenData();
    NetManager::RequestTotalBenefits();
    NetManager::RequestMy2VEInfo();
    FetchGuild();
}

void Action10002::FetchServices()
{
    // Sent by its action number through the general Request function, with the player's id as the
    // second argument of the setter.
    constexpr int kTokenPass = 2530;
    ::Request(kTokenPass, FunctionalSetter(1, PlayerData::Instance().ID));
    NetManager::RequestSuperMoneyChestInfo();
    NetManager::RequestDailyItems();
    NetManager::RequestMagicStoneDailyInfo();
    NetManager::RequestEvent09Info();
    NetManager::RequestRandBoxGiftInfo();
    GameRoot::InitLocateInfo();
}

void Action10002::FetchArena()
{
    constexpr int kGroups = 1, kKnockout = 2;
    const int current = ArenaBattleManager::Instance().curBattleType;
    NetManager::RequestArenaBattleInfo(kGroups, current);
    NetManager::RequestArenaBattleInfo(kKnockout, current);
    // Only 1 and 2 are asked for: a current type of 1 gives 2, and any other value gives 1.
    NetManager::RequestArenaRank(current == 1 ? 2 : 1); // of the tournament that isn't running
}
