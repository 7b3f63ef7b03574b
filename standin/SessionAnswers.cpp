/*
 * Registers the answers about the time, the number online and stamina. Spending and buying stamina
 * change the player's numbers and push the new totals, while the reply itself says little.
 */
#include "standin/Answers.h"
#include "standin/Families.h"

void AddSessionAnswers(Answers& answers)
{
    answers.Add(2119, [](Call&) -> ActionParam { return { { "server_time", DateTime::UtcNow().Ticks() } }; });
    answers.Add(2015, [](Call&) -> ActionParam { return { { "online_count", 1 } }; });
    answers.Accept({ 3003, 2217, 2459, 3450 });

    // stamina: spending and buying tell the new total by a push
    const auto pushVit = [](Call& call, int64_t change) {
        Player& player = call.Who();
        const int64_t count = player.Add("vitCount", change);
        call.Push(2605,
            { { "vitCount", count }, { "vitBoughtCount", player.Number("vitBoughtCount") },
                { "lastVitTime", DateTime::UtcNow() } });
    };
    answers.Add(2607, [pushVit](Call& call) -> ActionParam {
        constexpr int kNormal = 6, kElite = 12;
        // Type 2 costs 12 and type 1 costs 6; another type costs nothing, but the unchanged total
        // is still pushed.
        pushVit(call, call.Int("type") == 2 ? -kElite : call.Int("type") == 1 ? -kNormal : 0);
        return {};
    });
    answers.Add(2606, [pushVit](Call& call) -> ActionParam {
        constexpr int kPrice = 50, kBought = 120;
        Player& player = call.Who();
        // With 49 diamonds nothing changes and nothing is pushed; with 50 the purchase leaves 0.
        if (player.Number("diamond_info") < kPrice) {
            return { { "bought", 0 } };
        }
        constexpr int kDiamonds = 20000; // the currency's code
        call.Push(2004, { { "currency_type", kDiamonds }, { "value", player.Add("diamond_info", -kPrice) } });
        // Counted before pushVit, which sends this number along with the new stamina.
        player.Add("vitBoughtCount", 1);
        pushVit(call, kBought);
        return { { "bought", 1 } };
    });
}
