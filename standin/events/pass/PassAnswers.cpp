/*
 * Keeps a player's season pass: experience from missions and weekly packs raises his level, and
 * levels hold free and paid rewards. PassOf is the way in for the requests, deeds and purchases
 * here, as it first moves the stored pass to today's season, week and day. Handlers then change
 * that pass and mostly answer with Told, which describes the whole of it under a given function
 * code. Deeds from elsewhere on the server arrive through Advance, and the two that the client
 * reports arrive there through Report. When a season ends, what was earned and not taken is
 * mailed.
 */
#include "families/PassAnswers.h"

#include "core/MissionType.h"
#include "features/events/UserTokenService.h"
#include "features/shops/stores/ShopPrices.h"
#include "protocol/FieldCodec.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/TokenTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/GiftTables.h"

namespace {

using Functions = UserTokenService::Functions;

constexpr int kPass = UserTokenService::ActionID;
// A season is four weeks. The cap limits what weekly missions bring in a week; weekly packs and
// bought levels do not count towards it.
constexpr int kSeasonDays = 28, kCycles = 4, kWeeklyCap = 600;
constexpr int kTokens = 623001, kCoupon = 2306005; // items
constexpr int kSuperiorLevels = 10161, kLevelPrice = 10162, kWeeklyPacks = 10163; // settings
// Type 0 means that no pass was paid for.
constexpr int kAdvanced = 1, kSuperior = 2;
constexpr Deed kRopeCut { "rope cut" }, kNewLastBlow { "new last blow" }; // the client reports these

struct Goal {
    Deed deed;
    int target = 0;
};
/// A weekly mission's id is its week * 10 + its place here, from 1. It can be done again and again.
constexpr Goal kWeeklyGoals[] = { { Deeds::kDuelWon, 3 }, { Deeds::kStageWon, 5 }, { kRopeCut, 10 },
    { Deeds::kEquipmentStrengthened, 10 }, { Deeds::kChatted, 3 }, { Deeds::kBought, 3 } };
/// By the id of the season's mission, from 1; the table has the targets.
constexpr Deed kSeasonGoals[] = { Deeds::kDuelWon, Deeds::kStageWon, kNewLastBlow, Deeds::kDayPlayed };

struct Pass {
    static constexpr auto kSavedAs = "season pass";
    void Keep(Keeper& keep)
    {
        keep(season, week, day, type, exp, tokens, weeklyExp, packs, free, paid, weekly, ultimate, ultimateTaken,
            bought, animals);
    }

    // The day counts from the realm's opening and not from the season's start, while the week is
    // that within the season, from 1. Day 40 belongs to season 1, week 2. Season -1 marks a pass
    // that was never used.
    int season = -1, week = 0, day = 0; // to which the rest belongs
    int type = 0, exp = 0, tokens = 0, weeklyExp = 0;
    std::set<int> packs; // taken this week: 0 the free one, 1 the paid one
    std::set<int> free, paid; // levels whose rewards are taken
    std::map<int, int> weekly, ultimate; // progress by mission
    std::set<int> ultimateTaken;
    std::map<int, int> bought; // by offer
    std::set<int> animals; // that have dealt a last blow
};
/// That of the season before. An evening with a wrong date ends none for good.
struct PassBefore : Pass {
    static constexpr auto kSavedAs = "season pass before";
};

int Code(Functions function) { return static_cast<int>(function); }

// Counts the rows whose sum has been reached, so the level is never stored and follows from exp
// alone. Callers use it as a row's place too, which needs the rows in order of level with rising
// sums.
int LevelOf(const Pass& pass)
{
    return static_cast<int>(std::ranges::count_if(
        Rules::Rows<TableTokenLevelReward>(), [&](const auto& row) { return row.ExpSum <= pass.exp; }));
}

IntLists RewardsOf(const Pass& pass, const std::string& cell)
{
    // A cell that is a single number points to a reward that changes with the season, found by the
    // season's place among the four cycles. Otherwise the cell is itself the list, with its pairs
    // parted by semicolons.
    if (const std::optional<int> id = ParseNumber<int>(cell)) {
        return Need(Rules::First<TableTokenLevelRewardCycle>([&](const auto& row) {
            return row.correspondId == *id && row.cycle == pass.season % kCycles;
        })).Reward;
    }
    IntLists rewards;
    std::ranges::transform(Text::Split(cell, ";", true), std::back_inserter(rewards),
        [](const std::string& pair) { return FieldCodec::Numbers(pair); });
    return rewards;
}

/// A pack becomes the option that `choices` ("17,6_2…") names for its slot.
Ints Chosen(const Ints& reward, int slot, std::string_view choices)
{
    const auto pack = Rules::Find<TableSelectableGift>(reward.at(0));
    for (const Ints& option : pack ? pack->Items : IntLists()) {
        // The option's count is multiplied by the number of packs, and the client must name the
        // product: for slot 1, option 7 with 3 pieces and 2 packs, that is "17,6". A choice the
        // pack does not offer matches nothing, and the pack is given as it is.
        const int count = option.at(1) * reward.at(1);
        if (std::ranges::count(Text::Split(choices, "_"), Format("{0}{1},{2}", slot, option[0], count)) > 0) {
            return { option[0], count };
        }
    }
    return reward;
}

/// Adds what waits at a level to `gains`. `selection` is "level:choices;level:choices".
void TakeLevel(Pass& pass, const DataTokenLevelReward& row, std::string_view selection, IntLists& gains)
{
    // The colon belongs to the comparison, or level 3 would also match the entry of level 30. If a
    // level is named twice, the later entry counts.
    const std::string head = Format("{0}:", row.Level);
    std::string choices;
    for (const std::string& entry : Text::Split(selection, ";", true)) {
        choices = entry.starts_with(head) ? entry.substr(head.size()) : choices;
    }
    const IntLists free = RewardsOf(pass, row.CommonRewardId), paid = RewardsOf(pass, row.SeniorRewardId);
    if (pass.free.insert(row.Level).second && !free.empty()) {
        gains.push_back(Chosen(free[0], 1, choices));
    }
    // The type is tested first so that levels passed without a paid pass are not marked. Whoever
    // pays later can still take their paid rewards. The paid ones use slots 2 and 3 in `choices`,
    // as the free one has slot 1.
    if (pass.type != 0 && pass.paid.insert(row.Level).second) {
        for (int i = 0; i < std::min<int>(std::ssize(paid), 2); ++i) {
            gains.push_back(Chosen(paid[i], i + 2, choices));
        }
    }
}

/// Who has taken the free pack before he paid finds the rest of the paid one.
int ExpOfPack(const Pass& pass, int pack)
{
    // If the free pack were worth 100 and the paid one 300, he would find 200 after taking the
    // free one, and 300 in all either way.
    const bool rest = pack == 1 && pass.packs.contains(0);
    return Rules::Setting(kWeeklyPacks, pack) - (rest ? Rules::Setting(kWeeklyPacks, 0) : 0);
}

/// Packs of past weeks that a pass was paid for count by themselves.
void CountPacksUntil(Pass& pass, int week)
{
    // Going from week 1 to week 4 adds what is left of week 1's pack and two whole packs for weeks
    // 2 and 3. The new week's own pack stays to be taken. The week is not moved here, so the
    // caller must do that, or a second call would add the same again.
    if (pass.type != 0 && week > pass.week) {
        pass.exp += pass.packs.contains(1) ? 0 : ExpOfPack(pass, 1);
        pass.exp += (week - pass.week - 1) * Rules::Setting(kWeeklyPacks, 1);
    }
}

/// What he has earned and not taken when the season ends comes by mail.
void SendLeftovers(Player& player, Pass& ended)
{
    IntLists gains;
    const int exp = ended.exp;
    // The week after the last one, so that the packs up to the season's end are counted.
    CountPacksUntil(ended, kSeasonDays / 7 + 1);
    for (const auto& row : Rules::Rows<TableTokenLevelReward>()) {
        if (row.Level <= LevelOf(ended)) {
            // No choices can be asked for here, so packs that offer a selection are sent unopened.
            TakeLevel(ended, row, {}, gains);
        }
    }
    for (const auto& row : Rules::Rows<TableUserTokenUltimateMission>()) {
        if (ended.ultimate[row.ID] >= NumberOr(row.Value) && ended.ultimateTaken.insert(row.ID).second) {
            gains.insert(gains.end(), row.Reward.begin(), row.Reward.end());
        }
    }
    // The packs were added just to find the final level. Should this pass come back after a wrong
    // date, they would otherwise count twice; the levels sent stay marked as taken.
    ended.exp = exp;
    Mail::SendUntaken(player, "通行证奖励", Rewards::FromTable(gains));
}

/// His pass, brought up to today.
Pass& PassOf(Player& player)
{
    const int day = std::max(ServerTime::Today() - ServerTime::DayOf(player.realm.Opened()), 0);
    Pass& pass = player.State<Pass>();
    // Tokens are read before the exchange because they outlast the season, unlike the rest of the
    // pass.
    if (const int season = day / kSeasonDays, tokens = pass.tokens; pass.season != season) {
        if (pass.season >= 0) {
            SendLeftovers(player, pass);
        }
        // If the date jumps from season 2 to 3 and back, the first change puts season 2 aside and
        // the second brings it back with its progress. When what comes back is of another season,
        // a fresh pass takes its place, and its week 0 makes the step below set up the week.
        std::swap<Pass>(pass, player.State<PassBefore>());
        if (pass.season != season) {
            pass = { .season = season };
        }
        pass.tokens = tokens;
    }
    if (const int week = day % kSeasonDays / 7 + 1; pass.week != week) {
        // Must come before the week and the packs are reset, since it reads both.
        CountPacksUntil(pass, week);
        pass.week = week;
        pass.weeklyExp = 0;
        pass.packs.clear();
    }
    if (std::exchange(pass.day, day) != day) {
        // Offers with limit type 1 can be bought anew each day; the others keep their count until
        // the season changes.
        std::erase_if(pass.bought,
            [](const auto& offer) { return Rules::Find<TableUserTokenDailyObject>(offer.first)->LimitType == 1; });
    }
    return pass;
}

DateTime EndOf(const Pass& pass)
{
    // The start of the day after the season's last: on its day 27, counted from 0, that is
    // tomorrow. The stored day has to be today's, so call PassOf first.
    return ServerTime::StartOf(ServerTime::Today() + kSeasonDays - pass.day % kSeasonDays);
}

/// What he has gathered towards the next level stays. Tells how many levels there was no room for.
int RaiseLevel(Pass& pass, int levels)
{
    const auto rows = Rules::Rows<TableTokenLevelReward>();
    // Someone below level 1 is treated as being at 1. Adding the difference of the two sums keeps
    // the surplus: with sums 0, 100 and 250, exp 130 raised by one level becomes 280, still 30
    // over. From level 48 of 50, five levels reach 50 and 3 are returned.
    const int level = std::max(LevelOf(pass), 1), reached = std::min<int>(level + levels, std::ssize(rows));
    pass.exp += rows[reached - 1].ExpSum - rows[level - 1].ExpSum;
    return level + levels - reached;
}

const Goal& GoalOf(const DataUserTokenWeeklyMission& mission)
{
    // Mission 23 is the third of week 2 and gets the third goal.
    return kWeeklyGoals[(mission.ID % 10 - 1) % std::size(kWeeklyGoals)];
}

ActionParam::List Ids(const std::set<int>& ids)
{
    ActionParam::List list;
    std::ranges::transform(ids, std::back_inserter(list), [](int id) { return ActionParam { { "id", id } }; });
    return list;
}

ActionParam::List Weeks(Pass& pass)
{
    ActionParam::List weeks;
    for (int week = 1; week <= pass.week; ++week) {
        ActionParam::List missions;
        for (const auto& row : Rules::Rows<TableUserTokenWeeklyMission>()) {
            if (row.Week == week) {
                // Progress is stored as one running total. With a target of 3, a total of 7 shows
                // as 1 of 3 with 2 completions.
                const int target = GoalOf(row).target, done = pass.weekly[row.ID];
                missions.push_back({ { "MissionID", row.ID }, { "CurrentCount", done % target },
                    { "TotalCount", target }, { "CompletedCount", done / target } });
            }
        }
        weeks.push_back({ { "Week", week }, { "Missions", missions } });
    }
    return weeks;
}

ActionParam::List SeasonMissions(Pass& pass)
{
    ActionParam::List missions;
    for (const auto& row : Rules::Rows<TableUserTokenUltimateMission>()) {
        // The stored count may run past the target, so what is shown is cut to it.
        const int target = NumberOr(row.Value), done = std::min(pass.ultimate[row.ID], target);
        missions.push_back({ { "MissionID", row.ID }, { "CurrentCount", done }, { "TotalCount", target },
            { "IsCompleted", done >= target }, { "HasTaken", pass.ultimateTaken.contains(row.ID) } });
    }
    return missions;
}

/// All that any answer tells; each takes its own fields.
ActionParam Told(Player& player, Functions function)
{
    // Brings the pass up to date before a field is read, since the end time, the week's missions
    // and the packs depend on the day.
    Pass& pass = PassOf(player);
    const int level = LevelOf(pass);
    ActionParam told { { "function", Code(function) }, { "UserId", player.id }, { "Level", level },
        { "Count", pass.tokens }, { "TokenExp", pass.exp }, { "WeeklyExp", pass.weeklyExp }, { "Type", pass.type },
        { "EndTime", EndOf(pass) }, { "cycle", pass.season % kCycles },
        { "NormalWeeklyExpFinished", pass.packs.contains(0) }, { "UpgradeWeeklyExpFinished", pass.packs.contains(1) },
        { "WeeklyMaxMissionExp", kWeeklyCap }, { "GainedTokenNormalReward", Ids(pass.free) },
        { "GainedTokenUpgradeReward", Ids(pass.paid) }, { "WeeklyMissions", Weeks(pass) },
        { "UltimateMissions", SeasonMissions(pass) }, { "animals", Ids(pass.animals) },
        { "hasRewards", std::ssize(pass.free) < level || (pass.type != 0 && std::ssize(pass.paid) < level) } };
    for (const auto& offer : Rules::Rows<TableUserTokenDailyObject>()) {
        told.Set(Format("Type_{0}", offer.ID), offer.ID);
        told.Set(Format("UsedCount_{0}", offer.ID), pass.bought[offer.ID]);
    }
    return told;
}

void Advance(Player& player, Deed deed, int times)
{
    // Invented players gain nothing from their deeds here.
    if (player.IsInvented()) {
        return;
    }
    Pass& pass = PassOf(player);
    for (const auto& row : Rules::Rows<TableUserTokenWeeklyMission>()) {
        if (const Goal& goal = GoalOf(row); row.Week == pass.week && goal.deed.name == deed.name) {
            // `before` has to be read first, as the next expression changes the total. With a
            // target of 3 and 2 done, 5 more make 7, so completions go from 0 to 2 and the reward
            // counts twice.
            const int before = pass.weekly[row.ID] / goal.target, after = (pass.weekly[row.ID] += times) / goal.target;
            // At the cap this gives 0, yet the total keeps rising, so completions are still shown.
            const int exp = std::min((after - before) * row.ExpReward, kWeeklyCap - pass.weeklyExp);
            pass.exp += exp;
            pass.weeklyExp += exp;
        }
    }
    for (int id = 1; id <= std::ssize(kSeasonGoals); ++id) {
        pass.ultimate[id] += kSeasonGoals[id - 1].name == deed.name ? times : 0;
    }
    player.Push(kPass, Told(player, Functions::RefreshMissions));
    player.Push(kPass, Told(player, Functions::SetUserTokenType)); // a reward may wait now
}

/// Every second day of the season so far he has done each mission of its week.
void GivePast(Player& player)
{
    constexpr int kDuelsADay = 2, kStagesADay = 3;
    Pass& pass = PassOf(player);
    const int days = pass.day % kSeasonDays;
    std::map<int, int> earned; // by week
    for (const auto& row : Rules::Rows<TableUserTokenWeeklyMission>()) {
        // With 10 days behind him, week 1 gives 7 / 2 = 3 rounds, week 2 gives 3 / 2 = 1 and later
        // weeks none.
        const int times = std::clamp(days - (row.Week - 1) * 7, 0, 7) / 2;
        pass.weekly[row.ID] = times * GoalOf(row).target;
        earned[row.Week] += times * row.ExpReward;
    }
    for (const auto& [week, exp] : earned) {
        // The cap applies week by week, so the sums must be gathered by week before they are
        // added.
        pass.exp += std::min(exp, kWeeklyCap);
    }
    pass.weeklyExp = std::min(earned[pass.week], kWeeklyCap);
    pass.tokens = 1000;
    // A player younger than the season is not credited with days before his first. Mission 3 is
    // left out below and starts from nothing.
    const int played = std::min(days, player.DayOfLife() - 1);
    pass.ultimate = { { 1, played * kDuelsADay }, { 2, played * kStagesADay }, { 4, played } };
}

ActionParam Report(Call& call)
{
    constexpr int kMostInABattle = 100;
    // The number comes from the client, so a negative one becomes 0 and a large one is cut.
    const int times = std::clamp(call.Value(3), 0, kMostInABattle);
    const auto kind = static_cast<MissionType>(NumberOr(call.TextValue(2)));
    // Other kinds are not counted from a report, but they still get the current state as an
    // answer. The server counts those goals itself through deeds.
    if (kind == MissionType::完成绳子破坏 || kind == MissionType::使用不同的动物完成最后一击) {
        Advance(call.Who(), kind == MissionType::完成绳子破坏 ? kRopeCut : kNewLastBlow, times);
    }
    return Told(call.Who(), Functions::RefreshCount);
}

ActionParam TakeLevels(Call& call, int first, int last, std::string_view selection)
{
    Pass& pass = PassOf(call.Who());
    IntLists gains;
    for (const auto& row : Rules::Rows<TableTokenLevelReward>()) {
        // Limits the request to levels he has reached, so taking everything can simply pass the
        // largest number as `last`.
        if (row.Level >= first && row.Level <= std::min(last, LevelOf(pass))) {
            TakeLevel(pass, row, selection, gains);
        }
    }
    // Asking again for a level already taken gathers nothing and is refused.
    Require(!gains.empty());
    Rewards::Present(call, Rewards::FromTable(gains));
    return Told(call.Who(), Functions::TakeReward);
}

ActionParam BuyLevels(Call& call)
{
    Pass& pass = PassOf(call.Who());
    const int levels = call.Value(2);
    // More levels than the table has above his own are refused before he is charged.
    Require(levels > 0 && levels <= std::ssize(Rules::Rows<TableTokenLevelReward>()) - LevelOf(pass));
    Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, levels * Rules::Setting(kLevelPrice) } });
    RaiseLevel(pass, levels);
    return Told(call.Who(), Functions::RefreshLevel);
}

ActionParam TakeWeeklyPack(Call& call)
{
    Pass& pass = PassOf(call.Who());
    // A value other than 0 from the client stands for the free pack. The next line demands the
    // pack that suits his pass: the paid one if he has paid, the free one if not.
    const int pack = call.Value(2) != 0 ? 0 : 1;
    Require((pack == 1) == (pass.type != 0) && !pass.packs.contains(pack));
    pass.exp += ExpOfPack(pass, pack);
    pass.packs.insert(pack);
    return Told(call.Who(), Functions::GetWeeklyExp);
}

ActionParam TakeSeasonMission(Call& call)
{
    Pass& pass = PassOf(call.Who());
    const auto& row = Need(Rules::Find<TableUserTokenUltimateMission>(call.Value(2)));
    // The mission is marked in the condition itself, and just when its target is reached, so a
    // repeated request fails before anything is presented.
    Require(pass.ultimate[row.ID] >= NumberOr(row.Value) && pass.ultimateTaken.insert(row.ID).second);
    Rewards::Present(call, Rewards::FromTable(row.Reward));
    return Told(call.Who(), Functions::RefreshMissions);
}

ActionParam BuyOffer(Call& call)
{
    // By offer, from 1: two chests, then items.
    constexpr int kChests = 2,
                  kGoods[] = { ShopPrices::kEpicChest, ShopPrices::kLegendChest, Animals::PieceItem(Species::Panda),
                      Animals::PieceItem(Species::Dragon), 81113, Rewards::kStamina, 81114, kTokens };
    Pass& pass = PassOf(call.Who());
    const auto& offer = Need(Rules::Find<TableUserTokenDailyObject>(call.Value(2)));
    const int id = static_cast<int>(offer.ID);
    // The first test keeps the index into kGoods within its bounds, should the table have more
    // offers than are known here.
    Require(id <= std::ssize(kGoods) && LevelOf(pass) >= offer.LimitLevel && pass.bought[id] < offer.LimitCount);
    const int goods = kGoods[id - 1];
    // Offers cost tokens, except the one that sells tokens, which costs paid diamonds.
    Rewards::Take(call.Who(), { { goods == kTokens ? Rewards::kPaidDiamonds : kTokens, offer.Value } });
    ++pass.bought[id];
    if (id <= kChests) {
        UnitChests::Open(call, goods, offer.Num);
    } else {
        Rewards::Present(call, { { goods, offer.Num } });
    }
    // Reported as a purchase, which also moves the weekly mission for buying.
    call.Who().Did(Deeds::kBought, 1, goods);
    return { { "function", Code(Functions::BuyDailyObjectCallback) }, { "Type", id }, { "success", true } };
}

ActionParam TellType(Call& call)
{
    const Maybe<Player> other = call.realm.Find(call.Value(2));
    // PassOf brings the other player's pass up to date as well, so asking about him can turn his
    // season and mail his leftovers. An unknown id answers type 0.
    return { { "UserId", call.Value(2) }, { "Type", other ? PassOf(*other).type : 0 } };
}

ProductKind PaidPasses()
{
    constexpr int kFirst = 80001, kToDiscounted = 4;
    const auto offers = [](Player& player, const Order& order) {
        // Places 0 and 1 are the two passes at full price, 4 and 5 the same two for holders of a
        // coupon. Places 2 and 3 are not on sale.
        const int place = order.id - kFirst;
        const bool discounted = place == kToDiscounted || place == kToDiscounted + 1;
        // A pass is sold just to those without one, so an advanced pass cannot be turned into a
        // superior one here.
        return PassOf(player).type == 0
            && (place == 0 || place == 1 || (discounted && Rewards::Count(player, kCoupon) > 0));
    };
    const auto deliver = [](Player& player, const Order& order) {
        Pass& pass = PassOf(player);
        const int place = order.id - kFirst;
        if (place >= kToDiscounted) {
            Rewards::Take(player, { { kCoupon, 1 } });
        }
        // The remainder undoes the discount: 80001 and 80005 both give the advanced pass, 80002
        // and 80006 the superior one.
        pass.type = place % kToDiscounted == 0 ? kAdvanced : kSuperior;
        // For the advanced pass this raises by 0 and leaves nothing beyond. Both pushes below come
        // after it, so the client hears of the new type and level together.
        const int beyond = RaiseLevel(pass, pass.type == kSuperior ? Rules::Setting(kSuperiorLevels) : 0);
        player.Push(kPass, Told(player, Functions::RefreshLevel));
        player.Push(kPass, Told(player, Functions::RefreshTokenType));
        // Late in a season some levels no longer fit, and are worth their price.
        return beyond > 0 ? Rewards::Items { { Rewards::kPaidDiamonds, beyond * Rules::Setting(kLevelPrice) } }
                          : Rewards::Items();
    };
    return { offers, deliver };
}

// Tokens are held in the pass and not among the items. These two functions let the item's id be
// changed and counted like other goods, and the amount is added with its sign.
GoodsKind Tokens()
{
    const auto change = [](Player& player, const DataItem&, int amount) {
        PassOf(player).tokens += amount;
        player.Push(kPass, Told(player, Functions::RefreshCount));
    };
    return { change, [](Player& player, const DataItem&) { return PassOf(player).tokens; } };
}

}

void AddPassAnswers(Answers& answers)
{
    // All requests of the pass share one action and are told apart by their function code.
    const auto add
        = [&](Functions function, Answers::Answer answer) { answers.Add(kPass, Code(function), std::move(answer)); };
    add(Functions::GetAllInfo, [](Call& call) {
        call.PushAfter(kPass, Told(call.Who(), Functions::SetUserTokenType)); // he asks as a new day begins
        return Told(call.Who(), Functions::RefreshAll);
    });
    add(Functions::GetUserTokenBaseInfo, [](Call& call) { return Told(call.Who(), Functions::SetUserTokenType); });
    add(Functions::FindAllUsedAnimals, [](Call& call) { return Told(call.Who(), Functions::AllUsedAnimalsResult); });
    add(Functions::AddAnimal, [](Call& call) {
        Require(Rules::Find<TableAnimals>(call.Value(3)));
        // A set, so an animal that is reported again changes nothing. This does not advance the
        // season's mission; the client reports that through DoMission.
        PassOf(call.Who()).animals.insert(call.Value(3));
        return Told(call.Who(), Functions::AllUsedAnimalsResult);
    });
    add(Functions::DoMission, Report);
    add(Functions::TakeReward,
        [](Call& call) { return TakeLevels(call, call.Value(2), call.Value(2), call.TextValue(3)); });
    add(Functions::TakeAllRewards, [](Call& call) { return TakeLevels(call, 1, INT32_MAX, call.TextValue(2)); });
    add(Functions::BuyTokenLevel, BuyLevels);
    add(Functions::GetWeeklyExp, TakeWeeklyPack);
    add(Functions::TakeUltimateReward, TakeSeasonMission);
    add(Functions::BuyDailyObject, BuyOffer);
    add(Functions::GetTokenType, TellType);
    answers.products.push_back(PaidPasses());
    answers.goodsOfItem[kTokens] = Tokens();
    // The rope cut and the new last blow are missing here because Report passes them on; any other
    // deed used in the goals has to be listed, or its missions would stand still.
    for (const Deed deed : { Deeds::kDuelWon, Deeds::kStageWon, Deeds::kEquipmentStrengthened, Deeds::kChatted,
             Deeds::kBought, Deeds::kDayPlayed }) {
        answers.OnDeed(deed) += [deed](Player& player, int times, int) { Advance(player, deed, times); };
    }
    answers.onVeteran += GivePast;
    answers.onAnswered[9998] += [](Call& call) { // at a login and on a new day his client asks
        call.Push(kPass, Told(call.Who(), Functions::RefreshAll));
        call.Push(kPass, Told(call.Who(), Functions::SetUserTokenType));
    };
}
