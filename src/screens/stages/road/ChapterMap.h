#pragma once

#include "ui/kit/Page.h"

/// The islands of the chapters, eight to a page.
class ChapterMap final : public Page {
public:
    int PageShown() const { return curDifficultyID; }
    void TurnToStage(int stageId);
    /// Turns back if it lies beyond that stage.
    void LimitToStage(int stageId);
    void RefreshMap();
    void OnFrame() override;

private:
    static constexpr int maxMapIndex = 4;

    void Initialize() override;
    void OnShow() override { RefreshMap(); }
    void ShowChapter(View island, int chapter, int reached) const;
    void ShowPages(int reached);
    void TurnTo(int page);
    void OnClickLastMap() { TurnTo(curDifficultyID - 1); }
    void OnClickNextMap() { TurnTo(curDifficultyID + 1); }
    void ClickChapter(int chapter);
    View Island(int place) const; // from 0

    int curDifficultyID = 0;
};
