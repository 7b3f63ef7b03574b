/*
 * Walks the chain of stages in the order in which they are played and compares the tables with
 * each other: power never falls, fits the enemy's formation, and new animals keep coming up to
 * stage 24.
 */
#include "core/player/PlayerPower.h"
#include "tests/battle/BattleFixture.h"

class StageContentTest : public BattleFixture { };

TEST_F(StageContentTest, EachStageNamesItsPowerAndBringsANewAnimal)
{
    std::set<int> met;
    int asked = 0;
    int layout = 0;
    constexpr uint32_t kAllMet = 24; // the chapters after it bring no new ones
    // A nextid of 0 ends the walk. A negative one is raised to 0 first, since -1 as an unsigned id
    // would be 4294967295 and the walk would go on.
    for (uint32_t id = 1; id != 0; id = static_cast<uint32_t>(std::max(0, TableStage::Instance()[id]->nextid))) {
        const DataStage& stage = *TableStage::Instance()[id];
        EXPECT_GE(stage.need_power, asked) << id << " asks for less than the stage before";
        asked = stage.need_power;
        if (stage.type != static_cast<int>(GameType::Stage_tree)) {
            continue;
        }
        const std::string& formation = TableStage_tree::Instance()[id]->right_formation;
        EXPECT_EQ(stage.need_power, PlayerPower::Instance().GetFormationPower(formation, 0)) << id;
        const size_t before = met.size();
        const auto units = Util::GetJosnToFormationData(formation);
        // Stage 2 is excused and may repeat the formation of stage 1.
        EXPECT_TRUE(units->formationID != layout || id == 2) << id << " hangs up as the stage before";
        layout = units->formationID;
        for (const auto& [place, animal] : units->actorsDic) {
            met.insert(animal->typeId);
        }
        EXPECT_TRUE(met.size() > before || id >= kAllMet) << id;
    }
    EXPECT_EQ(met.size(), 30u);
}
