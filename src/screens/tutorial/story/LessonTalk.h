#pragma once

#include "base/Callback.h"
#include "engine/object/Component.h"

enum class TutorialStageTalkType : int;

/// On the battle's screen: what a lesson's opponent says about the fight, and what the rabbit explains.
class LessonTalk final : public Component {
public:
    /// The opening and the defeat are said at once; of a turn's other lines the most important one, at its end.
    void Add(TutorialStageTalkType type);
    void EndTurn();
    /// The battle stands still until the rabbit is tapped.
    void Instruct(int instruction, Callback<> heard);

private:
    bool CanAdd(TutorialStageTalkType type) const;
    void TutorialStageTalk(int talkID); // in place of the line before
    Routine Say(int talkID);

    int _waitingText = 0, CurTurnLevel = -1; // the line kept for the turn's end
    std::vector<TutorialStageTalkType> _saidOnce;
    int lastAudioID = 0;
    RoutineHandle _saying;
};
