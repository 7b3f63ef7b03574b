/*
 * Checks that each way of starting the program, on its own, as another account or with a server,
 * has a data folder of its own, and what is carried over into a new one. Start plays one run of
 * the program: it sets the variables, enters the world, runs the test's code and saves the
 * preferences. All runs of a test share one home folder, so a later run finds what earlier ones
 * have left.
 */
#include "app/WorldFolder.h"
#include "app/Options.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "net/NetHelper.h"
#include "settings/GameDefines.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>

namespace {

using Choices = std::vector<std::pair<std::string, std::string>>;

const Choices kOwn, kVeteran { { "account", "veteran" } }, kServer { { "ServerAddress", "cloud.example:9000" } };

class Worlds : public testing::Test {
protected:
    // The flag is static and would otherwise last into the next test.
    ~Worlds() override { NetHelper::SHOW_GUEST_ID_BACKUP_SCREENSHOT = false; }

    /// The program starts with these settings of the file and the command line, does something and ends.
    template <class F>
    void Start(
        const Choices& settings, F&& play, const Choices& commandLine = {}, std::optional<uint16_t> serve = {}) const
    {
        // Enter may have moved the data root into a world's folder, so each run begins again from
        // the home folder.
        Files::SetDataRoot(_home.Path());
        Variables::Reload();
        // The command line comes second and so wins over the file for the same name. The options
        // get it separately, so that the world can tell typed settings from those of the file.
        for (const Choices* choices : { &settings, &commandLine }) {
            for (const auto& [name, value] : *choices) {
                Variables::Set(name, value);
            }
        }
        Options options;
        options.variables = commandLine;
        options.serve = serve;
        // The world stays entered until Start returns, so the preferences below are saved into its
        // folder and a nested Start finds it in use.
        WorldFolder world(options);
        world.Enter();
        play();
        Preferences::Save();
    }
    /// The player whom the small server has for this device's guest.
    static int PlayAsGuest(const std::string& save)
    {
        Counter server({ .cipherKey = "", .saveFolder = save });
        server.Ask(1, 10001, { { "device_id", NetHelper::GenerateGUID() + "03" } });
        // The request above is made with the same passport, so the realm knows the player by now.
        return server.server.GetRealm().FindByPassport(NetHelper::GenerateGUID() + "03")->id;
    }
    static int PlayAsGuest() { return PlayAsGuest(Variables::GetText("save")); }

    const TempFolder _home;
};

}

TEST_F(Worlds, WhoPlayedBeforeTheyWereApartIsFoundInEachOfThem)
{
    // All this is written straight into the home folder without entering a world, as the state
    // from before there were separate ones.
    Preferences::Reload();
    const std::string guest = NetHelper::GenerateGUID();
    GameDefines::SetPid("me@cloud.example");
    GameDefines::SetPassword("secret1");
    Files::Write(_home / "PrivateTalks/PrivateTalk1001", "hello");
    Files::Write(_home / "standin-photos/posted", "a picture");
    Preferences::Save();
    Counter({ .cipherKey = "", .saveFolder = _home / "veterans" }).Guest(1); // so that the numbers differ
    const int own = PlayAsGuest(_home / "players"), veteran = PlayAsGuest(_home / "veterans"),
              named = PlayAsGuest(_home / "elsewhere");
    const struct {
        Choices settings;
        int player;
    } worlds[] = { { kOwn, own }, { kVeteran, veteran }, { { { "save", _home / "elsewhere" } }, named } };
    // The guest is the same everywhere but has a number of its own in each save, so a mixed-up
    // folder shows up as a wrong number.
    for (const auto& world : worlds) {
        Start(world.settings, [&] {
            EXPECT_EQ(PlayAsGuest(), world.player);
            EXPECT_EQ(GameDefines::StoredPassword(), "secret1");
            EXPECT_EQ(Files::Read(Files::DataRoot() + "/PrivateTalks/PrivateTalk1001"), "hello");
            EXPECT_EQ(Files::Read(Files::DataRoot() + "/standin-photos/posted"), "a picture");
        });
    }
    // The guest goes along to a server, but the account's name and password do not.
    Start(kServer, [&] {
        EXPECT_EQ(NetHelper::GenerateGUID(), guest);
        EXPECT_FALSE(Preferences::HasKey("passport_id") || Preferences::HasKey("password")) << "it may be another's";
    });
    Start({ { "save", _home / "new" } }, [&] {
        EXPECT_NE(NetHelper::GenerateGUID(), guest);
        EXPECT_FALSE(Files::Exists(Files::DataRoot() + "/PrivateTalks")) << "he has never been there";
    });
}

TEST_F(Worlds, HaveTheGameAsThePlayerHasSetItUp)
{
    Start(kOwn, [] { Preferences::SetInt("language", 2); });
    // The server's world comes after the veteran's has changed to 1 and must still begin with 2,
    // the choice made in the player's own world.
    for (const Choices& settings : { kVeteran, kServer }) {
        Start(settings, [] {
            EXPECT_EQ(Preferences::GetInt("language"), 2);
            Preferences::SetInt("language", 1);
        });
        Start(settings, [] { EXPECT_EQ(Preferences::GetInt("language"), 1) << "until he chooses there"; });
    }
}

TEST_F(Worlds, AServerKeepsWhatWasPosted)
{
    const auto picture = [] { return Files::DataRoot() + "/standin-photos/posted"; };
    Files::Write(_home / "server/standin-photos/posted", "from an earlier version");
    // Each text is what a start finds. The older picture is taken over by the first start only;
    // the later ones must not put it back over the new one.
    for (const char* before : { "from an earlier version", "a picture", "a picture" }) {
        Start(
            kOwn,
            [&] {
                EXPECT_EQ(Files::Read(picture()), before);
                Files::Write(picture(), "a picture");
            },
            {}, 9000);
    }
}

TEST_F(Worlds, KnowNothingOfEachOther)
{
    std::set<std::string> guests;
    for (const Choices& settings : { kOwn, kVeteran, kServer }) {
        Start(settings, [&] {
            // The world before this one in the loop has just saved the key, so finding it here
            // would mean a shared folder.
            EXPECT_FALSE(Preferences::HasKey("1001QuickBattleCount"));
            Preferences::SetInt("1001QuickBattleCount", 7);
            guests.insert(NetHelper::GenerateGUID());
        });
    }
    EXPECT_EQ(guests.size(), 3u);
    Start(kOwn, [&] { EXPECT_TRUE(guests.contains(NetHelper::GenerateGUID())); });
}

TEST_F(Worlds, ANamedFolderKeepsAGuestWhoseServerMoves)
{
    const Choices moved { { "ServerAddress", "cloud.example:9001" } }, folder { { "save", _home / "clouds" } };
    const auto with = [](Choices server, const Choices& save) {
        server.insert(server.end(), save.begin(), save.end());
        return server;
    };
    std::string before, own, named, after, typed;
    // The runs differ in where server and folder come from: a typed server without a folder, the
    // folder alone, both typed, both from the file with the server moved to port 9001, and the
    // folder from the file with that server typed.
    Start({}, [&] { before = NetHelper::GenerateGUID(); }, kServer);
    Start(folder, [&] { own = NetHelper::GenerateGUID(); });
    Start({}, [&] { named = NetHelper::GenerateGUID(); }, with(kServer, folder));
    Start(with(moved, folder), [&] { after = NetHelper::GenerateGUID(); });
    Start(folder, [&] { typed = NetHelper::GenerateGUID(); }, moved);
    EXPECT_EQ(named, before) << "he begins with the guest whom the server knows";
    EXPECT_EQ(after, before);
    EXPECT_NE(own, before) << "his own world in the same folder";
    EXPECT_TRUE(typed != own && typed != before) << "the file's folder is for the file's server";
}

TEST_F(Worlds, NothingComesBackFromATripToAnotherTime)
{
    int own = 0;
    Start(kOwn, [&] { own = PlayAsGuest(); });
    const std::string before = Files::Read(_home / "players/players.json").value_or("");
    for (int trip = 0; trip < 2; ++trip) {
        Start({ { "clock", "2027-01-04T10:00" } }, [&] {
            EXPECT_EQ(PlayAsGuest(), own);
            // The first trip saves this key and the second must not see it, so each trip starts
            // from a fresh copy.
            EXPECT_FALSE(Preferences::HasKey("seen"));
            Preferences::SetInt("seen", 1);
            // Adds a player to the trip's own save; the file compared below would change if that
            // were the real one.
            Counter({ .cipherKey = "", .saveFolder = Variables::GetText("save") }).Guest(1);
        });
    }
    Start(kOwn, [&] { EXPECT_FALSE(Preferences::HasKey("seen")); });
    EXPECT_TRUE(Files::Read(_home / "players/players.json") == before);
    Start({ { "clock", "2027-01-04T10:00" }, { "data", _home.Path() } },
        [&] { EXPECT_EQ(Variables::GetText("save"), _home / "players") << "a folder of its own needs no copy"; });
}

TEST_F(Worlds, EachIsForOneProgramAtATime)
{
    Start(kServer, [&] {
        // The outer run still holds this world, so a second one is refused, while a different
        // world can be entered.
        EXPECT_THROW(Start(kServer, [] { }), std::runtime_error);
        EXPECT_NO_THROW(Start(kVeteran, [] { }));
    });
}
