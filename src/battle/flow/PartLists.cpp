/*
 * Asks field objects about their buffs, gathers and orders their parts, and puts effects and buffs
 * on them. `Below` turns objects into a list of parts, which `SortByHeight` can then reorder in
 * place. Nothing is remembered between calls.
 */
#include "battle/flow/PartLists.h"

#include "battle/flow/GameManager.h"
#include "battle/rigging/FormationBuilder.h"
#include "services/ParticleManager.h"

namespace PartLists {

bool HasAny(const Node& node, std::initializer_list<BuffType> buffs)
{
    return std::ranges::any_of(buffs, [&](BuffType buff) { return GameManager::IsObjGetBuff(node, buff); });
}

bool IsBound(const Node& animal)
{
    return HasAny(animal, { BuffType::冰块, BuffType::睡眠, BuffType::迷幻, BuffType::牢笼 });
}

ATKList Below(const NodeList& objects)
{
    ATKList parts;
    for (const Ref<Node>& object : objects) {
        // A null object adds nothing. Parts stand in the order in which they are first found,
        // since a later sighting is dropped.
        for (const Ref<ATKAndDamage>& atk : object ? object->AllBelow<ATKAndDamage>() : ATKList()) {
            if (std::ranges::count(parts, atk) == 0) { // bosses stand in their list twice
                parts.push_back(atk);
            }
        }
    }
    return parts;
}

void SortByHeight(ATKList& parts)
{
    std::ranges::sort(parts, [](const Ref<ATKAndDamage>& a, const Ref<ATKAndDamage>& b) {
        return FormationBuilder::sortTransList(a->GetNode(), b->GetNode());
    });
}

void Show(ATKAndDamage& atk, int effect)
{
    ParticleManager::Instance().CreateParticleEffect(atk.GetBodyTrans(), effect, true, false, true);
}

void Flash(ATKAndDamage& atk, int effect)
{
    ParticleManager::Instance().CreateParticleEffect(atk.GetBodyTrans(), effect, false, false, true);
}

void Give(ATKAndDamage& atk, const ContinueDamageInfo& info)
{
    // The part has to hold the buff before its effect is checked.
    atk.AddContinueDamage(info);
    atk.CheckEff(info._buffType);
}

}
