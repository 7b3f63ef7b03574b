/*
 * Runs the home screen's life: it lays out the yard, shows either the player's own or a friend's,
 * and routes events and frames to the handlers. Initialize fits the yard to the display, places
 * the scroll, adds the helper components and binds the buttons. OnShow settles whose yard is shown
 * and keeps that in a flag, which Visit and Host read and by which later steps choose names,
 * wishes and VIP data. OnPanelOpen asks the server for news and subscribes to events. OnFrame
 * follows what can change without an event: the display, the page on top and the finger.
 */
#include "screens/home/UI_Main.h"

#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/events/Guild.h"
#include "core/events/Home.h"
#include "core/events/Missions.h"
#include "core/events/Modes.h"
#include "core/events/Player.h"
#include "core/events/Ranks.h"
#include "core/events/Role.h"
#include "core/events/Room.h"
#include "core/events/Shops.h"
#include "core/events/Social.h"
#include "core/events/Tutorial.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerVip.h"
#include "engine/controls/ScrollBar.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Input.h"
#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "features/NewbeeFlagBit.h"
#include "features/events/UserTokenManager.h"
#include "features/home/NoticeManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/shops/UserBuffManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/NetManager.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/MessageEvents.h"
#include "screens/home/HomeDrawer.h"
#include "screens/home/chests/HomeChests.h"
#include "screens/home/yard/YardCoins.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/shops/VipTables.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Fetch.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/StrangerText.h"

namespace {

/// The scroll value that brings the yard to a place, which is the same on displays of every width.
float ScrollValueAt(float x)
{
    constexpr float kDesign = 1280; // width
    const float beyond = Interface::Size().x - kDesign;
    // The divisor is the part of the yard that doesn't fit, 2400 minus the interface's width, so
    // the interface must be narrower than the yard. At a width of 1280, x = -953 gives 953 / 1120,
    // about 0.85; at 1480 it gives (953 - 100) / 920, about 0.93. Places beyond either end are
    // clamped to 0 or 1.
    return std::clamp((-x - beyond / 2) / (UI_Main::kYardWidth - kDesign - beyond), 0.f, 1.f);
}

}

// --- life

void UI_Main::Initialize()
{
    constexpr float kLawn = -953; // then it is in the middle
    constexpr float kLawnBesideFriends = -793; // the list of friends covers the left
    // The list is static and outlives a screen, so it may still hold the animals of an earlier
    // one.
    _myPetList.clear();
    MainWidgets::Find(GetNode());
    BT_QQGame.Hide();
    BT_QQVip.Hide();
    tNextUnlockButton.Hide();
    // Must come before the scroll value is set below, because it changes the clip that the
    // scrolling is measured by.
    CheckCenterScale();
    InitRedPoint(static_cast<int>(_tChestParent.GetNode().ChildCount()));
    UserTokenManager::Instance().UIMain = this;
    UserTokenManager::Instance().Service.UpdateMainIcon();
    _uiScrollBar = tScrollView.Get<ScrollBar>().Get();
    // The manager's flag is read directly, since the screen's own copy is not set until OnShow.
    _uiScrollBar->SetValue(ScrollValueAt(FriendVisitManager::isVisitingFriend ? kLawnBesideFriends : kLawn));
    // The days count from the refresh time that belongs to the role's creation, not from the
    // moment of creation. With a last day of 7, the end is seven days after that refresh.
    _newbeeDayEndTime = Util::GetLogicRefreshTime(PlayerProfile::Instance().roleCreateTime)
                            .AddDays(TableNewbeeDayMission::Instance().GetMaxDay());
    _tChestParent.GetNode().Add<HomeChests>();
    tPetsParent.GetNode().Add<YardCoins>();
    BindButtons();
    tMoreButton.GetNode().Add<HomeDrawer>().Bind(tMore, Ui());
    // Called once by hand, because the event registered next reports only later changes.
    OnSyncGrade();
    EventManager::Instance().RegisterEvent(EID_UserGrade, EventCallBack::Of<&UI_Main::OnSyncGrade>(this));
    EventManager::Instance().RegisterEvent(
        EID_RefreshPopPurchase, EventCallBack::Of<&UI_Main::RefreshPopPurchaseIcon>(this));
    tFRMainFast.Show(!FriendVisitManager::isVisitingFriend && !Util::IsGuiding());
    RegisterNotices();
    WatchFriends();
}

/// Displays less wide than 16:9 show the yard larger, so that it fills them.
void UI_Main::CheckCenterScale()
{
    constexpr float kWide = 0.5625f;
    _display = Interface::Version();
    const Vec2 screen = Interface::Screen();
    const float shape = screen.y / screen.x;
    // A 4:3 display has the shape 0.75, so the yard grows by 0.75 / 0.5625, about 1.33. At 16:9 or
    // wider the scale stays 1. The clip's height below is divided by the same factor, because the
    // clip is scaled along with the yard.
    const float scale = shape > kWide ? shape / kWide : 1;
    const View yard = Ui("an_center/bg_parent");
    yard.GetNode().SetScale(scale);
    tPetRaiseBtns.GetNode().SetScale(1 / scale); // else they would reach below the battle button
    // The window keeps its width when the yard grows, so that the lawn stays in the middle.
    tScrollView.Get<DepthGroup>()->SetClip({}, { Interface::Size().x, Interface::Size().y / scale });
    tScrollView.Get<ScrollView>()->InvalidateBounds();
}

// The component is added in Initialize and dereferenced here without a test, so call this only
// after that.
YardCoins& UI_Main::Coins() const { return *tPetsParent.Get<YardCoins>(); }

// Null means the player's own yard. The flag is the one OnShow took, so a change in the manager
// takes effect here only when the screen is next shown.
Ptr<FriendInteractionInfo> UI_Main::Visit() const
{
    return _isVisitingFrined ? FriendVisitManager::friendInteractionInfo : nullptr;
}

// Null at home, and also when the visit carries no person, so callers test the result before using
// it.
Ptr<PlayerDisplayInfo> UI_Main::Host() const { return Visit() ? Visit()->personInfo : nullptr; }

void UI_Main::RegisterNotices()
{
    const std::pair<View, NoticeType> notices[] = {
        { tUnlockButton, NoticeType::TrainingManual },
        { tMailButton, NoticeType::mail },
        { tMissionButton, NoticeType::dailymission },
        { tWishShopButton, NoticeType::wishShop },
        { tLogButton, NoticeType::friendVisit },
        { tBagButton, NoticeType::Bag },
        { tMagicStoneButton, NoticeType::Prop },
        { tBookButton, NoticeType::book },
        { tSoulBtn, NoticeType::soulStone },
        { tRoleButton, NoticeType::role },
        { tTreasureCallButton, NoticeType::treasureCall },
        { tShopButton, NoticeType::shop },
        { tGuildButton, NoticeType::guild },
        { tMyRoomButton, NoticeType::myRoomNew },
        { tBeastButton, NoticeType::beast },
        { tSignInButton, NoticeType::cumulativeSign },
        { tCompeButton, NoticeType::competition },
        { tFirstPayButton, NoticeType::getFirstRechargeAward },
        { tDailyFirstButton, NoticeType::dailyFirst },
        { tBattleButton, NoticeType::battle },
        { tPiggyButton, NoticeType::piggy },
        { tSetButton, NoticeType::setting },
        { tEventButton, NoticeType::uiEvent },
        { tHonorButton, NoticeType::honorRank },
        { tPurchaseRebateParent, NoticeType::PurchaseRebate },
        { tLeiJiChongZhi, NoticeType::TotalRecharge },
        { tZhanXing, NoticeType::StarDivination },
        { tBadgePool, NoticeType::BadgePool },
        { BT_MouthSign, NoticeType::signIn },
        { tGVGButton, NoticeType::gvg },
        { tArenaButton, NoticeType::arena },
        { tGradeButton, NoticeType::Grade },
        { BT_Event_dengjijijing, NoticeType::LevelFund },
    };
    for (const auto& [button, type] : notices) {
        // The address registered is the node's, not that of the View in the local table, so it
        // doesn't depend on the table, which ends with this method.
        NoticeManager::Instance().RegisterTransform(&button.GetNode(), type);
    }
    // This button is kept out of the table above because it gets a notice only where it is shown;
    // for the audit it is hidden together with the parent of the grid.
    if (GameDefines::APPLE_AUDIT) {
        tAllShopsBtn.Hide();
        tHorizontalGrid.GetNode().Parent()->SetActive(false);
    } else {
        NoticeManager::Instance().RegisterTransform(&tAllShopsBtn.GetNode(), NoticeType::AllShops);
    }
}

void UI_Main::OnShow()
{
    ClaimWaitingNeeds();
    PlayerHome::Instance().animalHealthDic.Clear();
    // Both the flag and the data are needed: without the friend's data the screen falls back to
    // the player's own yard. This must be set before the steps below, as they choose by it,
    // beginning with the list of wishes.
    _isVisitingFrined = FriendVisitManager::isVisitingFriend && FriendVisitManager::friendInteractionInfo;
    passivityList = _isVisitingFrined ? Visit()->passivityList : PlayerHome::Instance().petPassivityList;
    if (!_isVisitingFrined) {
        // Somebody who has finished the first steps but lacks the battle flag gets it requested
        // here, and the event is sent along with it. Once the flag is recorded as done, later
        // shows skip this.
        if (PlayerTutorial::Instance().isNewbeeFinished(Lessons::kFirstSteps)
            && !PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::UnLockBattle)) {
            NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::UnLockBattle);
            EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
        }
        StartRoutine(CheckTopPanelIsMain());
        StartRoutine(RefreshNotice());
    }
    SetVisitFriendTransform();
    RefreshHeadInfoUI();
    tMoreButton.Get<HomeDrawer>()->Shut(); // it would cover the yard for somebody who comes back
    RefreshCollection();
    RebuildYard(true);
    DecorationUpdate();
    tPassivityLeft.Hide();
    tPassivityRight.Hide();
    RefreshPassivityDirection();
    // The detail panel may have stayed open while the screen was away, so its likes are brought up
    // to date.
    if (tPetdetailInfoNew.Shown()) {
        ShowPetDetailLike();
    }
    RefreshUnlockFunction();
    Coins().ShowAllGetGold(true);
}

/// Needs that were being met when the screen went away.
void UI_Main::ClaimWaitingNeeds()
{
    constexpr float kEmptyBar = 114;
    // The list is emptied as it is taken, so a second show can't claim the same need again. A need
    // whose time is still 0 only has its bar reset; one with time on it is also claimed from the
    // server.
    for (const Ptr<PetNeedsProgressInfo>& info : std::exchange(needProgressInfoList, {})) {
        if (info->needs) {
            info->needs->Get<Sprite>()->SetWidth(kEmptyBar);
        }
        if (info->currentTime > 0) {
            NetManager::RequestWishAward(info->typeId, info->itemId);
        }
    }
}

void UI_Main::OnHide()
{
    // Ends a collecting drag that was under way, so that it doesn't go on when the screen returns.
    bFastCollection = _pointsAtNext = false;
    tBattleFinger.Hide();
    tMissionFinger.Hide();
    tFRMainFast.Hide();
}

void UI_Main::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    _tableLostCounter = 0;
    NetManager::RequestServerTime();
    ShowGrowth();
    // IDs of real players are above 0.
    if (PlayerProfile::Instance().ID <= 0) { // the login is lost
        NetManager::RequestRelogin();
    }
    NetManager::RequestTotalBenefits();
    ListenAll();
    if (!_isVisitingFrined) {
        constexpr int kHonorRanks = 11;
        NetManager::RequestHonorRanks();
        UserBuffManager::Instance().Initialize(Ui("an_top_left/FR_Buttons"));
        // Both counters restart together with the rows, which are set without a tween for indices
        // 0 to 10.
        _showHonorRank = _showHonorTime = 0;
        for (int i = 0; i < kHonorRanks; ++i) {
            ShowHonorRankInfo(i, false);
        }
    }
    RefreshFriendVisit();
    StartRoutine(WelcomeToYard());
    Kit::FetchPictures(Ui("MainBgPanel").GetNode()); // guides turn to its far end at once
    _asksName
        = !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kFirstFight) && !NewbeeGuide::Instance().isSkipRename();
    if (_asksName) {
        StartRoutine(OpenRename());
    }
    RefreshPetShowGoodType();
    // The bar may be missing. Its item panel goes one depth above the group that holds the grid:
    // with that group at 10, the panel gets 11.
    if (const Maybe<PlayerWealthBar> bar = tWealthParent.GetNode().GetBelow<PlayerWealthBar>()) {
        bar->SetItemPanelUp(tHorizontalGrid.GetNode().GetAbove<DepthGroup>()->Depth() + 1);
    }
    QoDataAnalyticsManager::Instance().OnStart();
    RefreshVipInfo();
}

/// After a fight another page may open over the yard at once.
Routine UI_Main::WelcomeToYard()
{
    // The name is taken and cleared ahead of the check below, so when another page covers the yard
    // the farewell is dropped and does not turn up later.
    const std::string left = std::exchange(FriendVisitManager::returnMainPanelName, {});
    // One frame's wait gives such a page time to be pushed, so that the check sees it on top.
    co_await NextFrame();
    if (UIFactory::Instance().GetFinalPushEUIResID() != ResID()) {
        co_return;
    }
    // Entering a yard wins over leaving one: going straight from one friend to another gives only
    // the greeting.
    if (const Ptr<PlayerDisplayInfo> host = Host()) {
        Kit::Say(Kit::Words("你进入了{0}的房间", Defused(host->role_name)));
    } else if (!left.empty()) {
        Kit::Say(Kit::Words("你离开了{0}的房间", Defused(left)));
    }
}

void UI_Main::ListenAll()
{
    Listen<&UI_Main::UpdateBaseInfos>(EID_PlayerBaseDataChanged);
    Listen<&UI_Main::Ticking>(EID_SecondTicking);
    Listen<&UI_Main::UpdatePlayerData>(EID_RefreshPlayerDataUI);
    Listen<&UI_Main::UpdateChangeIcon>(EID_ChangeIcon);
    Listen<&UI_Main::EventLevelUp>(EID_LevelUp);
    Listen<&UI_Main::MainSceneLoadOk>(EID_MainSceneLoadOk);
    Listen<&UI_Main::EventRefreshChest>(EID_UnitChestTimeDataListChanged);
    Listen<&UI_Main::EventRefreshShowPets>(EID_PlayerActorsOrBoardsUpdate);
    Listen<&UI_Main::EventRefreshPassivity>(EID_PassivityUpdate);
    Listen<&UI_Main::EventRefreshPassivity>(EID_FriendPassivityBack);
    Listen<&UI_Main::DecorationUpdate>(EID_DecorationUpdate);
    Listen<&UI_Main::EventRefreshVisitLog>(EID_MyFriendVisitLogBack);
    Listen<&UI_Main::RefreshReconnectGuide>(EID_NewbeeGuidance_ReconnectEnd);
    Listen<&UI_Main::RefreshPassivityGet>(EID_PassivityGet);
    Listen<&UI_Main::RefreshPetPassivity>(EID_PetPassivity);
    Listen<&UI_Main::RefreshWaterContainer>(EID_WaterContainerUpdate);
    Listen<&UI_Main::RefreshFoodContainer>(EID_FoodContainerUpdate);
    Listen<&UI_Main::EventRefreshShowPets>(EID_ActorBoardTypeDelete);
    Listen<&UI_Main::RefreshFinger>(EID_UIEventListener_Click);
    Listen<&UI_Main::RefreshCollection>(EID_CollectionMoney);
    Listen<&UI_Main::RefreshNewbeeDay>(EID_NewbeeDayMission);
    Listen<&UI_Main::RefreshVipInfo>(EID_PurchaseVIPInfoChanged);
    Listen<&UI_Main::RefreshVipInfo>(EID_AddVIPExp);
    // Changes to goods lead here too, because the red dot on the VIP button depends on how many of
    // certain items the player has.
    Listen<&UI_Main::RefreshVipInfo>(EID_UpdateGoodData);
    Listen<&UI_Main::RefreshRandomPiece>(EID_UseRandomPiece);
    Listen<&UI_Main::UpdateMailRed>(EID_UpdateMails);
    Listen<&UI_Main::EventOpenGVG>(EID_GVGMyTeamUpdate);
    Listen<&UI_Main::EventModeNews>(EID_GuildWarInfoBackNow);
    Listen<&UI_Main::EventModeNews>(EID_RefreshMyWorldPvBossData);
    Listen<&UI_Main::UpdateFunctionUnlockState>(EID_UpateFunctionTask);
}

void UI_Main::OnDestroy()
{
    PopGiftManager& gifts = PopGiftManager::Instance();
    // The flag is cleared as it is read, so the gifts are switched off only if it was set, and
    // only once.
    if (std::exchange(gifts.PopMain, false)) {
        gifts.SetEnabled(false);
    }
}

// --- every frame

void UI_Main::OnFrame()
{
    constexpr float kArrowsEvery = 0.1f; // seconds
    if (_display != Interface::Version()) {
        // The place is read before the refit, which changes the clip, and is then turned into a
        // scroll value for the new width. This keeps the same part of the yard in view when the
        // display changes.
        const float place = tScrollView.GetNode().Position().x;
        CheckCenterScale();
        tScrollView.Get<ScrollView>()->SetDragAmount(ScrollValueAt(place), 0);
    }
    // The drawer belongs to this screen, so it closes as soon as another page is on top.
    if (tMore.Shown() && UIFactory::Instance().GetFinalPushEUIResID() != UIID_Main) {
        tMore.Hide();
    }
    UpdateFastCollection();
    for (const UIMainActorInfo& pet : _myPetList) {
        // Only the player's own animals that are visible and have money to give show a bubble with
        // earnings; in a friend's yard the loop does nothing.
        if (!_isVisitingFrined && pet.showGoodType == PetShowGoodType::Money && pet.actorObj.Shown()) {
            ControllerTweenPlay(pet.awardBtn, false);
            YardCoins::ShowEarnings(pet);
        }
    }
    controllPassivityTime += Clock::Delta();
    // The time starts again from 0 and the excess is dropped. With frames of 0.03 seconds the
    // arrows are refreshed on every fourth, at 0.12.
    if (controllPassivityTime >= kArrowsEvery) {
        controllPassivityTime = 0;
        RefreshPassivityDirection();
    }
    // Comes after UpdateFastCollection, so in the frame where the finger lifts that call still
    // sees the flags of the drag.
    if (!Input::GetPrimary().held) {
        bFastCollection = tFastCollectionTrigger = false;
        fastTimer = 0;
    }
}

// --- events

void UI_Main::OnSyncGrade()
{
    const auto level = static_cast<uint32_t>(PlayerLevel::Instance().GradeLevel);
    // A level without a row in the table leaves the former picture in place.
    if (const auto grade = TableGradeLevel::Instance()[level]) {
        tGradeButton["SP_Function"].Picture(grade->Picture);
    }
}

void UI_Main::UpdatePlayerData(Maybe<EventParam> param)
{
    const Maybe<Event_RefreshPlayerDataUI> change = param.As<Event_RefreshPlayerDataUI>();
    // Events with another payload, or about something other than the name, are ignored here.
    if (change && change->type == Event_RefreshPlayerDataUI::Name) {
        tPlayerHead["LB_Name"].Literal(PlayerProfile::Instance().Name);
    }
}

void UI_Main::RefreshVipInfo()
{
    constexpr int kVip = 530328;
    constexpr int kVipItems[] = { 90001, 90002, 90003, 90004 };
    // In a friend's yard the button shows the friend's level. If the table has no row for it, the
    // icon stays as it was, but the label still gets the number.
    const int level = Host() ? Host()->vipLevel : PlayerVip::Instance().VIPLevelNew;
    if (const auto row = TableVIPNew::Instance().GetVIPData(level)) {
        BT_Vip["SP_VipIcon"].Picture(row->icon);
    }
    BT_Vip["LB_Name"].Text(Kit::Words(kVip, level));
    // The dot appears only at home, when at least one of the four items is owned.
    BT_Vip["SP_RedNotice"].Show(!_isVisitingFrined
        && std::ranges::any_of(kVipItems, [](int item) { return Util::GetGoodCountByItemId(item) > 0; }));
}

void UI_Main::MainSceneLoadOk()
{
    constexpr auto kNone = NewbeeGuide::AdvancedGuideType::None;
    // Reset before the guide is triggered, so each request starts one guide, and a request made
    // while triggering isn't overwritten.
    const auto guide = std::exchange(NewBeeFingerManager::Instance().startByLoadMainSceneGuideType, kNone);
    if (guide != kNone) {
        NewbeeGuide::Instance().TriggerAdvancedGuide(guide);
    }
}

std::string UI_Main::QQBlueVipDetail()
{
    tPlayerHead["FR_QQBlueVip"].Hide();
    return {};
}

namespace {

/// The first special animal in the yard.
void ShowSpecial(const std::vector<UIMainActorInfo>& pets, bool show)
{
    const auto special = std::ranges::find_if(
        pets, [](const UIMainActorInfo& pet) { return Animals::Of(pet.typeId) == Species::Elephant; });
    // Without such an animal in the list nothing happens, as when the yard has not been built yet.
    if (special != pets.end()) {
        special->actorObj.Show(show);
    }
}

}

// Works on the static list, so the tutorial needs no pointer to the screen.
void UI_Main::SpecialHide() { ShowSpecial(_myPetList, false); }
void UI_Main::SpecialShow() { ShowSpecial(_myPetList, true); }
