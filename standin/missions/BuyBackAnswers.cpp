/*
 * Sells back what a player missed on past days, for gold or diamonds, and returns part of
 * yesterday's experience to VIPs. Deeds and one answer fill a PastDay log for the current day.
 * Later, Missed compares such a log with what the tables offered on that day. AddBoughtBack turns
 * this into goods and a price, taking earlier purchases into account, and BuyBack charges, records
 * the day and gives the goods. BuyBackState sends the client the logs and purchase times, from
 * which it makes its own list.
 */
#include "families/BuyBackAnswers.h"
#include "features/missions/buyback/ResourceBackBase.h"
#include "features/modes/RescuePath.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "protocol/missions/BuyBackFields.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/missions/MissionSteps.h"
#include "standin/modes/solo/RescueDeeds.h"
#include "tables/ClientConfigTables.h"
#include "tables/missions/MissionTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/shops/VipTables.h"

#include <cmath>

namespace {

// BuyBackState writes its records in this order, and a purchase of everything goes through the
// same list.
constexpr ActivityType kSoldBack[] = { ActivityType::ActivityTask, ActivityType::ReliefOperation, ActivityType::RankExp,
    ActivityType::Vit, ActivityType::Physical };
constexpr int kStaminaOfADay = 120;
// Lets missions and liveness chests share one set of ids: chest 3 is recorded as 100003.
constexpr int kFirstChestRecord = 100000;

struct PastDay {
    void Keep(Keeper& keep) { keep(level, experience, stamina, done, staminaSpent, rescueSteps); }
    /// What the client's log says of an activity that counts amounts.
    int Amount(ActivityType type) const
    {
        if (type == ActivityType::ReliefOperation) {
            return rescueSteps;
        }
        return type == ActivityType::RankExp ? experience : type == ActivityType::Vit ? staminaSpent : stamina;
    }
    bool HasRescued() const { return rescueSteps >= RescuePath::kLastColumn - 1; }

    int level = 0, experience = 0, stamina = 0, staminaSpent = 0, rescueSteps = 0;
    std::set<int> done; // missions and chests
};

struct PastDays {
    static constexpr auto kSavedAs = "past days";
    void Keep(Keeper& keep) { keep(days, keep.Days(goldDays), keep.Days(diamondDays), returned); }
    std::map<int, PastDay> days;
    std::map<int, std::set<int>> goldDays, diamondDays; // by activity: when he bought
    // The bit's number is the offer's number, so after offers 1 and 3 this is 2 + 8 = 10.
    int returned = 0; // today, as a VIP: a bit for each offer
};

int FirstPastDay(const Player& player)
{
    // On his first day this is today, which leaves loops up to yesterday empty. On his third it is
    // two days ago, if the window reaches that far.
    return ServerTime::Today() - std::min(player.DayOfLife() - 1, ResourceBackBase::kWindow);
}

PastDay& DayOf(Player& player, int day = ServerTime::Today())
{
    // Creates the log of a day that has none, so reading a past day works too. References to other
    // days stay valid, as a std::map doesn't move its entries.
    PastDay& log = player.State<PastDays>().days[day];
    // The level is fixed when the log is first used. Levels gained later don't change what that
    // day offered.
    log.level = log.level > 0 ? log.level : player.Level();
    return log;
}

Rewards::Items MissedMissions(const PastDay& day, const DataExp& level)
{
    IntLists awards;
    const auto add = [&](uint32_t id, int first, const IntLists& award, const Ints& experience) {
        if (!day.done.contains(first + static_cast<int>(id))) {
            awards.insert(awards.end(), award.begin(), award.end());
            // The experience list is indexed by id from 1. An id beyond its end brings 0.
            awards.push_back({ Rewards::kExperience, id <= experience.size() ? experience[id - 1] : 0 });
        }
    };
    for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
        // Missions count only if the level of that day had unlocked them.
        if (day.level >= row.unlockLevel) {
            add(row.id, 0, row.award, level.mission_award_exp);
        }
    }
    for (const DataLiveness& row : Rules::Rows<TableLiveness>()) {
        add(row.id, kFirstChestRecord, row.awardList, level.mission_active_exp);
    }
    return Rewards::FromTable(awards);
}

/// The guards and finds beyond where he got to, and what the map's end brings.
Rewards::Items MissedRescue(const PastDay& day)
{
    using namespace RescuePath;
    constexpr int kFinalReward = 20033, kFinalParcels = 20034, kParcel = 2291532; // the first two are settings
    constexpr std::pair<Kind, int> kLastSteps[]
        = { { kFight, 1 }, { kFight, 3 }, { kFight, 5 }, { kBasket, 1 }, { kChest, 3 }, { kAnimal, 5 }, { kBoss, 7 } };
    IntLists awards;
    for (const auto& [kind, step] : kLastSteps) {
        for (const Floats& item : Need(Rules::Find<TableRescueMode>(kind)).award) {
            // A step that he has passed brings 0. With 3 steps walked, the fight at step 1 is
            // behind him, while those at steps 3 and 5 are still missed.
            awards.push_back({ ToInt(item.at(0)), day.rescueSteps <= step ? ToInt(item.at(1)) : 0 });
        }
    }
    if (!day.HasRescued()) {
        awards.push_back({ Rules::Setting(kFinalReward), Rules::Setting(kFinalReward, 1) });
        awards.push_back({ kParcel, Rules::Setting(kFinalParcels, 1) });
    }
    return Rewards::FromTable(awards);
}

Rewards::Items Missed(Player& player, int date, ActivityType type)
{
    const PastDay& day = DayOf(player, date);
    const DataExp& level = Need(Rules::Find<TableExp>(day.level));
    if (type == ActivityType::ActivityTask) {
        return MissedMissions(day, level);
    }
    if (type == ActivityType::ReliefOperation) {
        return HasOpened(player, UnLockType::RescueMode) ? MissedRescue(day) : Rewards::Items();
    }
    if (type == ActivityType::Vit) {
        constexpr int kExperienceOfStamina = 30073; // a setting
        constexpr int kMostSpent = 444;
        const float rate = NumberOr<float>(Need(Rules::Find<TableClientConfig>(kExperienceOfStamina)).value);
        // The less stamina he spent, the more experience he missed: with 44 spent and a rate of 2,
        // (444 - 44) * 2 = 800.
        const auto rested = static_cast<float>(kMostSpent - day.staminaSpent);
        return Rewards::FromTable({ { Rewards::kExperience, ToInt(std::floor(rate * rested)) } });
    }
    return type == ActivityType::RankExp
        ? Rewards::FromTable({ { Rewards::kExperience, level.max_exp_per_day - day.experience } })
        : Rewards::FromTable({ { Rewards::kStamina, kStaminaOfADay - day.stamina } });
}

// --- telling him

/// The client reads a time by the clock of its own zone. This one lies in that day in all of them.
DateTime MiddleOf(int day) { return ServerTime::StartOf(day).AddHours(12); }

ActionParam DatedValue(int value, int day) { return { { "Value", value }, { "RecordTime", MiddleOf(day) } }; }

/// The window's start, then the purchases inside it.
ActionParam::List PurchaseTimes(const Player& player, const std::set<int>& days)
{
    // The list always begins with the window's start, so callers may read its last entry even when
    // he has bought nothing. A purchase on the first day of the window isn't listed.
    ActionParam::List times { { { "time", MiddleOf(FirstPastDay(player)) } } };
    for (auto day = days.upper_bound(FirstPastDay(player)); day != days.end(); ++day) {
        times.push_back({ { "time", MiddleOf(*day) } });
    }
    return times;
}

ActionParam::List PastLog(Player& player, ActivityType type)
{
    ActionParam::List log;
    for (int day = FirstPastDay(player); day < ServerTime::Today(); ++day) {
        const PastDay& past = DayOf(player, day);
        // The single amount is wrapped in a set so that one loop serves both cases. An amount
        // gives one record a day, even if it is 0, while missions give one for each id done.
        const std::set<int> amount { past.Amount(type) };
        for (const int value : type == ActivityType::ActivityTask ? past.done : amount) {
            log.push_back(DatedValue(value, day));
        }
    }
    return log;
}

/// On which days he came to the rescue map's end.
ActionParam::List RescueLog(Player& player)
{
    ActionParam::List log;
    for (int day = FirstPastDay(player); day < ServerTime::Today(); ++day) {
        log.push_back(DatedValue(DayOf(player, day).HasRescued(), day));
    }
    return log;
}

ActionParam BuyBackState(Player& player)
{
    PastDays& state = player.State<PastDays>();
    ActionParam::List activities, levels, stamina;
    Bytes earlier, logs;
    for (const ActivityType type : kSoldBack) {
        const std::set<int>&gold = state.goldDays[int(type)], &diamonds = state.diamondDays[int(type)];
        ActionParam::List times = PurchaseTimes(player, diamonds);
        activities.push_back({ { "TypeID", int(type) }, { "DiamondBuyCount", diamonds.contains(ServerTime::Today()) },
            { "DiamondLastBuyTime", times.back().Get<DateTime>("time") },
            { "GoldBuyCount", gold.contains(ServerTime::Today()) },
            { "GoldLastBuyTime", PurchaseTimes(player, gold) } });
        // The latest time is already in the record above, so only the earlier ones go into the
        // second part. With diamond purchases on days 8 and 9, the record has 9 and the part has
        // the window's start and 8.
        times.pop_back();
        FieldCodec::AppendReply(earlier, BuyBackFields::Earlier, { { "times", times } });
        FieldCodec::AppendReply(logs, BuyBackFields::Logs,
            { { "YesterDayLogInfoList", PastLog(player, type) },
                { "ToDayLogInfoList",
                    type == ActivityType::ReliefOperation ? RescueLog(player) : ActionParam::List() } });
    }
    for (int day = FirstPastDay(player); day < ServerTime::Today(); ++day) {
        levels.push_back(DatedValue(DayOf(player, day).level, day));
        stamina.push_back(DatedValue(kStaminaOfADay, day));
    }
    // The bytes hold the earlier purchases of all activities first and then all their logs, so the
    // two are gathered apart in the loop and joined here.
    Bytes rest = earlier;
    rest.insert(rest.end(), logs.begin(), logs.end());
    return { { "list", activities }, { "yesterdayLevels", levels }, { "todayLevels", levels }, { "stamina", stamina },
        { ReplyWriter::kRest, rest } };
}

void PushBuyBack(Player& player) { player.Push(2703, BuyBackState(player)); }

// --- selling

/// Adds what a purchase brings of one activity, and returns its price. Gold brings the difference between what the
/// client lists before and after it, diamonds all that is listed.
int AddBoughtBack(Player& player, ActivityType type, bool withGold, Rewards::Items& goods)
{
    PastDays& state = player.State<PastDays>();
    const DataResourceBack& row = Need(Rules::Find<TableResourceBack>(int(type)));
    const std::set<int>&gold = state.goldDays[int(type)], &diamonds = state.diamondDays[int(type)];
    // Gold buys an activity once a day. Today's purchase makes a second one bring nothing and cost
    // nothing.
    if (withGold && gold.contains(ServerTime::Today())) {
        return 0;
    }
    int daysToPay = 0;
    for (int day = FirstPastDay(player); day < ServerTime::Today(); ++day) {
        const Rewards::Items missed = Missed(player, day, type);
        // Counts the gold purchases made after the missed day, each of which has already brought a
        // share of it.
        const auto goldBuys = std::distance(gold.upper_bound(day), gold.end());
        // Diamonds bring all that is left of a day, so a diamond purchase after it settles that
        // day.
        if (missed.Size() == 0 || diamonds.upper_bound(day) != diamonds.end()) {
            continue;
        }
        // With a GoldRate of 0.5 and 100 missed, the first gold purchase goes from 100 to 50 and
        // brings 50, one on a later day brings 25, and diamonds then bring the last 25.
        const double before = std::pow(1 - row.GoldRate, goldBuys), after = withGold ? before * (1 - row.GoldRate) : 0;
        for (const auto& [item, count] : missed) {
            // Both ends are rounded before subtracting, so several purchases together add up to
            // the missed count and rounding can't add to it.
            if (const int brought = ToInt(std::nearbyint(before * count) - std::nearbyint(after * count));
                brought > 0) {
                goods[item] += brought;
            }
        }
        // Diamonds are charged for each day that is still open. Gold is charged only for days that
        // no gold purchase has followed yet, while the share from the other days still comes
        // along.
        daysToPay += !withGold || goldBuys == 0;
    }
    constexpr int kGoldRate = 20030; // a setting
    return daysToPay * (withGold ? row.Gold * Rules::Setting(kGoldRate) : row.Diamond);
}

ActionParam BuyBack(Call& call)
{
    Player& player = call.Who();
    const bool withGold = CostResourceType(call.Int("costType")) == CostResourceType::Gold;
    std::vector<ActivityType> bought;
    Rewards::Items goods;
    int price = 0;
    for (const ActivityType type : kSoldBack) {
        if (call.Int("isAll") == 1 || ActivityType(call.Int("ActivityType")) == type) {
            price += AddBoughtBack(player, type, withGold, goods);
            bought.push_back(type);
        }
    }
    // With nothing to bring back the request is refused before anything is charged or recorded.
    Require(goods.Size() > 0);
    Rewards::Take(player, { { withGold ? Rewards::kGold : Rewards::kPaidDiamonds, price } });
    PastDays& state = player.State<PastDays>();
    for (const ActivityType type : bought) {
        (withGold ? state.goldDays : state.diamondDays)[int(type)].insert(ServerTime::Today());
    }
    Rewards::Present(call, goods);
    PushBuyBack(player);
    return {};
}

/// What a VIP gets back of yesterday: offers 1 and 2 are experience, 3 and 4 gold; the even ones cost diamonds.
ActionParam ReturnToVip(Call& call)
{
    constexpr int kGranted = 2, kGoldOfExperience = 2, kGoldOfADiamond = 200;
    Player& player = call.Who();
    int& returned = player.State<PastDays>().returned;
    // On his first day there is no yesterday to look at.
    const int exp = player.DayOfLife() > 1
        ? Missed(player, ServerTime::Today() - 1, ActivityType::RankExp).Get(Rewards::kExperience)
        : 0;
    const int gold = exp * kGoldOfExperience;
    if (const int offer = call.Int("act_type"); offer != 0) {
        // Each offer can be taken once until the new day clears its bit. Half the experience is
        // given, so 1 would be rounded down to nothing.
        Require(offer >= 1 && offer <= 4 && (returned >> offer & 1) == 0 && exp > 1);
        const auto isHis = [&](const DataVIP& vip) { return vip.level == player.Int("VIPLevelNew"); };
        Require(ToInt(Need(Rules::First<TableVIP>(isHis)).value5) == kGranted);
        const bool isExp = offer <= 2;
        // With 1000 experience missed at level 19, offer 2 costs 1000 / 20 = 50 diamonds and gives
        // 500 experience. Offer 4 is based on 2000 gold, costs 2000 / 200 = 10 and gives 1000.
        // Offers 1 and 3 give the same for nothing.
        const int price = offer % 2 ? 0 : isExp ? exp / (player.Level() + 1) : gold / kGoldOfADiamond;
        Rewards::Take(player, Rewards::FromTable({ { Rewards::kPaidDiamonds, price } }));
        returned |= 1 << offer;
        Rewards::Present(call, { { isExp ? Rewards::kExperience : Rewards::kGold, (isExp ? exp : gold) / 2 } });
    }
    return { { "exp_can_gain", exp }, { "banana_can_gain", gold }, { "state_byte", returned } };
}

}

void AddBuyBackAnswers(Answers& answers)
{
    answers.Add(2703, [](Call& call) { return BuyBackState(call.Who()); });
    answers.Add(2704, BuyBack);
    answers.Add(2204, ReturnToVip);
    answers.onTell += PushBuyBack;
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            PastDays& state = player.State<PastDays>();
            state.returned = 0;
            // More than are sold: on an evening with a wrong date the last days are still to come.
            while (std::ssize(state.days) > 5 * ResourceBackBase::kWindow) {
                // The map is sorted by day, so its first entry is the oldest.
                state.days.erase(state.days.begin());
            }
        }
    };
    answers.OnDeed(Deeds::kMissionDone) += [](Player& player, int, int id) { DayOf(player).done.insert(id); };
    answers.OnDeed(Deeds::kLivenessChestTaken) +=
        [](Player& player, int, int id) { DayOf(player).done.insert(kFirstChestRecord + id); };
    // The steps replace the earlier number and aren't added to it.
    answers.OnDeed(Deeds::kRescueWalked) += [](Player& player, int, int steps) { DayOf(player).rescueSteps = steps; };
    answers.OnDeed(Deeds::kSpent) += [](Player& player, int amount, int item) {
        if (item == Rewards::kStamina) {
            DayOf(player).staminaSpent += amount;
        }
    };
    answers.OnDeed(Deeds::kGained) += [](Player& player, int amount, int item) {
        if (item == Rewards::kStamina) {
            int& gained = DayOf(player).stamina;
            // Adds no more than fits, so the sum stops at INT32_MAX instead of overflowing.
            gained += std::min(amount, INT32_MAX - gained);
        }
    };
    // The day's experience isn't summed up here but copied from the player's own running total
    // after each answer to 1005.
    answers.onAnswered[1005] +=
        [](Call& call) { DayOf(call.Who()).experience = call.Who().Int("exp_gain_today_from_fight"); };
}
