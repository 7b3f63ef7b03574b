#pragma once

#include "engine/object/Node.h"

enum class DamageAttributeType : int;
enum class EFloatDamageType : int {
    start = 0,
    normal = 1,
    back_crit = 2,
    x2 = 3,
    limitAttack = 4,
    limitTrundle = 5,
    recover = 6,
    money_add = 7,
};

class FloatDamageItem;

/// The numbers that rise from what was hit, healed or earned. They are used again and again.
class FloatDamage : public Component {
public:
    /// `bornWorldPos` counts without a target. The offsets say how far it drifts and rises, in design pixels.
    static Maybe<FloatDamageItem> Spawn(int nDamage, float decraseRate, EFloatDamageType type,
        DamageAttributeType attributeType, Vec2 bornWorldPos, float xOffset, float yOffset, Maybe<Node> target);
    /// The battle's view has moved: each number goes on with its target, clear of other words and of those that came
    /// before it.
    static void Follow();
    /// A number has faded.
    static void RecyleFloatWord(FloatDamageItem& item);
    /// Numbers on the screen, in the order in which they came.
    static const std::vector<Ref<FloatDamageItem>>& ActiveDamages();

private:
    using Items = std::vector<Ref<FloatDamageItem>>;

    static FloatDamage& Instance();
    Maybe<FloatDamageItem> Take(EFloatDamageType type);

    Dict<EFloatDamageType, Items> _free; // the last one is used first
    Items active_damagesList;
};
