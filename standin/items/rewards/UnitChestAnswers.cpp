#include "families/UnitChestAnswers.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/room/Units.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"

#include <cmath>

namespace {

constexpr int kTimedChest = 2129, kChestContents = 2130;

/// A new player's first chests are plain ones that open sooner.
int FirstChestMinutes(int chestId) { return chestId == 2001 ? 5 : chestId == 2002 ? 15 : 0; }

const DataUnitChest& ChestRow(int chestId)
{
    constexpr int kPlainChest = 1001;
    return Need(Rules::Find<TableUnitChest>(FirstChestMinutes(chestId) > 0 ? kPlainChest : chestId));
}

/// The four places of the yard.
struct ChestPlaces {
    explicit ChestPlaces(Player& player)
        : ids(Text::Split(player.Text("chest_id_data_str"), ","))
        , ends(Text::Split(player.Text("chest_time_data_str"), ","))
    {
        ends.resize(ids.size(), "0");
    }

    ActionParam Save(Player& player) const
    {
        player.Set("chest_id_data_str", Text::Join(ids, ","));
        player.Set("chest_time_data_str", Text::Join(ends, ","));
        return { { "unit_chest_timedata_str", Text::Join(ends, ",") }, { "unit_chest_id_str", Text::Join(ids, ",") } };
    }

    std::vector<std::string> ids, ends; // an end of 0: not started
};

template <class Table> void DrawUnit(Realm& realm, const DataUnitChest& chest, Dict<int, int>& drawn)
{
    constexpr int kR = 3, kSR = 4, kSSR = 5, kThousand = 1000, kCopiesOfR = 4;
    const float luck = static_cast<float>(realm.Draw(0, kThousand - 1)) / kThousand;
    const int quality = luck < chest.SSR_Rate ? kSSR : luck < chest.SSR_Rate + chest.SR_Rate ? kSR : kR;
    std::vector<int> types;
    for (const auto& row : Rules::Rows<Table>()) {
        if (const auto type = static_cast<int>(row.id);
            row.quality == quality && row.item_id > 0 && type <= GameDefines::_infiniteID) {
            types.push_back(type);
        }
    }
    if (!types.empty()) {
        const int type = types[static_cast<size_t>(realm.Draw(0, static_cast<int>(types.size()) - 1))];
        drawn[type] += chest.multi * (quality == kR ? realm.Draw(2, kCopiesOfR) : 1);
    }
}

/// The first copy is the unit itself, each further one a piece towards its next level.
void GiveCopies(Player& player, Units::Kind kind, const Dict<int, int>& drawn)
{
    constexpr int kHeroForm = 10000;
    for (const auto& [type, copies] : drawn) {
        const Maybe<ActionParam> hero = Units::Find(player, kind, type + kHeroForm);
        const bool isNew = !hero && !Units::Find(player, kind, type);
        ActionParam& unit = hero ? *hero : Units::Add(player, kind, type);
        unit.Set("pieceCount", NumberOf(unit, "pieceCount") + copies - (isNew ? 1 : 0));
        Units::Push(player, kind, unit);
    }
}

/// A diamond for every five minutes that were begun.
int SkippingFee(TimeSpan left)
{
    constexpr double kSecondsForOne = 300;
    return static_cast<int>(std::ceil(std::max(left.TotalSeconds(), 0.0) / kSecondsForOne));
}

ActionParam TimedChest(Call& call)
{
    enum Wish { kStart = 1, kFinish = 3, kClaim = 4 };
    enum Means { kDiamonds, kItem, kAdvert };
    constexpr int kMinutesOfHour = 60;
    Player& player = call.Who();
    ChestPlaces places(player);
    const auto slot = static_cast<size_t>(call.Int("index"));
    Require(slot < places.ids.size());
    const int id = NumberOr(places.ids[slot]), wish = call.Int("type"), means = call.Int("skipType");
    const double minutes
        = FirstChestMinutes(id) > 0 ? static_cast<float>(FirstChestMinutes(id)) : ChestRow(id).cd * kMinutesOfHour;
    const DateTime now = ServerTime::Now();
    const DateTime end
        = places.ends[slot] != "0" ? DateTime(NumberOr<int64_t>(places.ends[slot])) : now.AddMinutes(minutes);
    if (wish == kStart) {
        places.ends[slot] = ToText(end.Ticks());
    } else if (wish == kFinish && means != kDiamonds) { // an hour less
        Rewards::Take(player, { { GameDefines::SecondCDItemId, means == kAdvert ? 0 : 1 } });
        places.ends[slot] = ToText(end.AddHours(-1).Ticks());
    } else if (wish == kFinish || (wish == kClaim && end <= now)) {
        Rewards::Take(player, { { Rewards::kPaidDiamonds, SkippingFee(end - now) } });
        UnitChests::Open(call, id);
        places.ids[slot] = places.ends[slot] = "0";
    }
    return places.Save(player);
}

}

void UnitChests::Open(Call& call, int chestId, int count)
{
    constexpr int kAnimalsInChest = 2;
    Player& player = call.Who();
    const DataUnitChest& chest = ChestRow(chestId);
    const Rewards::Items gold = Rewards::FromTable({ { Rewards::kGold, chest.banana_base_award } }, count);
    Dict<int, int> animals, boards;
    for (int draw = 0; draw < count * chest.times; ++draw) {
        for (int i = 0; i < kAnimalsInChest; ++i) {
            DrawUnit<TableAnimals>(call.realm, chest, animals);
        }
        DrawUnit<TableBoards>(call.realm, chest, boards);
    }
    GiveCopies(player, Units::Animal, animals);
    GiveCopies(player, Units::Board, boards);
    Rewards::Give(player, gold);
    player.Did(Deeds::kChestOpened, count, chestId);
    call.PushAfter(kChestContents,
        { { "Children_1", Rewards::Listed(animals, "animal_type_id", "animal_count") },
            { "Children_2", Rewards::Listed(boards, "board_type_id", "board_count") },
            { "money", gold.Get(Rewards::kGold) }, { "awardRate", 1 }, { "isDouble", count > 1 ? 1 : 0 },
            { "chestID", static_cast<int>(chest.id) } });
}

int UnitChests::FreePlace(Player& player)
{
    const ChestPlaces places(player);
    const auto free = std::ranges::find(places.ids, "0");
    return free == places.ids.end() ? -1 : static_cast<int>(free - places.ids.begin());
}

bool UnitChests::Award(Player& player, int chestId)
{
    ChestPlaces places(player);
    const auto free = std::ranges::find(places.ids, "0");
    if (free == places.ids.end()) {
        return false;
    }
    *free = ToText(chestId);
    player.Push(kTimedChest, places.Save(player));
    return true;
}

void AddUnitChestAnswers(Answers& answers) { answers.Add(kTimedChest, TimedChest); }
