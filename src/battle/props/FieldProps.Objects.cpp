/*
 * Turns the props due in a turn into nodes on the field and takes them off again. Update runs
 * _propTimer down and, when it reaches one particular second, has InstatiatePropList build a node
 * for each entry of _propIDList through InstantiateProp. Depending on the stage, a prop hangs
 * still or is thrown up and destroyed after a few seconds. CurrentPropList holds what was built
 * last, and Remove destroys what is in it.
 */
#include "battle/props/FieldProps.h"

#include "app/GameRoot.h"
#include "battle/Shorthand.h"
#include "battle/props/PropItem.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawables.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/stages/StageTables.h"
#include "util/LogManager.h"

namespace {

/// In some stages props hang still.
bool PropsHang()
{
    // These battles are decided before the table is read, so the row that stageID names has no
    // effect on them.
    if (GameConfige::_isPVP() || GameConfige::_gameType == GameType::Stage_Boss) {
        return false;
    }
    const Maybe<const DataStage> row = TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    return row && row->is_static_prop > 0;
}

/// The props of new players fall more slowly.
void Lighten(Body& body, bool rightPlays)
{
    constexpr int kNewPlayer = 4;
    const PlayerBattle& player = PlayerBattle::Instance();
    const int level = rightPlays ? player._rightLevel : player._leftLevel;
    if (level <= kNewPlayer) {
        // Level 1 gives 0.6 of the body's gravity, level 4 gives 0.9, and from level 5 on it stays
        // whole. It multiplies what is there, so it may run only once per body.
        body.SetGravityScale(body.GravityScale() * (static_cast<float>(level) * 0.1f + 0.5f));
    }
}

/// Upwards from below the field.
void Throw(Body& body, bool rightPlays)
{
    constexpr float kSpeed = 38.2f;
    constexpr float kEarth = 30; // gravity at which that speed is right
    // The height of a throw goes with speed² / gravity, hence the square root: at 0.6 of the
    // gravity the speed is about 0.77 of the full one, the peak stays the same and the flight
    // lasts longer.
    float speed
        = kSpeed * std::sqrt(GameDefines::WorldSizeCoe * body.GravityScale() * std::abs(Physics::Gravity().y) / kEarth);
    if (rightPlays && GameConfige::_gameType == GameType::World_Boss) {
        speed *= 1.3f;
    }
    GameRoot::AddVelocity(body, { 0, speed });
}

}

void FieldProps::Update()
{
    // -1 stays until a prop is announced or drawn again.
    if (_propTimer <= 0) {
        return;
    }
    _propTimer -= Clock::Delta();
    const Maybe<const DataStage> stage = GameConfige::IsPVEStage()
        ? TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID))
        : nullptr;
    // Compared with the rounded-up timer, so 9 means the first frame in which between 8 and 9
    // seconds are left.
    const int due = stage ? stage->waitCD - 1 : 9;
    if (ToInt(std::ceil(_propTimer)) == due) {
        // Reset before anything is thrown, so that it happens once a turn. The timer is used up
        // even where the next condition holds the props back.
        _propTimer = -1;
        if (!GameManager::HasClock() && GameConfige::stageID != GameDefines::PeakFightStageId) {
            InstatiatePropList();
        }
    }
}

Maybe<Node> FieldProps::InstatiatePropList()
{
    // Only forgets the former props; their nodes are not destroyed here.
    CurrentPropList.clear();
    Maybe<Node> last;
    float raised = 0;
    // Walks a copy, so a change to _propIDList meanwhile cannot upset the loop. The stars, not the
    // level, of an entry become the prop's level.
    for (const PropInfo& info : std::vector(_propIDList)) {
        if (const Maybe<Node> prop = InstantiateProp(info.propId, true, info.stars)) {
            prop->SetWorldPosition(prop->WorldPosition() + Vec2 { 0, raised });
            last = prop;
        }
        // Counts failed props too: the third entry starts 2 higher, whatever became of the second.
        ++raised;
    }
    return last;
}

Maybe<Node> FieldProps::InstantiateProp(int id, bool addForce, int level)
{
    constexpr float kLife = 6;
    // A pool may hold id 0 for "no prop"; that is no error and leaves LastPropID as it was.
    if (id <= 0) {
        return nullptr;
    }
    const bool rightPlays = !Battle().IsLeftToMove();
    // Noted before the lookup, so an id that can't be built is remembered as well.
    LastPropID(!rightPlays) = id;
    const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(id));
    const Maybe<Node> prop
        = row ? ResourceManager::Instance().GetResource<Node>("Prefabs/Props/PropsItem", true) : nullptr;
    const Maybe<Body> body = prop ? prop->Get<Body>() : nullptr;
    if (!body) {
        LogManager::LogError(Format("道具生成出错 {0}", id));
        return nullptr;
    }
    prop->SetWorldPosition({ GameDefines::_centerLineX, GameDefines::PropSpawnPosY() });
    prop->Get<PictureDrawable>()->SetPictureName(row->icon);
    if (const Maybe<Node> light = prop->Find("light"); light && !row->light.empty()) {
        light->Get<PictureDrawable>()->SetPictureName(row->light);
    }
    PropItem& item = prop->GetOrAdd<PropItem>();
    item.type = static_cast<PropType>(id);
    item.level = level;

    if (PropsHang()) {
        // A kinematic body feels no gravity, and this branch sets no lifetime: the prop stays
        // until it is taken or removed.
        body->SetType(Body::Type::Kinematic);
        prop->SetWorldPosition({ GameDefines::_centerLineX, GameDefines::PropSpawnStaticPosY() });
    } else {
        // Before Throw, which works out its speed from the gravity that is set here.
        Lighten(*body, rightPlays);
        if (addForce) {
            Throw(*body, rightPlays);
        }
        World::Instance().DestroyAfter(*prop, kLife);
    }
    CurrentPropList.push_back(*prop);
    prop->SetScale(prop->Scale() * GameDefines::WorldSizeCoe);
    if (GameConfige::_isPlayWithAI && !Battle().IsLocalTurn()) {
        prop->SetLayer(Layers::Number("CannotSee"), true); // the computer's own
    } else if (addForce) {
        CreatePropEff(*prop, id);
    }
    return prop;
}

void FieldProps::CreatePropEff(Node& prop, int type)
{
    const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(type));
    if (const Maybe<PropItem> item = prop.Get<PropItem>(); item && row) {
        item->cur_eff_id
            = ParticleManager::Instance().CreateParticleEffect(prop, row->createPraticelId, true, true, false);
    }
}

void FieldProps::Remove()
{
    // The member is emptied first, so nothing that Destroy sets off finds the old entries in it.
    for (const Ref<Node>& prop : std::exchange(CurrentPropList, {})) {
        if (prop) {
            prop->Destroy();
        }
    }
}
