#pragma once

#include "base/Callback.h"
#include "base/Maybe.h"

#include <string_view>

// What the rest of the game asks of the overlays beside the screens' stack. `UI_Tips` shows what has no other name
// here. Each `Instance` is nothing before the panel stack has started.

class DataServerNames;
class DataUnlockLevel;
struct BuyItemInfo;
struct InvitationInfo;
struct TipNewBeeParam;
struct TipOpenParamter;
struct TipOpenParamter2;

/// Screens use `util/Messages.h`.
struct MessageBoxes {
    static Maybe<MessageBoxes> Instance();

    virtual void InitTip(Ptr<TipOpenParamter> tip) = 0;
    virtual void InitBuyTip(Ptr<TipOpenParamter2> tip) = 0;
    virtual void InitNewBeeTip(
        Ptr<TipNewBeeParam> tip, bool isShowCancel, std::string_view okBtnLabel, std::string_view noBtnLabel)
        = 0;
    virtual void CloseMsgPanel() = 0; // without an answer
    virtual void CloseNewBeeMsgPanel() = 0;
};

/// What tells that something is going on.
struct StatusCovers {
    static Maybe<StatusCovers> Instance();
    static inline int signalNotGood = 0; // seconds for which the status bar warns of a weak signal

    virtual void ShowBadNetwork(bool show) = 0;
    virtual void OnPauseback() = 0;
    virtual void ShowThirdplatformLoginWaiting(bool show) = 0;
    virtual void PlayLoginAni() = 0;
    virtual void CloseLoginAni() = 0;
    virtual void ShowCharging(bool show) = 0;
    /// `action` runs at the darkest moment, unless another transition has begun by then.
    virtual void ShowBlackAlphaTransition(float duration, Callback<> action) = 0;
};

/// The strip of a player who is looking for an opponent.
struct MatchStrip {
    static Maybe<MatchStrip> Instance();

    virtual void StartPlayBattleMatch() = 0;
    virtual bool Matching() = 0; // the strip shows
    virtual bool HasFoundOpponent() = 0; // the duel is about to begin
    virtual void EndPlayBattleMatch() = 0;
    /// Ends the search, unless it has found somebody.
    virtual void CancelSearch() = 0;
    virtual void SendBattlematchInfo(int gameType, const DataServerNames& enemy, Callback<> callBack) = 0;
};

/// The tutorial's comics, dialogues and questions.
struct StoryFrames {
    static Maybe<StoryFrames> Instance();

    virtual bool TellsStory() = 0; // a comic or a dialogue shows
    virtual void CloseStory() = 0;
    virtual void ShowSkipTutorial(bool isReconnect) = 0;
    virtual void ResetNewBeeTip() = 0;
    virtual void HideNewbeeCommonChange() = 0; // the invitation to the next mode
};

/// How many of something to buy.
struct PurchaseFrames {
    static Maybe<PurchaseFrames> Instance();

    virtual void ShowItemBuyParent(const BuyItemInfo& info, Callback<int> action) = 0;
    virtual void RefreshBattleBuy() = 0; // fights of the city war
    virtual void ShowMessage2veBuy(int fee, int restTimes, Callback<> cb) = 0;
    /// The daily allowance. Page 1 is gold, 2 to 6 are materials; any other does nothing.
    virtual void ShowResources(int page) = 0;
    virtual void ShowPopGift(int keyID) = 0;
    virtual void ClosePopGift() = 0;
};

/// What the player is told of that has just happened.
struct PlayerNews {
    static Maybe<PlayerNews> Instance();

    virtual void ShowLevelUp() = 0;
    virtual void HideLevelShow() = 0;
    virtual void ClickCloseAnim() = 0; // the celebration shown last
    virtual void ShowExpInfo() = 0;
    virtual void ShowFightPowerChange(int oldPower, int newPower, bool isInRoom) = 0;
    virtual void ShowFunctionlockUI(Maybe<const DataUnlockLevel> data) = 0;
    virtual void ShowLeadNewTitle(int titleId) = 0;
    virtual void ShowMajorChipItem(int id, int index) = 0;
    virtual void ShowLastBigSeasonDetails(int scoreLast, int wintotal, int winrate, int winstreak, int favanimal) = 0;
    virtual void ShowOldPlayerFrame(std::string_view roleName, int diamond, int seed, int banana) = 0;
    virtual void ShowGuestIDScreenShot() = 0;
    virtual void CloseQuestion() = 0;
    virtual void HideNewItemTip(int itemId) = 0; // the offer to use it

    virtual void ShowServerNotifyTalk(std::string_view msg) = 0;
    virtual void SendHorseRaceLamp(std::string_view msg, float delayTime, bool insert) = 0;
    virtual void ShowInvitation(const InvitationInfo& info) = 0; // into a co-op room
    virtual void DismissInvitations() = 0;

    /// Logout: whatever is held of the player goes.
    virtual void DestroyMadeFrames() = 0;
};

/// The loading screen between two scenes: `UI_Loading`.
struct SceneLoading {
    static Maybe<SceneLoading> Instance();

    /// A change of scenes begins; the first one of a run has no animation, and so nothing to wait for.
    virtual void InitLoading(bool firstTime) = 0;
    virtual void CloseLoading() = 0;
};

/// What hides the login while tables are installed or read: `UI_LoadDelay`.
struct LoginCover {
    /// Shows it, or lets it run to its end, if it is there.
    static void Cover(bool cover);

    virtual void SetActivity(bool active) = 0;
};
