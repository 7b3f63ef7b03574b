#include "app/RootManagers.h"

#include "app/AudioManager.h"
#include "app/ParticleManager.h"
#include "app/ResourceManager.h"
#include "app/SceneLoadManager.h"
#include "base/Log.h"
#include "core/ActionEventManager.h"
#include "core/EventManager.h"
#include "core/PlayerData.h"
#include "core/RolePowerChangeManager.h"
#include "core/TimeEventManager.h"
#include "core/TreasureData.h"
#include "tables/TableManagement.h"
#include "ui/framework/UIFactory.h"

#include <span>

namespace {

struct Step {
    std::string_view manager;
    void (*run)() = nullptr; // none while the manager isn't there
};

template <class T, void (ManagerSteps::*Method)()> void Run() { (T::Instance().*Method)(); }
template <class T> constexpr auto Init = &Run<T, &ManagerSteps::Init>;
template <class T> constexpr auto Update = &Run<T, &ManagerSteps::Update>;
template <class T> constexpr auto LateUpdate = &Run<T, &ManagerSteps::LateUpdate>;
template <class T> constexpr auto Reset = &Run<T, &ManagerSteps::Reset>;
template <class T> constexpr auto Release = &Run<T, &ManagerSteps::Release>;

constexpr Step kStart[] = {
    { "QoDataAnalyticsManager" },
    { "EventManager", Init<EventManager> },
    { "ActionEventManager", [] { ActionEventManager::Instance().Initialize(); } },
    { "ResourceManager", Init<ResourceManager> },
    { "UIFactory", Init<UIFactory> },
    { "SceneLoadManager", Init<SceneLoadManager> },
    { "TimeEventManager", Init<TimeEventManager> },
    { "ParticleManager", Init<ParticleManager> },
    { "NoticeManager" },
    { "PurchaseManager" },
    { "ResourceBackManager" },
    { "CricleOfFriends" },
    { "NewbeeGuide" },
    { "PopGiftManager" },
    { "ChatManager" },
    { "PlayerData", [] { PlayerData::Instance().InitDatas(); } },
    { "AudioManager", Init<AudioManager> },
    { "CosApi" },
};

constexpr Step kFrame[] = {
    { "TableManagement", Update<TableManagement> },
    { "TimeEventManager", Update<TimeEventManager> },
    { "EventManager", Update<EventManager> },
    { "UIFactory", Update<UIFactory> },
    { "SceneLoadManager", Update<SceneLoadManager> },
    { "ParticleManager", Update<ParticleManager> },
    { "AudioManager", Update<AudioManager> },
    { "AchievementManager" },
    { "NewBeeManager" },
    { "ActorMissionManager" },
    { "MeleeMissionManager" },
    { "NewbeeDayManager" },
    { "PopGiftManager" },
    { "RolePowerChangeManager", [] { RolePowerChangeManager::Instance().Update(); } },
    { "TextureLoadManger" },
    { "SpringFestivalManager" },
    { "ChatManager" },
};

constexpr Step kLateFrame[] = {
    { "ParticleManager", LateUpdate<ParticleManager> },
    { "AudioManager", LateUpdate<AudioManager> },
    { "SceneLoadManager", LateUpdate<SceneLoadManager> },
};

constexpr Step kSceneChange[] = {
    { "UIFactory", Reset<UIFactory> },
    { "ResourceManager", [] { ResourceManager::Instance().ClearAllCaches(); } },
    { "AudioManager", Reset<AudioManager> },
    { "ParticleManager", Reset<ParticleManager> },
    { "NoticeManager" },
};

constexpr Step kLogout[] = {
    { "AchievementManager" },
    { "PlayerData", &PlayerData::Release },
    { "P2VEData" },
    { "TreasureData", [] { TreasureData::Instance().Release(); } },
    { "TimeEventManager", Release<TimeEventManager> },
    { "NoticeManager" },
    { "PopGiftManager" },
    { "BonemarketManager" },
    { "LeadManager" },
    { "DailyChallengeManager" },
    { "GVGManager" },
    { "BeastManager" },
    { "BadgeManager" },
    { "ArenaBattleManager" },
    { "ChatManager" },
    { "ResourceBackManager" },
    { "CricleOfFriends" },
    { "PhotoCache" },
};

void RunAll(std::span<const Step> steps)
{
    for (const Step& step : steps) {
        if (step.run) {
            Guarded(step.manager, step.run);
        }
    }
}

}

void RootManagers::Start() { RunAll(kStart); }
void RootManagers::Frame() { RunAll(kFrame); }
void RootManagers::LateFrame() { RunAll(kLateFrame); }
void RootManagers::SceneChange() { RunAll(kSceneChange); }
void RootManagers::Logout() { RunAll(kLogout); }
