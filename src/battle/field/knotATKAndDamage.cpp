/*
 * Keeps the knot's pictures, health and end in step with its board and rope. The knot is a child
 * of the board's node, so the unit's index, the halves "woodL" and "woodR" and the final
 * destruction are all reached through its parent. Its death brings down the halves, and a direct
 * one also frays the rope's lower end.
 */
#include "battle/field/knotATKAndDamage.h"

#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/DazuihuaChangeTexture.h"
#include "battle/field/ObjIndex.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/rigging/Wood.h"
#include "engine/render/Drawables.h"
#include "services/MaterialManager.h"
#include "settings/GameDefines.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "util/room/UnitPower.h"

Maybe<const ObjIndex> knotATKAndDamage::Unit()
{
    const Maybe<Node> board = GetNode().Parent();
    return board ? board->Get<ObjIndex>() : nullptr;
}

void knotATKAndDamage::InitializePublicVariable()
{
    ATKAndDamage::InitializePublicVariable();
    // Both lists must be there before the first _UpdateTexture, which leaves a picture alone when
    // its list is empty.
    _damageSprite = Wood::Pictures(ItemTextureType::knot, GetObjRealID());
    _chlidlightSprite = Wood::Pictures(ItemTextureType::knot_child, GetObjRealID());
    _UpdateTexture(0);
    if (const Maybe<PictureDrawable> picture = GetNode().Get<PictureDrawable>();
        picture && GameDefines::GreenScreenBuild) {
        picture->SetEnabled(false);
    }
}

void knotATKAndDamage::NoticeHitPoints() { Wood::NoticeHitPoints(*this); }

void knotATKAndDamage::PlayDamageAudio(DamageType type)
{
    Wood::PlayHit(
        type, Wood::IsHardStick(*this), &DataWeapons::hit_rope_hard_audio_id, &DataWeapons::hit_rope_soft_audio_id);
}

float knotATKAndDamage::CheckHp()
{
    UpStarAbilityManager::Instance().Init龙鳞棍(*this);
    return ATKAndDamage::CheckHp() * Wood::LayerFactor(*this);
}

void knotATKAndDamage::OnDeath(DamageType damageType)
{
    ATKAndDamage::OnDeath(damageType);
    for (const std::string_view name : { "woodL", "woodR" }) {
        const Maybe<Node> half = GetNode().Parent()->Find(name);
        if (const Maybe<ATKAndDamage> atk = half ? half->Get<ATKAndDamage>() : nullptr; atk && atk->Hp > 0) {
            // Cleared before the blow, so the half already counts as dragged along when it dies. A
            // half of 50 points takes 5000, and BattleTally::CountHit counts a blow of that size
            // as one life.
            atk->_directDeath = false;
            atk->TakeDamage(DamageInfo::Direct(atk->InitialHp * 100), damageType, false, false);
        }
    }
}

void knotATKAndDamage::_UpdateTexture(size_t index)
{
    const Maybe<PictureDrawable> picture = GetNode().Get<PictureDrawable>();
    if (picture && !_damageSprite.empty()) {
        // An index past the end shows the last picture: of three, index 3 picks the one at 2.
        picture->SetPictureName(_damageSprite[std::min(index, _damageSprite.size() - 1)]);
    }
    const Maybe<Node> child = GetNode().Child(0);
    const Maybe<PictureDrawable> light = child ? child->Get<PictureDrawable>() : nullptr;
    if (light && !_chlidlightSprite.empty()) {
        light->SetPictureName(_chlidlightSprite[std::min(index, _chlidlightSprite.size() - 1)]);
    }
}

void knotATKAndDamage::CheckDisplayState()
{
    // A knot has two looks, intact and broken; one that was dragged along keeps the intact look.
    const bool broken = GetCurrentHpPercent() <= 0 && _directDeath;
    _UpdateTexture(broken ? 3 : 0);
    if (broken && _ropeParent) {
        _ropeParent->Fray("down");
    }
}

float knotATKAndDamage::GetJingHuaShuiYueBaseHp()
{
    const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(GetObjTypeID(true)));
    const float strength = Util::GetObjLevelValue(GetObjRealID(), Level, false) + Get棍子耐力() / 1000;
    return row ? BattleStats::StarFactor(Stars) * row->knot_base_hp * strength * (Get棍子生命() + 1) : 0;
}

void knotATKAndDamage::WitherFlower()
{
    --DaZuiHuaLevel;
    DazuihuaChangeTexture::ChangeStrength(GetNode(), DaZuiHuaLevel);
}

void knotATKAndDamage::DestroyItem()
{
    ATKAndDamage::DestroyItem();
    // The whole board goes, with the knot and the halves under it.
    GetNode().Parent()->Destroy();
}
