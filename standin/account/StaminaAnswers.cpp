#include "families/StaminaAnswers.h"
#include "features/UnLockType.h"
#include "standin/Answers.h"
#include "standin/Rules.h"
#include "standin/account/Stamina.h"
#include "tables/ClientConfigTables.h"

namespace {

constexpr int kPrices = 20057, kBought = 20059, kMost = 20061, kStageCosts = 20062, kSecondsEach = 30041; // settings

int64_t Most(const Player& player)
{
    const auto unlock = Rules::Find<TableUnlockLevel>(UnLockType::PVEBattle);
    const int64_t levels = std::max<int64_t>(player.Number("level") - (unlock ? unlock->unlockParam : 0), 0);
    return Rules::Setting(kMost) + Rules::Setting(kMost, 1) * levels;
}

/// A point comes back every few minutes, up to what the player's level allows.
void Recover(Player& player)
{
    const int64_t now = DateTime::UtcNow().Ticks();
    const int64_t each = std::max(Rules::Setting(kSecondsEach), 1) * TimeSpan::kTicksPerSecond;
    const int64_t missing = std::max<int64_t>(Most(player) - player.Number("vitCount"), 0);
    const int64_t since = player.Number("lastVitTime");
    const int64_t back = std::clamp<int64_t>((now - since) / each, 0, missing);
    player.Add("vitCount", back);
    player.Set("lastVitTime", back == missing ? now : since + back * each);
}

/// Each purchase costs more than the one before, up to the last price.
int Price(int64_t bought)
{
    size_t step = 0;
    while (std::cmp_less(step, bought) && Rules::Setting(kPrices, step + 1) > 0) {
        ++step;
    }
    return Rules::Setting(kPrices, step);
}

ActionParam Buy(Call& call)
{
    constexpr int kPaidDiamonds = 30000; // the currency's code
    Player& player = call.Who();
    const int price = Price(player.Number("vitBoughtCount"));
    if (player.Number("rmbdiamond") < price) {
        return { { "bought", 0 } };
    }
    call.Push(2004, { { "currency_type", kPaidDiamonds }, { "value", player.Add("rmbdiamond", -price) } });
    player.Add("vitBoughtCount", 1);
    ChangeStamina(call, Rules::Setting(kBought));
    return { { "bought", 1 } };
}

/// After a won stage of type 1 or 2; any other type only asks what has come back.
ActionParam Spend(Call& call)
{
    const int type = call.Int("type");
    ChangeStamina(call, type == 1 || type == 2 ? -Rules::Setting(kStageCosts, static_cast<size_t>(type - 1)) : 0);
    return {};
}

}

void ChangeStamina(Call& call, int change)
{
    Player& player = call.Who();
    Recover(player);
    call.Push(2605,
        { { "vitCount", player.Add("vitCount", change) }, { "vitBoughtCount", player.Number("vitBoughtCount") },
            { "lastVitTime", player.Number("lastVitTime") } });
}

void AddStaminaAnswers(Answers& answers)
{
    answers.Add(2606, Buy);
    answers.Add(2607, Spend);
}
