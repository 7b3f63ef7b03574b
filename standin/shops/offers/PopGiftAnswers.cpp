#include "families/PopGiftAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/shops/offers/PopGifts.h"
#include "tables/shops/GiftTables.h"

namespace {

struct PopOffer {
    void Keep(Keeper& keep) { keep(key, row, unlocked, keep.Ahead(taken, 1), shown, multiple); }
    int key = 0, row = 0;
    DateTime unlocked, taken;
    bool shown = false, multiple = false;
};

struct PopOffers {
    static constexpr auto kSavedAs = "popOffers";
    void Keep(Keeper& keep) { keep(offers, lastKey); }
    std::vector<PopOffer> offers; // the last of each row
    int lastKey = 0;
};

Maybe<const DataPopGiftItem> PopRow(int id)
{
    return Rules::First<TablePopGiftItem>([=](const DataPopGiftItem& row) { return static_cast<int>(row.ID) == id; });
}

bool IsPopOnSale(const PopOffer& offer)
{
    const auto row = PopRow(offer.row);
    return row && offer.taken <= offer.unlocked
        && ((!offer.shown && row->Type != 4) || ServerTime::Now() < offer.unlocked.AddSeconds(row->CD));
}

ActionParam PopList(Player& player)
{
    ActionParam::List gifts;
    for (const PopOffer& offer : player.State<PopOffers>().offers) {
        gifts.push_back({ { "KeyID", offer.key }, { "TableID", offer.row }, { "UnlockTime", offer.unlocked },
            { "TakeTime", offer.taken }, { "Poped", offer.shown }, { "Multiple", offer.multiple } });
    }
    return { { "function", 0 }, { "gifts", gifts } };
}

ActionParam NotePopShown(Call& call)
{
    for (PopOffer& offer : call.Who().State<PopOffers>().offers) {
        if (offer.key == call.Value(2) && IsPopOnSale(offer) && !std::exchange(offer.shown, true)) {
            offer.unlocked = ServerTime::Now();
        }
    }
    return PopList(call.Who());
}

/// The order names its offer's key, unless it came through the store.
Maybe<PopOffer> PopOfferOf(Player& player, const Order& order)
{
    for (PopOffer& offer : player.State<PopOffers>().offers) {
        if (IsPopOnSale(offer) && PopRow(offer.row)->RechargeID == order.id
            && (order.attached.empty() || order.attached == ToText(offer.key))) {
            return &offer;
        }
    }
    return nullptr;
}

Rewards::Items DeliverPopGift(Player& player, const Order& order)
{
    PopOffer& offer = *PopOfferOf(player, order);
    offer.taken = std::max(ServerTime::Now(), offer.unlocked.AddSeconds(1));
    player.Push(2540, PopList(player));
    const DataPopGiftItem& row = *PopRow(offer.row);
    IntLists rewards = row.Rewards;
    if (offer.multiple) {
        rewards.insert(rewards.end(), row.NextRewards.begin(), row.NextRewards.end());
    }
    return Rewards::FromTable(rewards);
}

void OfferAtEvery(Answers& answers, Deed deed, int every, std::vector<int> rows)
{
    answers.OnDeed(deed) += [=](Player& player, int times, int) {
        if (player.Total(deed) % every < times) {
            for (const int row : rows) {
                OfferPopGift(player, row);
            }
        }
    };
}

}

/// Who bought it the last time gets it with its further rewards.
void OfferPopGift(Player& player, int rowId)
{
    const auto row = PopRow(rowId);
    PopOffers& all = player.State<PopOffers>();
    const auto last = std::ranges::find(all.offers, rowId, &PopOffer::row);
    const bool hadIt = last != all.offers.end();
    if (!row || row->Level.size() != 2 || player.Level() < row->Level[0] || player.Level() > row->Level[1]
        || (hadIt && IsPopOnSale(*last))) {
        return;
    }
    const bool multiple = hadIt && last->taken > last->unlocked && row->HasNextAward();
    std::erase_if(all.offers, [=](const PopOffer& offer) { return offer.row == rowId; });
    all.offers.push_back({ ++all.lastKey, rowId, ServerTime::Now(), {}, false, multiple });
    player.Push(2540, PopList(player));
}

void AddPopGiftAnswers(Answers& answers)
{
    answers.Add(2540, 0, [](Call& call) { return PopList(call.Who()); });
    answers.Add(2540, 1, NotePopShown);
    answers.products.push_back(
        { [](Player& player, const Order& order) { return !!PopOfferOf(player, order); }, DeliverPopGift });
    OfferAtEvery(answers, Deeds::kStaminaBought, 5, { 1 });
    OfferAtEvery(answers, Deeds::kEquipmentStrengthened, 50, { 2 });
    OfferAtEvery(answers, Deeds::kHeroDrawn, 30, { 3, 4 });
}
