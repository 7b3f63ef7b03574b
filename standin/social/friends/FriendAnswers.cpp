/*
 * Makes and ends friendships, lists and finds players, and passes small gifts of gold between
 * them. The state is each player's Circle, and a friendship stands in the circles of both:
 * Friends::Make writes both sides and EndFriendship erases both. An application waits in the
 * target's circle until he agrees or drops it; the invented accept by themselves, after a short
 * delay or at the new day. Handlers answer the caller and push the news to the other player.
 */
#include "families/FriendAnswers.h"
#include "standin/account/Presence.h"
#include "standin/shops/markets/BoneMarket.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Mail.h"
#include "standin/social/chat/Sayings.h"
#include "standin/social/friends/Friends.h"
#include "standin/versus/duel/Duels.h"
#include "util/text/ServerText.h"

namespace {

using Friends::Circle;

constexpr auto kGivenToday = "today_give_free_money_count";
constexpr size_t kMostFriends = 100, kMostApplicants = 50, kMostContacts = 30;

/// All that any of the lists tells of a player.
ActionParam Introduce(const Player& player)
{
    // One record serves several messages, so id, name, icon and sex stand in it twice, under plain
    // keys and under those with "role_".
    return { { "id", player.id }, { "name", player.Name() }, { "icon", player.Icon() }, { "sex", player.Int("sex") },
        { "b_online", Presence::IsAbout(player) }, { "b_isFighting", bool(Duels::Running(player)) },
        { "ChampionshipGradeID", player.Int("grade_id") }, { "score", player.Int("score_normal") },
        { "level", player.Level() }, { "score_camp", player.Power() }, { "power", player.Power() },
        { "ratio", BoneMarket::Ratio(player) }, { "boneCount", BoneMarket::Stock(player) },
        { "Children", Friends::WishesOf(player) }, { "role_id", player.id }, { "role_name", player.Name() },
        { "role_icon", player.Icon() }, { "role_sex", player.Int("sex") },
        { "lastOnlineTime", Presence::LastSeen(player).Ticks() } };
}

template <class Ids> ActionParam IntroduceAll(Realm& realm, const Ids& ids)
{
    ActionParam::List records;
    for (const int id : ids) {
        // An id that the realm doesn't find is left out instead of failing the whole list.
        if (const Maybe<Player> player = realm.Find(id)) {
            records.push_back(Introduce(*player));
        }
    }
    return { { "Children_1", records } };
}

Maybe<Player> ByIdOrName(Realm& realm, const std::string& text)
{
    // The id goes first: a player named "508" is reached by that text if nobody has the id 508.
    const Maybe<Player> byId = realm.Find(NumberOr(text));
    return byId ? byId : realm.FindByName(text);
}

// With 99 friends there is room for one more, with 100 there is none.
bool HasRoomForFriend(const Player& player) { return Friends::Of(player).size() < kMostFriends; }

void AcceptApplicant(Player& player, Player& applicant)
{
    // Make also removes the application. The applicant is pushed the record of the one who
    // accepted; telling the latter is left to the caller.
    Friends::Make(player, applicant);
    ActionParam news = Introduce(player);
    news.Set("is_invated", 1);
    applicant.Push(2011, news);
}

void AcceptAll(Player& invented)
{
    // A copy, because Make erases each accepted id from the very set that would be walked here.
    const std::set<int> applicants = invented.State<Circle>().applicants;
    for (const int id : applicants) {
        AcceptApplicant(invented, *invented.realm.Find(id));
    }
}

ActionParam ApplyForFriendship(Call& call)
{
    constexpr int kApplicant = 1, kRefused = 2;
    constexpr double kThinking = 2; // seconds
    Player& player = call.Who();
    const Maybe<Player> other = ByIdOrName(call.realm, call.Text("target_role_id"));
    // Here the target's room for friends is tested; the applicant's own is tested when the target
    // agrees.
    if (!other || other->id == player.id || Channels::HasBlocked(*other, player.id) || !HasRoomForFriend(*other)
        || other->Int("hidesFriendRequests") > 0 || other->State<Circle>().applicants.size() >= kMostApplicants) {
        return { { "isAgree", kRefused } };
    }
    if (Friends::Are(player, other->id)) {
        return {};
    }
    // A set, so a second application adds no entry, though the news is pushed again.
    other->State<Circle>().applicants.insert(player.id);
    ActionParam news = Introduce(player);
    news.Set("isAgree", kApplicant);
    other->Push(2075, news);
    // An invented player who is away leaves the application waiting until the new day.
    if (other->IsInvented() && Presence::IsAbout(*other)) {
        // Accepts whoever has applied by then, not just this player. The invented one is held by
        // reference, so he must still exist when the time is over.
        call.realm.After(kThinking, [&invented = *other] { AcceptAll(invented); });
    }
    return {};
}

ActionParam AgreeToFriendship(Call& call)
{
    Player& player = call.Who();
    Player& applicant = Need(call.realm.Find(call.Int("role_id")));
    // Without this, anyone could be made a friend by his id, without having asked.
    Require(player.State<Circle>().applicants.contains(applicant.id));
    Require(HasRoomForFriend(player) && HasRoomForFriend(applicant));
    AcceptApplicant(player, applicant);
    // The caller gets the applicant's record, as the applicant got the caller's, so each can add
    // the other to his list.
    return Introduce(applicant);
}

ActionParam DropApplications(Call& call)
{
    // A reference to the kept set: the erasures last, and the answer lists who is still waiting.
    std::set<int>& applicants = call.Who().State<Circle>().applicants;
    for (const int id : ServerText::Numbers(call.Text("id"))) {
        applicants.erase(id);
    }
    return IntroduceAll(call.realm, applicants);
}

ActionParam EndFriendship(Call& call)
{
    Player& player = call.Who();
    Player& other = Need(call.realm.Find(call.Int("role_id")));
    // Erasing yields 0 if they weren't friends, which refuses the request before the other's
    // circle is touched.
    Require(player.State<Circle>().friends.erase(other.id));
    other.State<Circle>().friends.erase(player.id);
    other.Push(2012, { { "role_id", player.id } });
    return { { "role_id", other.id } };
}

ActionParam FindPlayers(Call& call)
{
    constexpr size_t kOffered = 6;
    constexpr int kRecommended = 1, kFound = 2;
    const Player& player = call.Who();
    const std::string wanted = call.Text("name");
    std::vector<int> ids;
    for (const Player& each : call.realm.Players()) {
        // Without a name it offers strangers who are about and not blocked. With one, friends and
        // absent players fit too: "12" finds the id 12, not 512, and each name that contains "12",
        // whatever the case of its letters.
        const bool fits = wanted.empty()
            ? !Friends::Are(player, each.id) && !Channels::HasBlocked(player, each.id) && Presence::IsAbout(each)
            : ToText(each.id) == wanted
                || Text::Contains(Text::ToLower(Sayings::Wording(player, each.Name())), Text::ToLower(wanted));
        if (fits && each.id != player.id) {
            // Each goes to a random place from the front to the end, so the list is shuffled as it
            // grows and cutting it below leaves a random choice.
            ids.insert(ids.begin() + call.realm.Draw(0, static_cast<int>(ids.size())), each.id);
        }
    }
    // The minimum keeps a short list as it is; a plain resize to six would fill it up with ids of
    // 0.
    ids.resize(std::min(ids.size(), kOffered));
    ActionParam reply = IntroduceAll(call.realm, ids);
    reply.Set("ret", wanted.empty() ? kRecommended : kFound);
    return reply;
}

void SendFreeGold(const Player& from, Player& to)
{
    constexpr int kGift = 200;
    Mail::SendMore(to, { .title = "礼物", .from = from.Name(), .items = { { Rewards::kGold, kGift } } });
}

/// Only to friends and recent contacts: whoever else is named goes without. The invented who are about give back.
ActionParam GiveFreeGold(Call& call)
{
    Player& player = call.Who();
    std::string given = player.Text(kGivenToday);
    for (const int id : ServerText::Numbers(call.Text("target_role_id"))) {
        const bool knows = Friends::Are(player, id) || std::ranges::count(player.State<Circle>().recent, id) > 0;
        // Read anew for each id, so "7,7" brings one gift: after the first, the text already holds
        // 7.
        if (!knows || std::ranges::count(ServerText::Numbers(given), id) > 0) {
            continue;
        }
        Player& other = Need(call.realm.Find(id));
        // An invented friend is sent nothing. If he is about, the gold comes from him instead; if
        // not, the id still counts as given today.
        if (!other.IsInvented()) {
            SendFreeGold(player, other);
        } else if (Presence::IsAbout(other)) {
            SendFreeGold(other, player);
        }
        given += (given.empty() ? "" : ",") + ToText(id);
        // Stored within the loop, so gifts already sent stay on record if a later id is refused.
        player.Set(kGivenToday, given);
        player.Did(Deeds::kFriendGifted);
    }
    return { { "give_money_counts", given } };
}

ActionParam ChangeRecentContacts(Call& call)
{
    constexpr int kAdd = 2;
    std::vector<int>& recent = call.Who().State<Circle>().recent;
    const int id = call.Int("userid");
    // Erased in either case, so adding a known contact moves him to the end as the newest: 4, 7, 9
    // with 7 added becomes 4, 9, 7. A request of another type ends as a removal.
    std::erase(recent, id);
    if (call.Int("requestType") == kAdd && call.realm.Find(id)) {
        recent.push_back(id);
    }
    // At most one was added, so dropping the oldest one is enough to keep the limit.
    if (recent.size() > kMostContacts) {
        recent.erase(recent.begin());
    }
    return IntroduceAll(call.realm, recent);
}

ActionParam DescribeFriend(Call& call)
{
    const Player& other = Need(call.realm.Find(call.Int("friend_id")));
    Require(Friends::Are(call.Who(), other.id));
    return { { "friend_id", other.id }, { "score_normal", other.Int("score_normal") }, { "icon", other.Icon() },
        { "friend_head_id", other.Frame() } };
}

/// Their clients then ask for the list anew, which says who is online, who fights, and his name. Of his coming they say
/// so, too.
void TellFriendsOfPresence(Player& player, bool hasCome = false)
{
    for (const int id : Friends::Of(player)) {
        Need(player.realm.Find(id)).Push(2113, { { "is_online", hasCome }, { "name", player.Name() } });
    }
}

void GiveVeteranFriends(Player& player)
{
    for (const int id : { 503, 508, 514, 519, 526 }) {
        Friends::Make(player, Need(player.realm.Find(id)));
    }
    // These wait for an answer: 2011 accepts one, 2087 drops some.
    player.State<Circle>().applicants = { 511, 532, 544 };
}

}

const std::set<int>& Friends::Of(const Player& player) { return player.State<Circle>().friends; }
bool Friends::Are(const Player& player, int otherId) { return Of(player).contains(otherId); }

void Friends::Make(Player& one, Player& other)
{
    // Runs once for each direction. Applications are cleared on both sides, so if both had applied
    // to each other none is left over, and neither keeps the other blocked.
    for (const auto& [player, id] : { std::pair(&one, other.id), std::pair(&other, one.id) }) {
        player->State<Circle>().friends.insert(id);
        player->State<Circle>().applicants.erase(id);
        Channels::Unblock(*player, id);
    }
}

void AddFriendAnswers(Answers& answers)
{
    answers.Add(2010, [](Call& call) { return IntroduceAll(call.realm, Friends::Of(call.Who())); });
    answers.Add(2011, AgreeToFriendship);
    answers.Add(2012, EndFriendship);
    answers.Add(2075, ApplyForFriendship);
    answers.Add(2076, DescribeFriend);
    answers.Add(2084, FindPlayers);
    answers.Add(2087, DropApplications);
    answers.Add(2104, GiveFreeGold);
    answers.Add(2195, ChangeRecentContacts);
    answers.onVeteran += GiveVeteranFriends;
    answers.onLogin += [](Player& player) { TellFriendsOfPresence(player, true); };
    answers.onClosed += [](Player& player, Line) { TellFriendsOfPresence(player); };
    answers.OnDeed(Deeds::kDuelFought) += [](Player& player, int, int) { TellFriendsOfPresence(player); };
    for (const int action : { 9998, 1017, 2009 }) { // his line is back, he is ready for his duel, or has a new name
        answers.onAnswered[action] += [](Call& call) { TellFriendsOfPresence(call.Who()); };
    }
    answers.onAnswered[9998] += [](Call& call) { // who has joined him or applied meanwhile
        call.Push(2010, IntroduceAll(call.realm, Friends::Of(call.Who())));
        call.Push(2087, IntroduceAll(call.realm, call.Who().State<Circle>().applicants));
    };
    answers.onNewDay += [](Player& player) {
        if (player.IsInvented()) { // he has looked in since
            AcceptAll(player);
        }
        // From here on the same friends can be given gold again.
        player.Set(kGivenToday, "");
    };
    answers.onTell += [](Player& player) { player.Push(2104, { { "give_money_counts", player.Text(kGivenToday) } }); };
}
