#include "app/GameConfige.h"
#include "core/EventManager.h"
#include "engine/widget/InputField.h"
#include "protocol/ServerList.h"
#include "screens/login/RecentLogin.h"
#include "tests/ui/TestClient.h"

namespace {

class LoginTest : public TestClient {
protected:
    static void SendServers()
    {
        auto list = MakePtr<EventParamServerListUpdate>();
        for (int id = 1; id <= 2; ++id) {
            ServerData server;
            server.id = id;
            server.name = Format("云岛{0}", id);
            server.sectionWeight = id == 2 ? 1 : 0;
            BlockData block;
            block.id = 10 * id;
            block.block_name = Format("第{0}朵云", id);
            block.block_state = 1;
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
    Click("main/BT_Start");
    EXPECT_EQ(Top(), UIID_Login);
    Click("UI_Tips/AN_CENTER/Fr_Okay/BT_Okay");
    Click("AN_BOTTOM/BT_Toggle/Toggle");
    Click("main/BT_Start");
    EXPECT_EQ(Top(), UIID_Register);
}

TEST_F(LoginTest, GuestsNeedNoAccount)
{
    Open(UIID_Register);
    Sent();
    Click("an_center/Fr_Main/BT_Guestlogin");
    EXPECT_EQ(Sent(), std::vector<int> { 10001 });
}

TEST_F(LoginTest, NewAccountsAreChecked)
{
    constexpr const char* kFields[] = { "LB_UserName", "LB_Password", "LB_PasswordConfirm" };
    struct Case {
        const char* typed[3];
        bool sent;
    };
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
}
