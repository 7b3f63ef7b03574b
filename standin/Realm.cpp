/*
 * Keeps every player by id and moves the shared world along by the server's clock. A new realm is
 * either invented through the listeners in `answers` or copied from one founded at the same
 * moment. After that `CatchUp` drives it: it mends the clock, turns the day, runs the timers that
 * are due and tells the listeners of a new second, in that order. Pushes to clients and the saved
 * states are by-products of these steps, and `Calendar` remembers the day that was last begun.
 */
#include "standin/Realm.h"

#include "engine/storage/Cipher.h"
#include "standin/Answers.h"
#include "standin/account/NewPlayer.h"
#include "standin/events/Activities.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/Sayings.h"

#include <numeric>

namespace {

constexpr int kFirstAccount = 1001;
constexpr int kDaysOpen = 60; // when a realm is founded
constexpr int kZoneHour = 12; // an hour more or less never turns the day then
constexpr size_t kMostTimers = 10'000;
const DateTime kFirstPlayed(2026, 12, 1); // by anybody

struct Calendar {
    static constexpr auto kSavedAs = "calendar";
    void Keep(Keeper& keep) { keep(keep.Ahead(opened), day, draws); } // a lost date isn't known yet

    DateTime opened;
    int day = 0; // the last that began
    // Saved with the rest, so a loaded realm goes on in its sequence of numbers and doesn't repeat
    // it.
    uint64_t draws = 0;
};

}

std::string RandomText(size_t length)
{
    // There are 64 letters, and 256 is a multiple of 64, so the remainder below favours none of
    // them. Another count would.
    constexpr std::string_view kLetters = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ-_";
    std::string text;
    for (const uint8_t byte : Cipher::Random(length)) {
        text += kLetters[byte % kLetters.size()];
    }
    return text;
}

Maybe<Player> Realm::Find(int id)
{
    const auto found = _players.find(id);
    return found == _players.end() ? nullptr : &found->second;
}

Maybe<Player> Realm::FindByName(std::string_view name)
{
    for (auto& [id, player] : _players) {
        if (Sayings::IsCalled(player, name)) {
            return player;
        }
    }
    return nullptr;
}

Maybe<Player> Realm::FindByPassport(std::string_view passport)
{
    for (auto& [id, player] : _players) {
        if (!player.IsInvented() && player.passport == passport) {
            return player;
        }
    }
    return nullptr;
}

// The list is fixed when it is made, so listeners may add players while a caller walks through it.
// Map entries don't move, and the references last until `Copy` clears the map.
std::vector<std::reference_wrapper<Player>> Realm::Players()
{
    std::vector<std::reference_wrapper<Player>> all;
    for (auto& [id, player] : _players) {
        all.emplace_back(player);
    }
    return all;
}

void Realm::PushToAll(int actionId, const ActionParam& values)
{
    for (const auto& [id, player] : _players) {
        player.Push(actionId, values);
    }
}

// Nothing runs here, not even with 0 seconds; the next `CatchUp` does it. Timers due at the same
// moment run in the order they were set.
void Realm::After(double seconds, std::function<void()> act)
{
    Require(_timers.size() < kMostTimers);
    _timers.emplace(ServerTime::Now().AddSeconds(seconds), std::move(act));
}

/// SplitMix64, whose whole state is the number of draws.
int Realm::Draw(int least, int most)
{
    uint64_t bits = ++State<Calendar>().draws * 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    // Worked out in 64 bits, as the distance between two ints may not fit an int. `Draw(1, 6)` has
    // a span of 6 and adds 0 to 5 to 1; when `most` is below `least`, the span is 1 and `least`
    // comes out.
    const auto span = static_cast<uint64_t>(std::max<int64_t>(int64_t(most) - least, 0)) + 1;
    return least + static_cast<int>((bits ^ bits >> 31) % span);
}

// Weights 2, 0, 3 make a draw from 1 to 5: 1 and 2 give place 0, 3 to 5 give place 2, and a weight
// of 0 is never hit. An empty list draws 1, runs through and gives 0.
size_t Realm::DrawByWeight(const std::vector<int>& weights)
{
    int left = Draw(1, std::accumulate(weights.begin(), weights.end(), 0));
    for (size_t i = 0; i < weights.size(); ++i) {
        if ((left -= weights[i]) <= 0) {
            return i;
        }
    }
    return 0;
}

DateTime Realm::Opened() { return State<Calendar>().opened; }

void Realm::Found()
{
    // At the same moment the same world comes of it: tests, which begin there again and again, get a copy.
    struct Founded {
        DateTime moment;
        int veteranDays = 0;
        // `Realm` holds a reference to its answers, so this must be declared before `realm` to be
        // built first and destroyed last.
        Answers nobodys {};
        Realm realm { nobodys };
    };
    static thread_local std::unique_ptr<Founded> last;
    const DateTime now = ServerTime::Now();
    if (last && last->moment == now && last->veteranDays == veteranDays) {
        Copy(last->realm);
        return;
    }
    Invent();
    last = std::make_unique<Founded>(now, veteranDays);
    last->realm.Copy(*this);
}

void Realm::Invent()
{
    Calendar& calendar = State<Calendar>();
    calendar.day = ServerTime::Today();
    // Never younger than its veterans: with 90 veteran days it opened 90 days ago, with 10 it
    // stays at 60.
    calendar.opened = ServerTime::StartOf(calendar.day - std::max(kDaysOpen, veteranDays));
    for (int number = 0; number < Invented::kCount; ++number) {
        Player& player = Make(Invented::kFirstId + number);
        BeginAsInvented(player);
        answers.onNewPlayer.Tell(player);
    }
    // A second round, because only now does every invented player exist for a listener that looks
    // at the others.
    for (Player& player : Players()) {
        answers.onInvented.Tell(player);
    }
    answers.onNewRealm.Tell(*this);
}

// Timers, the outbox and passing objects stay as they are. Each player is built anew with this
// realm, since he refers to the one he lives in.
void Realm::Copy(const Realm& other)
{
    _states = States(other._states);
    _players.clear();
    for (const auto& [id, player] : other._players) {
        _players.try_emplace(id, *this, player);
    }
}

Player& Realm::MakeAccount(std::string_view passport)
{
    // One above the highest id, but at least 1001, so accounts keep clear of lower ids even in a
    // realm without players.
    Player& player = Make(_players.empty() ? kFirstAccount : std::max(kFirstAccount, _players.rbegin()->first + 1));
    player.passport = passport;
    if (veteranDays > 0) {
        BeginAsVeteran(player, veteranDays);
    } else {
        BeginAsNewcomer(player);
    }
    answers.onNewPlayer.Tell(player);
    if (veteranDays > 0) {
        answers.onVeteran.Tell(player);
    }
    return player;
}

void Realm::KeepDate()
{
    const bool isLost = DateTime::UtcNow() < kFirstPlayed;
    if (_hasLostDate && !isLost) {
        _hasLostDate = false;
        // Only a lead that was set below is dropped; one set on purpose leaves `_hasLostDate`
        // false.
        ServerTime::SetLead({});
    } else if (const int last = State<Calendar>().day; isLost && !travels && ServerTime::Today() < last) {
        _hasLostDate = true;
        ServerTime::Set(std::max(ServerTime::StartOf(last), DateTime::FromUnixSeconds(_steppedSecond)));
    }
}

void Realm::TurnBack(int64_t seconds)
{
    // Every timer keeps its remaining wait. One due at 12:10, when the clock goes from 12:00 back
    // to 11:00, comes 3600 seconds earlier, at 11:10. The keys of a map can't be changed in place,
    // hence the rebuilding.
    for (auto& [due, act] : std::exchange(_timers, {})) {
        _timers.emplace(due.AddSeconds(-static_cast<double>(seconds)), std::move(act));
    }
    _states.ReadAgain();
    for (auto& [id, player] : _players) {
        player._touched = true;
        player._states.ReadAgain();
    }
}

void Realm::CatchUp()
{
    // Comes before `now` is read, as it may set the clock that all the steps below go by.
    KeepDate();
    const DateTime now = ServerTime::Now();
    if (const int64_t ahead = _steppedSecond - now.UnixSeconds(); ahead > 0) {
        TurnBack(ahead);
    }
    const bool hasMoved = now.Hour() == kZoneHour && ServerTime::FollowZone();
    if (const TimeSpan lead = ServerTime::Lead(); std::exchange(_toldLead, lead) != lead || hasMoved) {
        PushToAll(2119, { { "server_time", ServerTime::Now().Ticks() } });
    }
    const int today = ServerTime::DayOf(now);
    // The new day is stored before `TurnDay` runs. Days that were skipped aren't turned one by
    // one: from day 10 to day 13 there is a single `TurnDay(10)`.
    if (const int last = std::exchange(State<Calendar>().day, today); last != today) {
        TurnDay(last);
    }
    // Taken out first: one that sets another must not keep this going.
    std::vector<std::function<void()>> due;
    while (!_timers.empty() && _timers.begin()->first <= now) {
        due.push_back(std::move(_timers.extract(_timers.begin()).mapped()));
    }
    for (const auto& act : due) {
        Guarded("Stand-in", act);
    }
    // Many calls within one second tell the listeners once, and so does a call after a long pause.
    // A clock set back is stored here too, so `TurnBack` runs once for it.
    if (std::exchange(_steppedSecond, now.UnixSeconds()) != now.UnixSeconds()) {
        answers.onSecond.Tell(*this);
    }
}

/// What players have earned and not taken: on that day, when they were there, and in events that have ended since.
void Realm::SendUntaken(int day)
{
    const DateTime now = ServerTime::Now();
    for (Player& player : Players()) {
        if (player.IsInvented()) {
            continue;
        }
        Rewards::Items ofDay;
        Dict<int, Rewards::Items> ofEvents;
        {
            // Within this block the questions are put as of one second before the next day starts,
            // so `TotalToday` means the day that ended. `now` was read outside and still tells
            // which events are over; the letters go out after the block.
            const ServerTime::Moment lastSecond(ServerTime::StartOf(day + 1).AddSeconds(-1));
            if (player.TotalToday(Deeds::kDayPlayed) > 0) {
                answers.onDayEnds.Tell(player, ofDay);
            }
            for (const auto& [type, listeners] : answers.onEventEnds) {
                if (const auto run = Activities::Running(player, type); run && run->end <= now) {
                    listeners.Tell(player, ofEvents[type]);
                }
            }
        }
        Mail::SendUntaken(player, "每日奖励", ofDay);
        for (const auto& [type, untaken] : ofEvents) {
            Mail::SendUntaken(player, Activities::NameOf(type), untaken);
        }
    }
}

/// Who has begun on a wrong date has only just begun.
void Realm::MendBeginnings(bool dateWasLost)
{
    const DateTime now = ServerTime::Now();
    for (Player& player : Players()) {
        const DateTime began(player.Number("RoleCreateTime"));
        const bool lost = dateWasLost && began < kFirstPlayed && now >= kFirstPlayed;
        // Invented players and veterans may rightly have begun before `kFirstPlayed`: a realm
        // founded on 2026-12-05 opened in October. They are only mended when they began in the
        // future.
        if (began > now || (lost && !player.IsInvented() && veteranDays == 0)) {
            player.SetAll({ { "RoleCreateTime", now.Ticks() }, { "registerTime", ToText(now.Ticks()) } });
        }
    }
    DateTime& opened = State<Calendar>().opened;
    opened = std::min(opened, now);
}

void Realm::TurnDay(int ended)
{
    // Must come first, before the listeners of the new day change what the old one left.
    SendUntaken(ended);
    const bool dateWasLost = ServerTime::StartOf(ended) < kFirstPlayed;
    if (dateWasLost || ended > ServerTime::Today()) { // that date was wrong
        MendBeginnings(dateWasLost);
    }
    answers.onRealmDay.Tell(*this);
    for (Player& player : Players()) {
        answers.onNewDay.Tell(player);
    }
    for (Player& player : Players()) {
        if (player.IsOnline()) {
            // Counts 1 for the first time today and 0 after that. Who stays online past the turn
            // of the day has thus played the new one as well, which `SendUntaken` asks for when it
            // ends.
            player.Did(Deeds::kDayPlayed, player.TotalToday(Deeds::kDayPlayed) == 0);
            answers.TellState(player);
        }
    }
}
