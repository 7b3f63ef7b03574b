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
    void Refresh() override;

private:
    static constexpr int min_chapter = 1, max_chapter = 8;

    void Initialize() override;
    void TurnPage(int by);
    void OpenStageInfo(const DataStage& stage);

    int chapter_id = min_chapter;
    float drag_total = 0;
};
