#pragma once

#include "base/Dict.h"
#include "battle/Forward.h"
#include "engine/object/Node.h"

#include <deque>

/// Lends the field objects their hit-point bars and keeps those over them. An object fills and fades its bar itself.
class HPBar : public Tracked {
public:
    void Init();
    /// The bar that the object has, or a new one: in practice one with the bare number. None without a battle screen.
    Maybe<Node> GetBar(ATKAndDamage& atk);
    /// Beside its object; hidden where others leave no room.
    void UpdateBarPos(ATKAndDamage& atk);
    /// The bar goes back for others to use.
    void CloseHpBar(ATKAndDamage& atk);
    /// A practice bar stays with its object.
    void ClosePracticeHpBar(ATKAndDamage& atk);

    Ref<Node> _hpbarParent; // set by the battle screen

private:
    struct HPBarInfo {
        Ref<ATKAndDamage> owner;
        Ref<Node> hpBarObj;
        Ref<Node> practiceBar;
    };

    static bool GoesBefore(const HPBarInfo& one, const HPBarInfo& other);
    Maybe<HPBarInfo> InfoOf(const ATKAndDamage& atk);
    Maybe<Node> Take(int pool);
    static void ResetBar(Node& bar, ATKAndDamage& atk, bool bPractice);

    std::vector<HPBarInfo> _hpBarDic;
    Dict<int, std::deque<Ref<Node>>> _poolDic; // free bars, the oldest first
};
