/*
 * Works out the two strength numbers shown for a replay from the formations, levels and user ids
 * held in PlayerBattle. Shown asks Of for each side, which uses the computer's or the player's
 * formula, and passes both through Flatter. Flatter then changes at most one of them.
 */
#include "util/battle/ReplayPower.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "settings/GameConfige.h"

#include <cmath>

namespace {

// Ids below this get no help from Flatter: 99999 sees the true lead, 100000 a shrunken one.
constexpr int kFirstRealPlayer = 100000;

}

namespace ReplayPower {

/// The user's id gives it a jitter that stays the same from one viewing to the next.
int Shrunk(int stronger, int weaker, int userID)
{
    // With 3000 against 2000, lead is 100, 100^0.8 is about 39.8 and shown becomes 2398. User
    // 100007 leaves a remainder of 7, so 7 - 20 brings it to 2385.
    constexpr int kLeast = 110, kJitter = 40;
    const int lead = (stronger - weaker) / 10;
    const auto shown = ToInt(std::pow(lead, 0.8) * 10 + weaker);
    return std::max(kLeast, shown + userID % kJitter - kJitter / 2);
}

int OfPlayer(bool left)
{
    const PlayerBattle& data = PlayerBattle::Instance();
    const Ptr<FormationData>& formation = left ? data._leftFormation : data._rightFormation;
    return formation
        ? PlayerPower::Instance().GetRoleFormationPower(*formation, left ? data._leftLevel : data._rightLevel, false)
        : 0;
}

int OfComputer(bool left)
{
    const PlayerBattle& data = PlayerBattle::Instance();
    const Ptr<FormationData>& formation = left ? data._leftFormation : data._rightFormation;
    const int level = !GameConfige::AddAbilityValueInBattle() ? 1 : left ? data._leftLevel : data._rightLevel;
    return formation ? PlayerPower::Instance().GetPVPAIPower(
                           *formation, level, GameConfige::AIAbilityDataID, GameConfige::AIAbilityRate)
                     : 0;
}

int Of(bool left)
{
    const PlayerBattle& data = PlayerBattle::Instance();
    const bool leftIsComputer = GameConfige::_isPlayWithAI && data._leftUserID < 1;
    // At most one side counts as the computer: with both ids below 1 it is the left.
    const bool rightIsComputer = GameConfige::_isPlayWithAI && data._rightUserID < 1 && !leftIsComputer;
    return (left ? leftIsComputer : rightIsComputer) ? OfComputer(left) : OfPlayer(left);
}

Sides Shown()
{
    const PlayerBattle& data = PlayerBattle::Instance();
    return Flatter({ Of(true), Of(false) }, data._leftUserID, data._rightUserID);
}

Sides Flatter(Sides powers, int leftUserID, int rightUserID)
{
    // Equal powers come here too; with a lead of 0 only the jitter and the floor of 110 can move
    // the number.
    if (leftUserID >= kFirstRealPlayer && powers.right >= powers.left) {
        powers.right = Shrunk(powers.right, powers.left, leftUserID);
    } else if (rightUserID >= kFirstRealPlayer && powers.left > powers.right) {
        powers.left = Shrunk(powers.left, powers.right, rightUserID);
    }
    return powers;
}

}
