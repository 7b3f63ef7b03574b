/*
 * Pushes a handmade login snapshot and checks what it fills in and which requests it sets off. The
 * fixture prepares a valid snapshot, and each test changes single texts by their place before
 * Write turns it into bytes. The player, the managers and the network writer are filled from this
 * one message, after which the client fetches the rest. The first stage list then completes the
 * login.
 */
#include "protocol/account/Snapshot.h"
#include "core/player/EventRecords.h"
#include "core/player/GuildRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/UnitData.h"
#include "features/collections/BeastManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/role/LeadManager.h"
#include "features/shops/BonemarketManager.h"
#include "settings/GameDefines.h"
#include "tables/events/CalendarTables.h"
#include "tables/room/UnitTables.h"
#include "tests/core/TableRows.h"
#include "tests/net/MessageFixture.h"
#include "tests/protocol/SnapshotBytes.h"

namespace {

class Snapshot : public MessageFixture {
protected:
    // The rows loaded here have the ids of the unit and the board below, so that both records
    // refer to something that the tables know.
    Snapshot()
    {
        LoadRows(TableAnimals::Instance(), { { { 0, "10001" } } });
        LoadRows(TableBoards::Instance(), { { { 0, "10010" } } });
        snapshot.units = {
            WireBytes().Int(10001).Int(5).Int(2).Int(30).Text("").Text("1,2").Int(0).Int(0).Text("").Long(0).Int(0)
        };
        snapshot.boards = { WireBytes().Int(10010).Int(6).Int(1).Int(3).Text("").Text("") };
        snapshot.seasons = { WireBytes().Int(1).Int(2).Int(3) };
        // Places count from 1 as in the layout, so index 16 is the sixteenth value. What isn't set
        // here carries its own place as its value.
        snapshot.texts[16] = "session";
        snapshot.texts[88] = "500;3100";
        snapshot.texts[79] = "5,x,7";
        snapshot.texts[80] = "1"; // fewer counts than goods
        snapshot.texts[172] = "3,1;4,0";
        // The flag is static and would still be true after an earlier test's login.
        Action10002::LOGIN_OKAY = false;
    }

    SnapshotBytes snapshot;
};

}

TEST_F(Snapshot, FillsThePlayerAndFetchesTheRest)
{
    Push(10002, snapshot.Write());
    const PlayerData& player = Player();
    // Most of the expected numbers are places in the layout: the ID is the sixth value, Money the
    // fifteenth, expState the last. A field that was skipped or read twice would shift those after
    // it and show up here.
    EXPECT_EQ(player.ID, 6);
    EXPECT_EQ(player.Diamond, 7);
    EXPECT_EQ(player._newActorDic.Get(10001)->level, 5);
    EXPECT_EQ(player._newBoardDic.Get(10010)->pieceCount, 3);
    EXPECT_EQ(player.Exp, 11);
    EXPECT_EQ(player.Name, "13");
    EXPECT_EQ(player.Money, 15);
    EXPECT_EQ(player.SumOnlineMinutes, 23);
    EXPECT_EQ(player.seasons[0]->season_grade, 3);
    EXPECT_EQ(player.RegisteTimeData, 25);
    EXPECT_TRUE(player.isNewbeeFinished(500) && player.isNewbeeFinished(3100));
    // The text 5,x,7 keeps three goods, with id 0 for the unreadable one. The only count, 1,
    // belongs to the first.
    EXPECT_EQ(player.ShopGoodsList.size(), 3u);
    EXPECT_EQ(player.ShopGoodsList[0]->BuyTimesToday, 1);
    EXPECT_EQ(player.ShopGoodsList[1]->id, 0);
    EXPECT_EQ(player.LastGetHairTime.Ticks(), 106);
    EXPECT_TRUE(player.HasGetQuestAward);
    EXPECT_EQ(player.GrowFundDic.Get(3), 1);
    EXPECT_EQ(player.expState, 201);
    EXPECT_EQ(GameDefines::ServerIP_Port, "101");
    EXPECT_EQ(NetWriter::Instance().UserID(), 6u);
    EXPECT_EQ(NetWriter::Instance().SessionID(), "session");

    const std::vector<int> actions = Actions();
    ASSERT_GT(actions.size(), 40u);
    // The order matters only for the first two requests. The five below must each be sent once,
    // wherever they stand.
    EXPECT_EQ(std::vector(actions.begin(), actions.begin() + 2), (std::vector { 2195, 2087 }));
    for (const int action : { 2034, 2018, 2103, 10016, 2010 }) {
        EXPECT_EQ(std::count(actions.begin(), actions.end(), action), 1) << action;
    }
}

TEST_F(Snapshot, TheFirstStageListFinishesTheLogin)
{
    Push(10002, snapshot.Write());
    const auto reports = [&] {
        const std::vector<int> actions = Actions();
        return std::count(actions.begin(), actions.end(), 10020);
    };
    // The second round answers the stage list again: the login stays complete and report 10020
    // isn't sent twice.
    for (int i = 0; i < 2; ++i) {
        Reply(2034, WireBytes().Int(0).Int(0));
        EXPECT_TRUE(Action10002::LOGIN_OKAY);
        EXPECT_EQ(reports(), 1);
    }
}

TEST_F(Snapshot, FillsTheManagers)
{
    Push(10002, snapshot.Write());
    // These too are places; the ratio comes from the float at place 135.
    EXPECT_EQ(LeadManager::Instance().talentStep, 120);
    EXPECT_EQ(LeadManager::Instance().loginGetTitleId, 200);
    EXPECT_EQ(BonemarketManager::Instance().boneRatio, 135);
    EXPECT_EQ(BonemarketManager::Instance().boneAddMoney, 143);
    EXPECT_EQ(BeastManager::Instance().lotteryScore, 186);
}

TEST_F(Snapshot, AMemberFetchesHisGuildsWar)
{
    // The guild is there before the snapshot arrives, so that this login is a member's.
    Player().myGuildData = MakePtr<PlayerData::GuildData>();
    Player().myGuildData->id = 9;
    Push(10002, snapshot.Write());
    const struct {
        GuildWarManager::BattleStatus phase;
        std::vector<int> asked;
    } cases[] = { { GuildWarManager::BattleStatus::Enrolling, { 2506, 2165, 2505, 2501, 2501, 2501 } },
        { GuildWarManager::BattleStatus::Fighting, { 2165, 2505, 2501, 2501 } } };
    for (const auto& each : cases) {
        // Marks where this round begins, since sent also holds the requests of the login and of
        // the earlier round.
        const auto before = static_cast<ptrdiff_t>(sent.size());
        Reply(2510, WireBytes().Int(static_cast<int>(each.phase)));
        Reply(2505, WireBytes().Int(1).Int(2).Int(8).Int(9));
        const std::vector<int> actions = Actions();
        // While guilds enroll, 2506 is asked for as well, and 2501 three times instead of twice.
        EXPECT_EQ(std::vector(actions.begin() + before, actions.end()), each.asked);
    }
}

TEST_F(Snapshot, ABadOrEmptySideTextCostsOnlyItself)
{
    // Gives the player a chest first, so that the empty list below shows that the empty texts
    // removed it.
    Player().UpdateUnitChestTimeDataList("0", "1003", 0);
    snapshot.texts[78] = snapshot.texts[83] = SnapshotBytes::kNothing; // the chests
    // An empty entry is dropped together with its count, unlike the x of the fixture: 5 and 7
    // remain, and 7 has the count 3, not 2.
    snapshot.texts[79] = "5,,7";
    snapshot.texts[80] = "1,2,3";
    snapshot.texts[172] = "3,x;4,1";
    // Each text mixes broken entries with a good one; 8 must survive from x,8.
    snapshot.texts[197] = "x,8"; // the funds
    snapshot.texts[198] = "y;1|8;z,1";
    Push(10002, snapshot.Write());
    const PlayerData& player = Player();
    EXPECT_TRUE(player.UnitChestIDList.empty());
    ASSERT_EQ(player.ShopGoodsList.size(), 2u);
    EXPECT_EQ(player.ShopGoodsList[1]->BuyTimesToday, 3);
    EXPECT_EQ(player.GrowFundDic.Get(4), 1);
    EXPECT_EQ(player.FateIdList, std::vector { 8 });
    EXPECT_GT(Actions().size(), 40u) << "the login went on";
}

TEST_F(Snapshot, FundsAreOnSaleFromThisServersOpeningOn)
{
    LoadRows(TableMainActivity::Instance(), { { { 0, "8" }, { 5, "2" }, { 8, "1" } } });
    const DateTime now = DateTime::UtcNow();
    GameDefines::serverOpenTime = now; // of the server that was played before
    // Place 19 is an int64, which Write makes from the text, so the ticks are passed as digits.
    snapshot.texts[19] = std::to_string(now.Ticks());
    snapshot.texts[197] = "8";
    snapshot.texts[198] = SnapshotBytes::kNothing;
    Push(10002, snapshot.Write());
    // The snapshot names fund 8 and its row is loaded, yet with a server that opens at this very
    // moment the list must stay empty.
    EXPECT_TRUE(Player().FateIdList.empty());
}
