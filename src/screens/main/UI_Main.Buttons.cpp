/*
 * Wires the taps on the home screen to what they do. BindButtons is the entry point: it walks a
 * table of buttons that merely open a screen, then ties the rest to member handlers and hands the
 * remaining groups to BindPowerRanks, BindEvents, BindFrames and BindModes. A tap ends in an
 * opened screen, a loaded scene or a server request whose reply carries on. Unlock state, guild
 * membership and the visiting flag are read at the tap and not while binding, so a change in them
 * needs no new binding.
 */
#include "screens/main/UI_Main.h"

#include "app/BattleSettings.h"
#include "app/GameConfige.h"
#include "app/GuildScenes.h"
#include "app/MainScene.h"
#include "app/ModeSettings.h"
#include "battle/GameType.h"
#include "core/GuildRecords.h"
#include "core/StageRecords.h"
#include "engine/input/ClickListener.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/ScrollBar.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/events/PopGiftManager.h"
#include "features/events/RankAwardManager.h"
#include "features/events/UserTokenManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/GVGManager.h"
#include "features/modes/GuildWarManager.h"
#include "features/progress/BadgeManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/Calendar.h"
#include "screens/OpenScreen.h"
#include "screens/modes/UI_Rank.h"
#include "screens/role/UI_PlayerInformation.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/BattleStart.h"
#include "util/FormationRules.h"
#include "util/Items.h"
#include "util/Jumps.h"
#include "util/Language.h"
#include "util/Progress.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/TimeText.h"

namespace {

using M = MainWidgets;

// No path is given, so the click lands on the button itself, while the frames below pass paths to
// their children. The node is taken from the field right here, so the widget fields must be filled
// before any binding starts.
void SetClick(const Ref<Node>& button, Callback<Node&> click) { UIHelp::RegEvent(button.Get(), {}, std::move(click)); }

/// Buttons that only open a screen. With a function a locked one tells what opens it.
struct Door {
    Ref<Node> M::*button;
    EUIResID screen;
    int unlock = 0; // an `UnLockType`
    const char* event = nullptr; // for the statistics
};
constexpr Door kDoors[] = {
    { &M::tWish, UIID_Wish, 0, "godarmy_enter" },
    { &M::tGradeButton, UIID_Grade },
    { &M::tTVButton, UIID_Replays },
    { &M::tAds, UIID_MainAd },
    { &M::BT_LimitActiity, UIID_EventActivity },
    { &M::BT_Forest, UUID_Zillionaire, 0, "foresttreasure_enter" },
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
    { &M::tMyRoomButton, UIID_MyRoomNew },
    { &M::tMagicStoneButton, UIID_Prop, UnLockType::MagicStone },
    { &M::tBookButton, UIID_Book, UnLockType::Book },
    { &M::tBagButton, PackView },
    { &M::tFriendButton, FriendView },
    { &M::tExchangeshupButton, UIID_ExchangeShop, UnLockType::ExchangeShop },
    { &M::tAllShopsBtn, UIID_AllShops },
    { &M::tBoneButton, UIID_BoneMarket, UnLockType::BoneMarket },
    { &M::tEventButton, UIID_Event },
    { &M::tSoulBtn, UIID_Major, UnLockType::PVEBattle },
    { &M::tZhanXing, UIID_EventZhanXing, 0, "astrologyweekly_enter" },
    { &M::tRoleButton, UIID_Role, UnLockType::Role },
    { &M::tTreasureCallButton, UIID_WeaponXunBao, UnLockType::TreasureCall },
    { &M::tWishShopButton, UIID_WishShop, UnLockType::WishShop },
    { &M::tWorldSpeed, UIID_Speed },
    { &M::BT_Month, UIID_EventMounth_1 },
    { &M::BT_LimitheroChest, UIID_LimitHeroActivity },
    { &M::BT_Spring, UIID_SpringFestival },
};

// The event goes out before the lock is tested, so a row with both an event and an unlock would
// also count taps on a locked button. An unlock of 0 skips the test: tWish sends its event and
// opens at once, while tBeastButton opens only if UnLockType::Beast is granted.
void Enter(const Door& door)
{
    if (door.event) {
        QoDataAnalyticsManager::Instance().OnEvent(door.event);
    }
    if (door.unlock == 0 || Util::IsUnlockFunctionAndTips(door.unlock, false)) {
        OpenScreen(door.screen);
    }
}

// Missing guild data and an id of 0 or below both mean no guild. A true result also promises that
// myGuildData isn't null, which PushUnionMonster relies on.
bool IsInGuild()
{
    const Ptr<PlayerData::GuildData>& guild = PlayerData::Instance().myGuildData;
    return guild && guild->id > 0;
}

/// Stars of a stage, as its first one tells: 0 for a stage that wasn't passed.
int FirstStar(int stage)
{
    const Ptr<PlayerData::StageInfo>& info = PlayerData::Instance().stageInfo;
    const Ptr<PlayerData::StageData> data = info ? info->stageDic.Get(stage) : nullptr;
    // No stage info, no record of the stage and an empty star list all end in 0, so a caller may
    // pass a stage that was never played.
    return data && !data->stars.empty() ? data->stars.front() : 0;
}

}

void UI_Main::BindButtons()
{
    for (const Door& door : kDoors) {
        // The callback holds a reference to the row, which stays valid because kDoors lives as
        // long as the program.
        SetClick(this->*door.button, Callback<Node&>([&door] { Enter(door); }));
    }
    const auto click = [this](const Ref<Node>& button, void (UI_Main::*handler)()) {
        SetClick(button, Callback<Node&>(this, [this, handler] { (this->*handler)(); }));
    };
    click(tGuildButton, &UI_Main::OnClickGuild);
    click(tGVGButton, &UI_Main::OnClickGVG);
    click(tHonorButton, &UI_Main::OnClickHonorRank);
    click(tBattleButton, &UI_Main::OnClickBattle);
    click(tHowButton, &UI_Main::ShowPowerFramework);
    click(BT_Question, &UI_Main::onClickQuest);
    click(tDragGetButton, &UI_Main::OnDragGetMoney);
    click(BT_GoldGet, &UI_Main::ReuqestAllGetGold);
    click(tBookPower, &UI_Main::OnClickBookPower);
    BindPowerRanks();
    BindEvents();
    BindFrames();
    BindModes();
}

void UI_Main::BindEvents()
{
    constexpr float kStep = 0.36f;
    SetClick(tPassivityLeft, Callback<Node&>(this, [this] { ScrollYard(-kStep); }));
    SetClick(tPassivityRight, Callback<Node&>(this, [this] { ScrollYard(kStep); }));
    SetClick(tHorizontalSwitch,
        Callback<Node&>(this, [this] { ChangeEventSwitch(!PlayerData::Instance().bMainHorizontalEventSwitchOpen); }));
    SetClick(BT_MouthSign, Callback<Node&>([] { Util::SkipCommonFunction(12); }));
    SetClick(BT_Event_dengjijijing, Callback<Node&>([] { Util::SkipCommonFunction(33); }));
    SetClick(_purchasePopBtn, Callback<Node&>([] { PopGiftManager::Instance().PopFirstGift(); }));
    SetClick(_btn_UserToken, Callback<Node&>([] {
        // Without token data the tap only asks for it and opens nothing; once the data is there, a
        // further tap opens the screen.
        if (UserTokenManager::Instance().TokenDataInitialized()) {
            OpenScreen(UIID_UserToken);
        } else {
            UserTokenManager::Instance().RequestAllTokenData();
        }
    }));
    SetClick(tNewbeeDayButton, Callback<Node&>([] {
        if (Util::IsUnlockFunction(UnLockType::NewbeeTarget)) {
            OpenScreen(UIID_NewbeeTarget);
        }
    }));
    SetClick(tNextUnlockButton, Callback<Node&>([] {
        UI_Tips::Instance()->ShowFunctionlockUI(
            TableUnlockLevel::Instance().GetNextLevelData(PlayerData::Instance().Level));
    }));
    SetClick(tFirstPayButton, Callback<Node&>([] {
        // Below 1 the add-up awards haven't begun, so the purchase screen opens. ShowPurchases
        // reads the same id when it decides whether the button stays.
        OpenScreen(PlayerData::Instance().firstPurchaseAddUpTodayId < 1 ? UIID_EventPurchase : UIID_EventFirstPayAddUp);
    }));
    SetClick(tArenaButton, Callback<Node&>([] {
        // The tests by which ShowFunctions shows the button are made again, so a tap on one that
        // was left on show after the event ended does nothing.
        if (ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(EEventType::ArenaBattle)) {
            OpenScreen(UIID_ArenaEntry);
        }
    }));
    SetClick(tBadgePool, Callback<Node&>([] {
        if (BadgeManager::IsOpened()) {
            OpenScreen(UIID_BadgePool);
        }
    }));
    SetClick(tShopButton, Callback<Node&>([] {
        constexpr int kShopLesson = 1200;
        Ptr<OpenUIShopNewParam> param;
        if (Util::BGuidingType(kShopLesson)) {
            param = MakePtr<OpenUIShopNewParam>();
            param->tag = 3;
        }
        OpenScreen(UIID_ShopNew, param);
    }));
}

/// The frames over the yard, and the buttons in it.
void UI_Main::BindFrames()
{
    const auto bind = [this](const Ref<Node>& frame, std::initializer_list<std::string_view> paths, auto action) {
        for (const std::string_view path : paths) {
            UIHelp::RegEvent(frame.Get(), path, Callback<Node&>(this, action));
        }
    };
    // The returned closure keeps a reference to the Ref passed in and uses it at later taps, so
    // only fields of the screen may be given, not a local Ref.
    const auto hide = [](Ref<Node>& frame) { return [&frame] { frame->SetActive(false); }; };
    bind(tPetdetailInfoNew, { "SP_Mask", "BT_Close" }, hide(tPetdetailInfoNew));
    bind(tPetdetailInfoNew, { "BT_Left" }, [this] { ClickDetailLeft(); });
    bind(tPetdetailInfoNew, { "BT_Right" }, [this] { ClickDetailRight(); });
    bind(tFRPetWater, { "BT_Close", "FR_Bg/SP_BgMask" }, hide(tFRPetWater));
    bind(tFRPetFood, { "BT_Close", "FR_Bg/SP_BgMask" }, hide(tFRPetFood));
    bind(_tOpenChest, { "BT_Cancel", "BT_Close" }, hide(_tOpenChest));
    bind(tPetRaiseBtns, { "BT_Food", "BT_Food/FR_RedNotice" }, [this] { OnPetFoodClick(); });
    bind(tPetRaiseBtns, { "BT_Water", "BT_Water/FR_RedNotice" }, [this] { OnPetWaterClick(); });
    bind(tPetRaiseBtns, { "BT_Water/FR_Gold" }, [this] { ClickPetWaterMoney(); });
    // This tap, the level and the VIP button concern the player's own account and are ignored
    // while a friend's yard is visited.
    bind(tPetRaiseBtns, { "FR_Total" }, [this] {
        if (!_isVisitingFrined) {
            ShowPetMoneyMakeUI();
        }
    });
    bind(tPlayerHead, { "ClickHead" }, [this] { OnHeadClick(); });
    bind(tPlayerHead, { "ClickLevel" }, [this] {
        if (!_isVisitingFrined) {
            auto param = MakePtr<HowOpenParam>();
            param->type = HowType::Exp;
            OpenScreen(UIID_How, param);
        }
    });
    bind(tPlayerHead, { "BT_Vip" }, [this] {
        if (!_isVisitingFrined) {
            OpenScreen(UIID_VipNew);
        }
    });
    bind(tVisitLeaveBtn, { "BT_Leave" }, [this] { LeaveFriend(); });
    bind(tVisitFriendParent, { "HelpLabel/BT_Intro" },
        [] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::friendVisit_des); });
    ClickListener& ground = ClickListener::On(*tDragContainer);
    ground.onPress.Set(Callback<Node&, bool>(this, [this](Node&, bool pressed) { OnPressContainer(pressed); }));
    ground.onDrag.Set(Callback<Node&, Vec2>(this, [this] { OnDragContainer(); }));
}

/// The strip that shows what can be done now.
void UI_Main::BindModes()
{
    constexpr std::pair<const char*, EUIResID> kModes[] = { { "gird/BT_Arcade", UIID_ArcadeMode },
        { "gird/BT_Rescue", UIID_RescueMode }, { "gird/BT_Trial", UIID_TrialTower }, { "gird/BT_Rank", UIID_RankFight },
        { "gird/BT_WorldBoss", UUID_WorldPvBoss } };
    const Maybe<Node> strip = tFRMainFast.Get();
    for (const auto& [path, screen] : kModes) {
        // The screen id is copied into the callback since kModes is a local array that is gone
        // when BindModes returns; a reference as in BindButtons would dangle.
        UIHelp::RegEvent(strip, path, Callback<Node&>([screen = screen] { OpenScreen(screen); }));
    }
    const auto bind
        = [&](std::string_view path, auto action) { UIHelp::RegEvent(strip, path, Callback<Node&>(this, action)); };
    bind("gird/BT_Advanture", [this] { OnClickAdventure(); });
    bind("gird/BT_AdvantureSwap", [] {
        auto param = MakePtr<UIStageNewOpenParam>();
        param->skipToSweep = true;
        OpenScreen(UIID_StageNew, param);
    });
    bind("gird/BT_ExploreGet", [this] {
        ReuqestAllGetGold();
        lastHideTime = Util::GetCurrentDateTime();
    });
    bind("gird/BT_GVGNotice", [this] {
        if (IsInGuild() && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime()) {
            EnterGVG();
        }
    });
    bind("gird/BT_GuildBattle", [this] { OnClickGuildWar(); });
    bind("gird/BT_GuildMonster", [this] { PushUnionMonster(); });
}

void UI_Main::BindPowerRanks()
{
    struct Rank {
        Ref<Node> M::*button;
        void (PowerRankRequests::*request)(ActionCallback);
        EUIResID screen;
    };
    // Static because the callbacks keep references to the rows after this function has returned.
    // tBookPower isn't among them; it has a handler of its own, OnClickBookPower.
    static constexpr Rank kRanks[] = {
        { &M::tWeaponPower, &PowerRankRequests::SyncWeaponPowerList, UIID_WeaponPower },
        { &M::tBeastPower, &PowerRankRequests::SyncBeastPowerList, UIID_BeastPower },
        { &M::tPropPower, &PowerRankRequests::SyncPropPowerList, UIID_PropPower },
        { &M::tStarPower, &PowerRankRequests::SyncStarPowerList, UIID_StarPower },
    };
    for (const Rank& rank : kRanks) {
        // The list is fetched first and the screen opens in the reply, so it starts with the ranks
        // at hand. The request is a member of PowerRankRequests called on the NetManager instance.
        SetClick(this->*rank.button, Callback<Node&>([&rank] {
            (NetManager::Instance().*rank.request)(
                [screen = rank.screen](Ptr<ActionResult> reply) { OpenScreen(screen, UI_Rank::RankListParam(reply)); });
        }));
    }
}

// --- the yard

void UI_Main::ScrollYard(float distance)
{
    // The scroll value runs from 0 to 1 and is clamped at both ends. With steps of 0.36 three taps
    // cross the yard: 0.36, 0.72, then 1.08 cut to 1.
    _uiScrollBar->SetValue(std::clamp(_uiScrollBar->Value() + distance, 0.f, 1.f));
}

void UI_Main::LeaveFriend()
{
    FriendVisitManager::LeaveFriend();
    MakePtr<MainScene>()->Load();
}

// --- people

void UI_Main::OnHeadClick() { OpenScreen(UIID_PlayerInformation, UI_PlayerInformation::PlayerInfoParam()); }

void UI_Main::OnClickGuild()
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::Guild, false)) {
        return;
    }
    if (IsInGuild()) {
        OpenScreen(UIID_Guild);
    } else {
        NetManager::Instance().RequestGuildRank(1);
        OpenScreen(UIID_GuildList);
    }
}

// Does nothing once the awards of both surveys are taken. The time is stored under a key that
// starts with the player's ID, such as 42questDate for ID 42, so accounts on one device don't
// share it; then the red dot goes out.
void UI_Main::onClickQuest()
{
    const PlayerData& player = PlayerData::Instance();
    if (player.HasGetQuestAward && player.HasGetQuest2Award) {
        return;
    }
    UI_Tips::Instance()->OpenQuestionUI();
    Preferences::SetString(Format("{0}questDate", player.ID), Util::GetCurrentDateTime().ToString());
    UIHelp::SetActive(BT_Question.Get(), "red_notice_obj", false);
}

void UI_Main::OnClickHonorRank()
{
    if (_isVisitingFrined || !Util::IsUnlockFunction(UnLockType::HonorRank)) {
        return;
    }
    if (RankAwardManager::Instance().IsRequestFirstPlayerInfo()) {
        NetManager::Instance().RequsetGetRankFirstPlayer([](Ptr<ActionResult>) { OpenScreen(UIID_HonorRank); });
    } else {
        OpenScreen(UIID_HonorRank);
    }
}

// --- battles

void UI_Main::OnClickBattle()
{
    constexpr int kFirstStage = 1100, kModeChoice = 1200;
    PlayerData& player = PlayerData::Instance();
    if (Util::IsGuiding() && !player.isNewbeeFinished(kFirstStage)) {
        return;
    }
    QoDataAnalyticsManager::Instance().OnEvent("UI_ClickBattle");
    // Only a player below MatchingNoShowLevel who has finished lesson 1200 goes straight into
    // matching; a higher level or an unfinished lesson leads to the choice of modes.
    if (player.Level >= GameDefines::MatchingNoShowLevel || !player.isNewbeeFinished(kModeChoice)) {
        OpenScreen(UIID_NewMode);
        return;
    }
    // Set before the animals are checked, so it stays Relex even when the check fails and no match
    // is joined.
    player.Cur_Matching_GameType = GameType::Relex;
    if (Util::CheckAnimalEnoughAndJumpIfNot(true)) {
        GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
        NetManager::Instance().JoinMatching(static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) {
            UI_Tips::Instance()->StartPlayBattleMatch();
            UI_Tips::Instance()->SetBattleMatchButton(false);
        });
    }
}

/// Straight to the elite stages when the next one of them is new and all normal ones that the level allows are passed.
void UI_Main::OnClickAdventure()
{
    constexpr int kNormal = 1, kElite = 2;
    PlayerData& player = PlayerData::Instance();
    // StageAllowed turns the last passed stage into the one to play next, and its first star tells
    // whether that one is passed already, which happens when the level allows nothing further.
    const auto next = [&](int kind) { return FirstStar(Util::StageAllowed(player.GetMaxPassStage(kind))); };
    Ptr<UIStageNewOpenParam> param;
    // Example: 3 stars on the next normal stage, 1 on OpenEliteStageId and 0 on the next elite one
    // give the elite view. With 0 on the normal stage the parameter stays null and the screen
    // opens without that choice.
    if (next(kNormal) > 0 && FirstStar(GameDefines::OpenEliteStageId) >= 1 && next(kElite) <= 0) {
        param = MakePtr<UIStageNewOpenParam>();
        param->showEliteType = true;
    }
    OpenScreen(UIID_StageNew, param);
}

void UI_Main::OnClickGVG()
{
    if (!IsInGuild()) {
        OpenScreen(UIID_GuildList);
        return;
    }
    const TimeSpan wait = GVGManager::Instance().GetFirstMatchTime() - Util::GetCurrentDateTime();
    // A wait of zero or less means that the first match has begun. The cast below drops fractions,
    // so a remaining 90.7 seconds is passed on as 90.
    if (wait > TimeSpan()) {
        FloatWord::text(
            Format("{0}后加入varo的新赛季", Util::GetTime07Simple02(static_cast<int>(wait.TotalSeconds()))));
    } else {
        EnterGVG();
    }
}

/// Who has no team there yet asks for one; the answer leads on.
void UI_Main::EnterGVG()
{
    if (GVGManager::Instance().HasCityWarTeam()) {
        MakePtr<GVGModeScene>()->Load();
    } else {
        // No callback is passed: the answer comes in as an event, and EventOpenGVG then loads the
        // same scene as above.
        NetManager::Instance().RequestGVGTeamChange(0, "", "", "");
    }
}

// Ignores an event without a parameter and one that brings no new city war team, so other team
// changes don't pull the player out of the home screen.
void UI_Main::EventOpenGVG(Maybe<EventParam> param)
{
    if (param && GVGManager::Instance().IsNewCityWarTeam(*param)) {
        MakePtr<GVGModeScene>()->Load();
    }
}

void UI_Main::OnClickGuildWar()
{
    constexpr int kNoPart = 450500;
    if (!IsInGuild()) {
        return;
    }
    // Whether the guild takes part is judged only in the reply, after the group data has come. If
    // not, a message shows and the screen stays; otherwise this screen is closed before the battle
    // scene loads.
    NetManager::Instance().RequestGuildWarGroup(ActionCallback(this, [this] {
        if (!GuildWarManager::Instance().TakesPartInGuildWar()) {
            FloatWord::text(Util::GetLanguageStr(kNoPart));
            return;
        }
        Close();
        MakePtr<GuildBattleScene>()->Load();
    }));
}

void UI_Main::PushUnionMonster()
{
    if (IsInGuild()) {
        NetManager::Instance().RequestBossBattleInfo(
            PlayerData::Instance().myGuildData->id, [](Ptr<ActionResult>) { OpenScreen(UIID_UnionMonster); });
    }
}
