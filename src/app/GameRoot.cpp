/*
 * Starts the program around the root object and applies the stored settings. `OnCreate` publishes
 * the object, fits the display, hooks up host, input and events, and starts the managers and the
 * phone's services. Routines then go on over later frames: they warm heavy weapon templates, begin
 * the connection check and raise the TV notification. Settings are read from `Preferences` and end
 * up in global state such as `GameConfige`.
 */
#include "app/GameRoot.h"

#include "app/ILRSDKHandler.h"
#include "app/RootManagers.h"
#include "core/ActionEventManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/host/Host.h"
#include "engine/input/Input.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Widget.h"
#include "platform/QuilletSDKManager.h"
#include "services/ResourceManager.h"
#include "settings/GameConfige.h"
#include "tables/AssetTables.h"
#include "tables/TableManagement.h"
#include "util/Shortcuts.h"
#include "util/Time.h"

namespace {

constexpr const char* kHeavyWeapons[]
    = { "Prefabs/Weapons/bingKuai", "Prefabs/Weapons/huoQiu", "Prefabs/Weapons/liuXingHuoYu" };

// The static inside the function is constructed at the first call, whichever code asks first. It
// is empty until `OnCreate` fills it.
Ref<GameRoot>& TheRoot()
{
    static Ref<GameRoot> root;
    return root;
}

/// Applies a switch of the player; it is on until somebody turns it off.
void ApplySwitch(std::string_view key, void (*apply)(bool on))
{
    // Without a stored value only the preference is written, as 1; `apply` isn't called, so the
    // setting keeps its present value for now. On later calls 1 means on and any other number off.
    if (Preferences::HasKey(key)) {
        apply(Preferences::GetInt(key) == 1);
    } else {
        Preferences::SetInt(key, 1);
    }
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
    // Set first, so that whatever is started below can already reach the object through `Root()`.
    TheRoot() = this;
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(1);
    InitScreenFit();
    SetLanguage(); // before the overlays are made
    ConnectHost();
    _request_player_full_data = true;
    SetTimeScale(1);
    RootManagers::Start();
    RegisterEvents();
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(2);
    ILRSDKHandler::InitSDKs();
    InitSetting();

    SetTVNotification01();
    StartOnApp(this, InitObjectPool());
    // The handle is kept so that this check can be ended from elsewhere.
    _Wait2StartPingCheckRoutine = StartOnApp(this, Wait2StartPingCheck());
}

void GameRoot::OnDestroy() { ActionEventManager::Destroy(); }

void GameRoot::ConnectHost()
{
    constexpr int kSaving = 1; // the frame mode that spares the battery
    Host& host = Host::Instance();
    host.SetKeepAwake(true);
    // Mode 1 gives 30 frames a second, any other value 60.
    host.SetFrameRate(Preferences::GetInt("FRAME_MODE") == kSaving ? 30 : 60);
    host.WhenPaused(Callback<bool>::Of<&GameRoot::OnAppPause>(this));
    host.WhenQuitting(Callback<>::Of<&GameRoot::OnAppQuit>(this));
    Input::OnKey().Add(Callback<Input::Key>::Of<&GameRoot::OnKey>(this));
    Util::ConnectInputHooks();
}

void GameRoot::RegisterEvents()
{
    EventManager& events = EventManager::Instance();
    // Scene loads enter the root object through this event; the other three concern the two
    // connections.
    events.RegisterEvent(EID_LoadScene, EventCallBack::Of<&GameRoot::LoadSceneCB>(this));
    events.RegisterEvent(EID_SockedDisconnect, EventCallBack::Of<&GameRoot::Disconnect>(this));
    events.RegisterEvent(EID_TrySendHeartBeat, EventCallBack::Of<&GameRoot::SendHeartBeat>(this));
    events.RegisterEvent(EID_BattleSocketDisconnect, EventCallBack::Of<&GameRoot::BattleDisconnect>(this));
}

void GameRoot::InitScreenFit()
{
    // A container that already exists is only given the present size, so this can be called again.
    const Maybe<Node> known = Util::GetUIFactoryRootContainer();
    Node& container = known ? *known : Node::Make("WidgetContainer", &Interface::Root());
    container.GetOrAdd<Box>().SetSize(Interface::Size());
}

// --- what the player has chosen

void GameRoot::InitSetting()
{
    SetLanguage();
    SetSoundAndMusic();
    ApplySwitch("STRANGER_AT_ENABLE", [](bool on) { GameConfige::STRANGER_AT_ENABLE = on; });
}

void GameRoot::SetLanguage()
{
    const int current = static_cast<int>(GameConfige::languageType);
    // The current language is passed as the default, so it stays when nothing is stored.
    // `OnCreate` comes here twice, the second time through `InitSetting`.
    GameConfige::languageType = static_cast<LanguageType>(Preferences::GetInt("language", current));
}

void GameRoot::SetSoundAndMusic()
{
    ApplySwitch("MUSIC_ENABLE", Util::SetMuice);
    ApplySwitch("SOUND_ENABLE", Util::SetSound);
}

// --- what goes on after the start

Routine GameRoot::InitObjectPool()
{
    for (const char* weapon : kHeavyWeapons) {
        // The pause before each template spreads the three loads out, so that they don't burden a
        // single frame.
        co_await Seconds(1);
        Warm(weapon);
    }
}

void GameRoot::InitParticlePool() { StartOnApp(this, InitParticles()); }

Routine GameRoot::InitParticles()
{
    // Without this wait the loop below could meet an empty table and end with nothing warmed.
    while (!TableManagement::Instance().Ready()) {
        co_await NextFrame();
    }
    // Count and entry are looked up anew in each turn; an iterator held across the wait could
    // dangle after the tables are reloaded.
    for (size_t i = 0; i < TableParticle::Instance().Count(); ++i) {
        co_await EndOfFrame();
        if (i < TableParticle::Instance().Count()) { // the tables may be loaded anew meanwhile
            Warm(TableParticle::Instance().Values()[i].file_name, ResPath::Particle);
        }
    }
}

void GameRoot::SetTVNotification01()
{
    // At 10:20 this gives 60 - 20 = 40 minutes, at a full hour 60; the result lies between 1 and
    // 60, so the wait is never zero.
    StartOnApp(this, RepeatSetTVNotification(static_cast<float>(60 - Util::GetCurrentDateTime().Minute())));
}

Routine GameRoot::RepeatSetTVNotification(float minutes)
{
    constexpr int kTimes = 3600;
    for (int count = 0; count < kTimes; ++count) {
        co_await Seconds(minutes * 60);
        SetTVNotification();
    }
}

void GameRoot::SetTVNotification() { GameConfige::_show_tv_notification = true; }
