/*
 * Runs the draws from the two chests of a limited event. A request is checked against the running
 * event, pays for one or ten draws, picks rows by weight and presents all awards together. The
 * draws then go into the player's tally, the event's board and his deeds, and the new tally is
 * pushed to his client.
 */
#include "families/LimitHeroAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/events/activity/EventBoards.h"
#include "standin/shops/rebates/EventTally.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/events/LimitedEventTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kHeroChests = EEventType::LimitHeroChest;

void TellHeroChests(Player& player)
{
    ActionParam::List list;
    for (const auto& [chest, count] : EventTally::Of(player, kHeroChests).counts) {
        list.push_back({ { "TypeId", kHeroChests }, { "ChestType", chest }, { "Count", count } });
    }
    player.Push(5035, { { "list", list } });
}

ActionParam OpenHeroChests(Call& call)
{
    constexpr int kFirstCosts = 30051, kPointsOfDraw = 10, kUltimate = 1;
    Player& player = call.Who();
    const auto run = Activities::Running(player, kHeroChests);
    const int tab = call.Int("chestType"), chest = tab + 1;
    const bool ten = call.Int("isTen") > 0;
    Require(run && call.Int("typeId") == kHeroChests && (tab == 0 || tab == 1));
    std::vector<const DataEvent16Chest*> rows;
    std::vector<int> weights;
    for (const DataEvent16Chest& row : Rules::Rows<TableEvent16Chest>()) {
        // Rows and weights are filled in step, so the place drawn from the weights is also the
        // row's place. Only the running event's edition takes part.
        if (row.TypeId == kHeroChests && row.ChestType == chest && EditionOf(row.Group) == EditionOf(run->row.Group)) {
            rows.push_back(&row);
            weights.push_back(row.Probaility);
        }
    }
    // Tab 0 reads setting 30051 and tab 1 reads 30052. The first entry is the price of one draw,
    // the second that of ten, hence the index by `ten`.
    const IntLists costs = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kFirstCosts + tab)).value, 2);
    // Checked before the price is taken, so nobody pays for a chest without rows.
    Require(!rows.empty() && costs.size() > 1);
    Rewards::Take(player, Rewards::FromTable({ costs[ten] }));

    const int draws = ten ? 10 : 1;
    IntLists won;
    for (int draw = 0; draw < draws; ++draw) {
        const DataEvent16Chest& row = *rows[call.realm.DrawByWeight(weights)];
        won.insert(won.end(), row.award.begin(), row.award.end());
        if (row.quality == kUltimate) {
            EventBoards::Announce(player, kHeroChests, chest, row.award.at(0).at(0), row.award.at(0).at(1));
        }
    }
    Rewards::Present(call, Rewards::FromTable(won));
    EventTally::Of(player, kHeroChests).counts[chest] += draws;
    EventBoards::AddScore(player, kHeroChests, chest, draws * kPointsOfDraw);
    player.Did(Deeds::kHeroDrawn, draws);
    TellHeroChests(player);
    return {};
}

}

void AddLimitHeroAnswers(Answers& answers)
{
    answers.Add(5034, OpenHeroChests);
    answers.onTellOpen += TellHeroChests;
}
