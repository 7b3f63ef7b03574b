/*
 * Decodes the login snapshot and drives the client from there into the game. DecodePackage refuses
 * a reply without a player or session; Apply then binds the session, fills the state, sends the
 * follow-up requests and reports the login. The way into a scene is separate: it starts in
 * CallBackStages, when the stages requested by FetchFirst have arrived, and leads to the main
 * scene or the opening film. LOGIN_OKAY links the two halves and lets that second part run only
 * once until something lowers the flag.
 */
#include "protocol/account/Snapshot.h"

#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "core/player/PlayerData.h"
#include "engine/storage/Preferences.h"
#include "features/NoticeSystem.h"
#include "features/UnLockType.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QoNotificationManager.h"
#include "platform/QuilletSDKManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "protocol/account/RecentLogin.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/Overlays.h"
#include "util/Messages.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/room/FormationRules.h"

namespace {

// Gives the writer the identity that later requests carry. The heartbeat is rebuilt last, when
// both ids are in place.
void BindSession(const ActionResult& reply)
{
    NetWriter& writer = NetWriter::Instance();
    // DecodePackage throws for ids of 0 or less, so the cast to unsigned doesn't turn a negative
    // id into a huge one.
    writer.setUserID(static_cast<uint64_t>(reply.Get<int>("palyer_id")));
    writer.setSessionID(reply.Get<std::string>("session_id"));
    Net::Instance().ReBuildHearbeat();
}

// Sets up icon, purchases and push for the player who has just logged in. It reads Icon and Exp,
// so ApplyPlayer must have run.
void SetUpDevice(const PlayerData& player)
{
    constexpr size_t kLongestIconName = 19; // a longer text is a picture of the player's own
    // The platform's picture is taken only by a player with no experience who still has a plain
    // icon name. The length counts UTF-16 units: 19 is still a name, 20 is already a picture and
    // is kept.
    if (!player.iconUrl.empty() && Text::Utf16Length(player.Icon) <= kLongestIconName && player.Exp == 0) {
        GameRoot::SetIconFromUrl(player.iconUrl);
    }
    if (GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY) {
        PurchaseManager::Instance().InitPurchaseOrders();
    }
    // Follows the set-up of the orders on builds that have it, and runs on the others as well.
    PurchaseManager::Instance().SendKeptReceipts();
    if (player.device_type == "sys_miui") {
        ThirdPlatformSDKManager::Instance().SetMiPushAccount(ToText(player.ID));
    }
}

void RememberLogin(const PlayerData& player)
{
    GameDefines::_LeavePoint = 17;
    GameConfige::SetBattleKey("");
    RecentLogin::Add(GameDefines::BlockId_logic, player.PlatformID);
    QoNotificationManager::Instance().RefreshNotification(false);
    QoDataAnalyticsManager::Instance().SetAccountLevel(player.Level);
}

// Tells the analytics who is playing. LogIn comes first, so that the properties are set for this
// account and not for the one before.
void ReportLogin(const PlayerData& player)
{
    QoDataAnalyticsManager& analytics = QoDataAnalyticsManager::Instance();
    analytics.LogIn(player.ID);
    // Super properties are attached to the events that follow. The server id joins address and
    // block with an ampersand, so for block 7 it ends in "&7"; the address comes from
    // ApplySettings.
    analytics.SetSuperProperties({ { "channel", VersionInfo::GameID + VersionInfo::PackageName() },
        { "level", player.Level }, { "current_diamond_stock", player.RmbDiamond },
        { "current_gold_stock", player.Money }, { "login_time", ToText(Util::GetCurrentDateTime()) },
        { "server_id", Format("{0}&{1}", GameDefines::ServerIP_Port, GameDefines::BlockId) } });
}

// Does nothing on builds without this SDK. The callers pass 1 when the main scene loads and 2 when
// the film path is taken.
void ReportRole(int updateType)
{
    if (GameDefines::USING_QUILLET_ONE_SDK) {
        QuilletSDKManager::Instance().QUILLET_SDK_UPDATE_ROLE(updateType);
    }
}

}

/// A snapshot that ends between two values is an older server's, unless it ends before it has named the session.
void Action10002::DecodePackage(NetReader& reader)
{
    if (!LOGIN_OKAY) {
        LoginWatch::Instance().Await(kActionId); // it may overtake the reply that announces it
    }
    // The base class reads the fields into actionResult, so the checks below can only come after
    // it.
    Message::DecodePackage(reader);
    // Reading to the end is enough by itself. A reply that ended early passes only if the session
    // id was already read, since that shows the cut came later.
    const bool hasSession = !reader.EndedEarly() || !actionResult->Get<std::string>("session_id").empty();
    if (actionResult->Get<int>("palyer_id") <= 0 || !hasSession) {
        throw MalformedReply("the snapshot names no player or no session");
    }
}

// The order carries meaning: session, units, managers, player values, then requests and reports
// that use them. A new step that reads player fields belongs after ApplyPlayer.
void Action10002::Apply(const ActionResult& reply)
{
    PlayerData& player = PlayerData::Instance();
    BindSession(reply); // before anything that asks the server
    NetManager::ReceivePlayerID(reply.Get<int>("palyer_id"));
    ApplyUnits(reply);
    ApplyManagers(reply);
    Util::CloseMessage();
    NoticeSystem::NoticeSystemManager::Instance().Reset();
    NetManager::RequestUpdateAddFriendList("0");
    ApplyPlayer(reply);
    FetchFirst(reply);
    // Set one hour back, so a wait of up to an hour counted from this time is already over after a
    // login.
    NetManager::LastHeroChsetTime = Util::GetCurrentDateTime().AddHours(-1);

    QoDataAnalyticsManager::Instance().OnEvent("LoginSuccess");
    SendClientInfo();
    QuilletSDKManager::Instance().QUILLET_SDK_MARKPOINT(13);
    // Needs the Icon and Exp stored by ApplyPlayer, as RememberLogin and ReportLogin need the
    // level.
    SetUpDevice(player);
    FetchEvents();
    RememberLogin(player);
    FetchCompany();
    FetchServices();

    ResetDayMarkers();
    ReportLogin(player);
    InitTimeScale();
    player.bMainHorizontalEventSwitchOpen = true;
    FetchArena();
    // Skip choices last for one login and are reset here.
    Preferences::SetInt("RescueOneKeySkip", 0);
    // The key starts with the player's id, so player 42 gets "42OneKeyBoss" and other accounts on
    // the device keep their own value.
    Preferences::SetInt(ToText(player.ID) + "OneKeyBoss", 0);
}

// Restores the chosen speed only if the function is unlocked. Otherwise the rate is 1 and the
// animals are shown, whatever an earlier account stored on this device.
void Action10002::InitTimeScale()
{
    const bool unlocked = Util::IsUnlockFunction(UnLockType::WorldSpeed);
    GameConfige::GameTimeScalRate = unlocked ? Preferences::GetFloat("GameTimeScalRate", 1) : 1;
    GameConfige::GameHideMainAnimal = unlocked && Preferences::GetInt("GameHideMainAnimal") > 0;
    // The engine's own scale starts at 1 in either case; the chosen rate is only kept in
    // GameConfige here.
    GameRoot::SetTimeScale(1);
}

void Action10002::CallBackStages()
{
    constexpr int kSecondTutorial = 200;
    // Comes before the early return below, so the login animation is closed on repeated logins
    // too.
    if (const auto tips = StatusCovers::Instance()) {
        tips->CloseLoginAni();
    }
    // Exchange sets the flag and returns its old value. The first call sees false and goes on;
    // after a reconnect it sees true and stops, so the player isn't thrown out of the current
    // scene.
    if (std::exchange(LOGIN_OKAY, true)) {
        return;
    }
    // Stays 0 until GoMainScene writes 1, so a player who is still in the film keeps the 0.
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    MarkEntering();
    PlayerData& player = PlayerData::Instance();
    if (player._newActorDic.Size() > 1 && Util::CheckTreeAllowed()) {
        player.SendFormationToServer(true);
    }
    // Goes straight to the main scene and returns, so neither the film nor message 10020 follows.
    if (GameDefines::APPLE_AUDIT) {
        GoMainScene();
        return;
    }
    if (!GameRoot::CheckNeedToPlayMovie() || player.isNewbeeFinished(Lessons::kFirstFight)) {
        GoMainScene();
    } else {
        ReportRole(2);
        if (const auto tips = StoryFrames::Instance()) {
            // The button to skip is offered only to a player who has already finished lesson 200.
            tips->ShowSkipTutorial(player.isNewbeeFinished(kSecondTutorial));
        }
    }
    Net::Instance().Send(10020, {},
        { { "channelID", VersionInfo::GetChannelID() }, { "channelUserId", player.channelUserID },
            { "bkUserID", player.bkUserID } },
        true);
}

// Ends the newcomer state and loads the main scene. The callback is handed on to the scene, which
// runs it once loaded.
void Action10002::GoMainScene(Callback<> openAfter)
{
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    NewbeeGuide::Instance().ClearTriggers();
    const auto home = MakePtr<MainScene>();
    // Set before Load, so that a load that finishes quickly can't miss it.
    home->SetLoadedEvent(std::move(openAfter));
    home->Load();
    ReportRole(1);
}
