#pragma once

#include "battle/Forward.h"
#include "net/requests/BattleResultRequests.h"
#include "settings/GameType.h"

#include <array>

/// What sets one kind of battle apart from a plain stage.
struct GameMode {
    /// Without one the battle does nothing of its own at that point.
    using Step = void (*)(GameManager& battle);

    GameType type = GameType::NotMatching;
    bool versus = false; // the opponent is another player, or plays like one
    bool war = false; // but only as a stored formation: neither clock nor server passes the turns on
    bool fair = false; // stars and abilities add nothing
    bool strongerStarts = false;
    bool damageGrows = true; // when the battle gets long
    bool perfectAim = false; // of the computer
    bool balloons = false; // the right side is made of them, and they don't aim
    bool endsItself = false; // not with the right side's last animal
    bool onMap = false; // it is a stage of the map, with its time to shoot
    bool stageResult = false; // its result shows on the same screen as that of a stage

    int (*background)() = nullptr; // otherwise the stage's, or the one of a versus battle's special rule
    Step onSetUp = nullptr; // before the field is built
    Step onFirstTurn = nullptr;
    Step onNextTurn = nullptr; // `_lastAttacker` is still who has just shot
    Step onFinish = nullptr; // a side has no animals left, whichever
    Step reportVictory = nullptr; // instead of the result of a stage or a match
    Step reportDefeat = nullptr; // the same
    void (*reportEnd)(bool won) = nullptr; // instead of telling the battle server who won a match
    void (*keepResult)(bool won) = &NetManager::KeepDuelResult; // of a match, as the server's verdict may never come
    Step afterVictory = nullptr;
};

/// The one table of all modes. Each file in modes/ adds its own; the build finds them.
class GameModes {
public:
    /// The mode of `GameConfige::_gameType`.
    static const GameMode& Current();
    static const GameMode& Of(GameType type);

    void Add(const GameMode& mode) { _byType.at(static_cast<size_t>(mode.type)) = mode; }

private:
    static constexpr size_t kTypes = 32;

    std::array<GameMode, kTypes> _byType;
};
