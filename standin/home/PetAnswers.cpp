/*
 * Answers a player's requests about the wishes of his animals, his pond and bowl, and the missions
 * by which an animal grows. Wishes and container levels lie in the saved PetCare state, while
 * growth lies in the animal records as growStep and missions. A wish is changed first and told
 * afterwards, to the client through WishState and to friends through TellFriendsOfWishes. The
 * pond's gold is stored nowhere: PondGold works it out from the time since pondEmptied, so a
 * change of level has to carry the gathered gold over. AddPetAnswers ties all this to actions,
 * logins, new days and deeds.
 */
#include "families/PetAnswers.h"
#include "settings/Animals.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/home/Bowl.h"
#include "standin/home/Yard.h"
#include "standin/missions/MissionSteps.h"
#include "standin/room/Units.h"
#include "standin/social/friends/Friends.h"
#include "tables/collections/PetTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/room/UnitLevelTables.h"
#include "util/text/ServerText.h"

namespace {

struct PetCare {
    static constexpr auto kSavedAs = "pet care";
    void Keep(Keeper& keep) { keep(wishes, pondLevel, bowlLevel, pondEmptied); }
    // The value is the id of a row in TablePassivityNeed.
    std::map<int, int> wishes; // by animal
    int pondLevel = 1, bowlLevel = 1;
    // Gold is counted from here. RaiseContainer moves it, so it isn't always the moment of the
    // last emptying.
    DateTime pondEmptied;
};

// Sends a table's gold figure through the conversion that rewards get, so that the pond's limit
// and the upgrade prices are in the unit of Take and Give.
int GoldOfTable(int amount) { return Rewards::FromTable({ { Rewards::kGold, amount } }).Get(Rewards::kGold); }

// --- wishes

ActionParam WishState(Player& player)
{
    ActionParam::List wishes;
    for (const auto& [animal, wish] : player.State<PetCare>().wishes) {
        // No time is kept with a wish, so its start is the moment of telling.
        wishes.push_back({ { "id", wish }, { "typeId", animal }, { "startTime", ServerTime::Now() } });
    }
    return { { "Children_1", wishes } };
}

// Sends each friend the whole list as it is now, so call it after the change.
void TellFriendsOfWishes(const Player& player)
{
    for (const int id : Friends::Of(player)) {
        Need(player.realm.Find(id)).Push(2489, { { "id", player.id }, { "Children", Friends::WishesOf(player) } });
    }
}

/// Each morning one of his animals thinks of something: the piglet, where it has joined him. Each invented player's
/// yard has one.
void MakeWish(Player& player)
{
    constexpr int kPiglet = Animals::Type(Species::Piglet);
    const auto wishes = Rules::Rows<TablePassivityNeed>();
    // Without rows the remainder below would divide by zero.
    if (!HasOpened(player, UnLockType::Passivity) || wishes.empty()) {
        return;
    }
    const auto& animals = player.List(Units::kAnimals);
    const Maybe<ActionParam> piglet = Units::FindInEitherForm(player, Units::Animal, kPiglet);
    // A piglet in either form comes first, then the first animal in the list. The plain piglet
    // type stands in when there is no animal or the player is invented.
    const int animal = piglet                    ? NumberOf(*piglet, "typeId")
        : animals.empty() || player.IsInvented() ? kPiglet
                                                 : NumberOf(animals.front(), "typeId");
    // The wishes take turns by day: with 5 rows, day 7 picks index 2.
    const auto& wish = wishes[static_cast<size_t>(player.DayOfLife()) % wishes.size()];
    // Replaces the whole map, so a wish left from yesterday is gone.
    player.State<PetCare>().wishes = { { animal, static_cast<int>(wish.id) } };
    player.Push(2414, WishState(player));
    TellFriendsOfWishes(player);
}

ActionParam GrantPetWish(Call& call)
{
    constexpr int kThanks = 100;
    Player& player = call.Who();
    std::map<int, int>& wishes = player.State<PetCare>().wishes;
    const int animal = call.Int("actorID");
    // Must come before wishes[animal], which would insert a wish 0 for an animal that has none.
    Require(wishes.contains(animal));
    const DataPassivityNeed& wish = Need(Rules::Find<TablePassivityNeed>(wishes[animal]));
    Rewards::Take(player, { { wish.needItemId, 1 } });
    wishes.erase(animal);
    const Rewards::Items award = Rewards::FromTable({ { wish.awardId, kThanks } });
    Rewards::Give(player, award);
    player.Did(Deeds::kAnimalCaredFor, 1, animal);
    call.PushAfter(2414, WishState(player));
    TellFriendsOfWishes(player);
    // FromTable may convert kThanks, so the count comes from the award itself.
    return { { "itemId", wish.awardId }, { "count", award.Get(wish.awardId) }, { "typeId", animal } };
}

// The client names the wish, not the animal. An id that matches nothing changes nothing, and the
// answer is still the current state.
ActionParam TurnWishDown(Call& call)
{
    std::erase_if(
        call.Who().State<PetCare>().wishes, [&](const auto& wish) { return wish.second == call.Int("passivityId"); });
    TellFriendsOfWishes(call.Who());
    return WishState(call.Who());
}

// --- the pond and the bowl

constexpr double kMinute = 60; // in which it gathers what the table says

// Computes the gold from elapsed time at the current level's rate. With goldSec 30, 120 seconds
// give 120 * 30 / 60 = 60. The clamp keeps it at 0 if the clock was set back, and at the table's
// limit once the pond is full.
int PondGold(Player& player)
{
    const PetCare& care = player.State<PetCare>();
    const DataPetWater& pond = Need(Rules::Find<TablePetWater>(care.pondLevel));
    const double gathered = (ServerTime::Now() - care.pondEmptied).TotalSeconds() * pond.goldSec / kMinute;
    return ToInt(std::clamp<double>(gathered, 0, GoldOfTable(pond.goldMax)));
}

// The inverse of PondGold below its limit: 60 gold at goldSec 30 take 120 seconds.
double SecondsToGather(Player& player, int gold)
{
    const DataPetWater& pond = Need(Rules::Find<TablePetWater>(player.State<PetCare>().pondLevel));
    return kMinute * gold / pond.goldSec;
}

void PushContainers(Player& player)
{
    player.Push(2452, { { "level", player.State<PetCare>().pondLevel }, { "saveMoney", PondGold(player) } });
    player.Push(2455, { { "level", player.State<PetCare>().bowlLevel } });
}

// Serves both pond and bowl: Level says which field of PetCare is raised, and Table has its rows.
// The growth steps of all animals together must reach needGrowth, and a row without a nextLevel
// can't be raised.
template <class Table, int PetCare::* Level> ActionParam RaiseContainer(Call& call)
{
    Player& player = call.Who();
    const auto& row = Need(Rules::Find<Table>(player.State<PetCare>().*Level));
    int grown = 0;
    for (const ActionParam& animal : player.List(Units::kAnimals)) {
        grown += NumberOf(animal, "growStep");
    }
    Require(row.nextLevel > 0 && grown >= row.needGrowth);
    Rewards::Take(player, { { Rewards::kGold, GoldOfTable(row.upgradeCost) } });
    // Read before the level changes, because PondGold uses the rate of the level that is set.
    const int gathered = PondGold(player);
    player.State<PetCare>().*Level = row.nextLevel;
    // Backdates the pond so that it holds the same gold at the new rate. If 60 gold were gathered
    // and goldSec is now 60, it starts 60 seconds ago. For the bowl the rate is unchanged, and so
    // is the gold.
    player.State<PetCare>().pondEmptied = ServerTime::Now().AddSeconds(-SecondsToGather(player, gathered));
    PushContainers(player);
    return {};
}

ActionParam EmptyPond(Call& call)
{
    Player& player = call.Who();
    // Has to be read before pondEmptied is reset, or it would be 0.
    const int gold = PondGold(player);
    player.State<PetCare>().pondEmptied = ServerTime::Now();
    Rewards::Give(player, { { Rewards::kGold, gold } });
    player.Did(Deeds::kCoinsCollected, gold > 0);
    PushContainers(player);
    player.realm.After(SecondsToGather(player, gold), [&player] { PushContainers(player); }); // as much is there again
    constexpr int kOfPond = 3;
    call.PushAfter(2457, { { "money", gold }, { "kind", kOfPond } });
    return {};
}

// --- growing; an animal keeps its missions as "id,step,taken;…"

enum GrowthColumn { kGrowthMission, kGrowthStep, kGrowthTaken };

IntLists GrowthMissions(const ActionParam& animal)
{
    return ServerText::Entries(animal.Get<std::string>("missions"), 3);
}

// Writes the list back in the format that GrowthMissions reads, then pushes the animal.
void KeepGrowthMissions(Player& player, ActionParam& animal, const IntLists& missions)
{
    std::string text;
    for (const Ints& mission : missions) {
        text += Format("{0},{1},{2};", mission[kGrowthMission], mission[kGrowthStep], mission[kGrowthTaken]);
    }
    animal.Set("missions", text);
    Units::Push(player, Units::Animal, animal);
}

// Overwrites the old missions with the three of this level, none begun or taken. It doesn't push;
// the callers do.
void BeginGrowthStage(ActionParam& animal, const DataActorGrowth& row)
{
    animal.Set("growStep", row.growLevel);
    animal.Set("missions", Format("{0},0,0;{1},0,0;{2},0,0;", row.mission_1, row.mission_2, row.mission_3));
}

void BeginGrowing(Player& player)
{
    for (ActionParam& animal : player.Records(Units::kAnimals)) {
        // Only an animal at step 0 begins, so running this at every login leaves progress alone.
        // One without a growth row for level 1 is passed over.
        if (const auto first = Yard::GrowthRow(animal, 1); first && NumberOf(animal, "growStep") == 0) {
            BeginGrowthStage(animal, *first);
            Units::Push(player, Units::Animal, animal);
        }
    }
}

/// For every animal that has a mission which `counts` accepts.
void AdvanceGrowth(Player& player, int times, const std::function<bool(const DataActorGrowthMission&)>& counts)
{
    for (ActionParam& animal : player.Records(Units::kAnimals)) {
        IntLists missions = GrowthMissions(animal);
        bool changed = false;
        for (Ints& mission : missions) {
            const auto& row = Need(Rules::Find<TableActorGrowthMission>(mission[kGrowthMission]));
            // Never goes past what the mission asks for: at 4 of 5, a report of 3 adds 1. A
            // finished mission gains 0 and is skipped. RewardOrGrow relies on the step stopping
            // exactly at the count.
            const int gain = std::min(times, MissionParam::Count(row.paramList) - mission[kGrowthStep]);
            if (gain > 0 && counts(row)) {
                mission[kGrowthStep] += gain;
                changed = true;
            }
        }
        if (changed) {
            KeepGrowthMissions(player, animal, missions);
        }
    }
}

// Takes entries of mission id and times from the client. Kinds for which IsCountedHere holds are
// ignored, so a report can't advance them; the deed kMissionStep does that.
ActionParam ReportGrowth(Call& call)
{
    for (const Ints& report : ServerText::Entries(call.Text("missionInfoStr"), 2)) {
        AdvanceGrowth(call.Who(), report[1], [&](const auto& row) {
            return int(row.missionID) == report[0] && !IsCountedHere(MissionParam::Kind(row.paramList));
        });
    }
    return {};
}

ActionParam RewardOrGrow(Call& call)
{
    constexpr int kGrow = 2;
    Player& player = call.Who();
    ActionParam& animal = Need(Units::Find(player, Units::Animal, call.Int("actorId")));
    IntLists missions = GrowthMissions(animal);
    if (call.Int("type") == kGrow) {
        const DataActorGrowth& row = Need(Yard::GrowthRow(animal, NumberOf(animal, "growStep")));
        // The next stage replaces the mission list, so each reward must have been taken before.
        Require(std::ranges::all_of(missions, [](const Ints& mission) { return mission[kGrowthTaken] > 0; }));
        BeginGrowthStage(animal, Need(Yard::GrowthRow(animal, row.nextLevel)));
        Units::Push(player, Units::Animal, animal);
        // Earnings depend on growStep, so the pace is settled again after it has changed.
        Yard::FollowPaces(player);
        // The reward belongs to the level just finished, since row was looked up before growStep
        // moved on.
        Rewards::Present(call, Rewards::FromTable({ row.reward }));
        return {};
    }
    const auto& row = Need(Rules::Find<TableActorGrowthMission>(call.Int("missionId")));
    // The search compares all three numbers. For mission 7 with a count of 5 only 7,5,0 fits:
    // 7,4,0 isn't finished and 7,5,1 is already taken.
    const Ints waiting { call.Int("missionId"), MissionParam::Count(row.paramList), 0 };
    const auto mission = std::ranges::find(missions, waiting);
    Require(mission != missions.end());
    (*mission)[kGrowthTaken] = 1;
    KeepGrowthMissions(player, animal, missions);
    Rewards::Present(call, { { row.reward.at(0), row.reward.at(1) } });
    return {};
}

}

Maybe<const DataActorGrowth> Yard::GrowthRow(const ActionParam& animal, int level)
{
    // Types 10007 and 20007 both give 10007.
    const int kind = 10000 + NumberOf(animal, "typeId") % 10000; // a hero grows as its plain form
    return Rules::First<TableActorGrowth>(
        [=](const DataActorGrowth& row) { return row.animalID == kind && row.growLevel == level; });
}

const DataPetFood& BowlOf(Player& player) { return Need(Rules::Find<TablePetFood>(player.State<PetCare>().bowlLevel)); }

// Gives the wish and the animal under two field names each, and unlike WishState no start time.
ActionParam::List Friends::WishesOf(const Player& player)
{
    ActionParam::List wishes;
    for (const auto& [animal, wish] : player.State<PetCare>().wishes) {
        wishes.push_back(
            { { "id", wish }, { "typeId", animal }, { "passivityId", wish }, { "passivityTypeId", animal } });
    }
    return wishes;
}

void Yard::SettleIn(Player& player)
{
    BeginGrowing(player);
    FollowPaces(player);
}

// Moves the entry to the new key and keeps its wish. Nothing is told if the animal had none. If
// the heir already has a wish, insert keeps that one and the moved wish is dropped.
void Yard::PassOnWish(Player& player, int animal, int heir)
{
    std::map<int, int>& wishes = player.State<PetCare>().wishes;
    if (auto wish = wishes.extract(animal)) {
        wish.key() = heir;
        wishes.insert(std::move(wish));
        player.Push(2414, WishState(player));
        TellFriendsOfWishes(player);
    }
}

// The guest pays the item and the host's wish ends. No reward is given here; the caller gets the
// item's id.
int Friends::MeetWish(Player& guest, Player& host, int animal)
{
    std::map<int, int>& wishes = host.State<PetCare>().wishes;
    Require(wishes.contains(animal));
    const int item = Need(Rules::Find<TablePassivityNeed>(wishes[animal])).needItemId;
    Rewards::Take(guest, { { item, 1 } });
    wishes.erase(animal);
    host.Push(2414, WishState(host));
    TellFriendsOfWishes(host);
    return item;
}

void AddPetAnswers(Answers& answers)
{
    answers.onInvented += MakeWish;
    answers.Add(2413, GrantPetWish);
    answers.Add(2414, TurnWishDown);
    answers.Add(2450, ReportGrowth);
    answers.Add(2451, RewardOrGrow);
    answers.Add(2453, RaiseContainer<TablePetWater, &PetCare::pondLevel>);
    answers.Add(2454, EmptyPond);
    answers.Add(2456, RaiseContainer<TablePetFood, &PetCare::bowlLevel>);
    answers.Accept({ 2410, 2411, 2412, 2420 });
    answers.onNewPlayer += BeginGrowing;
    answers.onLogin += BeginGrowing;
    answers.onVeteran += MakeWish;
    answers.onNewDay += MakeWish;
    answers.OnDeed(Deeds::kLevelGained) += [](Player& player, int levels, int level) {
        // The level before the gain decides. If it opens at 10, going from 9 to 11 makes a wish,
        // but going from 11 to 12 doesn't replace today's.
        if (level - levels < OpeningLevel(UnLockType::Passivity)) { // it may have opened just now
            MakeWish(player);
        }
    };
    answers.onTellOpen += [](Player& player) {
        player.Push(2414, WishState(player));
        PushContainers(player);
    };
    answers.OnDeed(Deeds::kMissionStep) += [](Player& player, int times, int type) {
        AdvanceGrowth(player, times, [type](const auto& row) { return MissionParam::Kind(row.paramList) == type; });
    };
}
