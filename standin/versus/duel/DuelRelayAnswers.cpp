#include "families/DuelRelayAnswers.h"
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"

namespace {

constexpr int kEnemyShot = 1003, kTalk = 1004, kAccount = 1006, kRanAway = 1007, kBegin = 1009, kNextTurn = 1010,
              kVerdict = 1012, kCalledOff = 1015, kConnection = 1020, kArm = 2128;
constexpr size_t kLongestRecord = 64 << 10;

/// The one that the request names.
Duel& DuelOf(Call& call)
{
    Duel& duel = Need(Duels::Of(call.Who()));
    Require(duel.terms.key == call.Text("battle_key"));
    return duel;
}

/// What must keep its order with the turns goes on the battle's line, while there is one.
void PushInOrder(const Duel::Seat& seat, int action, const ActionParam& values)
{
    if (seat.player) {
        seat.player->Push(action, values, seat.player->battleClient == Player::kNoClient ? Line::Game : Line::Battle);
    }
}

void TellOther(Call& call, int action, const ActionParam& values)
{
    const Duel::Seat& other = DuelOf(call).Across(call.Who());
    if (other.player && !other.gone) {
        other.player->Push(action, values);
    }
}

void TellVerdict(Duel::Seat& seat)
{
    if (seat.player && seat.won && seat.player->IsOnline()) {
        PushInOrder(seat, kVerdict, { { "is_win", *seat.won } });
        seat.told = !seat.away; // a client that has slept for long drops its line unread
    }
}

/// Who lets his turn run out while he is away is out, before the other one gives up.
void WatchTurn(const Duel& duel)
{
    constexpr double kLongest = 35; // seconds
    Player* const his = duel.seats[duel.turn % 2].player;
    if (!his) {
        return;
    }
    his->realm.After(kLongest, [his, key = duel.terms.key, turn = duel.turn] {
        const Maybe<Duel> duel = Duels::Running(*his);
        if (!duel || duel->terms.key != key || duel->turn != turn || !duel->SeatOf(*his).away
            || !duel->Across(*his).player || duel->Across(*his).gone) {
            return;
        }
        Duels::Leave(*his);
        if (duel->terms.together) {
            his->Push(kCalledOff, {}); // for him alone
        } else {
            TellVerdict(duel->SeatOf(*his));
        }
    });
}

void PassTurn(Duel& duel)
{
    duel.shot = false;
    duel.turn += duel.seats[(duel.turn + 1) % 2].gone ? 2 : 1;
    for (const Duel::Seat& seat : duel.seats) {
        if (!seat.gone) {
            PushInOrder(seat, kNextTurn, { { "battle_turn", duel.turn } });
        }
    }
    WatchTurn(duel);
}

/// Whoever has nobody beside him any more begins when he is ready, and has all the turns.
void GoOnAlone(Duel& duel, const Duel::Seat& gone)
{
    duel.begun |= duel.seats[&duel.seats[0] == &gone].ready;
    if (duel.begun && &duel.seats[duel.turn % 2] == &gone) {
        PassTurn(duel);
    }
}

/// A shot or an account counts once, in its sender's own turn.
bool IsHisTurn(Call& call, const Duel& duel)
{
    return duel.begun && Duels::Running(call.Who()) && call.Int("battle_turn") == duel.turn
        && duel.seats[duel.turn % 2].player == &call.Who();
}

ActionParam Ready(Call& call)
{
    Duel& duel = DuelOf(call);
    Require(!duel.calledOff);
    duel.SeatOf(call.Who()).ready = true;
    const Duel::Seat& other = duel.Across(call.Who());
    if (other.gone) { // he was still loading when that was told
        call.Who().Push(kRanAway, { { "key", duel.terms.key } });
        if (duel.terms.together) {
            GoOnAlone(duel, other);
        }
    } else if (!other.player) { // his client asks until it hears of it
        duel.begun = true;
        PushInOrder(duel.SeatOf(call.Who()), kBegin, {});
    } else if (other.ready && !std::exchange(duel.begun, true)) {
        for (const Duel::Seat& seat : duel.seats) {
            PushInOrder(seat, kBegin, {});
        }
        WatchTurn(duel);
    }
    return {};
}

ActionParam Shoot(Call& call)
{
    Duel& duel = DuelOf(call);
    if (IsHisTurn(call, duel) && !std::exchange(duel.shot, true)) {
        PushInOrder(duel.Across(call.Who()), kEnemyShot,
            { { "attack_str_receive", call.Text("attack_str", kLongestRecord) },
                { "attack_str_receive2", call.Text("attack_str2", kLongestRecord) } });
    }
    return {};
}

ActionParam EndTurn(Call& call)
{
    Duel& duel = DuelOf(call);
    if (IsHisTurn(call, duel)) {
        PushInOrder(duel.Across(call.Who()), kAccount,
            { { "receive_sync_infos", call.Text("send_sync_infos", kLongestRecord) },
                { "receive_sync_infos2", call.Text("send_sync_infos2", kLongestRecord) },
                { "other_param", call.Text("other_param") } });
        PassTurn(duel);
    }
    return {};
}

ActionParam ClaimVictory(Call& call)
{
    Duel::Seat& own = DuelOf(call).SeatOf(call.Who());
    Duels::Claim(call.Who());
    own.told = true;
    return { { "is_win", *own.won } };
}

ActionParam GiveUp(Call& call)
{
    if (const Maybe<Duel> duel = Duels::Of(call.Who())) {
        Duels::Leave(call.Who());
        if (!duel->terms.together) {
            TellVerdict(duel->SeatOf(call.Who()));
        }
    }
    return {};
}

/// Nobody wins or loses a duel that is stuck, except he who admits that it is his fault.
ActionParam CallOff(Call& call)
{
    const Maybe<Duel> duel = Duels::Running(call.Who());
    if (!duel) {
        return {};
    }
    if (call.Int("decrease_score") > 0) {
        Duels::Leave(call.Who());
        return {};
    }
    TellOther(call, kCalledOff, {});
    duel->calledOff = true;
    return {};
}

ActionParam TellConnection(Call& call)
{
    if (const Maybe<Duel> duel = Duels::Running(call.Who())) {
        if (call.Int("user_id") == call.Who().id) {
            duel->SeatOf(call.Who()).away = call.Int("is_disconnect") > 0;
        }
        TellOther(call, kConnection, { { "userID", call.Who().id }, { "isDisconnect", call.Int("is_disconnect") } });
    }
    return {};
}

void LoseLine(Player& player, Line line)
{
    if (const Maybe<Duel> last = Duels::Of(player)) {
        last->SeatOf(player).told = false; // the verdict may have gone down with it
    }
    const Maybe<Duel> duel = Duels::Running(player);
    if (!duel || !duel->Across(player).player) { // a robot waits for him
        return;
    }
    const bool isItsLine = line == Line::Battle && duel->SeatOf(player).ready; // rather than an earlier duel's
    const bool hasNone = player.gameClient == Player::kNoClient && player.battleClient == Player::kNoClient;
    if (isItsLine || hasNone) {
        Duels::Leave(player);
        TellVerdict(duel->SeatOf(player));
    }
}

}

Maybe<Duel> Duels::Running(const Player& player)
{
    const Maybe<Duel> duel = Of(player);
    return duel && !duel->calledOff && !duel->SeatOf(player).won ? duel : nullptr;
}

void Duels::Claim(Player& player)
{
    Duel& duel = Need(Of(player));
    Duel::Seat &own = duel.SeatOf(player), &other = duel.Across(player);
    if (!own.won) {
        Require(duel.begun && !duel.calledOff);
        own.won = true;
        player.State<DuelRecord>().claimed = true;
        other.won = other.won.value_or(duel.terms.together);
        if (!other.gone) { // else he may be in another fight
            TellVerdict(other);
        }
    }
}

void Duels::Leave(Player& player)
{
    const Maybe<Duel> duel = Running(player);
    if (!duel) {
        return;
    }
    Duel::Seat &own = duel->SeatOf(player), &other = duel->Across(player);
    own.gone = true;
    own.won = false;
    if (!other.player || other.gone) {
        return;
    }
    other.player->Push(kRanAway, { { "key", duel->terms.key } });
    if (!duel->terms.together) {
        other.won = true;
    } else {
        GoOnAlone(*duel, own);
    }
}

void AddDuelRelayAnswers(Answers& answers)
{
    answers.Add(1000, Ready);
    answers.Add(1017, Ready);
    answers.Add(1002, Shoot);
    answers.Add(kAccount, EndTurn);
    answers.Add(kVerdict, ClaimVictory);
    answers.Add(1013, GiveUp);
    answers.Add(1016, GiveUp);
    answers.Add(kCalledOff, CallOff);
    answers.Add(kArm, [](Call& call) -> ActionParam {
        if (Duels::Running(call.Who())) {
            TellOther(call, kArm, { { "ani_pos_id", call.Int("ani_pos_id") }, { "is_cancel", call.Int("is_cancel") } });
        }
        return {};
    });
    answers.Add(kTalk, [](Call& call) -> ActionParam {
        TellOther(call, kTalk, { { "receive_msg_type", call.Int("send_msg_type") } });
        return { { "receive_msg_type", -1 } };
    });
    answers.Add(kConnection, TellConnection);
    answers.Accept({ 1014, 3001 });

    answers.onClosed += LoseLine;
    answers.onAnswered[9998] += [](Call& call) { // back on a new line, he learns what he has missed
        if (const Maybe<Duel> duel = Duels::Of(call.Who()); duel && !duel->SeatOf(call.Who()).settled) {
            TellVerdict(duel->SeatOf(call.Who()));
        }
    };
}
