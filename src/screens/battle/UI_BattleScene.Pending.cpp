#include "screens/battle/UI_BattleScene.h"
#include "core/Pending.h"

// chat and friends
void UI_BattleScene::ClickedEnemyHead() { PENDING(); }
void UI_BattleScene::ClickedRequsetAddFriend() { PENDING(); }
void UI_BattleScene::ClickedTipOff() { PENDING(); }
void UI_BattleScene::ClickedAddFriend() { PENDING(); }
void UI_BattleScene::OnClickAddFriend() { PENDING(); }
void UI_BattleScene::OnClickOpenEmotion() { PENDING(); }
void UI_BattleScene::ShowEnemyTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::ShowMyAutoTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::TalkAWord(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::AITalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventGetAddFriendRequest(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EEnemyConnectChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::noticeCallBack(NoticeSystem::NoticeType, bool) { PENDING(); }
void UI_BattleScene::onclickMyFriend() { PENDING(); }
void UI_BattleScene::resetMessage() { PENDING(); }
void UI_BattleScene::messageUpdate() { PENDING(); }

// the tutorial's talk
void UI_BattleScene::EventAddTutorialStageTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventCheckTutorialStageVoide(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::CheckTutorialStageTalk() { PENDING(); }
void UI_BattleScene::TestMagic() { PENDING(); }
void UI_BattleScene::TestDialog(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::ClosePeakFightDialog() { PENDING(); }

// the book of tips, special rules, scores
void UI_BattleScene::InitStageTips() { PENDING(); }
void UI_BattleScene::EventShowStageTips() { PENDING(); }
void UI_BattleScene::EventSetModeTipsActive(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::InitModeIcon() { PENDING(); }
void UI_BattleScene::EventOpenModeIcon() { PENDING(); }
void UI_BattleScene::ShowFairBalance() { PENDING(); }
void UI_BattleScene::OnClickFairBalance() { PENDING(); }
void UI_BattleScene::UpdateStageScore() { PENDING(); }
void UI_BattleScene::UpdateNightMode() { PENDING(); }

// beasts and treasures
void UI_BattleScene::InitBeastSkill(Node&, bool) { PENDING(); }
void UI_BattleScene::UpdateBeast() { PENDING(); }
void UI_BattleScene::EventBeastAttack() { PENDING(); }
void UI_BattleScene::EBeastPowerChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::UpdateSkillInfo() { PENDING(); }
void UI_BattleScene::EShowTreasureSkill(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventTreasureSkillBuffEnd(Maybe<EventParam>) { PENDING(); }

// bosses, balloons, the piggy, dice, the tower
void UI_BattleScene::EventBossHpChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventChangeWorldBossRate() { PENDING(); }
void UI_BattleScene::UpdateWorldBossHpLabel() { PENDING(); }
void UI_BattleScene::BalloonIconClosed(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::BalloonTweenAniChanged(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventShowAnimalDeathMoneyAward(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::RefreshPiggyLabel() { PENDING(); }
void UI_BattleScene::InitTouziSeed() { PENDING(); }
void UI_BattleScene::EventBattleReset() { PENDING(); }
