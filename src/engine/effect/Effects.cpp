/*
 * Adds four effect components to the shared component table, each under the name by which it is
 * looked up there.
 */
#include "engine/effect/Effects.h"

#include "engine/effect/Animator.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/effect/Puppet.h"
#include "engine/effect/Trail.h"

void AddEffectComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<Animator>("Animator");
    table.Add<ParticleSystem>("Particles");
    table.Add<Puppet>("Puppet");
    table.Add<Trail>("Trail");
}
