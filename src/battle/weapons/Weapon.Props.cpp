/*
 * Gives a weapon the prop it has picked up. OnGetProp notes type and level on the weapon, updates
 * the tally and the banner, then lets the PropKind act; CheckRescueBuff is a stricter way in that
 * first looks at the shooter.
 */
#include "battle/weapons/Weapon.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/props/PropKind.h"
#include "core/events/Battle.h"
#include "engine/object/Layers.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"

void Weapon::OnGetProp(PropType type, bool bShowPropIcon, int level)
{
    if (type == PropType::Null) {
        return;
    }
    AudioManager::Instance().play(AudioFile::Carnival_Ing);
    propDamageLevel = level;
    eatPropType = type;
    GameManager& battle = Battle();
    const bool localLeft = GameManager::IsLocalLeft();
    // The layer tells whose weapon this is now, as a rebound swaps it; the count below goes by the
    // attacker's side instead.
    if (GetNode().Layer() == Layers::Number(localLeft ? "LeftStone" : "RightStone")) {
        battle.Tally().CountProp();
    }
    if (bShowPropIcon) {
        auto banner = MakePtr<EventPlayPropEvent>();
        banner->propID = static_cast<int>(type);
        Tell(EID_PlayPropEvent, banner);
        if (_attacker && IsAttackerLeft() == localLeft) {
            battle.Tally().CountTakenProp(static_cast<int>(type));
        }
    }
    PropKind::Of(type).Apply(*this, level); // last: it may put another weapon in this one's place
}

void Weapon::CheckRescueBuff(PropType type, bool bShowPropIcon, int level)
{
    const Maybe<AnimalATKAndDamage> shooter = Attacker();
    const bool firstShotOnly = type == PropType::分身 || type == PropType::爆破 || type == PropType::变大;
    // These three types need AttackTimes to be 1 and the left side to move; other types need only
    // a shooter.
    if (shooter && (!firstShotOnly || (shooter->AttackTimes == 1 && Battle().IsLeftToMove()))) {
        OnGetProp(type, bShowPropIcon, level);
    }
}
