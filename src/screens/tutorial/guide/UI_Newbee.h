#pragma once

#include "ui/framework/UI_BasicObj.h"
#include "ui/kit/View.h"

#include <deque>

class DataNewBee;

/// A help of a few pages over the screens that it explains: a row of "newbeeTable".
class UI_Newbee final : public UI_BasicObj {
public:
    /// At once, or after those that were asked for before.
    void AddToShow(int id);

    void OnCreate() override;
    void OnFrame() override;

private:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    void ShowPanel(int id);
    void SelectStep(int step);
    void SetOpAreaRect(size_t page);
    void OpenScreenOf(int step) const;
    void OnClickBlack();
    void Close();

    Maybe<const DataNewBee> _help; // the one that shows
    Ref<Node> _pages;
    int currentStep = 1;
    float blackTimer = 0; // seconds until the mask takes taps
    std::deque<int> _toShowList;
};
