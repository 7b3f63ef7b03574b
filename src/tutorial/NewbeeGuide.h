#pragma once

#include "core/Manager.h"
#include "engine/object/Node.h"

#include <string>

/// Leads a newcomer through the game step by step.
class NewbeeGuide : public SystemBasis<NewbeeGuide> {
public:
    enum class AdvancedGuideType : int { None = 0 };

    /// The only node that may be pressed now; no path: all may.
    struct GuideTarget {
        std::string path;
        std::string backup; // another that may be pressed too
        std::string dragEnd; // where a drag leads
    };

    GuideTarget GetGuideTarget();
    bool IsGuiding(int bigIndex); // the step that is shown
    bool IsBattleUnlockFunction();
    bool isSkipRename();
    void StartGuidance(int step);
    void TriggerReplayGuide(int guideId, bool ignoreTrigger);
    void FlashGuideFinger();
    void SetGuideFingerAnimation(Node& finger);
    void ClearTriggers();
    void EndGuide();
    void EndGuideBigStep();
    void SendStepToServer(int step);
    void NewbeeGuideStageNew(); // begins a lesson of the stage map that is due
    void NewbeeGuideReconnect(); // goes on with a forced chapter that was cut off
    void TriggerAdvancedGuide(AdvancedGuideType guide);

    // What the room finds for the steps to point at; empty when nothing fits.
    Ref<Node> animalCanWearAnEquip, animalCanLevelUp, animalCanFormation, animalWearedEquip, unitCanSoul, animalBadge;
    Ref<Node> equipCanWearInPosition, equipCanWear, packViewCost;
    int tempSoulUnitId = 0; // an animal's type, or a board's plus 10000
};
