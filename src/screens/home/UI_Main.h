#pragma once

#include "base/DateTime.h"
#include "core/player/PlayerData.h"
#include "screens/home/MainRecords.h"
#include "screens/home/MainWidgets.h"
#include "ui/framework/UIBasicPanel.h"

namespace NoticeSystem {
enum class NoticeType : int;
}
enum class WorldTalkGroupType : int;
enum class MainPanelTweenType : int { None = 0, ToPlay = 1, ToReset = 2 };
class ScrollBar;
class View;
struct FriendInteractionInfo;
struct PlayerDisplayInfo;

/// The home screen. All other screens are reached from here; in its middle lies the yard where the player's animals
/// live and earn coins. While the player visits a friend it shows the friend's yard.
///
/// `OnShow` brings it up to date each time that it comes back into view; `OnPanelOpen` asks the server for news.
class UI_Main final : public UIBasicPanel, public MainWidgets {
public:
    static inline WorldTalkGroupType isGuildTalkMode {}; // whose messages the chat keeps

    EUIResID ResID() const override { return UIID_Main; }
    void Initialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnFrame() override;
    void OnDestroy() override;

    /// The tutorial hides and shows the special animal of the yard.
    static void SpecialHide();
    static void SpecialShow();
    std::string QQBlueVipDetail();

    // UI_Main.Unlock.cpp: which buttons there are
    void SetMainUIBtnState();
    void ChangeEventSwitch(bool bOpen);
    void RefreshUnlockFunction();
    void RefreshQuestBtn();
    void UpdateLimitHeroChestView();
    void UpdateSpringView();
    static bool IsShowLevelFunc();

    // UI_Main.Tick.cpp
    void Ticking();
    void Check0300();
    void ShowHonorRankInfo(int index, bool tween);
    static std::string GetNewbeeDayEndTime(int seconds);

    // UI_Main.RedPoints.cpp
    static void InitRedPoint(int count);
    static void ClearRedPoint();
    static void SetRedPoint(int index, bool state);
    static bool GetRedPoint(int index);
    void ShowRedPoint();
    void CheckMissionCommonRedPoint();
    Routine RefreshNotice();

    // UI_Main.Fingers.cpp: what pops up at home, fingers that point at things to do
    Routine CheckTopPanelIsMain();
    void OnShowCheckNewbee();
    void ShowFingerState();
    void StartShowFinger(int slot);
    void EndShowFinger();

    // UI_Main.Chests.cpp: four places for chests; the first one that was started is being unlocked
    void UpdataChestUI();
    void UpdateChest();
    void OpenChest(int slot);
    static int GetSkipFee(int slot);
    static bool IsOpening();
    bool IsOpening(int slot) const;
    static bool IsHaveBox();

    // UI_Main.Yard.cpp: the animals
    Routine ShowPetsUIList(bool isResetSkelda);
    static void PlaySkelda(Node& pet, bool isInteraction);
    static Maybe<UIMainActorInfo> GetActioInfoByTypeId(int typeId);
    void RefreshPetShowGoodType();
    void RefreshPetSpeedState();

    // UI_Main.Coins.cpp: what the animals earned
    void ReuqestAllGetGold();
    void ShowAllGetGold(bool forceRefresh);
    void ShowPetMoneyMakeUI();
    void OnDragPets(Node& pet);

    // UI_Main.Band.cpp: who the player is
    void RefreshHeadInfoUI();
    void ShowPowerFramework();
    static void OnClickBookPower();
    static void OnClickStarPower();
    static void OnClickPropPower();
    static void OnClickWeaponPower();
    static void OnClickBeastPower();

    // UI_Main.Modes.cpp: entries of what can be done now, bubbles, dragging the yard
    void RefreshMainFastShowUI();
    static int64_t HasCanGetPelko(); // coins in all bubbles
    void ControllerTweenPlay(Node& bubble, bool isLikeTween);
    void ControllerTweenHide(Node& bubble);
    void RefreshTweenState(MainPanelTweenType type);

    // visits, wishes, the detail panel, food and water
    void SetVisitFriendTransform();
    void RefreshFriendVisit();
    Routine DelayCheckPassivity();
    void RefreshPassivityDirection();
    void ShowPetDetailLike();
    void ShowPetDetailInfoNew(int typeId);

private:
    /// The yard that is shown when it is a friend's, and whose it is.
    Ptr<FriendInteractionInfo> Visit() const;
    Ptr<PlayerDisplayInfo> Host() const;
    void CheckCenterScale();
    void RegisterNotices();
    void ListenAll();
    void ClaimWaitingNeeds();
    void WelcomeToYard();
    void FillCollectTip();
    void ShowEarnings();
    void ShowGrowth();

    // events
    void OnSyncGrade();
    void UpdateBaseInfos() { RefreshHeadInfoUI(); }
    void UpdateChangeIcon() { RefreshHeadInfoUI(); }
    void EventLevelUp() { RefreshHeadInfoUI(); }
    void UpdatePlayerData(Maybe<EventParam> param);
    void MainSceneLoadOk();
    void RefreshVipInfo();
    void UpdateMailRed();
    void EventOpenGVG(Maybe<EventParam> param);
    void EventRefreshChest();
    void EventRefreshShowPets();
    void EventRefreshPassivity();
    void DecorationUpdate();
    void RefreshReconnectGuide();
    void RefreshPassivityGet(Maybe<EventParam> param);
    void RefreshPetPassivity();
    void EventRefreshVisitLog() { RefreshNoticeSoon(); }
    void RefreshRandomPiece() { RefreshNoticeSoon(); }
    void RefreshNoticeSoon();
    void RefreshWaterContainer();
    void RefreshFoodContainer();
    void RefreshMainMoneyGet(Maybe<EventParam> param);
    void RefreshFinger();
    void RefreshCollection();
    void RefreshNewbeeDay();
    void UpdateFunctionUnlockState() { RefreshUnlockFunction(); }
    void RefreshPopPurchaseIcon();

    // UI_Main.Buttons.cpp
    void BindButtons();
    void BindGuardedDoors();
    void BindBand();
    void BindFrames();
    void BindModes();
    void ScrollYard(float distance);
    void OnClickEventSwitch();
    static void OnClickWish();
    static void onClickOpenForest();
    static void onClickOpenMonth();
    static void onClickOpenMonthSign();
    static void onClickOpenEventActivity();
    static void onClickLimitHeroChest();
    void OnClickOpenVip();
    void OnHeadClick();
    void OnHowClick() { ShowPowerFramework(); }
    void onClickQuest();
    void OnClickHonorRank();
    void OnClickGuildWar();
    static void PushUnionMonster();

    // UI_Main.Unlock.cpp
    void ShowFunctions();
    void ShowOffers();
    void ShowEvents();
    void ShowPurchases();
    void ShowPowerRanks();
    void ShowSignIn();
    void ShowLevelFund();
    void ShowNewbeeDays();
    void ShowNextUnlock();
    void ShowPower();
    void HideForAudit();
    void LayOutStrip(bool bOpen);
    void FitStrip();

    // UI_Main.Fingers.cpp
    Routine CheckNewFigerGuide();

    // UI_Main.Guides.cpp
    void TeachUnlockedFunction(int guide);
    void PopUpOffers();

    // UI_Main.RedPoints.cpp
    void WatchFriends();
    void noticeCallBack(NoticeSystem::NoticeType type, bool curState);

    // UI_Main.Tick.cpp
    void TickFingerGuide();
    void CheckTables();
    void TickNewbeeDays();
    void TickGuildSkills();
    void TickHonorRanks();
    void TickPopPurchase();
    void UpdateTimers();
    void UpdateWishActivityTime();
    void UpdateBookPower();
    void UpdateZillonaireTime();
    void RefreshBT_Month();
    void RefreshSignTime();
    void UpdateUserTokenTimer();
    void UpdateTimerLimitEvent();
    void UpdateTimerLimitHero();
    void UpdateTimerSpring();
    void ShowGVGBtnTitle();

    // UI_Main.Yard.cpp
    int TypeShownAt(int point) const;
    void RebuildYard(bool isResetSkelda);
    std::string NickName(int typeId) const;
    void ShowPet(Node& pet, int typeId, bool isResetSkelda);
    void ShowWant(UIMainActorInfo& pet);
    void OnPetClick(Node& pet);
    void ShowNeed(UIMainActorInfo& pet, int itemId);
    void RegisterFastCollection(View pet);
    void OnPressPets(bool pressed);

    // UI_Main.Coins.cpp
    void OnOnHookAwardClick(Node& bubble);
    void OnOnHookNeedsClick(Node& bubble);
    void onClickGetAllGold() { ReuqestAllGetGold(); }
    void OnDragGetMoney();
    void Collect(int typeId, Node& bubble);
    void SprayCoins(Node& bubble, float seconds);
    Routine RemoveLater(Ref<Node> node, float seconds);
    static void Empty(Node& bubble);
    void EmptyBubbles(size_t count);
    bool MayCollectHidden() const;
    Routine DelayShowTips(int money, int type, int actorId);
    Routine ShowMoneyAnimation(int money, int type, int actorId);

    // UI_Main.Pets.cpp
    void OnPetFoodClick();
    void OnPetWaterClick();
    void ClickPetWaterMoney();
    void ClickDetailLeft() { StepDetail(-1); }
    void ClickDetailRight() { StepDetail(1); }
    void StepDetail(int direction);

    // UI_Main.Wishes.cpp
    void ShowWish(const UIMainActorInfo& pet);
    void GrantWish(const UIMainActorInfo& pet);
    void SetPassivityAsk(const UIMainActorInfo& pet, bool isDetail);
    Routine SendWishAward(Ptr<PetNeedsProgressInfo> ask, Ref<Node> animal);
    Routine ShowPassivityGet(int itemId, int count);

    // UI_Main.Modes.cpp
    Routine PopIn(Ref<Node> bubble);
    Routine HideLater(Ref<Node> bubble);
    bool IsCourtyardLocked() const;
    void OnPressContainer(bool isPress);
    void OnDragContainer();
    void UpdateFastCollection();

    // UI_Main.Chests.cpp
    void ShowSlot(Node& place, int slot, bool anyOpening);
    void BindSlot(Node& place, int slot);
    void FillChest(int slot);
    void BindChest(int slot);
    int ShowSecondItem();
    Routine DelayUpdateChest();
    void FinishChest(int slot);
    void SpeedUpChest(int slot);
    void StartChest(int slot);
    void ChestSpedUp(int slot);
    Routine OpenBoxCDGuide(float delay, int slot);
    Routine SetBoxCDGuide(float delay);

    // UI_Main.Band.cpp
    Routine OpenRename();

    // of features to come

    /// The animals now shown; after a rebuild in order of their types.
    static inline std::vector<UIMainActorInfo> _myPetList;
    static inline Ref<Node> selectAniGo; // the one touched last
    static inline std::vector<bool> states; // red points of the chests

    uint32_t _display = 0; // the interface's version that the yard was fitted to
    Ref<ScrollBar> _uiScrollBar; // where the yard is scrolled to, 0 to 1
    bool _isVisitingFrined = false;
    std::vector<Ptr<PetPassivityInfo>> passivityList; // wishes of the yard shown
    std::vector<Ptr<PetNeedsProgressInfo>> needProgressInfoList; // needs that are being met
    RoutineHandle _rebuild; // of the yard
    int selectActorId = 0; // in the detail panel

    DateTime _newbeeDayEndTime, _purchasePopEndTime;
    int _newbeeDayCurTime = 0; // seconds left
    DateTime lastTime; // when all coins were last collected
    bool _createGoldTween = false; // the answer to a collection may still show coins
    int hideCheckTime = 10; // ticks since the entry's amount was written
    std::vector<Ref<Node>> _coming; // bubbles that are about to pop in
    float tempAddForce = 0; // of the locked courtyard against a finger

    std::vector<int> _runningList; // places whose chests are counted down
    int _openChestId = 0, _chestIndex = 0; // in the chest's window
    DateTime lastHideTime; // when the entry that collects all coins was last used
    DateTime lastCheck0300Time;
    int refreshGoodTypeTime = 2;
    int _showHonorRank = 0;
    int _showHonorTime = 0;
    float mTime = std::numeric_limits<float>::max(); // until the token's button is asked for again
    int _tableLostCounter = 0; // failed self-checks
    float controllPassivityTime = 0;
    float _collectPross = 0;

    bool _isCheckGuide = false;
    bool _pointsAtNext = false; // a finger points at the battle or the missions
    bool _isShowFinger = false;
    int _fingerTime = 0;
    bool bFastCollection = false, tFastCollectionTrigger = false; // collecting by dragging a finger over the animals
    float fastTimer = 0;
};
