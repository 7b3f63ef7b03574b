/*
 * Adds a freeze to the hit of ice weapons. takeDamage goes through HitAndFreeze, which asks
 * CanAddBuff, deals the hit, and calls AddBuff with the turns from the virtual GetEffCount. The
 * block then hides, while a subclass may call HitAndFreeze alone to fly on.
 */
#include "battle/weapons/animals/IceWeapons.h"

#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"

void BingKuai::takeDamage(ATKAndDamage& enemy)
{
    HitAndFreeze(enemy);
    Hide();
}

void BingKuai::HitAndFreeze(ATKAndDamage& enemy)
{
    const bool freezes = CanAddBuff(enemy); // before the hit, which may break old ice
    Weapon::takeDamage(enemy);
    if (freezes) {
        AddBuff(enemy, GetEffCount());
    }
}

bool BingKuai::CanAddBuff(ATKAndDamage& target) { return !GameManager::IsObjGetBuff(target.GetNode(), BuffType::冰块); }

void BingKuai::AddBuff(ATKAndDamage& target, int counts)
{
    AudioManager::Instance().play(AudioFile::Mushroom_BeAttacked);
    // The sound is for whatever was hit, the ice for animals alone.
    if (target.Kind() != ObjType::Animal) {
        return;
    }
    const int penguin = PlaceOf(Species::Penguin);
    std::vector<ContinueDamageInfo>& infos = target.GetContinueDamageInfoList();
    // A freeze entry still in the list is renewed in turns and source instead of doubled; its
    // damage stays.
    if (const auto old = std::ranges::find(infos, BuffType::冰块, &ContinueDamageInfo::_buffType); old != infos.end()) {
        old->_damageCounts = counts;
        old->_tFromAniPosID = penguin;
    } else {
        target.AddContinueDamage({ ._buffType = BuffType::冰块,
                                     ._damage = GetBingDongDamage(target),
                                     ._damageCounts = counts,
                                     ._tFromAniPosID = penguin },
            false);
    }
    target.CheckEff(BuffType::冰块);
}

float XueQiu::Get伤害增幅(ATKAndDamage& enemyATK)
{
    return Weapon::Get伤害增幅(enemyATK) + UpStarAbilityManager::Instance().GetQiEDamage(enemyATK);
}

int XueQiu::GetEffCount()
{
    const int alive = AliveOn(!IsAttackerLeft());
    // One living enemy gives 2 turns, two or three give 3, four or more give 4, and so does none.
    return alive == 1 ? 2 : alive == 2 || alive == 3 ? 3 : 4;
}
