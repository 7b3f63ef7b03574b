/*
 * Runs the missions of the day with their liveness chests, and the main missions. Deeds listed in
 * kCountedDeeds are turned into kMissionStep, which moves the daily missions here and the goals
 * and handbook in GoalAnswers.cpp; the client's reports are accepted only for other kinds. Claimed
 * dailies add up to the liveness that opens chests, so missions have to be taken before chests. At
 * the day's end TakeAllDailies collects what is left, and a new day starts from empty state. Main
 * missions aren't reset with the day and measure a stage, level or grade reached instead of
 * counting steps.
 */
#include "families/MissionAnswers.h"
#include "core/MissionType.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/collections/beasts/BeastDeeds.h"
#include "standin/missions/MissionSteps.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/ClientConfigTables.h"
#include "tables/missions/MissionTables.h"

namespace {

// Each row maps a deed to the mission type it counts for. kSpent has three rows, told apart by
// subject, and both kinds of diamonds feed SpendDiamond. A new row also makes IsCountedHere true
// for its type, so client reports of that type no longer count.
constexpr struct {
    Deed deed;
    MissionType type;
    int subject = 0; // 0: any
} kCountedDeeds[] = {
    { Deeds::kBought, MissionType::MallPurchase },
    { Deeds::kFriendGifted, MissionType::GiveBanana },
    { Deeds::kGuildDonated, MissionType::GuildBuild },
    { Deeds::kSpent, MissionType::SpendBanana, Rewards::kGold },
    { Deeds::kStageWon, MissionType::AdventureMode },
    { Deeds::kAnimalCaredFor, MissionType::OwnPetWish },
    { Deeds::kRescueFought, MissionType::ChallengeRescue },
    { Deeds::kEquipmentStrengthened, MissionType::StrengthenEquip },
    { Deeds::kTowerFought, MissionType::ChallengeTower },
    { Deeds::kSpent, MissionType::SpendDiamond, Rewards::kFreeDiamonds },
    { Deeds::kSpent, MissionType::SpendDiamond, Rewards::kPaidDiamonds },
    { Deeds::kCoinsCollected, MissionType::CollectIdleGold },
    { Deeds::kUnitLevelled, MissionType::UpgradeUnit },
    { Deeds::kCoopFought, MissionType::Challenge2VE },
    { Deeds::kChallengeFought, MissionType::JoinDailyChallenge },
    { Deeds::kWorldBossFought, MissionType::JoinWorldBoss },
    { Deeds::kBeastRaised, MissionType::BeastUpgrade },
};

// --- the missions of the day

enum DailyChange { kAllDailies, kDailyReported, kDailyClaimed };

struct Dailies : MissionSteps {
    static constexpr auto kSavedAs = "daily missions";
    void Keep(Keeper& keep) { keep(steps, taken, chests); }
    // Ids of opened chests; they go with the rest of the state when a new day replaces it.
    std::set<int> chests;
};

// Progress, claims and the day's end all have to take the target from here, because the count of a
// gold mission is scaled: a count of 5 with a setting of 1000 gives 5000.
int DailyTarget(const DataMissionNew& row)
{
    constexpr int kGoldRate = 20030; // a setting
    const bool isGold = MissionType(MissionParam::Kind(row.paramList)) == MissionType::SpendBanana;
    return MissionParam::Count(row.paramList) * (isGold ? Rules::Setting(kGoldRate) : 1);
}

ActionParam DailyState(Player& player, DailyChange change)
{
    const Dailies& dailies = player.State<Dailies>();
    std::vector<std::string> missions;
    for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
        // The position stands for the id, so ids must start from 1, while rows may come in any
        // order. With only ids 1 and 3 in the table, the second text stays empty.
        missions.resize(std::max<size_t>(missions.size(), row.id));
        missions[row.id - 1] = Format("{0},{1}", dailies.Step(row.id), dailies.Taken(row.id) ? 1 : 0);
    }
    return { { "missionType", static_cast<int>(change) }, { "missions", Text::Join(missions, ";") } };
}

ActionParam ChestState(Player& player)
{
    std::vector<std::string> taken;
    for (const int chest : player.State<Dailies>().chests) {
        taken.push_back(ToText(chest));
    }
    return { { "taken", Text::Join(taken, ",") }, { "todayLevel", player.Int("today_level") },
        { "yesterdayLevel", player.Int("yesterday_level") } };
}

// The column lists experience by id from 1: id 1 reads element 0, and an id of 0 must not be
// passed. Without a row for today_level, or with an id past the column's end, the result is 0.
int ExperienceFor(const Player& player, Ints DataExp::* column, uint32_t id)
{
    const auto level = Rules::Find<TableExp>(player.Int("today_level"));
    return level && id <= ((*level).*column).size() ? ((*level).*column)[id - 1] : 0;
}

int FirstDaysExperience(const Player& player, uint32_t missionId)
{
    constexpr int kExtras = 30078, kFavoured = 30088; // settings
    int favoured = 0;
    bool isOne = false;
    // A setting of 0 ends the list, so favoured ends up as the number of missions in it.
    while (const int id = Rules::Setting(kFavoured, static_cast<size_t>(favoured))) {
        isOne = isOne || id == static_cast<int>(missionId);
        ++favoured;
    }
    // The day's extra is split evenly among the listed missions: 300 for 4 of them gives 75 each,
    // and a remainder is dropped. Day 1 reads index 0. With an empty list isOne stays false, so
    // there is no division by 0.
    return isOne ? Rules::Setting(kExtras, static_cast<size_t>(player.DayOfLife() - 1)) / favoured : 0;
}

bool AdvanceDaily(Player& player, const DataMissionNew& row, int times)
{
    // The level is tested first, so steps made below unlockLevel are lost and not saved up for
    // later.
    return player.Level() >= row.unlockLevel && player.State<Dailies>().Advance(row.id, times, DailyTarget(row));
}

// Hands the award back instead of presenting it, so a claim and the day's end can share these
// steps.
Rewards::Items TakeDaily(Player& player, const DataMissionNew& row)
{
    player.State<Dailies>().Take(row.id, DailyTarget(row));
    Rewards::Items award = Rewards::FromTable(row.award);
    const int plain = ExperienceFor(player, &DataExp::mission_award_exp, row.id) + FirstDaysExperience(player, row.id);
    // Adds to any experience the table's award already holds; the grade raises only the added
    // part. A plain 100 with a right of 0.5 adds 150.
    award[Rewards::kExperience]
        += ToInt(static_cast<float>(plain) * (1 + GradeRights::Of(player, GradeType::DailyMissionExp)));
    player.Did(Deeds::kMissionDone, 1, static_cast<int>(row.id));
    return award;
}

ActionParam ReportOrClaimDaily(Call& call)
{
    Player& player = call.Who();
    const DataMissionNew& row = Need(Rules::Find<TableMissionNew>(call.Int("missionId")));
    // Any value other than kDailyClaimed is treated as a report. For kinds counted through deeds,
    // the report changes nothing and merely fetches the state.
    if (call.Int("missionType") != kDailyClaimed) {
        if (!IsCountedHere(MissionParam::Kind(row.paramList))) {
            AdvanceDaily(player, row, call.Int("step"));
        }
        return DailyState(player, kDailyReported);
    }
    Rewards::Present(call, TakeDaily(player, row));
    return DailyState(player, kDailyClaimed);
}

// Only taken missions give liveness, reached ones don't, and opening a chest doesn't spend it:
// with 60 gathered, chests at 30 and at 60 both open, once each.
bool CanOpen(const Player& player, const DataLiveness& chest)
{
    const Dailies& dailies = player.State<Dailies>();
    int liveness = 0;
    for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
        liveness += dailies.Taken(row.id) ? row.liveness : 0;
    }
    return liveness >= chest.liveness && !dailies.chests.contains(static_cast<int>(chest.id));
}

Rewards::Items OpenChest(Player& player, const DataLiveness& chest)
{
    // A client's claim has no other check than this; the day's end asks CanOpen beforehand to skip
    // the chests that stay shut.
    Require(CanOpen(player, chest));
    player.State<Dailies>().chests.insert(static_cast<int>(chest.id));
    Rewards::Items award = Rewards::FromTable(chest.awardList);
    // Unlike the experience in TakeDaily, this isn't raised by the grade.
    award[Rewards::kExperience] += ExperienceFor(player, &DataExp::mission_active_exp, chest.id);
    player.Did(Deeds::kLivenessChestTaken, 1, static_cast<int>(chest.id));
    return award;
}

ActionParam TakeLivenessChest(Call& call)
{
    Rewards::Present(call, OpenChest(call.Who(), Need(Rules::Find<TableLiveness>(call.Int("livenessId")))));
    return ChestState(call.Who());
}

// Missions go before chests, since each TakeDaily adds liveness that CanOpen then sees. The awards
// are merged into the caller's untaken, and nothing is presented here.
void TakeAllDailies(Player& player, Rewards::Items& untaken)
{
    if (!HasOpened(player, UnLockType::Mission)) {
        return;
    }
    const Dailies& dailies = player.State<Dailies>();
    for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
        if (dailies.Step(row.id) >= DailyTarget(row) && !dailies.Taken(row.id)) {
            Rewards::Add(untaken, TakeDaily(player, row));
        }
    }
    for (const DataLiveness& chest : Rules::Rows<TableLiveness>()) {
        if (CanOpen(player, chest)) {
            Rewards::Add(untaken, OpenChest(player, chest));
        }
    }
}

void CountForDailies(Player& player, int times, int type)
{
    bool changed = false;
    for (const DataMissionNew& row : Rules::Rows<TableMissionNew>()) {
        changed |= MissionParam::Kind(row.paramList) == type && AdvanceDaily(player, row, times);
    }
    if (changed) {
        player.Push(2417, DailyState(player, kDailyReported));
    }
}

/// The client reports duels only once it shows missions, and those of before count too.
void CountEarlyDuel(Player& player, int times, int)
{
    // This type isn't in kCountedDeeds, so once missions are open the client's reports are
    // accepted for it, and counting the deed as well would double each duel.
    if (!HasOpened(player, UnLockType::Mission)) {
        CountForDailies(player, times, static_cast<int>(MissionType::完成战斗));
    }
}

void PushDailies(Player& player)
{
    player.Push(2417, DailyState(player, kAllDailies));
    player.Push(2418, ChestState(player));
}

// --- the main missions

enum MainMissionKind { kReachStage = 1, kReachLevel, kReachGrade };

struct MainMissions : MissionSteps {
    static constexpr auto kSavedAs = "main missions";
};

/// True when a mission has come further.
bool ReachMain(Player& player, MainMissionKind kind, int value)
{
    MainMissions& missions = player.State<MainMissions>();
    bool changed = false;
    for (const DataMissionMain& row : Rules::Rows<TableMissionMain>()) {
        // Advance wants the steps to add, so the value reached is turned into a difference: at
        // step 12, a value of 15 adds 3.
        changed |= row.missionType == kind
            && missions.Advance(row.missionId, value - missions.Step(row.missionId), row.missionParam.at(1));
    }
    return changed;
}

/// Those that are taken go to the end.
void PushMainMissions(Player& player)
{
    // Only stages come in through a deed; level and grade are caught up here, before the records
    // are built.
    ReachMain(player, kReachLevel, player.Level());
    ReachMain(player, kReachGrade, player.Int("grade_id"));
    const MainMissions& missions = player.State<MainMissions>();
    // Two lists keep the table's order within each group.
    ActionParam::List open, taken;
    for (const DataMissionMain& row : Rules::Rows<TableMissionMain>()) {
        (missions.Taken(row.missionId) ? taken : open).push_back(missions.Record(row.missionId));
    }
    open.insert(open.end(), taken.begin(), taken.end());
    player.Push(2496, { { "Children_1", open } });
}

ActionParam ClaimMainMission(Call& call)
{
    const DataMissionMain& row = Need(Rules::Find<TableMissionMain>(call.Int("missionId")));
    // Has to come before the push below, which sorts the missions by whether they are taken.
    call.Who().State<MainMissions>().Take(row.missionId, row.missionParam.at(1));
    Rewards::Present(call, Rewards::FromTable({ row.missionAward }));
    PushMainMissions(call.Who());
    return {};
}

void AddMainMissions(Answers& answers)
{
    static constexpr int kLastStage = 9000; // the elite stages have higher numbers
    answers.Add(2497, ClaimMainMission);
    answers.onTellOpen += PushMainMissions;
    answers.onVeteran += [](Player& player) {
        ReachMain(player, kReachStage, Veteran::kLastStage);
        ReachMain(player, kReachLevel, player.Level());
        ReachMain(player, kReachGrade, player.Int("grade_id"));
        MainMissions& missions = player.State<MainMissions>();
        // Relies on the three ReachMain calls above, as the filter picks the missions whose step
        // has come up to the target.
        missions.taken = Veteran::Taken<TableMissionMain>(
            [&](const DataMissionMain& row) { return missions.Step(row.missionId) >= row.missionParam.at(1); });
    };
    answers.onAnswered[1005] += [](Call& call) { PushMainMissions(call.Who()); };
    answers.OnDeed(Deeds::kStageWon) += [](Player& player, int, int stage) {
        // Progress is the stage number itself, so without the limit a win at stage 9001 would pass
        // for having reached all the lower ones.
        if (stage <= kLastStage && ReachMain(player, kReachStage, stage)) {
            PushMainMissions(player);
        }
    };
}

}

// Asked before a client's report is accepted, for dailies as well as for goals and the handbook.
// UpgradeUnit is listed and gives true; 完成战斗 isn't and gives false.
bool IsCountedHere(int missionType)
{
    return std::ranges::any_of(
        kCountedDeeds, [=](const auto& counted) { return static_cast<int>(counted.type) == missionType; });
}

void AddMissionAnswers(Answers& answers)
{
    for (const auto& counted : kCountedDeeds) {
        // The reference stays valid after the loop because kCountedDeeds lives as long as the
        // program.
        answers.OnDeed(counted.deed) += [&counted](Player& player, int times, int subject) {
            if (counted.subject == 0 || counted.subject == subject) {
                // Raises a second deed with the same times and the mission type as subject: a
                // kSpent of 50 with subject kGold becomes a kMissionStep of 50 for SpendBanana.
                player.Did(Deeds::kMissionStep, times, static_cast<int>(counted.type));
            }
        };
    }
    answers.Add(2417, ReportOrClaimDaily);
    answers.Add(2418, TakeLivenessChest);
    answers.OnDeed(Deeds::kMissionStep) += CountForDailies;
    answers.OnDeed(Deeds::kDuelFought) += CountEarlyDuel;
    answers.onTell += PushDailies;
    // Has to run before the reset in onNewDay, which wipes the steps and marks it reads.
    answers.onDayEnds += TakeAllDailies;
    answers.onNewDay += [](Player& player) { player.State<Dailies>() = {}; };
    AddMainMissions(answers);
    answers.Accept({ 2041, 2042, 2080, 2086, 2143, 2182, 2434 });
}
