#include "net/Neighbours.h"

#include "app/BattleScene.h"
#include "app/GameRoot.h"
#include "app/LoginScene.h"
#include "app/MainScene.h"
#include "app/SceneLoadManager.h"
#include "core/Pending.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/UI_MaskBackGround.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"

namespace Neighbours {

void ShowServerBlockedMsg(bool resetNet)
{
    if (const auto root = GameRoot::Root()) {
        root->ShowServerBlockedMsg(resetNet);
    }
}
double homeBackTimeNetDelayOkay() { return GameRoot::homeBackTimeNetDelayOkay; }
void LoadMainScene(EUIResID openAfter) { MakePtr<MainScene>(openAfter)->Load(); }
void LoadMainScene(Callback<> openAfter)
{
    auto scene = MakePtr<MainScene>();
    scene->SetLoadedEvent(std::move(openAfter));
    scene->Load();
}
bool InBattleScene() { return bool(SceneLoadManager::Instance().GetCurrentScene<BattleScene>()); }
bool CheckNeedToPlayMovie() { return GameRoot::CheckNeedToPlayMovie(); }
void SetPlace(std::string_view, bool) { PENDING(); }
void TranslateLocateInfo(std::string_view, bool) { PENDING(); }
void RefreshServerBulletin() { PENDING(); }
bool InGVGModeScene() { return PENDING(); }
void AddGMBox() { PENDING(); }
void LoadLoginScene()
{
    auto scene = MakePtr<LoginScene>();
    scene->SetLoadedEvent([] { UI_MaskBackGround::relogined = true; });
    scene->Load();
}
std::string PackageName() { return PENDING(); }
std::string GetTADistinctID() { return PENDING(); }
void OnTAEvent(std::string_view, const ActionParam&) { PENDING(); }
void OnEventNew(int, std::string_view) { PENDING(); }
void QUILLET_SDK_MARKPOINT(int) { PENDING(); }
void QUILLET_SDK_UPDATE_ROLE(int) { PENDING(); }
void SetTime() { PENDING(); }
void SetAccountLevel(int) { PENDING(); }

void ReportDiamonds(int, std::string_view) { PENDING(); }
void Purchase(int) { PENDING(); }
void InitPurchaseKey(std::string_view) { PENDING(); }
void PurchaseAndroid(std::string_view, std::string_view) { PENDING(); }
void GooglePlayPurchaseSuccess(std::string_view) { PENDING(); }
void CompletedSKPaymentTransaction(std::string_view) { PENDING(); }
void WXPay_Android(const ActionResult&) { PENDING(); }
void Alipay(std::string_view) { PENDING(); }
void FloatText(std::string_view text) { FloatWord::text(text); }
void ShowMessageBox(std::string_view text, Callback<> okay, Callback<> cancel, std::string_view label)
{
    const TipType type = cancel ? TipType::OkayAndCancel : TipType::Okay;
    Util::ShowMessageYesNo(type, std::string(text), std::string(label), std::move(okay), {}, std::move(cancel));
}
void PlayLoginAni()
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->PlayLoginAni();
    }
}
void CloseLoginAni()
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->CloseLoginAni();
    }
}
void ShowGuestIDScreenShot()
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->ShowGuestIDScreenShot();
    }
}
void ShowOldPlayerFrame(std::string_view name, int diamond, int seed, int money)
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->ShowOldPlayerFrame(name, diamond, seed, money);
    }
}
void ShowServerNotifyTalk(std::string_view text)
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->ShowServerNotifyTalk(text);
    }
}
void ShowSkipTutorial(bool secondIsDone)
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->ShowSkipTutorial(secondIsDone);
    }
}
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
int GetBeastPower(int) { return PENDING(); }
int GetRolePower() { return PENDING(); }
void SendNewFormationToWars() { PENDING(); }
int Turns() { return PENDING(); }
int enemy_formation_power() { return BattleScene::enemy_formation_power; }
bool FightsPlayer()
{
    const auto scene = SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    return scene && scene->EnemyID() > 0;
}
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
