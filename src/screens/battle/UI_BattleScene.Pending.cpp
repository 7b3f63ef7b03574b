#include "screens/battle/UI_BattleScene.h"
#include "core/Pending.h"

void UI_BattleScene::EventGameStart() { PENDING(); }
void UI_BattleScene::PlayPropEvent(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventIniHpBar(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventGetDragArmInfo(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::ShowEnemyTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::ShowMyAutoTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::AITalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventAddTutorialStageTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::CheckTutorialStageTalk() { PENDING(); }
void UI_BattleScene::EventShowTips(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventShowTipsStage(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventShowOffTipsStage() { PENDING(); }
void UI_BattleScene::EventShowStageTips() { PENDING(); }
void UI_BattleScene::EventOpenModeIcon() { PENDING(); }
void UI_BattleScene::EvePvPInfoChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::UpdateStageScore() { PENDING(); }
void UI_BattleScene::EventBossHpChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventChangeWorldBossRate() { PENDING(); }
void UI_BattleScene::EventShowAnimalDeathMoneyAward(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EShowTreasureSkill(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventTreasureSkillBuffEnd(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventBeastAttack() { PENDING(); }
void UI_BattleScene::EBeastPowerChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EEnemyConnectChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventBattleReset() { PENDING(); }
void UI_BattleScene::BalloonIconClosed(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::BalloonTweenAniChanged(Maybe<EventParam>) { PENDING(); }
