/*
 * Answers the tutorial's talk calls with PENDING() alone and reads no event parameter.
 */
#include "screens/battle/UI_BattleScene.h"
#include "core/Pending.h"

// the tutorial's talk
void UI_BattleScene::EventAddTutorialStageTalk(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::EventCheckTutorialStageVoide(Maybe<EventParam>) { PENDING(); }
void UI_BattleScene::CheckTutorialStageTalk() { PENDING(); }
