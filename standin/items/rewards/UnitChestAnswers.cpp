/*
 * Runs the chests that unlock by time in the yard, and draws the units and gold that come out of a
 * chest. The places are kept as two comma-separated texts of the player, chest ids and end times.
 * ChestPlaces parses them, is changed in memory, and writes them back only in Save, which also
 * builds the reply. TimedChest starts, hastens and claims chests, and hands a finished one to
 * UnitChests::Open. That collects all draws first, then gives the units and the gold and queues
 * the message with the contents.
 */
#include "families/UnitChestAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/home/Yard.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/room/Units.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "util/goods/Prices.h"
#include "util/text/ChatText.h"

#include <climits>

namespace {

constexpr int kTimedChest = 2129, kChestContents = 2130;

/// A new player's first chests are plain ones that open sooner.
int FirstChestMinutes(int chestId) { return chestId == 2001 ? 5 : chestId == 2002 ? 15 : 0; }

Maybe<const DataUnitChest> FindChest(int chestId)
{
    constexpr int kPlainChest = 1001;
    // The first chests 2001 and 2002 share the row of chest 1001; only their unlocking time
    // differs.
    return Rules::Find<TableUnitChest>(FirstChestMinutes(chestId) > 0 ? kPlainChest : chestId);
}
const DataUnitChest& ChestRow(int chestId) { return Need(FindChest(chestId)); }

/// From the start of a chest to its end.
TimeSpan UnlockingTime(int chestId)
{
    constexpr double kMinute = 60, kHour = 3600;
    const int minutes = FirstChestMinutes(chestId);
    // The table's cd is in hours, the first chests' time in minutes: chest 2001 takes 5 * 60 = 300
    // seconds, and a cd of 3 makes 10800.
    return TimeSpan::FromSeconds(minutes > 0 ? minutes * kMinute : ChestRow(chestId).cd * kHour);
}

/// The four places of the yard.
struct ChestPlaces {
    explicit ChestPlaces(Player& player)
        : ids(Text::Split(player.Text("chest_id_data_str"), ","))
        , ends(Text::Split(player.Text("chest_time_data_str"), ","))
    {
        // Both lists must be equally long, because one slot number indexes both. Missing ends
        // count as not started.
        ends.resize(ids.size(), "0");
        DrawBack();
    }

    int Chest(size_t slot) const { return NumberOr(ids[slot]); }
    DateTime End(size_t slot) const { return DateTime(NumberOr<int64_t>(ends[slot])); }
    void SetEnd(size_t slot, DateTime end) { ends[slot] = ToText(end.Ticks()); }

    /// The clock may have been set back: none ends later than after its own time and that of those before it.
    void DrawBack()
    {
        std::vector<size_t> started;
        for (size_t slot = 0; slot < ends.size(); ++slot) {
            // Empty places and unknown chests are left out, since UnlockingTime would refuse a
            // chest that has no row.
            if (ends[slot] != "0" && FindChest(Chest(slot))) {
                started.push_back(slot);
            }
        }
        std::ranges::sort(started, {}, [this](size_t slot) { return End(slot); });
        double wait = 0;
        for (const size_t slot : started) {
            // The wait grows along the queue, by end and not by place. With chests of 3 and 8
            // hours, the first may end at most 3 hours from now and the second at most 11.
            wait += UnlockingTime(Chest(slot)).TotalSeconds();
            SetEnd(slot, ServerTime::NotLater(End(slot), wait));
        }
    }

    /// The month card's opener starts the chests that wait, one after the other.
    void StartWaiting()
    {
        DateTime free = ServerTime::Now();
        for (size_t slot = 0; slot < ends.size(); ++slot) {
            // Finds when the last running chest ends. At 12:00, with one that runs until 13:00,
            // waiting chests of 3 and 8 hours get the ends 16:00 and 24:00.
            free = std::max(free, End(slot));
        }
        for (size_t slot = 0; slot < ids.size(); ++slot) {
            if (Chest(slot) > 0 && ends[slot] == "0") {
                SetEnd(slot, free = free + UnlockingTime(Chest(slot)));
            }
        }
    }

    /// A started chest ends sooner, and so do those that follow it.
    void Hasten(size_t slot, TimeSpan saved)
    {
        // Taken as a copy before the loop, which moves this slot's own end too. For a chest that
        // hasn't started the loop does nothing; otherwise its end of 0 would match every place.
        const DateTime end = End(slot);
        for (size_t each = 0; each < ends.size() && end > DateTime(); ++each) {
            if (End(each) >= end) {
                SetEnd(each, End(each) - saved);
            }
        }
    }

    ActionParam Save(Player& player)
    {
        // With days left on the opener, waiting chests are started before anything is written, so
        // a chest that was just put into its place is started by the same call.
        if (player.Int("RestAutoChestDays") > 0) {
            StartWaiting();
        }
        player.Set("chest_id_data_str", Text::Join(ids, ","));
        player.Set("chest_time_data_str", Text::Join(ends, ","));
        return { { "unit_chest_timedata_str", Text::Join(ends, ",") }, { "unit_chest_id_str", Text::Join(ids, ",") } };
    }

    std::vector<std::string> ids, ends; // an end of 0: not started
};

enum Quality { kR = 3, kSR, kSSR };

/// Every other draw is for his team, if the quality has one of it: its levels would stand still if all copies were
/// spread over everybody.
void FavourTeam(Player& player, Units::Kind kind, std::vector<int>& types)
{
    std::set<int> hanging;
    for (const Units::Hung& unit : Units::InFormation(player, kind)) {
        // Types are compared in their plain form, so a unit that hangs in another form still
        // counts for its type.
        hanging.insert(Units::PlainForm(unit.type));
    }
    std::vector<int> own;
    std::ranges::copy_if(types, std::back_inserter(own), [&](int type) { return hanging.contains(type); });
    // The other half of the draws still picks from all types, his own included. With 2 of 10 types
    // in the team, one of them comes up in 1/2 + 1/2 * 2/10 = 60% of the draws.
    if (!own.empty() && player.realm.Draw(0, 1) == 0) {
        types = std::move(own);
    }
}

/// Copies of one unit. False when the player's league has none of this quality yet.
template <class Table>
bool DrawUnit(Player& player, Units::Kind kind, int chestId, Quality quality, int copies, Dict<int, int>& drawn)
{
    // The epic chest ignores the league, so that every unlock_group passes. Otherwise a grade
    // below 1 counts as 1.
    const int grade = chestId == ShopPrices::kEpicChest ? INT_MAX : std::max(player.Int("grade_id"), 1);
    std::vector<int> types;
    for (const auto& row : Rules::Rows<Table>()) {
        const bool inChests = row.unlock_type == 1 || row.unlock_type == 2;
        if (const auto type = static_cast<int>(row.id); row.quality == quality && row.item_id > 0 && inChests
            && row.unlock_group <= grade && type <= GameDefines::_infiniteID) {
            types.push_back(type);
        }
    }
    if (types.empty() || copies == 0) {
        return false;
    }
    FavourTeam(player, kind, types);
    // All copies of one call go to a single type. They are added, as the same type may come up
    // again in a later draw.
    drawn[types[static_cast<size_t>(player.realm.Draw(0, static_cast<int>(types.size()) - 1))]] += copies;
    return true;
}

/// The shop tells how many cards of each quality are in a chest, so chance decides only whose they are.
int CopiesOf(Realm& realm, const DataUnitChest& chest, Quality quality, float luck = 1)
{
    constexpr int kUnits = 3, kCopiesOfR = 3, kPrecision = 1000;
    const float share = quality == kSSR ? chest.SSR_Rate * luck
        : quality == kSR                ? chest.SR_Rate * luck
                                        : (1 - chest.SR_Rate - chest.SSR_Rate) * kCopiesOfR;
    // Works in thousandths and lets chance decide the fraction. With an SSR_Rate of 0.05, a multi
    // of 1 and no luck this is 150, so 150 of 1000 draws reach one card. An R share of 2.25 gives
    // 6750: 6 cards for certain and a seventh in 750 of 1000 draws. Luck leaves the R cards alone.
    const int thousandths = ToInt(share * static_cast<float>(kUnits * chest.multi * kPrecision));
    return (thousandths + realm.Draw(0, kPrecision - 1)) / kPrecision;
}

/// The first copy is the unit itself, each further one a piece towards its next level.
void GiveCopies(Player& player, Units::Kind kind, const Dict<int, int>& drawn)
{
    bool someoneJoined = false;
    for (const auto& [type, copies] : drawn) {
        const Maybe<ActionParam> owned = Units::FindInEitherForm(player, kind, type);
        const bool isNew = !owned;
        ActionParam& unit = owned ? *owned : Units::Add(player, kind, type);
        // Three copies of a new unit make the unit and 2 pieces, three of an owned one make 3
        // pieces.
        unit.Set("pieceCount", NumberOf(unit, "pieceCount") + copies - (isNew ? 1 : 0));
        Units::Push(player, kind, unit);
        someoneJoined |= isNew && kind == Units::Animal;
    }
    if (someoneJoined) {
        Yard::SettleIn(player);
    }
}

ActionParam TimedChest(Call& call)
{
    enum Wish { kStart = 1, kFinish = 3, kClaim = 4 };
    enum Means { kDiamonds, kItem, kAdvert };
    constexpr int kHourglassSeconds = 20054; // setting
    Player& player = call.Who();
    ChestPlaces places(player);
    const auto slot = static_cast<size_t>(call.Int("index"));
    Require(slot < places.ids.size());
    const int id = places.Chest(slot), wish = call.Int("type"), means = call.Int("skipType");
    const DateTime now = ServerTime::Now();
    // A chest that isn't started is treated as if it started now. A started one keeps its end, so
    // a repeated start changes nothing.
    const DateTime end = places.ends[slot] != "0" ? places.End(slot) : now + UnlockingTime(id);
    const TimeSpan left = std::clamp(end - now, TimeSpan(), UnlockingTime(id)); // without its wait for others
    if (wish == kStart) {
        places.SetEnd(slot, end);
    } else if (wish == kFinish && means != kDiamonds) {
        Rewards::Take(player, { { GameDefines::SecondCDItemId, means == kAdvert ? 0 : 1 } });
        places.Hasten(slot, std::min(left, TimeSpan::FromSeconds(Rules::Setting(kHourglassSeconds))));
    } else if (wish == kFinish || (wish == kClaim && end <= now)) {
        // The end may include the wait for chests ahead. For one of 8 hours behind one with 2
        // hours left, he pays for 8 hours with the opener and for 10 without. A claim only gets
        // here once the end has passed, so the time paid is zero.
        const TimeSpan paid = player.Int("RestAutoChestDays") > 0 ? left : std::max(end - now, TimeSpan());
        Rewards::Take(player, { { Rewards::kPaidDiamonds, Prices::OfWaiting(ToInt<int64_t>(paid.TotalSeconds())) } });
        // The chests behind move up by this one's own time. This needs its end, so it has to come
        // before the place is cleared.
        places.Hasten(slot, left);
        UnitChests::Open(call, id);
        places.ids[slot] = places.ends[slot] = "0";
    }
    return places.Save(player);
}

}

void UnitChests::Open(Call& call, int chestId, int count, float luck)
{
    Player& player = call.Who();
    const DataUnitChest& chest = ChestRow(chestId);
    const auto& grade = Need(Rules::Find<TableChampionConfig>(std::max(player.Int("grade_id"), 1)));
    const Rewards::Items gold = Rewards::FromTable({ { Rewards::kGold, Util::CoinsInChest(chest, grade) } }, count);
    Dict<int, int> animals, boards;
    const auto draw = [&](Units::Kind kind, Quality quality, int copies) {
        return kind == Units::Animal ? DrawUnit<TableAnimals>(player, kind, chestId, quality, copies, animals)
                                     : DrawUnit<TableBoards>(player, kind, chestId, quality, copies, boards);
    };
    for (int i = 0; i < count * chest.times; ++i) {
        // The R cards are split over three draws, each for one unit: 7 cards make 2 and 2 for
        // animals and 3 for a board. The board takes the remainder.
        const int plain = CopiesOf(player.realm, chest, kR), third = plain / 3;
        draw(Units::Animal, kR, third);
        draw(Units::Animal, kR, third);
        draw(Units::Board, kR, plain - 2 * third);
        for (const Quality quality : { kSR, kSSR }) {
            const int copies = CopiesOf(player.realm, chest, quality, luck);
            // One time in three the cards go to a board. If that kind has no unit of this quality
            // for him, the other kind is tried.
            const bool board = player.realm.Draw(0, 2) == 0;
            draw(board ? Units::Board : Units::Animal, quality, copies)
                || draw(board ? Units::Animal : Units::Board, quality, copies);
        }
    }
    // Given after all the draws, so each unit is changed and pushed once, with its total.
    GiveCopies(player, Units::Animal, animals);
    GiveCopies(player, Units::Board, boards);
    Rewards::Give(player, gold);
    player.Did(Deeds::kChestOpened, count, chestId);
    // The message carries the id of the row, so chest 2001 is shown as 1001, while the deed above
    // keeps the id that was asked for.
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
    // The new id is stored only by this Save.
    player.Push(kTimedChest, places.Save(player));
    return true;
}

void UnitChests::TellPlaces(Player& player) { player.Push(kTimedChest, ChestPlaces(player).Save(player)); }

void AddUnitChestAnswers(Answers& answers)
{
    answers.Add(kTimedChest, TimedChest);
    answers.onTell += UnitChests::TellPlaces;
}
