#include "families/YardAnswers.h"
#include "protocol/FieldCodec.h"
#include "settings/ItemSettings.h"
#include "standin/Answers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/guild/club/GuildStudies.h"
#include "standin/home/Bowl.h"
#include "standin/home/Yard.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/room/Units.h"
#include "standin/shops/paying/Payments.h"
#include "tables/collections/PetTables.h"
#include "tables/shops/VipTables.h"
#include "util/GuildSkill.h"

namespace {

// An animal earns a coin in each step, for as long as its bubble holds more; a meal makes it faster for a while.
constexpr int kStep = 10; // seconds

enum Announcement { kIdleIncome = 1, kOfOneAnimal = 2 };

int TypeOf(const ActionParam& animal) { return NumberOf(animal, "typeId"); }
int CoinsOfAStep(const ActionParam& animal) { return std::max(NumberOf(animal, "growStep"), 1); }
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

int CoinsAnHour(const Player& player, const ActionParam& animal)
{
    return ToInt(3600 * Haste(player) * static_cast<float>(CoinsOfAStep(animal)) / kStep);
}

/// In seconds.
double LongestWork(const Player& player)
{
    return 3600 * (1 + player.State<GuildStudies>().ValueOf(Util::HangUpMax)) * VipRights(player).value1;
}

float MealRate(const ActionParam& animal) { return static_cast<float>(NumberOf(animal, "mealPercent")) / 100; }

/// Seconds of the last meal's effect that haven't been paid for.
double MealLeft(const ActionParam& animal)
{
    return std::max((TimeOf(animal, "fastUntil") - TimeOf(animal, "earnsSince")).TotalSeconds(), 0.0);
}

ActionParam Income(const Player& player, const ActionParam& animal)
{
    const DateTime since = TimeOf(animal, "earnsSince");
    ActionParam::List pieces { { { "startTime", since }, { "stepLength", kStep / Haste(player) },
        { "moneyGain", CoinsAnHour(player, animal) } } };
    if (const int left = static_cast<int>(MealLeft(animal)); left > 0) {
        pieces.push_back({ { "startTime", since }, { "duration", left }, { "rate", MealRate(animal) } });
    }
    return { { "typeId", TypeOf(animal) }, { "pieces", pieces } };
}

/// Takes what an animal has earned; it begins anew.
int TakeCoins(const Player& player, ActionParam& animal)
{
    const DateTime now = ServerTime::Now();
    const double worked
        = std::clamp<double>((now - TimeOf(animal, "earnsSince")).TotalSeconds(), 0, LongestWork(player));
    const double extra = std::min(worked, MealLeft(animal)) * MealRate(animal);
    animal.Set("earnsSince", now.Ticks());
    return static_cast<int>((worked + extra) * CoinsAnHour(player, animal) / 3600);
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
    constexpr int kThirstLasts = 600, kThirstyAgain = 2 * 3600; // seconds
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

void Yard::PushIncomes(const Player& player)
{
    ActionParam::List incomes;
    std::ranges::transform(player.List(Units::kAnimals), std::back_inserter(incomes),
        [&](const ActionParam& animal) { return Income(player, animal); });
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
    answers.onLogin += Yard::PushIncomes;
    answers.OnDeed(Payments::kVipRaised) += [](Player& player, int, int) { Yard::PushIncomes(player); };
    answers.onNewDay += MakeHungry;
}
