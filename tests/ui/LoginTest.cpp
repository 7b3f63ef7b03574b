/*
 * Drives the login and register screens through a test client and checks what is shown, which
 * screen is on top and what is sent. SendServers plays the arrival of the server list, on which
 * the login screen picks a server or goes on by itself. Saved preferences decide much of the path:
 * agreed terms together with a login mode let the player pass straight to the register screen, so
 * the tests set them before Open.
 */
#include "core/EventManager.h"
#include "core/events/Account.h"
#include "engine/controls/InputField.h"
#include "engine/storage/Files.h"
#include "net/NetHelper.h"
#include "protocol/account/RecentLogin.h"
#include "protocol/account/ServerList.h"
#include "settings/GameDefines.h"
#include "tests/ui/TestClient.h"

namespace {

class LoginTest : public TestClient {
protected:
    static void SendServers(int state = 1)
    {
        auto list = MakePtr<EventParamServerListUpdate>();
        for (int id = 1; id <= 2; ++id) {
            ServerData server;
            server.id = id;
            server.name = Format("云岛{0}", id);
            // Only the second server has weight, so it is the one offered when nothing else
            // decides. The blocks get the ids 10 and 20.
            server.sectionWeight = id == 2 ? 1 : 0;
            server.maintain_str = "在修绳子";
            BlockData block;
            block.id = 10 * id;
            block.block_name = Format("第{0}朵云", id);
            block.block_state = state;
            block.block_weight = 1;
            server.AddBlock(block);
            list->servers.push_back(server);
        }
        EventManager::Instance().SendEvent(EID_UpdateServerList, list);
        Step(0.1f);
    }
};

}

TEST_F(LoginTest, OffersTheServerOfTheLastTime)
{
    Open(UIID_Login);
    SendServers();
    EXPECT_EQ(Text("main/cur_server/LB_Name"), "第2朵云"); // only its group has any weight
    RecentLogin::Add(10, 100);
    SendServers();
    EXPECT_EQ(Text("main/cur_server/LB_Name"), "第1朵云");
}

TEST_F(LoginTest, NobodyEntersWithoutTheTerms)
{
    Open(UIID_Login);
    SendServers();
    // Taken before the first tap, because the second has to hit the same spot of the screen
    // whatever has opened there.
    const Vec2 start = Interface::ToScreen(Interface::Root().ToLocal(At("main/BT_Start").WorldPosition()));
    for (int tap = 0; tap < 2; ++tap) { // quick ones: the second falls on the notice's button
        Input::FingerDown(0, start);
        Step(0.06f);
        Input::FingerUp(0, start);
        Step(0.1f);
    }
    // The second finger went down 0.16 s and up 0.22 s after the first came down, and that must
    // not close the notice.
    EXPECT_EQ(Top(), UIID_Login);
    EXPECT_TRUE(Visible("UI_Tips/AN_CENTER/Fr_Okay"));
    Step(0.1f); // it is answered as soon as anybody can mean it
    Click("UI_Tips/AN_CENTER/Fr_Okay/BT_Okay");
    Click("AN_BOTTOM/BT_Toggle/Toggle");
    Click("main/BT_Start");
    EXPECT_EQ(Top(), UIID_Register);
}

TEST_F(LoginTest, WhoHasBeenHereGoesStraightOn)
{
    struct Case {
        bool changesServer;
        int state;
        EUIResID top;
    };
    // The order matters: the flag is set for the first case only, and the third can reach the
    // register screen only if it has been used up by then. State 3 holds the player back with the
    // server's maintenance text, state 2 doesn't.
    constexpr Case kCases[] = { { true, 1, UIID_Login }, { false, 3, UIID_Login }, { false, 2, UIID_Register } };
    Preferences::SetInt("user_privacy_agreed", 1);
    Preferences::SetInt("login_mode", 100);
    for (const Case& one : kCases) {
        if (one.changesServer) {
            Preferences::SetInt("relogin_changeserver", 1);
        }
        Open(UIID_Login);
        SendServers(one.state);
        EXPECT_EQ(Top(), one.top) << one.state;
    }
    EXPECT_EQ(Text("UI_Tips/AN_CENTER/Fr_Okay/LB_Content"), "在修绳子");
    EXPECT_EQ(Sent().back(), 10001); // as a guest again
}

TEST_F(LoginTest, AServerThatIsGoneIsChosenAnew)
{
    // No server in the list has a block 99, so the saved login mode is dropped and the player must
    // choose.
    RecentLogin::Add(99, 100);
    Preferences::SetInt("login_mode", 100);
    Preferences::SetInt("user_privacy_agreed", 1);
    Open(UIID_Login);
    SendServers();
    EXPECT_EQ(Top(), UIID_Login);
    EXPECT_FALSE(Preferences::HasKey("login_mode"));
    Click("server_list/FR_List/grid/1");
    Click("server_list/FR_Server/grid/FR_Common/common_parent/,0,10");
    EXPECT_FALSE(Visible("server_list"));
    EXPECT_EQ(Text("main/cur_server/LB_Name"), "第1朵云");
}

TEST_F(LoginTest, RemembersFourServersAlsoFromTheOlderForm)
{
    ServerData server;
    server.ip = "host:1";
    server.blocks.resize(1);
    server.blocks[0].id = 10;
    server.blocks[0].block_id = 7;
    const auto remembered = [&] {
        std::string all;
        for (const RecentLoginBase& entry : RecentLogin::Read({ server })) {
            all += Format("{0}/{1} ", entry.key, entry.login_platform_id);
        }
        return all;
    };
    // A comma splits address and block, a semicolon the entries. Only the first matches the server
    // above: its block_id 7 becomes id 10, with -1 because this form names no login platform.
    Preferences::SetString("lastServerIp", "host:1, 7;other:1,7;rubbish");
    EXPECT_EQ(remembered(), "10/-1 ");
    Errors(); // the older form is logged
    // The list is newest first and holds four: the second 2 moves to the front instead of being
    // listed twice, and the 10 from before is gone.
    for (const int block : { 1, 2, 3, 4, 2 }) {
        RecentLogin::Add(block, 100);
    }
    EXPECT_EQ(remembered(), "2/100 4/100 3/100 1/100 ");
}

TEST_F(LoginTest, ANoticeIsNewUntilItIsRead)
{
    Open(UIID_Login);
    Click("AN_TOP_RIGHT/grid/BT_Notice");
    // Opening has already shown notice 1, which counts as reading it.
    EXPECT_FALSE(Visible("NoticeNew/FR_List/grid/1/red_notice_obj"));
    EXPECT_TRUE(Visible("NoticeNew/FR_List/grid/2/red_notice_obj"));
    // The rows are strings, not literals, so that `+` can join them to the path. Reading 2 twice
    // must store it once.
    for (const std::string row : { "2", "1", "2" }) {
        Click("NoticeNew/FR_List/grid/" + row);
    }
    EXPECT_EQ(Preferences::GetString("ResourceUpdateNotice"), ",1,2");
}

TEST_F(LoginTest, AnAccountIsSentWithItsBlockAndARefusalBringsTheChoicesBack)
{
    GameDefines::BlockId = 7;
    GameDefines::SetPid("abc");
    GameDefines::SetPassword("secret1");
    Preferences::SetInt("login_mode", 0);
    Open(UIID_Register);
    // The passport is the account name followed by the block in two digits: "abc" and 7 give
    // "abc07".
    EXPECT_EQ(Fields(10012).Get<std::string>("passport_id"), "abc07");
    EXPECT_EQ(GameDefines::_UID, "abc07"); // a lost session is taken up with it
    EXPECT_FALSE(Visible("an_center/Fr_Main"));
    Reply(10012, { { "Login_Result", 0 } });
    EXPECT_TRUE(Visible("an_center/Fr_Main"));
}

TEST_F(LoginTest, GuestsNeedNoAccount)
{
    Open(UIID_Register);
    // Takes away what opening has sent, so that the comparison sees the click's message alone.
    Sent();
    Click("an_center/Fr_Main/BT_Guestlogin");
    EXPECT_EQ(Sent(), std::vector<int> { 10001 });
}

TEST_F(LoginTest, CleaningUpLeavesThePlayerAndWhatHeHasPaidFor)
{
    // Asked for first, so that there is an id which the cleaning could lose.
    const std::string guest = NetHelper::GenerateGUID();
    const std::string drawn = Files::DataRoot() + "/cache/pictures/drawn";
    Files::Write(drawn, "picture");
    Preferences::SetString("7,Receipts", "paid");
    Preferences::SetInt("FIRST_SEE_RENAME", 1);
    Open(UIID_Login);
    SendServers();
    Click("AN_BOTTOM/BT_Toggle/Toggle");
    Click("AN_TOP_RIGHT/grid/BT_ClearCache");
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    EXPECT_FALSE(Files::Exists(drawn) || Preferences::HasKey("FIRST_SEE_RENAME"));
    EXPECT_EQ(Preferences::GetString("7,Receipts"), "paid");
    EXPECT_EQ(NetHelper::GenerateGUID(), guest);
    Click("main/BT_Start"); // the terms are still agreed to, as their box shows
    EXPECT_EQ(Top(), UIID_Register);
}

TEST_F(LoginTest, AGuestWhoseIdCannotBeReadDecidesHimself)
{
    const std::string former = NetHelper::GenerateGUID();
    // With the key and its copy gone, the stored id can't be read. Mode 100 would otherwise sign
    // the guest in on opening; now he is asked, and a new id is sent only after Okay at the second
    // asking.
    Files::Remove(Files::DataRoot() + "/device.key");
    Files::Remove(Files::DataRoot() + "/device.key.copy");
    Preferences::SetInt("login_mode", 100);
    Open(UIID_Register);
    EXPECT_EQ(std::ranges::count(Sent(), 10001), 0);
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Cancel");
    Click("an_center/Fr_Main/BT_Guestlogin");
    EXPECT_EQ(std::ranges::count(Sent(), 10001), 0);
    Shot("guest-unreadable.png");
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    const auto id = Fields(10001).Get<std::string>("device_id");
    EXPECT_TRUE(id.starts_with("GUE") && id != former);
}

TEST_F(LoginTest, NewAccountsAreChecked)
{
    constexpr const char* kFields[] = { "LB_UserName", "LB_Password", "LB_PasswordConfirm" };
    struct Case {
        const char* typed[3];
        bool sent;
    };
    // Refused are a name that is neither a phone number nor a mail address, two different
    // passwords, and one of five characters. The accepted case has to come last, because its
    // fields stay filled for the click after the loop.
    constexpr Case kCases[]
        = { { { "nobody", "secret1", "secret1" }, false }, { { "13800138000", "secret1", "secret2" }, false },
              { { "13800138000", "12345", "12345" }, false }, { { "a@b.cn", "secret1", "secret1" }, true } };
    Open(UIID_Register);
    Click("an_center/Fr_Main/BT_Qologin");
    Click("an_center/Fr_Login/BT_Regist");
    for (const Case& one : kCases) {
        for (size_t i = 0; i < std::size(kFields); ++i) {
            At(std::string("an_center/Fr_Register/") + kFields[i]).Get<InputField>()->SetText(one.typed[i]);
        }
        Sent();
        Click("an_center/Fr_Register/BT_Regist");
        EXPECT_EQ(!Sent().empty(), one.sent) << one.typed[0] << " " << one.typed[1];
    }
    // With a guest's id saved, the same click asks first and then sends that id along.
    GameDefines::SetGuestUserID(7); // of an earlier run
    Click("an_center/Fr_Register/BT_Regist");
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    EXPECT_EQ(Fields(10011).Get<int>("user_id"), 7);
}
