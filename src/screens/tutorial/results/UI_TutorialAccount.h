#pragma once

#include "ui/kit/Screen.h"

/// The four chests of the lessons. A bar grows up to the one that was just won; then it can be taken.
class UI_TutorialAccount final : public Screen<UIID_TutorialAccount> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnFrame() override;
    void Refresh() override;

private:
    void ShowBar(float chests);
    void OnItemClick(int index);
    void UpdateUI();

    int _showIndex = -1; // the first chest that could be taken at the opening
    float _intervalTime = -1; // seconds that the bar still grows
};
