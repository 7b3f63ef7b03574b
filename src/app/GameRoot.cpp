#include "app/GameRoot.h"

#include "app/APP.h"
#include "app/GameConfige.h"
#include "app/ILRSDKHandler.h"
#include "app/ResourceManager.h"
#include "app/RootManagers.h"
#include "core/ActionEventManager.h"
#include "core/EventManager.h"
#include "engine/host/Host.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Widget.h"
#include "tables/AssetTables.h"
#include "tables/TableManagement.h"
#include "util/Shortcuts.h"
#include "util/Time.h"

namespace {

constexpr const char* kHeavyWeapons[]
    = { "Prefabs/Weapons/bingKuai", "Prefabs/Weapons/huoQiu", "Prefabs/Weapons/liuXingHuoYu" };

Ref<GameRoot>& TheRoot()
{
    static Ref<GameRoot> root;
    return root;
}

/// A switch of the player; it is on until somebody turns it off.
bool StoredSwitch(std::string_view key)
{
    if (!Preferences::HasKey(key)) {
        Preferences::SetInt(key, 1);
    }
    return Preferences::GetInt(key) == 1;
}

/// Anchors without a container of their own follow this box, which covers the display.
void FitScreen()
{
    const Maybe<Node> known = Util::GetUIFactoryRootContainer();
    Node& container = known ? *known : Node::Make("WidgetContainer", &Interface::Root());
    container.GetOrAdd<Box>().SetSize(Interface::Size());
}

/// Makes a template ready without a copy of it.
void Warm(std::string_view name, ResPath root = ResPath::Null)
{
    ResourceManager::Instance().GetResource<Node>(name, false, root);
}

}

Maybe<GameRoot> GameRoot::Root() { return TheRoot().Get(); }

void GameRoot::OnCreate()
{
    constexpr int kSaving = 1; // the frame mode that spares the battery
    TheRoot() = this;
    ILRSDKHandler::QUILLET_SDK_MARKPOINT(1);
    FitScreen();
    Host& host = Host::Instance();
    host.SetKeepAwake(true);
    host.SetFrameRate(Preferences::GetInt("FRAME_MODE") == kSaving ? 30 : 60);
    host.SetRunInBackground(false);
    host.WhenPaused(Callback<bool>::Of<&GameRoot::OnAppPause>(this));
    host.WhenQuitting(Callback<>::Of<&GameRoot::OnAppQuit>(this));
    _request_player_full_data = true;
    SetTimeScale(1);

    Util::ConnectInputHooks();
    RootManagers::Start();
    EventManager& events = EventManager::Instance();
    events.RegisterEvent(EID_LoadScene, EventCallBack::Of<&GameRoot::LoadSceneCB>(this));
    events.RegisterEvent(EID_SockedDisconnect, EventCallBack::Of<&GameRoot::Disconnect>(this));
    events.RegisterEvent(EID_TrySendHeartBeat, EventCallBack::Of<&GameRoot::SendHeartBeat>(this));
    events.RegisterEvent(EID_BattleSocketDisconnect, EventCallBack::Of<&GameRoot::BattleDisconnect>(this));
    ILRSDKHandler::QUILLET_SDK_MARKPOINT(2);
    ILRSDKHandler::InitSDKs();
    InitSetting();

    StartOnApp(this, RepeatSetTVNotification(static_cast<float>(60 - Util::GetCurrentDateTime().Minute())));
    StartOnApp(this, InitObjectPool());
    _Wait2StartPingCheckRoutine = StartOnApp(this, Wait2StartPingCheck());
}

void GameRoot::OnDestroy() { ActionEventManager::Destroy(); }

void GameRoot::InitSetting()
{
    Util::SetLanguage(Preferences::GetInt("language", static_cast<int>(LanguageType::中文简体)));
    Util::SetMuice(StoredSwitch("MUSIC_ENABLE"));
    Util::SetSound(StoredSwitch("SOUND_ENABLE"));
    GameConfige::STRANGER_AT_ENABLE = StoredSwitch("STRANGER_AT_ENABLE");
}

Routine GameRoot::InitObjectPool()
{
    for (const char* weapon : kHeavyWeapons) {
        co_await Seconds(1);
        Warm(weapon);
    }
}

void GameRoot::InitParticlePool() { StartOnApp(this, InitParticles()); }

Routine GameRoot::InitParticles()
{
    while (!TableManagement::Instance().Ready()) {
        co_await NextFrame();
    }
    for (size_t i = 0; i < TableParticle::Instance().Count(); ++i) {
        co_await EndOfFrame();
        if (i < TableParticle::Instance().Count()) { // the tables may be loaded anew meanwhile
            Warm(TableParticle::Instance().Values()[i].file_name, ResPath::Particle);
        }
    }
}

Routine GameRoot::RepeatSetTVNotification(float minutes)
{
    for (;;) {
        co_await Seconds(minutes * 60);
        GameConfige::_show_tv_notification = true;
    }
}
