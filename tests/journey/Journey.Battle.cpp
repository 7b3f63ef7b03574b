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

bool IsDecided()
{
    const bool climbs = GameConfige::_gameType == GameType::Stage_Trial_Tower; // and rests between two floors
    return !IsFighting() || Battle().IsOver() || (climbs && Battle().GameState() == GameState::Null);
}

}

void Journey::AwaitTurn()
{
    const auto isOwnTurn = [] {
        const GameState own
            = GameManager::IsLocalLeft() ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput;
        return IsFighting() && Battle().GameState() == own;
    };
    const auto isTold = [this] { // what the stage is about
        return IsFighting() && Battle().GameState() == GameState::Pause && CanTap("BT_OK/Sprite");
    };
    WaitUntil(
        "the player's turn in a battle", [&] { return isOwnTurn() || isTold(); }, kLongestTurn);
    if (isTold()) {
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
    WaitUntil("the end of the battle", IsDecided, kLongestBattle);
    const bool won = IsFighting() && Battle().GameState() == GameState::Victory;
    Settle();
    return won;
}
