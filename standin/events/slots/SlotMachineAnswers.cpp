/*
 * Runs the slot machine of one event: takes the price, picks the pool, draws and gives prizes by
 * weight, and tells the client its new spin counts. The counts are kept for a run of the event and
 * decide both which pool is open and which spins draw from the big prizes.
 */
#include "families/SlotMachineAnswers.h"
#include "standin/Rules.h"
#include "standin/events/activity/ActivityRun.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Event15Tables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kHunt = EEventType::SecretTreasurehunt;
constexpr int kCommonSpins = 30045, kSpinPrices = 30046, kBigPrizeCycle = 20185; // settings
enum Pool { kCommonPool = 1, kAdvancedPool };

struct Spins {
    void Keep(Keeper& keep) { keep(common, advanced); }
    int common = 0, advanced = 0;
};
struct SpinBooks : PerRun<Spins> {
    static constexpr auto kSavedAs = "slot machine";
};

void PushSpins(Player& player)
{
    if (const auto spins = player.State<SpinBooks>().Of(player, kHunt)) {
        const ActionParam::List pools { { { "TypeId", kHunt }, { "Count", spins->common }, { "IsNormal", 0 } },
            { { "TypeId", kHunt }, { "Count", spins->advanced }, { "IsNormal", 1 } } };
        player.Push(5031, { { "list", pools } });
    }
}

const DataEvent15_Chest& DrawFromPool(Realm& realm, int pool, bool big)
{
    std::vector<const DataEvent15_Chest*> rows;
    std::vector<int> weights;
    for (const auto& row : Rules::Rows<TableEvent15_Chest>()) {
        // A big spin draws from a part of the same pool, still by weight.
        if (row.TypeId == kHunt && row.type == pool && (!big || row.IsBig == 1 || row.IsBig == 3)) {
            rows.push_back(&row);
            weights.push_back(row.displayProbaility);
        }
    }
    // rows and weights are filled side by side, so an index drawn from the weights fits the rows.
    return *rows.at(realm.DrawByWeight(weights));
}

/// Ten spins all go to the pool that is open at the first.
ActionParam PullLever(Call& call)
{
    Player& player = call.Who();
    Require(call.Int("typeId") == kHunt);
    Spins& spins = player.State<SpinBooks>().Running(player, kHunt);
    const bool ten = call.Int("isTen") > 0;
    const auto price = ServerText::Entries(Need(Rules::Find<TableClientConfig>(kSpinPrices)).value, 2).at(ten ? 1 : 0);
    if (!Rewards::TryTake(player, { { price[0], price[1] } })) {
        return { { "success", 0 } };
    }
    // Chosen before the loop. Were 30 common spins set, ten spins begun at 29 would stay in the
    // common pool and end at 39; the next pull would go to the advanced one.
    const int pool = spins.common < Rules::Setting(kCommonSpins) ? kCommonPool : kAdvancedPool;
    // At least 1, as it is a divisor below.
    const int cycle = std::max(Rules::Setting(kBigPrizeCycle), 1);
    ActionParam::List prizes;
    for (int i = 0; i < (ten ? 10 : 1); ++i) {
        const int spin = ++(pool == kCommonPool ? spins.common : spins.advanced);
        // With a cycle of 10, the advanced spins 1, 10, 20 and so on are big.
        const bool big = pool == kAdvancedPool && (spin == 1 || spin % cycle == 0);
        const Rewards::Items prize = Rewards::FromTable({ DrawFromPool(call.realm, pool, big).ChestId });
        Rewards::Give(player, prize);
        prizes.push_back(Rewards::Listed(prize, "id", "num").at(0));
    }
    PushSpins(player);
    return { { "success", 1 }, { "type", pool }, { "Children_1", prizes } };
}

}

void AddSlotMachineAnswers(Answers& answers)
{
    constexpr int kMarbleCoin = 623401, kMarbleCoinCode = 1029;
    answers.Add(5025, PullLever);
    answers.goodsOfItem[kMarbleCoin] = Rewards::Currency("hoodleCoin", kMarbleCoinCode);
    answers.onTellOpen += PushSpins;
}
