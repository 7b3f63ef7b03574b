/*
 * Shows a friend's yard and lets a guest help an animal there or take hair, each of which leaves
 * an entry in the host's guest book. HostOf admits friends alone and stands at the start of all
 * three requests. SignGuestBook stores the entry, marks the book as unseen and pushes it at once
 * if the host is online; otherwise the mark waits for his next login. The daily limits lie with
 * the guest, the count of helps received with the host.
 */
#include "families/VisitAnswers.h"
#include "settings/Animals.h"
#include "standin/Rewards.h"
#include "standin/ranks/Standings.h"
#include "standin/room/Units.h"
#include "standin/shops/stores/Stores.h"
#include "standin/social/friends/Friends.h"

namespace {

constexpr int kTookHair = 1, kMetWish = 2;
constexpr auto kHelpsReceived = "helpsReceived"; // today

struct GuestBook {
    static constexpr auto kSavedAs = "guestBook";
    void Keep(Keeper& keep) { keep(visits, unseen, hairTakenFrom); }

    std::vector<ActionParam> visits;
    bool unseen = false;
    // Ids as text, ready to be joined for the answer.
    std::vector<std::string> hairTakenFrom; // today
};

void PushGuestBook(Player& player)
{
    GuestBook& book = player.State<GuestBook>();
    // Offline, the function stops before the exchange below, so the mark stays set until the book
    // can really be sent.
    if (player.IsOnline() && !book.visits.empty()) {
        player.Push(2424, { { "isNew", std::exchange(book.unseen, false) }, { "Children_1", book.visits } });
    }
}

void SignGuestBook(Player& host, const Player& guest, int kind, const std::string& value, DateTime time)
{
    constexpr size_t kMostKept = 30;
    GuestBook& book = host.State<GuestBook>();
    book.visits.push_back({ { "userId", guest.id }, { "name", guest.Name() }, { "visitType", kind },
        { "valueStr", value }, { "visitTime", time } });
    book.unseen = true;
    // One entry is added at a time, so removing the oldest one keeps the book at 30.
    if (book.visits.size() > kMostKept) {
        book.visits.erase(book.visits.begin());
    }
    PushGuestBook(host);
}

Player& HostOf(Call& call)
{
    Require(Friends::Are(call.Who(), call.Int("userId")));
    return Need(call.realm.Find(call.Int("userId")));
}

/// The invented own only their fighters; two in three of the other animals join these in their yards.
ActionParam::List AnimalsInYard(const Player& host)
{
    ActionParam::List animals = host.List(Units::kAnimals);
    if (!host.IsInvented()) {
        return animals;
    }
    for (const Animals::Row& animal : Animals::kAll) {
        const int type = Animals::Type(animal.species);
        // Worked out from type and id instead of drawn, so a yard looks the same at each visit.
        // For host 503, type 4 gives 2 + 503 = 505, which leaves 1, and joins; type 2 gives 504,
        // which leaves 0, and stays away.
        const bool joins = animal.species == Species::Piglet || (type / 2 + host.id) % 3 != 0;
        // A type that the host already owns isn't added a second time.
        if (joins
            && std::ranges::count(animals, type, [](const auto& unit) { return NumberOf(unit, "typeId"); }) == 0) {
            animals.push_back({ { "typeId", type }, { "level", host.Level() / 2 } });
        }
    }
    return animals;
}

ActionParam ShowYard(Call& call)
{
    const Player& host = HostOf(call);
    return { { "userId", host.id }, { "name", host.Name() }, { "icon", host.Icon() }, { "frame", host.Frame() },
        { "level", host.Level() }, { "exp", host.Number("exp") }, { "grade_id", host.Int("grade_id") },
        { "top_rank", TopRankOf(host) }, { "beHelpCount", host.Int(kHelpsReceived) },
        { "animals", AnimalsInYard(host) }, { "wishes", Friends::WishesOf(host) },
        { "decorations", Stores::DecorationsOf(host) } };
}

ActionParam HelpsToday(const Player& player, int thanks = 0)
{
    // Without thanks the item is 0 as well, so no empty reward is named.
    return { { "helpFrinedCount", player.Int("friendsHelped") },
        { "frientPassivityItemId", thanks > 0 ? Rewards::kGold : 0 }, { "frientPassivityCount", thanks } };
}

/// The first helps of a day bring thanks.
ActionParam HelpFriendsAnimal(Call& call)
{
    constexpr int kThankedADay = 5, kThanks = 500;
    Player& guest = call.Who();
    Player& host = HostOf(call);
    const int animal = call.Int("actorID");
    // Comes before the counting: if the wish is refused, neither count changes and the book gets
    // no entry.
    const int item = Friends::MeetWish(guest, host, animal);
    host.Add(kHelpsReceived, 1);
    // Add returns the count with this help in it, so the fifth is still thanked and the sixth
    // isn't.
    const int thanks = guest.Add("friendsHelped", 1) <= kThankedADay ? kThanks : 0;
    Rewards::Give(guest, { { Rewards::kGold, thanks } });
    SignGuestBook(host, guest, kMetWish, Format("{0},{1}", item, animal), ServerTime::Now());
    return HelpsToday(guest, thanks);
}

ActionParam TakeHair(Call& call)
{
    Player& host = HostOf(call);
    std::vector<std::string>& taken = call.Who().State<GuestBook>().hairTakenFrom;
    // One taking a day from each host.
    Require(std::ranges::count(taken, ToText(host.id)) == 0);
    taken.push_back(ToText(host.id));
    SignGuestBook(host, call.Who(), kTookHair, "1", ServerTime::Now());
    return { { "userIds", Text::Join(taken, ",") } };
}

}

void AddVisitAnswers(Answers& answers)
{
    answers.Add(2421, ShowYard);
    answers.Add(2422, TakeHair);
    answers.Add(2423, HelpFriendsAnimal);
    answers.ResetDaily({ "friendsHelped", kHelpsReceived });
    answers.onLogin += PushGuestBook;
    answers.onTell += [](Player& player) {
        player.Push(2423, HelpsToday(player));
        // The login has already pushed the book, so here it goes out only if something new is
        // still unseen.
        if (player.State<GuestBook>().unseen) {
            PushGuestBook(player);
        }
    };
    // This list lies in the guest book and not under a name of its own, so ResetDaily below its
    // neighbours doesn't cover it.
    answers.onNewDay += [](Player& player) { player.State<GuestBook>().hairTakenFrom.clear(); };
    answers.onVeteran += [](Player& player) {
        // Gives 503 a visit one day ago with the value 2, 540 two days ago with 3, and 514 three
        // days ago with 4.
        for (int days = 1; const int id : { 503, 540, 514 }) {
            SignGuestBook(
                player, Need(player.realm.Find(id)), kTookHair, ToText(days + 1), ServerTime::Now().AddDays(-days));
            ++days;
        }
    };
}
