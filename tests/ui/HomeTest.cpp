#include "screens/main/UI_Main.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "util/Language.h"

namespace {

constexpr int kChest = 2129, kCoins = 2801; // requests

class HomeTest : public TestClient {
protected:
    static Node& Pet(int animal)
    {
        return At(Format("an_center/bg_parent/ScrollView/ScrollViewScaleCtrl/Pets/{0}/{0}", animal));
    }
    static std::string Shown(std::string_view grid)
    {
        std::string names;
        Node& parent = At(grid);
        for (size_t i = 0; i < parent.ChildCount(); ++i) {
            names += parent.Child(i)->Active() ? parent.Child(i)->Name() + " " : "";
        }
        return names;
    }
};

}

TEST_F(HomeTest, ButtonsComeWithTheLevel)
{
    MeetPlayer(1);
    Open(UIID_Main);
    EXPECT_EQ(Shown("an_bottom_left/LeftBottomButtonsPanel/ButtonGrid"), "BT_Friend ");
    EXPECT_TRUE(Visible("an_bottom_right/FR_Buttons/BT_Book/Lock"));
    PlayerData::Instance().Level = 32;
    Close(UIID_Main);
    Open(UIID_Main);
    EXPECT_EQ(Shown("an_bottom_left/LeftBottomButtonsPanel/ButtonGrid"), "BT_Friend BT_Guild BT_GVG BT_Bone ");
    EXPECT_FALSE(Visible("an_bottom_right/FR_Buttons/BT_Book/Lock"));
}

TEST_F(HomeTest, AnimalsHandOverTheirCoins)
{
    MeetPlayer();
    Open(UIID_Main);
    Step(2); // bubbles pop up after a second
    ASSERT_TRUE(Pet(10028).Find("Award")->ActiveInTree());
    Click("an_center/bg_parent/ScrollView/ScrollViewScaleCtrl/Pets/10028/10028/Award");
    EXPECT_EQ(Fields(kCoins).Get<int>("TypeId_0"), 10028);
    const ActionParam fresh { { "startTime", Util::GetCurrentDateTime() }, { "stepLength", 60.f },
        { "moneyGain", 120 } };
    const ActionParam pet { { "typeId", 10028 }, { "pieces", ActionParam::List { fresh } } };
    Reply(kCoins, { { "pets", ActionParam::List { pet } } });
    EXPECT_FALSE(Pet(10028).Find("Award/SP_Gold")->Active());
}

TEST_F(HomeTest, OneChestAtATimeIsUnlocked)
{
    const std::string chests = "an_bottom_left/LeftBottomButtonsPanel/FR_Chests/";
    MeetPlayer();
    Open(UIID_Main);
    EXPECT_TRUE(Visible(chests + "0/BT_Opened"));
    EXPECT_EQ(Text(chests + "1/BT_Openning/Label").substr(0, 5), "01:59");
    EXPECT_TRUE(Visible(chests + "2/BT_Wait"));
    EXPECT_TRUE(Visible(chests + "3/BT_Empty"));
    EXPECT_EQ(UI_Main::GetSkipFee(1), 24); // a diamond for every five minutes that were begun

    Click(chests + "2/BT_Wait");
    EXPECT_FALSE(Visible("an_center/Fr_OpenChest/BT_Unlock"));
    Click("an_center/Fr_OpenChest/BT_Close");
    Click(chests + "0/BT_Opened");
    EXPECT_EQ(Fields(kChest).Get<int>("type"), 4);
    Reply(kChest, { { "unit_chest_timedata_str", "0,0,0,0" }, { "unit_chest_id_str", "0,0,1003,0" } });
    EXPECT_TRUE(Visible(chests + "0/BT_Empty"));
    Click(chests + "2/BT_Wait");
    Click("an_center/Fr_OpenChest/BT_Unlock");
    EXPECT_EQ(Fields(kChest).Get<int>("type"), 1);
}

/// Taps on what isn't there yet get an answer.
TEST_F(HomeTest, UnbuiltScreensSaySo)
{
    MeetPlayer();
    Open(UIID_Main);
    Click("an_bottom_right/FR_Buttons/BT_Bag");
    EXPECT_EQ(Top(), UIID_Main);
    bool said = false;
    for (const Ref<Label>& label : UIFactory::Instance().root().AllBelow<Label>(false)) {
        said = said || label->Text() == Util::GetLanguageStr(20400);
    }
    EXPECT_TRUE(said);
}
