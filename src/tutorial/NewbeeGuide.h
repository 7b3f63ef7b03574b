#pragma once

#include "core/EventParam.h"
#include "core/PlayerManager.h"
#include "engine/object/Node.h"

#include <string>

class DataNewbee2;
class GuidePanel;

/// `EID_NewbeeGuidance_Start`
struct NewbeeParam : EventParam {
    int id = 0; // the guide
};

/// Leads the player through the guides of the table "tableNewbee", step by step; docs/tutorial.md tells how.
///
/// A step waits for its triggers, is shown by the panel, and ends when the player has done what it asks. Nothing of a
/// guide outlives the player's session.
class NewbeeGuide : public PlayerManager<NewbeeGuide> {
public:
    enum class AdvancedGuideType : int {
        None = 0,
        EquipWearGuide = 500000,
        RonglianGuide_Get = 600000,
        EquipUpgradeGuide = 700000,
        HangupGainGuide_AtChooseMode = 800000,
        XilianGuide = 900000,
        RonglianGuide_AtBag = 1000000,
        HangupGainGuide_AtStageNew = 1100000,
        RankFight = 1200000,
        PetPassivity = 1300000,
    };

    /// The only node that may be pressed now; no path: all may.
    struct GuideTarget {
        std::string path;
        std::string backup; // another that may be pressed too
        std::string dragEnd; // where a drag leads
    };

    void Init() override;
    void Update() override;
    void Release() override;

    // --- beginning. With `ignoreTrigger` the first step doesn't wait
    void TriggerReplayGuide(int guideId, bool ignoreTrigger); // nothing happens for a guide without steps
    void TriggerAdvancedGuide(AdvancedGuideType guide);
    void StartGuidance(int guideId); // as the server asks for it
    void NewbeeGuideReconnect(); // goes on with a forced guide that was cut off
    void NewbeeGuideStageNew(); // begins a guide of the stage map that is due

    // --- ending. The first two are ignored while the step still waits
    void EndGuide(); // the step
    void EndGuideBigStep(); // the guide; no other follows
    void SkipForcedGuides(); // the guide and what is left of the opening; leads home
    void ClearTriggers() { currentPassTrigger.Clear(); }
    void SendStepToServer(int guideId);

    // --- what goes on
    bool IsGuiding(int guideId) const; // one of its steps waits or is shown
    bool bIsGuiding() const { return _bIsGuiding; } // a step is shown
    int CurIdx() const; // the step's key; 0 without one
    bool isSkipRename() const { return _isSkipRename; }
    static bool IsBattleUnlockFunction(); // a guide to a function waits for the player at home
    GuideTarget GetGuideTarget();
    void FlashGuideFinger();
    void SetGuideFingerAnimation(Node& finger);

    // What screens find for the steps to point at; empty when nothing fits.
    Ref<Node> animalCanWearAnEquip, animalCanLevelUp, animalCanFormation, animalWearedEquip, unitCanSoul, animalBadge;
    Ref<Node> equipCanWearInPosition, equipCanWear, animalCanUpgradeEquip, animalCanUpgradeItem, animalCanXilianEquip;
    Ref<Node> magicStoneCanLevelWear, magicStoneCanLevelList, animalCanChange, packViewCost, beastSelect;
    Ref<Node> gvgMapSelect_1, gvgMapSelect_2, treasureMap;
    int tempSoulUnitId = 0; // an animal's type, or a board's plus 10000

private:
    struct TriggerState {
        std::string trigger_msg; // its value in the table
        bool trigger_state = false; // it holds
    };

    GuidePanel& Panel();
    void Begin(int guideId, bool ignoreTrigger);
    void SetCurStepData(bool ignoreTrigger);
    void RunFixedStep();
    void BeginGuide(float delay);
    void After(float seconds, void (NewbeeGuide::*action)());
    void ShowStep();
    void LeaveStep();
    void RefreshCurrStep();
    void EndResumedGuide();
    void SetGuideOver();

    // NewbeeGuide.Triggers.cpp
    void ListenToTriggers();
    void Satisfy(const std::string& trigger, std::string_view screen = {});
    bool TriggerAllOkay() const;

    // NewbeeGuide.Opening.cpp
    void InitNewbeeGuide(Maybe<EventParam> param);
    void OnBattleResult(Maybe<EventParam> param);
    void RepeatStep() { SetCurStepData(false); }
    bool IsStuck() const;
    void Recover();

    Ref<GuidePanel> _panel; // made for the first step
    int currBigID = 0, currStepID = 0; // the guide, and its step from 1
    Maybe<const DataNewbee2> currentStepData;
    Dict<std::string, TriggerState> currentPassTrigger;
    bool hasSendToServer = false; // the guide is reported as done
    bool _bIsGuiding = false;
    bool _isReconnect = false; // the guide was cut off and begun again
    bool _isSkipRename = false;
    float _stuckFor = 0; // seconds
};
