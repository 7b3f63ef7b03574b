/*
 * Watches the height of its node in each physics step and, at the first one below the cloud tops,
 * shows the puff with its sound unless the node is unseen.
 */
#include "battle/rigging/SoftLanding.h"

#include "engine/object/Layers.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"

void SoftLanding::OnFixedStep()
{
    constexpr float kCloudTops = 16.3f; // below the field
    constexpr int kPuff = 903, kThud = 309; // effect, sound
    const Vec2 place = GetNode().WorldPosition();
    if (place.y >= kCloudTops) {
        return;
    }
    if (GetNode().Layer() != Layers::Number("CannotSee")) { // a spent weapon falls on unseen
        ParticleManager::Instance().CreateParticleEffect({ place.x, kCloudTops }, 0, kPuff, false, true, false);
        AudioManager::Instance().play(kThud);
    }
    // Without this every later step would puff again.
    Remove();
}
