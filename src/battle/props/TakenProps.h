#pragma once

#include "base/Dict.h"
#include "battle/Lists.h"
#include "engine/object/Routine.h"

#include <algorithm>
#include <string>

/// Keys of `PropParamDic`: how long and how well a side aims.
namespace PropParamString {
inline constexpr std::string_view _miaozhunLeftCounter = "_miaozhunLeftCounter";
inline constexpr std::string_view _miaozhunRightCounter = "_miaozhunRightCounter";
inline constexpr std::string_view _miaozhunLeftLevel = "_miaozhunLeftLevel";
inline constexpr std::string_view _miaozhunRightLevel = "_miaozhunRightLevel";
}

/// Field props that were taken and don't work at once: some wait for the turn's end, some last for turns.
///
/// Of a prop that waits the level is kept, -1 when there is none; `PropKind` tells which is whose.
class TakenProps {
public:
    int _getYuHeThisRound = -1, _getXiuFuThisRound = -1, _getShengZhangThisRound = -1, _getJiJiuThisRound = -1,
        _getInvisibleThisRound = -1, _getReboundThisRound = -1, _getZhanHunThisRound = -1, _getMoHuaThisRound = -1,
        _getXuLiPropThisRound = -1, _getMiHuanPropThisRound = -1, _getShenYuThisRound = -1, _getBaoLeiThisRound = -1;
    bool _getRecoverHpPropThisRound = false, _getXiuLiThisRound = false, _getFireRainThisRound = false,
         _getDanMuThisRound = false;
    float RecoverCOE = 0; // how well the animal that took one heals

    // --- at the turn's end, for the side that has played
    /// Something of it will show.
    bool IsDue() const;
    /// Animals of the side to move heal.
    bool CheckRecoverThisTurn() const;
    void CheckAnimation_GetProp_Rebound();
    void CheckAnimation_GetProp_Invisible(bool isLeft);
    void CheckAnimation_GetProp_Recover(const NodeList& list);
    void CheckAnimation_YuHe(const NodeList& list);
    void CheckAnimation_ShenYu(const NodeList& list);
    void CheckAnimation_XiuLi(const NodeList& list);
    void CheckAnimation_Xuli();
    void CheckAnimation_DanMu();
    void CheckAnimation_BaoLei(const NodeList& list);
    void CheckAnimation_XiuFu(const NodeList& list);
    void CheckAnimation_ShengZhang(const NodeList& list);
    void CheckAnimation_JiJiu();
    void CheckAnimaltion_GetZhanHun();
    void CheckAnimaltion_GetMoHua();
    /// The turn is over.
    void Forget();

    // --- when the lasting damage is counted, for the side that was shot at
    /// Leaves heaven's punishment to those whom it will strike. That depends on how they hang, so in a duel whoever has
    /// thrown decides it, with his account.
    void ChoosePunished(const ATKList& parts);
    int punishedTurn = -1; // the last one for which that is decided; it goes over with the account
    void CheckAnimation_TianQian(const ATKList& parts);
    void CheckAnimation_LongBaoBao(const NodeList& list);
    void CheckAnimation_MiHuan(const NodeList& list);
    std::vector<RoutineHandle> strikes; // that fall in a moment: the turn waits for them

    // --- what lasts
    void InitPropDic();
    /// The next turn has begun.
    void CountAiming();
    /// … and belongs to this side.
    void CountInvisibility(bool left);
    bool IsInvisible(bool left) const { return (left ? leftInvisibleCounter : rightInvisibleCounter) >= 0; }
    /// Turns since it vanished; -1: it is there.
    int& InvisibleCounter(bool left) { return left ? leftInvisibleCounter : rightInvisibleCounter; }
    /// The share of a hit that a side is spared because it vanished.
    float& InvisibleDamageRate(bool left) { return left ? leftInvisibleDamageRate : rightInvisibleDamageRate; }
    /// Sniper's shots that a side has left.
    int& JuJiTimes(bool left) { return left ? _leftJuJiTimes : _rightJuJiTimes; }
    void SpendSniperShot(bool left) { JuJiTimes(left) = std::max(JuJiTimes(left) - 1, 0); }
    int& JuJiLevel(bool left) { return left ? _leftJuJiLevel : _rightJuJiLevel; }

    Dict<std::string, float> PropParamDic;

private:
    int leftInvisibleCounter = -1, rightInvisibleCounter = -1;
    float leftInvisibleDamageRate = 0, rightInvisibleDamageRate = 0;
    int _leftJuJiTimes = 0, _leftJuJiLevel = 0, _rightJuJiTimes = 0, _rightJuJiLevel = 0;
};
