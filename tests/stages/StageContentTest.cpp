#include "core/player/PlayerPower.h"
#include "tests/battle/BattleFixture.h"

class StageContentTest : public BattleFixture { };

TEST_F(StageContentTest, EachStageNamesItsPowerAndBringsANewAnimal)
{
    std::set<int> met;
    int asked = 0;
    int layout = 0;
    for (uint32_t id = 1; id <= 24; ++id) {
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
        EXPECT_TRUE(units->formationID != layout || id == 2) << id << " hangs up as the stage before";
        layout = units->formationID;
        for (const auto& [place, animal] : units->actorsDic) {
            met.insert(animal->typeId);
        }
        EXPECT_TRUE(met.size() > before || id == 24) << id; // the last one gathers the strongest
    }
    EXPECT_EQ(met.size(), 30u);
}
