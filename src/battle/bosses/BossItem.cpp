/*
 * Keeps one pool of hit points and copies it to the parts, so a hit on one counts for all.
 */
#include "battle/bosses/BossItem.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "core/events/Battle.h"

void BossItem::TakeBossDamage(float damage)
{
    // Pops only on the emptying hit: 30 minus 40 pops, a further hit at -10 doesn't.
    if (Hp > 0 && Hp - damage <= 0) {
        Floating::Pop(GetNode());
    }
    SetPool(Hp - damage);
}

void BossItem::SetPool(float hp)
{
    Hp = hp;
    SpreadPool();
    auto param = MakePtr<Event_BossHpChanged>();
    param->curHp = Hp;
    Tell(EID_BossHpChanged, param);
}

void BossItem::SpreadPool()
{
    for (const Ref<ATKAndDamage>& part : GetNode().AllBelow<ATKAndDamage>(false)) {
        part->Hp = Hp;
    }
}
