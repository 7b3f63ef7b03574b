/*
 * Plays battles for a test by waiting on the live game state and then stepping in directly. The
 * entries first wait for a battle or for the player's turn in it, and answer the stage's opening
 * message on the way. Then the battle runs on, is emptied on one side or is given up, and its end
 * is awaited.
 */
#include "tests/journey/Journey.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "settings/GameConfige.h"

namespace {

constexpr float kLongestTurn = 90; // seconds
constexpr float kLongestBattle = 3600;

bool IsFighting()
{
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    return scenes.GetCurrentScene<BattleScene>() && !scenes.IsLoading() && GameManager::Instance();
}

// A battle whose scene has gone counts as decided too, so callers first make sure that one has
// begun.
bool IsDecided()
{
    const bool climbs = GameConfige::_gameType == GameType::Stage_Trial_Tower; // and rests between two floors
    return !IsFighting() || Battle().IsOver() || (climbs && Battle().GameState() == GameState::Null);
}

/// The stage says what it is about, and waits.
bool IsTold(const Journey& journey)
{
    return IsFighting() && Battle().GameState() == GameState::Pause && journey.CanTap("BT_OK/Sprite");
}

}

void Journey::AwaitTurn()
{
    const auto isOwnTurn = [] {
        const GameState own
            = GameManager::IsLocalLeft() ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput;
        return IsFighting() && Battle().GameState() == own;
    };
    WaitUntil("the player's turn in a battle", [&] { return isOwnTurn() || IsTold(*this); }, kLongestTurn);
    if (IsTold(*this)) {
        Tap("BT_OK/Sprite");
        WaitUntil("the player's turn in a battle", isOwnTurn, kLongestTurn);
    }
}

void Journey::AwaitDecision()
{
    WaitUntil("the end of the battle", IsDecided, kLongestBattle);
    Settle();
}

void Journey::WinBattle()
{
    AwaitTurn();
    // For a player on the left this asks for `Parts(false)`, the other side. Places may be empty.
    for (const Ref<ATKAndDamage>& part : Battle().Parts(!GameManager::IsLocalLeft())) {
        if (part) {
            part->Hp = 0;
        }
    }
    Battle().isTuoGuan = true; // the end of a turn decides
    AwaitDecision();
}

void Journey::LoseBattle()
{
    AwaitTurn();
    Battle().OnRunAway(0);
    AwaitDecision();
}

bool Journey::PlayBattle()
{
    WaitUntil("a battle", IsFighting, kLongestTurn);
    Battle().isTuoGuan = true;
    // The message pauses the battle and would hold it up to the limit, so both are watched for.
    WaitUntil("the end of the battle", [this] { return IsDecided() || IsTold(*this); }, kLongestBattle);
    if (IsTold(*this)) {
        Tap("BT_OK/Sprite");
        WaitUntil("the end of the battle", IsDecided, kLongestBattle);
    }
    // Read before `Settle`, whose frames may take the scene away. A battle already gone counts as
    // not won.
    const bool won = IsFighting() && Battle().GameState() == GameState::Victory;
    Settle();
    return won;
}
