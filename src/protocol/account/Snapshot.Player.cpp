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
constexpr Target<Dict<int, DateTime>> kDatePairs[] = {
    { "growAllGetTimeStr", &PlayerFields::GrowAllGetTimes },
    { "rankAllGetTimeStr", &PlayerFields::RankAllGetTimes },
    { "levelAllGetTimeStr", &PlayerFields::LevelAllGetTimes },
    { "towerAllGetTimeStr", &PlayerFields::TowerAllGetTimes },
};

/// Reads "id,value;…" pair by pair: a bad one is logged and costs no other.
template <class V>
Dict<int, V> SoundPairs(const ActionResult& reply, std::string_view name, Dict<int, V> (*read)(std::string_view))
{
    Dict<int, V> pairs;
    for (const std::string& pair : Text::Split(reply.Get<std::string>(name), ";", true)) {
        Guarded(name, [&] {
            for (const auto& [id, value] : read(pair)) {
                pairs.Set(id, value);
            }
        });
    }
    return pairs;
}

void CopyValues(const ActionResult& reply, PlayerData& player)
{
    const auto copy = [&]<class T, size_t N>(const Target<T>(&targets)[N]) {
        for (const Target<T>& target : targets) {
            player.*target.field = reply.Get<T>(target.name);
        }
    };
    copy(kNumbers);
    copy(kLongNumbers);
    copy(kTexts);
    copy(kDates);
    for (const auto& flag : kFlags) {
        player.*flag.field = reply.Get<int>(flag.name) > 0;
    }
    for (const auto& pairs : kPairs) {
        player.*pairs.field = SoundPairs(reply, pairs.name, Util::GetDic_IntType);
    }
    for (const auto& pairs : kDatePairs) {
        player.*pairs.field = SoundPairs(reply, pairs.name, Util::GetDic_DateTimeType);
    }
    player.BeastGroup = SoundPairs(reply, "beastGroup", Util::GetDic_StringType);
}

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
    player.BShowEveryDayWizzleReward = reply.Get<int>("can_get_everyday_wizzle_reward") == 1;
    player.HasGetQuestAward = reply.Get<bool>("hasQuestAward");
    player.SummonSSROPen = player.SummonXROPen = false;
    player.RegisteTimeData = ParseNumber<int64_t>(reply.Get<std::string>("registerTime"))
                                 .value_or(DateTime::LocalNow().AddDays(-30).Ticks());
    constexpr int kUnknown = 2; // the player hasn't told the server yet
    const int sex = reply.Get<int>("sex");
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
    player.GiftIDList.resize(std::min(player.GiftIDList.size(), kGifts));
    player.unlockMapCount = NumberOr(text("formation_unlock_str"), player.unlockMapCount);
    player.UpdateUnitChestTimeDataList(
        text("chest_time_data_str"), text("chest_id_data_str"), reply.Get<int>("chest_id_quick_count"));
    const auto goods = Text::Split(text("shop_random_item_str"), ",");
    const auto bought = Text::Split(text("shop_buy_times_str"), ",");
    player.ShopGoodsList.clear();
    for (size_t i = 0; i < goods.size(); ++i) {
        if (goods[i].empty()) {
            continue; // with its count
        }
        auto info = MakePtr<ShopGoodsInfo>();
        info->id = NumberOr(goods[i]);
        info->BuyTimesToday = i < bought.size() ? NumberOr(bought[i]) : 0;
        player.ShopGoodsList.push_back(info);
    }
    player.UpdateTutorialAward(text("tutorialAward"));
    player.CanGetFirstRechargeAwardStateNew = Text::Split(text("firstPurchaseAwardStateStrNew"), ",");
    TreasureData::Instance().UpdateSkill(text("treasureSkillStr"));
    player.EveryDayVitGiftState = numbers("everyDayVitState");
    player.MainUIWatchAdsTimeList.clear();
    for (const std::string& ticks : Text::Split(text("MainUIWatchTimeListStr"), ",", true)) {
        player.MainUIWatchAdsTimeList.emplace_back(NumberOr<int64_t>(ticks));
    }
    const std::vector<int> vip = numbers("vip_level_str");
    for (size_t i = 0; i < player.VipRest.size(); ++i) {
        player.VipRest[i] = i < vip.size() ? vip[i] : 0;
    }
    player.VipBuyTimes = numbers("vip_buy_times_str");
    player.VipBuyTimes.resize(2);
    player.UpdateFateFund(text("fateIdStr"), text("fateBuyStr"), text("fateAwardStr"));
}

void ApplyTutorial(const ActionResult& reply, PlayerData& player)
{
    const auto each = [&](std::string_view name, void (PlayerData::*mark)(int)) {
        for (const int id : FieldCodec::Numbers(reply.Get<std::string>(name), ";")) {
            (player.*mark)(id);
        }
    };
    each("newbeeStr", &PlayerData::SetNewbeeFinish);
    each("newbeeFlagBit", &PlayerData::SetNewbeeFlagBitDone);
    each("stageLevelFlagBit", &PlayerData::SetStageLevelBitDone);
}

void ApplySettings(const ActionResult& reply)
{
    GameDefines::serverOpenTime = reply.Get<DateTime>("serverOpenTime");
    GameDefines::ServerIP_Port = reply.Get<std::string>("ServerIPPort");
    GameConfige::Notice_Shop = reply.Get<int>("IsAllowedShopNotice") > 0;
    GameConfige::Notice_Chest = reply.Get<int>("IsAllowedChestNotice") > 0;
    GameConfige::Notice_Mission = reply.Get<int>("IsAllowedMissionNotice") > 0;
    GameConfige::Notice_OtherModeBattleCounts = reply.Get<int>("IsAllowedOtherModeBattleCountsNotice") > 0;
    QoNotificationManager::KeepChoice();
}

void ApplyGuildBoss(const ActionResult& reply, PlayerData& player)
{
    if (!player.myGuildData) {
        player.myGuildData = MakePtr<PlayerData::GuildData>();
    }
    player.myGuildData->todayBossStageBattleCounts = reply.Get<int>("TodayBossStageBattleTimes");
    player.myGuildData->todayBossStageBattleReplayCounts = reply.Get<int>("TodayBossStageBattleReplayTimes");
}

}

void Action10002::ApplyUnits(const ActionResult& reply)
{
    PlayerData& player = Player();
    player.PrepareGoodDataList();
    UnitRecords::UpdateActors(reply.GetList("Children_1"));
    UnitRecords::UpdateBoards(reply.GetList("boards"));
    player.RefreshPlayerFriendAttributeDic();
    for (const ActionResult& season : reply.GetList("Children_3")) {
        player.UpdateSeasons(season.Get<int>("season_id"), season.Get<int>("rank"), season.Get<int>("grade"));
    }
    player.actorAbilityFlagList.clear();
    player.boardAbilityFlagList.clear();
    player.actorAbilityDic.Clear();
    player.boardAbilityDic.Clear();
    UnitRecords::AddAbilityFlags(1, reply.GetList("actorAbilityFlags"));
    UnitRecords::AddAbilityFlags(0, reply.GetList("boardAbilityFlags"));
    for (const char* list : { "actorAbilities", "boardAbilities" }) {
        for (const ActionResult& ability : reply.GetList(list)) {
            UnitRecords::UpdateAbility(ability.Get<int>("kind"), ability.Get<int>("typeId"),
                FieldCodec::Numbers(ability.Get<std::string>("levels")));
        }
    }
    player.RefreshAbilityTotalAttr();
}

void Action10002::ApplyPlayer(const ActionResult& reply)
{
    PlayerData& player = Player();
    CopyValues(reply, player);
    ApplyIdentity(reply, player);
    ApplyOffers(reply, player);
    ApplyTutorial(reply, player);
    ApplySettings(reply);
    ApplyGuildBoss(reply, player);
    if (!player.my_areaData) {
        player.my_areaData = MakePtr<PlayerData::AreaData>();
    }
    player.my_areaData->grade_id = reply.Get<int>("grade_id");
}
