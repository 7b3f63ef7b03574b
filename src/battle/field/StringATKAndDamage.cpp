/*
 * Gives a rope its look, sound, health and way of breaking. Initialization collects the bone
 * nodes, and each frame Follow lays the display object along them. CheckDisplayState turns the
 * share of health left into a state and has ShowState swap the display object for one of that
 * state. When the rope dies of a direct hit, it also shows the torn end and switches off the
 * joints that tie the load to it.
 */
#include "battle/field/StringATKAndDamage.h"

#include "battle/BattleEvents.h"
#include "battle/field/ObjIndex.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/rigging/DisplayRopeObj.h"
#include "battle/rigging/Wood.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "engine/render/Drawables.h"
#include "services/MaterialManager.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "util/LogManager.h"
#include "util/room/UnitPower.h"

void StringATKAndDamage::Describe(Settings& settings) { settings("long", testL); }

void StringATKAndDamage::InitializePrivateVariable()
{
    ATKAndDamage::InitializePrivateVariable();
    GetNode().GetOrAdd<ObjIndex>();
    bonePos = GetNode().Find("up/bonepos").Get();
    // Emptied first, so a second initialization doesn't list the flags twice. Their order is that
    // of the children, and LayAlong gets them in it.
    bonePosFlags.clear();
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        for (const std::string_view name : { "bonePosFlag", "bonePosFlag1" }) {
            if (const Maybe<Node> flag = GetNode().Child(i)->Find(name)) {
                bonePosFlags.push_back(*flag);
            }
        }
    }
}

void StringATKAndDamage::NoticeHitPoints() { Wood::NoticeHitPoints(*this); }

void StringATKAndDamage::OnFrame()
{
    ATKAndDamage::OnFrame();
    Follow();
}

void StringATKAndDamage::Follow()
{
    if (!_currentDisplayGameObj) {
        LogManager::LogError("_currentDisplayGameObj can not be null!");
        return;
    }
    if (const Maybe<DisplayRopeObj> display = _currentDisplayGameObj->Get<DisplayRopeObj>(); display && bonePos) {
        _currentDisplayGameObj->SetWorldPosition(bonePos->WorldPosition());
        display->LayAlong(bonePosFlags);
    }
}

void StringATKAndDamage::CheckDisplayState()
{
    const float share = GetCurrentHpPercent();
    const int state = Wood::StateOf(share);
    // The display object's name is the number of its state, written by ShowState, so an unchanged
    // state builds nothing. A negative state leaves the look as it is.
    if (state >= 0 && _currentDisplayGameObj && _currentDisplayGameObj->Name() != std::to_string(state)) {
        ShowState(state);
    }
    // A rope that was merely dragged along, with _directDeath false, stops here: no torn end, and
    // its joints stay on.
    if (share > 0 || !_directDeath) {
        return;
    }
    constexpr int kBroken = 3;
    ShowState(kBroken);
    Fray("up");
    const Maybe<Node> up = GetNode().Find("up");
    if (!_hangTrans || !up) {
        return;
    }
    for (const Ref<Joint>& joint : _hangTrans->AllBelow<Joint>(false)) {
        // Just the joints tied to the body of "up" let go; others below _hangTrans keep holding.
        if (joint->ConnectedBody() == up->Get<Body>()) {
            joint->SetEnabled(false);
        }
    }
}

void StringATKAndDamage::Fray(std::string_view link)
{
    if (const Maybe<Node> end = GetNode().Find(Format("{0}/end", link))) {
        end->SetActive(true);
    }
}

void StringATKAndDamage::ShowState(int state)
{
    const Maybe<Node> made
        = ResourceManager::Instance().GetResource<Node>(testL ? "RopeDisplayPrefab_L" : "RopeDisplayPrefab", true);
    if (!made) {
        return;
    }
    made->SetParent(&GetNode(), false);
    made->SetPosition({});
    made->SetScale(testL ? GameDefines::WorldSizeCoe * 2 : 1);
    made->SetName(std::to_string(state));
    made->GetOrAdd<DisplayRopeObj>().SetMaterial(
        MaterialManager::Instance().GetMaterial(ItemTextureType::rope, LookID(), state));
    if (_currentDisplayGameObj) {
        // Layer and colour pass to the new object before the old one goes, so a rope that is
        // tinted or faded doesn't jump back when its state changes.
        made->SetLayer(_currentDisplayGameObj->Layer(), true);
        made->GetBelow<Drawable>()->SetColor(_currentDisplayGameObj->GetBelow<Drawable>()->GetColor()); // may be unseen
        _currentDisplayGameObj->Destroy();
    }
    _currentDisplayGameObj = *made;
    // Laid out at once, or it would lie at the rope's origin until the next frame.
    Follow();
}

void StringATKAndDamage::PlayDamageAudio(DamageType type)
{
    constexpr int kHard[] = { 10000, 10003, 10023, 10033 };
    const bool hard = std::find(std::begin(kHard), std::end(kHard), GetObjTypeID(true)) != std::end(kHard);
    Wood::PlayHit(type, hard, &DataWeapons::hit_rope_hard_audio_id, &DataWeapons::hit_rope_soft_audio_id);
}

float StringATKAndDamage::CheckHp()
{
    const float full = ATKAndDamage::CheckHp();
    // In guild boss battles whatever isn't on the layer "Left" keeps its plain health, without the
    // layer factor.
    const bool guildBoss
        = GameConfige::_gameType == GameType::Stage_Boss && GetNode().Layer() != Layers::Number("Left");
    return guildBoss ? full : full * Wood::LayerFactor(*this);
}

void StringATKAndDamage::OnDamage(float damage, DamageType damageType)
{
    ATKAndDamage::OnDamage(damage, damageType);
    if (damageType == DamageType::飞镖 && GameConfige::stageID == GameDefines::_newbeeStageStartID + 2) {
        auto param = MakePtr<EventAddTutorialTalk>();
        param->type = TutorialStageTalkType::第三关第3回合后猫咪割中绳子但绳子没断;
        EventManager::Instance().SendEvent(EID_AddTutotialTalk, param);
    }
}

float StringATKAndDamage::GetJingHuaShuiYueBaseHp()
{
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    // Stamina counts in thousandths on top of the level value, life as a share on top of 1. Base
    // 100, star factor 1, level value 1, stamina 1000 and life 1 give 100 * (1 + 1) * (1 + 1) =
    // 400.
    const float strength = Util::GetObjLevelValue(GetObjRealID(), Level, false) + Get绳子耐力() / 1000;
    return row ? BattleStats::StarFactor(Stars) * row->rope_base_hp * strength * (Get绳子生命() + 1) : 0;
}

void StringATKAndDamage::DestroyItem()
{
    ATKAndDamage::DestroyItem();
    GetNode().Destroy();
}
