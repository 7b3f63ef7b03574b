#pragma once

#include "ui/kit/View.h"

#include <deque>

/// On a <ComeInStage>: an animal or a board swings in from the left under a light that follows it.
class ComeInDisplay : public Component {
public:
    /// `type` is `EShopItemType::actor` or `board`. The one before it leaves.
    void SetComeIn(int itemID, int type);
    /// The one on show goes as soon as it has arrived.
    void SendOut();
    /// … or at once.
    void Remove();

    void OnFrame() override { UpdateDisplay(); }

private:
    void UpdateDisplay();
    void AimLight(const View& stage) const;

    Ref<Node> tCurrentComeinObj;
    std::deque<Ref<Node>> _goOutDisList; // the oldest first
};
