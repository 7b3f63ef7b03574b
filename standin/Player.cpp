/*
 * Implements a player as a map of named values beside his saved structs. Reading goes through
 * `Find`, while `Edit` hands out a value for change and marks the player as touched. `Push` queues
 * messages in the realm's outbox, and `Did` counts deeds before it tells the listeners.
 */
#include "standin/Player.h"

#include "protocol/FieldCodec.h"
#include "standin/Answers.h"

namespace {

struct DeedCounts {
    static constexpr auto kSavedAs = "deeds";
    void Keep(Keeper& keep) { keep(ever, today, day); }

    std::map<std::string, int64_t> ever, today;
    int day = 0;
};

int64_t CountOf(const std::map<std::string, int64_t>& counts, Deed deed)
{
    const auto found = counts.find(std::string(deed.name));
    return found == counts.end() ? 0 : found->second;
}

}

int NumberOf(const ActionParam& record, std::string_view name) { return FieldCodec::ToNumber<int>(record.Find(name)); }

const ActionParam::Value* Player::Find(std::string_view name) const
{
    const auto found = _values.find(name);
    return found == _values.end() ? nullptr : &found->second;
}

ActionParam::Value& Player::Edit(std::string_view name)
{
    _touched = true;
    return _values[std::string(name)];
}

int64_t Player::Number(std::string_view name) const { return FieldCodec::ToNumber<int64_t>(Find(name)); }

std::string Player::Text(std::string_view name) const
{
    const ActionParam::Value* value = Find(name);
    // A missing value gives an empty text, but one of another kind makes `std::get` throw.
    return value ? std::get<std::string>(*value) : std::string();
}

const ActionParam::List& Player::List(std::string_view name) const
{
    // Static, because the caller gets a reference that must outlive this call.
    static const ActionParam::List kNone;
    const ActionParam::Value* value = Find(name);
    return value ? std::get<ActionParam::List>(*value) : kNone;
}

void Player::SetAll(const ActionParam& values)
{
    for (ActionParam::Row& row : values.ToArray()) {
        Edit(row.name.Text()) = std::move(row.value);
    }
}

int64_t Player::Add(std::string_view name, int64_t change)
{
    // A missing value counts as 0, and too large a cost is not refused: 30 with a change of -50
    // becomes 0. Whoever charges a price must check the amount first.
    const int64_t total = std::max<int64_t>(Number(name) + change, 0);
    Set(name, total);
    return total;
}

ActionParam::List& Player::Records(std::string_view name)
{
    if (!Find(name)) {
        Set(name, ActionParam::List());
    }
    // Goes through `Edit`, so the player counts as touched even if the caller only looks.
    return std::get<ActionParam::List>(Edit(name));
}

Maybe<ActionParam> Player::Record(std::string_view list, std::string_view key, int value)
{
    // The first match wins. A list that is missing is created empty by the search.
    for (ActionParam& record : Records(list)) {
        if (NumberOf(record, key) == value) {
            return record;
        }
    }
    return nullptr;
}

ActionParam Player::Values() const
{
    ActionParam all;
    for (const auto& [name, value] : _values) {
        std::visit([&, &key = name](const auto& held) { all.Set(key, held); }, value);
    }
    return all;
}

std::string Player::Formation() const
{
    // A missing id reads as 0 and gives formation 1; 7 gives 3.
    return Text(Format("formation_info_str{0}", std::clamp(Int("formation_id"), 1, 3)));
}

int Player::DayOfLife() const
{
    // Registered yesterday gives 1 + 1 = 2. A creation day that lies ahead counts as today.
    return std::max(ServerTime::Today() - ServerTime::DayOf(DateTime(Number("RoleCreateTime"))), 0) + 1;
}

void Player::Push(int actionId, const ActionParam& values, Line line) const
{
    // Without a connection the message is dropped, not kept for later.
    if (const int client = line == Line::Game ? gameClient : battleClient; client != kNoClient) {
        realm.outbox.push_back({ client, actionId, values });
    }
}

void Player::Did(Deed deed, int times, int subject)
{
    if (times <= 0) {
        return;
    }
    DeedCounts& counts = State<DeedCounts>();
    // Stores today and compares it with the day before the exchange, so the first deed of a new
    // day empties the daily counts.
    if (const int today = ServerTime::Today(); std::exchange(counts.day, today) != today) {
        counts.today.clear();
    }
    counts.ever[std::string(deed.name)] += times;
    counts.today[std::string(deed.name)] += times;
    // Told after counting, so a listener that asks for `Total` finds this deed included.
    if (const auto listeners = realm.answers.deeds.Find(deed.name)) {
        listeners->Tell(*this, times, subject);
    }
}

int64_t Player::Total(Deed deed) const { return CountOf(State<DeedCounts>().ever, deed); }

int64_t Player::TotalToday(Deed deed) const
{
    const DeedCounts& counts = State<DeedCounts>();
    // Only `Did` empties the daily counts, so until the first deed of a day they are still those
    // of an earlier one.
    return counts.day == ServerTime::Today() ? CountOf(counts.today, deed) : 0;
}
