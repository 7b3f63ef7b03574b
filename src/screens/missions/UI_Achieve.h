#pragma once

#include "ui/kit/Page.h"

/// The achievements: the player's level, and of each category the one that he is at. A tap unfolds all of a category.
class UI_Achieve final : public Page {
public:
    void Refresh() override;

private:
    enum class SortType { Default, Progress };

    void Initialize() override;
    void OnShow() override;
    void SortBy(SortType order);
    void UpdateTypes();
    void ShowStanding();
    void FillCategory(View row, int type);
    void ClickItem(int type);
    void UpdateOneType(int type, View list);
    void ClickGain(int id);
    void ClickedShare();
    void EventShowShare();

    SortType _currentSortType = SortType::Progress;
    std::optional<int> _openType; // the category that is unfolded
    int tempParamID = 0; // was claimed, and waits for its celebration
};
