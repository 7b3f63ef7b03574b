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

// the tutorial's talk
void UI_BattleScene::EventAddTutorialStageTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventCheckTutorialStageVoide(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::CheckTutorialStageTalk() { PENDING(); }
