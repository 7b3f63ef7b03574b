/*
 * Works the setting screen with clicks and server replies. The fixture prepares the player first
 * and opens the screen last, so that the first drawing already has its values. The frame rate
 * changes at once and is stored in the preferences, while the switches of request 2116 and the
 * black list change only when the reply arrives.
 */
#include "engine/host/Host.h"
#include "settings/GameConfige.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

namespace {

const std::string kSwitches = "an_center/frame/SettingButtons/";

class SettingTest : public TestClient {
protected:
    SettingTest()
    {
        MeetPlayer();
        // One win out of four fights gives the 25.0% expected below.
        PlayerData::Instance().SumWin = 1;
        PlayerData::Instance().SumLose = 3;
        Open(UIID_Setting);
    }
    static bool IsOn(const std::string& button) { return Visible(kSwitches + button + "/FR_Open"); }
};

}

TEST_F(SettingTest, ShowsWhoPlays)
{
    EXPECT_EQ(Text("an_center/frame/LB_Name"), "小团子");
    EXPECT_EQ(Text("an_center/frame/LB_WinLosePercent"), "[000000] 25.0%[-]");
    EXPECT_EQ(At("an_center/frame/BT_Notice").Position(), Vec2(-415, -172)); // beside the invitations
}

TEST_F(SettingTest, TheFrameRateIsKept)
{
    Click(kSwitches + "BT_SaveMode");
    EXPECT_EQ(Host::Instance().FrameRate(), 30);
    EXPECT_FALSE(IsOn("BT_SaveMode"));
    Click(kSwitches + "BT_SaveMode");
    EXPECT_EQ(Host::Instance().FrameRate(), 60);
    EXPECT_EQ(Preferences::GetInt("FRAME_MODE"), 2);
}

TEST_F(SettingTest, SwitchesOfTheServerWaitForIt)
{
    struct Case {
        const char* button;
        int type, banned, allowed; // what the reply says for off and for on
    };
    // BT_StrangeAt runs the other way round: for it 1 means off, for the others 0 does.
    constexpr Case kCases[] = { { "BT_StrangeAt", 1, 1, 0 }, { "BT_ShopMessage", 2, 0, 1 },
        { "BT_ChestMessage", 3, 0, 1 }, { "BT_MissionMessage", 4, 0, 1 }, { "BT_TicketMessage", 5, 0, 1 } };
    for (const Case& one : kCases) {
        SCOPED_TRACE(one.button);
        const bool before = IsOn(one.button);
        Click(kSwitches + one.button);
        EXPECT_EQ(Fields(2116).Get<int>("type"), one.type);
        // The request asks for the opposite of what shows now.
        EXPECT_EQ(Fields(2116).Get<int>("is_allowed"), !before);
        EXPECT_EQ(IsOn(one.button), before);
        // Answers with the value of the new state: a BT_ShopMessage that was on gets 0 and goes
        // off.
        Reply(2116, { { "is_ban", before ? one.banned : one.allowed } });
        EXPECT_NE(IsOn(one.button), before);
    }
}

TEST_F(SettingTest, TheBlackListIsTheServers)
{
    const std::string list = "an_center/FR_BlackList/FR_List/Players/Scrollview/grid/";
    PlayerData::Instance().blackDic = { { "11", "甲" }, { "12", "乙" } };
    Click(kSwitches + "BT_BlackList");
    Click(list + "0/SP_Delete");
    EXPECT_EQ(Fields(2145).Get<int>("target_role_id"), 11);
    // The reply holds the whole list that remains, so the second player moves up to row 0 and row
    // 1 disappears.
    Reply(2145, { { "Children_1", ActionParam::List { { { "user_id", "12" }, { "user_name", "乙" } } } } });
    EXPECT_EQ(Text(list + "0/LB_PlayerName"), "乙");
    EXPECT_FALSE(At(list + "0").Parent()->Find("1"));
}
