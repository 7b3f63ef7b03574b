/*
 * Lets a simulated player use up and collect what events, passes and ranks offer. Most claims are
 * blind: the code walks through the keys of a table, or a small range of numbers, sends a request
 * for each and leaves it to the server to refuse what isn't due. Requests go out with named fields
 * through Do and Try or as a list of numbers through TryService. What succeeds is tallied by event
 * through Count or under a name in `done`. Event claims are mostly sent only while Activities
 * finds the event running.
 */
#include "tests/endurance/EverydayPlayer.h"
#include "features/collections/beasts/BeastRecords.h"
#include "features/events/UserTokenService.h"
#include "features/ranks/CompetitionBattleType.h"
#include "features/ranks/GradeRules.h"
#include "settings/ItemSettings.h"
#include "settings/ShopSettings.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/ClientConfigTables.h"
#include "tables/collections/BookTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/FundTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/events/TokenTables.h"
#include "tables/events/WishTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/ranks/RankRewardTables.h"
#include "tables/shops/ChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/ForestTables.h"
#include "util/text/ServerText.h"

// Tries one action with every key of the table, while the event runs. The id field is appended
// once, after the fields given, and only its value changes from request to request; `more` is a
// copy for that reason.
template <class Table> void EverydayPlayer::Take(int event, int action, const std::string& id, Fields more)
{
    if (Activities::Running(_player, event)) {
        more.emplace_back(id, 0);
        for (const uint32_t key : Rules::Loaded<Table>().Keys()) {
            more.back().value = ToText(key);
            Count(event, Try(action, more));
        }
    }
}

// The same for services, which know their values by place and not by name: the key always goes
// last, after the values given.
template <class Table> void EverydayPlayer::TakeByService(int event, int action, std::vector<int> values)
{
    if (Activities::Running(_player, event)) {
        values.push_back(0);
        for (const uint32_t key : Rules::Loaded<Table>().Keys()) {
            values.back() = static_cast<int>(key);
            Count(event, TryService(action, values));
        }
    }
}

/// Uses up what he has for their games.
void EverydayPlayer::PlayEvents()
{
    using namespace EEventType;
    constexpr int kMarble = 623401, kDie = 81147, kFirecracker = 80061;
    const auto runs = [this](int event) { return Activities::Running(_player, event).has_value(); };
    const auto has = [this](int item) { return Rewards::Count(_player, item) > 0; };
    if (runs(ScratchCard)) {
        Do(2601);
        Do(2401);
        std::set<int> open;
        const ActionParam card = Told(2401);
        for (const ActionParam& cell : card.GetList()) {
            open.insert(NumberOf(cell, "userid"));
        }
        // Goes through the 16 cells and skips the open ones until the cards are used up: with two
        // cards and cells 1 and 3 open, it scratches 2 and 4. A failed try uses up a turn too, so
        // the loop stays short.
        for (int cell = 1, left = NumberOf(card, "itemCount"); cell <= 16 && left > 0; ++cell) {
            if (!open.contains(cell)) {
                Count(ScratchCard, Do(2403, { { "scratchCard_type", 1 }, { "scratchCard_subId", cell } }));
                --left;
            }
        }
        Wait(10);
    }
    // An answered request may still have drawn nothing. Without the look at `success` the loop
    // could go on with a marble that is never used up.
    while (runs(SecretTreasurehunt) && has(kMarble) && Do(5025, { { "typeId", SecretTreasurehunt }, { "isTen", 0 } })
        && NumberOf(Told(5025), "success") > 0) {
        Count(SecretTreasurehunt, true);
    }
    while (runs(Zillionaire) && has(kDie) && Do(5046, { { "isTen", 0 } })) {
        Count(Zillionaire, true);
    }
    while (runs(SpringFestival) && has(kFirecracker) && Do(2687, { { "count", 1 } })) {
        Count(SpringFestival, true);
    }
    if (runs(WishTask)) {
        std::string wishes;
        // Can be used without another check, as the event has just been found running.
        const auto run = Activities::Running(_player, WishTask);
        for (const DataWish& slot : Rules::Rows<TableWish>()) {
            if (slot.GroupID == NumberOr(EditionOf(run->row.Group))) {
                // One wish for each slot of this edition: three slots give 1,1,1.
                wishes += wishes.empty() ? "1" : ",1";
            }
        }
        while (Rewards::Count(_player, GameDefines::CatCoin) >= GameDefines::OneWishCost
            && Do(4007, { { "itemList", wishes }, { "count", 1 } })) {
            Count(WishTask, true);
        }
    }
    for (int chest = 0; runs(LimitHeroChest) && chest < 2; ++chest) {
        constexpr int kFirstCosts = 30051;
        // Chest 0 has its price in row 30051 and chest 1 in 30052. Only the first entry of the
        // price is paid, and never with paid diamonds.
        const auto costs = ServerText::Entries(Rules::Find<TableClientConfig>(kFirstCosts + chest)->value, 2);
        while (Rewards::Has(_player, Rewards::FromTable({ costs.at(0) })) && costs[0][0] != Rewards::kPaidDiamonds
            && Do(5034, { { "chestType", chest }, { "isTen", 0 }, { "typeId", LimitHeroChest } })) {
            Count(LimitHeroChest, true);
        }
    }
    Count(Treasurehunt, TryService(3407, { 1 })); // the day's free draw
    while (HasOpened(_player, UnLockType::Beast) && has(Beasts::TicketOf(Beasts::kCommonEgg))
        && Do(2682, { { "type", Beasts::kCommonEgg }, { "count", 1 } })) {
        ++done["eggs"];
    }
    // Outside the event this happens on every seventh day, by the number of the day. Both loops
    // run until the first refusal, and only the second kind is counted.
    if (runs(ZhanXingOpen) || ServerTime::Today() % 7 == 0) {
        while (TryService(3409, { 1 })) { }
        while (TryService(3409, { 2 })) {
            Count(ZhanXingOpen, true);
        }
    }
}

void EverydayPlayer::ClaimEvents()
{
    using namespace EEventType;
    const auto runs = [this](int event) { return Activities::Running(_player, event).has_value(); };
    // One single request, in contrast to Take, which sends one for each row. While the event isn't
    // running nothing is sent, and Count gets false.
    const auto take
        = [&](int event, int action, const Fields& fields = {}) { Count(event, runs(event) && Try(action, fields)); };
    Do(2022, { { "signinType", 1 } });
    for (int gift = 0; gift < 4; ++gift) {
        done["monthly gifts"] += Try(2022, { { "signinType", 5 }, { "index", gift } });
    }
    take(SevenSign, 2022, { { "signinType", 2 } });
    take(EveryDayChest, 2780);
    take(MeiRiTeHui, 2608, { { "type", 2 } });
    take(MeiRiTeHuiNew, 6021, { { "type", 2 } });
    take(smallCard, 2799, { { "type", 2 } });
    for (int gift = 1; gift <= 3; ++gift) {
        take(ScratchCard, 2403, { { "scratchCard_type", 2 }, { "scratchCard_subId", gift } });
    }
    take(SpringFestival, 2688, { { "bSync", 0 } });
    Take<TableMissionExtra_WuZi>(WuZiLianZhu, 2408, "wuziId");
    Take<TableRmbDiamondReback>(XiaoFeiFanLi, 2713, "_id");
    Take<TableGrowFund>(GrowFund, 2137, "id");
    Take<TableTowerFund>(TowerFund, 2797, "id");
    Take<TableRankFund>(RankFund, 2793, "id");
    Take<TableLevelFund>(LevelFund, 2794, "id");
    Take<TableBeastFund>(BeastFund, 2683, "id");
    // Both tokens share one action; tokenType tells them apart, and each has its own table of ids.
    Take<TableJadeToken>(TuPoZhanLing, 2495, "tokenId", { { "tokenType", 1 }, { "isSuper", 0 } });
    Take<TableSoulToken>(HunPoZhanLing, 2495, "tokenId", { { "tokenType", 2 }, { "isSuper", 0 } });
    // Five events with an action each, but one common table: all its rows are tried for every
    // event.
    for (const auto& [event, action] : { std::pair(BookPower, 5020), std::pair(StarPower, 5061),
             std::pair(PropPower, 5062), std::pair(WeaponPower, 5063), std::pair(BeastPower, 5074) }) {
        Take<TableBookPowerAward>(event, action, "AwardId");
    }
    Take<TableLimitShopNew>(LimitShop, 2635, "shopId");
    Take<TableOpenServerGift>(OpenServer, 2649, "shopId");
    Take<TableEvent15_GiftSuper>(SpecialGifts, 5028, "Id", { { "costType", 3 }, { "count", 1 } });
    Take<TableEvent15_GiftPurchase>(GratitudeMajorCredit, 5028, "Id", { { "costType", 3 }, { "count", 1 } });
    // Each row is tried with all three kinds of cost, so ten rows make thirty requests.
    for (const int cost : { 1, 4, 5 }) {
        Take<TableEvent15_gift>(WelfareExchange, 5028, "Id", { { "costType", cost }, { "count", 1 } });
    }
    for (const int event : { BumperHarvestExchange, FestivalExchangeEvent }) {
        Take<TableEvent19Exchange>(event, 5028, "Id", { { "costType", 6 }, { "count", 1 } });
    }
    for (const int event :
        { ActivityTask, LimitHeroTask, EveryDayLogin, Zillionaire, BumperHarvestTask, FestivalEvent, SpringFestival }) {
        // One table and one action serve seven events, so the request has to name the event in
        // `type`.
        Take<TableEvent15_Mission>(event, 5032, "Id", { { "type", event } });
    }
    // The choice is the outer loop, so every row has its pick before the first one is bought.
    for (const int choice : { 0, 99 }) { // first he picks one of what a row offers, then he buys it
        Take<TableEvent17_ForestStore>(ZillionaireShop, 5042, "Id", { { "count", 1 }, { "chooseIndex", choice } });
    }
    // The event is checked again before each day, so the loop stops if it ends in between.
    for (int day = 1; runs(DailyDiscount) && day <= 7; ++day) {
        Count(DailyDiscount, TryService(3412, { 1, day, 0 }));
    }
    Take<TableSaleGiftBag>(DayWeekMonth, 2492, "giftId");
    Take<TableEventFestivalShop>(Festival, 2148, "id", { { "counts", 1 } });
    Take<TableWishTask>(WishTask, 4015, "slot");
    for (int place = 1; place <= 8; ++place) {
        take(WishTask, 4013, { { "slot", place } });
        take(WishTask, 4008, { { "slot", place } });
    }
    for (int kind = 0; runs(YingXiongJiJie) && kind <= 4; ++kind) {
        // The same kind can be granted several times, so it is asked for until the first refusal.
        while (TryService(3405, { 1, kind })) {
            Count(YingXiongJiJie, true);
        }
    }
    // Follows when all five kinds are exhausted, and is not counted.
    while (runs(YingXiongJiJie) && TryService(3405, { 2 })) { }
    const int pass = UserTokenService::ActionID;
    // The weekly experience is fetched first, so that rewards it may bring within reach are taken
    // in the same visit. The ultimate rewards are asked for one by one, by the keys of their
    // table.
    TryService(pass, { static_cast<int>(UserTokenService::Functions::GetWeeklyExp), 1 });
    Count(MainBattlePass, TryService(pass, { static_cast<int>(UserTokenService::Functions::TakeAllRewards) }));
    TakeByService<TableUserTokenUltimateMission>(
        MainBattlePass, pass, { static_cast<int>(UserTokenService::Functions::TakeUltimateReward) });
    for (const int box : { TianTianFanLi, MeiRiChongZhi, MeiRiShouChong, OpenServer, FateFund, WishTask }) {
        take(box, 2792, { { "type", box } });
    }
    Count(MaoGouTeDian, runs(MaoGouTeDian) && TryService(3404, { 2 }));
    if (runs(Competition)) {
        Do(2625);
        // These two awards have no rows to go through, so each is repeated until it is refused.
        // The score awards below are tried once for each row.
        for (const CompetitionAward kind : { CompetitionAward::Top, CompetitionAward::Worship }) {
            while (Try(2627, { { "type", kind } })) {
                Count(Competition, true);
            }
        }
        Take<TableCompetitionAward>(Competition, 2627, "param", { { "type", CompetitionAward::Score } });
    }
}

void EverydayPlayer::ClaimRanks()
{
    // Looks at what the server has already told; with an empty report no request is sent.
    if (!Told(2770).Get<std::string>("reportStr").empty()) {
        done["seasons"] += Do(2770);
    }
    if (HasOpened(_player, UnLockType::Grade)) {
        constexpr int kGradeService = 3453;
        done["grade awards"] += TryService(kGradeService, { GradeRules::GetAward });
        // Each right is tried once, so it rises by one step at most in a visit.
        for (const uint32_t right : Rules::Loaded<TableGradeRight>().Keys()) {
            TryService(kGradeService, { GradeRules::Upgrade, static_cast<int>(right) });
        }
    }
    // The loops from here on ask for each key in turn and count nothing, whether it is granted or
    // not.
    for (const uint32_t reward : Rules::Loaded<TableRankStar>().Keys()) {
        Try(2474, { { "rankStarId", reward } });
    }
    for (const uint32_t award : Rules::Loaded<TableGradeEvent>().Keys()) {
        Try(2200, { { "id", award } });
    }
    for (const uint32_t award : Rules::Loaded<TableTotalChest>().Keys()) {
        Try(2135, { { "index", award } });
    }
    for (const uint32_t entry : Rules::Loaded<TableUnlockFunctionConfig>().Keys()) {
        Try(5071, { { "id", entry } });
    }
    if (ServerTime::Now().DayOfWeek() == DayOfWeek::Saturday) {
        // The day is the server's Saturday. Before the first stage has been reached nothing is
        // sent, and 0 is added.
        done["weekend rewards"] += FarthestStage() > 0 && Do(2198);
    }
}
