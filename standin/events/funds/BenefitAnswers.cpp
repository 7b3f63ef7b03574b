/*
 * Unlocks rewards for everybody as the number of buyers of an offer grows. Purchases are counted
 * in the realm's state, which players share, while what a player has taken is in his own. BuyersOf
 * adds an invented crowd to the real count, and both the display and the check in TakeBenefit use
 * that sum, so that they agree.
 */
#include "families/BenefitAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/funds/BenefitBuyers.h"
#include "tables/shops/VipTables.h"

namespace {

enum BenefitFunction { kAllBenefits, kOneBenefit, kTakeBenefit };
constexpr int kBenefitKinds = 9;

struct BenefitBuyers {
    static constexpr auto kSavedAs = "benefitBuyers";
    void Keep(Keeper& keep) { keep(byKind); }
    std::map<int, int> byKind;
};

struct BenefitsTaken {
    static constexpr auto kSavedAs = "benefits";
    void Keep(Keeper& keep) { keep(byKind); }
    std::map<int, std::set<int>> byKind;
};

/// An invented crowd buys too, a few each day.
int BuyersOf(Realm& realm, int kind)
{
    const int days = ServerTime::Today() - ServerTime::DayOf(realm.Opened());
    // Only real buyers are stored; the crowd is worked out from the realm's age. After 3 days kind
    // 4 has 3 * 5 / 2 = 7 of them, as the multiplication comes before the rounding down.
    return realm.State<BenefitBuyers>().byKind[kind] + days * (kind + 1) / 2;
}

ActionParam BenefitOf(Player& player, int kind)
{
    std::string taken;
    for (const int id : player.State<BenefitsTaken>().byKind[kind]) {
        taken += Format("{0},", id);
    }
    return { { "benefit", kind }, { "count", BuyersOf(player.realm, kind) }, { "gained", taken } };
}

ActionParam TellBenefit(Player& player, int kind)
{
    // Keeps unknown kinds out of the maps, where a lookup would create an entry.
    Require(kind >= 1 && kind <= kBenefitKinds);
    ActionParam reply = BenefitOf(player, kind);
    reply.Set("function", static_cast<int>(kOneBenefit));
    return reply;
}

ActionParam TellAllBenefits(Call& call)
{
    ActionParam::List all;
    for (int kind = 1; kind <= kBenefitKinds; ++kind) {
        all.push_back(BenefitOf(call.Who(), kind));
    }
    return { { "benefits", all } };
}

ActionParam TakeBenefit(Call& call)
{
    const int kind = call.Value(2), id = call.Value(3);
    const DataPlayerBenefits& row = Need(Rules::Find<TablePlayerBenefits>(id));
    // The insertion stands last, so an id is marked as taken only when its kind fits and enough
    // have bought. It yields false for an id already taken, which refuses a second claim.
    Require(row.Type == kind && BuyersOf(call.realm, kind) >= row.PlayerCounts
        && call.Who().State<BenefitsTaken>().byKind[kind].insert(id).second);
    Rewards::Present(call, Rewards::FromTable(row.award));
    return TellBenefit(call.Who(), kind);
}

}

void CountBenefitBuyer(Player& player, PlayerBenefits kind)
{
    ++player.realm.State<BenefitBuyers>().byKind[static_cast<int>(kind)];
    // Goes to the buyer alone; others get the new count when they next ask.
    player.Push(3406, TellBenefit(player, static_cast<int>(kind)));
}

void AddBenefitAnswers(Answers& answers)
{
    answers.Add(3406, kAllBenefits, TellAllBenefits);
    answers.Add(3406, kOneBenefit, [](Call& call) { return TellBenefit(call.Who(), call.Value(2)); });
    answers.Add(3406, kTakeBenefit, TakeBenefit);
    // Just these two products are counted here. Other offers call CountBenefitBuyer when they are
    // delivered.
    answers.OnDeed(Deeds::kPaid) += [](Player& player, int, int product) {
        constexpr int kSoulPass = 80003, kJadePass = 80004;
        if (product == kSoulPass || product == kJadePass) {
            CountBenefitBuyer(
                player, product == kSoulPass ? PlayerBenefits::HunPoZhanLing : PlayerBenefits::GouYuZhanLing);
        }
    };
}
