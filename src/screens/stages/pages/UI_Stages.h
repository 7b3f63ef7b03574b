#pragma once

#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/Screen.h"

class DataStage;

struct OpenStageParam : UIPanelOpenParamter {
    int chapter_id = 1;
};

/// The stages as a plain list, a chapter on each page. The map has taken its place at home; jumps may still name it.
class UI_Stages final : public Screen<UIID_Stages> {
public:
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override { UpdateStages(); }

private:
    static constexpr int min_chapter = 1, max_chapter = 8;

    void Initialize() override;
    void ShowHint();
    void UpdateStages();
    void FillStage(View cell, const DataStage& stage);
    void ClickedStage(const DataStage& stage);
    void OpenStageInfo(const DataStage& stage);
    void OnClickFight();
    void ClickedShare();

    void ClickedLastChapter() { TurnTo(chapter_id - 1); }
    void ClickedNextChapter() { TurnTo(chapter_id + 1); }
    void TurnTo(int chapter);
    void DragStages(Node&, Vec2 delta) { drag_total += delta.x; }
    void OnPressDragStage(Node&, bool isPress);

    int chapter_id = min_chapter;
    int _curStageId = 0; // of the information
    float drag_total = 0;
};
