/*
 * Works out all that is shown of one chest place from two lists in PlayerShops, the chest ids and
 * their finish times in ticks, both read at the slot's index. A slot keeps nothing but that index,
 * so its answers follow the lists and the clock at the moment of the call. Among the started
 * chests, the earliest finish still ahead marks the one that is opening; later ones wait and
 * earlier ones are opened.
 */
#include "screens/home/chests/ChestSlot.h"

#include "base/Numbers.h"
#include "core/player/PlayerShops.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Boxes.h"
#include "util/Time.h"
#include "util/goods/Prices.h"

namespace {

constexpr int kMinute = 60, kHour = 3600;

/// The first chests of a new player have times of their own.
struct ShortChest {
    int id, row, minutes;
};
// Chest 2001 is shown with row 1001 but takes 5 minutes, while 1007 keeps its own row and has only
// its text from here.
constexpr ShortChest kShortChests[] = { { 2001, 1001, 5 }, { 2002, 1001, 15 }, { 1007, 1007, 15 } };

Maybe<const ShortChest> Short(int id)
{
    const auto found = std::ranges::find(kShortChests, id, &ShortChest::id);
    return found == std::end(kShortChests) ? nullptr : Maybe<const ShortChest>(*found);
}

int ShownAs(int id)
{
    const Maybe<const ShortChest> chest = Short(id);
    return chest ? chest->row : id;
}

/// 0 beyond its end.
template <class T> T EntryAt(const std::vector<T>& list, int index)
{
    // The 0 reads as no chest or not started, so a list shorter than the number of places does no
    // harm.
    return index >= 0 && index < std::ssize(list) ? list[static_cast<size_t>(index)] : 0;
}

int ChestIn(int slot) { return EntryAt(PlayerShops::Instance().UnitChestIDList, slot); }
/// In ticks; 0 for a chest that wasn't started.
int64_t FinishOf(int slot) { return EntryAt(PlayerShops::Instance().UnitChestFinishedTimeDataList, slot); }

/// The earliest finish after `after`; -1 when there is none.
int64_t NextFinish(int64_t after)
{
    // With `after` at 100 and times 0, 250 and 180, it goes -1, 250, 180. An `after` of -1 would
    // let the 0 of an unstarted chest through, so callers check IsOpening before they pass on
    // FirstFinish.
    int64_t next = -1;
    for (const int64_t time : PlayerShops::Instance().UnitChestFinishedTimeDataList) {
        next = time > after && (next < 0 || time < next) ? time : next;
    }
    return next;
}
int64_t FirstFinish() { return NextFinish(Util::GetCurrentDateTime().Ticks()); }

int FullSeconds(const ChestSlot& slot)
{
    // 2001 gives 5 * 60 = 300 seconds; a chest that is its own row goes by the row's hours below.
    if (const Maybe<const ShortChest> chest = Short(ChestIn(slot.index)); chest && chest->row != chest->id) {
        return chest->minutes * kMinute;
    }
    return slot.Row() ? ToInt(slot.Row()->cd * kHour) : 0;
}

}

bool ChestSlot::IsOpening() { return FirstFinish() > 0; }

bool ChestSlot::IsHaveBox()
{
    return std::ranges::any_of(PlayerShops::Instance().UnitChestIDList, [](int id) { return id > 0; });
}

ChestSlot::State ChestSlot::GetState() const
{
    if (ChestIn(index) < 1) {
        return State::Empty;
    }
    if (IsStarted() && Finish() <= Util::GetCurrentDateTime()) {
        return State::Opened;
    }
    // A started chest behind the earliest is Waiting too, just like one that wasn't started.
    return IsStarted() && FinishOf(index) == FirstFinish() ? State::Opening : State::Waiting;
}

bool ChestSlot::IsStarted() const { return ChestIn(index) > 0 && FinishOf(index) > 0; }

bool ChestSlot::IsNextInLine() const
{
    return PlayerShops::Instance().RestAutoChestDays > 0 && IsOpening() && FinishOf(index) == NextFinish(FirstFinish());
}

DateTime ChestSlot::Finish() const { return DateTime(FinishOf(index)); }

/// With the month card, one that waits for others costs its own time only.
int ChestSlot::GetSkipFee() const
{
    const int64_t finish = FinishOf(index);
    const bool queues = PlayerShops::Instance().RestAutoChestDays > 0 && IsOpening() && finish > FirstFinish();
    // If the first ends in 1 hour and this one, with a cd of 4, in 5 hours, the fee is for 4. An
    // unstarted chest has no finish and also pays for its full time.
    const int left = finish > 0 && !queues ? ToInt(-Util::GetDeltaTime(finish)) : FullSeconds(*this);
    return Prices::OfWaiting(left);
}

int ChestSlot::ShownId() const { return ShownAs(ChestIn(index)); }

Maybe<const DataUnitChest> ChestSlot::Row() const
{
    return TableUnitChest::Instance()[static_cast<uint32_t>(ShownId())];
}

std::string ChestSlot::Duration(int hourText, int minuteText) const
{
    if (const Maybe<const ShortChest> chest = Short(ChestIn(index))) {
        return Kit::Words(minuteText, chest->minutes);
    }
    const float hours = Row() ? Row()->cd : 0;
    // A cd of 0.5 is told as 30 minutes.
    return hours >= 1 ? Kit::Words(hourText, hours) : Kit::Words(minuteText, hours * kMinute);
}
