/*
 * Answers for a team that is left at a stage and finds things there over time. FollowTeam keeps
 * the list of stays, FindsOf turns a stay's length into minutes that count, FoundOn turns those
 * into items, and TakeFinds hands them out and has a new stay begin. Quick battles draw on the
 * same table of finds for a fee that rises during the day. The weekend reward stands apart: it is
 * taken on the weekend itself, or noted when a day ends and mailed on a new day in a later week.
 */
#include "families/IdleAnswers.h"
#include "features/home/QuickBattles.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/social/chat/Mail.h"
#include "tables/stages/StageTables.h"

namespace {

// Ticks divided by this give one number from Monday to Sunday, so a Saturday and its Sunday share
// one reward.
constexpr int64_t kTicksOfAWeek = TimeSpan::kTicksPerSecond * 86400 * 7; // tick 0 was a Monday
constexpr std::string_view kLastWeekend = "lastWeekend"; // on which he was there, until its reward is settled

struct IdleStay {
    void Keep(Keeper& keep) { keep(stage, start, end); }
    int stage = 0;
    DateTime start, end; // the last one has no end
};

struct Idling {
    static constexpr auto kSavedAs = "idling";
    void Keep(Keeper& keep) { keep(stays, quickBattles, hasLessonsFind); }
    std::vector<IdleStay> stays;
    int quickBattles = 0; // today
    bool hasLessonsFind = false;
};

/// The farthest ordinary stage that the player has won; nothing before the first.
Maybe<const DataStage> FarthestWon(Player& player)
{
    Maybe<const DataStage> farthest;
    for (const DataStage& stage : Rules::Rows<TableStage>()) {
        const auto record = player.Record("stages", "stage_id", static_cast<int>(stage.id));
        if (stage.stageType == 1 && stage.chapter >= 1 && record
            && record->Get<std::string>("stars").starts_with("1")) {
            // The last match is kept, so the farthest is the latest in the order of the table's
            // rows.
            farthest = &stage;
        }
    }
    return farthest;
}

/// Where the player stands, the team gathers.
const DataStage& GatheringStage(const Player& player)
{
    return Need(Rules::Find<TableStage>(std::max(player.Int("hangUpStage"), 1)));
}

/// What has no chance there drops only in fights.
Rewards::Items FoundOn(const DataStage& stage, int minutes, int fights = 0)
{
    constexpr size_t kChance = 2;
    // A copy, as the second number of each find is multiplied in place. With a third number above
    // zero it counts by the minute, otherwise by the fight: for 90 minutes without a fight, { 7,
    // 2, 1 } comes to 180 and { 7, 2 } to nothing.
    IntLists finds = stage.hang_up_stage_award;
    for (Ints& find : finds) {
        find.at(1) *= find.size() > kChance && find[kChance] > 0 ? minutes : fights;
    }
    return Rewards::FromTable(finds);
}

void PushStays(Player& player)
{
    ActionParam::List stays;
    for (const IdleStay& stay : player.State<Idling>().stays) {
        stays.push_back(
            { { "stageID", stay.stage }, { "startTime", stay.start.Ticks() }, { "endTime", stay.end.Ticks() } });
    }
    player.Push(2425, { { "Children_1", stays } });
}

/// A stay too short to have found anything is carried over to the new stage.
void FollowTeam(Player& player)
{
    std::vector<IdleStay>& stays = player.State<Idling>().stays;
    const int stage = static_cast<int>(GatheringStage(player).id);
    // An unchanged stage keeps its running stay, as a new one would begin again with the full rate
    // of a first day.
    if (player.Int("hangUpStage") < 1 || (!stays.empty() && stays.back().stage == stage)) {
        return;
    }
    // FindsOf gives nothing for less than a minute, so the entry keeps its start and changes its
    // stage: 50 seconds here and 70 there make two finds there.
    if (!stays.empty() && (ServerTime::Now() - stays.back().start).TotalSeconds() < 60) {
        stays.back().stage = stage;
    } else {
        if (!stays.empty()) {
            stays.back().end = ServerTime::Now();
        }
        stays.push_back({ stage, ServerTime::Now(), {} });
    }
    PushStays(player);
}

/// One find for each minute of the first day; the second counts four fifths, the rest of a month half.
int FindsOf(const IdleStay& stay)
{
    constexpr double kDay = 86400;
    const double seconds = ((stay.end.Ticks() ? stay.end : ServerTime::Now()) - stay.start).TotalSeconds();
    const auto within
        = [&](double from, double to) { return std::clamp(seconds, from * kDay, to * kDay) - from * kDay; };
    // Each stay has its own first day. 36 hours give 86400 + 0.8 * 43200 = 120960 seconds, or 2016
    // finds. Nothing is added after 30 days, and a start in the future gives 0.
    return ToInt(within(0, 1) + 0.8 * within(1, 2) + 0.5 * within(2, 30)) / 60;
}

/// The lesson's scarf comes alone, and once; whoever has it takes the finds themselves.
void TakeFinds(Call& call, bool inLesson)
{
    constexpr int kScarfOfLesson = 161011;
    Idling& idling = call.Who().State<Idling>();
    if (inLesson && !std::exchange(idling.hasLessonsFind, true)) {
        Rewards::Present(call, { { kScarfOfLesson, 1 } });
        return;
    }
    Rewards::Items finds;
    // The list is emptied before FollowTeam, which would otherwise see the same stage and begin no
    // new stay. The seconds of an unfinished minute are lost.
    for (const IdleStay& stay : std::exchange(idling.stays, {})) {
        Rewards::Add(finds, FoundOn(Need(Rules::Find<TableStage>(stay.stage)), FindsOf(stay)));
    }
    FollowTeam(call.Who());
    if (finds.Size() > 0) {
        Rewards::Present(call, finds);
    }
}

/// A ticket pays in place of the diamonds.
void FightQuickBattle(Call& call)
{
    constexpr int kFees[] = { 0, 10, 20, 30, 40, 50, 60 }, kTicket = 9999999;
    Player& player = call.Who();
    int& done = player.State<Idling>().quickBattles;
    Require(done < std::ssize(kFees));
    // The first battle of a day costs nothing and spends no ticket; the eighth has been refused
    // above.
    if (const int fee = kFees[done]; fee > 0 && !Rewards::TryTake(player, { { kTicket, 1 } })) {
        Rewards::Take(player, { { Rewards::kPaidDiamonds, fee } });
    }
    ++done;
    Rewards::Present(call, FoundOn(GatheringStage(player), QuickBattles::kMinutes, 1));
}

ActionParam WeekendState(const Player& player)
{
    const int64_t week = ServerTime::Now().Ticks() / kTicksOfAWeek;
    // Zero means that nothing was taken this week, and TakeWeekendReward relies on it to pay once
    // a week.
    return { { "WeeklyRewardStageID", player.Number("rewardedWeek") == week ? player.Int("rewardedStage") : 0 } };
}

ActionParam TakeWeekendReward(Call& call)
{
    Player& player = call.Who();
    const DayOfWeek day = ServerTime::Now().DayOfWeek();
    const Maybe<const DataStage> highest = FarthestWon(player);
    Require(highest && (day == DayOfWeek::Saturday || day == DayOfWeek::Sunday));
    Require(NumberOf(WeekendState(player), "WeeklyRewardStageID") == 0);
    player.Set("rewardedWeek", ServerTime::Now().Ticks() / kTicksOfAWeek);
    player.Set("rewardedStage", static_cast<int>(highest->id));
    Rewards::Present(call, { { Rewards::kPaidDiamonds, highest->weeklyAward } });
    return WeekendState(player);
}

/// For the last weekend on which he was there, once it is over.
void MailWeekendReward(Player& player)
{
    const int64_t week = player.Number(kLastWeekend);
    // A note from the Saturday of week 100 waits through Sunday and is settled from week 101 on.
    if (week == 0 || week >= ServerTime::Now().Ticks() / kTicksOfAWeek) {
        return;
    }
    // Cleared even if no mail follows, because he took the reward himself or has won no stage.
    player.Set(kLastWeekend, 0);
    if (const auto highest = FarthestWon(player); highest && player.Number("rewardedWeek") != week) {
        Mail::SendUntaken(player, "周末奖励", Rewards::FromTable({ { Rewards::kPaidDiamonds, highest->weeklyAward } }));
    }
}

ActionParam QuickBattlesToday(const Player& player)
{
    return { { "quickBattles", player.State<Idling>().quickBattles } };
}

ActionParam IdleAward(Call& call)
{
    enum Wanted { kFinds = 2, kNews, kFindOfTheLesson, kQuickBattle };
    const int wanted = call.Int("typeId");
    if (wanted == kFinds || wanted == kFindOfTheLesson) {
        TakeFinds(call, wanted == kFindOfTheLesson);
    } else if (wanted == kQuickBattle) {
        FightQuickBattle(call);
    } else {
        // Any other number, kNews among them, just gets the stays.
        PushStays(call.Who());
    }
    return QuickBattlesToday(call.Who());
}

}

void AddIdleAnswers(Answers& answers)
{
    answers.onVeteran += [](Player& player) {
        constexpr int kStage = Veteran::kLastStage + 1, kHours = 5;
        const DateTime since = ServerTime::Now().AddHours(-kHours);
        player.SetAll({ { "hangUpStage", kStage }, { "hangUpStart", since.Ticks() } });
        // An open stay begun five hours ago has 300 finds ready at once. It names the same stage
        // as hangUpStage, so FollowTeam leaves it running.
        player.State<Idling>().stays = { { kStage, since, {} } };
    };
    answers.Add(2419, IdleAward);
    answers.Accept({ 2068 });
    answers.onAnswered[2034] += [](Call& call) { FollowTeam(call.Who()); };
    answers.onDayEnds += [](Player& player, Rewards::Items&) {
        constexpr int kSaturday = 5;
        // With days counted from a Monday, the remainders 5 and 6 are the weekend.
        if (ServerTime::Today() % 7 >= kSaturday) {
            player.Set(kLastWeekend, ServerTime::StartOf(ServerTime::Today()).Ticks() / kTicksOfAWeek);
        }
    };
    answers.onNewDay += [](Player& player) {
        player.State<Idling>().quickBattles = 0;
        MailWeekendReward(player);
    };
    answers.Add(2198, TakeWeekendReward);
    answers.onTell += [](Player& player) {
        player.Push(2198, WeekendState(player));
        player.Push(2419, QuickBattlesToday(player));
    };
}
