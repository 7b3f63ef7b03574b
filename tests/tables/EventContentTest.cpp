/*
 * Checks that ids written in the sample game's tables lead to existing rows: awards and prices to
 * items, offers to recharge products, buttons to jump targets, labels to texts in three languages.
 * A test names a table and its columns as template arguments; Items, Rows and Words turn these
 * into CheckColumn calls, which extract the ids with ItemIdsIn and look them up. The last two
 * tests go beyond single columns: one matches the poster's heroes with the chest's awards, the
 * other moves the clock and expects running events with content. The fixture loads the shared
 * table instances before a test body reads them.
 */
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "settings/GameDefines.h"
#include "tables/HelpTables.h"
#include "tables/LanguageTables.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/FestivalTables.h"
#include "tables/events/FundTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/events/SigninTables.h"
#include "tables/events/TokenTables.h"
#include "tables/events/WishTables.h"
#include "tables/missions/MissionTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/modes/ArenaTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/AdvertTables.h"
#include "tables/shops/ChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/ForestTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "util/text/TableText.h"

#include <gtest/gtest.h>

namespace {

// What the sample content of events, shops and missions has to keep. Whoever adds a column that names something adds it
// here.

/// The ids in a column: an id, [id, count], a list of these or the same as text.
Ints ItemIdsIn(int32_t id) { return { id }; }
// A flat list is read as one pair: [80001, 5] yields 80001, and the 5 is left out because a count
// must not be looked up as an id. An empty list yields no id, so a row without an award passes.
Ints ItemIdsIn(const Ints& pair) { return pair.empty() ? Ints() : Ints { pair[0] }; }
// Takes the first number of each inner list and keeps their order: [[80001, 5], [], [3001, 1]]
// yields 80001 and 3001.
Ints ItemIdsIn(const IntLists& pairs)
{
    Ints ids;
    for (const Ints& pair : pairs) {
        // The min makes the range empty for an empty inner list; begin() + 1 would run past its
        // end.
        ids.insert(ids.end(), pair.begin(), pair.begin() + std::min<size_t>(pair.size(), 1));
    }
    return ids;
}
// The text is parsed into a list of lists and handed to the overload above, which must therefore
// be declared before this one.
Ints ItemIdsIn(const std::string& text) { return ItemIdsIn(Util::GetArticle_Int_List(text)); }

// Looks up the ids of one column in a whole table. The column is a pointer to member, and its type
// selects the ItemIdsIn overload at compile time, so a column of a new shape needs a new overload.
// The caller supplies the lookup as a predicate on the id.
template <class Table, class Column, class Test> void CheckColumn(Column column, Test exists)
{
    const Table& table = Table::Instance();
    // Without this a table that failed to load would pass, since the loop below would have nothing
    // to check.
    EXPECT_GT(table.Count(), 0u) << table.FileName();
    // Keys() and Values() are read with the same index, so the key in the message belongs to the
    // row being checked.
    for (size_t i = 0; i < table.Count(); ++i) {
        for (const int32_t id : ItemIdsIn(table.Values()[i].*column)) {
            // An id of 0 or less counts as "names nothing" and passes. The sign is tested before
            // the cast, as a negative number would turn into a huge unsigned id. EXPECT lets the
            // loop go on, so one run reports all the broken ids of a column and not just the
            // first.
            EXPECT_TRUE(id <= 0 || exists(static_cast<uint32_t>(id)))
                << table.FileName() << " of " << table.Keys()[i] << ": " << id;
        }
    }
}
// Requires that the ids in the given columns of Table are keys of Target. The fold expands to one
// CheckColumn call per column, from left to right, and because the columns are an auto pack they
// may differ in type. Target comes first so that Items can fix it and pass the rest on.
template <class Target, class Table, auto... columns> void Rows()
{
    (CheckColumn<Table>(columns, [](uint32_t id) { return Target::Instance().ContainsKey(id); }), ...);
}
template <class Table, auto... columns> void Items() { Rows<TableItem, Table, columns...>(); }
// Like Rows, but one id must be found in three tables at once, so it brings its own predicate.
template <class Table, auto... columns> void Words()
{
    // A text missing from a single language is enough to fail. The message gives the table, the
    // row and the id but not the language, so look the id up in all three.
    const auto isTranslated = [](uint32_t id) {
        return TableMutiLanguageTable_CN::Instance().ContainsKey(id)
            && TableMutiLanguageTable_EN::Instance().ContainsKey(id)
            && TableMutiLanguageTable_TW::Instance().ContainsKey(id);
    };
    (CheckColumn<Table>(columns, isTranslated), ...);
}

/// The sample game's tables, as a player has them.
class EventContent : public testing::Test {
protected:
    // gtest builds a new fixture for each test, so the tables are loaded anew each time. Members
    // are initialised before the constructor body, which means _device already exists when
    // LoadTables runs, and it lasts until the test is over.
    EventContent() { LoadTables(); }

private:
    TempFolder _device;
};

// Covers what a player receives as well as what he pays, since a cost is written in the same shape
// as an award. Just the ids are checked here: a wrong count goes unnoticed. Add the columns of a
// new table as one more line; several columns of a table share one call.
TEST_F(EventContent, AwardsAndPricesAreItems)
{
    Items<TableVIPNew, &DataVIPNew::Reward>();
    Items<TableVIP, &DataVIP::dailyReward, &DataVIP::spReward>();
    Items<TablePlayerBenefits, &DataPlayerBenefits::award>();
    Items<TableSignInAward, &DataSignInAward::signAward, &DataSignInAward::totalSignAward>();
    Items<TableCumulativeSignin, &DataCumulativeSignin::awardList>();
    Items<TableSignin, &DataSignin::awardList>();
    Items<TableSupperSignin, &DataSupperSignin::awardList>();
    Items<TableTokenLevelRewardCycle, &DataTokenLevelRewardCycle::Reward>();
    Items<TableUserTokenUltimateMission, &DataUserTokenUltimateMission::Reward>();
    Items<TableJadeToken, &DataJadeToken::commonAward, &DataJadeToken::superAward>();
    Items<TableSoulToken, &DataSoulToken::commonAward, &DataSoulToken::superAward>();
    // Columns of different shapes can stand in one call, because ItemIdsIn is chosen for each
    // column on its own.
    Items<TableBook, &DataBook::itemId, &DataBook::levelAward>();
    Items<TableBookPowerRank, &DataBookPowerRank::award>();
    Items<TableBookPowerAward, &DataBookPowerAward::Award>();
    Items<TableNewDataTotalRecharge, &DataNewDataTotalRecharge::award>();
    Items<TableGrowFund, &DataGrowFund::awardCommon, &DataGrowFund::awardSuper>();
    Items<TableLevelFund, &DataLevelFund::Awards, &DataLevelFund::SuperAwards>();
    Items<TableRankFund, &DataRankFund::Awards, &DataRankFund::SuperAwards>();
    Items<TableTowerFund, &DataTowerFund::Awards, &DataTowerFund::SuperAwards>();
    Items<TableBeastFund, &DataBeastFund::Awards, &DataBeastFund::SuperAwards>();
    Items<TableEvent15_MouthFund, &DataEvent15_MouthFund::Award>();
    Items<TableSuperGift, &DataSuperGift::Award, &DataSuperGift::Award2, &DataSuperGift::Award3,
        &DataSuperGift::Award4>();
    Items<TableGroupGift, &DataGroupGift::item1, &DataGroupGift::item2, &DataGroupGift::item3, &DataGroupGift::item4,
        &DataGroupGift::item5>();
    Items<TablePopGiftItem, &DataPopGiftItem::Rewards, &DataPopGiftItem::NextRewards>();
    Items<TableSaleGiftBag, &DataSaleGiftBag::rewardList>();
    Items<TableOpenServerGift, &DataOpenServerGift::awardList, &DataOpenServerGift::giftItemId>();
    // The row's own ID has to be an item too, beside the items it offers, so a new gift needs a
    // row in both tables.
    Items<TableSelectableGift, &DataSelectableGift::ID, &DataSelectableGift::Items>();
    Items<TableGift, &DataGift::item_id>();
    Items<TableHeroStarGift, &DataHeroStarGift::award>();
    Items<TableTrialWeekGift, &DataTrialWeekGift::giftAward>();
    Items<TableAdsGift, &DataAdsGift::Rewards>();
    Items<TableDailyRecharge, &DataDailyRecharge::award>();
    Items<TableEvent11_DailyRechargeTableNew, &DataEvent11_DailyRechargeTableNew::RewardString>();
    Items<TableEvent11_DailyFirstRecharge, &DataEvent11_DailyFirstRecharge::RewardString>();
    Items<TableDailyDiscount, &DataDailyDiscount::item>();
    Items<TableKaiFuLeiChong, &DataKaiFuLeiChong::Reward>();
    Items<TableMeiRiChongZhi, &DataMeiRiChongZhi::award>();
    Items<TableTianTianFanLi, &DataTianTianFanLi::award>();
    Items<TableRmbDiamondReback, &DataRmbDiamondReback::award>();
    Items<TableEventAddUp, &DataEventAddUp::award>();
    Items<TableShopDailyItem, &DataShopDailyItem::ItemID>();
    Items<TableLimitShopNew, &DataLimitShopNew::awardList, &DataLimitShopNew::giftItemId>();
    Items<TableAchieveShop, &DataAchieveShop::cost>();
    Items<TableGuildShop, &DataGuildShop::packinfo>();
    Items<TableGVGShop, &DataGVGShop::shopArr, &DataGVGShop::priceArr>();
    Items<TableBadgeShop, &DataBadgeShop::ItemID, &DataBadgeShop::Cost>();
    Items<TableWeaponShop, &DataWeaponShop::itemId, &DataWeaponShop::costArr>();
    Items<TablePetsShopItem, &DataPetsShopItem::Item_Include>();
    Items<TableCandyShop, &DataCandyShop::item_id>();
    Items<TableEventFestivalShop, &DataEventFestivalShop::itemDetail>();
    Items<TableTreasureShop, &DataTreasureShop::award, &DataTreasureShop::cost>();
    // Whatever follows the item id within an entry is ignored by the check.
    Items<TableDreamChest, &DataDreamChest::award_weight>();
    Items<TableTotalChest, &DataTotalChest::awardList>();
    Items<TableWish, &DataWish::Award>();
    Items<TableWishProcess, &DataWishProcess::Award>();
    Items<TableWishTask, &DataWishTask::Award>();
    Items<TableWishTaskProcess, &DataWishTaskProcess::Award>();
    Items<TableWishDaily, &DataWishDaily::FixedAward, &DataWishDaily::Select>();
    Items<TableWishGift, &DataWishGift::Award>();
    Items<TableWishMission, &DataWishMission::MissionAward>();
    Items<TableWishShop, &DataWishShop::Items, &DataWishShop::Price>();
    Items<TableEvent15_Mission, &DataEvent15_Mission::award>();
    Items<TableEvent15_gift, &DataEvent15_gift::price, &DataEvent15_gift::rewards>();
    Items<TableEvent15_GiftPurchase, &DataEvent15_GiftPurchase::rewards>();
    Items<TableEvent15_GiftSuper, &DataEvent15_GiftSuper::rewards, &DataEvent15_GiftSuper::BigAwardId>();
    // ChestId is looked up among the items, not in one of the chest tables.
    Items<TableEvent15_Chest, &DataEvent15_Chest::ChestId>();
    Items<TableEvent15ShowGift, &DataEvent15ShowGift::ItemId>();
    Items<TableEvent15_shopshow, &DataEvent15_shopshow::Reward>();
    Items<TableEventNew_NianShou, &DataEventNew_NianShou::MonsterHurt, &DataEventNew_NianShou::MonsterKill>();
    Items<TableEventNew_ShengZhuang, &DataEventNew_ShengZhuang::Reward, &DataEventNew_ShengZhuang::AdvancedReward>();
    Items<TableEvent16Chest, &DataEvent16Chest::award>();
    Items<TableEvent16Mail, &DataEvent16Mail::award>();
    Items<TableEvent19Exchange, &DataEvent19Exchange::Cost, &DataEvent19Exchange::AwardList>();
    // HeroID goes through the item table as well: a hero handed out here is referred to by an item
    // id.
    Items<TableEvent09, &DataEvent09::Rewards, &DataEvent09::HeroID>();
    Items<TableEvent12, &DataEvent12::RewardIDs>();
    Items<TableEventXunBao, &DataEventXunBao::items>();
    Items<TableZhanXing, &DataZhanXing::Rewards>();
    Items<TableScratchCard, &DataScratchCard::commonList, &DataScratchCard::superList, &DataScratchCard::total5,
        &DataScratchCard::total10, &DataScratchCard::total15>();
    Items<TableResourceBack, &DataResourceBack::Rewards>();
    Items<TableResourceGet, &DataResourceGet::ItemID>();
    Items<TableMagicStoneMapRewards, &DataMagicStoneMapRewards::Reward>();
    Items<TableAchievement, &DataAchievement::award_id>();
    Items<TableAchieveExp, &DataAchieveExp::achieveCoin>();
    Items<TableMissionMain, &DataMissionMain::missionAward>();
    Items<TableMissionNew, &DataMissionNew::award>();
    Items<TableLiveness, &DataLiveness::awardList>();
    Items<TableNewbeeDayMission, &DataNewbeeDayMission::award>();
    Items<TableActorGrowthMission, &DataActorGrowthMission::reward>();
    Items<TableMeleeMission, &DataMeleeMission::award>();
    Items<TableMissionExtra_WuZi, &DataMissionExtra_WuZi::award>();
    Items<TableLevelEvent, &DataLevelEvent::awardList>();
    Items<TableGradeEvent, &DataGradeEvent::awardList>();
    Items<TableNewPVPAward, &DataNewPVPAward::Award>();
    Items<TableNewPvPShop, &DataNewPvPShop::ShopItem, &DataNewPvPShop::Price>();
    Items<TableAllRankAward, &DataAllRankAward::award>();
    Items<TableCompetitionMail, &DataCompetitionMail::award>();
    Items<TableCompetitionAward, &DataCompetitionAward::award>();
    Items<TableEvent17ForestMora, &DataEvent17ForestMora::WinAward, &DataEvent17ForestMora::DrawAward,
        &DataEvent17ForestMora::LoseAward>();
    Items<TableEvent17ForestQA, &DataEvent17ForestQA::YesAward, &DataEvent17ForestQA::NoAward>();
    Items<TableEvent17ForestProbability, &DataEvent17ForestProbability::Award>();
    Items<TableEvent17_ForestStore, &DataEvent17_ForestStore::Award, &DataEvent17_ForestStore::Cost>();
}

// An offer whose id is missing from TableRecharge has no product behind it. An offer with id 0
// passes, as CheckColumn takes that to mean that none is named.
TEST_F(EventContent, OffersNameTheirProducts)
{
    Rows<TableRecharge, TableGrowFund, &DataGrowFund::rechargeId>();
    Rows<TableRecharge, TableLevelFund, &DataLevelFund::rechargeId>();
    Rows<TableRecharge, TableRankFund, &DataRankFund::rechargeId>();
    Rows<TableRecharge, TableTowerFund, &DataTowerFund::rechargeId>();
    Rows<TableRecharge, TableBeastFund, &DataBeastFund::rechargeId>();
    Rows<TableRecharge, TablePopGiftItem, &DataPopGiftItem::RechargeID>();
    Rows<TableRecharge, TableOpenServerGift, &DataOpenServerGift::rechargeId>();
    Rows<TableRecharge, TableTrialWeekGift, &DataTrialWeekGift::rechargeId>();
    Rows<TableRecharge, TableDailyRecharge, &DataDailyRecharge::rechargeId>();
    Rows<TableRecharge, TableEvent11_DailyRechargeTableNew, &DataEvent11_DailyRechargeTableNew::RechargeID>();
    Rows<TableRecharge, TableLimitShopNew, &DataLimitShopNew::rechargeId>();
    Rows<TableRecharge, TableWishGift, &DataWishGift::RechargeID>();
    Rows<TableRecharge, TableEvent15_GiftPurchase, &DataEvent15_GiftPurchase::purchaseId>();
    Rows<TableRecharge, TableEvent15_GiftSuper, &DataEvent15_GiftSuper::purchaseId>();
    // Both ids of a row are checked, so the reduced offer needs a product of its own in
    // TableRecharge just as the regular one does.
    Rows<TableRecharge, TableLevelEvent, &DataLevelEvent::rmb_recharge_id, &DataLevelEvent::rmb_recharge_onsale_id>();
}

// The columns hold keys of TableJumpUIConfig under various names. A value of 0 or less passes as a
// row that leads nowhere.
TEST_F(EventContent, ButtonsLeadSomewhere)
{
    Rows<TableJumpUIConfig, TableNewbeeDayMission, &DataNewbeeDayMission::skipTo>();
    Rows<TableJumpUIConfig, TableWishTask, &DataWishTask::JumpId>();
    Rows<TableJumpUIConfig, TableWishMission, &DataWishMission::JumpUI>();
    // In spite of its name, UI_Type is looked up as a jump target like the JumpId columns.
    Rows<TableJumpUIConfig, TableEvent15_Mission, &DataEvent15_Mission::UI_Type>();
    Rows<TableJumpUIConfig, TableEvent15ShowGift, &DataEvent15ShowGift::JumpId>();
}

// These columns hold ids of texts, not the texts themselves. When a new text is added, it has to
// go into the CN, EN and TW tables together or the line for its column fails.
TEST_F(EventContent, NamesAreTranslated)
{
    Words<TableNotification, &DataNotification::content_id>();
    Words<TableVIP, &DataVIP::des1_id, &DataVIP::des2_id, &DataVIP::des3_id>();
    Words<TableRecharge, &DataRecharge::cost_language_id, &DataRecharge::more_des_id>();
    Words<TableOpenServerGift, &DataOpenServerGift::giftNameId, &DataOpenServerGift::giftHeroNameId,
        &DataOpenServerGift::GiftTap, &DataOpenServerGift::GiftTitle>();
    Words<TableGift, &DataGift::name_id, &DataGift::Des_id>();
    Words<TableKaiFuLeiChong, &DataKaiFuLeiChong::LB_NameID>();
    Words<TableShopItem, &DataShopItem::name_id, &DataShopItem::des_id, &DataShopItem::details1_id,
        &DataShopItem::details2_id>();
    Words<TableShopRandom, &DataShopRandom::name_id, &DataShopRandom::intor>();
    Words<TableTimeLimit, &DataTimeLimit::name_id, &DataTimeLimit::dis_id, &DataTimeLimit::content_dis_id,
        &DataTimeLimit::content_dis_id2>();
    Words<TableLimitShopNew, &DataLimitShopNew::containerId, &DataLimitShopNew::titleNameId,
        &DataLimitShopNew::giftNameId, &DataLimitShopNew::giftHeroNameId>();
    Words<TablePetsShopItem, &DataPetsShopItem::Item_Name>();
    Words<TableWishTask, &DataWishTask::missonNameId>();
    Words<TableWishGift, &DataWishGift::GiftName>();
    Words<TableEvent15ShowGift, &DataEvent15ShowGift::EventWeaponLB1, &DataEvent15ShowGift::EventWeaponLB2>();
    Words<TableEvent19Exchange, &DataEvent19Exchange::DesId>();
    Words<TableEvent09, &DataEvent09::Des>();
    // The id is looked up among the texts and not among the items, although its name speaks of an
    // award.
    Words<TableScratchCard, &DataScratchCard::bigAwardId>();
    Words<TableResourceBack, &DataResourceBack::TitleId>();
    Words<TableAchievement, &DataAchievement::name_id, &DataAchievement::des_id, &DataAchievement::temp_des_id>();
    Words<TableMissionNew, &DataMissionNew::missonNameId>();
    Words<TableLevelEvent, &DataLevelEvent::rmb_cut_id>();
    Words<TableAllRankAward, &DataAllRankAward::tipsId>();
    Words<TableCompetitionAward, &DataCompetitionAward::desId>();
    Words<TableEvent17_ForestStore, &DataEvent17_ForestStore::TopName>();
}

// Compares in one direction: a hero on the poster must be among the chest's awards, while a hero
// in the chest may be absent from the poster.
TEST_F(EventContent, EachHeroOfThePosterCanBeDrawn)
{
    std::set<std::string> drawn;
    for (const DataEvent16Chest& row : TableEvent16Chest::Instance().Values()) {
        // The award holds the id of an item, and that item's itemId holds the number in the hero's
        // name: an item with itemId 12 gives "Hero12". Just the first entry of an award is used,
        // and at() throws for a row that has none.
        drawn.insert(Format("Hero{0}", TableItem::Instance().GetData(row.award.at(0).at(0))->itemId));
    }
    const auto poster = TableEvent15ShowGift::Instance().First(
        [](const DataEvent15ShowGift& row) { return row.TypeId == EEventType::PopAdvertisingLimitHero; });
    // ASSERT ends the test here if there is no such row, because the loop below dereferences
    // poster.
    ASSERT_TRUE(poster);
    // The names are compared as whole strings, so the poster has to spell them exactly as the
    // Format call above does.
    for (const std::string& hero : Text::Split(poster->EventWeaponBg, ",")) {
        EXPECT_TRUE(drawn.contains(hero)) << hero;
    }
}

/// Whenever somebody starts to play, there is something going on, and its screens have something to show.
TEST_F(EventContent, RunsEventsOnAnyDay)
{
    const TableMainActivity& calendar = TableMainActivity::Instance();
    PlayerData& player = PlayerData::Instance();
    player.Level = 99;
    // Two starts, one at the end of a month and one in the middle of a year some five years later,
    // keep the result from depending on a single registration date.
    for (const DateTime registered : { DateTime(2026, 1, 31, 4), DateTime(2031, 7, 1, 12) }) {
        player.RegisteTimeData = registered.Ticks();
        // Day 0 is the day of registration, 6 and 7 lie on either side of a full week, 365 is a
        // year on, and 2000 is more than five years on.
        for (const int day : { 0, 6, 7, 300, 365, 399, 2000 }) {
            // Captured by value, because the clock is still in use after the loop variables are
            // gone. Day 0 of the first start gives 31 January 2026, 06:00. The last clock set,
            // 2000 days after 1 July 2031, stays in place for the checks below the loop.
            SetUtcClock([=] { return registered.AddDays(day).AddHours(2); });
            // These three types must have time left at each moment tried: 2 starts, 7 days and 3
            // types make 42 checks.
            for (const int type : { EEventType::ScratchCard, EEventType::Treasurehunt, EEventType::LimitShop }) {
                EXPECT_GT(calendar.GetRestTime_Sec(type), 0) << type << " on day " << day;
            }
        }
    }
    // Hands out the first event of a type. The list must not be empty, as front() has no result
    // then. The written return type keeps it a reference to the table's row, where plain deduction
    // would copy the row.
    const auto event
        = [&](int type) -> const DataMainActivity& { return *calendar.GetEventDataListByType(type).front(); };
    // The missions take the whole event, since their choice depends on the week in which it
    // begins; the gifts below need just its Group.
    EXPECT_FALSE(TableEvent15_Mission::Instance().getList(37, event(37)).empty());
    EXPECT_FALSE(TableEvent15_gift::Instance().getList(28, event(28).Group).empty());
    EXPECT_FALSE(TableEvent17_ForestStore::Instance().GetTabs(85, event(85).Group).Empty());
    EXPECT_FALSE(TableBookPowerRank::Instance().GetListByTypeId(24, event(24).Group).empty());
    // The second part of the Group is the number this table goes by: a group of "ParamCondition"
    // and "2" asks for group 2.
    EXPECT_FALSE(TableLimitShopNew::Instance().GetDataListByGroup(NumberOr(event(40).Group.at(1))).empty());
    // Here eventParam is itself the key of the card, so an event pointing at a missing card fails.
    EXPECT_TRUE(TableScratchCard::Instance().ContainsKey(event(2).eventParam));
}

}
