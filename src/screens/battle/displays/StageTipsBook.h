#pragma once

#include "screens/battle/displays/BattleDisplay.h"

/// A book with a page for each stage that brings something new. The battle waits while it is open.
class StageTipsBook final : public BattleDisplay {
public:
    void Open() override { InitStageTips(); }

    bool isOpenTips = false;

private:
    void InitStageTips();
    void EventShowStageTips();
    void OnClickHelp();
    void OnClickNextTip();
    void OnClickLastTip() { ChangeTipsTo(currentTipsIndex - 1); }
    bool IsReadable(int index) const;
    void ChangeTipsTo(int index);
    void CloseTips();
    void Unfold(bool open);

    Ref<Node> _book, _tNextTips, _tLastTips;
    std::vector<int> tipsDic; // the stage of each page, rising
    int currentTipsIndex = 0;
};
