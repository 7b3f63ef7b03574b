/*
 * Drives the client's own managers against a server started in the same process. A test sends
 * requests through NetManager, runs frames until the answers have changed PlayerData, and compares
 * the result. Start and Leave bracket one session of client and server; calling Leave and then
 * Start again plays a restart, with the save folder as the bridge between the two. Much of the
 * state is process-wide (Variables, PlayerData, login flag, error callback), so a session has to
 * be ended before the next one begins, and LogIn comes after Start.
 */
#include "standin/StandIn.h"
#include "core/EventManager.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/NetWriter.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/LoginRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/StageRequests.h"
#include "net/requests/UnitRequests.h"
#include "protocol/account/Snapshot.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"
#include "util/Time.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

namespace {

/// The real client and the server inside the program, over real sockets.
class StandInTest : public testing::Test {
protected:
    StandInTest()
    {
        Preferences::Reload();
        World::Instance().Reset();
        Start();
    }
    ~StandInTest() override
    {
        Leave();
        _servers.reset();
        Variables::Reload();
    }

    // Variables must be set before StandIn is built. The server writes its own address back into
    // them, so GameDefines reads them only afterwards. Every call uses the same save folder, which
    // is how a second Start finds the players of the first.
    void Start(std::string_view account = "", std::string_view clock = "")
    {
        Variables::Reload();
        Variables::Set("account", account);
        Variables::Set("clock", clock);
        Variables::Set("save", _device / "players");
        _servers = std::make_unique<StandIn>();
        GameDefines::ReadVariables();
        LoadTables();
        PlayerData::Instance().InitDatas();
    }
    /// The client ends, the server with it.
    void Leave()
    {
        // The client is taken down while its server still exists, and the server goes last.
        World::Instance().Reset();
        ResetAllManagers();
        PlayerData::Release();
        // This flag is static and would outlive the released PlayerData; left true, it would meet
        // half of LogIn's condition before the next login was answered.
        Action10002::LOGIN_OKAY = false;
        _servers.reset();
    }
    // Runs frames until the condition holds. Each of the up to 10,000 turns sleeps at least a
    // millisecond, so it gives up after ten seconds or more and returns false instead of failing
    // the test; callers have to check the result. The condition is asked once more after the loop,
    // so it must bear being called repeatedly.
    template <class F> static bool FramesUntil(F&& done)
    {
        for (int i = 0; i < 10'000 && !done(); ++i) {
            World::Instance().RunFrame(0.001);
            EventManager::Instance().Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done();
    }
    // Waits for stamina as well as for the flag, so that a test starts with the player's data in
    // place and not merely with an accepted login.
    static bool LogIn(std::string_view guest)
    {
        NetWriter::Instance().SetUrl(GameDefines::_gameserver_url);
        NetManager::RequestGuestLogin(guest, 1);
        return FramesUntil([] { return Action10002::LOGIN_OKAY && PlayerData::Instance().vitCount > 0; });
    }

private:
    // Declared before the server, so that it is destroyed after it and the folder outlasts whoever
    // saves there.
    TempFolder _device;
    std::unique_ptr<StandIn> _servers;
};

}

TEST_F(StandInTest, AGuestPlaysLeavesAndFindsEverythingAgain)
{
    ASSERT_TRUE(LogIn("GUE-one"));
    const int id = PlayerData::Instance().ID;
    EXPECT_GT(PlayerData::Instance().Money, 0);

    const int64_t money = PlayerData::Instance().Money;
    bool won = false;
    NetManager::RequestStageEnd(1, 111, 10, 0, [&] { won = true; });
    NetManager::RequestRename("新名字", {});
    // The rename was sent without a callback, so its effect on the name is watched instead.
    ASSERT_TRUE(FramesUntil([&] { return won && PlayerData::Instance().Name == "新名字"; }));
    EXPECT_EQ(PlayerData::Instance().Money, money + 150);

    // PlayerData is released here, so the values compared below have to come from the server's
    // save.
    Leave();
    Start();
    ASSERT_TRUE(LogIn("GUE-one"));
    EXPECT_EQ(PlayerData::Instance().ID, id);
    EXPECT_EQ(PlayerData::Instance().Name, "新名字");
    EXPECT_EQ(PlayerData::Instance().Money, money + 150);
    EXPECT_EQ(PlayerData::Instance().GetCurrentMaxPass(1), 1);
    // The save must hold a hash and no field called password.
    const std::string saved = Files::Read(Variables::GetText("save") + "/players.json").value_or("");
    EXPECT_TRUE(Text::Contains(saved, "\"hash\"") && !Text::Contains(saved, "\"password\""));

    Leave();
    Start();
    ASSERT_TRUE(LogIn("GUE-two"));
    EXPECT_NE(PlayerData::Instance().ID, id);
}

TEST_F(StandInTest, TheYardPaysOnceForWhatWasEarned)
{
    constexpr int kShiba = Animals::Type(Species::Shiba), kKoala = Animals::Type(Species::Koala);
    constexpr int kFinish = 3, kClaim = 4;
    ASSERT_TRUE(LogIn("GUE-one"));
    const PlayerData& player = PlayerData::Instance();
    // Returns the gold gained since the previous call, and since login on the first. The stage
    // request serves as a marker: once it is answered, the requests sent before it have been dealt
    // with too. The lambda is mutable because it moves its own baseline forward each time.
    auto gained = [&, money = player.Money]() mutable {
        bool answered = false;
        NetManager::RequestStages([&] { answered = true; });
        EXPECT_TRUE(FramesUntil([&] { return answered; }));
        return player.Money - std::exchange(money, player.Money);
    };

    StandIn::Current()->MoveClock(TimeSpan::FromSeconds(120));
    // One animal is listed twice and 7 is added, yet the whole list may bring only about 12 gold
    // for the 120 seconds. The tolerance of 1 leaves room for time passing during the test.
    NetManager::RequestGetAnimalHangUpAward({ kShiba, kShiba, 7 }, {});
    EXPECT_NEAR(static_cast<double>(gained()), 12, 1);
    EXPECT_EQ(player.actorHangupMoneyDic.Size(), 6u);
    NetManager::RequestGetWaterRequestAward(kShiba, {}); // it isn't thirsty
    NetManager::RequestGetWaterRequestAward(kKoala, {});
    NetManager::RequestGetWaterRequestAward(kKoala, {});
    // Three requests, one payment: the Shiba brings nothing, the Koala 50 the first time and
    // nothing the second.
    EXPECT_EQ(gained(), 50);
    NetManager::RequestGetFoodRequestAward(kKoala, {});
    // Called for its waiting and to move the baseline; otherwise the food's gold would show up in
    // the next comparison.
    gained();
    EXPECT_EQ(player.actorHangupMoneyDic.Get(kKoala).size(), 2u); // it works faster now

    const int diamonds = player.RmbDiamond;
    NetManager::RequestUnitChest(0, kClaim, 0); // too early
    EXPECT_EQ(gained(), 0);
    // Finishing costs one diamond and pays the 750 by itself, after which the first of the four
    // slots reads 0.
    NetManager::RequestUnitChest(0, kFinish, 0);
    EXPECT_EQ(gained(), 750);
    EXPECT_EQ(player.RmbDiamond, diamonds - 1);
    EXPECT_EQ(player.UnitChestIDList, (std::vector { 0, 1002, 1003, 0 }));
}

TEST_F(StandInTest, AGuestWhomItHasForgottenBeginsAnew)
{
    ASSERT_TRUE(LogIn("GUE-one"));
    Leave();
    // The folder is removed between two sessions, while no server is using it. The same guest name
    // must still get in afterwards.
    Files::RemoveFolder(Variables::GetText("save"));
    Start();
    EXPECT_TRUE(LogIn("GUE-one"));
}

TEST_F(StandInTest, StaminaComesBackWithTimeUpToTheLimit)
{
    // Static, because the clock function stays installed after the test body has returned; atomic,
    // so that other threads may read it while the test moves it.
    static std::atomic<int> minutes;
    minutes = 0;
    Leave();
    SetUtcClock([] { return DateTime(2024, 3, 5, 12).AddSeconds(60 * minutes); });
    Start();
    ASSERT_TRUE(LogIn("GUE-one"));
    const int full = PlayerData::Instance().vitCount;
    // Type 1 costs 6 stamina; type 3 costs nothing here and just brings a fresh count. One point
    // returns every five minutes: after 14 minutes two are back and 4 are missing, after 15 three
    // are back and 3 are missing. After 600 minutes the count stops at its full value and doesn't
    // run past it.
    const struct {
        int minutes, type, missing;
    } steps[] = { { 0, 1, 6 }, { 14, 3, 4 }, { 15, 3, 3 }, { 600, 3, 0 } };
    for (const auto& step : steps) {
        minutes = step.minutes;
        NetManager::RequestCostVit(step.type);
        EXPECT_TRUE(FramesUntil([&] { return PlayerData::Instance().vitCount == full - step.missing; }))
            << step.minutes;
    }
}

TEST_F(StandInTest, TheVeteranHasComeFarAndFollowsTheServersClock)
{
    Leave();
    Start("veteran", "2027-01-04T10:00");
    ASSERT_TRUE(LogIn("GUE-one"));
    const PlayerData& player = PlayerData::Instance();
    // Compared only down to the hour, so the seconds that the login takes don't matter.
    EXPECT_EQ(Util::GetCurrentDateTime().ToString("yyyy-MM-dd HH"), "2027-01-04 10");
    EXPECT_EQ(DateTime::LocalNow().ToString("yyyy-MM-dd HH"), "2027-01-04 10");
    // The role is 39 days older than the clock given to Start.
    EXPECT_EQ(player.roleCreateTime.Date(), DateTime(2026, 11, 26));
    EXPECT_EQ(player.Level, 60);
    EXPECT_GE(player.GetCurrentMaxPass(1), 24);
    EXPECT_GT(player.goodList.size(), 50u);

    StandIn::Current()->MoveClock(TimeSpan::FromSeconds(24 * 3600));
    // The client needs frames to notice that the server's day has changed.
    EXPECT_TRUE(FramesUntil([] { return Util::GetCurrentDateTime().Day() == 5; }));
}

TEST_F(StandInTest, AnotherServerNeedsItsKey)
{
    Leave();
    Variables::Set("ServerAddress", "example.org:9000");
    Variables::Set("ContentAddress", "");
    Variables::Set("CipherKey", "too short");
    // With a foreign server address the constructor insists on a usable key: these nine characters
    // are turned down, while the 32 below are accepted.
    EXPECT_THROW(StandIn(), std::invalid_argument);
    Variables::Set("CipherKey", std::string(32, 'k'));
    EXPECT_FALSE(StandIn().PlaysGame());
    EXPECT_EQ(Variables::GetText("ServerAddress"), "example.org:9000");
    EXPECT_NE(Variables::GetText("ContentAddress"), "") << "its tables are still served from here";
}

TEST_F(StandInTest, ASharedServerIsFoundAgainAfterARestart)
{
    // Both addresses are emptied first, so whatever is returned was written by this server. It is
    // destroyed on return, which means the second call has to get the same port again right after
    // the first let go of it.
    const auto serve = [](uint16_t port) {
        Variables::Set("ServerAddress", "");
        Variables::Set("ContentAddress", "");
        const StandIn server(port);
        return std::pair(Variables::GetText("ServerAddress"), Variables::GetText("ContentAddress"));
    };
    Leave();
    // Taking the process id spreads test processes that run side by side over ports 20000 to
    // 29999.
    const auto port = static_cast<uint16_t>(20'000 + getpid() % 10'000); // connections take none of these
    const auto addresses = serve(port);
    EXPECT_EQ(addresses.first, Format("127.0.0.1:{0}", port));
    EXPECT_EQ(serve(port), addresses);
}

TEST_F(StandInTest, RefusesWhoIsNotLoggedIn)
{
    // LogIn usually sets this address; without it the request wouldn't reach the server that is
    // meant to refuse it.
    NetWriter::Instance().SetUrl(GameDefines::_gameserver_url);
    std::vector<int> refused;
    Net::Instance().NetErrorCallback
        = [&](Net::eNetError, int action, const std::string&) { refused.push_back(action); };
    bool answered = false;
    NetManager::RequestStages([&] { answered = true; });
    EXPECT_TRUE(FramesUntil([&] { return !refused.empty(); }));
    // 2034 is the action number under which the stage request is refused; its own callback must
    // stay silent.
    EXPECT_EQ(refused, std::vector { 2034 });
    EXPECT_FALSE(answered);
}

TEST_F(StandInTest, AConnectionIsTakenUpAgain)
{
    ASSERT_TRUE(LogIn("GUE-one"));
    // Raises the waiting flag at once, and the flag falls when the connection is back. The stage
    // request afterwards succeeds without a second LogIn, so the server still knows the player.
    NetManager::TryUDPRelogin();
    EXPECT_TRUE(Net::NoNetWorkWaitingPlayer);
    ASSERT_TRUE(FramesUntil([] { return !Net::NoNetWorkWaitingPlayer; }));
    bool answered = false;
    NetManager::RequestStages([&] { answered = true; });
    EXPECT_TRUE(FramesUntil([&] { return answered; }));
}

TEST_F(StandInTest, TheContentServerHasVersionTablesAndBulletins)
{
    // Returns the page's text, or "none" for any status but 200. Empty text means still waiting,
    // so a page with an empty body would use up the whole wait.
    const auto get = [](std::string_view page) {
        const Ref<WebRequest> request
            = WebRequest::Get(Variables::GetText("ContentAddress") + "/some/version/" + std::string(page));
        std::string text;
        request->WhenDone([&, request] { text = request->Status() == 200 ? request->Text() : "none"; });
        FramesUntil([&] { return !text.empty(); });
        return text;
    };
    const auto version = Text::Split(get("version.zip?p=1"), "\n");
    ASSERT_GE(version.size(), 5u);
    EXPECT_EQ(version[3], Variables::GetText("ServerAddress"));
    // Fields are split by bars: the first names the table's archive, the third gives its size in
    // bytes, which is checked against the download.
    const auto table = Text::Split(Text::Split(get("asset.idx"), "\n")[1], "|");
    ASSERT_EQ(table.size(), 4u);
    EXPECT_EQ(std::to_string(get("resources/Tables/" + table[0] + ".zip").size()), table[2]);
    EXPECT_NE(get("bulletin.txt"), "none");
    // The encoded slashes would climb two folders up to the players' file, so the answer must not
    // be 200.
    EXPECT_EQ(get("..%2f..%2fplayers.json"), "none");
}

TEST_F(StandInTest, StagesGiveTheirRewardsOnceAndKeepTheirStars)
{
    ASSERT_TRUE(LogIn("GUE-one"));
    const PlayerData& player = PlayerData::Instance();
    std::vector<int> refused;
    // Only stage ends (2035), chapter awards (2193) and quick battles (2196) are recorded, so
    // refusals of other actions can't disturb the expected list.
    Net::Instance().NetErrorCallback = [&](Net::eNetError, int action, const std::string&) {
        if (action == 2035 || action == 2193 || action == 2196) {
            refused.push_back(action);
        }
    };
    const auto settle = [] {
        bool answered = false;
        NetManager::RequestStages([&] { answered = true; });
        EXPECT_TRUE(FramesUntil([&] { return answered; }));
    };
    const int64_t money = player.Money;
    const int stamina = player.vitCount;

    NetManager::RequestStageEnd(2, 111, 10, 0); // before its forerunner
    // The digits are the three stars. This 110 and the later 101 add up to all three, which opens
    // the quick battle. The 9999 reported here adds no gold.
    NetManager::RequestStageEnd(1, 110, 10, 9999); // 150 gold
    NetManager::RequestPVEQuickBattle(1, false); // a star is missing
    NetManager::RequestStageEnd(1, 101, 10, 0); // 50
    NetManager::RequestGetChapterAward(1, 0, 1); // three stars are missing
    NetManager::RequestStageEnd(2, 111, 10, 0); // 200
    NetManager::RequestGetChapterAward(1, 0, 1); // 1000
    NetManager::RequestGetChapterAward(1, 0, 1); // taken
    NetManager::RequestPVEQuickBattle(1, true); // 500
    settle();
    EXPECT_EQ(refused, (std::vector { 2035, 2196, 2193, 2193 }));
    // 150 + 50 + 200 + 1000 + 500; the refused requests add nothing.
    EXPECT_EQ(player.Money, money + 1900);
    // Each victory or sweep costs 6 stamina, and the new level gives 30.
    EXPECT_EQ(player.vitCount, stamina - 18 - 60 + 30); // three victories, ten sweeps, and a new level
    const int level = player.Level;
    NetManager::RequestStageEnd(3, 100, 10, 0);
    NetManager::RequestStageEnd(4, 100, 10, 0);
    settle();
    EXPECT_EQ(player.Level, level + 1);
    const auto goods = player.goodList.size();

    Leave();
    Start();
    ASSERT_TRUE(LogIn("GUE-one"));
    settle();
    // Fetched anew, because Leave released the object that the earlier reference was bound to.
    const PlayerData& again = PlayerData::Instance();
    EXPECT_EQ(again.Level, level + 1);
    EXPECT_EQ(again.GetStage(1)->stars, (std::vector { 1, 1, 1 }));
    // Two victories and ten sweeps.
    EXPECT_EQ(again.GetStage(1)->fightSweepCount, 12);
    EXPECT_EQ(again.ChapterGiftDic.Get(1), (std::vector { 1, 0, 0 }));
    EXPECT_GT(goods, 0u);
    EXPECT_EQ(again.goodList.size(), goods);
}
