/*
 * Tells who is about and when the others were last there. For invented players both follow from
 * the id alone; for real ones they come from the connection and a stored time. The hooks at the
 * end keep that time up to date and let invented players grow with each new day.
 */
#include "families/PresenceAnswers.h"
#include "standin/account/NewPlayer.h"
#include "standin/account/Presence.h"

namespace {

constexpr auto kLeftAt = "leftAt"; // ticks

/// Two members of each guild.
bool LooksInOnceADay(const Player& invented) { return (invented.id - Invented::kFirstId) / Invented::kGuilds % 4 == 3; }

}

bool Presence::IsAbout(const Player& player)
{
    return player.IsInvented() ? !LooksInOnceADay(player) : player.IsOnline();
}

DateTime Presence::LastSeen(const Player& player)
{
    constexpr int kMinutesOfDay = 1440, kScatter = 521;
    const DateTime now = ServerTime::Now();
    if (IsAbout(player)) {
        return now;
    }
    if (!player.IsInvented()) {
        // Without a stored time a real player counts as seen just now.
        return player.Number(kLeftAt) > 0 ? DateTime(player.Number(kLeftAt)) : now;
    }
    // The id fixes the minute of the day: 519 * 521 % 1440 = 1119, which is 18:39. Until then
    // yesterday's visit is the last one.
    const DateTime visit = now.Date().AddMinutes(player.id * kScatter % kMinutesOfDay);
    return visit < now ? visit : visit.AddDays(-1);
}

bool Presence::WasHereToday(const Player& player) { return ServerTime::DayOf(LastSeen(player)) == ServerTime::Today(); }

Player& Presence::Somebody(Realm& realm, int turn)
{
    auto about = realm.Players();
    std::erase_if(about, [](const Player& each) { return !each.IsInvented() || !IsAbout(each); });
    // Turns wrap round: with 48 about, turn 50 gives index 2. At least one must be about, since
    // the size is the divisor.
    return about[static_cast<size_t>(turn) % about.size()];
}

void AddPresenceAnswers(Answers& answers)
{
    answers.onLogin +=
        [](Player& player) { player.Set(kLeftAt, ServerTime::Now().Ticks()); }; // the server may end first
    answers.onClosed += [](Player& player, Line line) {
        if (line == Line::Game) {
            player.Set(kLeftAt, ServerTime::Now().Ticks());
        }
    };
    answers.onNewDay += [](Player& player) {
        if (player.IsInvented()) {
            GrowOlder(player);
        }
    };
}
