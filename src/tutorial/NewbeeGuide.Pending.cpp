/*
 * Defines NewbeeGuide methods that do no more than call PENDING(), except that isSkipRename goes
 * on to return true. NewbeeGuide.Opening.cpp defines some of the same methods, such as
 * StartGuidance, so one program can link only one of the two.
 */
#include "tutorial/NewbeeGuide.h"

#include "core/Pending.h"

NewbeeGuide::GuideTarget NewbeeGuide::GetGuideTarget() { return PENDING(); }
bool NewbeeGuide::IsGuiding(int) { return PENDING(); }
bool NewbeeGuide::IsBattleUnlockFunction() { return PENDING(); }
bool NewbeeGuide::isSkipRename()
{
    // Called as a statement, because the answer is fixed below.
    PENDING();
    return true; // without the tutorial nobody is led to it
}
void NewbeeGuide::StartGuidance(int) { PENDING(); }
void NewbeeGuide::TriggerReplayGuide(int, bool) { PENDING(); }
void NewbeeGuide::FlashGuideFinger() { PENDING(); }
void NewbeeGuide::SetGuideFingerAnimation(Node&) { PENDING(); }
void NewbeeGuide::ClearTriggers() { PENDING(); }
void NewbeeGuide::EndGuide() { PENDING(); }
void NewbeeGuide::EndGuideBigStep() { PENDING(); }
void NewbeeGuide::SendStepToServer(int) { PENDING(); }
void NewbeeGuide::NewbeeGuideStageNew() { PENDING(); }
void NewbeeGuide::NewbeeGuideReconnect() { PENDING(); }
void NewbeeGuide::TriggerAdvancedGuide(AdvancedGuideType) { PENDING(); }
