#pragma once

#include "core/Manager.h"

#include <string>
#include <vector>

class DataStage;

/// What a stage may ask beside the victory. Each comes with a number: the N, or the animal.
enum class PVEBattleMission : int {
    Null = 0,
    不使用某动物过关 = 1,
    使用某动物完成最后一击 = 2,
    N回合内结束战斗 = 3,
    坚持N回合 = 4,
    至少剩余N个动物 = 5,
    完成N次绳结破坏 = 6,
    完成N次绳子破坏 = 7,
    完成N次棍子破坏 = 8,
    完成N次2杀 = 9,
    完成N次3杀 = 10,
    完成N次4杀 = 11,
    完成N次5杀 = 12,
    完成N次6杀 = 13,
    每个动物最多只使用N次 = 14,
    累计造成N点伤害 = 15,
};

/// The three stars of a stage: one for the victory, one for each of its targets, judged by the running battle's
/// counters.
class PVEMissionManager : public SystemBasis<PVEMissionManager> {
public:
    static constexpr int kNoProgress = -1;

    /// Fills the three lists anew. Battles that have no targets leave them as they are.
    void CheckStageMission(int stageID);
    bool bTargetAchieve(int type, int param) const;
    /// Also tells how far the player has come.
    bool bLightTarget(int type, int param, int& curParam) const;

    /// A target in the player's language, counted from 0 without the victory; empty when the stage has no such target.
    static std::string TargetText(const DataStage& stage, size_t target);

    std::vector<int> stars; // 1 or 0: the victory, then each target
    std::vector<int> displayStars; // the same for the battle screen, where the victory's star always shows
    std::vector<int> progressList; // of each target; `kNoProgress` when there is nothing to count
};
