/*
 * Lets two players agree on teams for one duel by pooling the units of both. Draw shuffles the
 * pool, sends it to each player who isn't invented and stores a Pair in the realm's PairsDrawing;
 * Take strikes off whoever reports a team, and the last report ends the pair with true. CallOff,
 * called directly, by a newer Draw or by the timer, ends it with false. A pair leaves the list
 * before its onEnd runs.
 */
#include "standin/versus/duel/FriendlyTeams.h"

#include "standin/room/Units.h"

namespace {

constexpr char kTeam[] = "practice_random_formation";

struct Pair {
    std::set<int> players, drawing;
    DateTime until;
    std::function<void(bool drawn)> onEnd;
};

struct PairsDrawing {
    /// That of a player, who is in no more than one.
    std::vector<Pair>::iterator Of(const Player& player)
    {
        return std::ranges::find_if(all, [&](const Pair& pair) { return pair.players.contains(player.id); });
    }

    std::vector<Pair> all;
};

ActionParam::List UnitsOfBoth(const Player& host, const Player& guest, std::string_view list)
{
    ActionParam::List units;
    for (const Player* owner : { &host, &guest }) {
        for (const ActionParam& unit : owner->List(list)) {
            units.push_back({ { "user_id", owner->id }, { "type_id", NumberOf(unit, "typeId") } });
        }
    }
    for (size_t left = units.size(); left > 1; --left) { // a client fills gaps from the front
        // With three units left, index 2 swaps with one of 0 to 2, then index 1 with 0 or 1. Both
        // clients get this same order.
        std::swap(units[left - 1], units[static_cast<size_t>(host.realm.Draw(0, static_cast<int>(left) - 1))]);
    }
    return units;
}

}

std::string FriendlyTeams::Of(const Player& player) { return player.Text(kTeam); }

void FriendlyTeams::Draw(Player& host, Player& guest, std::function<void(bool drawn)> onEnd)
{
    constexpr int kPatience = 15; // seconds
    const DateTime until = ServerTime::Now().AddSeconds(kPatience);
    // Of finds just the first pair of a player, so older ones must go before the new one is added.
    CallOff(host);
    CallOff(guest);
    const ActionParam::List animals = UnitsOfBoth(host, guest, Units::kAnimals),
                            boards = UnitsOfBoth(host, guest, Units::kBoards);
    Pair& pair = host.realm.Passing<PairsDrawing>().all.emplace_back(
        Pair { { host.id, guest.id }, {}, until, std::move(onEnd) });
    for (Player* player : { &host, &guest }) {
        if (!player->IsInvented()) { // whose team the other's client makes
            pair.drawing.insert(player->id);
            player->Push(2110, { { "Children_1", animals }, { "Children_2", boards } });
        }
    }
    host.realm.After(kPatience, [&host, until] {
        PairsDrawing& pairs = host.realm.Passing<PairsDrawing>();
        // A draw at second 0 ends at 15. If he began another at 5, his pair now says 20, and this
        // timer leaves it alone.
        if (const auto his = pairs.Of(host); his != pairs.all.end() && his->until == until) {
            CallOff(host);
        }
    });
}

void FriendlyTeams::Take(Player& player, const std::string& team)
{
    player.Set(kTeam, team);
    PairsDrawing& pairs = player.realm.Passing<PairsDrawing>();
    const auto his = pairs.Of(player);
    // A second report from the same player erases nothing and so can't finish the pair.
    if (his == pairs.all.end() || his->drawing.erase(player.id) == 0 || !his->drawing.empty()) {
        return;
    }
    player.realm.After(0, [onEnd = std::move(his->onEnd)] { // after the reply, from which the client takes its own team
        onEnd(true);
    });
    pairs.all.erase(his);
}

void FriendlyTeams::CallOff(const Player& player)
{
    PairsDrawing& pairs = player.realm.Passing<PairsDrawing>();
    if (const auto his = pairs.Of(player); his != pairs.all.end()) {
        const auto onEnd = std::move(his->onEnd);
        pairs.all.erase(his);
        onEnd(false);
    }
}
