/*
 * Closes a turn of a replay: it applies the recorded state and hands over to the other side, or
 * shows the result when nothing is left to play.
 */
#include "battle/flow/GameManager.h"
#include "battle/flow/Event_Account.h"
#include "battle/sync/NetSync.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIFactory.h"

/// Takes over the state that was recorded at the end of this turn.
void GameManager::RePlayAttackOver()
{
    const Maybe<Dict<int, std::string>> turn = PlayerBattle::Instance()._rePlayBattleDataDic.Find(turns);
    const Maybe<std::string> record = turn ? turn->Find(NetSync::Account) : nullptr;
    if (record) {
        // "A&B" is split into the two sides; without an "&" the second one is passed as empty.
        const std::vector<std::string> sides = Text::Split(*record, "&");
        Guarded(
            "Replay", [&] { NetSync::Instance().AttackOverNetSet(sides[0], sides.size() > 1 ? sides[1] : "", false); });
    } else if (IsMoreReplayTurns()) {
        // A turn without a recorded state is closed with empty ones as long as later turns exist.
        NetSync::Instance().AttackOverNetSet("", "", false);
    } else {
        SetGameState(GameState::Victory);
        UIFactory::Instance().PushGamePanel(UIID_Account);
        EventManager::Instance().SendEvent(EID_Account, MakePtr<Event_Account>());
        EventManager::Instance().SendEvent(EID_BattleFinished);
        return;
    }
    // Reached only while the replay goes on, since the final branch returns before it.
    GameConfige::_isClient = !GameConfige::_isClient;
}

bool GameManager::IsMoreReplayTurns()
{
    const auto& record = PlayerBattle::Instance()._rePlayBattleDataDic;
    // Turns may be missing in between: at turn 3, a record of 1, 2 and 5 still has more.
    return std::any_of(record.begin(), record.end(), [this](const auto& turn) { return turn.key > turns; });
}
