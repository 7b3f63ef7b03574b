#pragma once

#include "features/shops/stores/MainShop.h"
#include "ui/kit/Page.h"
#include "ui/kit/Price.h"

/// The part of the shop's details that belongs to a chest: what may be in it, and its buttons.
class ChestCounter final : public Page {
public:
    /// What so many cost at this moment; nothing for a free one.
    static Kit::Price PriceOf(int chestId, int count);
    /// How long until the next free one, or until the chest for gold is sold again; empty without a wait.
    static std::string WaitText(int chestId);
    /// What the player lacks, he is offered; `owner` stands for that question.
    static void Buy(Component& owner, int chestId, int count);

    void ShowChestDetail(int chestID);
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void UpdateChestDetail();

    int chestDetailID = 0;
    std::vector<ChestDetailInfo> chestDetailTotal;
    size_t chestDetailDisplayIndex = 0; // the first that shows
    float _turned = 0; // how far the contents have moved on to the next, from 0 to 1
};
