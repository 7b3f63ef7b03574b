/*
 * Fills a fresh player record with starting values, units and formations, for a newcomer, a
 * well-equipped veteran or an invented player. Each of the three starts with FirstValues, and what
 * is set afterwards replaces its defaults. Units come next, because HangUp, called directly or at
 * the end of GrowTo, copies their levels and stars into the formation texts. GrowOlder later
 * raises invented players through the same GrowTo, from a stored day number.
 */
#include "standin/account/NewPlayer.h"

#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/bag/BagCells.h"
#include "standin/room/Units.h"
#include "standin/social/chat/Sayings.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"

namespace {

// The plain board has to be among these: HangUp dereferences what Units::Find returns for it.
constexpr int kFirstBoards[] = { Units::kPlainBoard, 10006, 10012 };
// Animals take these places in list order. The number of places also limits how many animals
// BeginAsInvented draws.
constexpr int kAnimalPlaces[] = { 1, 2, 5, 8, 9, 12 };
constexpr int kPlans = 3; // of formations, each in a shape of its own
constexpr char kGrownOn[] = "grownOn"; // the day of an invented player's last level
// Also the divisor that scatters the starting days: an id's remainder by 8 puts them 0 to 7 days
// back.
constexpr int kDaysForLevel = 8;

constexpr struct {
    Species species;
    int thirstyIn; // minutes
} kFirstAnimals[] = {
    { .species = Species::Sheep, .thirstyIn = 20 },
    { .species = Species::Shiba, .thirstyIn = 45 },
    { .species = Species::Koala, .thirstyIn = 0 },
    { .species = Species::Lion, .thirstyIn = 70 },
    { .species = Species::Turtle, .thirstyIn = 95 },
    { .species = Species::Piglet, .thirstyIn = 120 },
};

/// The first animals on plain boards, as all plans have them.
std::string UnitsText(const ActionParam::List& animals, const ActionParam& board)
{
    // Level and star are copied as numbers, so a text goes stale when its unit changes. Every
    // board place is given the same record and so shows the same level and star.
    const auto entry = [](int place, int type, const ActionParam& unit) {
        return R"({"PosID":)" + ToText(place) + R"(,"TypeID":)" + ToText(type) + R"(,"Level":)"
            + ToText(NumberOf(unit, "level")) + R"(,"Star":)" + ToText(NumberOf(unit, "star")) + "}";
    };
    std::vector<std::string> boards, actors;
    for (const int place : Units::kBoardPlaces) {
        boards.push_back(entry(place, Units::kPlainBoard, board));
    }
    // Extra animals are left out and extra places stay empty: with two animals only places 1 and 2
    // are filled.
    for (size_t i = 0; i < std::min(animals.size(), std::size(kAnimalPlaces)); ++i) {
        actors.push_back(entry(kAnimalPlaces[i], NumberOf(animals[i], "typeId"), animals[i]));
    }
    return R"("boardList":[)" + Text::Join(boards, ",") + R"(],"actorList":[)" + Text::Join(actors, ",") + "]";
}

// Call this after units are added or levelled, since the texts hold copies. All three plans get
// the same units and differ only in their "formationID".
void HangUp(Player& player)
{
    const std::string units
        = UnitsText(player.List(Units::kAnimals), *Units::Find(player, Units::Board, Units::kPlainBoard));
    for (int plan = 1; plan <= kPlans; ++plan) {
        player.Set(Format("formation_info_str{0}", plan), R"({"formationID":)" + ToText(plan) + "," + units + "}");
    }
    player.Set("maxPower", Units::BarePower(player));
}

// `registered` may lie days back, but the chest time counts from now: a veteran of 30 days still
// has his first chest due in five minutes.
ActionParam FirstValues(int id, DateTime registered)
{
    constexpr int kFirstChest = 5; // minutes until it is open
    const DateTime now = ServerTime::Now();
    return {
        // who he is
        { "palyer_id", id },
        { "player_name", Sayings::FirstName(id, LanguageType::ENGLISH) },
        { "palyer_icon", "portrait-cat" },
        { "sex", 1 },
        { "head_frame_id", 1000 },
        { "registerTime", std::to_string(registered.Ticks()) },
        { "RoleCreateTime", registered.Ticks() },
        { "level", 1 },
        { "today_level", 1 },
        { "yesterday_level", 1 },
        { "exp", 0 },
        { "grade_id", 1 },

        // what he owns
        { "money_info", 2'000 },
        { "diamond_info", 300 },
        { "rmbdiamond", 300 },
        { "medal", 500 },
        { "trialTowerCoin", 1000 },
        { "achieveCoin", 100 },
        { "GVGGold", 100 },
        { "OwnEquipmentGrid", 50 },
        { "OwnStoneGrid", 60 }, // one for each kind, as for consumables
        { "OwnConsumptionGrid", 100 },
        { "OwnMaterialGrid", 50 },
        { "vitCount", 120 },

        // formations
        { "formation_id", 1 },
        { "formation_unlock_str", "3" },

        // texts that the client takes apart
        { "battle_talk_str", "1" },
        { "newbeeStr", "500;3100" }, // with these steps done the opening is skipped
        { "gift_id_str", "0,0,0" },
        { "vip_level_str", "0,0" },
        { "vip_buy_times_str", "0,0" },
        { "chest_time_data_str", Format("{0},0,0,0", now.AddMinutes(kFirstChest).Ticks()) },
        { "chest_id_data_str", "2001,1002,1003,0" },
        { "shop_random_item_str", "1,2,3" },
        { "shop_buy_times_str", "0,0,0" },
        { "firstPurchaseAwardStateStrNew", "0,0,0" },
        { "everyDayVitState", "0,0,0" },

        { "rest_other_mode_counts", 5 },
        { "stage_AI_IQ", 10 }, // below the first stage's own
        { "IsAllowedChestNotice", 1 },
    };
}

// Thirst counts from this call and not from registration, so the Koala's 0 means at once and the
// Piglet's 120 two hours from now, for a veteran too.
void AddFirstUnits(Player& player)
{
    for (const auto& animal : kFirstAnimals) {
        Units::Add(player, Units::Animal, Animals::Type(animal.species))
            .Set("waterRequestTime", ServerTime::Now().AddMinutes(animal.thirstyIn).Ticks());
    }
    for (const int type : kFirstBoards) {
        Units::Add(player, Units::Board, type);
    }
}

/// The kinds that a player can get: those that have an item, in their plain form.
template <class Table> std::vector<int> OwnableTypes()
{
    std::vector<int> types;
    for (const auto& row : Rules::Rows<Table>()) {
        if (row.id < Units::kFirstHero && row.item_id > 0) {
            types.push_back(static_cast<int>(row.id));
        }
    }
    return types;
}

/// His units keep step with his level.
void GrowTo(Player& player, int level)
{
    // A table row holds the exp at which its level begins. A missing row counts as 0, and without
    // a next row `gained` stays 0, which keeps `next` from being dereferenced below.
    const auto row = Rules::Find<TableExp>(level), next = Rules::Find<TableExp>(level + 1);
    const int64_t begun = row ? row->upgrade_exp : 0,
                  gained = next && player.IsInvented() ? player.id % 10 : 0; // tenths
    player.SetAll({ { "level", level }, { "today_level", level }, { "yesterday_level", level } });
    // Invented players stand part of the way into their level: id 507 has 7 tenths, so between
    // 1000 and 2000 it gets 1700. Multiplying before dividing keeps the fraction: 3 tenths of 25
    // give 7, not 6.
    player.Set("exp", gained > 0 ? begun + (next->upgrade_exp - begun) * gained / 10 : begun);
    for (const std::string_view list : { Units::kAnimals, Units::kBoards }) {
        for (ActionParam& unit : player.Records(list)) {
            // Half the player's level, but at least 1: level 75 gives 37, and level 1 gives 1
            // instead of 0.
            unit.Set("level", std::max(level / 2, 1));
        }
    }
    // Comes last because the formation texts must show the levels just set.
    HangUp(player);
}

/// The guides go by hundreds; four more stand for the first battles.
std::string AllGuides()
{
    // The result has 204 entries: these four, then 100, 200 and so on up to and including 20000.
    std::vector<std::string> guides { "100000", "200000", "300000", "400000" };
    for (int guide = 100; guide <= 20'000; guide += 100) {
        guides.push_back(ToText(guide));
    }
    return Text::Join(guides, ";");
}

}

void BeginAsNewcomer(Player& player)
{
    player.SetAll(FirstValues(player.id, ServerTime::Now()));
    AddFirstUnits(player);
    HangUp(player);
}

void BeginAsVeteran(Player& player, int days)
{
    constexpr int kLevel = 60, kGrade = 10, kPieces = 100, kBagCells = 300, kPlenty = 50'000;
    // With 30 `days` the registration falls 29 days back, so that today is the thirtieth.
    player.SetAll(FirstValues(player.id, ServerTime::Now().AddDays(1 - days)));
    // Must follow FirstValues, whose name, grade, guide steps and money are replaced here.
    player.SetAll({ { "player_name", Format("Veteran{0}", player.id) }, { "grade_id", kGrade }, { "onlineDays", days },
        { "newbeeStr", AllGuides() }, { "collectionType", 2 }, { "max_win_streak", 9 },
        { "money_info", 100 * kPlenty } });
    for (const char* coins : { "diamond_info", "rmbdiamond", "medal", "achieveCoin", "talentCoin", "trialTowerCoin",
             "jadeCoin", "soulCoin", "magicCoin", "prayCoin", "hoodleCoin", "luckyCoin1", "luckyCoin2", "luckyCoin3",
             "SummonXRCoin", "SummonSSRCoin", "GoldCatCoin", "SilverCatCoin", "CopperCatCoin", "DiceCoin",
             "MissionCoins", "GVGGold", "Lolipop", "Seed", "festivalMoney", "GuildMedalCounts" }) {
        player.Set(coins, kPlenty);
    }
    for (const char* cells : BagCells::kOwned) {
        player.Set(cells, kBagCells);
    }
    AddFirstUnits(player);
    for (const int type : OwnableTypes<TableAnimals>()) {
        Units::Add(player, Units::Animal, type).Set("pieceCount", kPieces);
    }
    for (const int type : OwnableTypes<TableBoards>()) {
        Units::Add(player, Units::Board, type).Set("pieceCount", kPieces);
    }
    // Level 60 puts the units at 30. This also writes the formations, so it has to come after the
    // last unit is added.
    GrowTo(player, kLevel);
}

std::set<int> Veteran::Taken(std::vector<int> reached)
{
    constexpr size_t kWaiting = 2;
    // Cuts from the end of the vector, so callers pass the earliest reward first: 1, 2, 3, 4, 5
    // leave 1, 2, 3. The minimum keeps the unsigned size from wrapping when fewer than two are
    // reached; the result is then empty.
    reached.resize(reached.size() - std::min(reached.size(), kWaiting));
    return { reached.begin(), reached.end() };
}

void BeginAsInvented(Player& player)
{
    constexpr int kHighestLevel = 75, kLevelsForGrade = 5;
    constexpr const char* kPlaces[] = { "中国,上海", "中国,北京", "中国,四川", "中国,广东" };
    Realm& realm = player.realm;
    // Counts from 0 and decides strength: id 501 gets level 75, id 560 gets 16. A much higher id
    // would drive the level below 1.
    const int number = player.id - Invented::kFirstId;
    const int level = kHighestLevel - number;
    player.SetAll(FirstValues(player.id, realm.Opened().AddDays(number / 2)));

    std::vector<int> types = OwnableTypes<TableAnimals>();
    // Draws without repeats, since each drawn type leaves the list. It ends at six animals or when
    // no types are left, which also keeps the range for Draw valid. The favourite and the portrait
    // are overwritten each round, so the last animal drawn supplies both.
    while (!types.empty() && player.List(Units::kAnimals).size() < std::size(kAnimalPlaces)) {
        const auto type = types.begin() + realm.Draw(0, static_cast<int>(types.size()) - 1);
        Units::Add(player, Units::Animal, *type);
        player.Set("favoriteAnimalID", *type);
        player.Set("palyer_icon", Rules::Find<TableAnimals>(*type)->icon);
        types.erase(type);
    }
    // Needed before GrowTo, whose call to HangUp looks this board up.
    Units::Add(player, Units::Board, Units::kPlainBoard);
    GrowTo(player, level);
    // Number 7, for example, has level 68 and so grade 13, formation 7 / 2 % 3 + 1 = 1 and guild 7
    // % 6 + 1 = 2. Numbers from 54 on get guild 0.
    player.SetAll({ { "player_name", Sayings::InventedName(number) }, { "sex", realm.Draw(0, 1) },
        { "player_province", kPlaces[realm.Draw(0, std::ssize(kPlaces) - 1)] }, { "grade_id", level / kLevelsForGrade },
        { "formation_id", number / 2 % kPlans + 1 }, // their shapes differ
        { kGrownOn, ServerTime::Today() - player.id % kDaysForLevel }, // so do the days on which they grow
        { "guildId", number < Invented::kInGuilds ? number % Invented::kGuilds + 1 : 0 } });
}

void GrowOlder(Player& invented)
{
    constexpr int kHighest = 95;
    const int today = ServerTime::Today();
    // Zero counts as not set. The day put in lies at most 7 days back, so the division below gives
    // 0 and no level is gained in this call.
    if (invented.Int(kGrownOn) == 0) { // from an older save
        invented.Set(kGrownOn, today - invented.id % kDaysForLevel);
    }
    // Several levels can come at once after a long pause: 17 days give 2, and the count then
    // starts anew from today. At level 95 the second operand is 0, so nothing more is gained.
    const int levels = std::min((today - invented.Int(kGrownOn)) / kDaysForLevel, kHighest - invented.Level());
    if (levels > 0) {
        GrowTo(invented, invented.Level() + levels);
        invented.Set(kGrownOn, today);
    }
}
