/*
 * Defines AttackManage members around PENDING(), whose result also serves as the returned float or
 * bool.
 */
#include "battle/AttackManage.h"

#include "core/Pending.h"

AttackManage& AttackManage::Instance()
{
    PENDING();
    // Instance() must return a reference, so all callers share this one object.
    static AttackManage none;
    return none;
}
void AttackManage::Init() { PENDING(); }
float AttackManage::MaxMagnitude() const { return PENDING(); }
void AttackManage::SystemCancelAttack() { PENDING(); }
void AttackManage::AIAttackCallBack(bool) { PENDING(); }
bool AttackManage::IsGetProp() { return PENDING(); }
