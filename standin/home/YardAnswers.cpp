#include "families/YardAnswers.h"
#include "protocol/FieldCodec.h"
#include "settings/ItemSettings.h"
#include "standin/Answers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/guild/club/GuildStudies.h"
#include "standin/guild/club/Guilds.h"
#include "standin/home/Bowl.h"
#include "standin/home/Yard.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/room/Units.h"
#include "standin/shops/paying/Payments.h"
#include "tables/collections/PetTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/shops/VipTables.h"
#include "util/GuildSkill.h"

#include <cmath>

namespace {

// An animal of the yard earns in steps, for as long as its bubble holds more; a meal makes it faster for a while. It
// keeps the pace that its client was told until `FollowPaces`, so that no hour is ever paid by a pace that came later.
constexpr int kStep = 10; // seconds
constexpr int kThirstyAgain = 2 * 3600; // seconds

enum Announcement { kIdleIncome = 1, kOfOneAnimal = 2 };

int TypeOf(const ActionParam& animal) { return NumberOf(animal, "typeId"); }
DateTime TimeOf(const ActionParam& animal, std::string_view name)
{
    return DateTime(FieldCodec::ToNumber<int64_t>(animal.Find(name)));
}

const DataVIPNew& VipRights(const Player& player)
{
    return Need(
        Rules::First<TableVIPNew>([&](const DataVIPNew& row) { return row.level == Payments::VipLevel(player); }));
}

/// What the guild, the VIP level and the grade add to an animal's own speed.
float Haste(const Player& player)
{
    return 1 + player.State<GuildStudies>().ValueOf(Util::HangUpAdd) + VipRights(player).value2
        + GradeRights::Of(player, GradeType::AnimalMoney);
}

/// What it keeps from before the clock was set back; true when there was such. Its meal lasts for as long as was left.
bool DrawBack(ActionParam& animal)
{
    const auto draw = [&](const std::string& name, double mostAhead) {
        const DateTime kept = TimeOf(animal, name), drawn = ServerTime::NotLater(kept, mostAhead);
        if (drawn != kept) {
            animal.Set(name, drawn.Ticks());
        }
        return kept - drawn;
    };
    const TimeSpan ofMeal = draw("fastSince", 0);
    if (ofMeal > TimeSpan()) {
        animal.Set("fastUntil", (TimeOf(animal, "fastUntil") - ofMeal).Ticks());
    }
    return std::max({ ofMeal, draw("earnsSince", 0), draw("waterRequestTime", kThirstyAgain) }) > TimeSpan();
}

/// By its growth; who doesn't live in the yard earns nothing.
int CoinsAnHour(const Player& player, const ActionParam& animal)
{
    const auto row = Yard::GrowthRow(animal, std::max(NumberOf(animal, "growStep"), 1));
    const int coins = row ? Rewards::FromTable({ { Rewards::kGold, row->goldGain } }).Get(Rewards::kGold) : 0;
    return row ? ToInt(3600 * Haste(player) * static_cast<float>(coins) / static_cast<float>(row->stepLength)) : 0;
}

/// In seconds.
double LongestWork(const Player& player)
{
    return 3600 * (1 + player.State<GuildStudies>().ValueOf(Util::HangUpMax)) * VipRights(player).value1;
}

float MealRate(const ActionParam& animal) { return static_cast<float>(NumberOf(animal, "mealPercent")) / 100; }

int PaceOf(const Player& player, const ActionParam& animal)
{
    const int told = NumberOf(animal, "coinsAnHour");
    return told > 0 ? told : CoinsAnHour(player, animal);
}

/// When the last meal's effect began that hasn't been paid for.
DateTime MealSince(const ActionParam& animal)
{
    return std::max(TimeOf(animal, "fastSince"), TimeOf(animal, "earnsSince"));
}

ActionParam Income(const Player& player, const ActionParam& animal)
{
    ActionParam::List pieces { { { "startTime", TimeOf(animal, "earnsSince") }, { "stepLength", kStep / Haste(player) },
        { "moneyGain", NumberOf(animal, "coinsAnHour") } } };
    const DateTime fastSince = MealSince(animal);
    if (const double left = (TimeOf(animal, "fastUntil") - fastSince).TotalSeconds(); left >= 1) {
        pieces.push_back({ { "startTime", fastSince }, { "duration", ToInt(left) }, { "rate", MealRate(animal) } });
    }
    return { { "typeId", TypeOf(animal) }, { "pieces", pieces } };
}

/// What waits in its bubble, the begun step too.
double Earned(const Player& player, const ActionParam& animal)
{
    const DateTime now = ServerTime::Now();
    const double worked
        = std::clamp<double>((now - TimeOf(animal, "earnsSince")).TotalSeconds(), 0, LongestWork(player));
    const double fast = (std::min(now, TimeOf(animal, "fastUntil")) - MealSince(animal)).TotalSeconds();
    return (worked + std::max(fast, 0.0) * MealRate(animal)) * PaceOf(player, animal) / 3600;
}

/// It goes on by today's pace, as if it had earned `coins` by it.
void GoOn(const Player& player, ActionParam& animal, double coins)
{
    const DateTime now = ServerTime::Now();
    const int pace = CoinsAnHour(player, animal);
    animal.Set("coinsAnHour", pace);
    animal.Set("earnsSince", now.AddSeconds(pace > 0 ? -3600 * coins / pace : 0).Ticks());
    animal.Set("fastSince", now.Ticks());
}

/// Takes the whole steps that an animal has earned.
int TakeCoins(const Player& player, ActionParam& animal)
{
    constexpr double kSlack = 0.01; // because whole coins come out as 4.9999
    const double earned = Earned(player, animal);
    const double step = PaceOf(player, animal) * kStep / Haste(player) / 3600;
    const int coins = step > 0 ? static_cast<int>(std::floor((earned + kSlack) / step) * step + kSlack) : 0;
    GoOn(player, animal, std::max(earned - coins, 0.0));
    return coins;
}

void PayAndAnnounce(Call& call, int coins, Announcement kind, int animal = 0)
{
    Rewards::Give(call.Who(), { { Rewards::kGold, coins } });
    call.PushAfter(2457, { { "money", coins }, { "kind", kind }, { "actorId", animal } });
}

// --- the animals

ActionParam Collect(Call& call)
{
    ActionParam::List& animals = call.Who().Records(Units::kAnimals);
    ActionParam::List incomes;
    int coins = 0;
    for (int i = 0; i < std::min(call.Int("Count"), static_cast<int>(animals.size())); ++i) {
        const auto animal = std::ranges::find(animals, call.Int(Format("TypeId_{0}", i)), TypeOf);
        if (animal != animals.end()) {
            coins += TakeCoins(call.Who(), *animal);
            incomes.push_back(Income(call.Who(), *animal));
        }
    }
    call.Who().Did(Deeds::kCoinsCollected, coins > 0);
    PayAndAnnounce(call, coins, kIdleIncome);
    return { { "pets", incomes } };
}

/// Also asked for a thirst that went unnoticed; only one that was quenched in time is paid for.
ActionParam Water(Call& call)
{
    constexpr int kThirstLasts = 600; // seconds
    constexpr int kThanks = 50;
    const DateTime now = ServerTime::Now();
    ActionParam& animal = Need(Units::Find(call.Who(), Units::Animal, call.Int("id")));
    const double waited = (now - TimeOf(animal, "waterRequestTime")).TotalSeconds();
    animal.Set("waterRequestTime", now.AddSeconds(kThirstyAgain).Ticks());
    Units::Push(call.Who(), Units::Animal, animal);
    if (waited >= 0 && waited <= kThirstLasts) {
        PayAndAnnounce(call, kThanks, kOfOneAnimal, TypeOf(animal));
        call.Who().Did(Deeds::kAnimalCaredFor, 1, TypeOf(animal));
    }
    return {};
}

ActionParam Feed(Call& call)
{
    ActionParam& animal = Need(Units::Find(call.Who(), Units::Animal, call.Int("id")));
    const int coins = TakeCoins(call.Who(), animal);
    const DataPetFood& bowl = BowlOf(call.Who());
    const GuildStudies& studies = call.Who().State<GuildStudies>();
    animal.Set("fastUntil",
        ServerTime::Now()
            .AddSeconds((1 + studies.ValueOf(Util::HangUpSpeedTime)) * static_cast<float>(bowl.goldTime))
            .Ticks());
    animal.Set(
        "mealPercent", ToInt((1 + studies.ValueOf(Util::HangUpSpeedEffect)) * static_cast<float>(bowl.goldRate)));
    animal.Set("foodCount", NumberOf(animal, "foodCount") + 1);
    call.Who().Did(Deeds::kAnimalCaredFor, 1, TypeOf(animal));
    call.Who().Did(Deeds::kCoinsCollected, coins > 0);
    PayAndAnnounce(call, coins, kOfOneAnimal, TypeOf(animal));
    Units::Push(call.Who(), Units::Animal, animal);
    return Income(call.Who(), animal);
}

void MakeHungry(Player& player)
{
    for (ActionParam& animal : player.Records(Units::kAnimals)) {
        if (NumberOf(animal, "foodCount") > 0) {
            animal.Set("foodCount", 0);
            Units::Push(player, Units::Animal, animal);
        }
    }
}

/// The first request tells that the player has swept over the animals, the second takes the reward for it.
ActionParam SweepLesson(Call& call)
{
    constexpr int kDone = 1, kRewarded = 2;
    constexpr int kReward = 500;
    Player& player = call.Who();
    if (player.Number("collectionType") == kDone) {
        PayAndAnnounce(call, kReward, kIdleIncome);
    }
    player.Set("collectionType", std::min<int64_t>(player.Number("collectionType") + 1, kRewarded));
    return { { "mode", player.Number("collectionType") } };
}

constexpr auto kHairPicked = "hairPickedToday";

/// The pets shed one tuft a day.
ActionParam PickUpHair(Call& call)
{
    constexpr int kTuft = 10;
    Player& player = call.Who();
    if (player.Add(kHairPicked, 1) == 1) {
        player.Set("GetHairTime", ServerTime::Now().Ticks());
        Rewards::Give(player, { { GameDefines::HairItemId, kTuft } });
    }
    return { { "time", player.Number("GetHairTime") } };
}

}

void Yard::FollowPaces(Player& player)
{
    ActionParam::List incomes;
    for (ActionParam& animal : player.Records(Units::kAnimals)) {
        if (DrawBack(animal)) {
            Units::Push(player, Units::Animal, animal);
        }
        if (NumberOf(animal, "coinsAnHour") != CoinsAnHour(player, animal)) {
            GoOn(player, animal, Earned(player, animal));
        }
        if (CoinsAnHour(player, animal) > 0) {
            incomes.push_back(Income(player, animal));
        }
    }
    player.Push(2801, { { "pets", incomes } });
}

void AddYardAnswers(Answers& answers)
{
    constexpr int kPickHair = 2;
    answers.Add(5000, kPickHair, PickUpHair);
    answers.ResetDaily({ kHairPicked });
    answers.Add(2460, SweepLesson);
    answers.Add(2801, Collect);
    answers.Add(2802, Water);
    answers.Add(2803, Feed);
    answers.onTell += Yard::FollowPaces;
    answers.OnDeed(Payments::kVipRaised) += [](Player& player, int, int) { Yard::FollowPaces(player); };
    answers.OnDeed(Guilds::kStudied) += [](Player& player, int, int) { Yard::FollowPaces(player); };
    answers.onNewDay += MakeHungry;
}
