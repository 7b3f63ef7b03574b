#pragma once

#include "features/BeastInfo.h"
#include "ui/kit/Page.h"

class DataBeastDetail;

/// One kind of beast, owned or not, with three tabs and arrows to its neighbours.
class BeastDetailPage final : public Page {
public:
    void Open(int typeId);
    /// Keeps the tab where the kind has it.
    void Select(int typeId);

    const DataBeastDetail& Kind() const;
    /// The player's own, or what the kind can become at best.
    BeastInfo Beast() const;

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowBeastInfoStatus();
    void ShowBeastLeftInfo();
    void ShowArrow(View arrow, int step);
    void EventUpLevelUpdate();

    std::vector<const DataBeastDetail*> _selectDataList; // in the list's order at the opening
    int _selectTypeId = 0;
};

class BeastInfoTab final : public Page {
    void Initialize() override;
    void Refresh() override;
};

class BeastLevelTab final : public Page {
public:
    /// Decides anew whether several levels are offered; that button doesn't go from under a finger that feeds.
    void ResetLevelButton();

private:
    void Initialize() override;
    void OnShow() override { ResetLevelButton(); }
    void Refresh() override;
    void ShowBeastInfoLevel(const BeastInfo& beast);
    void ShowFood(const BeastInfo& beast);
    void ShowGains(const BeastInfo& beast);
    void ShowExperience(const BeastInfo& beast);
    void ShowLevelTalent();
    void Feed(int levels);

    bool _offersSeveral = false;
};

class BeastStarTab final : public Page {
    void Initialize() override;
    void Refresh() override;
    void OnStarUpClick();
};
