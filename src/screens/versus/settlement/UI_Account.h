#pragma once

#include "settings/GameType.h"
#include "ui/kit/Screen.h"

class DataAdsGift;
struct Event_Account;

/// How a battle outside the stages has ended. The battle opens it empty; the result follows as an event.
class UI_Account : public Screen<UIID_Account> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void OnFrame() override { UpdateTimer(); }

    static int BoxColorId(std::string_view chestId);

protected:
    // UI_Account.Streak.cpp: shows that no result starts at present
    Routine showThreeWinAward(int winsToday);
    Routine lightStar(int idx);

private:
    template <class Record> Maybe<Record> TakeResult(Maybe<EventParam> param)
    {
        const Maybe<Record> record = param.As<Record>();
        return BeginResult(record != nullptr) ? record : nullptr;
    }
    bool BeginResult(bool hasCome);
    void ShowWayOut(bool ofReplay);
    void ShowOutcome(bool win, int streak);
    void PlayAnimations();
    Routine PlayFanfare();
    Routine CheckLevelAndCap();

    // ranked, casual, arcade and friends' battles
    void Account(Maybe<EventParam> param);
    void OpenFollowUps(const Event_Account& p);
    void ShowKind(const Event_Account& p);
    void ShowRivals(View frame, const Event_Account& p);
    void ShowGains(const Event_Account& p);

    // UI_Account.Modes.cpp
    void P2VEAccount(Maybe<EventParam> param);
    void WorldBossAccount(Maybe<EventParam> param);
    void GVGAccount(Maybe<EventParam> param);
    void ArenaBattleResult(Maybe<EventParam> param);
    void ShowModeResult(const Event_Account& p, std::string_view award);

    // UI_Account.Progress.cpp
    void SetExp(int64_t add, int64_t sum);
    void UpdateTimer();
    static bool isChestFull();
    void CheckPlayerTarget(const Event_Account& p);
    void ShowChest(int chestId);
    Routine RefreshOtherTarget(GameType type);
    void ShowAchieveTarget();
    void CheckToBeStrong(const Event_Account& p);
    Routine DelayShwoTrial(float time);
    void ArrangeGains();

    // UI_Account.Buttons.cpp
    void BindButtons();
    void ArrangeButtons();
    void BackToMain();
    void ClickedGoToNextMatch();
    void GoToRoom();
    void ClickRevenge();
    void LeaveReplay();
    Maybe<const DataAdsGift> AdsGiftData();
    bool CanShowVideo();
    void OfferAdvert(bool afterRankedWin);
    void OnClickAds();

    // UI_Account.Streak.cpp
    void IsShowGGL();
    void GuaGuaLeAward();

    float animationTimer = -1; // of the experience bar, 0 to 1; less: it stands
    int64_t sumExp = 0, addExp = 0;
    int _target = 0; // the achievement that is shown; this battle's share is reported up to two seconds later
    bool _bBattleWin = false;
    bool full_chest_temp = true; // no place for a chest, as far as the results have told
    bool _settled = false;
    bool P2VEAccountAchieved = false;
    bool _bInitAdsGift = false;
    Maybe<const DataAdsGift> _adsGiftData;
};

/// Between friends, who may ask for a revenge.
inline bool IsFriendlyBattle(GameType type)
{
    return type == GameType::FriendBattle || type == GameType::Duel || type == GameType::FairBattle
        || type == GameType::Arcade_Invite;
}

/// The opponent was found by a search, which can be repeated.
inline bool IsSearchedBattle(GameType type)
{
    return type == GameType::Rank || type == GameType::Arcade || type == GameType::Relex;
}

inline constexpr int kFirstDuelLesson = 1500; // until it is finished the tutorial chooses the way out
