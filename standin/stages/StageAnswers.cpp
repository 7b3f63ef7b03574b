/*
 * Keeps what players reach in the stages: victories and stars, sweeps of finished stages, bought
 * elite fights and the chests of the chapters. Progress is the working copy of one stage's record;
 * handlers build it, test it with OpenStage and FightsLeft, change it, and must call Keep, mostly
 * by way of CountFights, or the change is lost. Chests depend on the stars through ChapterStars.
 * The stamina of a victory may be paid by an earlier request, which PaidStages remembers until
 * StageEnd arrives.
 */
#include "families/StageAnswers.h"
#include "protocol/FieldCodec.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "standin/Answers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/events/spring/SpringBonus.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/VipTables.h"
#include "tables/stages/StageTables.h"

namespace {

constexpr int kNormal = 1, kElite = 2;
constexpr int kStaminaCost = 20062, kEliteCounts = 30019; // settings
constexpr char kSkill[] = "stage_AI_IQ";

/// Three marks, written "1,0,1": the stars of a stage, the chests of a chapter.
Ints Marks(const ActionParam& record, std::string_view name)
{
    Ints marks = FieldCodec::Numbers(record.Get<std::string>(name));
    // Fills up with zeros, so a missing or short text still gives three marks and the indexes 0 to
    // 2 hold.
    marks.resize(3);
    return marks;
}
std::string MarksText(const Ints& marks) { return Format("{0},{1},{2}", marks[0], marks[1], marks[2]); }

/// What a player has reached in one stage.
struct Progress {
    // Without a record all stays at zero and no star is won. A record of an earlier day gives its
    // stars and its unused bought fights, while the counts of the day start again.
    Progress(const Player& player, int stage)
        : id(stage)
    {
        for (const ActionParam& record : player.List("stages")) {
            if (NumberOf(record, "stage_id") != id) {
                continue;
            }
            stars = Marks(record, "stars");
            extra = NumberOf(record, "extra");
            if (NumberOf(record, "day") == ServerTime::Today()) {
                bought = NumberOf(record, "eliteBuyCount");
                // Undoes the sum that Record stores. With 2 fights of the day, 3 bought and 1 of
                // these unused, 2 + 3 - 1 = 4 is stored, and 4 - 3 + 1 gives 2 again.
                fights = NumberOf(record, "fightSweepCount") - bought + extra;
            }
        }
    }

    int StarCount() const { return stars[0] + stars[1] + stars[2]; }
    ActionParam Counts() const
    {
        // Below zero if bought fights are left from earlier days: with 2 of them on a fresh day it
        // is 0 + 0 - 2 = -2.
        return { { "stageId", id }, { "fightSweepCount", fights + bought - extra }, { "eliteBuyCount", bought } };
    }
    ActionParam Record() const
    {
        return { { "stage_id", id }, { "stars", MarksText(stars) }, { "fightSweepCount", fights + bought - extra },
            { "eliteBuyCount", bought }, { "day", ServerTime::Today() }, { "extra", extra } };
    }
    void Keep(Player& player) const
    {
        ActionParam::List& records = player.Records("stages");
        // Replaces the old record, so a stage has one. The list changes here, so don't call this
        // while walking it.
        std::erase_if(records, [this](const ActionParam& record) { return NumberOf(record, "stage_id") == id; });
        records.push_back(Record());
    }

    int id = 0;
    Ints stars = { 0, 0, 0 };
    int fights = 0, bought = 0; // today; the first without those bought
    int extra = 0; // bought and not yet fought, also on earlier days
};

/// A stage of the map whose level the player has and whose forerunner is passed.
Maybe<const DataStage> OpenStage(const Player& player, int id)
{
    // Returns null for an unknown stage, one outside the chapters, a level too low or a forerunner
    // not passed; callers take null as "not open".
    const Maybe<const DataStage> stage = Rules::Find<TableStage>(id);
    if (!stage || stage->chapter < 1 || stage->unlockLevel > player.Number("level")) {
        return nullptr;
    }
    const auto before = Rules::First<TableStage>([=](const DataStage& each) { return each.nextid == id; });
    // The forerunner is the stage whose nextid points here. An elite stage without one needs a
    // certain ordinary stage instead, and an ordinary stage without one is open from the start.
    const int needed = before        ? static_cast<int>(before->id)
        : stage->stageType == kElite ? GameDefines::OpenEliteStageId
                                     : 0;
    return needed == 0 || Progress(player, needed).stars[0] > 0 ? stage : nullptr;
}

/// Without those bought.
int FightsADay(const Player& player, const DataStage& stage)
{
    return stage.stageType == kElite
        ? Rules::Setting(kEliteCounts) + ToInt(GradeRights::Of(player, GradeType::AdventureChange))
        : GameDefines::CommonStageSweepMax;
}

int FightsLeft(const Player& player, const DataStage& stage, const Progress& progress)
{
    // With 5 a day, 3 fought and 1 bought fight unused, 5 - 3 + 1 = 3 are left.
    return FightsADay(player, stage) - progress.fights + progress.extra;
}

void CountFights(Call& call, const DataStage& stage, Progress& progress, int fights)
{
    // The day's own fights are used up before the bought ones, which last beyond the day. With 5 a
    // day, 3 fought and 2 bought, a sweep of 4 takes 2 from each. The lower bound matters if the
    // allowance has sunk below what was already fought. Callers must have checked FightsLeft, or
    // extra would go below zero.
    const int ofTheDay = std::clamp(FightsADay(call.Who(), stage) - progress.fights, 0, fights);
    progress.fights += ofTheDay;
    progress.extra -= fights - ofTheDay;
    progress.Keep(call.Who());
    call.Push(2610, progress.Counts());
    call.Who().Did(Deeds::kStageWon, fights, progress.id);
    // An ordinary stage reports 0 elite victories.
    call.Who().Did(Deeds::kEliteStageWon, stage.stageType == kElite ? fights : 0, progress.id);
}

// --- the map

ActionParam StagesOf(Player& player)
{
    ActionParam::List stages, hangUps;
    for (const ActionParam& record : player.List("stages")) {
        // Goes through Progress instead of copying the record, so counts of an earlier day are
        // sent as those of today.
        stages.push_back(Progress(player, NumberOf(record, "stage_id")).Record());
    }
    if (const int64_t stage = player.Number("hangUpStage"); stage > 0) {
        hangUps.push_back({ { "StageID", stage }, { "StartTime", player.Number("hangUpStart") } });
    }
    return { { "Children_1", stages }, { "Children_2", hangUps } };
}

ActionParam Stages(Call& call)
{
    Player& player = call.Who();
    // An id that isn't open changes nothing, so the same request also serves to ask for the list.
    // Choosing a stage again restarts its time.
    if (const int chosen = call.Int("hangUpStageID"); OpenStage(player, chosen)) {
        player.Set("hangUpStage", chosen);
        player.Set("hangUpStart", ServerTime::Now().Ticks());
    }
    return StagesOf(player);
}

/// What a stage that is passed brings: an ordinary one as much as the team finds there in five minutes.
int FactorOfPassed(Player& player, const DataStage& stage)
{
    constexpr int kMinutes = 5;
    // With a bonus factor of 2, an ordinary stage brings 10 times its award and an elite one
    // twice.
    return (stage.stageType == kElite ? 1 : kMinutes) * SpringBonus::Factor(player, SpringFestivalPlay::Adventure);
}

/// An ascension stone lies in about every second fight, and each teaches a little of what the first victory did.
Rewards::Items FindsOfPassed(Player& player, const DataStage& stage, int fights)
{
    constexpr int kAscensionStone = 81118, kLearntAgain = 15;
    Rewards::Items finds = Rewards::FromTable(stage.hang_up_stage_award, fights * FactorOfPassed(player, stage));
    // Multiplied before it is divided, so less is lost to rounding: 3 fights of 100 give 300 / 15
    // = 20, where three single ones of 6 would give 18.
    finds[Rewards::kExperience]
        += fights * Rewards::FromTable(stage.pass_stage_award).Get(Rewards::kExperience) / kLearntAgain;
    // One draw for each fight, so a sweep of ten may bring anything from no stone to ten.
    for (int fight = 0; fight < fights; ++fight) {
        if (player.realm.Draw(0, 1) > 0) {
            ++finds[kAscensionStone];
        }
    }
    return finds;
}

/// Each victory's stamina is paid by a request of its own, which may be lost where the result comes later.
struct PaidStages {
    static constexpr auto kSavedAs = "paidStages";
    void Keep(Keeper& keep) { keep(count); }
    int count = 0; // whose results haven't come yet
};

void PayStamina(Player& player, const DataStage& stage)
{
    int& paid = player.State<PaidStages>().count;
    // This victory was paid ahead by request 2607, so one payment is used up and no stamina is
    // taken.
    if (paid > 0) {
        --paid;
        return;
    }
    const int64_t cost = Rules::Setting(kStaminaCost, stage.stageType == kElite ? 1 : 0);
    const int64_t has = Rewards::Count(player, Rewards::kStamina);
    // Takes what is there if it is less than the cost: of a cost of 5 with 3 left, 3 are taken,
    // and the victory still counts.
    Rewards::Take(player, { { Rewards::kStamina, static_cast<int>(std::min(cost, has)) } });
}

/// A star that was won once stays.
ActionParam StageEnd(Call& call)
{
    Player& player = call.Who();
    const int score = call.Int("score");
    Progress progress(player, call.Int("stage_id"));
    const Maybe<const DataStage> stage = OpenStage(player, progress.id);
    // The score has three digits, the first for the victory and the others for the second and
    // third star: 110 is a victory with the second star. Anything outside 100 to 199 is refused.
    Require(stage && score / 100 == 1 && FightsLeft(call.Who(), *stage, progress) > 0);

    // Paid after the checks, so a refused result uses up neither stamina nor a payment made ahead.
    PayStamina(player, *stage);
    // Whether this is the first victory is read from the old stars, so the award must be worked
    // out before they are set below.
    Rewards::Items items = progress.stars[0]
        ? FindsOfPassed(player, *stage, 1)
        : Rewards::FromTable(stage->pass_stage_award, SpringBonus::Factor(player, SpringFestivalPlay::Adventure));
    if (progress.stars[0]) { // the first victory's share is in the stage's own award, which the client shows
        // The client reports this number, so it is held between 0 and the most that a battle may
        // bring.
        items[Rewards::kExperience] += std::clamp(call.Int("exp"), 0, GameDefines::BATTLE_GAIN_EXP);
    }
    ActionParam::List listed;
    for (const auto& [item, count] : items) {
        listed.push_back({ { "itemId", item }, { "itemCount", count } });
    }
    Rewards::Give(player, items);
    // Old marks are joined with the new: 1,0,1 and a score of 110 give 1,1,1. Must come before
    // CountFights, which stores the progress.
    progress.stars = { 1, progress.stars[1] || score / 10 % 10, progress.stars[2] || score % 10 };
    CountFights(call, *stage, progress, 1);
    return { { "exp", player.Number("exp") }, { "money", player.Number("money_info") }, { "Children_1", listed } };
}

// --- sweeps

ActionParam Sweep(Call& call)
{
    constexpr int kBatch = 10;
    Player& player = call.Who();
    Progress progress(player, call.Int("stageId"));
    const Maybe<const DataStage> stage = OpenStage(player, progress.id);
    // Sweeping needs all three stars.
    Require(stage && progress.StarCount() == 3);
    const bool elite = stage->stageType == kElite;
    const int left = FightsLeft(call.Who(), *stage, progress);
    // Sweeping all means every fight left on an elite stage, but a batch of ten on an ordinary
    // one, for which ten must be left.
    const int sweeps = !call.Int("sweepAll") ? 1 : elite ? left : kBatch;
    const int stamina = sweeps * Rules::Setting(kStaminaCost) * (elite ? 2 : 1);
    Require(sweeps > 0 && sweeps <= left);

    // Taken before the fights are counted, so a refused payment leaves the progress as it was.
    Rewards::Take(player, { { Rewards::kStamina, stamina } });
    CountFights(call, *stage, progress, sweeps);
    Rewards::Present(call, FindsOfPassed(player, *stage, sweeps));
    return {};
}

ActionParam BuyEliteFight(Call& call)
{
    Player& player = call.Who();
    Progress progress(player, call.Int("stageId"));
    const Maybe<const DataStage> stage = OpenStage(player, progress.id);
    const auto vip = Rules::First<TableVIPNew>(
        [&](const DataVIPNew& row) { return static_cast<int>(row.level) == Payments::VipLevel(player); });
    const int price = Rules::Setting(kEliteCounts, 2);
    // The row of the player's VIP level limits how many fights he may buy for this stage in a day.
    Require(stage && stage->stageType == kElite && vip && progress.bought < vip->value4);
    Rewards::Take(player, { { Rewards::kPaidDiamonds, price } });
    ++progress.bought;
    // One number limits today's purchases, the other is the right to fight, which outlasts the
    // day. As both rise, fightSweepCount stays the same in the answer and eliteBuyCount grows by
    // one.
    ++progress.extra;
    progress.Keep(player);
    return progress.Counts();
}

// --- the chests of the chapters

int ChapterStars(const Player& player, int chapter, int stageType)
{
    int stars = 0;
    for (const DataStage& stage : Rules::Rows<TableStage>()) {
        if (stage.chapter == chapter && stage.stageType == stageType) {
            // A stage that was never won has no record and adds 0.
            stars += Progress(player, static_cast<int>(stage.id)).StarCount();
        }
    }
    return stars;
}

template <class Table> void OpenChest(Call& call, int chapter, int index, int stageType)
{
    Player& player = call.Who();
    // The client counts the chests from 0, the table from 1: index 2 is number 3. The type of the
    // table decides whether ordinary or elite awards are read.
    const auto chest = Rules::First<Table>(
        [=](const IDataStarAward& row) { return row.chapter == chapter && row.number == index + 1; });
    Require(chest && index >= 0 && index < 3 && chest->star <= ChapterStars(player, chapter, stageType));
    // A copy, written back once all checks are passed, so a refusal leaves the kept list alone.
    ActionParam::List chapters = player.List("chapterChests");
    auto record = std::ranges::find_if(chapters, [=](const ActionParam& each) {
        return NumberOf(each, "id") == chapter && NumberOf(each, "stageType") == stageType;
    });
    if (record == chapters.end()) {
        // The first chest of a chapter creates its record, whose missing marks are read as 0,0,0.
        record = chapters.insert(record, { { "id", chapter }, { "stageType", stageType } });
    }
    Ints taken = Marks(*record, "star");
    // Finds 1 if this chest was already opened, and refuses it.
    Require(std::exchange(taken[static_cast<size_t>(index)], 1) == 0);
    record->Set("star", MarksText(taken));
    player.Set("chapterChests", std::move(chapters));
    Rewards::Present(call, Rewards::FromTable(chest->award));
}

ActionParam ChestsOf(const Player& player) { return { { "Children_1", player.List("chapterChests") } }; }

/// Without a kind of stages it only asks which are taken.
ActionParam Chests(Call& call)
{
    const int stageType = call.Int("stageType");
    if (stageType == kNormal) {
        OpenChest<TableChapterStarAward>(call, call.Int("chapterId"), call.Int("index"), stageType);
    } else if (stageType == kElite) {
        OpenChest<TableHardStarAward>(call, call.Int("chapterId"), call.Int("index"), stageType);
    }
    return ChestsOf(call.Who());
}

/// How well his opponents aim. They learn from his victories, but no more than the farthest stage that he has won asks
/// for: every stage beyond it says itself how good they are.
int64_t OpponentsSkill(Player& player, int learnt)
{
    int most = 0;
    for (const ActionParam& record : player.List("stages")) {
        const Maybe<const DataStage> stage = Rules::Find<TableStage>(NumberOf(record, "stage_id"));
        if (stage && stage->stageType == kNormal && Marks(record, "stars")[0] > 0) {
            // Starts from 0 and only grows, so the bounds of the clamp below stay in order even
            // for a player without victories.
            most = std::max(most, stage->min_AI_IQ);
        }
    }
    // With a limit of 30, a skill of 29 becomes 30 after a victory worth 2; with 1, a defeat leads
    // to 0. Learning 0 merely applies the limit, as the snapshot does.
    player.Set(kSkill, std::clamp(player.Int(kSkill) + learnt, 0, most));
    return player.Number(kSkill);
}

/// He has emptied the chests of the chapters before his last one, as far as his stars reach.
void EmptyChests(Player& veteran)
{
    const int last = Need(Rules::Find<TableStage>(Veteran::kLastStage)).chapter;
    ActionParam::List chapters;
    for (int chapter = 1; chapter < last; ++chapter) {
        Ints taken(3);
        for (const DataChapterStarAward& chest : Rules::Rows<TableChapterStarAward>()) {
            if (chest.chapter == chapter && chest.star <= ChapterStars(veteran, chapter, kNormal)) {
                // The table counts from 1. A number outside 1 to 3 throws here instead of writing
                // past the marks.
                taken.at(static_cast<size_t>(chest.number) - 1) = 1;
            }
        }
        chapters.push_back({ { "id", chapter }, { "stageType", kNormal }, { "star", MarksText(taken) } });
    }
    veteran.Set("chapterChests", std::move(chapters));
}

/// He has passed the ordinary stages of five chapters, and all elite ones but the last. Here and there a star is still
/// to be won.
void PassStages(Player& veteran)
{
    constexpr int kEveryFifth = 5;
    for (const DataStage& stage : Rules::Rows<TableStage>()) {
        // Ordinary stages go by their id, up to the veteran's last one; an elite stage without a
        // successor is left out.
        const bool passed
            = stage.stageType == kNormal ? static_cast<int>(stage.id) <= Veteran::kLastStage : stage.nextid > 0;
        if (passed && stage.chapter >= 1 && stage.unlockLevel <= veteran.Level()) {
            Progress progress(veteran, static_cast<int>(stage.id));
            // The third star is missing where the id divides by five: stage 10 gets 1,1,0 and
            // stage 11 gets 1,1,1.
            progress.stars = { 1, 1, progress.id % kEveryFifth != 0 };
            progress.Keep(veteran);
        }
    }
    // Must follow the loop, since the chests are opened by the stars that it has just stored.
    EmptyChests(veteran);
}

}

void AddStageAnswers(Answers& answers)
{
    answers.onVeteran += PassStages;
    answers.Add(2034, Stages);
    // Not among what a login tells: the client asks, and enters the game with the answer.
    answers.onAnswered[9998] += [](Call& call) {
        call.Push(2034, StagesOf(call.Who()));
        call.Push(2193, ChestsOf(call.Who()));
    };
    answers.onNewDay += [](Player& player) {
        // The counts of the day are back at zero now, which a client that stays connected wouldn't
        // learn otherwise.
        if (player.IsOnline()) {
            player.Push(2034, StagesOf(player));
        }
    };
    answers.Add(2035, StageEnd);
    answers.Add(2193, Chests);
    answers.Add(2196, Sweep);
    answers.Add(2623, BuyEliteFight);
    answers.Add(2108, [](Call& call) -> ActionParam {
        constexpr int kStep = 2;
        return { { "stageAI", OpponentsSkill(call.Who(), call.Int("isWin") ? kStep : -kStep) } };
    });
    answers.onSnapshot +=
        [](Player& player, ActionParam& snapshot) { snapshot.Set(kSkill, OpponentsSkill(player, 0)); };
    answers.Accept({ 2031, 2192, 2616 });
    answers.onAnswered[2607] += [](Call& call) {
        const int type = call.Int("type");
        // The comparison adds 1 for either kind of stage and 0 for other types. PayStamina takes
        // it off again when the result comes.
        call.Who().State<PaidStages>().count += type == kNormal || type == kElite;
    };
}
