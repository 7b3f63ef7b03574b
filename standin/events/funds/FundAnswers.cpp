/*
 * Runs five funds whose goals give a free award and a further one to those who bought the fund.
 * GoalOf turns the rows of five tables into one form, so that claiming, selling and telling need
 * only the FundTerms of a fund. What a player bought and took is in a FundBook for each event,
 * reached through BookOf, which empties it when another run begins. Buying marks a period as
 * bought and gives nothing itself; ClaimFund then pays whatever is still due.
 */
#include "families/FundAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/events/Activities.h"
#include "standin/events/funds/BenefitBuyers.h"
#include "standin/events/funds/FundBook.h"
#include "standin/modes/solo/TowerClimb.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/FundTables.h"

namespace {

// Bits, so that the free and the paid part can be taken at different times: 1 | 2 = 3.
enum FundTaken { kFreeTaken = 1, kSuperTaken = 2, kBothTaken = 3 };

/// It begins anew with each run of its event.
FundBook& BookOf(Player& player, int event)
{
    FundBook& book = player.State<FundBooks>().byEvent[event];
    // Without a running event the book stays as it is, so AddContractDays can still read it after
    // the end.
    if (const auto run = Activities::Running(player, event); run && book.activity != static_cast<int>(run->row.Id)) {
        book = {};
        book.activity = static_cast<int>(run->row.Id);
    }
    return book;
}

/// The days that a contract was paid for and that he missed.
void AddContractDays(Player& player, Rewards::Items& untaken)
{
    const FundBook& ended = BookOf(player, EEventType::BeastFund);
    for (const DataBeastFund& row : Rules::Rows<TableBeastFund>()) {
        const auto taken = ended.taken.find(static_cast<int>(row.ID));
        // Looks only at types he bought and at the paid part. A goal whose free award alone was
        // taken still counts, and so does one for which he had too few days.
        if (ended.bought.contains(row.type) && (taken == ended.taken.end() || (taken->second & kSuperTaken) == 0)) {
            Rewards::Add(untaken, Rewards::FromTable(row.SuperAwards));
        }
    }
}

template <class Map> std::string FundText(const Map& pairs)
{
    std::string text;
    for (const auto& [key, value] : pairs) {
        // The separator goes before each pair but the first: 1 with 3 and 2 with 1 become
        // "1,3;2,1".
        text += Format("{0}{1},{2}", text.empty() ? "" : ";", key, value);
    }
    return text;
}

// --- the five tables in one form

struct FundGoal {
    uint32_t id;
    int period, product;
    // Both awards refer to the table's row, while `reached` is fixed when the goal is made and
    // must be worked out again after a change.
    const Ints& award;
    const IntLists& superAwards;
    bool reached;
};

FundGoal GoalOf(Player& player, const DataGrowFund& row)
{
    const auto stage = player.Record("stages", "stage_id", row.need_stage);
    // One '1' anywhere in the stars is enough. A stage without a record isn't passed.
    const bool passed = stage && stage->Get<std::string>("stars").find('1') != std::string::npos;
    return { row.id, row.group, row.rechargeId, row.awardCommon, row.awardSuper, passed };
}

FundGoal GoalOf(Player& player, const DataTowerFund& row)
{
    return { row.ID, row.group, row.rechargeId, row.Awards, row.SuperAwards, BestTowerFloor(player) >= row.NeedStage };
}

FundGoal GoalOf(Player& player, const DataLevelFund& row)
{
    return { row.ID, row.type, row.rechargeId, row.Awards, row.SuperAwards, player.Level() >= row.needLevel };
}

/// Each day of its run brings a goal.
bool HasCome(Player& player, const DataRankFund& row)
{
    const auto run = Activities::Running(player, EEventType::RankFund);
    // Day 1 comes with the start of the run and day 3 two days later. Without a run no day has
    // come.
    return run && ServerTime::Now() >= run->start.AddDays(row.Need_Day - 1);
}

FundGoal GoalOf(Player& player, const DataRankFund& row)
{
    // A high enough score isn't sufficient on its own: the goal's day must have come too.
    const bool reached
        = HasCome(player, row) && DuelRecord::GradeOf(player.State<DuelRecord>().bestScore) >= row.needGroup;
    return { row.ID, row.type, row.rechargeId, row.Awards, row.SuperAwards, reached };
}

FundGoal GoalOf(Player& player, const DataBeastFund& row)
{
    FundBook& book = BookOf(player, EEventType::BeastFund);
    // Today counts before he has signed. With 2 days signed, a goal for 3 is reached; his claim
    // makes it 3 days and marks today, so the sum stays at 3.
    const int days = book.days[row.type] + (book.signedToday.contains(row.type) ? 0 : 1);
    return { row.ID, row.type, row.rechargeId, row.Awards, row.SuperAwards, days >= row.needDays };
}

template <class Table> std::vector<FundGoal> GoalsIn(Player& player)
{
    std::vector<FundGoal> goals;
    for (const auto& row : Rules::Rows<Table>()) {
        // The type of the row selects the GoalOf, so a further table needs an overload of its own.
        goals.push_back(GoalOf(player, row));
    }
    return goals;
}

struct FundTerms {
    int event, action;
    std::string_view name; // its fields of the snapshot begin with it
    PlayerBenefits benefits;
    // Makes the list anew for each call, from the player's state at that moment.
    std::vector<FundGoal> (*goals)(Player&);
};

// Has a name of its own because TurnContracts needs its event; the list below includes it as well.
constexpr FundTerms kContractTerms { EEventType::BeastFund, 2683, "beast", PlayerBenefits::BeastFund,
    GoalsIn<TableBeastFund> };
constexpr FundTerms kFundTerms[] = {
    { EEventType::GrowFund, 2137, "grow", PlayerBenefits::ChengZhangJiJin, GoalsIn<TableGrowFund> },
    { EEventType::TowerFund, 2797, "tower", PlayerBenefits::WuJinShiLian, GoalsIn<TableTowerFund> },
    { EEventType::RankFund, 2793, "rank", PlayerBenefits::ShengZheWeiWang, GoalsIn<TableRankFund> },
    { EEventType::LevelFund, 2794, "level", PlayerBenefits::MaoXianZhiZheng, GoalsIn<TableLevelFund> },
    kContractTerms,
};

// --- telling

/// Every type of contract is of the running entry's edition.
std::string ContractGroups(Player& player)
{
    std::map<int, std::string_view> groups;
    if (const auto run = Activities::Running(player, EEventType::BeastFund)) {
        for (const DataBeastFund& row : Rules::Rows<TableBeastFund>()) {
            // The types come from the table but the edition from the calendar, so they share one
            // value. Without a run the text is empty.
            groups[row.type] = EditionOf(run->row.Group);
        }
    }
    return FundText(groups);
}

ActionParam TellFund(Player& player, const FundTerms& fund)
{
    const FundBook& book = BookOf(player, fund.event);
    // Contracts report signed days and their edition, where the other funds report when a period
    // was completed.
    if (fund.event == EEventType::BeastFund) {
        return { { "group", ContractGroups(player) }, { "buy", FundText(book.bought) },
            { "award", FundText(book.taken) }, { "today", FundText(book.signedToday) },
            { "days", FundText(book.days) } };
    }
    return { { "gainAwardString", FundText(book.taken) }, { "buyStateStr", FundText(book.bought) },
        { "allGetTimeStr", FundText(book.completed) } };
}

void AddFundToSnapshot(Player& player, const FundTerms& fund, ActionParam& snapshot)
{
    const FundBook& book = BookOf(player, fund.event);
    if (fund.event == EEventType::BeastFund) {
        snapshot.Set("beastGroup", ContractGroups(player));
        snapshot.Set("beastBuy", FundText(book.bought));
        snapshot.Set("beastAward", FundText(book.taken));
        snapshot.Set("beastToday", FundText(book.signedToday));
        snapshot.Set("beastDays", FundText(book.days));
    } else {
        // The name becomes the start of the field, as in "growGainAwardString". The contracts'
        // fields above are written out, since they end differently.
        snapshot.Set(Format("{0}GainAwardString", fund.name), FundText(book.taken));
        snapshot.Set(Format("{0}BuyStateStr", fund.name), FundText(book.bought));
        snapshot.Set(Format("{0}AllGetTimeStr", fund.name), FundText(book.completed));
    }
}

// --- claiming and buying

/// Both at once come in the funds' own pop-up, where what only buyers get stands below the free award.
void PresentFundAwards(Call& call, const Rewards::Items& free, const Rewards::Items& super)
{
    constexpr int kTitledRewards = 2;
    // With one part alone the usual pop-up will do. It also gives the items, so nothing more is to
    // be done.
    if (free.Empty() || super.Empty()) {
        return Rewards::Present(call, free.Empty() ? super : free);
    }
    ActionParam::List records = Rewards::Listed(free);
    for (ActionParam& record : Rewards::Listed(super)) {
        // Marks what comes from the paid part, so that it can be told from the free award in the
        // joint list.
        record.Set("extra", 1);
        records.push_back(std::move(record));
    }
    // The pop-up below only shows the items, so both parts have to be given here.
    Rewards::Give(call.Who(), free);
    Rewards::Give(call.Who(), super);
    call.PushAfter(2651, { { "type", kTitledRewards }, { "Children_1", records } });
}

/// Whichever part is asked for, he gets all that the goal has for him.
ActionParam ClaimFund(Call& call, const FundTerms& fund)
{
    Player& player = call.Who();
    Require(Activities::Running(player, fund.event));
    const std::vector<FundGoal> goals = fund.goals(player);
    const auto goal = std::ranges::find(goals, static_cast<uint32_t>(call.Int("id")), &FundGoal::id);
    Require(goal != goals.end() && goal->reached);
    FundBook& book = BookOf(player, fund.event);
    // Reads the book at the time of the call, so the check for completion below sees this claim
    // too. A goal without an entry counts as 0.
    const auto stateOf = [&](const FundGoal& each) {
        const auto found = book.taken.find(static_cast<int>(each.id));
        return found == book.taken.end() ? 0 : found->second;
    };
    // What he has a right to, less what he has taken. If he took the free part and bought later, 3
    // & ~1 leaves 2, the paid part. If he hasn't bought, 1 & ~1 leaves 0 and the claim is refused.
    const int due = (book.bought.contains(goal->period) ? kBothTaken : kFreeTaken) & ~stateOf(*goal);
    Require(due != 0);
    book.taken[call.Int("id")] |= due;
    // A period is complete once both parts of its goals are taken; goals of other periods are
    // passed over. The time noted is the start of today.
    if (std::ranges::all_of(
            goals, [&](const FundGoal& each) { return each.period != goal->period || stateOf(each) == kBothTaken; })) {
        book.completed[goal->period] = ServerTime::StartOf(ServerTime::Today()).Ticks();
    }
    // emplace succeeds once a day for a type, so several claims on one day add one day. A day
    // without a claim adds none.
    if (fund.event == EEventType::BeastFund && book.signedToday.emplace(goal->period, 1).second) {
        ++book.days[goal->period];
    }
    // Uses `due` and not the book, which by now has these parts marked as taken.
    PresentFundAwards(call, Rewards::FromTable((due & kFreeTaken) != 0 ? IntLists { goal->award } : IntLists()),
        Rewards::FromTable((due & kSuperTaken) != 0 ? goal->superAwards : IntLists()));
    return TellFund(player, fund);
}

/// 0 unless the product pays for one that he can still buy.
int PeriodOnSale(Player& player, const FundTerms& fund, int product)
{
    for (const FundGoal& goal : fund.goals(player)) {
        if (goal.product == product) {
            // The first goal with this product settles the matter, so the goals that share a
            // product must share a period as well.
            const bool onSale
                = Activities::Running(player, fund.event) && !BookOf(player, fund.event).bought.contains(goal.period);
            return onSale ? goal.period : 0;
        }
    }
    return 0;
}

Rewards::Items DeliverFund(Player& player, const FundTerms& fund, int product)
{
    // Must be asked before the period is marked as bought, since it would give 0 afterwards.
    // Relies on the product being on sale.
    const int period = PeriodOnSale(player, fund, product);
    BookOf(player, fund.event).bought[period] = 1;
    player.Push(fund.action, TellFund(player, fund));
    CountBenefitBuyer(player, fund.benefits);
    // There is nothing to hand over: goals already reached, even those whose free part is gone,
    // can now be claimed for their paid part.
    return {};
}

template <class Table, class Test> void TakeReached(Player& veteran, int event, Test reached)
{
    for (const int goal : Veteran::Taken<Table>(reached)) {
        // Marks the free part alone, so that the paid part is still there if he buys the fund
        // later.
        BookOf(veteran, event).taken[goal] = kFreeTaken;
    }
}

/// The records of his stages, floors and duels come later than this.
void TakeAsVeteran(Player& player)
{
    // The tests compare with the veteran's fixed progress because GoalOf would look for records
    // that don't exist yet.
    TakeReached<TableTowerFund>(
        player, EEventType::TowerFund, [](const DataTowerFund& row) { return row.NeedStage <= Veteran::kLastFloor; });
    TakeReached<TableGrowFund>(
        player, EEventType::GrowFund, [](const DataGrowFund& row) { return row.need_stage <= Veteran::kLastStage; });
    TakeReached<TableLevelFund>(
        player, EEventType::LevelFund, [&](const DataLevelFund& row) { return row.needLevel <= player.Level(); });
    // The day must have come here too, or goals of later days would be marked as taken beforehand.
    TakeReached<TableRankFund>(player, EEventType::RankFund,
        [&](const DataRankFund& row) { return HasCome(player, row) && row.needGroup <= player.Int("grade_id"); });
}

void TurnContracts(Player& player)
{
    if (!player.IsInvented()) {
        // Frees today for a new signature and leaves the number of signed days as it is, so missed
        // days don't reset it.
        BookOf(player, kContractTerms.event).signedToday.clear();
    }
}

}

void AddFundAnswers(Answers& answers)
{
    // The lambdas refer to elements of a constant array that lives as long as the program, so they
    // may outlast this loop.
    for (const FundTerms& fund : kFundTerms) {
        answers.Add(fund.action, [&fund](Call& call) { return ClaimFund(call, fund); });
        answers.onSnapshot += [&fund](Player& player, ActionParam& all) { AddFundToSnapshot(player, fund, all); };
        answers.onTellOpen += [&fund](Player& player) { player.Push(fund.action, TellFund(player, fund)); };
        // The first function decides whether an order is allowed, the second carries it out; both
        // find the period from the product.
        answers.products.push_back(
            { [&fund](Player& player, const Order& order) { return PeriodOnSale(player, fund, order.id) != 0; },
                [&fund](Player& player, const Order& order) { return DeliverFund(player, fund, order.id); } });
    }
    answers.onVeteran += TakeAsVeteran;
    answers.onNewDay += TurnContracts;
    // Contracts alone pay for missed goals at the end. The other funds' unclaimed awards aren't
    // gathered here.
    answers.onEventEnds[EEventType::BeastFund] += AddContractDays;
}
