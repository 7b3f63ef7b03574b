#include "app/LoginScene.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Host.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "net/ActionParam.h"
#include "net/NetManager.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "settings/GameConfige.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"
#include "tests/journey/JourneyRig.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/kit/Boxes.h"
#include "util/Shortcuts.h"

class AccountJourney : public Journey {
protected:
    /// `answer` is the one to the question whether the guest's progress comes along.
    void SignUp(std::string_view answer)
    {
        // Expects the login screen to be open. It returns right after the answer, so callers must
        // wait for the home screen themselves.
        Tap("BT_Qologin");
        Tap("Fr_Login/BT_Regist");
        Type("Fr_Register/LB_UserName", "me@cloud.example");
        Type("Fr_Register/LB_Password", "secret1");
        Type("Fr_Register/LB_PasswordConfirm", "secret1");
        Tap("Fr_Register/BT_Regist");
        Tap(answer);
    }
};

TEST_F(AccountJourney, EachKindOfNoticeReachesThePlayer)
{
    enum { kFloating = 1, kBox = 2, kStrip = 3 };
    StartAsVeteran();
    for (const int kind : { kFloating, kBox, kStrip }) {
        // The number makes the words of each kind differ, so a notice that still shows can't pass
        // for the next one.
        const std::string words = "服务器打个盹" + std::to_string(kind);
        OnServer([&](Player& player) { player.Push(2024, { { "msg", words }, { "show_type", kind } }); });
        WaitUntil(words, [&] { return Says(words); });
        if (kind == kBox) {
            Tap("确定");
        }
    }
}

TEST_F(AccountJourney, ALinkInANoticeCanBeTapped)
{
    StartAsVeteran();
    ResourceUpdateCabinet::ShowNotices();
    // The whole text is the link, so a tap on the label meets it. The address can't be opened, and
    // the warning proves that the tap arrived.
    View(At("NoticeNew/bulletinLabel")).Text("[url=nowhere]云上小报云上小报云上小报云上小报云上小报云上小报[/url]");
    // Takes away earlier warnings, so that the comparison below sees only the one from the tap.
    Rig().TakeLog(Log::Level::Warning);
    Tap("NoticeNew/bulletinLabel");
    EXPECT_EQ(Rig().TakeLog(Log::Level::Warning), std::vector<std::string> { "Not an address to open: nowhere" });
}

TEST_F(AccountJourney, AGuestReadsHisCodeAndNeverSeesTheChoicesAgain)
{
    StartAtLogin();
    Tap("Toggle");
    Tap("BT_Start");
    Tap("直接开玩");
    Tap("Fr_OkayCancel/BT_Okay");
    WaitUntil("home", [this] {
        // Checked each time the condition is tried, not just at the end, so even a brief return of
        // the button fails the test.
        EXPECT_FALSE(Shows("BT_Guestlogin"));
        return Top() == UIID_Main;
    });
    EXPECT_EQ(Asked(10012), 1);
}

TEST_F(AccountJourney, AGiftCodeLeadsIntoTheAccountThatItStandsFor)
{
    constexpr int kPublisher = 16;
    StartAsVeteran();
    const int veteran = PlayerProfile::Instance().ID;
    OnServer([](Player& player) { player.Push(2059, { { "b_success", true }, { "uid", "giftedfriend01" } }); });
    // The home screen alone proves nothing, as the veteran was there already; the id has to change
    // too.
    WaitUntil("another player", [&] { return Top() == UIID_Main && PlayerProfile::Instance().ID != veteran; });
    EXPECT_EQ(PlayerProfile::Instance().PlatformID, kPublisher);
}

TEST_F(AccountJourney, TheTitleLiesBehindTheLoginInThePlayersLanguageAndNowhereElse)
{
    // Looks the sprite up anew at each call, since the login is loaded a second time below.
    const auto title = [this] { return At("UI_Loading/Sp_Title").Get<Sprite>()->SpriteName(); };
    StartAtLogin({ .english = true });
    EXPECT_EQ(title(), "title_EN");
    LogIn();
    EXPECT_FALSE(Shows("UI_Loading/Sp_Title"));
    Util::SetLanguage(static_cast<int>(LanguageType::中文简体));
    MakePtr<LoginScene>()->Load();
    WaitFor("UI_Login/BT_Start");
    EXPECT_EQ(title(), "title_CN");
}

TEST_F(AccountJourney, ALostSessionLeadsToTheLoginWhereverItsBoxIsTapped)
{
    StartAsNewcomer();
    Rig().ExpectBadLine();
    // The session must differ before the line is cut, so that the client comes back with one the
    // server no longer knows.
    OnServer([](Player& player) { player.session = "of another device"; });
    CutLine();
    WaitFor("Fr_Okay/LB_Content");
    Wait(0.2f); // it is answered as soon as anybody can mean it
    // Counted once the box is up; half a minute later the number must be the same, so the client
    // has stopped trying.
    const int asked = Asked(9998);
    Wait(30);
    EXPECT_EQ(Asked(9998), asked) << "nothing gives the session back";
    TapAt({ 600, 330 });
    WaitFor("UI_Login");
}

TEST_F(AccountJourney, WhoHasLoggedInOnAnotherDeviceIsToldAndEndsHere)
{
    Host::Instance().Open({ .window = false });
    StartAsNewcomer();
    // With this passport the other device, named "mine", gets the same player, as the ids below
    // confirm.
    OnServer([](Player& player) { player.passport = "GUE-mine"; });
    const OtherPlayer mine(*this, "mine");
    EXPECT_EQ(mine.Id(), PlayerProfile::Instance().ID);
    WaitFor("Fr_Okay/LB_Content");
    Shot("another-device");
    Wait(0.2f);
    // The notice alone must not end the program; only the tap does.
    EXPECT_FALSE(Host::Instance().Quitting());
    TapAt({ 600, 330 });
    EXPECT_TRUE(Host::Instance().Quitting());
    Errors();
}

TEST_F(AccountJourney, AQuestionLeavesWithThePlayerWhomItAsked)
{
    StartAsVeteran();
    Kit::Ask("还要一个吗？", nullptr);
    NetManager::RequestReloginAndResetServer();
    WaitFor("UI_Login");
    // A question that outlived the login would be put to whoever comes next.
    EXPECT_FALSE(Says("还要一个吗？"));
}

TEST_F(AccountJourney, EachServersGuestStaysWhoeverSignsUpOnAnother)
{
    // Goes from home to another server, logs in there in the given way and returns the id of the
    // player who arrives.
    const auto enter = [this](std::string_view section, std::string_view server, const std::function<void()>& login) {
        Open(UIID_Setting);
        Tap("BT_ChangeServer");
        Tap("UI_Login/main/cur_server");
        Tap(section);
        Tap(server);
        Tap("UI_Login/BT_Start");
        login();
        WaitUntil("home", [this] { return Top() == UIID_Main; });
        return PlayerProfile::Instance().ID;
    };
    const auto asGuest = [this] { Tap("BT_Guestlogin"); };
    StartAsNewcomer();
    const int old = PlayerProfile::Instance().ID;
    const int young = enter("喵星", "森林", asGuest);
    EXPECT_NE(young, old);
    // Back on the first server the guest signs up and takes his progress along, so the id stays
    // `old`.
    const int kept = enter("云海", "蜜湾", [this] { SignUp("Fr_OkayCancel/BT_Okay"); });
    EXPECT_EQ(kept, old);
    // The sign-up on the other server must not have replaced the guest of this one.
    EXPECT_EQ(enter("喵星", "森林", asGuest), young);
}

TEST_F(AccountJourney, AGuestWhoSignsUpTakesHisProgressAlongOrLeavesItToTheGuest)
{
    const auto chooseAccount = [this] {
        Open(UIID_Setting);
        Tap("BT_ChangeServer");
        Tap("UI_Login/BT_Start");
    };
    // With true the account keeps the guest's id. With false it gets another one, and the guest
    // must still be reachable by the guest button.
    for (const bool takesAlong : { true, false }) {
        StartAsNewcomer();
        const int guest = PlayerProfile::Instance().ID;
        chooseAccount();
        SignUp(takesAlong ? "Fr_OkayCancel/BT_Okay" : "Fr_OkayCancel/BT_Cancel");
        WaitUntil("home", [this] { return Top() == UIID_Main; });
        EXPECT_EQ(PlayerProfile::Instance().ID == guest, takesAlong);
        EXPECT_FALSE(Preferences::HasKey("login_mode")) << "only a login with the form is repeated";
        if (!takesAlong) {
            chooseAccount();
            Tap("BT_Guestlogin");
            WaitUntil("the guest", [guest] { return PlayerProfile::Instance().ID == guest; });
        }
    }
}
