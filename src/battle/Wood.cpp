/*
 * Helpers for wooden parts: the sound of a hit, a factor by height in the formation, the state of
 * wear and the pictures for the states. They keep no state of their own.
 */
#include "battle/Wood.h"

#include "app/AudioManager.h"
#include "app/MaterialManager.h"
#include "core/PlayerData.h"
#include "engine/object/Layers.h"
#include "tables/AssetTables.h"
#include "tables/WeaponTables.h"
#include "util/LogManager.h"

namespace Wood {

void PlayHit(DamageType weapon, bool hard, int DataWeapons::*hardSound, int DataWeapons::*softSound)
{
    // A weapon without a row makes no sound.
    if (const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(weapon))) {
        AudioManager::Instance().play(hard ? (*row).*hardSound : (*row).*softSound);
    }
}

float LayerFactor(const ATKAndDamage& atk)
{
    // by layout 1 to 3, then by layer
    constexpr float kFactors[3][4] = { { 4, 2, 1, 0 }, { 4, 2, 1, 0.5f }, { 4, 2, 1, 0.5f } };
    const PlayerData& player = PlayerData::Instance();
    const bool left = atk.GetNode().Layer() == Layers::Number("Left");
    const int layout = left ? player.GetLeftTreeID() : player.GetRightTreeID();
    // Layout 2 with layer 3 gives 0.5. A layout or layer outside the table gives 0, which is
    // logged and still returned, as is the 0 of layout 1 at layer 3.
    const bool known = layout >= 1 && layout <= 3 && atk._atkLayer >= 0 && atk._atkLayer <= 3;
    const float factor = known ? kFactors[layout - 1][atk._atkLayer] : 0;
    if (factor == 0) {
        LogManager::LogError("!");
    }
    return factor;
}

int StateOf(float share)
{
    for (int state = 0; state < 4; ++state) {
        // The comparison is strict: 0.8 is state 0, exactly 0.75 is already state 1, 0.1 is state
        // 3, and 0 or less falls through to -1.
        if (share > static_cast<float>(3 - state) * 0.25f) {
            return state;
        }
    }
    return -1;
}

std::vector<std::string> Pictures(ItemTextureType type, int id)
{
    std::vector<std::string> pictures;
    for (int state = 0; state < 4; ++state) {
        // States without a picture are skipped, so an index into the result equals the state only
        // when no earlier one is absent.
        if (std::string path = TableTexture::Instance().GetTexturePath(static_cast<int>(type), id, state);
            !path.empty()) {
            pictures.push_back(std::move(path));
        }
    }
    return pictures;
}

}
