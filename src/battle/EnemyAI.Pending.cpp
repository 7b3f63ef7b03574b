/*
 * Defines EnemyAI members around PENDING(); Instance() returns one shared static object.
 */
#include "battle/EnemyAI.h"

#include "core/Pending.h"

EnemyAI& EnemyAI::Instance()
{
    PENDING();
    static EnemyAI none;
    return none;
}
void EnemyAI::Init() { PENDING(); }
