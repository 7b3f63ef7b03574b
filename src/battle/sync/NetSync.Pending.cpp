/*
 * A `NetSync` whose calls do nothing beyond `PENDING()`; all callers of `Instance` share one
 * static object, made on the first call.
 */
#include "battle/sync/NetSync.h"

#include "core/Pending.h"

NetSync& NetSync::Instance()
{
    PENDING();
    static NetSync none;
    return none;
}
void NetSync::SendSyncOnAttack(Weapon&, const std::vector<Ref<Node>>&, Node&, Vec2, float) { PENDING(); }
void NetSync::SetInfo(const RigidbodyStateInfo&, Node&, bool) { PENDING(); }
void NetSync::SendSyncOnAttackOver() { PENDING(); }
void NetSync::AttackOverNetSet(const std::string&, const std::string&, bool) { PENDING(); }
