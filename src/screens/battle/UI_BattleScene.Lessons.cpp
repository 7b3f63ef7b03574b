/*
 * Hands the tutorial's talk events and the end of a turn to the LessonTalk on the screen's node,
 * which GetOrAdd supplies, so no caller has to set one up first.
 */
#include "screens/battle/UI_BattleScene.h"

#include "battle/BattleEvents.h"
#include "screens/tutorial/story/LessonTalk.h"

void UI_BattleScene::EventAddTutorialStageTalk(Maybe<EventParam> param)
{
    GetNode().GetOrAdd<LessonTalk>().Add(param.As<EventAddTutorialTalk>()->type);
}

void UI_BattleScene::EventCheckTutorialStageVoide(Maybe<EventParam> param)
{
    const EventCheckTutorialVoide& voice = *param.As<EventCheckTutorialVoide>();
    GetNode().GetOrAdd<LessonTalk>().Instruct(voice.type, voice.callback);
}

void UI_BattleScene::CheckTutorialStageTalk() { GetNode().GetOrAdd<LessonTalk>().EndTurn(); }
