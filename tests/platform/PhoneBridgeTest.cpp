/*
 * Plays both the phone and the server around the platform code. `Tell` passes in a message as the
 * phone would and lets the game handle it; calls in the other direction end up in `lastCall`, and
 * finished logins in `logins`. Requests to the server are recorded by the base fixture, so a login
 * that needs the server's word is completed with `Reply`.
 */
#include "app/ILRSDKHandler.h"
#include "core/events/Account.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/host/Phone.h"
#include "platform/LoginEvents.h"
#include "platform/QuilletSDKManager.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "standin/DesktopPhone.h"
#include "tables/shops/RechargeTables.h"
#include "tests/net/MessageFixture.h"

namespace {

/// The game's end of the bridge, and a phone that writes down what it is asked.
class PhoneBridge : public MessageFixture, public Tracked {
protected:
    PhoneBridge()
    {
        Phone::Instance().Reset();
        // In place before `InitSDKs`, so a call made during that start is noted as well. Method
        // and arguments are joined by blanks, and the answer is an empty text.
        Phone::Instance().AnswerOthers([this](std::string_view method, const Phone::Arguments& arguments) {
            lastCall = method;
            for (const std::string& argument : arguments) {
                lastCall += " " + argument;
            }
            return std::string();
        });
        ILRSDKHandler::InitSDKs();
        EventManager::Instance().RegisterEvent(EID_ThirdPlatformLogin, EventCallBack::Of<&PhoneBridge::OnLogin>(this));
    }
    ~PhoneBridge() override { Phone::Instance().Reset(); }

    static void Tell(std::string_view message, std::string_view text)
    {
        Phone::Instance().Receive(message, text);
        // The frame comes before the bus, so an event raised while the frame runs is delivered
        // before `Tell` returns. It takes no game time.
        World::Instance().RunFrame(0);
        EventManager::Instance().Update();
    }
    void OnLogin(Maybe<EventParam> param)
    {
        const auto login = param.As<EventParamThirdPlatformLogin>();
        logins.push_back(Format("{0} {1} {2}", login->_platform_id, login->_uid, login->_name));
    }

    std::string lastCall;
    std::vector<std::string> logins;
};

TEST_F(PhoneBridge, ThePublishersLoginCountsOnlyOnceTheServerAcceptsIt)
{
    // 99 is refused and 100 accepted. The check for empty `logins` in the second round proves that
    // the first brought no login.
    for (const int result : { 99, 100 }) {
        Tell("QUILLET_SDK_LOGIN_RESULT", "77;5;token;game;null;Momo;c77");
        ASSERT_EQ(sent.back().action, 10017);
        EXPECT_EQ(sent.back().param.Get<std::string>("tokenData"), "token");
        EXPECT_TRUE(logins.empty());
        Reply(10017, WireBytes().Int(result));
        EventManager::Instance().Update();
    }
    // The user id is put together from the first two fields in reverse: "77;5" gives 5_77.
    EXPECT_EQ(logins, std::vector<std::string> { "16 5_77 Momo" });
    EXPECT_EQ(PlayerProfile::Instance().iconUrl, "");
}

TEST_F(PhoneBridge, ALoginOfAnotherPlatformComesInAnyOrderAndMayLackAValue)
{
    // Pairs are found by name, not by place, and "iconurl" without a value doesn't spoil the uid
    // after it.
    Tell("QQLoginCallBack", "name|Momo,iconurl,uid|abc");
    EXPECT_EQ(logins, std::vector<std::string> { "3 abc Momo" });
    EXPECT_EQ(Preferences::GetInt("login_mode"), 3);
}

TEST_F(PhoneBridge, AVersionCountsAsFarAsItCanBeRead)
{
    // The cases build on each other. "3.0.9" keeps the b7 told before, "4.1" is too short and
    // changes nothing, and "4.x.1" replaces the first number, stops at the x and keeps the rest.
    const std::pair<const char*, const char*> cases[] = { { "2.5.1.b7", "2.5.1b7" }, { "3.0.9", "3.0.9b7" },
        { "4.1", "3.0.9b7" }, { "4.x.1", "4.0.9b7" }, { "1.4.2.rq2", "1.4.2rq2" } };
    for (const auto& [told, shown] : cases) {
        Tell("UPDATE_VERSION_INFO", told);
        EXPECT_EQ(VersionInfo::GetGameVersion(), shown);
    }
}

TEST_F(PhoneBridge, APaymentHasNineTextsAndNoOrderId)
{
    DataRecharge row;
    row.id = 3;
    row.type_str = "pack";
    row.cost = 6.5f;
    row.gain = 60;
    PlayerWallet::Instance().RmbDiamond = 12;
    QuilletSDKManager::getInstance().QUILLET_SDK_PAY(row, "gift");
    // The cost of 6.5 goes out as 6; 12 is the player's diamonds and 60 the gain. The ninth text
    // joins the server's address and the extra word with a plus.
    EXPECT_EQ(lastCall, "QUILLET_SDK_PAY 3 pack pack 6 12 60 钻石 10 " + GameDefines::ServerIP_Port + "+gift");
}

TEST_F(PhoneBridge, OnlyAGrantedPermissionRunsWhatWaitsForIt)
{
    int runs = 0;
    QuilletSDKManager::getInstance().CheckPermission(Callback<>(this, [&] { ++runs; }));
    Tell("onPermissionResult", "101");
    EXPECT_EQ(runs, 0);

    StandInForThePhone(false);
    QuilletSDKManager::getInstance().CheckPermission(Callback<>(this, [&] { ++runs; }));
    World::Instance().RunFrame(0);
    // One and not two: the callback that was refused above doesn't run later.
    EXPECT_EQ(runs, 1);
}

}
