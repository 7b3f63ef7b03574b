/*
 * Checks the messages about stages: the list, the end of a battle and the income of pets. Each
 * test sends a request through NetManager, looks at its parameters, answers it with handmade bytes
 * and reads the player's data. Lists come with their count first, and records that carry their
 * size can grow without disturbing what follows.
 */
#include "core/events/Stages.h"
#include "core/player/PetRecords.h"
#include "core/player/StageRecords.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/StageRequests.h"
#include "net/requests/UnitRequests.h"
#include "tests/net/MessageFixture.h"

namespace {

class StageMessages : public MessageFixture {
protected:
    // One stage's record: its id, three stars as text, then three counts, of which the last is
    // read back as eliteBuyCount.
    static WireBytes Stage(int id, std::string_view stars)
    {
        return WireBytes().Int(id).Text(stars).Int(1).Int(2).Int(3);
    }
};

}

TEST_F(StageMessages, TheStageListFillsThePlayer)
{
    Player().InitDatas();
    Listener updated(EID_Stages_Update);
    NetManager::RequestStages();
    EXPECT_TRUE(sent.back().param.Get<int>("hangUpStageID") == 0 && sent.back().hasLoading);
    const int64_t start = DateTime(2030, 1, 2).Ticks();
    Reply(2034,
        WireBytes()
            .Int(3)
            .Record(Stage(4, "1,1,1"))
            .Record(Stage(5, "1,0,1").Int(77)) // a field that this client doesn't know
            .Record(Stage(9001, "1,1,0"))
            .Int(2)
            .Record(WireBytes().Int(4).Long(1).Long(2))
            .Record(WireBytes().Int(5).Long(start).Long(0)));
    // Common and elite stages have separate maxima, so 9001 doesn't hide 5. Stage 5 lacks its
    // second star, which leaves 4 as the highest with three.
    const auto& stages = *Player().stageInfo;
    EXPECT_EQ(stages.commonMaxStageId, 5);
    EXPECT_EQ(stages.commonMaxThreeId, 4);
    EXPECT_EQ(stages.eliteMaxStageId, 9001);
    EXPECT_EQ(Player().GetStage(5)->eliteBuyCount, 3);
    EXPECT_EQ(stages.curHangUpStageID, 5);
    EXPECT_EQ(stages.startHangUpDataTime.Ticks(), start);
    EXPECT_EQ(updated.Count(), 1);

    // An empty answer is a full one too: the old entries go, and the current stage falls back to
    // 1.
    Reply(2034, WireBytes().Int(0).Int(0));
    EXPECT_TRUE(Player().hangUpInfos.empty());
    EXPECT_EQ(stages.curHangUpStageID, 1);
}

TEST_F(StageMessages, AWonStageReportsAndPays)
{
    // Starts from level 1 without experience, so the total below comes from the reply alone.
    Player().SetRoleInfo("", "", "", 1, 0);
    NetManager::RequestStageEnd(9001, 111, 20, 30, {});
    EXPECT_EQ(Actions(), (std::vector { 2035, 2216 })) << "the battle's summary follows";
    EXPECT_EQ(sent.front().param.Get<int>("stageType"), 2);
    Ptr<ActionResult> result;
    // The callback has to be in place before the reply comes, and it keeps the result for the
    // checks after it.
    sent.front().package->Action->AddCallback([&](Ptr<ActionResult> r) { result = r; });
    Reply(2035, WireBytes().Long(5'000'000'000).Long(7).Int(0).Int(1).Record(WireBytes().Int(80001).Int(30)));
    // Five thousand million doesn't fit into 32 bits, so a narrower field would show here.
    EXPECT_EQ(Player().Exp, 5'000'000'000);
    EXPECT_EQ(Player().Money, 7);
    EXPECT_EQ(result->GetList()[0].Get<int>("itemCount"), 30);
}

TEST_F(StageMessages, PetsBringIncomeInGroups)
{
    NetManager::RequestGetAnimalHangUpAward({ 7, 9 });
    // The ids are numbered from 0, so the second one, 9, is TypeId_1.
    EXPECT_EQ(sent.back().param.Get<int>("TypeId_1"), 9);
    const WireBytes piece = WireBytes().Long(5).Float(0.5f).Int(60).Int(10).Float(2).Long(6);
    // Two groups follow: pet 7 with two pieces, then pet 9 with one. Each group has its own count,
    // and a wrong one would make the reader take a piece for the next pet's id.
    Reply(2801, WireBytes().Int(2).Int(7).Int(2).Record(piece).Record(piece).Int(9).Int(1).Record(piece));
    EXPECT_EQ(Player().actorHangupMoneyDic.Get(7).size(), 2u);
    EXPECT_EQ(Player().actorHangupMoneyDic.Get(9)[0]->moneyGain, 60);
}
