#pragma once

#include "screens/battle/displays/BattleDisplay.h"
#include "util/SeededRandom.h"

/// A robot says something now and then, as a person would: after a moment, and fitting what has happened.
class BotTalk final : public BattleDisplay {
public:
    void Open() override;

    /// What it would say at a moment of `EventAITalk`; 0 for nothing.
    static int randomTalkID(int kind, SeededRandom& chance, int otherTalk);

private:
    void AITalk(Maybe<EventParam> param);
    void CommonTalk(int id, float delay);

    SeededRandom _chance { 0 };
    double lastTalkTime = -10;
};
