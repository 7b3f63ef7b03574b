#pragma once

#include "base/Dict.h"
#include "util/Witness.h"

enum class RedPointType : int {
    Null = 0,
    BagGemIsComposition = 1,
    FormationNullWear = 2,
    UnitLevelUp = 3,
    UnitAbility = 4,
    UnitStarOrChange = 5,
    UnitEquipStrong = 6,
    EquipBreak = 7,
    ActorBadge = 8,
    Treasure = 9,
    Clothes = 10,
    Talent = 11,
    Book = 12,
    MakeStone = 13,
    LevelStone = 14,
    StarProp = 15,
    BeastBattle = 16,
    BeastPiece = 17,
    BeastWards = 18,
    BeastLottery = 19,
};

/// Which red points have an answer.
namespace QoMask {

inline int64_t mask = 0;
inline bool Has(RedPointType type) { return mask >> static_cast<int>(type) & 1; }
inline void Add(RedPointType type) { mask |= int64_t { 1 } << static_cast<int>(type); }
inline void Rest() { mask = 0; }

}

/// Remembers the answers of costly red-point tests until the next message of the server that may change them.
namespace DataCache {

inline Dict<int, bool> redPointDic;
inline void Add(RedPointType type, bool bShow)
{
    QoMask::Add(type);
    redPointDic.Set(static_cast<int>(type), bShow);
}
inline bool Get(RedPointType type) { return redPointDic.Get(static_cast<int>(type)); }
inline void Reset()
{
    redPointDic.Clear();
    QoMask::Rest();
}

/// The remembered answer, or that of `test`. Who wants to know why it holds gets a fresh one.
template <class F> bool Ask(RedPointType type, F&& test)
{
    if (Witness::Notes()) {
        return test();
    }
    if (!QoMask::Has(type)) {
        Add(type, test());
    }
    return Get(type);
}

}
