/*
 * Gives each operation a body that invokes PENDING and leaves its arguments unused. Where a result
 * is declared, it is whatever PENDING yields, converted to the return type. TryJoinRoom alone has
 * a further step, since its caller's work goes on in a callback. No state is kept here, so no call
 * depends on an earlier one.
 */
#include "net/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

void SetPlace(std::string_view, bool) { PENDING(); }
void TranslateLocateInfo(std::string_view, bool) { PENDING(); }
void RefreshServerBulletin() { PENDING(); }
void AddGMBox() { PENDING(); }
// PENDING() has to convert to each return type used below: a string, an int and a vector of ints.
std::string PackageName() { return PENDING(); }
std::string GetTADistinctID() { return PENDING(); }
void OnTAEvent(std::string_view, const ActionParam&) { PENDING(); }
void OnEventNew(int, std::string_view) { PENDING(); }
void SetTime() { PENDING(); }
void SetAccountLevel(int) { PENDING(); }
void ReportDiamonds(int, std::string_view) { PENDING(); }
void Purchase(int) { PENDING(); }
void InitPurchaseKey(std::string_view) { PENDING(); }
void PurchaseAndroid(std::string_view, std::string_view) { PENDING(); }
void GooglePlayPurchaseSuccess(std::string_view) { PENDING(); }
void CompletedSKPaymentTransaction(std::string_view) { PENDING(); }
void ShowChestReward(const ActionResult&) { PENDING(); }
void OpenElfGet(int) { PENDING(); }
void HideNewItemTip(int) { PENDING(); }
void SetLastRequestTopplayers(double) { PENDING(); }
int GetBeastPower(int) { return PENDING(); }
int GetRolePower() { return PENDING(); }
void SendNewFormationToWars() { PENDING(); }
int GetEmemyPower(int) { return PENDING(); }
void SetLastRequestRankTime(double) { PENDING(); }
void AddRescueResult(ActionParam&) { PENDING(); }
void SetWinOrLose(bool) { PENDING(); }
int GuildBattleId() { return PENDING(); }
void AddTimerFlag(int) { PENDING(); }
std::vector<int> Server2VERoomIDs() { return PENDING(); }
// The room's id isn't looked at, so `join` is called for each stage alike.
void TryJoinRoom(int, Callback<> join)
{
    PENDING();
    // Runs before TryJoinRoom returns. Without this call the caller's request to join would never
    // go out, as nothing else here holds on to `join`.
    join();
}
void ReleaseGVG() { PENDING(); }
void TreasureUpdated() { PENDING(); }
void AddPetHealthLog(const std::vector<ActionResult>&) { PENDING(); }
void SetBeastLotteryFlagEnter(bool) { PENDING(); }
void SetOwnRedEquip() { PENDING(); }
void CloseFingerTrigger(int) { PENDING(); }
void ClearTriggers() { PENDING(); }
void ShowNewBee(int) { PENDING(); }
void SetNewBeeKeyList(const std::vector<int>&) { PENDING(); }
void ForgetCricleData() { PENDING(); }
void UpdateToCheckDisplayFinishDic(int) { PENDING(); }

}
