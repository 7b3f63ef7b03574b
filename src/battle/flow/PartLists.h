#pragma once

#include "battle/field/ATKAndDamage.h"
#include "battle/rigging/BattleFields.h"

/// Going through field objects and their parts.
namespace PartLists {

inline Maybe<ATKAndDamage> PartOf(const Ref<Node>& node) { return node ? node->Get<ATKAndDamage>() : nullptr; }
inline bool IsLivingAnimal(const ATKAndDamage& atk) { return atk._objType == ObjType::Animal && atk.Hp > 0; }
/// Whether the node carries one of these buffs.
bool HasAny(const Node& node, std::initializer_list<BuffType> buffs);
/// By more than fear: it can't throw.
bool IsBound(const Node& animal);
/// The parts of all objects, dead ones too.
ATKList Below(const NodeList& objects);
/// The lowest first.
void SortByHeight(ATKList& parts);
/// Particles above the interface, that go with its body.
void Show(ATKAndDamage& atk, int effect);
/// … and stay where they began.
void Flash(ATKAndDamage& atk, int effect);
/// A new buff that shows at once.
void Give(ATKAndDamage& atk, const ContinueDamageInfo& info);

}
