/*
 * Turns one decoded login reply into the player's in-memory state. ApplyUnits loads actors,
 * boards, seasons and abilities, and ApplyPlayer loads the rest in a fixed order, starting with
 * the plain values. Most of those are copied through constexpr tables that tie a reply field to a
 * PlayerData member, while fields that need parsing, a setter or a fallback have functions of
 * their own. Results land in the PlayerData singleton and in the statics of GameDefines and
 * GameConfige, which later login steps read. Lists are replaced or cleared before filling, so a
 * second login in the same run doesn't pile up entries.
 */
#include "protocol/account/Snapshot.h"

#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "core/player/RankRecords.h"
#include "core/player/TreasureData.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoNotificationManager.h"
#include "protocol/FieldCodec.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "util/text/TableText.h"

namespace {

// One row of a copy table: the field's name in the reply and a pointer to the member that takes
// it. T chooses the reply.Get<T> call as well as the member's type, so a row put in the table of
// another type doesn't compile.
template <class T> struct Target {
    std::string_view name;
    T PlayerData::* field;
};

/// What the player's state takes as it is.
constexpr Target<int> kNumbers[] = {
    { "expState", &PlayerData::expState },
    { "MissionCoins", &PlayerData::MissionCoins },
    { "rmbdiamond", &PlayerData::RmbDiamond },
    { "medal", &PlayerData::Medal },
    { "achieveCoin", &PlayerData::AchieveCoin },
    { "talentCoin", &PlayerData::TalentCoin },
    { "trialTowerCoin", &PlayerData::TrialTowerCoin },
    { "jadeCoin", &PlayerData::JadeCoin },
    { "soulCoin", &PlayerData::SoulCoin },
    { "magicCoin", &PlayerData::MagicCoin },
    { "prayCoin", &PlayerData::PrayCoin },
    { "hoodleCoin", &PlayerData::HoodleCoin },
    { "luckyCoin1", &PlayerData::LuckyCoin1 },
    { "luckyCoin2", &PlayerData::LuckyCoin2 },
    { "luckyCoin3", &PlayerData::LuckyCoin3 },
    { "GVGGold", &PlayerData::GVGGold },
    { "ChuanQiBaoXiangState", &PlayerData::ChuanQiBaoXiangState },
    { "ExchangeBox", &PlayerData::ExchangeBox },
    { "level", &PlayerData::Level },
    { "level", &PlayerData::CurrentLevel },
    { "centificateState", &PlayerData::CentificateState },
    { "shoplevel", &PlayerData::ShopLevel },
    { "shopexp", &PlayerData::ShopExp },
    { "change_name_times", &PlayerData::Change_name_time },
    { "buy_normal_times", &PlayerData::NormalChestBuyTimes },
    { "today_relax_rank_win_count", &PlayerData::RankAndRelaxWinTimesToday },
    { "top_player_rank", &PlayerData::TopPlayerRank },
    { "favoriteAnimalID", &PlayerData::FavoriteAnimalID },
    { "InvateMeID", &PlayerData::InvateRewardIdxByte },
    { "InvateOthersCounts", &PlayerData::InvateOthersCounts },
    { "todayGoldBoardGet", &PlayerData::TodayGoldBoardSumGet },
    { "today_get_free_animal_counts", &PlayerData::TodayGetFreeAnimalTimes },
    { "ask_buy_vip", &PlayerData::AskBuyVip },
    { "rest_other_mode_counts", &PlayerData::TodayOtherModeBattleCounts },
    { "stage_AI_IQ", &PlayerData::Stage_AI_IQ },
    { "other_mode_win_streak", &PlayerData::OtherModeWinStreak },
    { "other_mode_win_streak", &PlayerData::_lastOtherModeWinStreak },
    { "current_gift_id", &PlayerData::CurrtenGiftID },
    { "RestAutoChestDays", &PlayerData::RestAutoChestDays },
    { "BuyWeakAutoChestTimes", &PlayerData::BuyWeakAutoChestTimes },
    { "onlineDays", &PlayerData::OnlineDays },
    { "onlineExchange", &PlayerData::OnlineExchange },
    { "last_season_score", &PlayerData::_last_season_score },
    { "friend_rank", &PlayerData::FriendRank },
    { "max_win_streak", &PlayerData::MaxWinStreak },
    { "cur_win_streak_counts", &PlayerData::CurWinStreak },
    { "cur_lose_streak_counts", &PlayerData::CurLoseStreak },
    { "one_yuan_pay_state", &PlayerData::OpenOneYuanPay },
    { "role_get_gift_times", &PlayerData::PlayerGetGiftTimes },
    { "mission_count_award_count", &PlayerData::MissionAwardCount },
    { "FestivalMoneySumUse", &PlayerData::festivalMoneyTotalUse },
    { "exp_gain_today_from_fight", &PlayerData::TodayGainExpFromFight },
    { "today_level", &PlayerData::TodayLevel },
    { "yesterday_level", &PlayerData::YesterDayLevel },
    { "chestTotalUseRmbDiamond", &PlayerData::ChestSumUseDiamond },
    { "collectionType", &PlayerData::CollectMoneyType },
    { "heroChestBuyCount", &PlayerData::TodayHeroCallBuyCount },
    { "heroChestCounter", &PlayerData::heroChestCounter },
    { "MainUIWatchAdsCounts", &PlayerData::MainUIWatchAdsCounts },
    { "TodayMainUIWatchAdsCounts", &PlayerData::TodayMainUIWatchAdsCounts },
    { "TodayRankWatchCounts", &PlayerData::TodayRankWatchAdsCounts },
    { "TodayChsetCDWatchCounts", &PlayerData::TodayChsetCDWatchAdsCounts },
    { "smallCardContineDays", &PlayerData::SmallCardContineDays },
    { "bigCardContineDays", &PlayerData::BigCardContineDays },
    { "OwnEquipmentGrid", &PlayerData::OwnEquipmentGrid },
    { "OwnStoneGrid", &PlayerData::OwnStoneGrid },
    { "OwnConsumptionGrid", &PlayerData::OwnConsumptionGrid },
    { "OwnMaterialGrid", &PlayerData::OwnMaterialGrid },
    { "firstBuyCoinNumber", &PlayerData::CoinFirstBuyNumber },
    { "CheckFirstRankCombinedService", &PlayerData::CheckFirstRankCombinedService },
    { "LuckChestCounts", &PlayerData::LuckChestCounts },
};
// Values that need 64 bits, such as experience, money and times kept as plain numbers. A name may
// stand in two rows: "exp" fills both Exp and CurrentExp, as "level" does for Level and
// CurrentLevel above, so both members start out equal after a login.
constexpr Target<int64_t> kLongNumbers[] = {
    { "exp", &PlayerData::Exp },
    { "exp", &PlayerData::CurrentExp },
    { "money_info", &PlayerData::Money },
    { "lastRefreshMissionTime", &PlayerData::LastRefreshMissionTimeData },
    { "lastOthermodeAddTime", &PlayerData::LastOthermodeAddTime },
    { "start_limit_shop_time_data", &PlayerData::StartLimitShopTimeData },
    { "last_choose_gift_time_date", &PlayerData::LastChooseGiftTimedate },
};
// Texts stored just as they arrive. Some carry lists inside, but nothing is split here, so a
// reader of these members has to parse them itself.
constexpr Target<std::string> kTexts[] = {
    { "shareUrl", &PlayerData::ShareUrl },
    { "other_mode_random_formation", &PlayerData::RandomFormationStr },
    { "achieve_icon_str", &PlayerData::AchieveIconStr },
    { "today_give_free_money_count", &PlayerData::TodayGavePlayerMoneyIDs },
    { "mission_count_award_str", &PlayerData::MissionAwardStr },
    { "last_big_season_details", &PlayerData::_last_big_season_details },
    { "displayAchievemenIconStr", &PlayerData::ShowAchieveStr },
    { "ip", &PlayerData::IP },
};
// Fields that the reply hands over as DateTime. Times that come as numbers belong in kLongNumbers,
// and those packed in an "id,value" text belong in kDatePairs.
constexpr Target<DateTime> kDates[] = {
    { "RoleCreateTime", &PlayerData::roleCreateTime },
    { "GetHairTime", &PlayerData::LastGetHairTime },
    { "lastGetDoubleMonthCardAwardTime", &PlayerData::lastGetDoubleMonthCardAwardTime },
    { "LastGetDbMonthCardFreeAwardTime", &PlayerData::lastGetDbMonthCardAwardTime },
    { "smallCardStartTime", &PlayerData::SmallCardStartTime },
    { "bigCardStartTime", &PlayerData::BigCardStartTime },
    { "ShopNewBoxFreeTime1", &PlayerData::shopBoxFreeTime1 },
    { "ShopNewBoxFreeTime2", &PlayerData::shopBoxFreeTime2 },
    { "ShopNewBoxFreeTime3", &PlayerData::shopBoxFreeTime3 },
};
/// Numbers that are a truth when they are above 0.
constexpr Target<bool> kFlags[] = {
    { "CancelReconnect", &PlayerData::isNewbeeCancelReconnect },
    { "IsTodayFirstLogin", &PlayerData::IsTodayFirstLogin },
    { "is_ban_stranger_chat", &PlayerData::IsBanStrangerChat },
    { "ThreeAwardGet", &PlayerData::isGetThreeCardAward },
};
/// "id,value;id,value"
constexpr Target<Dict<int, int>> kPairs[] = {
    { "growGainAwardString", &PlayerData::GrowFundDic },
    { "growBuyStateStr", &PlayerData::GrowBuys },
    { "rankGainAwardString", &PlayerData::RankFunds },
    { "rankBuyStateStr", &PlayerData::RankBuys },
    { "levelGainAwardString", &PlayerData::LevelFunds },
    { "levelBuyStateStr", &PlayerData::LevelBuys },
    { "towerGainAwardString", &PlayerData::TowerFunds },
    { "towerBuyStateStr", &PlayerData::TowerBuys },
    { "beastBuy", &PlayerData::BeastBuys },
    { "beastAward", &PlayerData::BeastAwards },
    { "beastToday", &PlayerData::BeastSignToday },
    { "beastDays", &PlayerData::BeastSignDays },
};
// The same "id,value;id,value" layout as kPairs, with a date as the value. It is a table apart
// because the member type differs and a different reader has to parse it.
constexpr Target<Dict<int, DateTime>> kDatePairs[] = {
    { "growAllGetTimeStr", &PlayerData::GrowAllGetTimes },
    { "rankAllGetTimeStr", &PlayerData::RankAllGetTimes },
    { "levelAllGetTimeStr", &PlayerData::LevelAllGetTimes },
    { "towerAllGetTimeStr", &PlayerData::TowerAllGetTimes },
};

/// Reads "id,value;…" pair by pair: a bad one is logged and costs no other.
template <class V>
Dict<int, V> SoundPairs(const ActionResult& reply, std::string_view name, Dict<int, V> (*read)(std::string_view))
{
    // Starts empty and is returned whole, so the caller's assignment replaces the old dictionary.
    // An id that the reply no longer names is gone afterwards.
    Dict<int, V> pairs;
    for (const std::string& pair : Text::Split(reply.Get<std::string>(name), ";", true)) {
        // The guard sits around a single pair, inside the loop. Around the whole loop, one
        // unreadable pair would also lose those behind it. With "3,1;4,0" the reader is called
        // twice, once with "3,1" and once with "4,0".
        Guarded(name, [&] {
            // The reader returns a dictionary even for one pair, hence the inner loop that merges
            // its entries into the result.
            for (const auto& [id, value] : read(pair)) {
                pairs.Set(id, value);
            }
        });
    }
    return pairs;
}

// Fills the members that need no more than a typed read or a pair list. ApplyPlayer runs it first,
// and later steps count on it: SetUpDevice looks at Exp, and ReportLogin sends Level, RmbDiamond
// and Money.
void CopyValues(const ActionResult& reply, PlayerData& player)
{
    // Takes the table by reference to an array, so that T and the length are deduced from it. One
    // lambda thus serves the four tables whose member type is also the type read from the reply.
    const auto copy = [&]<class T, size_t N>(const Target<T>(&targets)[N]) {
        for (const Target<T>& target : targets) {
            player.*target.field = reply.Get<T>(target.name);
        }
    };
    copy(kNumbers);
    copy(kLongNumbers);
    copy(kTexts);
    copy(kDates);
    // These can't go through copy, which would read the field as a bool. They are read as int and
    // compared: 3 gives true, 0 and -1 give false.
    for (const auto& flag : kFlags) {
        player.*flag.field = reply.Get<int>(flag.name) > 0;
    }
    // Each kind of value needs its own reader, passed as a function pointer. Its return type fixes
    // V in SoundPairs and has to match the member's dictionary.
    for (const auto& pairs : kPairs) {
        player.*pairs.field = SoundPairs(reply, pairs.name, Util::GetDic_IntType);
    }
    for (const auto& pairs : kDatePairs) {
        player.*pairs.field = SoundPairs(reply, pairs.name, Util::GetDic_DateTimeType);
    }
    // The one pair list here with texts as values, so it is written out instead of having a table
    // with a single row.
    player.BeastGroup = SoundPairs(reply, "beastGroup", Util::GetDic_StringType);
}

// Takes the fields that describe who the player is, along with some that need a setter, a
// comparison or a fallback and so don't fit the copy tables.
void ApplyIdentity(const ActionResult& reply, PlayerData& player)
{
    player.Name = reply.Get<std::string>("player_name");
    player.Icon = reply.Get<std::string>("palyer_icon");
    player.Province = reply.Get<std::string>("player_province");
    NetManager::ReceiveBattleTalk(reply.Get<std::string>("battle_talk_str"));
    player.SetLogin_Server_time(reply.Get<int64_t>("server_time"));
    player.SetHeadframe_ID(reply.Get<int>("head_frame_id"));
    player.Diamond = reply.Get<int>("diamond_info");
    player.SumOnlineMinutes = reply.Get<double>("total_Online_Minutes");
    // Only exactly 1 counts as true. The flags in kFlags accept whatever is above 0, so moving
    // this field there would change what a 2 means.
    player.BShowEveryDayWizzleReward = reply.Get<int>("can_get_everyday_wizzle_reward") == 1;
    player.HasGetQuestAward = reply.Get<bool>("hasQuestAward");
    // Not taken from the reply: both are reset at each login, whatever they held before.
    player.SummonSSROPen = player.SummonXROPen = false;
    // The registration time comes as a text of ticks. When it doesn't parse, the account is
    // treated as thirty days old by the device's clock, so code that compares ages still gets a
    // plausible date.
    player.RegisteTimeData = ParseNumber<int64_t>(reply.Get<std::string>("registerTime"))
                                 .value_or(DateTime::LocalNow().AddDays(-30).Ticks());
    constexpr int kUnknown = 2; // the player hasn't told the server yet
    const int sex = reply.Get<int>("sex");
    // The server's answer wins unless it is 2 while the client knows better. Reply 1 is stored.
    // Reply 2 with a local 2 stays 2. Reply 2 with a local 1 keeps the 1 and goes to the else
    // branch, which sends it to the server.
    if (sex != kUnknown || player.Sex == kUnknown) {
        player.Sex = sex;
    } else {
        NetManager::ChangeSex(player.Sex);
    }
}

/// Shops, offers and adverts, which come as texts.
void ApplyOffers(const ActionResult& reply, PlayerData& player)
{
    const auto text = [&](std::string_view name) { return reply.Get<std::string>(name); };
    const auto numbers = [&](std::string_view name) { return FieldCodec::Numbers(text(name)); };
    constexpr size_t kGifts = 3;
    player.GiftIDList = numbers("gift_id_str");
    // The min makes this a cut and never a padding: five ids become three, while two stay two and
    // an empty list stays empty.
    player.GiftIDList.resize(std::min(player.GiftIDList.size(), kGifts));
    // A text that is no number leaves the present count as it was, since the old value is passed
    // as the fallback.
    player.unlockMapCount = NumberOr(text("formation_unlock_str"), player.unlockMapCount);
    player.UpdateUnitChestTimeDataList(
        text("chest_time_data_str"), text("chest_id_data_str"), reply.Get<int>("chest_id_quick_count"));
    // Two parallel lists, matched by position: entry i of the second is how often good i was
    // bought today.
    const auto goods = Text::Split(text("shop_random_item_str"), ",");
    const auto bought = Text::Split(text("shop_buy_times_str"), ",");
    player.ShopGoodsList.clear();
    for (size_t i = 0; i < goods.size(); ++i) {
        // An empty good is skipped inside the loop, so its index is still used up. Goods
        // "101,,103" with times "2,0,1" give 101 bought twice and 103 bought once; dropping the
        // gap beforehand would give 103 the 0.
        if (goods[i].empty()) {
            continue; // with its count
        }
        auto info = MakePtr<ShopGoodsInfo>();
        info->id = NumberOr(goods[i]);
        // The list of times may be shorter than the list of goods. A good without an entry counts
        // as not bought today.
        info->BuyTimesToday = i < bought.size() ? NumberOr(bought[i]) : 0;
        player.ShopGoodsList.push_back(info);
    }
    player.UpdateTutorialAward(text("tutorialAward"));
    player.CanGetFirstRechargeAwardStateNew = Text::Split(text("firstPurchaseAwardStateStrNew"), ",");
    TreasureData::Instance().UpdateSkill(text("treasureSkillStr"));
    player.EveryDayVitGiftState = numbers("everyDayVitState");
    player.MainUIWatchAdsTimeList.clear();
    // Each entry is the tick count of a DateTime, which is far too large for an int, hence the
    // explicit int64_t.
    for (const std::string& ticks : Text::Split(text("MainUIWatchTimeListStr"), ",", true)) {
        player.MainUIWatchAdsTimeList.emplace_back(NumberOr<int64_t>(ticks));
    }
    const std::vector<int> vip = numbers("vip_level_str");
    // VipRest keeps its own length. Values missing from the reply become 0, so no rest of an
    // earlier login survives, and surplus values are ignored.
    for (size_t i = 0; i < player.VipRest.size(); ++i) {
        player.VipRest[i] = i < vip.size() ? vip[i] : 0;
    }
    player.VipBuyTimes = numbers("vip_buy_times_str");
    // Forced to exactly two entries, so that both indexes exist: an empty list becomes 0,0 and a
    // longer one is cut. GiftIDList above is only ever shortened.
    player.VipBuyTimes.resize(2);
    player.UpdateFateFund(text("fateIdStr"), text("fateBuyStr"), text("fateAwardStr"));
}

// Replays finished lessons and flags through PlayerData's own setters, one id at a time. Nothing
// is cleared first, so marks set earlier in this run stay. CallBackStages later asks
// isNewbeeFinished to choose between the film and the main scene.
void ApplyTutorial(const ActionResult& reply, PlayerData& player)
{
    const auto each = [&](std::string_view name, void (PlayerData::*mark)(int)) {
        // These lists are separated by semicolons, so the separator is passed, unlike in the calls
        // in ApplyOffers that rely on the default.
        for (const int id : FieldCodec::Numbers(reply.Get<std::string>(name), ";")) {
            (player.*mark)(id);
        }
    };
    each("newbeeStr", &PlayerData::SetNewbeeFinish);
    each("newbeeFlagBit", &PlayerData::SetNewbeeFlagBitDone);
    each("stageLevelFlagBit", &PlayerData::SetStageLevelBitDone);
}

// Writes settings that live in statics and not in the player, which is why it takes no PlayerData.
// ReportLogin later builds its server id from the ServerIP_Port stored here.
void ApplySettings(const ActionResult& reply)
{
    GameDefines::serverOpenTime = reply.Get<DateTime>("serverOpenTime");
    GameDefines::ServerIP_Port = reply.Get<std::string>("ServerIPPort");
    GameConfige::Notice_Shop = reply.Get<int>("IsAllowedShopNotice") > 0;
    GameConfige::Notice_Chest = reply.Get<int>("IsAllowedChestNotice") > 0;
    GameConfige::Notice_Mission = reply.Get<int>("IsAllowedMissionNotice") > 0;
    GameConfige::Notice_OtherModeBattleCounts = reply.Get<int>("IsAllowedOtherModeBattleCountsNotice") > 0;
    // Comes after the four notice switches have the reply's values. Called earlier, it would run
    // while they still held the previous ones.
    QoNotificationManager::KeepChoice();
}

void ApplyGuildBoss(const ActionResult& reply, PlayerData& player)
{
    // The two counts need somewhere to go even if no guild data exists yet. An object that is
    // already there is kept, so its other fields survive the login.
    if (!player.myGuildData) {
        player.myGuildData = MakePtr<PlayerData::GuildData>();
    }
    player.myGuildData->todayBossStageBattleCounts = reply.Get<int>("TodayBossStageBattleTimes");
    player.myGuildData->todayBossStageBattleReplayCounts = reply.Get<int>("TodayBossStageBattleReplayTimes");
}

}

// Loads what the player owns: units first, then seasons, then abilities, with the totals at the
// very end. Apply calls it before ApplyManagers and ApplyPlayer.
void Action10002::ApplyUnits(const ActionResult& reply)
{
    PlayerData& player = PlayerData::Instance();
    player.PrepareGoodDataList();
    UnitRecords::UpdateActors(reply.GetList("Children_1"));
    UnitRecords::UpdateBoards(reply.GetList("boards"));
    // Has to follow both updates above, so that it works with the actors and boards of this reply.
    player.RefreshPlayerFriendAttributeDic();
    for (const ActionResult& season : reply.GetList("Children_3")) {
        player.UpdateSeasons(season.Get<int>("season_id"), season.Get<int>("rank"), season.Get<int>("grade"));
    }
    // The flags and abilities of an earlier login are dropped before the new ones are added;
    // otherwise something the reply no longer lists would linger.
    player.actorAbilityFlagList.clear();
    player.boardAbilityFlagList.clear();
    player.actorAbilityDic.Clear();
    player.boardAbilityDic.Clear();
    // The first argument tells the two sorts apart: 1 for actors, 0 for boards.
    UnitRecords::AddAbilityFlags(1, reply.GetList("actorAbilityFlags"));
    UnitRecords::AddAbilityFlags(0, reply.GetList("boardAbilityFlags"));
    // Both lists have rows of the same shape, so one loop reads them. The row's own "kind" tells
    // UpdateAbility where it belongs, not the name of the list it came in.
    for (const char* list : { "actorAbilities", "boardAbilities" }) {
        for (const ActionResult& ability : reply.GetList(list)) {
            UnitRecords::UpdateAbility(ability.Get<int>("kind"), ability.Get<int>("typeId"),
                FieldCodec::Numbers(ability.Get<std::string>("levels")));
        }
    }
    // Last on purpose: run before the loop above, the totals would miss the abilities it adds.
    player.RefreshAbilityTotalAttr();
}

// Runs the steps above in order. CopyValues goes first, so a step that changes a member listed in
// the tables has to come after it or its result is overwritten.
void Action10002::ApplyPlayer(const ActionResult& reply)
{
    PlayerData& player = PlayerData::Instance();
    CopyValues(reply, player);
    ApplyIdentity(reply, player);
    ApplySettings(reply);
    ApplyOffers(reply, player);
    ApplyTutorial(reply, player);
    ApplyGuildBoss(reply, player);
    // Created only when absent, as with the guild data, so that fields other than the grade are
    // left alone.
    if (!player.my_areaData) {
        player.my_areaData = MakePtr<PlayerData::AreaData>();
    }
    player.my_areaData->grade_id = reply.Get<int>("grade_id");
}
