/*
 * Holds what taken props leave behind until the turn's end or for later turns. `IsDue` and
 * `Forget` walk the same `PropKind` table through member pointers, so a prop listed there is both
 * noticed and cleared. Idle levels and counters are -1, because 0 already counts as a level.
 */
#include "battle/props/TakenProps.h"

#include "battle/Shorthand.h"
#include "battle/flow/PartLists.h"
#include "battle/props/PropKind.h"

bool TakenProps::IsDue() const
{
    const auto waits = [this](const PropKind& kind) {
        return (kind.level && this->*kind.level >= 0) || (kind.taken && this->*kind.taken);
    };
    return std::ranges::any_of(PropKind::All(), waits) || CheckRecoverThisTurn();
}

bool TakenProps::CheckRecoverThisTurn() const
{
    return _getRecoverHpPropThisRound
        || std::ranges::any_of(Battle().Animals(Battle().IsLeftToMove()), [](const Ref<Node>& node) {
               const Maybe<ATKAndDamage> atk = PartLists::PartOf(node);
               return atk && atk->currentTurnRecover > 0;
           });
}

void TakenProps::Forget()
{
    for (const PropKind& kind : PropKind::All()) {
        if (kind.level) {
            this->*kind.level = -1;
        }
        if (kind.taken) {
            this->*kind.taken = false;
        }
    }
}

void TakenProps::InitPropDic()
{
    for (const std::string_view key : { PropParamString::_miaozhunLeftCounter, PropParamString::_miaozhunRightCounter,
             PropParamString::_miaozhunLeftLevel, PropParamString::_miaozhunRightLevel }) {
        PropParamDic.Set(key, -1);
    }
}

void TakenProps::CountAiming()
{
    for (const std::string_view key :
        { PropParamString::_miaozhunLeftCounter, PropParamString::_miaozhunRightCounter }) {
        // A count of 6 ends on the seventh call, at -1, and then stays there.
        if (const Maybe<float> counter = PropParamDic.Find(key); counter && *counter >= 0) {
            *counter -= 1;
        }
    }
}

void TakenProps::CountInvisibility(bool left)
{
    int& counter = InvisibleCounter(left);
    // From 0, the first call leaves 1 and the side stays hidden; the second reaches 2 and ends it.
    if (counter >= 0 && ++counter > 1) {
        counter = -1;
        InvisibleDamageRate(left) = 0;
    }
}
