/*
 * Lets players earn candies by binding a phone and by naming who invited them, and spend them on
 * frames. Every change of the balance here goes through ChangeCandies, which also adds gains to
 * the day's total. BindForCandies draws a player's invitation code at his first request and
 * NameInviter compares a newcomer's entry with it, so an inviter must have asked once before he
 * can be named. TakeInvitationReward reads the mark that NameInviter sets.
 */
#include "families/CandyAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"

namespace {

constexpr auto kCandies = "Lolipop", kCandiesToday = "candiesToday", kHasInviter = "InvateOthersCounts";

struct InvitationRecord {
    static constexpr auto kSavedAs = "invitationRecord";
    void Keep(Keeper& keep) { keep(code, platform, phone, rewarded, bought); }

    std::string code;
    int platform = 0;
    std::string phone;
    bool rewarded = false; // for the binding
    std::set<int> bought;
};

void ChangeCandies(Player& player, int amount)
{
    constexpr int kCandyCode = 50000;
    Rewards::Currency(kCandies, kCandyCode).change(player, DataItem(), amount);
    // Spending 30 adds 0 here, so the day's total counts gains and doesn't fall with a purchase.
    player.Add(kCandiesToday, std::max(amount, 0));
}

/// It only notes what it is told: nobody can log in by way of a binding.
ActionParam BindForCandies(Call& call)
{
    constexpr int kPlatform = 1, kPhone = 2, kReward = 3, kCandiesForBinding = 30;
    constexpr size_t kCodeLength = 6, kLongestNumber = 20;
    Player& player = call.Who();
    InvitationRecord& record = player.State<InvitationRecord>();
    const int step = call.Int("doing_type");
    // Drawn once and then kept. Two players may get the same code, but NameInviter finds the
    // inviter by id first.
    if (record.code.empty()) {
        std::ranges::generate_n(std::back_inserter(record.code), kCodeLength,
            [&] { return static_cast<char>('0' + call.realm.Draw(0, 9)); }); // it is read out and typed
    }
    if (step == kPlatform && record.platform == 0) {
        record.platform = call.Int("platform_id");
    } else if (step == kPhone && record.phone.empty()) {
        record.phone = call.Text("phone_number", kLongestNumber);
    } else if (step == kReward && !record.phone.empty() && !std::exchange(record.rewarded, true)) {
        // The exchange is the last condition of the chain, so the flag isn't used up while the
        // phone is still missing.
        ChangeCandies(player, kCandiesForBinding);
    }
    return { { "platform_id", record.platform }, { "phone_number", record.phone }, { "candy_get", record.rewarded },
        { "lollipop_get_today_total", player.Int(kCandiesToday) }, { "invateCode", record.code } };
}

/// By his id and his code. Both get candies, once.
ActionParam NameInviter(Call& call)
{
    constexpr int kFromLevel = 3, kCandiesForEach = 20;
    Player& player = call.Who();
    const Maybe<Player> inviter = call.realm.Find(call.Int("str_id"));
    const std::string code = call.Text("str_passport");
    // An inviter who hasn't asked for his code yet has an empty one, which an empty entry would
    // match; hence the test for emptiness.
    if (inviter && inviter->id != player.id && !code.empty() && inviter->State<InvitationRecord>().code == code
        && player.Level() >= kFromLevel && player.Int(kHasInviter) == 0) {
        player.Set(kHasInviter, 1);
        ChangeCandies(player, kCandiesForEach);
        ChangeCandies(*inviter, kCandiesForEach);
    }
    return { { "invate_count", player.Int(kHasInviter) } };
}

/// One reward for each invitation that counts; the taken ones are the bits of a byte.
ActionParam TakeInvitationReward(Call& call)
{
    constexpr int kRewards = 8, kCandiesForEach = 10;
    constexpr auto kTaken = "InvateMeID";
    Player& player = call.Who();
    const int place = call.Int("reward_idx");
    Require(place >= 0 && place < std::min(player.Int(kHasInviter), kRewards));
    // Place 0 has the bit 1. Adding equals setting it, because it was just found clear; a repeated
    // request changes nothing and gets the same byte.
    if (const int bit = 1 << place; (player.Int(kTaken) & bit) == 0) {
        player.Add(kTaken, bit);
        ChangeCandies(player, kCandiesForEach);
    }
    return { { "reward_byte", player.Int(kTaken) } };
}

ActionParam BuyFrameForCandies(Call& call)
{
    Player& player = call.Who();
    const auto& row = Need(Rules::Find<TableCandyShop>(call.Int("id")));
    // The price is compared first, so an id enters the set once it can be paid. A second purchase
    // of it finds it there and is refused.
    Require(
        player.Number(kCandies) >= row.price && player.State<InvitationRecord>().bought.insert(call.Int("id")).second);
    ChangeCandies(player, -row.price);
    Rewards::Give(player, { { row.item_id, 1 } });
    return { { "success", 1 } };
}

}

void AddCandyAnswers(Answers& answers)
{
    answers.Add(2071, TakeInvitationReward);
    answers.Add(2085, NameInviter);
    answers.Add(2090, BindForCandies);
    answers.Add(2202, BuyFrameForCandies);
    answers.onTell += [](Player& player) { ChangeCandies(player, 0); };
    answers.ResetDaily({ kCandiesToday });
}
