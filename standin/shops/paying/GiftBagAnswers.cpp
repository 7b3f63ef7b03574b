#include "families/GiftBagAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/shops/GiftTables.h"

namespace {

struct GiftBags {
    static constexpr auto kSavedAs = "giftBags";
    void Keep(Keeper& keep) { keep(bought, day); }
    std::map<int, int> bought;
    int day = 0; // of the last purchase or renewal
};

void PushGiftBags(Player& player)
{
    ActionParam::List bags;
    for (const auto& [id, count] : player.State<GiftBags>().bought) {
        bags.push_back({ { "id", id }, { "bought", count } });
    }
    player.Push(2490, { { "Children_1", bags } });
}

bool IsBagLeft(const Player& player, int id)
{
    const auto row = Rules::Find<TableSaleGiftBag>(id);
    const auto& bought = player.State<GiftBags>().bought;
    return row && (bought.contains(id) ? bought.at(id) : 0) < row->limitBuyNum;
}

bool IsBagOffered(Player& player, int id, bool free)
{
    const auto row = Rules::Find<TableSaleGiftBag>(id);
    return IsBagLeft(player, id) && (row->price < 1) == free && !IsBagLeft(player, row->request)
        && row->levelLimit.size() == 2 && row->levelLimit[0] <= player.Level() && player.Level() <= row->levelLimit[1]
        && Activities::Running(player, EEventType::DayWeekMonth);
}

Rewards::Items HandOutBag(Player& player, int id)
{
    GiftBags& bags = player.State<GiftBags>();
    ++bags.bought[id];
    bags.day = ServerTime::Today();
    PushGiftBags(player);
    return Rewards::FromTable(Rules::Find<TableSaleGiftBag>(id)->rewardList);
}

ActionParam TakeFreeBag(Call& call)
{
    Require(IsBagOffered(call.Who(), call.Int("giftId"), true));
    Rewards::Present(call, HandOutBag(call.Who(), call.Int("giftId")));
    return {};
}

/// Bags of the day, the week and the month have ids from 100, 200 and 300.
void RenewGiftBags(Player& player)
{
    GiftBags& bags = player.State<GiftBags>();
    const auto periodOf = [](int id, int day) {
        const DateTime date = ServerTime::StartOf(day);
        return id < 200 ? day : id < 300 ? day / 7 : date.Year() * 12 + date.Month();
    };
    std::erase_if(bags.bought,
        [&](const auto& bag) { return periodOf(bag.first, bags.day) != periodOf(bag.first, ServerTime::Today()); });
    bags.day = ServerTime::Today();
}

}

void AddGiftBagAnswers(Answers& answers)
{
    answers.Add(2492, TakeFreeBag);
    answers.Add(2491, [](Call& call) -> ActionParam {
        PushGiftBags(call.Who());
        return {};
    });
    answers.products.push_back(
        { [](Player& player, const Order& order) { return IsBagOffered(player, order.id, false); },
            [](Player& player, const Order& order) { return HandOutBag(player, order.id); } });
    answers.onTell += PushGiftBags;
    answers.onNewDay += RenewGiftBags;
}
