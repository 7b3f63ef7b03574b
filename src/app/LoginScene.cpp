/*
 * Takes the program from the splash to the login screen, and clears away the former player on the
 * way in. With network and without local tables, the end of the splash starts the resource update,
 * and the end of the bulletin leads to `ShowLoginPanel`. With local tables or no network,
 * `ShowLoginPanel` follows at once. It only covers the screen and sets a flag; `LateUpdate` then
 * loads the tables, and `LoadTableSuccess` opens the login panel. `_LeavePoint` goes from 1 over 8
 * to 9 along this path.
 */
#include "app/LoginScene.h"

#include "app/GameRoot.h"
#include "app/RootManagers.h"
#include "app/update/ResourceUpdateHelper.h"
#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/events/App.h"
#include "core/events/Update.h"
#include "engine/host/Machine.h"
#include "engine/storage/Preferences.h"
#include "features/home/ChestDots.h"
#include "features/social/FriendVisitManager.h"
#include "net/ListState.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "net/requests/LoginRequests.h"
#include "platform/LoginEvents.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/SDKManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tables/TableManagement.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "util/Messages.h"

namespace {

// Either switch is enough: the build's own setting or a stored preference above 0. Both the choice
// of events in `EnterScene` and the branch in `HandleSplashEnd` depend on it, so they must ask the
// same question.
bool ReadsLocalTables() { return GameDefines::USE_LOCAL_TABLE || Preferences::GetInt("bIsReadFromLocalTables") > 0; }

}

void LoginScene::EnterScene()
{
    Scene::EnterScene();
    Net::NoNetWorkWaitingPlayer = false;
    Action10002::LOGIN_OKAY = false;
    SDKManager::Instance().InitSdkInfos();
    EventManager& events = EventManager::Instance();
    if (ReadsLocalTables()) {
        // Local tables need neither splash nor update, so the handler is called directly. It runs
        // before `EID_LoadTableComplete` is registered below, which works because the loading
        // itself waits for `LateUpdate`.
        HandleSplashEnd();
    } else {
        events.RegisterEvent(EID_SplashDisplayEnd, EventCallBack::Of<&LoginScene::HandleSplashEnd>(this), true);
        events.RegisterEvent(EID_BulletinDisplayEnd, EventCallBack::Of<&LoginScene::HandleBulletinEnd>(this), true);
        events.RegisterEvent(
            EID_ResourceUpdate_Finish, EventCallBack::Of<&LoginScene::HandleResourceUpdateFinish>(this), true);
    }
    events.RegisterEvent(EID_ThirdPlatformLogin, EventCallBack::Of<&LoginScene::NotifyThirdPlatformLogin>(this));
    events.RegisterEvent(EID_LoadTableComplete, EventCallBack::Of<&LoginScene::LoadTableSuccess>(this));
    ReleasePlayer();
    QoDataAnalyticsManager::Instance().StartGameAnalytics(VersionInfo::GetChannelName());
}

// Clears what belongs to the former player in the managers, the connection, the overlays and the
// static lists of visits. It runs on every entry, also when nobody has logged in yet, so each step
// has to bear having nothing to clear. New static state that belongs to one player has to be reset
// here too.
void LoginScene::ReleasePlayer()
{
    constexpr float kLongAgo = -3600;
    RootManagers::Logout();
    Net::Instance().CloseSocketActiveResetSocket(); // a late answer to him would lead into the game without a session
    ActionFactory::Drop(); // what the next player is told must not run this one's callbacks
    if (NetWriter& writer = NetWriter::Instance(); writer.UserID() != 0) {
        writer.setSessionID({}); // else the next login would still speak for this player
        writer.setUserID(0);
    }
    GameDefines::_UID.clear();
    Util::CloseMessage(); // a question to the one who has left
    UIFactory::Instance().RenewPlayersOverlays();
    if (const Maybe<PlayerNews> tips = PlayerNews::Instance()) {
        tips->DestroyMadeFrames();
    }
    ReplayListState::lastRequestTime = kLongAgo;
    FriendVisitManager::visitLogInfoList.clear();
    FriendVisitManager::stealFrinedList.clear();
    FriendVisitManager::petHealthLogList.clear();
    FriendVisitManager::helpFrinedCount = 0;
    FriendVisitManager::isVisitingFriend = FriendVisitManager::isHaveNewVisitLog = false;
    FriendVisitManager::friendInteractionInfo = nullptr;
}

void LoginScene::LeaveScene()
{
    EventManager& events = EventManager::Instance();
    // The callbacks point at this scene object, so they have to go before it does. The pair of
    // event and method must match the one given in `EnterScene`.
    events.UnregisterEvent(EID_ThirdPlatformLogin, EventCallBack::Of<&LoginScene::NotifyThirdPlatformLogin>(this));
    events.UnregisterEvent(EID_LoadTableComplete, EventCallBack::Of<&LoginScene::LoadTableSuccess>(this));
    Scene::LeaveScene();
}

void LoginScene::HandleSplashEnd()
{
    GameDefines::_LeavePoint = 1;
    // Without a network there is nothing to fetch, so the login panel comes up with the resources
    // already here.
    if (ReadsLocalTables() || Machine::NetworkReach() == Machine::Reach::None) {
        ShowLoginPanel();
        return;
    }
    UIFactory::Instance().PushGamePanel(UIID_ResourceUpdateCabinet);
    ResourceUpdateHelper::Instance().StartUpdate();
}

// This doesn't lead on to the login: that waits for `EID_BulletinDisplayEnd`.
void LoginScene::HandleResourceUpdateFinish() { ResourceUpdateHelper::Instance().Reset(); }

void LoginScene::ShowLoginPanel()
{
    LoginCover::Cover(true);
    // Only a flag, so that the cover is up before the loading starts.
    InitTableNextFrame = true;
}

// Runs whether or not `StartUpdate` was called, so the helper must bear being updated while idle.
void LoginScene::Update() { ResourceUpdateHelper::Instance().Update(); }

void LoginScene::LateUpdate()
{
    // The exchange lowers the flag before the loading starts, so one call of `ShowLoginPanel`
    // loads the tables once.
    if (std::exchange(InitTableNextFrame, false)) {
        GameDefines::_LeavePoint = 8;
        TableManagement::Instance().Load();
        if (GameDefines::USE_GM) {
            GameRoot::AddGMBox();
        }
    }
}

void LoginScene::LoadTableSuccess()
{
    GameDefines::_LeavePoint = 9;
    if (const auto root = GameRoot::Root()) {
        root->InitParticlePool();
    }
    // The counterpart of the cover in `ShowLoginPanel`; the login panel can't be used until it is
    // lifted.
    LoginCover::Cover(false);
    UIFactory::Instance().PushGamePanel(UIID_Login);
    ChestDots::ClearRedPoint();
}

void LoginScene::NotifyThirdPlatformLogin(Maybe<EventParam> param)
{
    const auto login = param.As<EventParamThirdPlatformLogin>();
    // An id needs at least three UTF-16 units: "ab" is ignored, "abc" is sent on. An event without
    // the expected parameter is ignored as well.
    if (login && Text::Utf16Length(login->_uid) > 2) {
        if (const auto tips = StatusCovers::Instance()) {
            tips->ShowThirdplatformLoginWaiting(false);
        }
        NetManager::ReqeustThirdPlatformLoginOrRegist(login->_uid, login->_platform_id, login->_name);
    }
}
