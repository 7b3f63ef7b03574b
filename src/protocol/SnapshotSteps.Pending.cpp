/*
 * Gives the login steps of SnapshotSteps their bodies. ResetNotices and RememberLogin act through
 * the notice manager and the login screen; the others consist of PENDING(), whose value
 * CityWarHasBegun hands on as its answer.
 */
#include "protocol/SnapshotSteps.h"

#include "app/GameDefines.h"
#include "core/Pending.h"
#include "core/PlayerData.h"
#include "features/NoticeSystem.h"
#include "screens/login/UI_Login.h"

namespace SnapshotSteps {

void ApplyRole(const ActionResult&) { PENDING(); }
void ApplyTrialTower(const ActionResult&) { PENDING(); }
void ApplyBeasts(const ActionResult&) { PENDING(); }
void ApplyBoneMarket(const ActionResult&) { PENDING(); }
void ApplyFirstRanks(const ActionResult&) { PENDING(); }
void ApplyNewbeeDays(const ActionResult&) { PENDING(); }
void ApplyPurchases(const ActionResult&) { PENDING(); }
void ResetNotices() { NoticeSystem::NoticeSystemManager::Instance().Reset(); }
void ReportLogin() { PENDING(); }
void SetUpDevice() { PENDING(); }
// Both values are read at the moment of the call, so the block and the PlatformID must be set
// before it.
void RememberLogin() { UI_Login::AddToRecentLogin(GameDefines::BlockId_logic, PlayerData::Instance().PlatformID); }
void FetchScratchCard() { PENDING(); }
void FetchToken() { PENDING(); }
void ResetGuildWar() { PENDING(); }
void OnGuildWarType() { PENDING(); }
bool CityWarHasBegun() { return PENDING(); }
void ResetDayMarkers() { PENDING(); }
void SetWishEndTime() { PENDING(); }
void SetTimeScale() { PENDING(); }
void FetchArena() { PENDING(); }
void MarkEntering() { PENDING(); }

}
