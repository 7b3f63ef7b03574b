/*
 * Follows the login from the server list to the account's acceptance or refusal, and checks the
 * commands that notices can carry. Replies drive the flow: each one may store preferences and send
 * the next request, which the fixture records in sent. Much of the state is static or saved, so
 * the tests set what they depend on.
 */
#include "core/events/Account.h"
#include "engine/storage/Preferences.h"
#include "net/NetHelper.h"
#include "net/requests/LoginRequests.h"
#include "protocol/account/ServerList.h"
#include "settings/GameDefines.h"
#include "tests/net/MessageFixture.h"

namespace {

class LoginMessages : public MessageFixture {
protected:
    // Writes one block's record in the order in which the client reads it. The block's number
    // fills the first two fields; its section and the weight that sorts it come near the end.
    static WireBytes Block(int section, int block, float weight, int isShow = 1)
    {
        return WireBytes()
            .Int(block)
            .Int(block)
            .Text("block")
            .Int(1)
            .Float(0)
            .Text("host:1")
            .Int(0)
            .Int(isShow)
            .Int(section)
            .Text("section")
            .Float(weight)
            .Text("");
    }
};

struct ServerListener : Tracked {
    ServerListener()
    {
        EventManager::Instance().RegisterEvent(EID_UpdateServerList, EventCallBack::Of<&ServerListener::On>(this));
    }
    // Keeps a copy of the list, so that the test can look at it after the event has been handled.
    void On(Maybe<EventParam> param) { servers = param.As<EventParamServerListUpdate>()->servers; }
    std::vector<ServerData> servers;
};

}

TEST_F(LoginMessages, TheServerListIsGroupedAndSorted)
{
    // With the developer flags on, the section for tests might stay in the list, so both are off
    // until the end.
    GameDefines::USE_GM = GameDefines::GM_CMD_SEND = false;
    ServerListener listener;
    WireBytes body;
    body.Int(6).Record(Block(3, 5, 1)).Record(Block(3, 9, 1)).Record(Block(3, 9, 1)).Record(Block(7, 1, 2));
    body.Record(Block(905, 2, 9)).Record(Block(8, 3, 9, 0)); // one for tests, one hidden
    Push(9999, body);
    // The event manager gets its turn before the listener's copy is read.
    EventManager::Instance().Update();
    // Six records leave two sections: 905 and the hidden 8 drop out, and the repeated block 9
    // counts once. Section 7 weighs 2 and so comes before section 3, which weighs 1; within
    // section 3, block 9 comes before block 5.
    ASSERT_EQ(listener.servers.size(), 2u);
    EXPECT_EQ(listener.servers[0].id, 7);
    ASSERT_EQ(listener.servers[1].blocks.size(), 2u);
    EXPECT_EQ(listener.servers[1].blocks[0].block_id, 9);
    GameDefines::USE_GM = GameDefines::GM_CMD_SEND = true;
}

TEST_F(LoginMessages, AGuestGoesOnToTheAccountLogin)
{
    NetManager::RequestGuestLogin("GUE1", 7);
    // The number is padded to two digits, so GUE1 and 7 give GUE107.
    EXPECT_EQ(sent.back().param.Get<std::string>("device_id"), "GUE107");
    Reply(10001, WireBytes().Int(42).Int(1).Text("pid07").Text("secret").Int(100));
    // The guest's reply alone sets off the account login, with the name and password that it
    // brought.
    EXPECT_EQ(Actions(), (std::vector { 10001, 10012 }));
    EXPECT_EQ(sent.back().param.Get<std::string>("passport_id"), "pid07");
    EXPECT_EQ(sent.back().param.Get<std::string>("password"), "secret");
    EXPECT_EQ(GameDefines::GuestUserID(), 42);
    Reply(10012, WireBytes().Int(1));
    EXPECT_EQ(sent.back().action, 10014);
}

TEST_F(LoginMessages, ARefusedLoginIsNotRepeatedAndForgetsNothingElse)
{
    const std::string guest = NetHelper::GenerateGUID();
    // Both keys are stored first; otherwise a missing login_mode would prove nothing about the
    // refusal.
    Preferences::SetInt("login_mode", 0);
    Preferences::SetString("passport_id", "pid");
    NetManager::RequestLogin("pid", "wrong", {});
    Reply(10012, WireBytes().Int(0));
    EXPECT_EQ(Actions(), std::vector { 10012 });
    EXPECT_FALSE(Preferences::HasKey("login_mode"));
    EXPECT_TRUE(Preferences::HasKey("passport_id"));
    EXPECT_EQ(NetHelper::GenerateGUID(), guest);
    EXPECT_EQ(guest.size(), 32u);
}

TEST_F(LoginMessages, DevelopersCommandsDoNothingInAReleaseBuild)
{
    const auto notice = [](std::string_view text) { Push(2024, WireBytes().Text(text).Int(1)); };
    for (const bool isRelease : { true, false }) {
        GameDefines::IS_RELEASE_BUILD = isRelease;
        // Both settings are cleared in each round, so that a round sees only what its own notices
        // did.
        GameDefines::USE_GM = false;
        GameDefines::_gmset_gate_url.clear();
        notice("hjppoixoguh_ydognu");
        notice("set_target_gate_ip:evil:1");
        EXPECT_EQ(GameDefines::USE_GM, !isRelease);
        // Only the first colon ends the command; the address keeps its own.
        EXPECT_EQ(GameDefines::_gmset_gate_url, isRelease ? "" : "evil:1");
    }
    // These statics outlast the test and are set here for the tests that follow.
    GameDefines::IS_RELEASE_BUILD = GameDefines::USE_GM = true;
    Net::NoNetWorkWaitingPlayer = false;
}
