#include "screens/account/RewardsSeen.h"

#include "engine/object/Clock.h"
#include "net/Net.h"
#include "ui/framework/RewardPopUps.h"

namespace {

/// A reward lies over the screens.
bool RewardsShow()
{
    const Maybe<RewardPopUp> rewards = RewardPopUp::Instance();
    return rewards && rewards->Shows();
}

}

Routine RewardsSeen()
{
    // It comes after the answer, behind other news, of which each frame takes in one.
    constexpr int kMostNews = 30;
    constexpr float kLongestWait = 4;
    for (float waited = 0; waited < kLongestWait && Net::Instance().IsWaiting(); waited += Clock::UnscaledDelta()) {
        co_await NextFrame();
    }
    for (int news = 0; news < kMostNews && !RewardsShow(); ++news) {
        co_await NextFrame();
    }
    while (RewardsShow()) {
        co_await NextFrame();
    }
}
