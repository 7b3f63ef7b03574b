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
#include "features/collections/BeastManager.h"
#include "features/guild/GVGManager.h"
#include "features/home/NoticeManager.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/ActorMissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/P2VEData.h"
#include "features/role/LeadManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/PopGiftManager.h"
#include "features/social/ChatManager.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/PhotoCache.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "tables/TableManagement.h"
#include "tutorial/NewBeeManager.h"
#include "tutorial/NewbeeGuide.h"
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
    { "QoDataAnalyticsManager", Init<QoDataAnalyticsManager> },
    { "EventManager", Init<EventManager> },
    { "ActionEventManager", [] { ActionEventManager::Instance().Initialize(); } },
    { "ResourceManager", Init<ResourceManager> },
    { "UIFactory", Init<UIFactory> },
    { "SceneLoadManager", Init<SceneLoadManager> },
    { "TimeEventManager", Init<TimeEventManager> },
    { "ParticleManager", Init<ParticleManager> },
    { "NoticeManager", Init<NoticeManager> },
    { "NoticeSystemManager", Init<NoticeSystem::NoticeSystemManager> },
    { "PurchaseManager", Init<PurchaseManager> },
    { "ResourceBackManager" },
    { "CricleOfFriends", Init<CricleOfFriends> },
    { "NewbeeGuide", Init<NewbeeGuide> },
    { "PopGiftManager", Init<PopGiftManager> },
    { "ChatManager", Init<ChatManager> },
    { "PlayerData", [] { PlayerData::Instance().InitDatas(); } },
    { "AudioManager", Init<AudioManager> },
    { "WorldTalkSystem" },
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
    { "AchievementManager", Update<AchievementManager> },
    { "NewBeeManager", Update<NewBeeManager> },
    { "ActorMissionManager", Update<ActorMissionManager> },
    { "MeleeMissionManager" },
    { "NewbeeDayManager", Update<NewbeeDayManager> },
    { "PopGiftManager", Update<PopGiftManager> },
    { "RolePowerChangeManager", [] { RolePowerChangeManager::Instance().Update(); } },
    { "TextureLoadManger" },
    { "SpringFestivalManager" },
    { "ChatManager", Update<ChatManager> },
};

constexpr Step kLateFrame[] = {
    { "UIFactory", LateUpdate<UIFactory> },
    { "ParticleManager", LateUpdate<ParticleManager> },
    { "AudioManager", LateUpdate<AudioManager> },
    { "SceneLoadManager", LateUpdate<SceneLoadManager> },
};

constexpr Step kSceneChange[] = {
    { "UIFactory", Reset<UIFactory> },
    { "ResourceManager", [] { ResourceManager::Instance().ClearAllCaches(); } },
    { "AudioManager", Reset<AudioManager> },
    { "ParticleManager", Reset<ParticleManager> },
    { "NoticeManager", Reset<NoticeManager> },
};

constexpr Step kLogout[] = {
    { "AchievementManager", Release<AchievementManager> },
    { "PlayerData", &PlayerData::Release },
    { "P2VEData", Release<P2VEData> },
    { "TreasureData", [] { TreasureData::Instance().Release(); } },
    { "TimeEventManager", Release<TimeEventManager> },
    { "NoticeManager", Release<NoticeManager> },
    { "PopGiftManager", Release<PopGiftManager> },
    { "BonemarketManager", Release<BonemarketManager> },
    { "LeadManager", Release<LeadManager> },
    { "DailyChallengeManager", Release<DailyChallengeManager> },
    { "GVGManager", Release<GVGManager> },
    { "BeastManager", Release<BeastManager> },
    { "BadgeManager", &BadgeManager::Clear },
    { "ArenaBattleManager", Release<ArenaBattleManager> },
    { "ChatManager", Release<ChatManager> },
    { "ResourceBackManager" },
    { "CricleOfFriends", Release<CricleOfFriends> },
    { "PhotoCache", Release<PhotoCache> },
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
