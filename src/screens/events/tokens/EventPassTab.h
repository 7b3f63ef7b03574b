#pragma once

#include "screens/events/hub/EventTab.h"

struct EventTokenInfo;

/// A pass whose levels are reached with points: a common reward for everybody, super rewards for its buyers.
class EventPassTab : public EventTab {
public:
    struct Track;

    void Refresh() override;
    void Tick() override;
    void ShowBenefits() override;

protected:
    explicit EventPassTab(int type);

private:
    void Initialize() override;
    void OnHide() override { Ui("FR_Buytip").Hide(); }

    void ShowTokenLock();
    void ShowTokenList();
    void ShowLevel(View row, const EventTokenInfo& level, int index);
    int FocusLevel() const;
    void OnTokenCommonClick(int level);
    void OnTokenSuperClick(int level);
    void ShowTokenBuyDetail();
    void Buy();
    void GoEarning();

    const int _type;
    const Track& _track;
};

class JadePassTab final : public EventPassTab {
public:
    JadePassTab();
};

class SoulPassTab final : public EventPassTab {
public:
    SoulPassTab();
};
