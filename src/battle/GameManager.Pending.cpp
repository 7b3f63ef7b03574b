/*
 * Defines GameManager members for props, balloons, rescue, abilities, treasures and battle
 * results. Each body runs PENDING() and then at most returns its result or ends a coroutine; none
 * touches a field or reads an argument directly. The parameters are therefore unnamed, and their
 * types alone tie each definition to its declaration in the class.
 */
#include "battle/GameManager.h"

#include "core/Pending.h"
#include "util/FormationRules.h"

void GameManager::StageFirstPropCheck() { PENDING(); }
void GameManager::CheckInstantiateProp() { PENDING(); }
void GameManager::SetPropRandomList() { PENDING(); }
// The result of PENDING() has to convert to each type returned in this way: float, bool, a vector
// and a Maybe.
float GameManager::GetPropRate() { return PENDING(); }
std::vector<PropInfo> GameManager::GetWizzlePropIds() { return PENDING(); }
// A Maybe can be empty, so callers have to test the node before using it.
Maybe<Node> GameManager::InstatiatePropList() { return PENDING(); }
Maybe<Node> GameManager::InstantiateProp(int, bool, int) { return PENDING(); }
// The node comes as a reference, so the caller must have tested for null beforehand.
void GameManager::CreatePropEff(Node&, int) { PENDING(); }
void GameManager::CheckSpawnBomb() { PENDING(); }
void GameManager::CheckHasBalloonInBattle() { PENDING(); }
bool GameManager::CanBalloonStageChangeScore() { return PENDING(); }
void GameManager::BalloonAccount() { PENDING(); }
void GameManager::StartCheckRescueBuff(int) { PENDING(); }
// The co_return makes this a coroutine, which is how a Routine comes back without a return
// statement. Whether the body runs at the call or only at the first resume is decided by the
// promise type of Routine.
Routine GameManager::DelayCheckRescueBuff(int, float)
{
    PENDING();
    co_return;
}
void GameManager::CheckRescueBuff(int) { PENDING(); }
// Told apart from the overload above by its arguments. PropType is a scoped enum, so an int never
// turns into one by itself, and a lone int picks the other function.
void GameManager::CheckRescueBuff(PropType, bool, int) { PENDING(); }
Routine GameManager::DelayInstantiateTree()
{
    PENDING();
    co_return;
}
Routine GameManager::Wait2Instantiate2VEBoss()
{
    PENDING();
    co_return;
}
void GameManager::Instantiate2VEBoss() { PENDING(); }
bool GameManager::CheckXingXingAddBuff() { return PENDING(); }
bool GameManager::CheckShanYangAddBuff() { return PENDING(); }
bool GameManager::CheckTuZiSelfAddBuff() { return PENDING(); }
bool GameManager::CheckBuSiBuff() { return PENDING(); }
bool GameManager::CheckKaoLaRecover() { return PENDING(); }
bool GameManager::CheckMianYangAttack() { return PENDING(); }
bool GameManager::CheckNaiNiuRecoverHpThisRound() { return PENDING(); }
bool GameManager::CheckAllAbility() { return PENDING(); }
bool GameManager::CheckKuangLeiGun() { return PENDING(); }
// The list is borrowed for the call. That is enough for a plain function, but a coroutine that
// suspends would need its own copy.
void GameManager::CheckAnimation_XingXingAddBuff(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_ShanYangAddBuff(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_SelfRoundAddTuZiBuff(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_BuSiBuff(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_KaoLaRecover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_MianYang() { PENDING(); }
void GameManager::CheckAnimation_NaiNiuUpStarRecover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_GuTouRecover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_XiaoMuGunRecover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_HaiYangRecover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_LingNengGunHuDun() { PENDING(); }
void GameManager::CheckAnimation_KuangLeiGun() { PENDING(); }
void GameManager::CheckAnimation_NaMiGun() { PENDING(); }
void GameManager::CancelShanYangBuff() { PENDING(); }
void GameManager::CheckTuziAnimaltion() { PENDING(); }
// The Ref is taken by value because a coroutine copies its parameters into its frame. The handle
// then outlives the caller's variable across a suspension, which a reference parameter would not
// ensure.
Routine GameManager::PlayAddBuffEff(Ref<AnimalATKAndDamage>, int)
{
    PENDING();
    co_return;
}
// The two floats stand side by side, so the compiler can't notice when a caller swaps them.
Routine GameManager::DelayTakeKuangLeiGunDamage(float, float, Ref<ATKAndDamage>)
{
    PENDING();
    co_return;
}
bool GameManager::CheckFireGameType() { return PENDING(); }
bool GameManager::CheckSleepGameType() { return PENDING(); }
bool GameManager::CheckKongJuType() { return PENDING(); }
bool GameManager::CheckJiLeJingXu() { return PENDING(); }
bool GameManager::CheckYiShiTongLing() { return PENDING(); }
bool GameManager::CheckYingXiongLuanDouCamera() { return PENDING(); }
void GameManager::CheckAnimation_FireGameType(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_SleepGameType(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_KongJuGameType() { PENDING(); }
void GameManager::Check_JiLeJingXu() { PENDING(); }
void GameManager::Check_YiShiTongLing() { PENDING(); }
void GameManager::Check_YingXiongLuanDou() { PENDING(); }
float GameManager::GetFireGametTypeDamage() { return PENDING(); }
// The Ref comes first here, unlike in DelayTakeKuangLeiGunDamage. A float passed as the last
// argument would silently become a bool.
Routine GameManager::delayShowFire(Ref<ATKAndDamage>, float, float, bool)
{
    PENDING();
    co_return;
}
void GameManager::CheckAnimation_GetProp_Rebound() { PENDING(); }
void GameManager::CheckAnimation_GetProp_Invisible(bool) { PENDING(); }
void GameManager::CheckAnimation_GetProp_Recover(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_YuHe(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_ShenYu(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_XiuLi(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_Xuli() { PENDING(); }
void GameManager::CheckAnimation_DanMu() { PENDING(); }
void GameManager::CheckAnimation_BaoLei(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_XiuFu(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_ShengZhang(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_JiJiu() { PENDING(); }
void GameManager::CheckAnimaltion_GetZhanHun() { PENDING(); }
void GameManager::CheckAnimaltion_GetMoHua() { PENDING(); }
void GameManager::CheckAnimation_TianQian(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_LongBaoBao(const NodeList&) { PENDING(); }
void GameManager::CheckAnimation_MiHuan(const NodeList&) { PENDING(); }
void GameManager::CheckTreasureActiveSkill() { PENDING(); }
void GameManager::_CheckTreasureSkill(const std::vector<int>&, bool) { PENDING(); }
// Takes its own Ptr by value, so resetting the caller's handle during the call doesn't affect this
// one.
void GameManager::battle_result(Ptr<ActionResult>) { PENDING(); }
void GameManager::BattleStatistics(bool) { PENDING(); }
void GameManager::AchievementStatistics() { PENDING(); }
// The string may be a literal, since a const reference binds to the temporary made from it for the
// length of the call.
void GameManager::FinishMission(int, int, const std::string&, int) { PENDING(); }
// The list is a non-const reference: callers must pass a named list and expect that it may be
// changed in place. The same holds for InstantiateGuildBoss.
void GameManager::InstantiateBalloons(ATKList&) { PENDING(); }
void GameManager::InstantiateGuildBoss(ATKList&) { PENDING(); }
