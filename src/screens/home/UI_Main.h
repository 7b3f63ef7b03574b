#pragma once

#include "base/DateTime.h"
#include "core/player/TalkRecords.h"
#include "features/home/ChestDots.h"
#include "screens/home/MainRecords.h"
#include "screens/home/MainWidgets.h"
#include "ui/kit/Screen.h"

namespace NoticeSystem {
enum class NoticeType : int;
}
enum class MainPanelTweenType : int { None = 0, ToPlay = 1, ToReset = 2 };
class EventLine;
class ScrollBar;
class YardCoins;
struct FriendInteractionInfo;
struct PlayerDisplayInfo;

/// The home screen. All other screens are reached from here; in its middle lies the yard where the player's animals
/// live and earn coins. While the player visits a friend it shows the friend's yard.
///
/// `OnShow` brings it up to date each time that it comes back into view; `OnPanelOpen` asks the server for news.
class UI_Main final : public Screen<UIID_Main>, public MainWidgets, public TalkGroup, public ChestDots {
public:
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
    void ShowRedPoint();
    void CheckMissionCommonRedPoint();
    void ShowOwnDots();
    void RefreshDots();
    Routine RefreshNotice();

    // UI_Main.Fingers.cpp: what pops up at home, fingers that point at things to do
    Routine CheckTopPanelIsMain();
    void OnShowCheckNewbee();
    void ShowFingerState();
    void StartShowFinger(int slot);
    void EndShowFinger();

    // UI_Main.Yard.cpp: the animals
    static constexpr float kYardWidth = 2400;
    static const std::vector<UIMainActorInfo>& Pets() { return _myPetList; }
    YardCoins& Coins() const;
    Routine ShowPetsUIList(bool isResetSkelda);
    static void PlaySkelda(View pet, bool isInteraction);
    static Maybe<UIMainActorInfo> GetActioInfoByTypeId(int typeId);
    void RefreshPetShowGoodType();
    void RefreshPetSpeedState();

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
    void ControllerTweenPlay(View bubble, bool isLikeTween);
    void ControllerTweenHide(View bubble);

    // visits, wishes, the detail panel, food and water
    void RefreshTweenState(MainPanelTweenType type);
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
    Routine WelcomeToYard();
    void ShowGrowth();

    // events
    void OnSyncGrade();
    void UpdateBaseInfos() { RefreshHeadInfoUI(); }
    void UpdateChangeIcon() { RefreshHeadInfoUI(); }
    void EventLevelUp() { RefreshHeadInfoUI(); }
    void UpdatePlayerData(Maybe<EventParam> param);
    void MainSceneLoadOk();
    void RefreshVipInfo();
    void UpdateMailRed() { RefreshDots(); }
    void EventOpenGVG(Maybe<EventParam> param);
    void EventModeNews();
    void EventRefreshChest() { EndShowFinger(); }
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
    void OnClickEventSwitch();
    void onClickGetAllGold();
    void OnDragGetMoney();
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
    EventLine& Line() const;

    // UI_Main.Fingers.cpp
    Routine CheckNewFigerGuide();

    // UI_Main.Guides.cpp
    void TeachUnlockedFunction(int guide);
    void PopUpOffers();

    // UI_Main.RedPoints.cpp
    void WatchFriends();
    void noticeCallBack(NoticeSystem::NoticeType type, bool curState);

    // UI_Main.Tick.cpp
    void StartCountdowns();
    void TickFingerGuide();
    void CheckTables();
    void TickNewbeeDays();
    void TickGuildSkills();
    void TickHonorRanks();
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
    void ShowPet(View pet, int typeId, bool isResetSkelda);
    void ShowWant(UIMainActorInfo& pet);
    static void OnPetClick() { }
    void ShowNeed(UIMainActorInfo& pet, int itemId);
    void RegisterFastCollection(const UIMainActorInfo& pet);
    void OnPressPets(bool pressed);

    // UI_Main.Pets.cpp
    void OnPetFoodClick();
    void OnPetWaterClick();
    void ClickPetWaterMoney();
    void ClickDetailLeft() { StepDetail(-1); }
    void ClickDetailRight() { StepDetail(1); }
    void StepDetail(int direction);

    // UI_Main.Wishes.cpp
    bool WishWaitsBeyond(float side) const;
    void ScrollYard(float side);
    void OnOnHookNeedsClick(const UIMainActorInfo& pet);
    void ShowWish(const UIMainActorInfo& pet);
    void GrantWish(const UIMainActorInfo& pet);
    void SetPassivityAsk(const UIMainActorInfo& pet, bool isDetail);
    Routine SendWishAward(Ptr<PetNeedsProgressInfo> ask, View animal);
    Routine ShowPassivityGet(int itemId, int count);
    void GiveThanks(int typeId, int itemId, int count, View place);

    // UI_Main.Modes.cpp
    Routine PopIn(Ref<Node> bubble);
    Routine HideLater(View bubble);
    bool IsCourtyardLocked() const;
    void OnPressContainer(bool isPress);
    void OnDragContainer();
    void UpdateFastCollection();

    // UI_Main.Band.cpp
    Routine OpenRename();

    /// The animals now shown; after a rebuild in order of their types.
    static inline std::vector<UIMainActorInfo> _myPetList;

    uint32_t _display = 0; // the interface's version that the yard was fitted to
    Ref<ScrollBar> _uiScrollBar; // where the yard is scrolled to, 0 to 1
    bool _isVisitingFrined = false;
    std::vector<Ptr<PetPassivityInfo>> passivityList; // wishes of the yard shown
    std::vector<Ptr<PetNeedsProgressInfo>> needProgressInfoList; // needs that are being met
    RoutineHandle _rebuild; // of the yard
    int selectActorId = 0; // in the detail panel

    DateTime _newbeeDayEndTime;
    int _newbeeDayCurTime = 0; // seconds left
    std::vector<Ref<Node>> _coming; // bubbles that are about to pop in
    float tempAddForce = 0; // of the locked courtyard against a finger

    DateTime lastCheck0300Time;
    int refreshGoodTypeTime = 2;
    int _showHonorRank = 0;
    int _showHonorTime = 0;
    float mTime = std::numeric_limits<float>::max(); // until the token's button is asked for again
    int _tableLostCounter = 0; // failed self-checks
    float controllPassivityTime = 0;

    bool _isCheckGuide = false;
    bool _asksName = false; // of a newcomer, in a moment
    bool _pointsAtNext = false; // a finger points at the battle or the missions
    bool _isShowFinger = false;
    int _fingerTime = 0;
    bool bFastCollection = false, tFastCollectionTrigger = false; // collecting by dragging a finger over the animals
    float fastTimer = 0;
};
