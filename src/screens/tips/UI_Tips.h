#pragma once

#include "base/Geometry.h"
#include "core/Forward.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/TipRecords.h"
#include "ui/framework/UI_BasicObj.h"
#include "util/Messages.h"

class ComicAnimation;
class DataDialog;
class DataMajor;
class DataServerNames;
class DataUnlockLevel;
class PropertyMoveTips;
class UI_BagSelectableItemTip;
class UI_EventPurchasePopup;
class UI_NewItemTip;
class UI_UserTokenTips;
struct Event_SimpleInfomation;
struct GoodData;
struct GoodTipParam;
struct GuildCardInfo;
struct TempDialogData;
struct TreeInfo;

/// The overlay above every screen, from the start of the program to its end: message boxes, dialogs, celebrations,
/// waiting covers. `UI_Tips::Instance()` reaches it.
///
/// Each frame is a `TipFrame` in the folder of its subject and keeps its own state; the operations here are doors to
/// them, defined in that folder's `UI_Tips.<Subject>.cpp`. A new frame needs no door: `TipFrame::Get<T>()` reaches it.
class UI_Tips final : public UI_BasicObj,
                      public MessageBoxes,
                      public StatusCovers,
                      public MatchStrip,
                      public StoryFrames,
                      public PurchaseFrames,
                      public PlayerNews {
public:
    /// Nothing before the panel stack has started.
    static Maybe<UI_Tips> Instance();

    void OnCreate() override;
    void OnFrame() override;
    /// The frame named at the start of `path`, or what the rest of the path names inside it.
    Maybe<Node> DetailParentFind(std::string_view path, Maybe<Node> parent, bool instantiateIfNull);
    /// Logout: the frames that were made so go, with all that they hold of the player.
    void DestroyMadeFrames() override;
    void ChooseLanguage();
    void Ticking();
    void OneHour();
    void TickUpdateGiftPackageTime();
    /// Lays the season report's medals out again after a while.
    Routine RefreshGrid(float time);

    // the message box and the exchange box
    void InitTip(Ptr<TipOpenParamter> tp) override;
    void Close(); // within 0.1 s of opening it stays open
    void CloseMsgPanel() override; // without an answer
    void ResetTip();
    void InitBuyTip(Ptr<TipOpenParamter2> openParamter) override;

    // what tells that something is going on
    void PlayLoadingAnimation();
    void CloseLoadingAnimation();
    void CheckUnclosedLoadingPanel();
    void OnPauseback() override;
    void ShowBadNetwork(bool show) override;
    /// `action` runs at the darkest moment, unless another transition has begun by then.
    void ShowBlackAlphaTransition(float duration, Callback<> action) override;
    void SetLimitClickUI(bool isSet);
    void ShowThirdplatformLoginWaiting(bool show) override;
    void PlayLoginAni() override;
    void CloseLoginAni() override;
    void ShowCharging(bool show) override;

    // invitations to a friend's battle, friend requests
    void EventOpenWaitOthersInvitePanel(Maybe<EventParam> param);
    void EventCloseWaitOtherInvitePanel();
    void EventOpenWaitInvitePanel(Maybe<EventParam> param);
    void EventCloseWaitInvitePanel();
    void EventGetAddFriendRequest(Maybe<EventParam> param);
    void ShowInvitation(const InvitationInfo& info) override;
    void DismissInvitations() override;
    void ClickedCanelInvite();
    void ClickedRefuseInvite();
    void ClickedACInvite();

    // notices, the choice of a way to pay, the guest code, views of other features
    void ShowServerNotifyTalk(std::string_view msg) override;
    void SendHorseRaceLamp(std::string_view msg, float delayTime, bool insert) override;
    void ChoosePayWay(Callback<> wx, Callback<> alipay);
    void ClickWechatPay();
    void ClickAlipay();
    void ShowGuestIDScreenShot() override;
    void SavePng(std::string_view path);
    void ShowHitLog(std::string_view recorder);
    Maybe<UI_EventPurchasePopup> PopGift();
    void ShowPopGift(int keyID) override;
    void ClosePopGift() override;

    // the rabbit of the tutorial, help texts
    void InitNewBeeTip(Ptr<TipNewBeeParam> tp, bool isShowCancel, std::string_view okBtnLabel = {},
        std::string_view noBtnLabel = {}) override;
    void InitNewBeeIntro(std::string_view des);
    void ResetNewBeeTip() override;
    void CloseNewBeeMsgPanel() override;
    void NewBeeClose();
    Maybe<Node> GetNewbeeRabbit();
    void ShowIntroPanel(EIntroDes ui, Callback<> actionClose = nullptr);

    // skipping the tutorial, invitations to the next mode. Type 1: stages, 2: ranked fights
    void ShowSkipTutorial(bool isReconnect) override;
    void InitNewbeeChange(int type);
    void InitCommonNewbeeChange(int type);
    void HideNewbeeCommonChange() override;

    // comics and dialogs
    bool TellsStory() override;
    void CloseStory() override;
    Maybe<ComicAnimation> GetComicAnimation();
    void ResetComicAnimation();
    void StartComicAnimation();
    void SetComicAniActiv(bool isActiv);
    void PlayComicAnimation(int id, Callback<> action);
    void StartDialog(const std::vector<Maybe<const DataDialog>>& dialogList, Callback<> callBack);
    void StartDialog(Maybe<const DataDialog> dialog, Callback<> callBack);
    void StartGuideDialog(const TempDialogData& tempDialogData, Callback<> callBack);
    void StopDialog();
    void StartDialogEndEvent(float time);
    void SetUITrueNotTweenPos();

    // celebrations
    bool isGuidePlayAni = false; // a level-up that the tutorial waits for
    bool isShowingTitleGet = false;
    void PlayLevelUpAnimation(const TreeInfo& info, int oldLevel, int newLevel);
    void ClickCloseAnim() override;
    void activeDisable();
    void closeEnable();
    void StartShowFinger();
    void EndShowFinger();
    void ShowQualityUpAnimation(int originTypeID, bool isActor);
    void ShowStarUpAnimation(int typeID, bool isActor);
    void ShowEquipBreakAnimation(const GoodData& goodData, Callback<> action, int returnStronfStone);
    void StartShowUnlockAni(
        std::string_view funcName, std::string_view spriteName, Maybe<Node> endTransform, Callback<> callBack);
    void OnFuncUnlockFinish();
    void CloseShowUnlockAni();
    void ShowFunctionlockUI(Maybe<const DataUnlockLevel> data) override;
    void ShowTeamPowerLevelUI(int oldLevel, int newLevel);
    void ShowLeadNewTitle(int titleId) override;
    void Show2VEBossUnlockAnimaltion1(int StageID);
    void Show2VEBossUnlockAnimaltion2();
    void ShowMajorChipItem(int id, int index) override;
    void ShowNewBeast(int typeId, Callback<> actionClose);
    void SetBeastAttrFlag(Maybe<Node> transform, int typeId, int flag);
    void ShowLevelUp() override;
    void HideLevelShow() override;
    void ShowExpInfo() override;
    void ShowFightPowerChange(int oldPower, int newPower, bool isInRoom) override;
    void StartMoveTips(const std::vector<Vec2>& start, const std::vector<Vec2>& end, const std::vector<int>& itemId,
        const std::vector<int>& width, const std::vector<int>& height, const std::vector<int>& itemIdList,
        bool isOnlyShowOne, bool isShowLimitClick);
    Maybe<PropertyMoveTips> GetPropertyMoveTips();

    // how many to buy
    void ShowResources(int page) override;
    void ShowItemBuyParent(const BuyItemInfo& info, Callback<int> action) override;
    void RefreshBattleBuy() override;
    void ShowMessage2veBuy(int fee, int restTimes, Callback<> cb) override;

    // cards, matching, reports, offers and widgets of other features
    void ShowPlayerSimpleInfomation(const Event_SimpleInfomation& simpleInfo, Maybe<Node> clickItem);
    void OpenGuildCard(const GuildCardInfo& data);
    void StartPlayBattleMatch() override;
    bool Matching() override;
    bool HasFoundOpponent() override;
    void EndPlayBattleMatch() override;
    void CancelSearch() override;
    void SendBattlematchInfo(int gameType, const DataServerNames& dataServer, Callback<> callBack) override;
    void SetBattleMatchButton(bool isShow);
    void SetSign(bool open);
    void ShowGiftPack(int index);
    void ShowSeasonReport();
    void ShowLastBigSeasonDetails(int scoreLast, int wintotal, int winrate, int winstreak, int favanimal) override;
    static int CalPlayerBenefitsCount(int kind);
    void DisplayPlayerBenefits(int kind);
    void DisplayPlayerBenefitsCallback(int kind);
    void OpenQuestionUI();
    void CloseQuestion() override;
    Maybe<UI_NewItemTip> NewItemTip();
    void HideNewItemTip(int itemId) override;
    Maybe<UI_UserTokenTips> GetUserTokenTips();
    Maybe<UI_BagSelectableItemTip> GetBagSelectableItemTip();
    void ShowGoodTips(const GoodTipParam& tipParam);
    void HideGoodTips();
    void ShowBreakDown(const std::vector<Ptr<GoodData>>& goods, int index);
    void ShowOldPlayerFrame(std::string_view roleName, int diamond, int seed, int banana) override;
    void BreakSetDataReset();
    void RefreshBreakSet();
    void EventEquipBreakNewReturn(Maybe<EventParam> param);
    void UnitPieceQuickJump(int itemId);
    void EventPieceQuick(Maybe<EventParam> param);
    void EventPieceQuickBattle(Maybe<EventParam> param);
    void UpdateOnekyLoad();
    void EventOneKeyLoad() { UpdateOnekyLoad(); }

private:
    void Initialize();
    void BindClicks();
    void RegisterEvents();
    void TickInvitations();
    void TickFinger();
    void LoginAniUpdate();

    Ref<Node> _center, _top;
    int ticking_count = 60; // seconds until the number of players online is asked for
    float loginAniTimer = 0;

    Ref<Node> animationObj; // of the celebration shown last
    bool _isShowFinger = false;
    int _fingerTime = 0;
};
