/*
 * Holds the bodies of NetSync, each through PENDING(); Instance returns one shared static object.
 */
#include "battle/NetSync.h"

#include "core/Pending.h"

NetSync& NetSync::Instance()
{
    PENDING();
    static NetSync none;
    return none;
}
void NetSync::SendSyncOnAttackOver() { PENDING(); }
void NetSync::AttackOverNetSet(const std::string&, const std::string&, bool) { PENDING(); }
