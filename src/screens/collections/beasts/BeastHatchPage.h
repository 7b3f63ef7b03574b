#pragma once

#include "features/collections/beasts/BeastRecords.h"
#include "ui/kit/Page.h"

/// Two kinds of eggs to draw, and the score that drawing fills.
class BeastHatchPage final : public Page {
public:
    void DrawAgain();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowLotteryScore();
    void ShowLotteryDetail(View nest, int egg);
    void ShowLotteryRatio(int egg);
    void Draw(int egg, int count, bool opensByItself);
    void EventLotteryAward(Maybe<EventParam> param);

    int _lotteryType = Beasts::kCommonEgg, _lotteryCount = 1;
    bool _lotterySkipAni = false;
};

/// The eggs of one draw. The player opens them one by one, or lets them open in turn.
class BeastEggs final : public Page {
public:
    void Open(BeastHatchPage& page, int egg, int count, std::vector<BeastLotteryAwardInfo> awards);
    void OnLotterySkipClick();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowLotteryItemDetail(View card, const BeastLotteryAwardInfo& award);
    /// True when a new beast has come out, whose frame now shows.
    bool Crack(size_t place);
    Routine DelayShowLotteryResult();

    std::vector<BeastLotteryAwardInfo> _lotteryAwardList;
    std::vector<View> _cards;
    int _egg = Beasts::kCommonEgg, _count = 1;
    bool isSkip = false; // they are opening in turn, or will go on after a new beast
};
