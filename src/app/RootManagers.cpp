/*
 * Runs the managers' steps from fixed tables, one each for the start, the frame, the late frame, a
 * change of scene and the logout. A row couples a name with a function, and `RunAll` gives both to
 * `Guarded`, so that a manager that throws doesn't keep the next from its turn. The order of the
 * rows is the order of the calls. `Logout` goes through the start table a second time for the
 * managers that belong to a player.
 */
#include "app/RootManagers.h"

#include "app/SceneLoadManager.h"
#include "base/Log.h"
#include "core/ActionEventManager.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/player/PlayerData.h"
#include "core/player/RolePowerChangeManager.h"
#include "core/player/TreasureData.h"
#include "features/NoticeSystem.h"
#include "features/collections/BadgeManager.h"
#include "features/events/SpringFestivalManager.h"
#include "features/home/NoticeManager.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/ActorMissionManager.h"
#include "features/missions/MeleeMissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/missions/ResourceBackManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/social/ChatManager.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/feed/CosApi.h"
#include "net/RequestGuard.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "services/pictures/TextureLoadManger.h"
#include "tables/TableManagement.h"
#include "tutorial/NewBeeManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/ClickBlock.h"

#include <span>

namespace {

// A plain function pointer keeps the tables constexpr; a lambda fits in as long as it captures
// nothing. `forEachPlayer` marks the rows of `kStart` that `Logout` runs again.
struct Step {
    std::string_view manager;
    void (*run)();
    bool forEachPlayer = false;
};

// Makes one free function for each manager and method. `Instance()` is asked at every call, so a
// row also reaches the object that takes the place of a former one after a logout. `T` has to
// derive from `ManagerSteps`.
template <class T, void (ManagerSteps::*Method)()> void Run() { (T::Instance().*Method)(); }
// Short names for the rows: `Update<EventManager>` is the address of `Run<EventManager,
// &ManagerSteps::Update>`.
template <class T> constexpr auto Init = &Run<T, &ManagerSteps::Init>;
template <class T> constexpr auto Update = &Run<T, &ManagerSteps::Update>;
template <class T> constexpr auto LateUpdate = &Run<T, &ManagerSteps::LateUpdate>;
template <class T> constexpr auto Reset = &Run<T, &ManagerSteps::Reset>;
template <class T> constexpr auto Release = &Run<T, &ManagerSteps::Release>;

/// A `PlayerManager` is a new object after logout, and starts again.
template <class T> constexpr Step Starts(std::string_view manager)
{
    // The flag follows from the base class at compile time, so a manager that becomes a
    // `PlayerState` is started again after a logout without a change here.
    return { manager, Init<T>, std::is_base_of_v<PlayerState, T> };
}

// Rows written out with braces are for managers with a start function of another name. They leave
// the flag false, so `Logout` doesn't repeat them; `PlayerData` is one of these.
constexpr Step kStart[] = {
    Starts<QoDataAnalyticsManager>("QoDataAnalyticsManager"),
    Starts<EventManager>("EventManager"),
    { "ActionEventManager", &ActionEventManager::Initialize },
    Starts<ResourceManager>("ResourceManager"),
    Starts<UIFactory>("UIFactory"),
    Starts<SceneLoadManager>("SceneLoadManager"),
    Starts<TimeEventManager>("TimeEventManager"),
    Starts<ParticleManager>("ParticleManager"),
    Starts<NoticeManager>("NoticeManager"),
    Starts<NoticeSystem::NoticeSystemManager>("NoticeSystemManager"),
    Starts<PurchaseManager>("PurchaseManager"),
    Starts<ResourceBackManager>("ResourceBackManager"),
    Starts<CricleOfFriends>("CricleOfFriends"),
    Starts<NewbeeGuide>("NewbeeGuide"),
    Starts<PopGiftManager>("PopGiftManager"),
    Starts<ChatManager>("ChatManager"),
    { "PlayerData", [] { PlayerData::Instance().InitDatas(); } },
    Starts<AudioManager>("AudioManager"),
    Starts<CosApi>("CosApi"),
};

// Being in `kStart` doesn't bring a manager into the frame: `NoticeManager` is started there and
// has no row here. One that needs `Update` must be entered in this table too.
constexpr Step kFrame[] = {
    { "TableManagement", Update<TableManagement> },
    { "TimeEventManager", Update<TimeEventManager> },
    { "EventManager", Update<EventManager> },
    { "UIFactory", Update<UIFactory> },
    { "SceneLoadManager", Update<SceneLoadManager> },
    { "ParticleManager", Update<ParticleManager> },
    { "AudioManager", Update<AudioManager> },
    { "AchievementManager", Update<AchievementManager> },
    { "NewbeeGuide", Update<NewbeeGuide> },
    { "NewBeeManager", Update<NewBeeManager> },
    { "ActorMissionManager", Update<ActorMissionManager> },
    { "MeleeMissionManager", Update<MeleeMissionManager> },
    { "NewbeeDayManager", Update<NewbeeDayManager> },
    { "PopGiftManager", Update<PopGiftManager> },
    { "RolePowerChangeManager", Update<RolePowerChangeManager> },
    { "TextureLoadManger", Update<TextureLoadManger> },
    { "SpringFestivalManager", Update<SpringFestivalManager> },
    { "ChatManager", Update<ChatManager> },
};

// Not the order of `kFrame`: `SceneLoadManager` comes after the particles and the audio here, and
// before them there.
constexpr Step kLateFrame[] = {
    { "UIFactory", LateUpdate<UIFactory> },
    { "ParticleManager", LateUpdate<ParticleManager> },
    { "AudioManager", LateUpdate<AudioManager> },
    { "SceneLoadManager", LateUpdate<SceneLoadManager> },
};

// `UIFactory` is reset before `ResourceManager` clears its caches, so its `Reset` still finds them
// filled.
constexpr Step kSceneChange[] = {
    { "UIFactory", Reset<UIFactory> },
    { "ResourceManager", [] { ResourceManager::Instance().ClearAllCaches(); } },
    { "AudioManager", Reset<AudioManager> },
    { "ParticleManager", Reset<ParticleManager> },
    { "NoticeManager", Reset<NoticeManager> },
};

/// Beside the `PlayerManager`s, which need no line.
constexpr Step kLogout[] = {
    { "PlayerData", &PlayerData::Release },
    { "TreasureData", [] { TreasureData::Instance().Release(); } },
    { "TimeEventManager", Release<TimeEventManager> },
    { "BadgeManager", &BadgeManager::Clear },
    { "RequestGuard", &RequestGuard::ReleaseAll },
    { "ClickBlock", &ClickBlock::ReleaseAll },
};

// Takes a span, so tables of any length can share it. The name goes along to tell whose step it
// was.
void RunAll(std::span<const Step> steps)
{
    for (const Step& step : steps) {
        Guarded(step.manager, step.run);
    }
}

}

void RootManagers::Start() { RunAll(kStart); }
void RootManagers::Frame() { RunAll(kFrame); }
void RootManagers::LateFrame() { RunAll(kLateFrame); }
void RootManagers::SceneChange() { RunAll(kSceneChange); }

void RootManagers::Logout()
{
    // The rows of `kLogout` are handed over as a callback, so `ForgetAll` settles when they run in
    // relation to its own work.
    PlayerState::ForgetAll([] { RunAll(kLogout); });
    // Only after `ForgetAll` has returned, so that `Instance()` leads to the new player's objects
    // and not to those just given up. They start in the same order as at the program's start.
    for (const Step& step : kStart) {
        if (step.forEachPlayer) {
            Guarded(step.manager, step.run);
        }
    }
}
