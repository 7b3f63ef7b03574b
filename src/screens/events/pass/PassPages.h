#pragma once

#include "features/events/UserTokenManager.h"
#include "features/events/pass/IUserTokenListener.h"
#include "ui/kit/Page.h"

class DataSelectableGift;

/// A part of the pass's screen. While it shows, it hears of the pass's changes.
class PassPage : public Page, protected IUserTokenListener {
protected:
    void OnShow() override { Pass().onChanged.Add(Listener()); }
    void OnHide() override { Pass().onChanged.Remove(Listener()); }

    static UserTokenManager& Pass() { return UserTokenManager::Instance(); }
    static const UserToken& Token() { return Pass().Token; }
    /// The numbers of a row of the client's settings.
    static int Setting(uint32_t id, size_t place = 0);
    static std::string SeasonEnd();

private:
    void OnPassChanged(const UserToken& before) { Compare(before, Token()); }
    Callback<const UserToken&> Listener() { return Callback<const UserToken&>::Of<&PassPage::OnPassChanged>(this); }
};

/// The host of all other parts: the three tabs with their dots, and the way to each box.
class UI_UserTokenView final : public PassPage {
public:
    enum class BaseUITypes { Reward, Purchase, Mission };
    static constexpr int kLastWeek = -1; // whichever that is

    /// At each opening of the screen.
    void OnDisplay();
    void Display(BaseUITypes page);
    bool Shows(BaseUITypes page) const;
    void DisplayPurchaseView();
    void DisplayLevelPurchase();
    /// All different rewards of the season.
    void DisplayGifts();
    /// A box that praises the paid pass and leads to it.
    View Advertise(std::string_view box);

    /// A <PassItem>; what is rare glints. `originalItem` is the pack that the item was chosen from.
    static void SetDataItem(View cell, int itemId, int count = 0, int originalItem = 0);
    /// One cell without an amount for each item.
    static void ShowItems(View list, std::vector<int> items);

    /// The week whose missions the player has chosen to see.
    int Week = kLastWeek;

private:
    void Initialize() override;
    void Refresh() override;
    void OnTokenLevelChange() override { Refresh(); }
    void OnTypeChange() override { Refresh(); }
    void OnTokenRewardsChange() override { Refresh(); }
    void OnNormalWeeklyExpFinishedChange() override { SetSpanBtn(); }
    void OnUpgradeWeeklyExpFinishedChange() override { SetSpanBtn(); }
    void OnWeeklyMissionFinished() override { Week = kLastWeek; }
    void OnUltimateMissionFinished() override { SetSpanBtn(); }
    /// The dot of the missions' tab.
    void SetSpanBtn();
    void CloseOthers();
};

class UI_UserTokenLevelbar final : public PassPage {
public:
    void OnFrame() override;

private:
    void Initialize() override;
    void Refresh() override;
    void OnTokenLevelChange() override;
    void OnTokenExpChange() override;
};

/// The levels side by side, and the next milestone beside them.
class UI_UserTokenRewardView final : public PassPage {
public:
    /// The options of a pack from which the player chooses; nothing for all other items.
    static Maybe<const DataSelectableGift> CheckIsSelectableGift(int itemId);
    void OnFrame() override;

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void OnTokenLevelChange() override { RefreshRewardList(); }
    void OnTokenRewardsChange() override { RefreshRewardList(); }
    void OnTypeChange() override { Refresh(); }
    void OnEndTimeChange() override;
    void RefreshRewardList();
    /// Scrolls to what is next, unless that is what it was.
    void RefreshGetAwardPos();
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
    bool _remindsAfterwards = false; // of the paid track, once the rewards are put away
    float _reminder = 0; // seconds, in which nothing covers the pass, until that comes
};

/// The week's pack of experience, and above it one of the two lists of missions.
class UI_UserTokenMissionView final : public PassPage {
public:
    enum class MissionTypes { Weekly, Ultimate };
    void Display(MissionTypes type);

private:
    void OnOpen() override { Display(MissionTypes::Weekly); }
    void OnShow() override;
    void Refresh() override { RefreshExpBtn(); }
    void OnTypeChange() override { RefreshExpBtn(); }
    void OnNormalWeeklyExpFinishedChange() override;
    void OnUpgradeWeeklyExpFinishedChange() override { RefreshExpBtn(); }
    void RefreshExpBtn();
    void GetNormalExp();
    void GetUpgradeExp();

    bool mReadyToShowPanel = false; // he has just asked for the free pack
};

class UI_UserTokenMissionWeeklyView final : public PassPage {
    void Initialize() override;
    void Refresh() override;
    void OnWeeklyExpChange() override;
    void OnWeeklyMissionFinished() override { DisplayListByWeek(UI_UserTokenView::kLastWeek); }
    void OnUltimateMissionFinished() override { RefreshToUltimtatebtn(); }
    void DisplayListByWeek(int index);
    void RefreshToUltimtatebtn();

    int mWeek = 0;
};

/// The missions of the whole season.
class UI_UserTokenMissionUltimateView final : public PassPage {
    void Initialize() override;
    void Refresh() override;
    void OnEndTimeChange() override;
    void OnUltimateMissionFinished() override { RefreshList(); }
    void RefreshList();
};

/// The shop.
class UI_UserTokenPurchaseView final : public PassPage {
    void OnOpen() override { _chosen = UserTokenDailyObject::Types::LegendaryChest; }
    void Refresh() override;
    void OnTokenLevelChange() override { Refresh(); }
    void OnDailyObjectsChange() override { Refresh(); }
    void Select(UserTokenDailyObject::Types type);
    void ShowChosen(const UserTokenDailyObject& offer);
    void Pay();
    void Result(bool bought);
    static void DisplayCountLimit(const UserTokenDailyObject& offer);

    UserTokenDailyObject::Types _chosen {};
};

class UI_UserTokenLevelPurchasePanel final : public PassPage {
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void Refresh() override;
    void OnTokenLevelChange() override { Hide(); }
    void OnAppendLevelChange(const std::string& text);
    void ChangeAppendLevelInput(int level);

    int AppendLevel = 1;
};

class UI_UserTokenTypePurchaseView final : public PassPage {
    void Initialize() override;
    void Refresh() override;
    void OnTypeChange() override { Refresh(); }
};

/// All different rewards of the season, of each track.
class UI_UserTokenGiftPanel final : public Page {
public:
    void SetViewData(std::vector<int> normalItems, std::vector<int> upgradeItems);
};
