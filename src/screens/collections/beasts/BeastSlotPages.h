#pragma once

#include "features/BeastInfo.h"
#include "ui/kit/Page.h"

/// The slots of the battle, and the ways to the other pages.
class BeastMainPage final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowMainRedPoint();
    void RefreshBattlePowerAttr();
};

/// The wards, one group at a time.
class BeastWardsPage final : public Page {
public:
    void Open();

private:
    void OnShow() override;
    void Refresh() override;
    void ShowWardsSelect();
    void ShowWardsDetail();
    void ShowArrow(View arrow, int group);

    int _selectWards = 1;
};

/// The pop-up that offers the beasts for one slot.
class BeastChooser final : public Page {
public:
    void Open(int status, int subId);

private:
    void Refresh() override;
    void ShowCandidate(View row, const BeastInfo& beast);

    int _changeType = 0, _changeSubId = 0;
    bool _showsSkills = true; // else the grades
};
