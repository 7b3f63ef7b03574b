/*
 * Gives one half of a board its hit points, shape, sounds and crack pictures. Initialization loads
 * two picture lists by side and id, for the half and for the light below it. From then on the
 * share of hit points left decides which entry of each list is shown. RefreshBoard works apart
 * from this and takes outline and hinge anchor from tables, by the half's layer.
 */
#include "battle/field/BoardATKAndDamage.h"

#include "battle/BattleEvents.h"
#include "battle/field/ObjIndex.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/rigging/Wood.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/render/Drawables.h"
#include "services/MaterialManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "util/room/UnitPower.h"

// The index sits on the node above the half, so a half without a parent has no unit.
Maybe<const ObjIndex> BoardATKAndDamage::Unit()
{
    const Maybe<Node> board = GetNode().Parent();
    return board ? board->Get<ObjIndex>() : nullptr;
}

// The result is a reference, so the half's own node must carry a Body.
Body& BoardATKAndDamage::Rig() const { return *GetNode().Get<Body>(); }

void BoardATKAndDamage::InitializePublicVariable()
{
    ATKAndDamage::InitializePublicVariable();
    // The side is read from the node's name: whatever lacks "woodL" gets the right-hand pictures.
    const bool left = Text::Contains(GetNode().Name(), "woodL");
    const int id = GetObjRealID();
    _damageSprite = Wood::Pictures(left ? ItemTextureType::board_left : ItemTextureType::board_right, id);
    _chlidlightSprite
        = Wood::Pictures(left ? ItemTextureType::board_child_left : ItemTextureType::board_child_right, id);
    // Starts with the intact picture; the first frame then corrects it to the real state.
    _UpdateTexture(0);
}

void BoardATKAndDamage::RefreshBoard()
{
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    if (!row || row->board_type.empty()) {
        return;
    }
    // Deeper layers reuse the last shape: with three entries, layer 5 takes index 2.
    const size_t layer = std::min(static_cast<size_t>(_atkLayer), row->board_type.size() - 1);
    const Maybe<const DataBoardShape> shape
        = TableBoardShape::Instance().GetData(static_cast<uint32_t>(row->board_type[layer]));
    if (!shape) {
        return;
    }
    // Outline and anchor come from the same row and have to change together, or the new shape
    // would turn about the old shape's point.
    if (const Maybe<Outline> outline = GetNode().Get<Outline>()) {
        outline->SetPoints(shape->points);
    }
    if (const Maybe<Hinge> hinge = GetNode().Get<Hinge>()) {
        hinge->SetAnchor(shape->anchor_point);
    }
}

void BoardATKAndDamage::NoticeHitPoints() { Wood::NoticeHitPoints(*this); }

void BoardATKAndDamage::OnFrame()
{
    ATKAndDamage::OnFrame();
    // Runs once. The flag waits for the pictures, so a half that gets them late still has its
    // first check.
    if (!_isShowFirstShow && !_damageSprite.empty()) {
        _isShowFirstShow = true;
        CheckDisplayState();
    }
}

void BoardATKAndDamage::PlayDamageAudio(DamageType type)
{
    Wood::PlayHit(
        type, Wood::IsHardStick(*this), &DataWeapons::hit_board_hard_audio_id, &DataWeapons::hit_board_soft_audio_id);
}

float BoardATKAndDamage::CheckHp()
{
    const float full = ATKAndDamage::CheckHp();
    // In a boss stage, a half outside the layer "Left" keeps its plain hit points; others are
    // multiplied by the factor of their layer.
    const bool guildBoss
        = GameConfige::_gameType == GameType::Stage_Boss && GetNode().Layer() != Layers::Number("Left");
    return guildBoss ? full : full * Wood::LayerFactor(*this);
}

void BoardATKAndDamage::OnDamage(float damage, DamageType damageType)
{
    ATKAndDamage::OnDamage(damage, damageType);
    if (damageType == DamageType::石头 && GameConfige::stageID == GameDefines::_newbeeStageStartID + 1) {
        auto param = MakePtr<EventAddTutorialTalk>();
        param->type = TutorialStageTalkType::第二关第2回合后石头的砸中顶棍但没坏;
        EventManager::Instance().SendEvent(EID_AddTutotialTalk, param);
    }
}

void BoardATKAndDamage::_UpdateTexture(size_t index)
{
    const Maybe<MeshDrawable> mesh = GetNode().Get<MeshDrawable>();
    if (mesh && !_damageSprite.empty()) {
        // A state past the end of the list shows the last picture.
        mesh->SetPictureName(_damageSprite[std::min(index, _damageSprite.size() - 1)]);
    }
}

void BoardATKAndDamage::CheckDisplayState()
{
    if (_damageSprite.empty()) {
        return;
    }
    // A negative state leaves the half's own picture as it is; only the light may still change.
    const int state = Wood::StateOf(GetCurrentHpPercent());
    if (state >= 0) {
        _UpdateTexture(static_cast<size_t>(state));
    }
    const Maybe<PictureDrawable> light = GetNode().GetBelow<PictureDrawable>();
    if (!light || _chlidlightSprite.empty()) {
        return;
    }
    if (state >= 0) {
        light->SetPictureName(_chlidlightSprite[std::min(static_cast<size_t>(state), _chlidlightSprite.size() - 1)]);
    } else if (_directDeath) { // it breaks off at the knot
        light->SetPictureName("field-board-break");
        // Only x returns to 0; the height stays.
        light->GetNode().SetPosition({ 0, light->GetNode().Position().y });
    }
}

float BoardATKAndDamage::GetJingHuaShuiYueBaseHp()
{
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    // Stamina adds to the strength, while life multiplies the result. With level value 2, star
    // factor 1.5 and stamina 2000 the strength is 2 * 1.5 + 2 = 5; a base of 100 and life 1 then
    // give 100 * 5 * 2 = 1000. Without a table row the result is 0.
    const float strength
        = Util::GetObjLevelValue(GetObjRealID(), Level, false) * BattleStats::StarFactor(Stars) + Get棍子耐力() / 1000;
    return row ? row->board_base_hp * strength * (Get棍子生命() + 1) : 0;
}
