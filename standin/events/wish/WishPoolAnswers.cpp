/*
 * Lets the player wish for coins after picking one award as the target of each slot. A wish draws
 * a slot by weight and gives the target picked there, and the number of wishes opens steps with
 * awards of their own. WishPool keeps the count, the targets, the steps taken and the latest big
 * awards for one run of the event. Steps reached but not taken are collected when the event ends.
 */
#include "families/WishPoolAnswers.h"

#include "settings/ItemSettings.h"
#include "settings/ShopSettings.h"
#include "standin/events/wish/Wishes.h"
#include "tables/events/WishTables.h"
#include "util/text/ServerText.h"

namespace {

struct WishPool {
    static constexpr auto kSavedAs = "wish pool";
    void Keep(Keeper& keep) { keep(activity, count, taken, targets, bigAwards); }
    int activity = 0, count = 0;
    std::set<int> taken; // steps, from 1
    // 0 marks a slot without a target, which can be saved but not wished with.
    std::vector<int> targets; // the option of each slot, from 1
    std::vector<std::string> bigAwards; // the latest, as "item,count"
};

void PushWishPool(Player& player)
{
    const WishPool& pool = Wishes::StateOf<WishPool>(player);
    player.Push(4009,
        { { "count", pool.count }, { "taken", ServerText::Joined(pool.taken) },
            { "targets", ServerText::Joined(pool.targets) }, { "bigAwards", Text::Join(pool.bigAwards, ";") } });
}

/// Refuses what isn't one option for each slot; 0 stands for none, and counts only when `least` lets it.
Ints TargetsOf(Call& call, int least)
{
    const auto slots = Wishes::Rows<TableWish>(call.Who());
    const Ints targets = ServerText::Numbers(call.Text("itemList"));
    Require(!slots.empty() && targets.size() == slots.size());
    for (size_t slot = 0; slot < slots.size(); ++slot) {
        // A slot with three awards takes 0 to 3 when saving and 1 to 3 when wishing.
        Require(targets[slot] >= least && targets[slot] <= std::ssize(slots[slot]->Award));
    }
    return targets;
}

ActionParam SaveWishTargets(Call& call)
{
    Wishes::StateOf<WishPool>(call.Who()).targets = TargetsOf(call, 0);
    PushWishPool(call.Who());
    return {};
}

void KeepBigAward(Player& player, const std::string& award)
{
    constexpr size_t kMost = 11;
    // MakeWishes has already fetched the state through Wishes::StateOf, so it belongs to the
    // current run by now.
    std::vector<std::string>& kept = player.State<WishPool>().bigAwards;
    if (kept.size() == kMost) {
        // The oldest goes first, so the list stays at 11 at most.
        kept.erase(kept.begin());
    }
    kept.push_back(award);
    player.Push(4016, { { "awards", award } });
}

ActionParam MakeWishes(Call& call)
{
    constexpr int kGreatSlots = 2; // the first ones
    constexpr float kWeightOfOne = 1000;
    Player& player = call.Who();
    const int count = call.Int("count");
    // Targets and count are checked before the payment, so a refused request costs nothing. The
    // check also ensures a target for each slot that can be drawn.
    const Ints targets = TargetsOf(call, 1);
    Require(count == 1 || count == 10);
    Rewards::Take(
        player, { { GameDefines::CatCoin, count == 1 ? GameDefines::OneWishCost : GameDefines::TenWishTimeCost } });
    WishPool& pool = Wishes::StateOf<WishPool>(player);
    pool.targets = targets;
    pool.count += count;

    const auto slots = Wishes::Rows<TableWish>(player);
    Ints weights, drawn;
    for (const DataWish* slot : slots) {
        // The draw takes whole numbers, so a share of 0.005 becomes a weight of 5.
        weights.push_back(ToInt(slot->Property * kWeightOfOne));
    }
    std::vector<std::string> awards;
    for (int i = 0; i < count; ++i) {
        const size_t slot = call.realm.DrawByWeight(weights);
        // Targets count from 1 and the award list from 0, so target 3 is the award at place 2.
        const Rewards::Items award = Rewards::FromTable({ Wishes::At(slots[slot]->Award, targets[slot] - 1) });
        Rewards::Give(player, award);
        drawn.push_back(static_cast<int>(slot));
        awards.push_back(Wishes::PairText(award));
        if (slot < kGreatSlots) {
            KeepBigAward(player, awards.back());
        }
    }
    call.PushAfter(4033, { { "slots", ServerText::Joined(drawn) }, { "awards", Text::Join(awards, ";") } });
    PushWishPool(player);
    return {};
}

void TakeAllWishSteps(Player& player, Rewards::Items& untaken)
{
    WishPool& pool = Wishes::StateOf<WishPool>(player);
    for (int number = 1; const DataWishProcess* step : Wishes::Rows<TableWishProcess>(player)) {
        // The count is tested first, because insert marks the step as taken even while asking
        // whether it was. Its result is false for a step already there, so none pays twice.
        if (pool.count >= step->WishNum && pool.taken.insert(number).second) {
            Rewards::Add(untaken, Rewards::FromTable(step->Award));
        }
        // Steps not yet reached are counted too, so that the number stays the step's place in the
        // table.
        ++number;
    }
}

ActionParam TakeWishStep(Call& call)
{
    const int number = call.Int("slot");
    const DataWishProcess* step = Wishes::At(Wishes::Rows<TableWishProcess>(call.Who()), number - 1);
    WishPool& pool = Wishes::StateOf<WishPool>(call.Who());
    // The same order matters here: a step asked for too early must not be marked as taken.
    Require(pool.count >= step->WishNum && pool.taken.insert(number).second);
    Rewards::Present(call, Rewards::FromTable(step->Award));
    PushWishPool(call.Who());
    return {};
}

}

void AddWishPoolAnswers(Answers& answers)
{
    answers.Add(4007, MakeWishes);
    answers.Add(4008, TakeWishStep);
    answers.Add(4032, SaveWishTargets);
    answers.onEventEnds[EEventType::WishTask] += TakeAllWishSteps;
    answers.onTellOpen += PushWishPool;
}
