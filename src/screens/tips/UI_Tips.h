#pragma once

#include "base/DateTime.h"
#include "base/Geometry.h"
#include "core/Forward.h"
#include "screens/tips/TipRecords.h"
#include "ui/framework/UI_BasicObj.h"
#include "util/Messages.h"

#include <deque>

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
/// A few frames are part of its layout; the others have layouts of their own in "ResUI/UITips" and are made when first
/// asked for, hidden, through `DetailParentFind`.
class UI_Tips final : public UI_BasicObj {
public:
    /// Nothing before the panel stack has started.
    static Maybe<UI_Tips> Instance();

    void OnCreate() override;
    void OnFrame() override;
    /// The frame named at the start of `path`, or what the rest of the path names inside it.
    Maybe<Node> DetailParentFind(std::string_view path, Maybe<Node> parent, bool instantiateIfNull);
    void ChooseLanguage();
    void Ticking();
    void OneHour();
    void TickUpdateGiftPackageTime();
    /// Lays the season report's medals out again after a while.
    Routine RefreshGrid(float time);

    // UI_Tips.cpp: the message box and the exchange box
    void InitTip(Ptr<TipOpenParamter> tp);
    void Close(); // within 0.1 s of opening it stays open
    void CloseMsgPanel(); // without an answer
    void ResetTip();
    void ClickOk();
    void ClickCancel();
    void ClickClose();
    void ClickSummit();
    void InitBuyTip(Ptr<TipOpenParamter2> openParamter);
    void onClickBuyOk();
    void onClickBuyClose();

    // UI_Tips.Indicators.cpp: what tells that something is going on
    static int signalNotGood; // seconds for which the status bar warns of a weak signal
    void PlayLoadingAnimation();
    void CloseLoadingAnimation();
    void CheckUnclosedLoadingPanel();
    void OnPauseback();
    void ShowBadNetwork(bool show);
    /// `action` runs at the darkest moment, unless another transition has begun by then.
    void ShowBlackAlphaTransition(float duration, Callback<> action);
    void SetLimitClickUI(bool isSet);
    void ShowThirdplatformLoginWaiting(bool show);
    void PlayLoginAni();
    void CloseLoginAni();
    void ShowCharging(bool show);
    int getAvaagePing() const;

    // invitations to a friend's battle, friend requests
    void EventOpenWaitOthersInvitePanel(Maybe<EventParam> param);
    void EventCloseWaitOtherInvitePanel();
    void EventOpenWaitInvitePanel(Maybe<EventParam> param);
    void EventCloseWaitInvitePanel();
    void EventGetAddFriendRequest(Maybe<EventParam> param);
    void ClickedCanelInvite();
    void ClickedRefuseInvite();
    void ClickedACInvite();

    // notices, the choice of a way to pay, the guest code, views of other features
    void ShowServerNotifyTalk(std::string_view msg);
    void SendHorseRaceLamp(std::string_view msg, float delayTime, bool insert);
    void ChoosePayWay(Callback<> wx, Callback<> alipay);
    void ClickWechatPay();
    void ClickAlipay();
    void ShowGuestIDScreenShot();
    void SavePng(std::string_view path);
    void ShowHitLog(std::string_view recorder);
    Maybe<UI_EventPurchasePopup> PopGift();

    // the rabbit of the tutorial, help texts
    void InitNewBeeTip(
        Ptr<TipNewBeeParam> tp, bool isShowCancel, std::string_view okBtnLabel = {}, std::string_view noBtnLabel = {});
    void InitNewBeeIntro(std::string_view des);
    void ResetNewBeeTip();
    void CloseNewBeeMsgPanel();
    void NewBeeClose();
    Maybe<Node> GetNewbeeRabbit();
    void ShowIntroPanel(EIntroDes ui, Callback<> actionClose = nullptr);

    // UI_Tips.Newbee.cpp: skipping the tutorial, invitations to the next mode. Type 1: stages, 2: ranked fights
    void ShowSkipTutorial(bool isReconnect);
    void ClickSkipNewbee();
    void ClickSkipTeach();
    void ClickReWatchMovie();
    void ClickStartTeach();
    void InitNewbeeChange(int type);
    void InitCommonNewbeeChange(int type);
    void HideNewbeeCommonChange();

    // comics and dialogs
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
    void ClickCloseAnim();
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
    void ShowFunctionlockUI(Maybe<const DataUnlockLevel> data);
    void ShowTeamPowerLevelUI(int oldLevel, int newLevel);
    void ShowLeadNewTitle(int titleId);
    void Show2VEBossUnlockAnimaltion1(int StageID);
    void Show2VEBossUnlockAnimaltion2();
    void ShowMajorChipItem(int id, int index);
    void ShowNewBeast(int typeId, Callback<> actionClose);
    void SetBeastAttrFlag(Maybe<Node> transform, int typeId, int flag);
    void ShowLevelUp();
    void HideLevelShow();
    void ShowExpInfo();
    void ShowFightPowerChange(int oldPower, int newPower, bool isInRoom);
    void StartMoveTips(const std::vector<Vec2>& start, const std::vector<Vec2>& end, const std::vector<int>& itemId,
        const std::vector<int>& width, const std::vector<int>& height, const std::vector<int>& itemIdList,
        bool isOnlyShowOne, bool isShowLimitClick);
    Maybe<PropertyMoveTips> GetPropertyMoveTips();

    // UI_Tips.Buy.cpp: how many to buy
    void ShowItemBuyParent(const BuyItemInfo& info, Callback<int> action);
    void RefreshGuildGoodsPrice();
    void OnItemDetailInfoValueChange();
    void RefreshBattleBuy();
    void RefreshGoodsPrice();
    void OnGVGItemValueChange();
    void ShowMessage2veBuy(int fee, int restTimes, Callback<> cb);

    // cards, matching, reports, offers and widgets of other features
    void ShowPlayerSimpleInfomation(const Event_SimpleInfomation& simpleInfo, Maybe<Node> clickItem);
    void OpenGuildCard(const GuildCardInfo& data);
    void StartPlayBattleMatch();
    bool Matching();
    void EndPlayBattleMatch();
    void SendBattlematchInfo(int gameType, const DataServerNames& dataServer, Callback<> callBack);
    void SetBattleMatchButton(bool isShow);
    void SetSign(bool open);
    void ShowGiftPack(int index);
    void ShowSeasonReport();
    void ShowLastBigSeasonDetails(int scoreLast, int wintotal, int winrate, int winstreak, int favanimal);
    static int CalPlayerBenefitsCount(int kind);
    static bool GetPlayerBenefitsNotice(int kind);
    void DisplayPlayerBenefits(int kind);
    void DisplayPlayerBenefitsCallback(int kind);
    void OpenQuestionUI();
    void CloseQuestion();
    Maybe<UI_NewItemTip> NewItemTip();
    Maybe<UI_UserTokenTips> GetUserTokenTips();
    Maybe<UI_BagSelectableItemTip> GetBagSelectableItemTip();
    void ShowGoodTips(const GoodTipParam& tipParam);
    void HideGoodTips();
    void ShowBreakDown(const std::vector<Ptr<GoodData>>& goods, int index);
    void ShowOldPlayerFrame(std::string_view roleName, int diamond, int seed, int banana);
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
    /// A frame of the middle; it is made when missing.
    Maybe<Node> Frame(std::string_view name) { return DetailParentFind(name, _center.Get(), true); }
    void ShowPictureBox();
    void FillBox(std::string_view frame, std::string_view mask, std::string_view content);
    void FillCancelButton();
    void SlideArenaLog();
    void TickInvitations();
    void TickFinger();

    void RefreshStatusBar();
    void RefreshBattery();
    Routine tryPingEverySec();
    Routine Wait2CheckUnclosedLoadingPanel();
    void LoginAniUpdate();
    Maybe<Node> LoadingVariant(int index);
    void BlockClicksWhileLoading(bool block);

    static void JumpToMode(int type);
    void ShowGoods(Node& frame, int itemId, bool littleIcon);
    static int HoldCount(int64_t wanted, int maxCount);
    void BindCountButtons(Node& frame, int& count, const int& maxCount, Callback<> refresh);
    void BuyBattles();

    Ref<Node> _center, _top, _buttomRight;

    Ptr<TipOpenParamter> tp;
    Ptr<TipOpenParamter2> _tipOpenParamter2;
    double OpenTime = 0; // of the message box, in real seconds
    int ticking_count = 60; // seconds until the number of players online is asked for

    Ref<Node> mloading_panel;
    int mLoadingObjIdx = -1; // which of the two loading animations runs; -1: none
    RoutineHandle _closingCheck;
    int updatebattery_level_tick = 0;
    float loginAniTimer = 0;
    std::deque<int> pingQueue; // milliseconds

    Ref<Node> animationObj; // of the celebration shown last
    bool _isShowFinger = false;
    int _fingerTime = 0;
    bool _arenaMove = false;
    float _arenaTime = 0;
    int _arenaBeforeX = 0, _arenaAfterX = 0;
    DateTime giftPackRestTime;

    BuyItemInfo _buyItemInfo;
    int _maxCount = 0, _selectCount = 0;
    int _gvgMaxCount = 0, _gvgSelectCount = 0, _selectPrice = 0;
};
