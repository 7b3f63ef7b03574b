/*
 * Chooses one sentence for the end of a fight. A side that left comes first, then in P2VE a later
 * fall on the other side, and last the final fall of the losing side. Without a battle the text is
 * empty.
 */
#include "screens/battle/FightEnd.h"

#include "battle/field/ATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/GameManager.h"
#include "settings/GameConfige.h"
#include "ui/kit/Kit.h"

namespace {

struct Ending {
    ObjType broken;
    const char *won, *lost; // with the number of animals that hung on it
};
constexpr Ending kEndings[] = {
    { ObjType::Rope, "对手的绳子断了，{0|最后的伙伴|{0}个伙伴一起}掉了下去",
        "你的绳子断了，{0|最后的伙伴|{0}个伙伴一起}掉了下去" },
    { ObjType::Board, "对手的木板断了，{0|最后的伙伴|{0}个伙伴一起}掉了下去",
        "你的木板断了，{0|最后的伙伴|{0}个伙伴一起}掉了下去" },
    { ObjType::Knot, "对手的绳结碎了，{0|最后的伙伴|{0}个伙伴一起}掉了下去",
        "你的绳结碎了，{0|最后的伙伴|{0}个伙伴一起}掉了下去" },
};

/// What the last fall of a side's animals was.
std::string Told(const BattleTally::Fall& fall, bool won)
{
    const auto ending = std::ranges::find(kEndings, fall.broken, &Ending::broken);
    // A broken piece is named only if several animals hung on it or nothing else fell that turn.
    // One animal on a rope among three falls is told as three in one turn.
    if (ending != std::end(kEndings) && (fall.animals > 1 || fall.ofTurn == 1)) {
        return Kit::Words(won ? ending->won : ending->lost, fall.animals);
    }
    if (fall.ofTurn > 1) {
        return Kit::Words(
            won ? "对手最后的{0}个伙伴在同一回合掉了下去" : "你最后的{0}个伙伴在同一回合掉了下去", fall.ofTurn);
    }
    return Kit::Words(won ? "对手最后的伙伴掉了下去" : "你最后的伙伴掉了下去");
}

}

std::string HowFightEnded(bool won)
{
    const Maybe<GameManager> battle = GameManager::Instance();
    if (!battle) {
        return "";
    }
    if (won ? battle->bEnemyRun : battle->IRunAway) {
        return Kit::Words(won ? "对手中途离开了" : "你中途认输了");
    }
    // The losing side: a local player on the left who won gives false, so the right side is looked
    // up.
    const bool left = GameManager::IsLocalLeft() != won;
    BattleTally::Fall fall = battle->Tally().LastFall(left);
    if (GameConfige::_gameType == GameType::P2VE && battle->Tally().LastFall(!left).turn > fall.turn) {
        return Kit::Words("队友最后的伙伴也掉了下去");
    }
    // An older fall did not end the fight: at 10 turns, one of turn 8 is dropped and one of turn 9
    // kept.
    if (fall.turn + 1 < battle->Turns()) {
        fall = {};
    }
    const std::string told = Told(fall, won);
    return fall.byBeast ? Kit::Words(won ? "你的神兽出手：{0}" : "对手的神兽出手：{0}", told) : told;
}
