/*
 * Picks random lines for boss skills and looks up boss stages, where several rows can share a
 * stage id and differ in difficulty. GetStageList uses the lookup by id to drop repeated stages,
 * and GetAward uses the list by id to merge rewards. The lookups refer to rows in the table,
 * whereas merged awards are copies that the caller owns.
 */
#include "tables/modes/CoopBossTables.h"
#include "core/Manager.h"
#include "util/Random.h"

Table2VEBattlePos& Table2VEBattlePos::Instance() { return Singleton<Table2VEBattlePos>::Instance(); }

Table2VEBattleSkill& Table2VEBattleSkill::Instance() { return Singleton<Table2VEBattleSkill>::Instance(); }

Table2VEBattleStage& Table2VEBattleStage::Instance() { return Singleton<Table2VEBattleStage>::Instance(); }

namespace {

std::string AnyLine(const std::string& lines)
{
    // The semicolon separates the lines, so "a;b;c" offers three and no line can contain one
    // itself.
    const std::vector<std::string> all = Text::Split(lines, ";");
    // The pick is made anew at each call, so keep the result if the same line has to appear twice.
    // The index needs at least one piece and a random number below the count.
    return all[Util::RandomRange(static_cast<int>(all.size()))];
}

}

std::string Data2VEBattleSkill::GetRamdomReadyStr() const { return AnyLine(tipsReady); }

std::string Data2VEBattleSkill::GetRamdomStartStr() const { return AnyLine(tipsStart); }

std::vector<const Data2VEBattleStage*> Table2VEBattleStage::GetStageList() const
{
    // A row stays only if it is the very row that the lookup by id finds, compared by address.
    // With stage and difficulty (7, 1), (7, 2), (8, 1) the first and third remain. Each row starts
    // another lookup, so the cost grows with the square of the table.
    return Where([this](const Data2VEBattleStage& row) { return GetDataByStageID(row.stageID).Get() == &row; });
}

IntLists Table2VEBattleStage::GetAward(int stageID, int diff) const
{
    // Filled with copies, so raising a count below leaves the table untouched. It stays empty for
    // an unknown stage.
    IntLists awards;
    for (const Data2VEBattleStage* row : GetDataListByStageID(stageID)) {
        if (diff != 0 && row->difficulty != diff) {
            continue;
        }
        for (const Ints& reward : row->reward) {
            // An entry needs an item at 0 and a count at 1. Skipping shorter ones here also keeps
            // the reads of award[0] and [1] below within bounds.
            if (reward.size() < 2) {
                continue;
            }
            // Counts of one item are not added up: {5, 10}, {6, 1} and {5, 30} become {5, 30} and
            // {6, 1}, in order of first appearance.
            const auto known = std::ranges::find(awards, reward[0], [](const Ints& award) { return award[0]; });
            if (known == awards.end()) {
                awards.push_back(reward);
            } else {
                (*known)[1] = std::max((*known)[1], reward[1]);
            }
        }
    }
    return awards;
}

Maybe<const Data2VEBattleStage> Table2VEBattleStage::GetDataByStageID(int stageID) const
{
    return First([=](const Data2VEBattleStage& row) { return row.stageID == stageID; });
}

Maybe<const Data2VEBattleStage> Table2VEBattleStage::GetDataByStageID(int stageID, int difficulty) const
{
    // Difficulty 0 is compared like any other number here; it stands for all of them only in
    // GetAward.
    return First([=](const Data2VEBattleStage& row) { return row.stageID == stageID && row.difficulty == difficulty; });
}

std::vector<const Data2VEBattleStage*> Table2VEBattleStage::GetDataListByStageID(int stageID) const
{
    return Where([=](const Data2VEBattleStage& row) { return row.stageID == stageID; });
}
