/*
 * Runs a market in which players trade bones at one another's prices. On even days they buy from
 * the stock of a partner, who may be the player himself, and on odd days they sell to him.
 * DealInBones does the trade, then pays the partner a commission that waits in "boneAddMoney"
 * until he collects it. The levels of four buildings set how much a player may hold, what stock he
 * offers, what share he earns and how much less he pays elsewhere. "bonesTakenToday" eats into the
 * stock and is cleared with the realm's day.
 */
#include "families/BoneAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/guild/club/GuildStudies.h"
#include "standin/shops/markets/BoneMarket.h"
#include "tables/social/RedPacketTables.h"
#include "util/GuildSkill.h"
#include "util/goods/Prices.h"

namespace {

constexpr int kBone = 81115, kGear = 81116;
constexpr size_t kLongestBoneLog = 30;
// Counts from 1 like the type column of the building table. The level's name is found at type - 1,
// so this order and that of kBoneLevels must stay the same.
enum BoneBuilding { kOwnLimit = 1, kBuyLimit, kProfit, kReduce };
enum BoneLogKind { kSoldTo = 1, kBoughtFrom, kBoughtAtHome, kCommission, kSoldAtHome };
constexpr std::string_view kBoneLevels[]
    = { "boneOwnLimitLevel", "boneBuyLimitLevel", "boneProfitLevel", "boneReduceLevel" };

struct BoneLog {
    static constexpr auto kSavedAs = "boneLog";
    void Keep(Keeper& keep) { keep(entries); }
    std::vector<ActionParam> entries; // oldest first
};

// The base that a partner's ratio scales. The snapshot shows it as the average price, while
// PushBoneFigures works out the real average.
int UsualBonePrice() { return Rules::Setting(20039) * Rules::Setting(20030); }

/// Buying and selling days take turns.
bool IsBuyingDay() { return ServerTime::Today() % 2 == 0; }

// A stored level below 1 counts as 1, so a building that was never raised still has a row to look
// up.
int BoneLevel(const Player& player, int type) { return std::max(player.Int(kBoneLevels[type - 1]), 1); }

const DataBoneBuild& BoneBuildingOf(const Player& player, int type)
{
    return Need(Rules::First<TableBoneBuild>(
        [&](const DataBoneBuild& row) { return row.type == type && row.level == BoneLevel(player, type); }));
}

// The ratio is that of the partner whose price is used, while a reduction comes from the buyer's
// own building.
int BonePriceOf(const Player& partner, float reduction = 0)
{
    return Prices::OfBone(UsualBonePrice(), BoneMarket::Ratio(partner), reduction);
}

ActionParam BoneLevels(const Player& player)
{
    return { { "ownLimit", BoneLevel(player, kOwnLimit) }, { "buyLimit", BoneLevel(player, kBuyLimit) },
        { "profit", BoneLevel(player, kProfit) }, { "reduce", BoneLevel(player, kReduce) } };
}

void PushBoneDay(Player& player)
{
    player.Push(2476,
        { { "ratio", BoneMarket::Ratio(player) }, { "type", IsBuyingDay() ? 1 : 2 },
            { "surplusCount", BoneMarket::Stock(player) } });
}

// The player's own price is the starting point for the least and the most, and the divisor is at
// least 1, so an empty realm still gives figures. Prices of 900, 1000 and 1101 are pushed as an
// average of 1000, since the division drops the rest.
void PushBoneFigures(Player& player)
{
    int least = BonePriceOf(player), most = least;
    int64_t sum = 0, traders = 0;
    for (const Player& each : player.realm.Players()) {
        least = std::min(least, BonePriceOf(each));
        most = std::max(most, BonePriceOf(each));
        sum += BonePriceOf(each);
        ++traders;
    }
    player.Push(2615, { { "price", static_cast<int>(sum / std::max<int64_t>(traders, 1)) } });
    player.Push(2485, { { "minPrice", least }, { "maxPrice", most }, { "dealBone", player.Int("bonesDealt") } });
}

ActionParam BonePartner(const Player& partner)
{
    return { { "userId", partner.id }, { "ratio", BoneMarket::Ratio(partner) },
        { "surplus", static_cast<float>(BoneMarket::Stock(partner)) } };
}

void PushBonePartners(Player& player)
{
    ActionParam::List partners;
    for (const Player& each : player.realm.Players()) {
        partners.push_back(BonePartner(each));
    }
    player.Push(2478, { { "Children_1", partners } });
}

// The new entry is pushed alone, before the log is trimmed; the whole log goes out when the player
// is told of his state. The 31st entry drives out the oldest. Money is logged without a sign, so
// the kind has to tell which way it went.
void LogBoneDeal(Player& player, BoneLogKind kind, const Player& other, int count, int money)
{
    auto& entries = player.State<BoneLog>().entries;
    entries.push_back({ { "name", other.Name() }, { "logType", static_cast<int>(kind) }, { "count", count },
        { "changeMoney", money }, { "time", ServerTime::Now().Ticks() } });
    player.Push(2484, { { "Children_1", ActionParam::List { entries.back() } } });
    if (entries.size() > kLongestBoneLog) {
        entries.erase(entries.begin());
    }
}

void PushBoneProfit(Player& player) { player.Push(2483, { { "addMoney", player.Int("boneAddMoney") } }); }

/// Whoever's price another player has used gets a share of the deal.
void PayBoneCommission(Player& partner, const Player& trader, int count, int money)
{
    // The share comes on top of the deal and costs the trader nothing: with a value of 0.25, a
    // deal of 2000 earns the partner 500.
    const int share = ToInt(static_cast<float>(money) * BoneBuildingOf(partner, kProfit).value);
    partner.Add("boneAddMoney", share);
    PushBoneProfit(partner);
    LogBoneDeal(partner, kCommission, trader, count, share);
    partner.Add("bonesDealt", count);
    PushBoneFigures(partner);
}

int MostBones(const Player& player)
{
    return ToInt(BoneBuildingOf(player, kOwnLimit).value + player.State<GuildStudies>().ValueOf(Util::BoneCountAdd));
}

// The stock is checked first, which also bounds the count before it is added to what he holds and
// multiplied by the price. At his own market a player gets no reduction.
int BuyBones(Player& player, Player& partner, int count)
{
    const bool atHome = &partner == &player;
    Require(count <= BoneMarket::Stock(partner) && Rewards::Count(player, kBone) + count <= MostBones(player));
    const int money = count * BonePriceOf(partner, atHome ? 0 : BoneBuildingOf(player, kReduce).value);
    Rewards::Take(player, { { Rewards::kGold, money } });
    Rewards::Give(player, { { kBone, count } });
    // Has to come before the pushes below, as they read the stock that this lowers.
    partner.Add("bonesTakenToday", count);
    PushBoneDay(partner);
    player.realm.PushToAll(2478, { { "Children_1", ActionParam::List { BonePartner(partner) } } });
    LogBoneDeal(player, atHome ? kBoughtAtHome : kBoughtFrom, partner, count, money);
    player.Did(Deeds::kBought, count, kBone);
    return money;
}

// Neither the partner's stock nor a holding limit bounds a sale, so the money is worked out in 64
// bits. 3,000,000 bones at 1000 would come to 3,000,000,000, more than an int holds, and are
// refused before anything changes hands.
int SellBones(Player& player, Player& partner, int count)
{
    const int64_t money = int64_t(count) * BonePriceOf(partner);
    Require(std::in_range<int>(money));
    Rewards::Take(player, { { kBone, count } });
    Rewards::Give(player, { { Rewards::kGold, static_cast<int>(money) } });
    LogBoneDeal(player, &partner == &player ? kSoldAtHome : kSoldTo, partner, count, static_cast<int>(money));
    return static_cast<int>(money);
}

// The day and not the request decides whether this is a purchase or a sale. The count must be
// positive, or a deal would run backwards.
ActionParam DealInBones(Call& call)
{
    Player& player = call.Who();
    Player& partner = Need(call.realm.Find(call.Int("userId")));
    const int count = call.Int("count");
    Require(count > 0);
    const int money = IsBuyingDay() ? BuyBones(player, partner, count) : SellBones(player, partner, count);
    // Nobody earns commission on a deal with himself. The partner's dealt bones are counted in
    // there, the player's own just below, so a deal at home counts once.
    if (&partner != &player) {
        PayBoneCommission(partner, player, count, money);
    }
    player.Add("bonesDealt", count);
    PushBoneFigures(player);
    return { { "userId", partner.id }, { "surplusCount", BoneMarket::Stock(partner) } };
}

// The type is checked before it is used to find the level's name. The price is that of the current
// level, and a level whose row has no cost can't be raised. The day is pushed again because a
// higher buying limit means more stock.
ActionParam RaiseBoneBuilding(Call& call)
{
    Player& player = call.Who();
    const int type = call.Int("type");
    Require(type >= kOwnLimit && type <= kReduce && BoneBuildingOf(player, type).cost > 0);
    Rewards::Take(player, { { kGear, BoneBuildingOf(player, type).cost } });
    player.Set(kBoneLevels[type - 1], BoneLevel(player, type) + 1);
    PushBoneDay(player);
    return BoneLevels(player);
}

ActionParam CollectBoneProfit(Call& call)
{
    const int profit = call.Who().Int("boneAddMoney");
    Require(profit > 0);
    // Cleared before the gold is handed over, so that the same profit can't be collected twice.
    call.Who().Set("boneAddMoney", 0);
    Rewards::Present(call, { { Rewards::kGold, profit } });
    return {};
}

void AddBonesToSnapshot(Player& player, ActionParam& snapshot)
{
    snapshot.Set("boneRatio", BoneMarket::Ratio(player));
    snapshot.Set("boneTodayType", IsBuyingDay() ? 1 : 2);
    snapshot.Set("boneSurplusCount", BoneMarket::Stock(player));
    snapshot.Set("boneAveragePrice", UsualBonePrice());
    snapshot.Set("boneOwnLimitLevel", BoneLevel(player, kOwnLimit));
    snapshot.Set("boneBuyLimitLevel", BoneLevel(player, kBuyLimit));
    snapshot.Set("boneProfitLevel", BoneLevel(player, kProfit));
    snapshot.Set("boneReduceLevel", BoneLevel(player, kReduce));
}

}

/// Scattered by player and day, in sixteenths, which a float holds exactly; higher on selling days.
float BoneMarket::Ratio(const Player& player)
{
    // The scatter runs from 0 to 6, so ratios lie between 11/16 and 17/16 on buying days and
    // between 15/16 and 21/16 on selling days. Player 3 on day 101: 15 + 303 = 318, which leaves
    // 3, and (15 + 3) / 16 = 1.125.
    const int scatter = (player.id * 5 + ServerTime::Today() * 3) % 7;
    return static_cast<float>((IsBuyingDay() ? 11 : 15) + scatter) / 16;
}

int BoneMarket::Stock(const Player& player)
{
    return std::max(ToInt(BoneBuildingOf(player, kBuyLimit).value) - player.Int("bonesTakenToday"), 0);
}

void AddBoneAnswers(Answers& answers)
{
    answers.Add(2477, DealInBones);
    answers.Add(2482, RaiseBoneBuilding);
    answers.Add(2483, CollectBoneProfit);
    answers.onSnapshot += AddBonesToSnapshot;
    answers.onTell += [](Player& player) {
        const auto& entries = player.State<BoneLog>().entries;
        player.Push(2484, { { "Children_1", ActionParam::List(entries.begin(), entries.end()) } });
        PushBoneProfit(player);
        PushBoneDay(player);
        PushBonePartners(player);
        PushBoneFigures(player);
    };
    // Gives a veteran a commission for 20 bones at his own price, as if the realm's first player
    // had traded with him, but only if that player is an invented one. No bones or gold move; his
    // log, profit and dealt count do change.
    answers.onVeteran += [](Player& player) {
        if (const auto partner = player.realm.Players().front(); partner.get().IsInvented()) {
            PayBoneCommission(player, partner, 20, 20 * BonePriceOf(player));
        }
    };
    answers.onRealmDay += [](Realm& realm) {
        for (Player& each : realm.Players()) {
            each.Set("bonesTakenToday", 0);
        }
    };
}
