/*
 * Decides when a waiting step may be shown. ListenToTriggers turns game events into trigger names
 * and passes them to Satisfy, which marks the matching entry of currentPassTrigger and calls
 * BeginGuide once TriggerAllOkay finds nothing open. SetCurStepData fills that dictionary and
 * LeaveStep empties it.
 */
#include "tutorial/NewbeeGuide.h"

#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/events/Tutorial.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIEvents.h"

namespace {

// The names are matched as text against the keys of a step's triggers. Several events may share
// one: the three MainCentered events satisfy "ui_oncenter" alike.
constexpr std::pair<EventID, const char*> kTriggerEvents[] = {
    { EID_NewbeeGuidance_OpenUI, "ui_open" },
    { EID_NewbeeGuidance_CloseUI, "ui_close" },
    { EID_NewbeeBattleAccount, "battle_account" },
    { EID_NewbeeGuidance_MainCenteredLeft, "ui_oncenter" },
    { EID_NewbeeGuidance_MainCenteredCenter, "ui_oncenter" },
    { EID_NewbeeGuidance_MainCenteredRight, "ui_oncenter" },
    { EID_NewbeeGuidance_ActorAnimationPlayEnd, "actor_level_animation" },
    { EID_NewbeeGuidance_ActorAnimationPlayClose, "actor_level_animationClose" },
    { EID_NewbeeGuidance_ChestReady, "wait_chest_open" },
    { EID_NewbeeGuidance_RenameOver, "rename_over" },
    { EID_NewbeeGuidance_AnimationPlayEnd, "ani_onfinished" },
    { EID_NewbeeGuidance_ComicPlayEnd, "play_comic_end" },
    { EID_NewbeeGuidance_DialogEnd, "dialog_end" },
    { EID_NewbeeGuidance_DragEnd, "drag_end" },
    { EID_NewbeeGuidance_GetOpen, "uiget_open" },
    { EID_NewbeeGuidance_GetEnd, "uiget_end" },
    { EID_NewbeeGuidance_PassivityAniEnd, "passivityAni_end" },
    { EID_NewbeeGuidance_RoomInfoOpen, "roomOpen_end" },
    { EID_NewbeeGuidance_RoomInfoClose, "roomClose_end" },
    { EID_NewbeeGuidance_BeastLottery, "beastLottery_end" },
    { EID_NewbeeGuidance_Badge, "badge_end" },
};

}

void NewbeeGuide::ListenToTriggers()
{
    for (const auto& entry : kTriggerEvents) {
        const auto heard = [this, trigger = entry.second](Maybe<EventParam> param) {
            // Only a LoadUIEvent brings a screen name; otherwise the name is empty, and Satisfy
            // then accepts the trigger whatever its table value.
            const Maybe<LoadUIEvent> screen = param.As<LoadUIEvent>();
            Satisfy(trigger, screen ? UIConfig::ScreenName(screen->_ui_id) : std::string_view());
        };
        EventManager::Instance().RegisterEvent(entry.first, EventCallBack(this, heard));
    }
}

/// A screen's trigger counts only when it comes after all others.
void NewbeeGuide::Satisfy(const std::string& trigger, std::string_view screen)
{
    const Maybe<TriggerState> state = currentStepData ? currentPassTrigger.Find(trigger) : nullptr;
    // Once everything holds, later events are ignored; otherwise a repeated one would begin the
    // same step again.
    if (!state || TriggerAllOkay()) {
        return;
    }
    state->trigger_state |= screen.empty() || screen == state->trigger_msg;
    if (TriggerAllOkay()) {
        BeginGuide(0);
        return;
    }
    // With "ui_open" and "dialog_end" listed, an early "ui_open" is dropped here. After
    // "dialog_end" the screen must open once more, and that begins the step.
    for (const char* name : { "ui_open", "ui_close" }) {
        if (const Maybe<TriggerState> ofScreen = currentPassTrigger.Find(name)) {
            ofScreen->trigger_state = false;
        }
    }
}

bool NewbeeGuide::TriggerAllOkay() const
{
    // An empty dictionary counts as satisfied, which is why ClearTriggers lets EndGuideBigStep
    // through.
    for (const auto& [name, state] : currentPassTrigger) {
        if (!state.trigger_state) {
            return false;
        }
    }
    return true;
}
