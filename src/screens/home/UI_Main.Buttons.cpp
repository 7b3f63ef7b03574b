/*
 * Connects the buttons of the home screen with what they do. BindButtons starts it all: plain
 * doors come from a table, actions that need no screen object are bound as bare functions, and the
 * rest are lambdas that hold the screen; it then calls the other Bind methods for the guarded
 * doors, the band, the frames and the battle modes. Handlers check locks, guild membership and
 * running lessons at the moment of the click, not when they are bound. Some send a request first
 * and go on when the reply or an event arrives.
 */
#include "screens/home/UI_Main.h"

#include "app/GuildScenes.h"
#include "app/MainScene.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/StageRecords.h"
#include "engine/input/ClickListener.h"
#include "engine/storage/Preferences.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/events/UserTokenManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/missions/Unlocking.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/ranks/RankAwardManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "net/requests/MatchingRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/home/yard/EarningsPage.h"
#include "screens/home/yard/SweepLessonPage.h"
#include "screens/home/yard/YardCoins.h"
#include "screens/tips/UI_Tips.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameType.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Players.h"
#include "util/Jumps.h"
#include "util/Progress.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"
#include "util/room/FormationRules.h"
#include "util/text/TimeText.h"

namespace {

using M = MainWidgets;

void Report(std::string_view point) { QoDataAnalyticsManager::Instance().OnEvent(point); }

// The screen is opened first and the click is reported after it, under a name that differs from
// event to event.
void OpenEvent(EUIResID screen, std::string_view point)
{
    OpenScreen(screen);
    QoDataAnalyticsManager::Instance().OnTAEvent(point, {});
}

/// Buttons that only open a screen. With a function a locked one tells what opens it.
struct Door {
    // A pointer to the member and not a view: the table is built at compile time, before any
    // screen exists, and BindButtons applies it to the screen at hand.
    View M::* button;
    EUIResID screen;
    // With 0 the door has no lock and Enter skips the check.
    int unlock = 0; // an `UnLockType`
    const char* point = nullptr; // for the statistics
};
constexpr Door kDoors[] = {
    { &M::tGradeButton, UIID_Grade },
    { &M::tTVButton, UIID_Replays },
    { &M::tUnlockButton, UIID_UnlockFunction },
    { &M::tSetButton, UIID_Setting },
    { &M::tMailButton, UIID_Mail },
    { &M::tRankButton, UIID_Rank },
    { &M::tLogButton, UIID_FriendVisitLog, 0, "UI_ClickLog" },
    { &M::tMissionButton, UIID_MissionAndAchieve, 0, "UI_ClickMission" },
    { &M::tDailyFirstButton, UIID_EventPurchaseDailyFirst },
    { &M::tSignInButton, UIID_EventFirstSign },
    { &M::tCompeButton, UIID_Competition },
    { &M::tPiggyButton, UIID_Piggy },
    { &M::tPurchaseRebateParent, UIID_EventPurchaseRebate },
    { &M::tLeiJiChongZhi, UIID_EventAddUp },
    { &M::tBeastButton, UIID_Beast, UnLockType::Beast },
    { &M::tMagicStoneButton, UIID_Prop, UnLockType::MagicStone },
    { &M::tBookButton, UIID_Book, UnLockType::Book },
    { &M::tBagButton, PackView },
    { &M::tFriendButton, FriendView },
    { &M::tExchangeshupButton, UIID_ExchangeShop, UnLockType::ExchangeShop },
    { &M::tAllShopsBtn, UIID_AllShops },
    { &M::tBoneButton, UIID_BoneMarket, UnLockType::BoneMarket },
    { &M::tEventButton, UIID_Event },
    { &M::tSoulBtn, UIID_Major, UnLockType::PVEBattle },
    { &M::tRoleButton, UIID_Role, UnLockType::Role },
    { &M::tTreasureCallButton, UIID_WeaponXunBao, UnLockType::TreasureCall },
    { &M::tWishShopButton, UIID_WishShop, UnLockType::WishShop },
    { &M::tWorldSpeed, UIID_Speed },
    { &M::BT_Spring, UIID_SpringFestival },
};

void Enter(const Door& door)
{
    // The report comes before the lock is looked at, so a row with both a point and a lock would
    // count clicks on the locked button too.
    if (door.point) {
        Report(door.point);
    }
    if (door.unlock == 0 || Util::IsUnlockFunctionAndTips(door.unlock, false)) {
        OpenScreen(door.screen);
    }
}

// --- collections, shops, offers

void OpenRoom()
{
    constexpr std::pair<int, const char*> kLessons[]
        = { { 600, "Newbee_ClickRoom1" }, { 800, "Newbee_ClickRoom2" }, { 1300, "Newbee_ClickRoom3" } };
    OpenScreen(UIID_MyRoomNew);
    // The lessons are checked one by one after the screen is opened; outside of them nothing is
    // reported.
    for (const auto& [lesson, point] : kLessons) {
        if (Util::BGuidingType(lesson)) {
            Report(point);
        }
    }
}

void OpenShop()
{
    constexpr int kChests = 3; // a page
    Ptr<OpenUIShopNewParam> param;
    // The parameter stays null outside the shop lesson, and the shop then opens without a chosen
    // page. In the lesson it opens at page 3, the chests.
    if (Util::BGuidingType(Lessons::kShop)) {
        param = MakePtr<OpenUIShopNewParam>();
        param->tag = kChests;
    }
    OpenScreen(UIID_ShopNew, param);
}

void OpenToken()
{
    UserTokenManager& token = UserTokenManager::Instance();
    // Until the data is there a click just asks for it and opens nothing; a later click, once
    // DataInitialized is set, opens the screen.
    if (token.DataInitialized) {
        OpenScreen(UIID_UserToken);
    } else {
        token.Service.RequestAllTokenData();
    }
}

void OpenFirstGift()
{
    // An empty list is normal and makes the click do nothing; otherwise the gift at the front
    // shows itself.
    if (const auto gifts = PopGiftManager::Instance().GetFrontFifthItems(); !gifts.empty()) {
        gifts.front()->Pop();
    }
}

void OpenFirstPurchase()
{
    // An id of 0 leads to the purchase event, 1 or more to the one that adds up payments.
    OpenScreen(
        PlayerPurchases::Instance().firstPurchaseAddUpTodayId < 1 ? UIID_EventPurchase : UIID_EventFirstPayAddUp);
}

// --- people

void OpenGuild()
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::Guild, false)) {
        return;
    }
    if (MyGuild::Exists()) {
        OpenScreen(UIID_Guild);
    } else {
        // The list of guilds is requested before its screen opens, and nothing here waits for the
        // reply.
        NetManager::RequestGuildRank(1);
        OpenScreen(UIID_GuildList);
    }
}

void LeaveFriend()
{
    // Takes the visit out of the shared field and empties it in one step. The local copy keeps the
    // host's data alive long enough to note the name below.
    const Ptr<FriendInteractionInfo> visit = std::exchange(FriendVisitManager::friendInteractionInfo, nullptr);
    if (visit && visit->personInfo) {
        FriendVisitManager::returnMainPanelName = visit->personInfo->role_name;
    }
    // The flag has to fall before the main scene loads, or that scene would start as if the visit
    // were still going on.
    FriendVisitManager::isVisitingFriend = false;
    MakePtr<MainScene>()->Load();
}

// --- battles

void GoToBattle()
{
    // While the guide is running, the button stays dead until the first steps are finished, so a
    // new player can't leave them by starting a battle.
    if (Util::IsGuiding() && !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kFirstSteps)) {
        return;
    }
    if (Util::BGuidingType(Lessons::kMatch)) {
        Report("Newbee_ClickBattle");
    }
    Report("UI_ClickBattle");
    // From MatchingNoShowLevel on, the player chooses a mode. So does anyone who hasn't finished
    // the shop lesson, whatever the level. The others go straight into matching below.
    if (PlayerLevel::Instance().Level >= GameDefines::MatchingNoShowLevel
        || !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kShop)) {
        OpenScreen(UIID_NewMode);
        return;
    }
    PlayerScores::Instance().Cur_Matching_GameType = GameType::Relex;
    if (Util::CheckAnimalEnoughAndJumpIfNot(true)) {
        // The place for a chest is noted before the request to join goes out, so it is the one
        // that was empty at the start of matching.
        GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
        // The matching display starts with the reply and not with the click, so a request without
        // an answer doesn't leave it running.
        NetManager::JoinMatching(static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) {
            UI_Tips::Instance()->StartPlayBattleMatch();
            UI_Tips::Instance()->SetBattleMatchButton(false);
        });
    }
}

/// Straight to the elite stages when the next one of them is new and all normal ones that the level allows are passed.
void OpenAdventure()
{
    constexpr int kNormal = 1, kElite = 2;
    PlayerStages& player = PlayerStages::Instance();
    // Asks for one kind of stage whether the stage that StageAllowed gives for the furthest one
    // passed has itself been passed.
    const auto passed
        = [&](int kind) { return Util::HasPassedStage(Util::StageAllowed(player.GetMaxPassStage(kind))); };
    Ptr<UIStageNewOpenParam> param;
    // Three things are needed: normal stages passed as far as allowed, the stage that opens the
    // elite ones passed, and an elite stage still to do. If one is missing, the parameter stays
    // null and the screen opens in its usual way.
    if (passed(kNormal) && Util::HasPassedStage(GameDefines::OpenEliteStageId) && !passed(kElite)) {
        param = MakePtr<UIStageNewOpenParam>();
        param->showEliteType = true;
    }
    OpenScreen(UIID_StageNew, param);
}

void OpenSweeps()
{
    auto param = MakePtr<UIStageNewOpenParam>();
    param->skipToSweep = true;
    OpenScreen(UIID_StageNew, param);
}

/// Who has no team there yet asks for one; the answer leads on.
void EnterCityWar()
{
    // With an empty team the request is sent and nothing is loaded here. EventOpenGVG loads the
    // scene when the team's event comes in; with a team present the scene loads at once.
    if (GVGManager::Instance().myTeamInfoDic.Empty()) {
        NetManager::RequestGVGTeamChange(0, "", "", "");
    } else {
        MakePtr<GVGModeScene>()->Load();
    }
}

void OpenCityWar()
{
    if (!MyGuild::Exists()) {
        OpenScreen(UIID_GuildList);
        return;
    }
    const TimeSpan wait = GVGManager::Instance().GetUnlockTime() - Util::GetCurrentDateTime();
    // A positive wait means that the opening lies ahead, and the player is told how long it takes.
    // At exactly zero the way is already open.
    if (wait > TimeSpan()) {
        Kit::Say(Kit::Words("{0}后加入varo的新赛季", Util::GetTime07Simple02(ToInt(wait.TotalSeconds()))));
    } else {
        EnterCityWar();
    }
}

}

// The buttons are below the screen and go with it, so their handlers may hold on to it.

void UI_Main::BindButtons()
{
    constexpr int kLevelFund = 33; // a row of the table of jumps
    // The lambda keeps a reference to the row. That holds because kDoors lives as long as the
    // program; a table local to this method would be gone by the first click.
    for (const Door& door : kDoors) {
        (this->*door.button).Click([&door] { Enter(door); });
    }
    // These are plain function pointers, so a member function listed here has to be static. A
    // handler that needs the screen belongs below, among the lambdas with `this`.
    const std::pair<View, void (*)()> handlers[]
        = { { tBattleButton, GoToBattle }, { tMyRoomButton, OpenRoom }, { tShopButton, OpenShop },
              { tGuildButton, OpenGuild }, { tGVGButton, OpenCityWar }, { _btn_UserToken, OpenToken },
              { _purchasePopBtn, OpenFirstGift }, { tFirstPayButton, OpenFirstPurchase }, { tWish, OnClickWish },
              { BT_Forest, onClickOpenForest }, { BT_Month, onClickOpenMonth }, { BT_MouthSign, onClickOpenMonthSign },
              { BT_LimitActiity, onClickOpenEventActivity }, { BT_LimitheroChest, onClickLimitHeroChest },
              { tBookPower, OnClickBookPower }, { tStarPower, OnClickStarPower }, { tPropPower, OnClickPropPower },
              { tWeaponPower, OnClickWeaponPower }, { tBeastPower, OnClickBeastPower } };
    for (const auto& [button, handler] : handlers) {
        button.Click(handler);
    }
    tZhanXing.Click([] { OpenEvent(UIID_EventZhanXing, "astrologyweekly_enter"); });
    BT_Event_dengjijijing.Click([] { Util::SkipCommonFunction(kLevelFund); });
    tAds.Click([this] {
        OpenScreen(UIID_MainAd);
        tAds["red_notice_obj"].Hide();
    });
    tHorizontalSwitch.Click([this] { OnClickEventSwitch(); });
    BT_Question.Click([this] { onClickQuest(); });
    tDragGetButton.Click([this] { OnDragGetMoney(); });
    BindGuardedDoors();
    BindBand();
    BindFrames();
    BindModes();
}

/// These are hidden while they are closed; a click in the moment before says nothing.
void UI_Main::BindGuardedDoors()
{
    // The condition is handed over as a function and asked at each click, so a door that closes
    // after binding stays shut. The lambda copies the view, the id and the function, since the
    // parameters end with this call.
    const auto door = [](View button, EUIResID screen, bool (*isOpen)()) {
        button.Click([=] {
            if (isOpen()) {
                OpenScreen(screen);
            }
        });
    };
    // The talk bubble on the button is bound as well, so a click on either opens the same screen.
    for (const View part : { tNewbeeDayButton, tNewbeeDayButton["FR_Talk"] }) {
        door(part, UIID_NewbeeTarget, [] { return Util::IsUnlockFunction(UnLockType::NewbeeTarget); });
    }
    door(tBadgePool, UIID_BadgePool, [] { return BadgeManager::IsOpened(); });
    // Both must hold: the player has unlocked the arena and its event is running in the calendar.
    door(tArenaButton, UIID_ArenaEntry,
        [] { return ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(EEventType::ArenaBattle); });
    tHonorButton.Click([this] { OnClickHonorRank(); });
    tNextUnlockButton.Click([] {
        // At the last level of the table there is no next row, and the click does nothing.
        if (const auto next = TableUnlockLevel::Instance().GetNextLevelData(PlayerLevel::Instance().Level)) {
            UI_Tips::Instance()->ShowFunctionlockUI(next);
        }
    });
}

void UI_Main::BindBand()
{
    tPlayerHead["ClickHead"].Click([this] { OnHeadClick(); });
    tPlayerHead["SP_Value"].Click([] { UI_Tips::Instance()->ShowExpInfo(); });
    // Explains the player's own experience, so it is silent while the band shows a host.
    tPlayerHead["ClickLevel"].Click([this] {
        if (!_isVisitingFrined) {
            OpenHow(HowType::Exp);
        }
    });
    BT_Vip.Click([this] { OnClickOpenVip(); });
    tHowButton.Click([this] { OnHowClick(); });
}

/// The frames over the yard, and the buttons in it.
void UI_Main::BindFrames()
{
    // Each frame closes by its dark background and by its button. The views in this list are
    // temporary, which is why the inner lambda captures the frame by value.
    for (const View& frame : { tFRPetWater, tFRPetFood, tPetMoneyMake, tCollectTip, tMore, tPetdetailInfoNew }) {
        for (const std::string_view way : { "FR_Bg/SP_BgMask", "BT_Close" }) {
            frame[way].Click([frame] { frame.Hide(); });
        }
    }
    tPassivityLeft.Click([this] { ScrollYard(-1); });
    tPassivityRight.Click([this] { ScrollYard(1); });
    tPetdetailInfoNew["BT_Left"].Click([this] { ClickDetailLeft(); });
    tPetdetailInfoNew["BT_Right"].Click([this] { ClickDetailRight(); });
    const Callback<> food = [this] { OnPetFoodClick(); }, water = [this] { OnPetWaterClick(); };
    // The notice lies on the button and gets the same handler, so a click on it isn't lost.
    tPetRaiseBtns["BT_Food"].Click(food)["FR_RedNotice"].Click(food);
    tPetRaiseBtns["BT_Water"].Click(water)["FR_RedNotice"].Click(water);
    tPetRaiseBtns["BT_Water/FR_Gold"].Click([this] { ClickPetWaterMoney(); });
    tPetRaiseBtns["FR_Total"].Click([this] {
        if (!_isVisitingFrined) {
            // The page is a component of the frame: the first click adds it, later ones find it
            // there and just show it.
            tPetMoneyMake.GetNode().GetOrAdd<EarningsPage>().Show();
        }
    });
    tVisitLeaveBtn["BT_Leave"].Click(LeaveFriend);
    tVisitFriendParent["HelpLabel/BT_Intro"].Click(
        [] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::friendVisit_des); });
    ClickListener& ground = ClickListener::On(tDragContainer.GetNode());
    // One handler serves both ends of a touch, with true for the press and false for the release.
    // The drag handler next to it takes no position, because OnDragContainer is called without
    // one.
    ground.onPress.Set(Callback<Node&, bool>(this, [this](Node&, bool pressed) { OnPressContainer(pressed); }));
    ground.onDrag.Set(Callback<Node&, Vec2>(this, [this] { OnDragContainer(); }));
}

/// The strip that shows what can be done now.
void UI_Main::BindModes()
{
    constexpr std::pair<const char*, EUIResID> kModes[] = { { "gird/BT_Arcade", UIID_ArcadeMode },
        { "gird/BT_Rescue", UIID_RescueMode }, { "gird/BT_Trial", UIID_TrialTower }, { "gird/BT_Rank", UIID_RankFight },
        { "gird/BT_WorldBoss", UUID_WorldPvBoss } };
    for (const auto& [path, screen] : kModes) {
        tFRMainFast[path].Click([screen = screen] { OpenScreen(screen); });
    }
    BT_GoldGet.Click([this] { onClickGetAllGold(); });
    tFRMainFast["gird/BT_Advanture"].Click(OpenAdventure);
    tFRMainFast["gird/BT_AdvantureSwap"].Click(OpenSweeps);
    tFRMainFast["gird/BT_ExploreGet"].Click([this] { Coins().CollectHidden(); });
    tFRMainFast["gird/BT_GVGNotice"].Click([] {
        // Before the first match, or without a guild, this button does nothing. OpenCityWar, for
        // the same battle, shows the guild list or the waiting time instead.
        if (MyGuild::Exists() && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()) {
            EnterCityWar();
        }
    });
    tFRMainFast["gird/BT_GuildBattle"].Click([this] { OnClickGuildWar(); });
    tFRMainFast["gird/BT_GuildMonster"].Click(PushUnionMonster);
}

void UI_Main::onClickGetAllGold() { Coins().ReuqestAllGetGold(); }
void UI_Main::OnDragGetMoney() { tCollectTip.GetNode().GetOrAdd<SweepLessonPage>().Show(); }

// --- events

void UI_Main::OnClickEventSwitch() { ChangeEventSwitch(!PlayerDaily::Instance().bMainHorizontalEventSwitchOpen); }
void UI_Main::OnClickWish() { OpenEvent(UIID_Wish, "godarmy_enter"); }
void UI_Main::onClickOpenForest() { OpenEvent(UUID_Zillionaire, "foresttreasure_enter"); }
void UI_Main::onClickOpenMonth() { OpenScreen(UIID_EventMounth_1); }
void UI_Main::onClickOpenEventActivity() { OpenScreen(UIID_EventActivity); }
void UI_Main::onClickLimitHeroChest() { OpenScreen(UIID_LimitHeroActivity); }

void UI_Main::onClickOpenMonthSign()
{
    constexpr int kMonthSign = 12; // a row of the table of jumps
    Util::SkipCommonFunction(kMonthSign);
}

void UI_Main::onClickQuest()
{
    // When both awards have been received there is nothing left to ask. With one still open the
    // questions are shown again.
    if (PlayerDaily::Instance().HasGetQuestAward && PlayerDaily::Instance().HasGetQuest2Award) {
        return;
    }
    UI_Tips::Instance()->OpenQuestionUI();
    // The player's id is part of the key, so several accounts on one device keep separate dates:
    // id 42 writes to "42questDate".
    Preferences::SetString(Format("{0}questDate", PlayerProfile::Instance().ID), Util::GetCurrentDateTime().ToString());
    BT_Question["red_notice_obj"].Hide();
}

// --- people

void UI_Main::OnHeadClick()
{
    // On a visit Host() gives the friend and the friend's profile opens; without a host it is the
    // player's own.
    const Ptr<PlayerDisplayInfo> host = Host();
    Kit::OpenProfile(host ? host->role_id : PlayerProfile::Instance().ID, AddFriendType::好友);
}

void UI_Main::OnClickOpenVip()
{
    if (!_isVisitingFrined) {
        OpenScreen(UIID_VipNew);
    }
}

void UI_Main::OnClickHonorRank()
{
    if (_isVisitingFrined || !Util::IsUnlockFunction(UnLockType::HonorRank)) {
        return;
    }
    // If the first players of the ranks still have to be fetched, the screen waits for the reply;
    // otherwise it opens at once with what is there.
    if (RankAwardManager::Instance().IsRequestFirstPlayerInfo()) {
        NetManager::RequsetGetRankFirstPlayer([](Ptr<ActionResult>) { OpenScreen(UIID_HonorRank); });
    } else {
        OpenScreen(UIID_HonorRank);
    }
}

// --- the guild's battles

void UI_Main::EventOpenGVG(Maybe<EventParam> param)
{
    // A missing parameter or one of another type turns into null here and is ignored, as is a team
    // event with a syncType of 1 or more.
    if (const Maybe<EventGVGTeamParam> team = param.As<EventGVGTeamParam>(); team && team->syncType < 1) {
        MakePtr<GVGModeScene>()->Load();
    }
}

void UI_Main::OnClickGuildWar()
{
    constexpr int kNoPart = 450500;
    if (!MyGuild::Exists()) {
        return;
    }
    // Whether the guild takes part is known after the reply, so the check, the closing of the
    // screen and the loading sit inside the callback. It is bound to the screen because it calls
    // Close.
    NetManager::RequestGuildWarGroup(ActionCallback(this, [this] {
        if (GuildWarManager::Instance().IsLeftOut()) {
            Kit::Say(Kit::Words(kNoPart));
            return;
        }
        Close();
        MakePtr<GuildBattleScene>()->Load();
    }));
}

void UI_Main::PushUnionMonster()
{
    if (MyGuild::Exists()) {
        NetManager::RequestBossBattleInfo(MyGuild::Id(), [](Ptr<ActionResult>) { OpenScreen(UIID_UnionMonster); });
    }
}
