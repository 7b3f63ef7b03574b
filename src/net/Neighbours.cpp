#include "net/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

void ShowServerBlockedMsg(bool) { PENDING(); }
double homeBackTimeNetDelayOkay() { return PENDING(); }
void LoadMainScene(EUIResID) { PENDING(); }
void LoadMainScene(Callback<>) { PENDING(); }
bool InBattleScene() { return PENDING(); }
bool CheckNeedToPlayMovie() { return PENDING(); }
void SetPlace(std::string_view, bool) { PENDING(); }
void TranslateLocateInfo(std::string_view, bool) { PENDING(); }
void RefreshServerBulletin() { PENDING(); }
bool InGVGModeScene() { return PENDING(); }
void AddGMBox() { PENDING(); }
void LoadLoginScene() { PENDING(); }
std::string PackageName() { return PENDING(); }
std::string GetTADistinctID() { return PENDING(); }
void OnTAEvent(std::string_view, const ActionParam&) { PENDING(); }
void OnEventNew(int, std::string_view) { PENDING(); }
void QUILLET_SDK_MARKPOINT(int) { PENDING(); }
void QUILLET_SDK_UPDATE_ROLE(int) { PENDING(); }
void SetTime() { PENDING(); }
void SetAccountLevel(int) { PENDING(); }
void OnStart() { PENDING(); }
void ReportDiamonds(int, std::string_view) { PENDING(); }
void Purchase(int) { PENDING(); }
void InitPurchaseKey(std::string_view) { PENDING(); }
void PurchaseAndroid(std::string_view, std::string_view) { PENDING(); }
void GooglePlayPurchaseSuccess(std::string_view) { PENDING(); }
void CompletedSKPaymentTransaction(std::string_view) { PENDING(); }
void WXPay_Android(const ActionResult&) { PENDING(); }
void Alipay(std::string_view) { PENDING(); }
void FloatText(std::string_view) { PENDING(); }
void ShowMessageBox(std::string_view text, Callback<> okay, Callback<>, std::string_view)
{
    PENDING();
    Log::Warning(text);
    okay();
}
void CloseMessage() { PENDING(); }
void PlayLoginAni() { PENDING(); }
void CloseLoginAni() { PENDING(); }
void ShowGuestIDScreenShot() { PENDING(); }
void ShowOldPlayerFrame(std::string_view, int, int, int) { PENDING(); }
void ShowServerNotifyTalk(std::string_view) { PENDING(); }
void ShowSkipTutorial(bool) { PENDING(); }
void ShowLevelUp() { PENDING(); }
void ShowChestReward(const ActionResult&) { PENDING(); }
void OpenHeroGet() { PENDING(); }
void OpenElfGet(int) { PENDING(); }
void ShowMajorChipItem(int, int) { PENDING(); }
void HideNewItemTip(int) { PENDING(); }
void SetClearLoginPassport(bool) { PENDING(); }
void SetLastRequestTopplayers(double) { PENDING(); }
void OpenTalk() { PENDING(); }
std::string WordsFilter(std::string_view text) { return std::string(text); } // it lets everything pass
void ResetRedPointCache() { PENDING(); }
void RandomPlayerFormation() { PENDING(); }
void AddPetFoodTimeList(int) { PENDING(); }
bool IsCanGoodUse(int, int) { return PENDING(); }
std::string GetColorStrByQuality(std::string_view text, int)
{
    PENDING();
    return std::string(text);
}
std::vector<Ptr<Giftpack>> GetStrToGiftList(std::string_view) { return PENDING(); }
bool CheckTreeAllowed() { return PENDING(); }
void TAPointEndGame(bool, int64_t, int, int) { PENDING(); }
void UpdateNewbeeDayMission(int, int, int, int) { PENDING(); }
int GetPropTotalPower(int) { return PENDING(); }
int GetTreasureTotalPower(int) { return PENDING(); }
int GetBeastPower(int) { return PENDING(); }
int GetBadgeTotalPower(int) { return PENDING(); }
int GetRoomPowerNoBadge() { return PENDING(); }
int GetBookPower(int) { return PENDING(); }
int GetRolePower() { return PENDING(); }
PowerOf GetBestAnimal() { return PENDING(); }
PowerOf GetBestTreasure() { return PENDING(); }
void SendNewFormationToWars() { PENDING(); }
int Turns() { return PENDING(); }
int enemy_formation_power() { return PENDING(); }
bool FightsPlayer() { return PENDING(); }
int StageStars() { return PENDING(); }
int CurrentBatttleID() { return PENDING(); }
int GetEmemyPower(int) { return PENDING(); }
void SetLastRequestRankTime(double) { PENDING(); }
void AddRescueResult(ActionParam&) { PENDING(); }
void SetWinOrLose(bool) { PENDING(); }
int GuildBattleId() { return PENDING(); }
void AddTimerFlag(int) { PENDING(); }
std::vector<int> Server2VERoomIDs() { return PENDING(); }
void TryJoinRoom(int, Callback<> join)
{
    PENDING();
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
void UpdateDailyMission(int, int, int) { PENDING(); }
void UpdateToCheckDisplayFinishDic(int) { PENDING(); }

}
