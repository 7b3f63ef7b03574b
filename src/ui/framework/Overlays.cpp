/*
 * Finds the overlays' interfaces on the nodes that `UIFactory` holds. Nothing is cached here, so
 * each call sees the node that is there at that moment, and callers must check for null.
 */
#include "ui/framework/Overlays.h"

#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UIFactory.h"

namespace {

// The member pointer chooses the node to search; several interfaces share `TipPanel` and differ
// only in the component asked for. A node that isn't set gives null.
template <class T> Maybe<T> On(Ref<Node> UIFactory::* overlay)
{
    const Ref<Node>& node = UIFactory::Instance().*overlay;
    return node ? node->Get<T>() : nullptr;
}

}

Maybe<MessageBoxes> MessageBoxes::Instance() { return On<MessageBoxes>(&UIFactory::TipPanel); }
Maybe<StatusCovers> StatusCovers::Instance() { return On<StatusCovers>(&UIFactory::TipPanel); }
Maybe<MatchStrip> MatchStrip::Instance() { return On<MatchStrip>(&UIFactory::TipPanel); }
Maybe<StoryFrames> StoryFrames::Instance() { return On<StoryFrames>(&UIFactory::TipPanel); }
Maybe<PurchaseFrames> PurchaseFrames::Instance() { return On<PurchaseFrames>(&UIFactory::TipPanel); }
Maybe<PlayerNews> PlayerNews::Instance() { return On<PlayerNews>(&UIFactory::TipPanel); }
Maybe<SceneLoading> SceneLoading::Instance() { return On<SceneLoading>(&UIFactory::LoadingPanel); }
Maybe<RewardPopUp> RewardPopUp::Instance() { return On<RewardPopUp>(&UIFactory::RewardPanel); }
Maybe<FundPopUp> FundPopUp::Instance() { return On<FundPopUp>(&UIFactory::FundRewardPanel); }

void LoginCover::Cover(bool cover)
{
    // Without the overlay the request is dropped, not kept for later.
    if (const Maybe<LoginCover> overlay = On<LoginCover>(&UIFactory::LoadDelay)) {
        overlay->SetActivity(cover);
    }
}
