/*
 * Counts likes and popularity, passes words of praise to other players and rewards shared
 * pictures. WhoIsPraised finds the target for both praise and likes and refuses the caller
 * himself. CountLike, which Likes.h offers to other code, changes the month's tally and the
 * lasting popularity together and then pushes the new number to the liked player.
 */
#include "families/PraiseAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/Tallies.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Sayings.h"
#include "standin/social/friends/Likes.h"

namespace {

constexpr auto kPopularity = "popularity", kPicturesShared = "picturesSharedToday";

Player& WhoIsPraised(Call& call)
{
    Player& praised = Need(call.realm.Find(call.Int("RoleId")));
    Require(praised.id != call.Who().id);
    return praised;
}

void PushPopularity(Player& player) { player.Push(2058, { { "popularity", player.Int(kPopularity) } }); }

/// The words float over the other's home.
ActionParam PassPraiseOn(Call& call)
{
    constexpr size_t kLongest = 200; // bytes
    const Player& praised = WhoIsPraised(call);
    const ActionParam words { { "content", Sayings::AsTyped(call.Text("content", kLongest)) } };
    Require(call.Who().State<Channels::Manners>().mutedUntil <= ServerTime::Now());
    // A blocked sender gets the same answer as any other, so he doesn't learn that his words
    // weren't passed on.
    if (!Channels::HasBlocked(praised, call.Who().id)) {
        praised.Push(5022, words);
    }
    return words;
}

/// The day's first pictures bring diamonds and the next ones gold, as the share buttons promise.
ActionParam RewardSharedPicture(Call& call)
{
    constexpr int kTiers = 11010;
    enum { kFirstShares, kFirstReward, kLaterShares, kLaterReward };
    Player& player = call.Who();
    // The number before this picture: if two shares earn the first reward, those that find 0 and 1
    // do.
    if (const int before = player.Int(kPicturesShared); before < Rules::Setting(kTiers, kFirstShares)) {
        Rewards::Give(player, { { Rewards::kPaidDiamonds, Rules::Setting(kTiers, kFirstReward) } });
    } else if (before <= Rules::Setting(kTiers, kLaterShares)) {
        Rewards::Give(player, { { Rewards::kGold, Rules::Setting(kTiers, kLaterReward) } });
    }
    // Counted even when no reward was left.
    return { { "today_shared_count", player.Add(kPicturesShared, 1) } };
}

}

void CountLike(Player& liked, bool more)
{
    const int change = more ? 1 : -1;
    int& month = liked.State<Tallies>().monthsLikes.In(Tallies::ThisMonth());
    // A like from last month may be taken back in this one, whose tally may still be 0; it stays
    // at 0 then, while the popularity does fall.
    month = std::max(month + change, 0);
    liked.Add(kPopularity, change);
    PushPopularity(liked);
}

void AddPraiseAnswers(Answers& answers)
{
    answers.Add(2058, [](Call& call) -> ActionParam {
        constexpr int kMostAtOnce = 100;
        // The client names the amount: 250 counts as 100 and -5 as 0, so this request can't lower
        // the number.
        return { { "popularity",
            call.Who().Add(kPopularity, std::clamp(call.Int("add_popularity"), 0, kMostAtOnce)) } };
    });
    answers.Add(5022, PassPraiseOn);
    answers.Add(5024, [](Call& call) -> ActionParam {
        CountLike(WhoIsPraised(call), true);
        return {};
    });
    answers.Add(2102, RewardSharedPicture);
    answers.onTell += PushPopularity;
    answers.ResetDaily({ kPicturesShared });
}
