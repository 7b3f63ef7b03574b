#include "battle/rigging/SoftLanding.h"

#include "services/AudioManager.h"
#include "services/ParticleManager.h"

void SoftLanding::OnLateFrame()
{
    constexpr float kCloudTops = 16.3f; // below the field
    constexpr int kPuff = 903, kThud = 309; // effect, sound
    const Vec2 place = GetNode().WorldPosition();
    if (place.y < kCloudTops) {
        ParticleManager::Instance().CreateParticleEffect({ place.x, kCloudTops }, 0, kPuff, false, true, false);
        AudioManager::Instance().play(kThud);
        Remove();
    }
}
