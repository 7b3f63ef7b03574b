/*
 * Sends typed commands through GMCommands and checks the requests that the test client records
 * instead of a server.
 */
#include "app/GMBox.h"

#include "core/player/PlayerProfile.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

using GMBoxTest = TestClient;

TEST_F(GMBoxTest, CommandsCarryThePlayersId)
{
    PlayerProfile::Instance().ID = 42;
    // A 0 in front gives way to the id, while a command without one gets it at the end.
    for (const auto& [typed, wanted] :
        { std::pair("0;diamondadd;100", "42;diamondadd;100"), { "tableitem;5", "tableitem;5;42" } }) {
        GMCommands::Send(typed);
        EXPECT_EQ(sent.back().fields.Get<std::string>("str_gm_command"), wanted);
    }
}

TEST_F(GMBoxTest, SkipsOnlyStagesThatExist)
{
    MeetPlayer();
    // Drops what meeting the player may have sent, as the refused commands must leave the list
    // empty.
    sent.clear();
    EXPECT_FALSE(GMCommands::SkipStages("3"));
    EXPECT_FALSE(GMCommands::SkipStages("1,x"));
    EXPECT_FALSE(GMCommands::SkipTower("x"));
    EXPECT_TRUE(sent.empty());

    EXPECT_TRUE(GMCommands::SkipStages("1,3"));
    EXPECT_TRUE(GMCommands::SkipStages("2,9001"));
    std::vector<int> stages;
    for (const Request& request : sent) {
        if (request.action == 2035) {
            stages.push_back(request.fields.Get<int>("stage_id"));
        }
    }
    EXPECT_EQ(stages, (std::vector { 1, 2, 3, 9001 }));
}
