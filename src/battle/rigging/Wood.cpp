/*
 * Reacts to changed hit points of ropes, boards and knots and holds the lookups they share.
 * `NoticeHitPoints` compares the current value with the last one seen, shows the end when a piece
 * falls to nothing, and has the boards balanced again. The other functions keep no state: they
 * choose sounds, pictures and factors from tables, from the layout of a side or from a share of
 * hit points.
 */
#include "battle/rigging/Wood.h"

#include "battle/flow/GameManager.h"
#include "battle/rigging/SoftLanding.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Layers.h"
#include "services/AudioManager.h"
#include "services/MaterialManager.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "tables/AssetTables.h"
#include "tables/battle/WeaponTables.h"
#include "util/LogManager.h"

namespace {

/// What was broken bursts; knots stand for their boards when they fall into the clouds.
void ShowEnd(ATKAndDamage& atk)
{
    constexpr int kSplinters = 901, kFibres = 902; // effects
    constexpr int kCrack = 301, kSnap = 302; // sounds
    const bool board = atk._objType == ObjType::Board;
    // Knots get the landing however they end, boards just when they were broken themselves.
    // `GetOrAdd` keeps it to one per node.
    if (atk._objType == ObjType::Knot || (board && atk._directDeath)) {
        atk.GetBodyTrans().GetOrAdd<SoftLanding>();
    }
    if (atk._directDeath) {
        const Vec2 place = atk.GetBodyTrans().WorldPosition();
        ParticleManager::Instance().CreateParticleEffect(place, 0, board ? kSplinters : kFibres, false, true, false);
        AudioManager::Instance().play(board ? kCrack : kSnap);
    }
}

}

namespace Wood {

void NoticeHitPoints(ATKAndDamage& atk)
{
    if (atk._lastHp == atk.Hp) {
        return;
    }
    // The old value is taken and replaced in one go, so the end shows just on the way from above 0
    // to 0 or less: 12 to 0 bursts, 0 to -5 doesn't.
    if (std::exchange(atk._lastHp, atk.Hp) > 0 && atk.Hp <= 0) {
        ShowEnd(atk);
    }
    // Fractions are forgiven: with 100 at the start, 100.6 passes and 101 is logged.
    if (atk.InitialHp < std::floor(atk.Hp)) {
        LogManager::LogError("Hp is out of range!");
    }
    atk.CheckDisplayState();
    // Each change sets the timer anew, so several hits in quick succession lead to one balancing
    // after the last.
    GameManager::Instance()->SetCheckMass(0.3f);
}

bool IsHardStick(ATKAndDamage& atk)
{
    constexpr int kHard[] = { 10000, 10004, 10005, 10006, 10007, 10011, 10012, 10024, 10025, 10034, 10035 };
    return std::ranges::count(kHard, atk.GetObjTypeID(true)) > 0;
}

void PlayHit(DamageType weapon, bool hard, int DataWeapons::* hardSound, int DataWeapons::* softSound)
{
    if (const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(weapon))) {
        AudioManager::Instance().play(hard ? (*row).*hardSound : (*row).*softSound);
    }
}

float LayerFactor(const ATKAndDamage& atk)
{
    using namespace GameDefines;
    constexpr float kFactors[] = { _ropeHPCOE_1, _ropeHPCOE_2, _ropeHpCOE_3, _ropeHpCOE_4 }; // boards' and knots' too
    const PlayerBattle& player = PlayerBattle::Instance();
    const bool left = atk.GetNode().Layer() == Layers::Number("Left");
    const int layout = left ? player.GetLeftTreeID() : player.GetRightTreeID();
    // The deepest board has two others above it in layout 1 and three in layouts 2 and 3, so
    // `_atkLayer` runs to 2 or 3. An unknown layout has no layers and ends in the log.
    const int layers = layout == 1 ? 3 : layout == 2 || layout == 3 ? 4 : 0;
    if (atk._atkLayer < 0 || atk._atkLayer >= layers) {
        LogManager::LogError("!");
        return 0;
    }
    return kFactors[atk._atkLayer];
}

int StateOf(float share)
{
    // The limits are 0.75, 0.5, 0.25 and 0, and each must be exceeded: 0.8 is state 0, exactly
    // 0.75 is state 1, and 0.1 is state 3.
    for (int state = 0; state < 4; ++state) {
        if (share > static_cast<float>(3 - state) * 0.25f) {
            return state;
        }
    }
    return -1;
}

std::vector<std::string> Pictures(ItemTextureType type, int id)
{
    std::vector<std::string> pictures;
    // Since gaps close up, an index equals its state just as long as no earlier state is missing.
    for (int state = 0; state < 4; ++state) {
        if (std::string path = TableTexture::Instance().GetTexturePath(static_cast<int>(type), id, state);
            !path.empty()) {
            pictures.push_back(std::move(path));
        }
    }
    return pictures;
}

}
