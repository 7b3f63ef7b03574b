#pragma once

#include "ui/kit/Screen.h"

class ItemsPanle;
enum class PackType : int;

/// The bag: four tabs over one list of cells, and what can be done with many goods at once.
class UI_PackView final : public Screen<PackView> {
public:
    void Initialize() override;
    void OnShow() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void Refresh() override;

private:
    void ShowTab(PackType tab);
    void ShowButtons();
    void setEquipBtnState(bool show, bool canBreak);
    void setAnalyzBtnState(bool show);
    void refreshGridInfo();
    void onClickAddGrid();
    void onClickAnalyz();
    void onClickBatchAnalyz();
    void onClickBackToEquip();
    void EventOpenGem(Maybe<EventParam> param);
    void EventOpenSoul(Maybe<EventParam> param);

    Ref<ItemsPanle> _equipPanle;
};
