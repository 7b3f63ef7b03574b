#include "battle/GameManager.h"

#include "battle/GroupWeapon.h"
#include "core/Pending.h"
#include "util/FormationRules.h"

void GameManager::SetGameState(::GameState) { PENDING(); }
GroupWeapon& GameManager::groupWeapon()
{
    PENDING();
    static GroupWeapon none;
    return none;
}
void GameManager::ResetCurWeapon(Node&) { PENDING(); }
void GameManager::PauseGame() { PENDING(); }
void GameManager::ResumeGame() { PENDING(); }
void GameManager::cbSend(int) { PENDING(); }
void GameManager::cbAI攻击() { PENDING(); }
void GameManager::cb切回合() { PENDING(); }
void GameManager::cb倒计时为0的切回合() { PENDING(); }
void GameManager::cb网络异常() { PENDING(); }
void GameManager::cb出道具() { PENDING(); }
bool GameManager::IsLocalLeft() { return PENDING(); }
const ATKList& GameManager::LeftATKList()
{
    PENDING();
    static ATKList none;
    return none;
}
const ATKList& GameManager::RightATKList()
{
    PENDING();
    static ATKList none;
    return none;
}
std::vector<PropInfo>& GameManager::LeftRestPropList()
{
    PENDING();
    static std::vector<PropInfo> none;
    return none;
}
std::vector<PropInfo>& GameManager::RightRestPropList()
{
    PENDING();
    static std::vector<PropInfo> none;
    return none;
}
ATKList GameManager::GetSameGroupList(const ATKAndDamage&) { return PENDING(); }
NodeList GameManager::GetSameGroupAnimalList(const Node&) { return PENDING(); }
std::vector<int> GameManager::GetAnimalRealIDs(bool) { return PENDING(); }
void GameManager::Init() { PENDING(); }
void GameManager::VariableAssignment() { PENDING(); }
void GameManager::InitOrResetVariables() { PENDING(); }
void GameManager::OnGameStart() { PENDING(); }
void GameManager::CheckGameStart() { PENDING(); }
void GameManager::CheckMass() { PENDING(); }
void GameManager::UpdatePvPInfo() { PENDING(); }
void GameManager::UpdateBossMove() { PENDING(); }
void GameManager::OnFrame() { PENDING(); }
void GameManager::OnLateFrame() { PENDING(); }
void GameManager::OnFixedStep() { PENDING(); }
void GameManager::OnDestroy() { PENDING(); }
void GameManager::ClientTurnOver() { PENDING(); }
Routine GameManager::IEClientTurnOver(float)
{
    PENDING();
    co_return;
}
void GameManager::NetSelfTurnOver() { PENDING(); }
void GameManager::NetEnemyTurnOver() { PENDING(); }
void GameManager::CheckProp() { PENDING(); }
void GameManager::CheckPropWhenCamLookAt() { PENDING(); }
void GameManager::AITurnChangeSend() { PENDING(); }
bool GameManager::CheckCanAttack(const NodeList&) { return PENDING(); }
void GameManager::CheckAITalk() { PENDING(); }
void GameManager::AnimalTalk(Maybe<AnimalATKAndDamage>, const std::string&) { PENDING(); }
void GameManager::ReSetFormation() { PENDING(); }
void GameManager::InitPropDic() { PENDING(); }
void GameManager::StageFirstPropCheck() { PENDING(); }
void GameManager::CheckInstantiateProp() { PENDING(); }
void GameManager::SetPropRandomList() { PENDING(); }
float GameManager::GetPropRate() { return PENDING(); }
std::vector<PropInfo> GameManager::GetWizzlePropIds() { return PENDING(); }
Maybe<Node> GameManager::InstatiatePropList() { return PENDING(); }
Maybe<Node> GameManager::InstantiateProp(int, bool, int) { return PENDING(); }
void GameManager::CreatePropEff(Node&, int) { PENDING(); }
void GameManager::CheckSpawnBomb() { PENDING(); }
void GameManager::CheckHasBalloonInBattle() { PENDING(); }
bool GameManager::CanBalloonStageChangeScore() { return PENDING(); }
void GameManager::BalloonAccount() { PENDING(); }
void GameManager::StartCheckRescueBuff(int) { PENDING(); }
Routine GameManager::DelayCheckRescueBuff(int, float)
{
    PENDING();
    co_return;
}
void GameManager::CheckRescueBuff(int) { PENDING(); }
void GameManager::CheckRescueBuff(PropType, bool, int) { PENDING(); }
void GameManager::InstantiateTree(int) { PENDING(); }
Routine GameManager::DelayInstantiateTree()
{
    PENDING();
    co_return;
}
void GameManager::InstantiateLeft(ATKList&) { PENDING(); }
void GameManager::InstantiateRight(ATKList&) { PENDING(); }
Maybe<Node> GameManager::InstantiateBoardGetString(const NewBoardData&, Vec2, int, bool, ATKList&) { return PENDING(); }
void GameManager::InstantiteBoardChild(Node&, int, int, Vec2, bool, float, ATKList&) { PENDING(); }
void GameManager::SetID(int&, int&, int&, int, bool) { PENDING(); }
void GameManager::SetLenth(float&, float&, int, bool) { PENDING(); }
int GameManager::GetBattleBoardTypeID(int) { return PENDING(); }
int GameManager::GetBoardBalttLevel(const NewBoardData&, bool) { return PENDING(); }
int GameManager::GetActorBattleLevel(const NewActorData&, bool) { return PENDING(); }
int GameManager::GetBattleStar(int) { return PENDING(); }
std::string GameManager::GetPathByType(int, BeReplacedType, bool) { return PENDING(); }
bool GameManager::sortGameobjList(const Ref<Node>&, const Ref<Node>&) { return PENDING(); }
bool GameManager::sortTransList(const Ref<Node>&, const Ref<Node>&) { return PENDING(); }
void GameManager::CheckBackGround() { PENDING(); }
void GameManager::GetHaiYangStr() { PENDING(); }
void GameManager::GetLaoShuSeed() { PENDING(); }
void GameManager::GetShanYangSeed() { PENDING(); }
void GameManager::GetBossMoveSeed() { PENDING(); }
void GameManager::Check英雄乱斗() { PENDING(); }
void GameManager::CheckAnimation_英雄乱斗(bool, bool) { PENDING(); }
void GameManager::ReSetAnimalType(Node&, int, bool) { PENDING(); }
Routine GameManager::Wait2Instantiate2VEBoss()
{
    PENDING();
    co_return;
}
void GameManager::Instantiate2VEBoss() { PENDING(); }
int GameManager::MyPower() { return PENDING(); }
int GameManager::EnemyPower() { return PENDING(); }
float GameManager::GVGBattle_X() { return PENDING(); }
float GameManager::DamageFontSizeCOE() { return PENDING(); }
void GameManager::OnAttackOver() { PENDING(); }
void GameManager::CheckContinueDamage() { PENDING(); }
Routine GameManager::IEContinueDamageAccountOver()
{
    PENDING();
    co_return;
}
void GameManager::ContinueDamageAccountOver() { PENDING(); }
void GameManager::ClearAllContinueDamage() { PENDING(); }
void GameManager::TellATKObjTurnsOver() { PENDING(); }
void GameManager::AddCurrentTurnKill(AnimalATKAndDamage&) { PENDING(); }
void GameManager::AddMutiKillDic() { PENDING(); }
void GameManager::AnimalsLaugh() { PENDING(); }
void GameManager::CheckAphla() { PENDING(); }
bool GameManager::CanAniamlAttack(const Node&) { return PENDING(); }
bool GameManager::IsObjGetBuff(const Node&, BuffType) { return PENDING(); }
int GameManager::GetBuffRest(const Node&, BuffType) { return PENDING(); }
bool GameManager::CheckBeastAttack() { return PENDING(); }
bool GameManager::CheckRecoverThisTurn() { return PENDING(); }
float GameManager::GetRecoverRate(Node&) { return PENDING(); }
void GameManager::CheckSaiYaEff(const NodeList&, int) { PENDING(); }
void GameManager::CheckTianZhaoShenYu() { PENDING(); }
void GameManager::Shuangji() { PENDING(); }
Routine GameManager::DelayShuangJi(float, float)
{
    PENDING();
    co_return;
}
bool GameManager::CheckXingXingAddBuff() { return PENDING(); }
bool GameManager::CheckShanYangAddBuff() { return PENDING(); }
bool GameManager::CheckTuZiSelfAddBuff() { return PENDING(); }
bool GameManager::CheckBuSiBuff() { return PENDING(); }
bool GameManager::CheckKaoLaRecover() { return PENDING(); }
bool GameManager::CheckMianYangAttack() { return PENDING(); }
bool GameManager::CheckNaiNiuRecoverHpThisRound() { return PENDING(); }
bool GameManager::CheckAllAbility() { return PENDING(); }
bool GameManager::CheckKuangLeiGun() { return PENDING(); }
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
void GameManager::RefreshAbilityState() { PENDING(); }
void GameManager::CheckTuziAnimaltion() { PENDING(); }
Routine GameManager::PlayAddBuffEff(Ref<AnimalATKAndDamage>, int)
{
    PENDING();
    co_return;
}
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
void GameManager::RePlayAttackOver() { PENDING(); }
bool GameManager::IsMoreReplayTurns() { return PENDING(); }
void GameManager::OnVictory() { PENDING(); }
void GameManager::OnGameOver() { PENDING(); }
Routine GameManager::Wait2OnVictory()
{
    PENDING();
    co_return;
}
void GameManager::OnVictoryAccount() { PENDING(); }
std::string GameManager::GetAnimalUseStr() { return PENDING(); }
void GameManager::OnBattleFinish(bool) { PENDING(); }
void GameManager::OnNetVictory() { PENDING(); }
void GameManager::BattleWithAIDefeat() { PENDING(); }
void GameManager::OnRunAway(int) { PENDING(); }
void GameManager::EnemyRun() { PENDING(); }
void GameManager::FormationDestory() { PENDING(); }
void GameManager::ResetBattle() { PENDING(); }
void GameManager::battle_result(Ptr<ActionResult>) { PENDING(); }
void GameManager::BattleStatistics(bool) { PENDING(); }
void GameManager::AchievementStatistics() { PENDING(); }
void GameManager::FinishMission(int, int, const std::string&, int) { PENDING(); }
