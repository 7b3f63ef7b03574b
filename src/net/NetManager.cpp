#include "net/NetManager.h"

#include "app/LoginScene.h"
#include "engine/storage/Preferences.h"
#include "net/GameAction.h"
#include "net/LoginKind.h"
#include "net/LoginWatch.h"
#include "net/Net.h"
#include "net/NetWriter.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/Request.h"
#include "protocol/ActionFactory.h"
#include "protocol/account/Snapshot.h"
#include "settings/GameDefines.h"
#include "ui/framework/UI_MaskBackGround.h"

namespace {

/// The pause is in real time and outlives the scene: a battle may be paused, or end meanwhile.
Routine Relogin()
{
    constexpr float kPause = 0.1f; // seconds in which nothing may be sent
    co_await UnscaledSeconds(kPause);
    Net::NoNetWorkWaitingPlayer = false;
    if (!Action10002::LOGIN_OKAY) {
        NetManager::RequestReloginAndResetServer();
        co_return;
    }
    Log::Error("ShowNetDelay true: TryUDPRelogin");
    Net::ShowNetDelay(true);
    LoginWatch::Instance().Await(LoginWatch::kTakeUpSession);
    RequestQuietly(LoginWatch::kTakeUpSession, { { "current_user_id", GameDefines::_UID } });
}

}

void NetManager::InitNetSetting()
{
    NetWriter::Instance().SetUrl(GameDefines::_gameserver_url);
    NetManager::RequestGooglePlayPayKey();
}

void NetManager::TryUDPRelogin()
{
    Net::NoNetWorkWaitingPlayer = true;
    Net::Instance().CloseSocketActiveResetSocket();
    StartOnApp(&Net::Instance(), Relogin());
}

void NetManager::RequestRelogin()
{
    Net::NoNetWorkWaitingPlayer = true; // until the login scene is there
    LoginWatch::Instance().Cancel();
    const auto login = MakePtr<LoginScene>();
    login->SetLoadedEvent([] { UI_MaskBackGround::relogined = true; });
    login->Load();
}

void NetManager::RequestReloginAndResetServer()
{
    LoginKind::Clear();
    Preferences::SetInt("relogin_changeserver", 1);
    RequestRelogin();
}

void NetManager::InitCallBacks()
{
    constexpr int kOpponentFound = 1001; // only the server sends it
    ActionFactory::Create(kOpponentFound)->AddCallback(matched_call_back);
}
