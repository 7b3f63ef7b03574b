/*
 * Keeps a player's VIP experience and level, turns medals into experience, and sells each gift of
 * the VIP table once per player, for paid diamonds or through a paid product. Experience and
 * bought gifts lie in the saved state, while the level is a number of the player himself that
 * RaiseVip lifts to match the experience. Medals and AddVipExp both go through RaiseVip. Both ways
 * to a gift pass MayBuyVipGift first and HandOutVipGift after.
 */
#include "families/VipAnswers.h"
#include "standin/Rules.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/VipTables.h"
#include "util/text/ServerText.h"

namespace {

enum VipPriceKind { kPricedInMoney = 1, kPricedInDiamonds = 2 };

struct Vip {
    static constexpr auto kSavedAs = "vip";
    void Keep(Keeper& keep) { keep(exp, gifts); }
    int exp = 0;
    std::set<int> gifts; // the rows of those bought
};

ActionParam VipState(const Player& player)
{
    const Vip& vip = player.State<Vip>();
    return { { "viplevel", Payments::VipLevel(player) }, { "vipexp", vip.exp },
        { "VIPExclusiveGift", ServerText::Joined(vip.gifts) } };
}

void RaiseVip(Player& player, int exp)
{
    Vip& vip = player.State<Vip>();
    const int before = Payments::VipLevel(player);
    // The gain is cut to the room that is left, so the sum can't overflow: with 2147483000 held, a
    // gain of 1000 adds 647.
    vip.exp += std::min(exp, INT32_MAX - vip.exp);
    // The level is read anew for each row, so one gain can climb several levels, and the rows may
    // come in any order. Nothing here lowers a level.
    for (const DataVIPNew& row : Rules::Rows<TableVIPNew>()) {
        if (row.LevelUpRecharge <= vip.exp && row.level > Payments::VipLevel(player)) {
            player.Set("VIPLevelNew", row.level);
        }
    }
    player.Did(Payments::kVipRaised, Payments::VipLevel(player) - before, Payments::VipLevel(player));
}

ActionParam UseVipMedals(Call& call)
{
    constexpr std::pair<int, int> kExpOfMedal[] = { { 90001, 10 }, { 90002, 60 }, { 90003, 200 }, { 90004, 1000 } };
    Rewards::Items medals;
    int64_t exp = 0;
    for (int i = 0; i < std::min<int>(call.Int("count"), std::size(kExpOfMedal)); ++i) {
        const int item = call.Int("item_" + ToText(i)), count = call.Int("count_" + ToText(i));
        const auto* medal = std::ranges::find(kExpOfMedal, item, &std::pair<int, int>::first);
        Require(medal != std::end(kExpOfMedal) && !medals.Contains(item));
        medals[item] = count;
        // Summed in 64 bits, so that a huge count is caught by the range check below instead of
        // wrapping: two of 90002 and one of 90003 make 320.
        exp += int64_t(medal->second) * count;
    }
    Require(exp > 0 && exp <= INT32_MAX);
    Rewards::Take(call.Who(), medals);
    RaiseVip(call.Who(), static_cast<int>(exp));
    return VipState(call.Who());
}

bool MayBuyVipGift(const Player& player, const DataVIPNew& row, VipPriceKind kind)
{
    // The price holds its kind and then the diamonds or, for money, the product's id.
    return row.price.size() >= 2 && row.price[0] == kind && row.level <= Payments::VipLevel(player)
        && !player.State<Vip>().gifts.contains(static_cast<int>(row.id));
}

Rewards::Items HandOutVipGift(Player& player, const DataVIPNew& row)
{
    // Marked before the push, so that the state sent already shows it.
    player.State<Vip>().gifts.insert(static_cast<int>(row.id));
    player.Push(2702, VipState(player));
    return Rewards::FromTable(ServerText::Entries(row.Reward, 2));
}

ActionParam BuyVipGift(Call& call)
{
    const DataVIPNew& row = Need(Rules::Find<TableVIPNew>(call.Int("vipId")));
    Require(MayBuyVipGift(call.Who(), row, kPricedInDiamonds));
    Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, row.price[1] } });
    Rewards::Present(call, HandOutVipGift(call.Who(), row));
    return {};
}

Maybe<const DataVIPNew> VipGiftOf(const Player& player, const Order& order)
{
    return Rules::First<TableVIPNew>(
        [&](const DataVIPNew& row) { return MayBuyVipGift(player, row, kPricedInMoney) && row.price[1] == order.id; });
}

}

int Payments::VipLevel(const Player& player) { return player.Int("VIPLevelNew"); }

void Payments::AddVipExp(Player& player, int exp)
{
    RaiseVip(player, exp);
    player.Push(2701, VipState(player));
}

void AddVipAnswers(Answers& answers)
{
    answers.Add(2701, UseVipMedals);
    answers.Add(5017, BuyVipGift);
    answers.Add(2140, [](Call& call) { return VipState(call.Who()); });
    // The second part dereferences without a check, so it may run only after the first has said
    // yes to the same order.
    answers.products.push_back({ [](Player& player, const Order& order) { return !!VipGiftOf(player, order); },
        [](Player& player, const Order& order) { return HandOutVipGift(player, *VipGiftOf(player, order)); } });
    answers.onTell += [](Player& player) {
        player.Push(2702, VipState(player));
        player.Push(2701, VipState(player));
    };
}
