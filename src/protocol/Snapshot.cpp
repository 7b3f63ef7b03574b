/*
 * Turns the login snapshot into the client's state and asks the server for what else is needed.
 * `DecodePackage` refuses a reply that names no player or no session. `Apply` then fills the
 * shared `PlayerData`, partly through the tables below, which tie reply names to its members, and
 * sends batches of requests along the way. One of these, for the stages, has `CallBackStages` as
 * its callback, which ends the login and leads on to the main scene or the tutorial. `LOGIN_OKAY`
 * tells the first login from later snapshots.
 */
#include "protocol/Snapshot.h"

#include "app/GameConfige.h"
#include "app/GameDefines.h"
#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "app/PetSettings.h"
#include "app/VersionInfo.h"
#include "core/EventID.h"
#include "core/EventRecords.h"
#include "core/GuildRecords.h"
#include "core/PlayerData.h"
#include "core/RankRecords.h"
#include "core/TreasureData.h"
#include "engine/storage/Preferences.h"
#include "net/FunctionalSetter.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "platform/QuilletSDKManager.h"
#include "protocol/FieldCodec.h"
#include "protocol/SnapshotSteps.h"
#include "screens/tips/UI_Tips.h"
#include "tutorial/NewbeeGuide.h"
#include "util/FormationRules.h"
#include "util/Messages.h"
#include "util/Time.h"

namespace {

// Ties a name in the reply to the member it fills. A name may stand twice in a table, as "level"
// does, when one value fills two members.
template <class T> struct Target {
    std::string_view name;
    T PlayerFields::*field;
};

/// What the player's state takes as it is.
constexpr Target<int> kNumbers[] = {
    { "expState", &PlayerFields::expState },
    { "MissionCoins", &PlayerFields::MissionCoins },
    { "rmbdiamond", &PlayerFields::RmbDiamond },
    { "medal", &PlayerFields::Medal },
    { "achieveCoin", &PlayerFields::AchieveCoin },
    { "talentCoin", &PlayerFields::TalentCoin },
    { "trialTowerCoin", &PlayerFields::TrialTowerCoin },
    { "jadeCoin", &PlayerFields::JadeCoin },
    { "soulCoin", &PlayerFields::SoulCoin },
    { "magicCoin", &PlayerFields::MagicCoin },
    { "prayCoin", &PlayerFields::PrayCoin },
    { "hoodleCoin", &PlayerFields::HoodleCoin },
    { "luckyCoin1", &PlayerFields::LuckyCoin1 },
    { "luckyCoin2", &PlayerFields::LuckyCoin2 },
    { "luckyCoin3", &PlayerFields::LuckyCoin3 },
    { "GVGGold", &PlayerFields::GVGGold },
    { "ChuanQiBaoXiangState", &PlayerFields::ChuanQiBaoXiangState },
    { "ExchangeBox", &PlayerFields::ExchangeBox },
    { "level", &PlayerFields::Level },
    { "level", &PlayerFields::CurrentLevel },
    { "centificateState", &PlayerFields::CentificateState },
    { "shoplevel", &PlayerFields::ShopLevel },
    { "shopexp", &PlayerFields::ShopExp },
    { "change_name_times", &PlayerFields::Change_name_time },
    { "buy_normal_times", &PlayerFields::NormalChestBuyTimes },
    { "today_relax_rank_win_count", &PlayerFields::RankAndRelaxWinTimesToday },
    { "top_player_rank", &PlayerFields::TopPlayerRank },
    { "favoriteAnimalID", &PlayerFields::FavoriteAnimalID },
    { "InvateMeID", &PlayerFields::InvateRewardIdxByte },
    { "InvateOthersCounts", &PlayerFields::InvateOthersCounts },
    { "todayGoldBoardGet", &PlayerFields::TodayGoldBoardSumGet },
    { "today_get_free_animal_counts", &PlayerFields::TodayGetFreeAnimalTimes },
    { "ask_buy_vip", &PlayerFields::AskBuyVip },
    { "rest_other_mode_counts", &PlayerFields::TodayOtherModeBattleCounts },
    { "stage_AI_IQ", &PlayerFields::Stage_AI_IQ },
    { "other_mode_win_streak", &PlayerFields::OtherModeWinStreak },
    { "other_mode_win_streak", &PlayerFields::_lastOtherModeWinStreak },
    { "current_gift_id", &PlayerFields::CurrtenGiftID },
    { "RestAutoChestDays", &PlayerFields::RestAutoChestDays },
    { "BuyWeakAutoChestTimes", &PlayerFields::BuyWeakAutoChestTimes },
    { "onlineDays", &PlayerFields::OnlineDays },
    { "onlineExchange", &PlayerFields::OnlineExchange },
    { "last_season_score", &PlayerFields::_last_season_score },
    { "friend_rank", &PlayerFields::FriendRank },
    { "max_win_streak", &PlayerFields::MaxWinStreak },
    { "cur_win_streak_counts", &PlayerFields::CurWinStreak },
    { "cur_lose_streak_counts", &PlayerFields::CurLoseStreak },
    { "one_yuan_pay_state", &PlayerFields::OpenOneYuanPay },
    { "role_get_gift_times", &PlayerFields::PlayerGetGiftTimes },
    { "mission_count_award_count", &PlayerFields::MissionAwardCount },
    { "FestivalMoneySumUse", &PlayerFields::festivalMoneyTotalUse },
    { "exp_gain_today_from_fight", &PlayerFields::TodayGainExpFromFight },
    { "today_level", &PlayerFields::TodayLevel },
    { "yesterday_level", &PlayerFields::YesterDayLevel },
    { "chestTotalUseRmbDiamond", &PlayerFields::ChestSumUseDiamond },
    { "collectionType", &PlayerFields::CollectMoneyType },
    { "heroChestBuyCount", &PlayerFields::TodayHeroCallBuyCount },
    { "heroChestCounter", &PlayerFields::heroChestCounter },
    { "MainUIWatchAdsCounts", &PlayerFields::MainUIWatchAdsCounts },
    { "TodayMainUIWatchAdsCounts", &PlayerFields::TodayMainUIWatchAdsCounts },
    { "TodayRankWatchCounts", &PlayerFields::TodayRankWatchAdsCounts },
    { "TodayChsetCDWatchCounts", &PlayerFields::TodayChsetCDWatchAdsCounts },
    { "smallCardContineDays", &PlayerFields::SmallCardContineDays },
    { "bigCardContineDays", &PlayerFields::BigCardContineDays },
    { "OwnEquipmentGrid", &PlayerFields::OwnEquipmentGrid },
    { "OwnStoneGrid", &PlayerFields::OwnStoneGrid },
    { "OwnConsumptionGrid", &PlayerFields::OwnConsumptionGrid },
    { "OwnMaterialGrid", &PlayerFields::OwnMaterialGrid },
    { "firstBuyCoinNumber", &PlayerFields::CoinFirstBuyNumber },
    { "CheckFirstRankCombinedService", &PlayerFields::CheckFirstRankCombinedService },
    { "LuckChestCounts", &PlayerFields::LuckChestCounts },
};
// A table of its own, because the type of a `Target` fixes both how the value is read and which
// members it can point to: an `int64_t` member doesn't fit in `kNumbers`.
constexpr Target<int64_t> kLongNumbers[] = {
    { "exp", &PlayerFields::Exp },
    { "exp", &PlayerFields::CurrentExp },
    { "money_info", &PlayerFields::Money },
    { "lastRefreshMissionTime", &PlayerFields::LastRefreshMissionTimeData },
    { "lastOthermodeAddTime", &PlayerFields::LastOthermodeAddTime },
    { "start_limit_shop_time_data", &PlayerFields::StartLimitShopTimeData },
    { "last_choose_gift_time_date", &PlayerFields::LastChooseGiftTimedate },
};
constexpr Target<std::string> kTexts[] = {
    { "shareUrl", &PlayerFields::ShareUrl },
    { "other_mode_random_formation", &PlayerFields::RandomFormationStr },
    { "achieve_icon_str", &PlayerFields::AchieveIconStr },
    { "today_give_free_money_count", &PlayerFields::TodayGavePlayerMoneyIDs },
    { "mission_count_award_str", &PlayerFields::MissionAwardStr },
    { "last_big_season_details", &PlayerFields::_last_big_season_details },
    { "displayAchievemenIconStr", &PlayerFields::ShowAchieveStr },
    { "ip", &PlayerFields::IP },
};
constexpr Target<DateTime> kDates[] = {
    { "RoleCreateTime", &PlayerFields::roleCreateTime },
    { "GetHairTime", &PlayerFields::LastGetHairTime },
    { "lastGetDoubleMonthCardAwardTime", &PlayerFields::lastGetDoubleMonthCardAwardTime },
    { "LastGetDbMonthCardFreeAwardTime", &PlayerFields::lastGetDbMonthCardAwardTime },
    { "smallCardStartTime", &PlayerFields::SmallCardStartTime },
    { "bigCardStartTime", &PlayerFields::BigCardStartTime },
    { "ShopNewBoxFreeTime1", &PlayerFields::shopBoxFreeTime1 },
    { "ShopNewBoxFreeTime2", &PlayerFields::shopBoxFreeTime2 },
    { "ShopNewBoxFreeTime3", &PlayerFields::shopBoxFreeTime3 },
};
/// Numbers that are a truth when they are above 0.
constexpr Target<bool> kFlags[] = {
    { "CancelReconnect", &PlayerFields::isNewbeeCancelReconnect },
    { "IsTodayFirstLogin", &PlayerFields::IsTodayFirstLogin },
    { "is_ban_stranger_chat", &PlayerFields::IsBanStrangerChat },
    { "ThreeAwardGet", &PlayerFields::isGetThreeCardAward },
};
/// "id,value;id,value"
constexpr Target<Dict<int, int>> kPairs[] = {
    { "growGainAwardString", &PlayerFields::GrowFundDic },
    { "growBuyStateStr", &PlayerFields::GrowBuys },
    { "rankGainAwardString", &PlayerFields::RankFunds },
    { "rankBuyStateStr", &PlayerFields::RankBuys },
    { "levelGainAwardString", &PlayerFields::LevelFunds },
    { "levelBuyStateStr", &PlayerFields::LevelBuys },
    { "towerGainAwardString", &PlayerFields::TowerFunds },
    { "towerBuyStateStr", &PlayerFields::TowerBuys },
    { "beastBuy", &PlayerFields::BeastBuys },
    { "beastAward", &PlayerFields::BeastAwards },
    { "beastToday", &PlayerFields::BeastSignToday },
    { "beastDays", &PlayerFields::BeastSignDays },
};
// Here the second part is a date in ticks, parsed as a 64-bit number before it becomes a
// `DateTime`.
constexpr Target<Dict<int, DateTime>> kDatePairs[] = {
    { "growAllGetTimeStr", &PlayerFields::GrowAllGetTimes },
    { "rankAllGetTimeStr", &PlayerFields::RankAllGetTimes },
    { "levelAllGetTimeStr", &PlayerFields::LevelAllGetTimes },
    { "towerAllGetTimeStr", &PlayerFields::TowerAllGetTimes },
};

/// Calls `add` with the two parts of each entry of "id,text;id,text".
template <class F> void ForPairs(const std::string& text, F&& add)
{
    for (const std::string& entry : Text::Split(text, ";", true)) {
        // Just the first comma parts an entry, so the text may hold more of them: "4,a,b" gives 4
        // and "a,b".
        const size_t comma = entry.find(',');
        const auto id = ParseNumber<int>(std::string_view(entry).substr(0, comma));
        // Without a comma `substr` has taken the whole entry, so "4" alone parses as an id; the
        // second test drops it. An entry whose id isn't a number is dropped as well.
        if (id && comma != std::string::npos) {
            add(*id, entry.substr(comma + 1));
        }
    }
}

// Overwrites the members listed in the tables, whatever they held before. To take over one more
// plain value, a table row is enough.
void CopyValues(const ActionResult& reply, PlayerData& player)
{
    // The reference to an array lets the compiler deduce the value type and the row count, so one
    // lambda serves the tables of numbers, texts and dates.
    const auto copy = [&]<class T, size_t N>(const Target<T>(&targets)[N]) {
        for (const Target<T>& target : targets) {
            player.*target.field = reply.Get<T>(target.name);
        }
    };
    copy(kNumbers);
    copy(kLongNumbers);
    copy(kTexts);
    copy(kDates);
    // These can't go through `copy`, which would read a `bool` from the reply instead of comparing
    // a number with 0.
    for (const auto& flag : kFlags) {
        player.*flag.field = reply.Get<int>(flag.name) > 0;
    }
    for (const auto& pairs : kPairs) {
        Dict<int, int>& dic = player.*pairs.field;
        // Emptied first, or entries that the new text no longer lists would stay from an earlier
        // snapshot.
        dic.Clear();
        // "1,3;2,0" sets 1 to 3 and 2 to 0.
        ForPairs(reply.Get<std::string>(pairs.name), [&](int id, const std::string& v) { dic.Set(id, NumberOr(v)); });
    }
    for (const auto& pairs : kDatePairs) {
        Dict<int, DateTime>& dic = player.*pairs.field;
        dic.Clear();
        ForPairs(reply.Get<std::string>(pairs.name),
            [&](int id, const std::string& v) { dic.Set(id, DateTime(NumberOr<int64_t>(v))); });
    }
    // The values stay texts here, with any further commas in them, so `kPairs` can't hold this
    // one.
    player.BeastGroup.Clear();
    ForPairs(reply.Get<std::string>("beastGroup"), [&](int id, const std::string& v) { player.BeastGroup.Set(id, v); });
}

// Takes in actors, boards, season ranks and abilities. `Apply` runs it before the other steps that
// fill the player.
void ApplyUnits(const ActionResult& reply, PlayerData& player)
{
    player.PrepareGoodDataList();
    UnitRecords::UpdateActors(reply.GetList("Children_1"));
    UnitRecords::UpdateBoards(reply.GetList("boards"));
    player.RefreshPlayerFriendAttributeDic();
    for (const ActionResult& season : reply.GetList("Children_3")) {
        player.UpdateSeasons(season.Get<int>("season_id"), season.Get<int>("rank"), season.Get<int>("grade"));
    }
    // The flags and abilities are filled anew below; without this, those of an earlier snapshot
    // would remain among them.
    player.actorAbilityFlagList.clear();
    player.boardAbilityFlagList.clear();
    player.actorAbilityDic.Clear();
    player.boardAbilityDic.Clear();
    // The first argument tells the two lists apart: 1 for actors, 0 for boards.
    UnitRecords::AddAbilityFlags(1, reply.GetList("actorAbilityFlags"));
    UnitRecords::AddAbilityFlags(0, reply.GetList("boardAbilityFlags"));
    // One loop does for both lists, since each record carries its own "kind". Its "levels" is a
    // text: "1,0,2" becomes the numbers 1, 0 and 2.
    for (const char* list : { "actorAbilities", "boardAbilities" }) {
        for (const ActionResult& ability : reply.GetList(list)) {
            UnitRecords::UpdateAbility(ability.Get<int>("kind"), ability.Get<int>("typeId"),
                FieldCodec::Numbers(ability.Get<std::string>("levels")));
        }
    }
    // Stands after the loops, so that it finds the abilities of this reply in place.
    player.RefreshAbilityTotalAttr();
}

// Gives the shared writer the ids of this login, and rebuilds the heartbeat after that, when both
// are set.
void BindSession(const ActionResult& reply)
{
    NetWriter& writer = NetWriter::Instance();
    // `DecodePackage` has refused ids of 0 and below, so the cast can't turn a negative id into a
    // huge one. The odd spelling is the reply's name for the value and is used for each lookup of
    // it; changing it in one place would break that lookup.
    writer.setUserID(static_cast<uint64_t>(reply.Get<int>("palyer_id")));
    writer.setSessionID(reply.Get<std::string>("session_id"));
    Net::Instance().ReBuildHearbeat();
}

void ApplyIdentity(const ActionResult& reply, PlayerData& player)
{
    NetManager& net = NetManager::Instance();
    player.Name = reply.Get<std::string>("player_name");
    player.Icon = reply.Get<std::string>("palyer_icon");
    player.Province = reply.Get<std::string>("player_province");
    net.ReceiveBattleTalk(reply.Get<std::string>("battle_talk_str"));
    player.SetLogin_Server_time(reply.Get<int64_t>("server_time"));
    player.SetHeadframe_ID(reply.Get<int>("head_frame_id"));
    player.Diamond = reply.Get<int>("diamond_info");
    player.SumOnlineMinutes = reply.Get<double>("total_Online_Minutes");
    // Just 1 counts as yes here, unlike in `kFlags`, where any number above 0 does.
    player.BShowEveryDayWizzleReward = reply.Get<int>("can_get_everyday_wizzle_reward") == 1;
    player.HasGetQuestAward = reply.Get<bool>("hasQuestAward");
    player.SummonSSROPen = player.SummonXROPen = false;
    // The time comes as a text of ticks. If that isn't a number, the player counts as registered
    // 30 days ago by the local clock.
    player.RegisteTimeData = ParseNumber<int64_t>(reply.Get<std::string>("registerTime"))
                                 .value_or(DateTime::LocalNow().AddDays(-30).Ticks());
    constexpr int kUnknown = 2; // the player hasn't told the server yet
    const int sex = reply.Get<int>("sex");
    // The server's value wins unless it is unknown while the client has a known one. Stored 1 and
    // reply 0 gives 0; stored 1 and reply 2 keeps 1 and sends it to the server; if both are 2,
    // nothing is sent.
    if (sex != kUnknown || player.Sex == kUnknown) {
        player.Sex = sex;
    } else {
        net.ChangeSex(player.Sex);
    }
}

/// Shops, offers and adverts, which come as texts.
void ApplyOffers(const ActionResult& reply, PlayerData& player)
{
    const auto text = [&](std::string_view name) { return reply.Get<std::string>(name); };
    const auto numbers = [&](std::string_view name) { return FieldCodec::Numbers(text(name)); };
    constexpr size_t kGifts = 3;
    player.GiftIDList = numbers("gift_id_str");
    // Keeps the first three at most. `min` matters for short lists, which a plain `resize` to 3
    // would pad with zeros: five ids become three, two stay two.
    player.GiftIDList.resize(std::min(player.GiftIDList.size(), kGifts));
    // The present count is the fallback, so a text that isn't a number leaves it as it was.
    player.unlockMapCount = NumberOr(text("formation_unlock_str"), player.unlockMapCount);
    // An empty text leaves the chest times that the player already has.
    if (!text("chest_time_data_str").empty()) {
        player.UpdateUnitChestTimeDataList(
            text("chest_time_data_str"), text("chest_id_data_str"), reply.Get<int>("chest_id_quick_count"));
    }
    const auto goods = Text::Split(text("shop_random_item_str"), ",", true);
    const auto bought = Text::Split(text("shop_buy_times_str"), ",");
    player.ShopGoodsList.clear();
    // The two lists belong together by position. Goods past the end of `bought` count as not
    // bought today: "11,12,13" with "2,0" gives 2, 0 and 0 purchases.
    for (size_t i = 0; i < goods.size(); ++i) {
        auto info = MakePtr<ShopGoodsInfo>();
        info->id = NumberOr(goods[i]);
        info->BuyTimesToday = i < bought.size() ? NumberOr(bought[i]) : 0;
        player.ShopGoodsList.push_back(info);
    }
    player.UpdateTutorialAward(text("tutorialAward"));
    player.CanGetFirstRechargeAwardStateNew = Text::Split(text("firstPurchaseAwardStateStrNew"), ",");
    TreasureData::Instance().UpdateSkill(text("treasureSkillStr"));
    player.EveryDayVitGiftState = numbers("everyDayVitState");
    // The loop appends, so without this each further snapshot would lengthen the list.
    player.MainUIWatchAdsTimeList.clear();
    for (const std::string& ticks : Text::Split(text("MainUIWatchTimeListStr"), ",", true)) {
        // Parsed in 64 bits, as the ticks of a present-day date don't fit in an `int`.
        player.MainUIWatchAdsTimeList.emplace_back(NumberOr<int64_t>(ticks));
    }
    const std::vector<int> vip = numbers("vip_level_str");
    // Runs over the slots and not over the text, so the number of slots stays the same: a missing
    // value sets its slot to 0, and surplus values are ignored.
    for (size_t i = 0; i < player.VipRest.size(); ++i) {
        player.VipRest[i] = i < vip.size() ? vip[i] : 0;
    }
    player.VipBuyTimes = numbers("vip_buy_times_str");
    // Leaves exactly two entries: a lone 4 becomes 4 and 0, and a third number is cut off.
    player.VipBuyTimes.resize(2);
    player.UpdateFateFund(text("fateIdStr"), text("fateBuyStr"), text("fateAwardStr"));
}

// Sets marks and takes none back: an id that is missing from the texts keeps the state it had.
void ApplyTutorial(const ActionResult& reply, PlayerData& player)
{
    // The marking method comes as a member pointer, so that three texts share one loop. Their ids
    // are parted by ";", not by the default comma of `Numbers`.
    const auto each = [&](std::string_view name, void (PlayerData::*mark)(int)) {
        for (const int id : FieldCodec::Numbers(reply.Get<std::string>(name), ";")) {
            (player.*mark)(id);
        }
    };
    each("newbeeStr", &PlayerData::SetNewbeeFinish);
    each("newbeeFlagBit", &PlayerData::SetNewbeeFlagBitDone);
    each("stageLevelFlagBit", &PlayerData::SetStageLevelBitDone);
}

// These values are statics of `GameDefines` and `GameConfige`, which is why no player is passed
// in.
void ApplySettings(const ActionResult& reply)
{
    GameDefines::serverOpenTime = reply.Get<DateTime>("serverOpenTime");
    GameDefines::ServerIP_Port = reply.Get<std::string>("ServerIPPort");
    GameConfige::Notice_Shop = reply.Get<int>("IsAllowedShopNotice") > 0;
    GameConfige::Notice_Chest = reply.Get<int>("IsAllowedChestNotice") > 0;
    GameConfige::Notice_Mission = reply.Get<int>("IsAllowedMissionNotice") > 0;
    GameConfige::Notice_OtherModeBattleCounts = reply.Get<int>("IsAllowedOtherModeBattleCountsNotice") > 0;
}

void ApplyGuildBoss(const ActionResult& reply, PlayerData& player)
{
    // The counts need a place even if no guild data has come yet. So a pointer that isn't null
    // doesn't mean that the player has a guild; `FetchGuild` looks at the `id` instead.
    if (!player.myGuildData) {
        player.myGuildData = MakePtr<PlayerData::GuildData>();
    }
    player.myGuildData->todayBossStageBattleCounts = reply.Get<int>("TodayBossStageBattleTimes");
    player.myGuildData->todayBossStageBattleReplayCounts = reply.Get<int>("TodayBossStageBattleReplayTimes");
}

/// Tells the server what it doesn't know of this device.
void SendDevice(const ActionResult& reply, const PlayerData& player)
{
    // `known` may view a temporary text made for the call, so it mustn't be kept beyond it.
    const auto send = [&](std::string_view known, const std::string& own, int type) {
        // An empty `known` is answered even when `own` is empty too. Otherwise a request goes out
        // just when the two differ.
        if (known.empty() || known != own) {
            NetManager::Instance().RequestSendDeviceToken(own, type);
        }
    };
    send(reply.Get<std::string>("device_token"), player.device_token, 1);
    send(reply.Get<std::string>("device_type"), player.device_type, 2);
}

/// Asks for what isn't in the snapshot, in the order that the server expects.
void FetchFirst()
{
    NetManager& net = NetManager::Instance();
    net.RequestSyncPopPurchase();
    net.RequestCompetitionLog();
    net.RequestSignInInfo();
    net.RequestOnlineCount();
    net.RequestMailList();
    for (const int type : GameDefines::FoodAndWaterTypeArr) {
        net.RequestWaterOrFoodDeal(type, 0, 0, 0);
    }
    net.RequestBadgesInfo();
    // Only the first login waits for the stages, as their arrival is what completes it. The watch
    // is set before the request leaves, so it is in place when the answer comes.
    if (!Action10002::LOGIN_OKAY) {
        constexpr int kStages = 2034;
        LoginWatch::Instance().Await(kStages);
    }
    // The callback completes the login; without this request `LOGIN_OKAY` wouldn't be set through
    // `CallBackStages`.
    net.RequestStages(ActionCallback(&Action10002::CallBackStages));
}

// None of these requests takes a callback or uses the answer to another, so nothing here waits.
void FetchEvents()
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

void FetchGuild(const PlayerData& player)
{
    NetManager& net = NetManager::Instance();
    // 0 covers both cases without a guild: no data at all, and data that `ApplyGuildBoss` made
    // just to hold its counts.
    const int guild = player.myGuildData ? player.myGuildData->id : 0;
    if (guild > 0) {
        net.RequestGuildBuildData(guild);
        net.RequestGuildTaskData(guild);
    }
    // Goes out without a guild too, unlike the requests around it.
    net.RequestGuildGetType(ActionCallback(&SnapshotSteps::OnGuildWarType));
    // The guild is tested first, so `CityWarHasBegun` isn't even asked for a player without one.
    if (guild > 0 && SnapshotSteps::CityWarHasBegun()) {
        net.RequestGVGBuyBattle(0);
        net.RequestGVGMyMaxPass();
        net.RequestGVGTimerFlagDone(0);
        net.RequestGVGMissionUpdate(0);
        net.RequestGVGShopUpdate(0, 0);
    }
}

void FetchServices(const PlayerData& player)
{
    constexpr int kTokenPass = 2530;
    NetManager& net = NetManager::Instance();
    // `FunctionalSetter` carries its values without names, so their order is what gives them
    // meaning: 1 first, then the player's id.
    Net::Instance().Send(kTokenPass, {}, FunctionalSetter(1, player.ID), true);
    net.RequestSuperMoneyChestInfo();
    net.RequestDailyItems();
    net.RequestMagicStoneDailyInfo();
    net.RequestEvent09Info();
    net.RequestRandBoxGiftInfo();
}

// Keeps repeated snapshots from asking for the guild ranking each time. At exactly 10 minutes
// nothing is sent yet; at 10.5 the request goes out.
void FetchWorldGuilds(PlayerData& player)
{
    constexpr double kFreshMinutes = 10;
    const DateTime now = Util::GetCurrentDateTime();
    if ((now - player.lastRefreshWorldGuildListDateTime).TotalMinutes() > kFreshMinutes) {
        NetManager::Instance().RequestGuildRank(1);
        // Noted on sending, not on arrival, so a request that gets no answer also holds back the
        // next one for ten minutes.
        player.lastRefreshWorldGuildListDateTime = now;
    }
}

}

/// A snapshot that ends between two values is an older server's, unless it ends before it has named the session.
void Action10002::DecodePackage(NetReader& reader)
{
    if (!LOGIN_OKAY) {
        LoginWatch::Instance().Await(kActionId); // it may overtake the reply that announces it
    }
    // The base fills `actionResult`, which the checks below read.
    Message::DecodePackage(reader);
    // A snapshot that was read to its end passes this test even with an empty session. One that
    // ended early passes only if the session id had already been read.
    const bool hasSession = !reader.EndedEarly() || !actionResult->Get<std::string>("session_id").empty();
    if (actionResult->Get<int>("palyer_id") <= 0 || !hasSession) {
        // Thrown while decoding, before `Apply` has changed anything of the player.
        throw MalformedReply("the snapshot names no player or no session");
    }
}

// Takes in the reply and sends requests in turns, so the order of the steps counts. It may run
// again after the login, which is why the steps above empty many of their lists before filling
// them.
void Action10002::Apply(const ActionResult& reply)
{
    PlayerData& player = Player();
    NetManager& net = NetManager::Instance();
    net.ReceivePlayerID(reply.Get<int>("palyer_id"));
    ApplyUnits(reply, player);
    // The braced list needs one common type, so a step can join it only if it takes the reply and
    // nothing else. They run in the order written.
    for (const auto apply : { &SnapshotSteps::ApplyRole, &SnapshotSteps::ApplyTrialTower, &SnapshotSteps::ApplyBeasts,
             &SnapshotSteps::ApplyBoneMarket, &SnapshotSteps::ApplyFirstRanks, &SnapshotSteps::ApplyNewbeeDays,
             &SnapshotSteps::ApplyPurchases }) {
        apply(reply);
    }

    Util::CloseMessage();
    SnapshotSteps::ResetNotices();
    net.RequestUpdateAddFriendList("0");
    // Has to come before `FetchFirst`, whose requests are to go out with the ids of this login.
    BindSession(reply);
    CopyValues(reply, player);
    ApplyIdentity(reply, player);
    ApplyOffers(reply, player);
    ApplyTutorial(reply, player);
    ApplySettings(reply);
    SendDevice(reply, player);
    // Made once and kept; a later snapshot replaces just the grade in it.
    if (!player.my_areaData) {
        player.my_areaData = MakePtr<PlayerData::AreaData>();
    }
    player.my_areaData->grade_id = reply.Get<int>("grade_id");

    FetchFirst();
    net.ReceiveRoleFormation(reply.Get<std::string>("formation_info_str1"),
        reply.Get<std::string>("formation_info_str2"), reply.Get<std::string>("formation_info_str3"),
        reply.Get<int>("formation_id"), reply.Get<int>("maxPower"));
    net.RequestZhanXingInfo();
    net.RequestResourceInfo();
    net.RequestDailyDiscountInfo();
    ApplyGuildBoss(reply, player);
    net.LastHeroChsetTime = Util::GetCurrentDateTime().AddHours(-1);

    SnapshotSteps::ReportLogin();
    net.ChangeLanguage(static_cast<int>(GameConfige::languageType));
    net.RequestUpdateClientInfo();
    FetchWorldGuilds(player);
    QuilletSDKManager::Instance().QUILLET_SDK_MARKPOINT(13);
    SnapshotSteps::SetUpDevice();
    FetchEvents();
    GameDefines::_LeavePoint = 17;
    GameConfige::SetBattleKey("");
    SnapshotSteps::RememberLogin();
    net.RequestFriendsList();
    SnapshotSteps::FetchScratchCard();
    SnapshotSteps::FetchToken();
    net.RequestTotalBenefits();
    net.RequestMy2VEInfo();
    SnapshotSteps::ResetGuildWar();
    net.RequestGuildWarLog();
    FetchGuild(player);
    FetchServices(player);
    SnapshotSteps::ResetDayMarkers();
    SnapshotSteps::SetTimeScale();
    SnapshotSteps::SetWishEndTime();
    player.bMainHorizontalEventSwitchOpen = true;
    SnapshotSteps::FetchArena();
    Preferences::SetInt("RescueOneKeySkip", 0);
    // The id in the key limits this reset to the present player, while the key above is shared by
    // all players on the device.
    Preferences::SetInt(std::to_string(player.ID) + "OneKeyBoss", 0);
}

// Completes the first login once the stages have come, and chooses where the player goes next.
void Action10002::CallBackStages()
{
    constexpr int kFirstFight = 500, kSecondTutorial = 200;
    if (const auto tips = UI_Tips::Instance()) {
        tips->CloseLoginAni();
    }
    // `exchange` sets the flag and returns its former value, so the first call goes on and later
    // ones stop here. The login animation is closed above in either case.
    if (std::exchange(LOGIN_OKAY, true)) {
        return;
    }
    // Stays 0 on the way into the tutorial; `GoMainScene` sets it to 1.
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    SnapshotSteps::MarkEntering();
    PlayerData& player = Player();
    // With one actor or none, no formation is sent.
    if (player._newActorDic.Size() > 1 && Util::CheckTreeAllowed()) {
        player.SendFormationToServer(true);
    }
    // Leaves before the movie check, and so without the request at the end.
    if (GameDefines::APPLE_AUDIT) {
        GoMainScene();
        return;
    }
    // The tutorial branch needs both a movie that is due and a first fight that isn't finished. If
    // either is missing, the main scene follows.
    if (!GameRoot::CheckNeedToPlayMovie() || player.isNewbeeFinished(kFirstFight)) {
        GoMainScene();
    } else {
        QuilletSDKManager::Instance().QUILLET_SDK_UPDATE_ROLE(2);
        if (const auto tips = UI_Tips::Instance()) {
            tips->ShowSkipTutorial(player.isNewbeeFinished(kSecondTutorial));
        }
    }
    // Sent after either branch above, but not on a repeated call. These values go by name, unlike
    // those in `FetchServices`.
    Net::Instance().Send(10020, {},
        { { "channelID", VersionInfo::GetChannelID() }, { "channelUserId", player.channelUserID },
            { "bkUserID", player.bkUserID } },
        true);
}

// Records the newcomer stage as done, clears the guide's triggers and loads the main scene.
void Action10002::GoMainScene(Callback<> openAfter)
{
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    NewbeeGuide::Instance().ClearTriggers();
    const auto home = MakePtr<MainScene>();
    // Set before `Load`, so that the callback is in place however soon the scene is ready.
    home->SetLoadedEvent(std::move(openAfter));
    home->Load();
    QuilletSDKManager::Instance().QUILLET_SDK_UPDATE_ROLE(1);
}
