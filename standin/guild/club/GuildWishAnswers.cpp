/*
 * Runs the daily wishes of a guild: a member names an animal or board he owns, others pass him
 * single pieces of theirs, and he thanks them, which lets them fetch coins. HandOverPiece books a
 * gift at both ends, in the wisher's "got" and the giver's "given", so the two stay equal in count
 * and time. Invented members have no calls of their own; LetInventedAnswer acts for them some
 * seconds after a wish or gift, at login and as the day ends. BeginWishDay then starts both maps
 * afresh.
 */
#include "families/GuildWishAnswers.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/guild/club/Guilds.h"
#include "standin/room/Units.h"
#include "standin/social/chat/PrivateTalk.h"
#include "tables/guild/GuildTables.h"
#include "tables/room/UnitTables.h"

namespace {

// One number carries both kinds of wish: 12 is animal 12, while 50012 is board 12.
constexpr int kBoardWish = 50000, kGiftsToOne = 3;

/// A player's wish of today and what he has got and given.
struct GuildWish {
    static constexpr auto kSavedAs = "guildWish";
    struct Gift {
        void Keep(Keeper& keep) { keep(count, time, thanked, dismissed); }
        int count = 0;
        DateTime time;
        // Set in the receiver's copy, "got"; the giver's copy in "given" keeps both false.
        bool thanked = false, dismissed = false;
    };
    void Keep(Keeper& keep) { keep(item, time, got, given); }

    // 0 while he hasn't wished today.
    int item = 0;
    DateTime time;
    std::map<int, Gift> got, given; // by the other player
};

/// Thanks that a giver has had, each with a small gift in return.
struct ReturnGifts {
    static constexpr auto kSavedAs = "returnGifts";
    void Keep(Keeper& keep) { keep(records); }

    // A record's "isGet" turns from 0 to 1 once its coins are fetched; those still at 0 outlive
    // the day.
    ActionParam::List records;
};

// Counts pieces, not givers: gifts of 2 and 1 make 3.
int GiftSum(const std::map<int, GuildWish::Gift>& gifts)
{
    int sum = 0;
    for (const auto& [id, gift] : gifts) {
        sum += gift.count;
    }
    return sum;
}

Units::Kind KindOfWish(int item) { return item > kBoardWish ? Units::Board : Units::Animal; }

// The remainder strips the board offset, so 50012 looks for 12 and a plain 12 stays 12. The result
// may be empty, which callers have to check.
Maybe<ActionParam> WishedUnit(Player& player, int item)
{
    return Units::FindInEitherForm(player, KindOfWish(item), item % kBoardWish);
}

// A grade below 1 is read as grade 1, so that a row can be found for it.
const DataDonate& GiftLimitsOf(const Player& player)
{
    return Need(Rules::Find<TableDonate>(std::max(player.Int("grade_id"), 1)));
}

// The most pieces that a wish can bring in a day, by the quality of the unit and the grade of the
// wisher, not the giver. Qualities other than 3, 4 and 5 yield 0, which MakeGuildWish takes as a
// refusal.
int WishCap(const Player& wisher, int item)
{
    const int quality = item > kBoardWish ? Need(Rules::Find<TableBoards>(item - kBoardWish)).quality
                                          : Need(Rules::Find<TableAnimals>(item)).quality;
    const DataDonate& limits = GiftLimitsOf(wisher);
    return quality == 3 ? limits.r_limit : quality == 4 ? limits.sr_limit : quality == 5 ? limits.ssr_limit : 0;
}

void AddWishedPieces(Player& player, int item, int amount)
{
    // Invented players have no pieces booked, so their gifts never run down a stock.
    if (const Maybe<ActionParam> unit = WishedUnit(player, item); unit && !player.IsInvented()) {
        unit->Set("pieceCount", NumberOf(*unit, "pieceCount") + amount);
        Units::Push(player, KindOfWish(item), *unit);
    }
}

ActionParam WishList(Realm& realm, const Guild& guild)
{
    ActionParam::List list;
    for (const Player& member : Guilds::Members(realm, guild)) {
        if (const GuildWish& wish = member.State<GuildWish>(); wish.item > 0) {
            list.push_back({ { "userid", member.id }, { "itemid", wish.item }, { "count", GiftSum(wish.got) },
                { "time", wish.time } });
        }
    }
    return { { "Children_1", list } };
}

ActionParam GiftList(const std::map<int, GuildWish::Gift>& gifts)
{
    ActionParam::List list;
    for (const auto& [id, gift] : gifts) {
        list.push_back({ { "userid", id }, { "count", gift.count }, { "giveCount", gift.count }, { "time", gift.time },
            { "bThank", int { gift.thanked } }, { "ignoreShow", int { gift.dismissed } } });
    }
    return { { "Children_1", list } };
}

// Checks nothing itself: callers must have made sure of a wish, of room under its cap and that
// both are in one guild.
void HandOverPiece(Player& giver, Player& wisher)
{
    GuildWish& wish = wisher.State<GuildWish>();
    // The index operator creates the record with the first piece; later ones raise its count and
    // renew its time.
    for (GuildWish::Gift* gift : { &wish.got[giver.id], &giver.State<GuildWish>().given[wisher.id] }) {
        ++gift->count;
        gift->time = ServerTime::Now();
    }
    AddWishedPieces(giver, wish.item, -1);
    AddWishedPieces(wisher, wish.item, 1);
    Guilds::CountTask(giver, Guilds::kGifts);
    wisher.Push(2303, GiftList(wish.got));
    Guilds::Push(giver.realm, *Guilds::Of(giver), 2301, WishList(giver.realm, *Guilds::Of(giver)));
}

// May run repeatedly in a day, since what has been given already is checked before each gift.
void LetInventedGive(Player& wisher)
{
    constexpr size_t kGivers = 2;
    const Maybe<Guild> guild = Guilds::Of(wisher);
    const GuildWish& wish = wisher.State<GuildWish>();
    if (!guild || wish.item == 0) {
        return;
    }
    for (Player& member : Guilds::Members(wisher.realm, *guild)) {
        // "wish" refers to the live state, so each gift counts for the next member. Real givers
        // fill the two places too: after one of them, a single invented member still gives.
        if (member.IsInvented() && Presence::IsAbout(member) && wish.got.size() < kGivers
            && !wish.got.contains(member.id) && GiftSum(wish.got) < WishCap(wisher, wish.item)) {
            HandOverPiece(member, wisher);
        }
    }
}

ActionParam ThanksList(const Player& giver) { return { { "Children_1", giver.State<ReturnGifts>().records } }; }

void ThankGiver(Player& wisher, Player& giver)
{
    GuildWish& wish = wisher.State<GuildWish>();
    // The exchange marks the thanks and tells whether they were given before, so a repeat ends
    // here. An invented giver is marked as well but gets no message or record.
    if (!wish.got.contains(giver.id) || std::exchange(wish.got[giver.id].thanked, true) || giver.IsInvented()) {
        return;
    }
    // The time of the message goes into the record, where TakeReturnGift uses it to tell thanks
    // from the same player apart.
    const int64_t time = PrivateTalk::Send(wisher, giver, ToText(wish.item), PrivateTalkInfo::ChatType::Thank);
    giver.State<ReturnGifts>().records.push_back(
        { { "userId", wisher.id }, { "itemId", wish.item }, { "isGet", 0 }, { "time", time } });
    giver.Push(2405, ThanksList(giver));
}

/// What the invented of his guild owe him: they fulfil his wish and thank him for his gifts.
void LetInventedAnswer(Player& player)
{
    LetInventedGive(player);
    // ThankGiver changes the wisher's "got" and this player's records, not the map that is being
    // walked.
    for (const auto& [id, gift] : player.State<GuildWish>().given) {
        if (Player& wisher = *player.realm.Find(id); wisher.IsInvented()) {
            ThankGiver(wisher, player);
        }
    }
}

/// They take some seconds; the game may end, or the day, before these are over.
void AwaitInvented(Player& player)
{
    constexpr double kReading = 3; // seconds
    player.realm.After(kReading, [&player] { LetInventedAnswer(player); });
}

ActionParam MakeGuildWish(Call& call)
{
    Player& player = call.Who();
    const Guild& guild = Guilds::Own(call);
    // Without an item the call just reads the list.
    if (const int item = call.Int("item_id"); item != 0) {
        GuildWish& wish = player.State<GuildWish>();
        // One wish a day, of a quality that has a cap, for a unit he owns; AddWishedPieces would
        // have nowhere to put the pieces otherwise.
        Require(wish.item == 0 && WishCap(player, item) > 0 && WishedUnit(player, item));
        wish.item = item;
        wish.time = ServerTime::Now();
        AwaitInvented(player);
    }
    return WishList(call.realm, guild);
}

ActionParam GiveToWish(Call& call)
{
    Player& player = call.Who();
    // A reference, so the list returned below includes a gift made in this call.
    const auto& given = player.State<GuildWish>().given;
    if (const int id = call.Int("target_role_id"); id != 0) {
        // Membership is settled first, as the lookup that follows is used without a check.
        Require(id != player.id && Guilds::Own(call).members.contains(id));
        Player& wisher = *call.realm.Find(id);
        const GuildWish& wish = wisher.State<GuildWish>();
        Require(wish.item > 0 && GiftSum(wish.got) < WishCap(wisher, wish.item));
        // Three limits on the giver: his pieces of the day by grade, three to the same player, and
        // at least one piece in stock. They precede HandOverPiece so that a refusal changes
        // nothing.
        Require(GiftSum(given) < GiftLimitsOf(player).medelLimit);
        Require(!given.contains(id) || given.at(id).count < kGiftsToOne);
        Require(NumberOf(Need(WishedUnit(player, wish.item)), "pieceCount") > 0);
        HandOverPiece(player, wisher);
        AwaitInvented(player);
    }
    return GiftList(given);
}

ActionParam ThankOrDismiss(Call& call)
{
    auto& got = call.Who().State<GuildWish>().got;
    // An id that gave nothing is ignored, and the caller still gets his list.
    if (const int id = call.Int("target_role_id"); got.contains(id)) {
        if (call.Int("thank_or_ignoreshow") > 0) {
            got[id].dismissed = true;
        } else {
            ThankGiver(call.Who(), *call.realm.Find(id));
        }
    }
    return GiftList(got);
}

ActionParam TakeReturnGift(Call& call)
{
    constexpr int kCoins = 10;
    for (ActionParam& record : call.Who().State<ReturnGifts>().records) {
        // Needs the sender, the time and an unfetched state to match; setting "isGet" before
        // paying keeps a second call from bringing coins again.
        if (NumberOf(record, "userId") == call.Int("beThanked_userId") && NumberOf(record, "isGet") == 0
            && record.Get<int64_t>("time") == call.Long("beThanked_time")) {
            record.Set("isGet", 1);
            Rewards::Present(call, { { Guilds::kCoins, kCoins } });
        }
    }
    return ThanksList(call.Who());
}

/// Half of the invented members who are about wish for one of their animals, the others on the next day.
void BeginWishDay(Player& player)
{
    GuildWish& wish = player.State<GuildWish>() = {};
    std::erase_if(player.State<ReturnGifts>().records, [](const auto& each) { return NumberOf(each, "isGet") > 0; });
    const auto& animals = player.List(Units::kAnimals);
    // Ids go in blocks of six: 12 to 17 give 2 and wish on even days, 18 to 23 give 3 and wish on
    // odd ones.
    if (player.IsInvented() && Presence::IsAbout(player) && (player.id / 6 + ServerTime::Today()) % 2 == 0
        && !animals.empty()) {
        // Moves one place along his animals each day: with 4 of them, day 10 picks index 2.
        const int type = NumberOf(animals[static_cast<size_t>(ServerTime::Today()) % animals.size()], "typeId");
        wish.item = WishCap(player, type) > 0 ? type : 0;
        wish.time = ServerTime::Now();
    }
}

}

void AddGuildWishAnswers(Answers& answers)
{
    answers.Add(2301, MakeGuildWish);
    answers.Add(2302, GiveToWish);
    answers.Add(2303, ThankOrDismiss);
    answers.Add(2405, TakeReturnGift);
    answers.onInvented += BeginWishDay;
    answers.onNewDay += BeginWishDay;
    answers.onLogin += LetInventedAnswer;
    // The last chance for answers still waiting, as the new day empties the wish.
    answers.onDayEnds += [](Player& player, Rewards::Items&) { LetInventedAnswer(player); };
    answers.onAnswered[9998] += [](Call& call) { call.Push(2405, ThanksList(call.Who())); };
    answers.onTellOpen += [](Player& player) {
        player.Push(2302, GiftList(player.State<GuildWish>().given));
        player.Push(2303, GiftList(player.State<GuildWish>().got));
    };
}
