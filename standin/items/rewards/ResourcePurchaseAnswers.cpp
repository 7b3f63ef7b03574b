/*
 * Sells resources for paid diamonds, page by page, up to a daily number of purchases for each
 * page. ResourcesBought holds today's counts: BuyResource checks and raises them, and
 * ResourceCounts puts them into the replies and the pushed message. A new day clears them.
 */
#include "families/ResourcePurchaseAnswers.h"
#include "features/items/ResourceAllowance.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/missions/ResourceTables.h"
#include "tables/shops/VipTables.h"

namespace {

constexpr int kResourceService = 3410;

struct ResourcesBought {
    static constexpr auto kSavedAs = "resourcesBought";
    void Keep(Keeper& keep) { keep(today); }
    std::map<int, int> today; // by page
};

ActionParam ResourceCounts(Player& player)
{
    std::map<int, int>& today = player.State<ResourcesBought>().today;
    return { { "function", 0 }, { "page1", today[1] }, { "page2", today[2] }, { "page3", today[3] },
        { "page4", today[4] }, { "page5", today[5] }, { "page6", today[6] } };
}

int FreeByGrade(const Player& player, int page)
{
    enum { kGoldPage = 1, kStonePage };
    if (page != kGoldPage && page != kStonePage) {
        return 0;
    }
    return ToInt(GradeRights::Of(player, page == kGoldPage ? GradeType::BuyFreeMoney : GradeType::GoldStone));
}

ActionParam BuyResource(Call& call)
{
    Player& player = call.Who();
    const int page = call.Value(2), count = call.Value(3);
    const auto& row
        = Need(Rules::First<TableResourceGet>([=](const auto& each) { return static_cast<int>(each.ID) == page; }));
    const auto vip
        = Rules::First<TableVIPNew>([&](const auto& each) { return each.level == player.Int("VIPLevelNew"); });
    // The VIP row adds purchases on top of the free ones, value15 for gold and value16 for other
    // items. Without a row for his level nothing is added.
    const int extra = !vip ? 0 : row.ItemID == Rewards::kGold ? vip->value15 : vip->value16;
    int& done = player.State<ResourcesBought>().today[page];
    const int free = row.Limit + FreeByGrade(player, page);
    const ResourceAllowance allowance { .done = done, .free = free, .total = free + extra, .prices = row.Cost };
    Require(count >= 1 && count <= allowance.Left());
    // The price depends on how many were bought before, so it is worked out before done goes up.
    // As done refers into the saved map, raising it is all that is needed to record the purchase.
    Rewards::Take(player, { { Rewards::kPaidDiamonds, allowance.PriceOfNext(count) } });
    done += count;
    Rewards::Present(call, Rewards::FromTable({ { row.ItemID, row.Count } }, count));
    player.Did(Deeds::kBought, count, row.ItemID);
    return ResourceCounts(player);
}

}

void AddResourcePurchaseAnswers(Answers& answers)
{
    answers.Add(kResourceService, 0, [](Call& call) { return ResourceCounts(call.Who()); });
    answers.Add(kResourceService, 1, BuyResource);
    answers.Accept({ 2037, 2056, 2062, 2065, 2070, 2112, 2215, 2435 });
    answers.onNewDay += [](Player& player) { player.State<ResourcesBought>().today.clear(); };
    answers.onTell += [](Player& player) { player.Push(kResourceService, ResourceCounts(player)); };
}
