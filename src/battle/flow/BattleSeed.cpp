/*
 * Cuts a seed from the key of a replay, a versus battle or a battle of one player, or adds it up
 * from the players' ids.
 */
#include "battle/flow/BattleSeed.h"

#include "core/player/PlayerBattle.h"
#include "settings/GameConfige.h"
#include "util/Random.h"

namespace BattleSeed {

int FromKey(std::string_view key)
{
    constexpr size_t kShortest = 4;
    // "4821" gives 482, but "482" is too short and gives 111.
    return NumberOr((key.size() < kShortest ? "1111" : key).substr(0, 3));
}

int Next()
{
    std::string key = PlayerBattle::Instance()._rePlayKey;
    if (GameConfige::isReplay()) {
        return FromKey(key);
    }
    if (GameConfige::_isPVP()) {
        return FromKey(GameConfige::BattleKey());
    }
    constexpr int kDigits = 10;
    for (int i = 0; i < kDigits; ++i) {
        key += std::to_string(Util::RandomRange(1, 10));
    }
    return FromKey(key);
}

int OfPlayers(int turn)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    uint32_t sum = 0; // ids may be so great that it wraps
    for (const int part : { player._leftUserID, player._rightUserID, turn }) {
        // The addition is unsigned because overflow of a signed int would be undefined.
        sum += static_cast<uint32_t>(part);
    }
    return static_cast<int>(sum);
}

}
