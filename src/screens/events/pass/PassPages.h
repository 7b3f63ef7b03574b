#pragma once

#include "features/events/UserTokenManager.h"
#include "ui/kit/Page.h"

/// A part of the pass's screen. It is drawn anew whenever the pass changes.
class PassPage : public Page {
protected:
    void OnShow() override { Pass().onChanged.Add(Redraw()); }
    void OnHide() override { Pass().onChanged.Remove(Redraw()); }

    static UserTokenManager& Pass() { return UserTokenManager::Instance(); }
    static const UserToken& Token() { return Pass().Token; }
    /// The numbers of a row of the client's settings.
    static int Setting(uint32_t id, size_t place = 0);
    static std::string SeasonEnd();

private:
    Callback<> Redraw() { return Callback<>::Of<&PassPage::Refresh>(this); }
};

class UI_UserTokenLevelbar final : public PassPage {
    void Initialize() override;
    void Refresh() override;
};

/// The levels side by side, and the next milestone beside them.
class UI_UserTokenRewardView final : public PassPage {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowLevel(View column, size_t index);
    void ShowFlag();
    void Choose(size_t index, size_t slot);
    void Take(size_t index);
    void TakeAll();
    void RemindOfPaidRewards();
    size_t NextMilestone() const;

    View _levels;
    size_t _milestone = 0;
    std::vector<int> _progress; // the list scrolls to what is next when this changes
    bool ReadyToShow = false; // he has just taken something
};

/// The missions of a week, or those of the whole season.
class UI_UserTokenMissionView final : public PassPage {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void DisplayListByWeek();
    void RefreshExpBtn();
    void RefreshList();

    int _weeksBack = 0;
    bool _ultimate = false;
    bool mReadyToShowPanel = false; // he has just asked for the free pack
};

/// The shop.
class UI_UserTokenPurchaseView final : public PassPage {
    void OnShow() override;
    void Refresh() override;
    void ShowChosen(const UserTokenDailyObject& offer);

    UserTokenDailyObject::Types _chosen {};
};

class UI_UserTokenLevelPurchasePanel final : public PassPage {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ChangeAppendLevelInput(int level);

    int AppendLevel = 1;
    int _levelAtOpening = 0;
};

class UI_UserTokenTypePurchaseView final : public PassPage {
    void Initialize() override;
    void Refresh() override;
};
