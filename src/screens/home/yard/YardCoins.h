#pragma once

#include "base/DateTime.h"
#include "ui/kit/Page.h"

struct UIMainActorInfo;

/// The coins that the yard's animals earn: their bubbles, taking them one by one or all at once, and their flight to
/// the currencies. It sits on the node of the animals.
class YardCoins final : public Page {
public:
    static int64_t HasCanGetPelko(); // coins in all bubbles
    static void ShowEarnings(const UIMainActorInfo& pet);

    void OnOnHookAwardClick(const UIMainActorInfo& pet);
    /// A sweeping finger passes over it.
    void OnDragPets(const UIMainActorInfo& pet);
    void ReuqestAllGetGold();
    /// Coins that come in next set off from there.
    void FlyFrom(View place) { selectAniGo = place; }

    /// The entries that collect all: one beside the animals, one for when they are hidden. Both rest after use.
    void ShowAllGetGold(bool forceRefresh);
    void CollectHidden();
    bool MayCollectHidden() const;

private:
    void OnShow() override;
    void Collect(const UIMainActorInfo& pet);
    void RefreshMainMoneyGet(Maybe<EventParam> param);
    Routine DelayShowTips(int money, int type, int actorId);
    static Routine ShowMoneyAnimation(int money, int type, int actorId);

    View selectAniGo; // touched last
    bool _createGoldTween = false; // a collection is still to be shown: pushes call back too, and must stay silent
    DateTime lastTime, lastHideTime; // when each entry was last used
    int hideCheckTime = 10; // ticks since the entry's amount was written
};
