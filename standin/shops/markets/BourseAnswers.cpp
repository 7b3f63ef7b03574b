/*
 * Runs a market shared by the whole realm, where players and invented players sell pet items for
 * gold. Listings live in the saved Bourse under rising uids. Requests put goods up, take them back
 * or buy them, and a clock lets the invented players buy and restock. Changes in a listing end in
 * Publish, which tells everybody and then erases what has been emptied; references to a listing
 * mustn't be used after it. Emptied records stay for an hour in passing state, so that the full
 * list can still report them.
 */
#include "families/BourseAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/Stacks.h"
#include "standin/items/bag/BagCells.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "util/SeededRandom.h"

namespace {

// These are numbers of settings, to be read through Rules::Setting, while the constants for the
// stall, the invented listings and the seconds are the limits themselves.
constexpr int kGoldRateSetting = 20030, kMostPerListing = 20005, kMostListingsOfItem = 20006, kStaySetting = 20007;
constexpr int kResaleWaitSetting = 20004;
constexpr int kPlacesOnStall = 8, kInventedListingsOfItem = 3;
constexpr int kSecondsUntilSold = 600; // for what isn't dearer than usual

// The price is for one piece. A count of 0 marks a listing that the next Publish of its uid
// erases. One that is merely no longer on sale stays, and a player's waits there for its seller.
struct BourseListing {
    void Keep(Keeper& keep) { keep(seller, item, count, price, since); }
    int seller = 0, item = 0, count = 0, price = 0;
    DateTime since;

    double Age() const { return (ServerTime::Now() - since).TotalSeconds(); }
    bool IsOnSale() const { return Age() < Rules::Setting(kStaySetting); }
};

struct Bourse {
    static constexpr auto kSavedAs = "bourse";
    void Keep(Keeper& keep) { keep(listings, lastUid); }
    std::map<int, BourseListing> listings;
    // Raised before each use, so no uid comes twice. It is saved with the listings, since a uid
    // that started over would overwrite an old one.
    int lastUid = 0;
};

/// 0 for what isn't traded.
int UsualPrice(const DataItem& item)
{
    // Only these types are looked up among the pet items; anything else has no row and so the
    // price 0, which AskedPrice refuses.
    constexpr int kPetItemTypes[] = { 30, 31, 33, 34, 35 };
    const auto row
        = std::ranges::count(kPetItemTypes, item.itemtype) ? Rules::Find<TablePetItem>(item.itemId) : nullptr;
    return row ? row->price * Rules::Setting(kGoldRateSetting) : 0;
}

int UsualPrice(int item) { return UsualPrice(Need(Rules::Find<TableItem>(item))); }

ActionParam ListingRecord(int uid, const BourseListing& listing)
{
    return { { "kindId", Need(Rules::Find<TableItem>(listing.item)).itemtype }, { "uid", int64_t(uid) },
        { "userId", listing.seller }, { "itemId", listing.item }, { "itemCount", listing.count },
        { "onePrice", listing.price }, { "putTime", listing.since.Ticks() } };
}

/// What has left the market within the last hour: a client that was away keeps what it hasn't heard of.
struct BourseDepartures {
    std::vector<std::pair<DateTime, ActionParam>> records;
};

/// When the invented players come by again.
struct BourseClock {
    DateTime next;
};

/// Tells everybody of changes. A listing of which nothing is left goes.
void Publish(Realm& realm, const std::vector<int>& uids)
{
    constexpr double kHour = 3600; // seconds; whoever was away for longer logs in anew
    auto& listings = realm.State<Bourse>().listings;
    auto& departures = realm.Passing<BourseDepartures>().records;
    const DateTime now = ServerTime::Now();
    std::erase_if(departures, [&](const auto& each) { return (now - each.first).TotalSeconds() > kHour; });
    ActionParam::List records;
    for (const int uid : uids) {
        // The record is made before the listing is erased. Its count of 0 is what tells clients
        // that the listing has gone.
        records.push_back(ListingRecord(uid, listings.at(uid)));
        if (listings.at(uid).count < 1) {
            departures.emplace_back(now, records.back());
            listings.erase(uid);
        }
    }
    if (!records.empty()) {
        realm.PushToAll(2409, { { "Children_1", std::move(records) } });
    }
}

// Pays the seller for what leaves, if he can be found. The listing itself stays, even at 0, until
// the caller publishes it.
void TakeFrom(BourseListing& listing, Realm& realm, int count)
{
    listing.count -= count;
    if (const auto seller = realm.Find(listing.seller)) {
        Rewards::Give(*seller, { { Rewards::kGold, count * listing.price } });
    }
}

void SellListed(Realm& realm, int uid, int count)
{
    TakeFrom(realm.State<Bourse>().listings.at(uid), realm, count);
    Publish(realm, { uid });
}

int ListingsOnSale(const Bourse& bourse, int item)
{
    return static_cast<int>(std::ranges::count_if(
        bourse.listings, [=](const auto& each) { return each.second.item == item && each.second.IsOnSale(); }));
}

/// The invented players buy what is fairly priced, clear their old listings away and put up new ones, none of them
/// below what they pay themselves.
void LetInventedPlayersTrade(Realm& realm)
{
    Bourse& bourse = realm.State<Bourse>();
    std::vector<int> changed;
    // Listings are only emptied in this loop and erased by Publish at the end, because erasing
    // here would break the walk through the map.
    for (auto& [uid, listing] : bourse.listings) {
        const bool invented = Need(realm.Find(listing.seller)).IsInvented();
        // An invented player's listing goes once its time on sale is over. A player's goes after
        // ten minutes if it costs no more than usual: with a usual price of 1000, one at 1000 is
        // bought and one at 1001 waits for other players.
        if (invented ? !listing.IsOnSale()
                     : listing.Age() >= kSecondsUntilSold && listing.price <= UsualPrice(listing.item)) {
            TakeFrom(listing, realm, listing.count);
            changed.push_back(uid);
        }
    }
    auto sellers = realm.Players();
    std::erase_if(sellers, [](const Player& each) { return !each.IsInvented(); });
    for (const DataItem& item : Rules::Rows<TableItem>()) {
        const int id = static_cast<int>(item.id), usual = UsualPrice(item);
        // Players' own listings count too, so the invented ones only fill up to three. The count
        // is taken anew each turn, as each new listing raises it.
        while (usual > 0 && !sellers.empty() && ListingsOnSale(bourse, id) < kInventedListingsOfItem) {
            SeededRandom chance(++bourse.lastUid); // what the clock draws mustn't change what players draw
            const Player& seller = sellers[static_cast<size_t>(chance.Next(0, static_cast<int>(std::ssize(sellers))))];
            // The price is multiplied before it is divided, to keep the tenths: a draw of 12 turns
            // 1000 into 1200, where 12 / 10 alone would give 1.
            bourse.listings[bourse.lastUid]
                = { seller.id, id, chance.Next(2, 10), usual * chance.Next(10, 15) / 10, ServerTime::Now() };
            changed.push_back(bourse.lastUid);
        }
    }
    Publish(realm, changed);
}

// Runs every second and at each login, but trades at most once per pause and only while somebody
// is online. After a quiet time the first login may therefore restock the market at once.
void FollowTrade(Realm& realm)
{
    constexpr double kPause = 300; // seconds; any news of the market ends a search
    DateTime& next = realm.Passing<BourseClock>().next;
    next = ServerTime::NotLater(next, kPause);
    if (ServerTime::Now() >= next && std::ranges::any_of(realm.Players(), &Player::IsOnline)) {
        next = ServerTime::Now() + TimeSpan::FromSeconds(kPause);
        LetInventedPlayersTrade(realm);
    }
}

ActionParam ListingsFor(const Player& player)
{
    ActionParam::List records;
    for (const auto& [uid, listing] : player.realm.State<Bourse>().listings) {
        // The seller also sees his own listings that are no longer on sale, as he has to name them
        // to take them back or put them up again.
        if (listing.IsOnSale() || listing.seller == player.id) {
            records.push_back(ListingRecord(uid, listing));
        }
    }
    for (const auto& [when, record] : player.realm.Passing<BourseDepartures>().records) {
        records.push_back(record);
    }
    return { { "Children_1", std::move(records) } };
}

// The item must match the uid, so a request can't name one listing and be priced as another item.
// The reference holds until Publish erases the listing.
BourseListing& AskedListing(Call& call)
{
    auto& listings = call.realm.State<Bourse>().listings;
    const auto found = listings.find(call.Int("itemUId"));
    Require(found != listings.end() && found->second.item == call.Int("itemId"));
    return found->second;
}

int AskedPrice(Call& call)
{
    const int usual = UsualPrice(call.Int("itemId")), price = call.Int("onePrice");
    // From half to one and a half times the usual price, both rounded down: for 1001 that is 500
    // to 1501.
    Require(usual > 0 && price >= usual / 2 && price <= usual * 3 / 2);
    return price;
}

/// At the lowest price it is bought at once.
ActionParam OfferListing(Realm& realm, int uid)
{
    const BourseListing& listing = realm.State<Bourse>().listings.at(uid);
    // AskedPrice lets nothing below half through, so this catches exactly the lowest price: with a
    // usual price of 1000, a listing at 500 is sold whole right away and the seller paid.
    listing.price <= UsualPrice(listing.item) / 2 ? SellListed(realm, uid, listing.count) : Publish(realm, { uid });
    return { { "result", 1 } };
}

/// From the stack that he names. What he has bought here must have rested first.
void TakeForSale(Call& call, int item, int count)
{
    // The time of purchase, in ticks, tells one stack of an item from another; BuyListed lays its
    // stacks under the moment of buying. Both checks come before the stack is touched.
    const auto buyTime = NumberOr<int64_t>(call.Text("itemBuyTime"));
    Require(Stacks::Count(call.Who(), item, buyTime) >= count);
    Require((ServerTime::Now() - DateTime(buyTime)).TotalSeconds() >= Rules::Setting(kResaleWaitSetting));
    Stacks::ChangeOne(call.Who(), item, buyTime, -count);
    call.Who().Did(Deeds::kSpent, count, item);
}

ActionParam PutUpGoods(Call& call)
{
    Player& player = call.Who();
    Bourse& bourse = call.realm.State<Bourse>();
    const int item = call.Int("itemId"), count = call.Int("count"), price = AskedPrice(call);
    // All his listings take up a place, even those no longer on sale, whereas the limit for the
    // item counts only what is on sale, whoever sells it.
    const auto own
        = std::ranges::count_if(bourse.listings, [&](const auto& each) { return each.second.seller == player.id; });
    Require(count > 0 && count <= Rules::Setting(kMostPerListing) && own < kPlacesOnStall
        && ListingsOnSale(bourse, item) < Rules::Setting(kMostListingsOfItem));
    TakeForSale(call, item, count);
    bourse.listings[++bourse.lastUid] = { player.id, item, count, price, ServerTime::Now() };
    return OfferListing(call.realm, bourse.lastUid);
}

ActionParam DealWithListing(Call& call)
{
    enum { kPutUp = 1, kTakeBack, kPutUpAgain };
    if (call.Int("type") == kPutUp) {
        return PutUpGoods(call);
    }
    BourseListing& listing = AskedListing(call);
    Require(listing.seller == call.Who().id);
    if (call.Int("type") == kTakeBack) {
        // Emptying the listing hands the goods back and lets Publish erase it. This works while it
        // is still on sale too.
        Rewards::Give(call.Who(), { { listing.item, std::exchange(listing.count, 0) } });
        Publish(call.realm, { call.Int("itemUId") });
        return {};
    }
    // Only what has run out can be put up again. It gets a new price and a new start, so its time
    // on sale and the wait for a buyer begin anew.
    Require(call.Int("type") == kPutUpAgain && !listing.IsOnSale());
    listing.price = AskedPrice(call);
    listing.since = ServerTime::Now();
    return OfferListing(call.realm, call.Int("itemUId"));
}

ActionParam BuyListed(Call& call)
{
    constexpr int kTutorialMedicine = 2291433;
    Player& player = call.Who();
    const int item = call.Int("itemId"), count = call.Int("count");
    if (call.Int("isGuiding") == 1) {
        // The tutorial's purchase needs no listing and costs nothing. The counter comes last, so a
        // wrong item or count doesn't use up the one time it is granted.
        Require(item == kTutorialMedicine && count == 1 && player.Add("guidedMarketPurchases", 1) == 1);
        Rewards::Give(player, { { item, count } });
    } else {
        const BourseListing& listing = AskedListing(call);
        Require(listing.seller != player.id && listing.IsOnSale() && count > 0 && count <= listing.count);
        Rewards::Take(player, { { Rewards::kGold, count * listing.price } });
        // This may erase the listing, so the code below uses only the item and count from the
        // request.
        SellListed(call.realm, call.Int("itemUId"), count);
        // With room in the bag the goods form a stack of their own, dated now, which starts the
        // wait before resale. Without room they come by letter.
        if (BagCells(player).LayStack(item)) {
            Stacks::ChangeOne(player, item, ServerTime::Now().Ticks(), count);
            player.Did(Deeds::kGained, count, item);
        } else {
            Rewards::SendByLetter(player, { { item, count } });
        }
    }
    player.Did(Deeds::kBought, count, item);
    return { { "itemId", item } };
}

}

void AddBourseAnswers(Answers& answers)
{
    answers.Add(2409, [](Call& call) { return ListingsFor(call.Who()); });
    answers.Add(2415, DealWithListing);
    answers.Add(2416, BuyListed);
    answers.onTell += [](Player& player) { player.Push(2409, ListingsFor(player)); };
    answers.onLogin += [](Player& player) { FollowTrade(player.realm); };
    answers.onSecond += FollowTrade;
}
