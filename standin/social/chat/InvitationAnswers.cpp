/*
 * Brings two players together for a duel by invitation, and keeps a world challenge open for
 * whoever plays alone. InviteToFight files an invitation in the realm's OpenInvitations under a
 * text key. An answer, an invented player's acceptance or a withdrawal takes it out by that key,
 * and an acceptance goes on to StartInvitedDuel. Questions whether somebody is free run alongside
 * in OpenQuestions, keyed by number: the client's answer or a timer, whichever is first, takes the
 * question out and calls its callback. Expired invitations stay in the map, so code that reads it
 * has to compare the time itself.
 */
#include "families/InvitationAnswers.h"
#include "standin/account/NewPlayer.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Invitations.h"
#include "standin/social/chat/Speaking.h"
#include "standin/versus/duel/Duels.h"
#include "standin/versus/duel/FriendlyTeams.h"
#include "standin/versus/duel/Strangers.h"

namespace {

constexpr int kNotice = 2024;
constexpr GameType kInvitedTypes[] = { GameType::FriendBattle, GameType::FairBattle, GameType::Arcade_Invite };

struct OpenInvitation {
    int from = 0;
    int to = 0; // 0: whoever comes first
    GameType type {};
    DateTime until;
};

struct OpenInvitations {
    std::map<std::string, OpenInvitation> byKey;
    // Only counts up and is part of the key, so the key of a replaced invitation never matches the
    // one that replaced it.
    int made = 0;
};

/// A player has one at a time.
std::string MakeInvitation(Player& from, int to, GameType type)
{
    constexpr int kSecondsForOne = 12, kSecondsForChannel = 3600;
    OpenInvitations& all = from.realm.Passing<OpenInvitations>();
    // The player's earlier invitation goes without a message to anybody. Whoever still accepts it
    // by its old key is refused in AnswerInvitation, and a refusal of it is simply ignored.
    std::erase_if(all.byKey, [&](const auto& each) { return each.second.from == from.id; });
    const std::string key = Format("invitation-{0}-{1}", from.id, ++all.made);
    // An invitation to player 7 made at 20:00:00 holds until 20:00:12, one to a channel (0) until
    // 21:00:00. Nothing removes it when the time is over.
    all.byKey[key] = { from.id, to, type, ServerTime::Now().AddSeconds(to != 0 ? kSecondsForOne : kSecondsForChannel) };
    return key;
}

/// He has challenged another player or was challenged, and it isn't answered yet. His client has room for one such
/// challenge: answers and withdrawals don't name theirs.
bool IsInChallenge(const Player& player)
{
    // Channel challenges don't count, nor do expired entries that still lie in the map. One from
    // somebody he has blocked doesn't count against him either, because InviteToFight never showed
    // it to him; it still counts for its sender.
    return std::ranges::any_of(player.realm.Passing<OpenInvitations>().byKey, [&](const auto& each) {
        const auto& [from, to, type, until] = each.second;
        return to != 0 && ServerTime::Now() <= until
            && (from == player.id || (to == player.id && !Channels::HasBlocked(player, from)));
    });
}

bool IsFreeToFight(const Player& player) { return Presence::IsAbout(player) && !Duels::Running(player); }

/// An invented player's side is played by the other's client.
void SeatInvited(Player& host, Player& guest, GameType type)
{
    if (host.IsInvented() || guest.IsInvented()) {
        Player &invented = host.IsInvented() ? host : guest, &other = host.IsInvented() ? guest : host;
        // The terms keep the invented player's id in `standsFor`. WhomHeInvites reads it there
        // when the client later invites the robot by a negative id.
        Duels::StartWithRobot(
            other, { .type = type, .invited = true, .standsFor = invented.id }, Strangers::Meet(other));
    } else {
        Duels::Start(host, guest, { .type = type, .invited = true });
    }
}

void StartInvitedDuel(Player& host, Player& guest, GameType type)
{
    // Only a FriendBattle has teams to draw first; the other types begin at once.
    if (type != GameType::FriendBattle) {
        SeatInvited(host, guest, type);
        return;
    }
    // Both were free when the invitation was accepted, but that says nothing about the moment the
    // draw ends, so both are checked again here before they are seated.
    FriendlyTeams::Draw(host, guest, [&host, &guest, type](bool drawn) {
        if (drawn && IsFreeToFight(host) && IsFreeToFight(guest)) {
            SeatInvited(host, guest, type);
            return;
        }
        // Whoever is in another duel by now isn't disturbed; the notice goes only to the one left
        // without a fight.
        for (const Player* waiting : { &host, &guest }) {
            if (!Duels::Running(*waiting)) {
                waiting->Push(kNotice, { { "msg", "有一方没赶上，这局取消" }, { "show_type", 1 } });
            }
        }
    });
}

void AcceptAsInvented(Player& host, Player& guest, const std::string& key)
{
    constexpr double kThinking = 2; // seconds
    // The host may withdraw or replace the invitation during these 2 seconds; then `extract` finds
    // nothing and no duel begins. Taking it out also keeps it from being accepted twice. The
    // expiry isn't checked, since 2 seconds lie well within the 12 that the invitation holds.
    host.realm.After(kThinking, [&host, &guest, key] {
        const auto invitation = host.realm.Passing<OpenInvitations>().byKey.extract(key);
        if (invitation && IsFreeToFight(host)) {
            host.Push(2014, {});
            StartInvitedDuel(host, guest, invitation.mapped().type);
        }
    });
}

/// For his client a robot has no id; it stands for whom he has fought last.
int WhomHeInvites(Call& call)
{
    const int id = call.Int("id");
    // A negative id is looked up through the caller's own duel, so it needs one whose terms name a
    // player. 0 passes through unchanged and means the channel.
    return id < 0 ? Need(call.realm.Find(Need(Duels::Of(call.Who())).terms.standsFor)).id : id;
}

ActionParam InviteToFight(Call& call)
{
    Player& host = call.Who();
    const int to = WhomHeInvites(call);
    const auto type = static_cast<GameType>(call.Int("battle_type"));
    // The type is a plain number from the client, hence the check against the list. `to` is either
    // 0 or a player who exists from here on; the lines below dereference Find(to) without asking
    // again.
    Require(std::ranges::count(kInvitedTypes, type) > 0 && to != host.id && (to == 0 || call.realm.Find(to)));
    // This has to come before MakeInvitation, which would drop the host's open channel challenge
    // even though the new invitation isn't delivered.
    if (to != 0 && (IsInChallenge(host) || IsInChallenge(*call.realm.Find(to)))) { // since he asked who is free
        host.Push(kNotice, { { "msg", "战书没有送到" }, { "show_type", 1 } });
        return {};
    }
    const std::string key = MakeInvitation(host, to, type);
    ActionParam news = { { "id", host.id }, { "name", host.Name() }, { "battle_key", key }, { "battle_type", type },
        { "timeDate", ServerTime::Now() }, { "is_world_invite", to == 0 } };
    if (to == 0) {
        return news;
    }
    Player& guest = *call.realm.Find(to);
    // A guest who has blocked the host hears nothing, while the host gets the same reply as ever.
    // His invitation then just runs out.
    if (guest.IsInvented() && Presence::IsAbout(guest)) {
        AcceptAsInvented(host, guest, key);
    } else if (!Channels::HasBlocked(guest, host.id)) {
        guest.Push(2013, news);
    }
    // The guest is told the host's id, the host is told the guest's, so the change has to wait
    // until the guest's message is pushed.
    news.Set("id", to);
    news.Set("is_call_back", 1);
    return news;
}

ActionParam AnswerInvitation(Call& call)
{
    Player& guest = call.Who();
    auto& open = call.realm.Passing<OpenInvitations>().byKey;
    const auto found = open.find(call.Text("battle_key"));
    const bool accepts = call.Int("b_accept") > 0;
    // Refusing an invitation that is gone does no harm, but accepting one needs the entry.
    // Refusing a channel challenge leaves it open for the next player.
    if (found == open.end() || (!accepts && found->second.to == 0)) {
        Require(!accepts);
        return {};
    }
    // A copy, because the entry is erased below before its type is used.
    const OpenInvitation invitation = found->second;
    Player& host = Need(call.realm.Find(invitation.from));
    Require(host.id != guest.id && (invitation.to == 0 || invitation.to == guest.id));
    // Refusing is possible at any time, even after the expiry or during a duel. The checks stand
    // before the erase, so that an acceptance that fails leaves the invitation open.
    Require(!accepts || (ServerTime::Now() <= invitation.until && IsFreeToFight(host) && !Duels::Running(guest)));
    open.erase(found);
    host.Push(2014, {});
    if (accepts) {
        StartInvitedDuel(host, guest, invitation.type);
    }
    return {};
}

ActionParam WithdrawInvitation(Call& call)
{
    auto& open = call.realm.Passing<OpenInvitations>().byKey;
    const auto found = open.find(call.Text("battle_key"));
    // Only the one who made it can withdraw it; an unknown key is passed over in silence.
    if (found != open.end() && found->second.from == call.Who().id) {
        if (const Maybe<Player> guest = call.realm.Find(found->second.to)) {
            guest->Push(2097, { { "b_cancel", 1 } });
        }
        open.erase(found);
    }
    return {};
}

/// Those that haven't been answered yet, in their order. One may ask the same player again meanwhile.
struct OpenQuestions {
    struct Question {
        int asker = 0, asked = 0;
        // Called once at most, since Answer takes the question out of the map before it calls
        // this.
        std::function<void(bool isFree)> then;
    };

    std::map<int, Question> byNumber;
    int made = 0;
};

void Answer(Realm& realm, int number, bool isFree)
{
    // The client's answer and the timer both come here with the same number, and the later one
    // finds nothing. A running duel overrules a client that says it is free.
    if (const auto question = realm.Passing<OpenQuestions>().byNumber.extract(number)) {
        question.mapped().then(isFree && !Duels::Running(*realm.Find(question.mapped().asked)));
    }
}

ActionParam AskWhetherFree(Call& call)
{
    Player &asker = call.Who(), &asked = Need(call.realm.Find(call.Int("BeInvitedId")));
    // An open invitation counts as fighting too. That is looked up when the answer is made, not
    // when the question is asked, so one that arrived in between is noticed.
    const auto answer = [&asker, &asked](bool isFree) -> ActionParam {
        return { { "inviteId", asker.id }, { "beInvitedId", asked.id },
            { "isFighting", !isFree || IsInChallenge(asked) } };
    };
    if (asked.IsOnline()) {
        Invitations::AskWhetherFree(asked, asker, [&asker, answer](bool isFree) { asker.Push(2431, answer(isFree)); });
    } else {
        call.PushAfter(2431, answer(Presence::IsAbout(asked)));
    }
    return {};
}

ActionParam AnswerWhetherFree(Call& call)
{
    const auto& open = call.realm.Passing<OpenQuestions>().byNumber;
    // The client's answer carries no question number, only the two players. The map is sorted by
    // number, so the oldest open question between them is answered first.
    const auto question = std::ranges::find_if(open, [&](const auto& each) {
        return each.second.asker == call.Int("InviteId") && each.second.asked == call.Who().id;
    });
    if (question != open.end()) {
        Answer(call.realm, question->first, call.Int("isFighting") == 0);
    }
    return {};
}

void PostChallenge(Player& challenger, EChatChannel channel, std::string key, int type)
{
    Channels::Post(challenger, { channel, EChatType::Challenge, "", { { "BattleKey", key }, { "BattleType", type } } });
}

/// So that somebody who plays alone finds one to take up.
void KeepOneChallengeOpen(Realm& realm)
{
    constexpr auto kType = GameType::FriendBattle;
    constexpr int kWeakest = 10;
    const int hour = static_cast<int>(TimeSpan(ServerTime::Now().Ticks()).TotalHours());
    // Walks down from the highest invented id, one step an hour, and starts over after ten. When
    // the hour count ends in 3, the challenger is the fourth from the end.
    Player& challenger = Need(realm.Find(Invented::kFirstId + Invented::kCount - 1 - hour % kWeakest));
    const auto isOpen = [&](const auto& each) {
        // Looking at the time matters here: an expired challenge still in the map would otherwise
        // keep new ones from being made.
        const auto from = realm.Find(each.second.from);
        return from && from->IsInvented() && each.second.until > ServerTime::Now();
    };
    if (std::ranges::none_of(realm.Passing<OpenInvitations>().byKey, isOpen)) {
        const std::string key = MakeInvitation(challenger, 0, kType);
        PostChallenge(
            challenger, EChatChannel::World, Format("{0};{1};{2};0", challenger.id, key, int(kType)), int(kType));
        for (int channel = 0; channel < 2; ++channel) { // else each login begins with a challenge
            MakeSmallTalk(realm);
        }
    }
}

}

void Invitations::AskWhetherFree(Player& asked, const Player& asker, std::function<void(bool isFree)> then)
{
    constexpr double kPatience = 3; // seconds
    if (!asked.IsOnline()) {
        then(false);
        return;
    }
    OpenQuestions& open = asked.realm.Passing<OpenQuestions>();
    // The question is stored before the push, so that it is there for whatever answer comes. The
    // timer isn't cancelled by an answer; it only finds the number gone after 3 seconds.
    const int number = ++open.made;
    open.byNumber[number] = { asker.id, asked.id, std::move(then) };
    asked.Push(2430, { { "inviteId", asker.id }, { "beInvitedId", asked.id } });
    asked.realm.After(kPatience, [&realm = asked.realm, number] { Answer(realm, number, false); });
}

void AddInvitationAnswers(Answers& answers)
{
    answers.Add(2013, InviteToFight);
    answers.Add(2014, AnswerInvitation);
    answers.Add(2097, WithdrawInvitation);
    answers.Add(2430, AskWhetherFree);
    answers.Add(2431, AnswerWhetherFree);
    answers.Add(3499, ChatFunctions::SendChallenge, [](Call& call) -> ActionParam {
        PostChallenge(call.Who(), ChannelToSpeakIn(call), call.Text("v_3"), call.Value(4));
        return {};
    });
    answers.onLogin += [](Player& player) { KeepOneChallengeOpen(player.realm); };
    answers.onClosed += [](Player& player, Line line) {
        if (line == Line::Game) {
            FriendlyTeams::CallOff(player);
        }
    };
}
