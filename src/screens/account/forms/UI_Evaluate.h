#pragma once

#include "ui/kit/Screen.h"

/// Asks for a rating. Five stars lead to the store, fewer to a form for the player's own words.
class UI_Evaluate final : public Screen<UIID_Evaluate> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    static constexpr int kMostStars = 5;

    bool LeadsToStore() const;
    void ShowForm(bool feedback);
    void ClickedStar(int star);
    void ClickedOk();
    void ClickedSumFeedBack();
    void ClickedSub(const std::string& text);

    int level = 0; // stars; kept between openings
    int judge_type = 0;
};
