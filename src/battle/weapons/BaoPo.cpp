/*
 * Hits within the enlarged damage range, adds flash and sound, and destroys its node last.
 */
#include "battle/weapons/BaoPo.h"

#include "services/AudioManager.h"

void BaoPo::DelayDamageCheck()
{
    constexpr int kBlast = 202;
    HitWithin(Enlarged(damageRange));
    Flash(kBlast);
    AudioManager::Instance().play(kBangSound);
    GetNode().Destroy();
}
