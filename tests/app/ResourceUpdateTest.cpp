/*
 * Runs the resource update against a small HTTP server in the same process and checks what it
 * leaves in a temporary device folder. Offer and Announce fill the map the server answers from,
 * Hold sets up what the device already has, and Update turns frames, events and the helper until
 * the finish event comes or the game time is used up. The server answers on a thread of its own,
 * so the request counts are kept under a mutex. Managers, world and content root are shared by the
 * whole process, which is why the fixture puts them back after each test.
 */
#include "app/SceneLoadManager.h"
#include "app/update/ResourceUpdateHelper.h"
#include "core/EventManager.h"
#include "core/events/Update.h"
#include "engine/host/Machine.h"
#include "engine/object/World.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"
#include "services/DownloadAssetBundle.h"
#include "services/ResourceManager.h"
#include "services/URLBuilder.h"
#include "services/URLRequest.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "standin/HttpServer.h"
#include "tables/PackagedTables.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <mutex>
#include <thread>

namespace {

constexpr std::string_view kIndex = VersionInfo::kResourceServerAssetIdx;
// The first line is a number; each further one has a name, a digest and two more fields. The
// digest "12" matches no file, since an MD5 in hex has 32 digits.
const std::string kFormerIndex = "6\nold|12|1|1\n";

std::string Digest(std::string_view text) { return Text::ToHex(Cipher::Md5(AsBytes(text))); }

/// A content server with one version file, an index and a few tables.
class ResourceUpdateTest : public testing::Test {
protected:
    ResourceUpdateTest()
        : _server([this](const HttpServer::Request& request) { return Answer(request); })
    {
        Preferences::Reload();
        Files::SetContentRoot(_device / "content"); // the program brings no tables of its own
        Files::MakeFolder(_device / "content");
        InstallPackagedTables(InstalledTables(_device.Path())); // as at the first start
        Hold(kFormerIndex);
        Machine::AssumeNetwork(Machine::Reach::Local);
        VersionInfo::cdn_start_url = _server.Address("");
        Announce(VersionInfo::GetGameVersion());
        _files[VersionInfo::kBulletinFileName] = "welcome";
    }
    // The checksum is taken over the lines joined without their line breaks, although the file has
    // them, and it stands in the last line. For version 1.0 it covers "1.0;0;0127.0.0.1:1". The
    // fourth line becomes the address of the game server.
    void Announce(const std::string& version)
    {
        const std::string lines[] = { "", version + ";0;0", "", "127.0.0.1:1", "" };
        std::string joined, file;
        for (const std::string& line : lines) {
            joined += line;
            file += line + "\n";
        }
        _files[VersionInfo::kMajorVersionConfirm] = file + ToText(VersionFile::GetCRC32Str(joined));
    }
    ~ResourceUpdateTest() override
    {
        ResetAllManagers();
        World::Instance().Reset();
        Files::SetContentRoot(_content);
    }

    using Headers = std::map<std::string, std::string>;
    HttpServer::Reply Answer(const HttpServer::Request& request)
    {
        const std::string name = request.path.substr(request.path.rfind('/') + 1);
        const std::lock_guard lock(_mutex);
        // Counted before the lookup, so that a request for a file the server lacks shows up in
        // Asked too.
        const int asked = ++_asked[name];
        const auto file = _files.Find(name);
        if (!file) {
            return { .status = 404 };
        }
        // A broken reply has the request's number in its text, so no two are alike; a file that
        // comes twice alike would be accepted in spite of a wrong digest. For _breaksOff the
        // header promises 20 bytes more than the file has, and the client waits for an end that
        // does not come.
        return { .body = asked <= _broken.Get(name) ? Format("the first {0} bytes", asked) : *file,
            .headers = name == _breaksOff ? Headers { { "Content-Length", ToText(file->size() + 20) } } : Headers() };
    }

    /// The device has these tables from a former update.
    void Hold(const std::string& index, const Dict<std::string, std::string>& tables = {})
    {
        for (const auto& [name, text] : tables) {
            Files::Write(Format("{0}/Tables/{1}.zip", _device.Path(), name), text);
        }
        Files::Write(_device / kIndex, index);
        SealTables(InstalledTables(_device.Path()));
    }

    /// Until the bulletin is there or so much game time has passed.
    bool Update(double seconds)
    {
        // Since the listener outlives this call, the flag must be shared with it: a reference to a
        // local would dangle as soon as a later update sends the event again.
        const auto done = std::make_shared<bool>(false); // the listener stays
        EventManager::Instance().RegisterEvent(
            EID_ResourceUpdate_Finish, EventCallBack(&EventManager::Instance(), [done] { *done = true; }));
        ResourceUpdateHelper::Instance().StartUpdate();
        // Game time runs faster than the clock: 30 seconds are 600 turns of 0.05, with at least
        // 1.2 real seconds of sleep. Without the sleep the frames could be used up before the
        // server's thread has answered.
        for (double passed = 0; passed < seconds && !*done; passed += 0.05) {
            World::Instance().RunFrame(0.05);
            EventManager::Instance().Update();
            ResourceUpdateHelper::Instance().Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return *done;
    }
    int Asked(std::string_view file)
    {
        const std::lock_guard lock(_mutex);
        return _asked.Get(file);
    }
    /// The server offers these tables; the index is returned.
    std::string Offer(std::initializer_list<std::pair<std::string, std::string>> tables)
    {
        std::string index = "7\n";
        for (const auto& [name, text] : tables) {
            index += Format("{0}|{1}|1|1\n", name, Digest(text));
            // Only the last part of the name counts here, as in Answer: "a/../../worse" is offered
            // as worse.zip.
            _files[name.substr(name.rfind('/') + 1) + ".zip"] = text;
        }
        return _files[kIndex] = index;
    }
    std::optional<std::string> Stored(std::string_view file) const { return Files::Read(_device / file); }

    // Read before the constructor's body sets another root, so that the destructor can restore the
    // former one.
    const std::string _content = Files::ContentRoot();
    TempFolder _device;
    Dict<std::string, std::string> _files;
    Dict<std::string, int> _broken; // file → how often it arrives broken
    std::string _breaksOff; // the file whose end never comes
    std::mutex _mutex;
    Dict<std::string, int> _asked; // by the server's thread
    // Declared last, so that it starts after the members Answer uses and is gone before they are
    // destroyed.
    HttpServer _server;
};

TEST_F(ResourceUpdateTest, BringsChangedTablesAndNothingElse)
{
    const std::string index = Offer({ { "new", "new table" }, { "same", "same" } });
    _broken["new.zip"] = 2;
    // "same" is listed with its true digest and needs no download; "gone" is missing from the new
    // index and has to be deleted.
    Hold(Format("6\nsame|{0}|1|1\ngone|12|1|1\n", Digest("same")), { { "same", "same" }, { "gone", "gone" } });

    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Asked("new.zip"), 3); // until the digest was right
    EXPECT_EQ(Asked("same.zip"), 0);
    EXPECT_EQ(Stored("Tables/new.zip"), "new table");
    EXPECT_EQ(Stored("Tables/same.zip"), "same");
    EXPECT_FALSE(Stored("Tables/gone.zip"));
    EXPECT_EQ(Stored(kIndex), index);
    EXPECT_EQ(ResourceUpdateHelper::Instance().BulletinMSG(), "welcome");

    // The tables are compared by their own content, not by the old index. A spoiled index is
    // therefore replaced without one more table request, and the count stays at the 3 of the first
    // update.
    Files::Write(_device / kIndex, "spoiled");
    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Asked("new.zip") + Asked("same.zip"), 3) << "the tables themselves are as they should be";
    EXPECT_EQ(Stored(kIndex), index);

    // Here the index on the device is right and only the files are not, so an equal index must not
    // end the check early.
    Files::Write(_device / "Tables/new.zip", "new");
    Files::Remove(_device / "Tables/same.zip");
    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Stored("Tables/new.zip"), "new table") << "what is spoiled on the device is fetched again";
    EXPECT_EQ(Stored("Tables/same.zip"), "same");
}

TEST_F(ResourceUpdateTest, AnIndexThatIsNotWholeChangesNothing)
{
    Hold(kFormerIndex, { { "old", "old" } });
    const std::string whole = Offer({ { "new", "new table" }, { "old", "old" } });
    // The cuts are an empty index, one with nothing but its number, and one that ends inside the
    // digest of the last line.
    for (const std::string& cut : { std::string(), std::string("7\n"), whole.substr(0, whole.size() - 20) }) {
        _files[kIndex] = cut;
        // The longest cut lacks 20 bytes and Answer promises 20 more, so the header gives exactly
        // the length of the whole index.
        _breaksOff = cut.size() > 2 ? kIndex : "";
        EXPECT_FALSE(Update(5)) << cut;
        EXPECT_EQ(Stored("Tables/old.zip"), "old");
        EXPECT_EQ(Stored(kIndex), kFormerIndex);
    }
    _breaksOff = "";
    _files[kIndex] = whole + "the end";
    EXPECT_TRUE(Update(30)) << "other lines are skipped";
    EXPECT_EQ(Stored("Tables/new.zip"), "new table");
}

TEST_F(ResourceUpdateTest, ABundleArrivesWhereTheFestivalReadsIt)
{
    Offer({ { "AssetsBundles/ANDROID/atlas/festival", "pictures" } });
    ASSERT_TRUE(Update(30));
    const std::string place = ResourceManager::Instance().FormatAssetsBundlePath("atlas/festival");
    EXPECT_EQ(Files::Read(Text::Replace(place, "file://", "")), "pictures");
    // The update has to switch this on. It is static, so the exchange checks it and switches it
    // off again for the tests that follow.
    EXPECT_TRUE(std::exchange(DownloadAssetBundle::USE_ASSET_DATA, false));
}

TEST_F(ResourceUpdateTest, NeitherWritesNorDeletesOutsideTheTablesFolder)
{
    // One name climbs out at once, one after entering a folder, and one is absolute. The server
    // does have all three files, so a count of 0 shows that the names are dropped before a request
    // is made.
    Offer({ { "../evil", "evil" }, { "a/../../worse", "worse" }, { "/worst", "worst" }, { "good", "good" } });
    // The new index does not list "../mine", so it would be due for deletion; from the Tables
    // folder that name leads to mine.zip in the device folder.
    Hold("6\n../mine|12|1|1\n");
    Files::Write(_device / "mine.zip", "mine");

    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Asked("evil.zip") + Asked("worse.zip") + Asked("worst.zip"), 0);
    EXPECT_EQ(Stored("mine.zip"), "mine");
}

TEST_F(ResourceUpdateTest, WhileAFileFailsNothingChanges)
{
    Offer({ { "good", "good" }, { "bad", "bad" } });
    _broken["bad.zip"] = 1000;

    EXPECT_FALSE(Update(20));
    EXPECT_GT(Asked("bad.zip"), 1);
    // The good table can be fetched, yet it is not put in place while another is still failing;
    // otherwise the device would have a mixture of old and new tables.
    EXPECT_FALSE(Stored("Tables/good.zip"));
    EXPECT_EQ(Stored(kIndex), kFormerIndex);
}

TEST_F(ResourceUpdateTest, AFileThatComesTwiceAlikeIsTakenUntilTheIndexIsRight)
{
    Offer({ { "table", "as the index has it" } });
    _files["table.zip"] = "as the server has it";
    // The first update asks twice, because only the second, equal reply makes up for the wrong
    // digest. The next one asks once more, which makes 3.
    for (const int asked : { 2, 3 }) {
        ASSERT_TRUE(Update(30));
        EXPECT_EQ(Stored("Tables/table.zip"), "as the server has it");
        EXPECT_EQ(Asked("table.zip"), asked);
    }
    _files["table.zip"] = "as the index has it";
    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Stored("Tables/table.zip"), "as the index has it");
}

TEST_F(ResourceUpdateTest, ANetworksOwnPageIsNoTable)
{
    Offer({ { "table", "new" } });
    Hold(kFormerIndex, { { "table", "former" } });
    // This page comes alike each time, so the rule that two equal replies are enough must not
    // apply to it.
    _files["table.zip"] = "<html>Please log in</html>";
    EXPECT_FALSE(Update(5));
    EXPECT_EQ(Stored("Tables/table.zip"), "former");
    EXPECT_EQ(Stored(kIndex), kFormerIndex);

    // A leading "<" alone is no reason to refuse a file: a matching digest decides first.
    Offer({ { "table", "<a scrambled table" } });
    EXPECT_TRUE(Update(30)) << "the index names these very bytes";
    EXPECT_EQ(Stored("Tables/table.zip"), "<a scrambled table");
}

TEST_F(ResourceUpdateTest, TheIndexStaysWhileATableCannotBeStored)
{
    Offer({ { "blocked", "table" } });
    // Writing a file below it makes blocked.zip a folder, so no table can be stored under that
    // name.
    Files::Write(_device / "Tables/blocked.zip/in-the-way", "");
    Hold(kFormerIndex, { { "old", "old" } });

    ASSERT_TRUE(Update(30));
    // The update still finishes, but the former index stays and so does "old", which the new index
    // no longer lists.
    EXPECT_EQ(Stored(kIndex), kFormerIndex);
    EXPECT_EQ(Stored("Tables/old.zip"), "old");
}

TEST_F(ResourceUpdateTest, GoesNoFurtherWhenThereIsANewerProgram)
{
    Variables::Set("ServerAddress", "example.org:9000");
    Announce("99.0");
    EXPECT_FALSE(Update(15));
    EXPECT_EQ(GameDefines::_chooseserver_url, "127.0.0.1:1") << "what the file names goes before the setting";
    EXPECT_EQ(VersionInfo::NextVersionString, "99.0");
    EXPECT_EQ(Asked(kIndex), 0);
}

TEST_F(ResourceUpdateTest, BeginsAnewWhenItIsStuck)
{
    _broken[VersionInfo::kMajorVersionConfirm] = 1000;
    const auto told = MakePtr<std::string>(); // the listener stays
    EventManager::Instance().RegisterEvent(EID_ResourceUpdate_ProgressMSG,
        EventCallBack(&EventManager::Instance(),
            [told](const Maybe<EventParam>& param) { *told = param.As<ResourceUpdateInfoDisplay>()->_msg; }));
    EXPECT_FALSE(Update(32));
    EXPECT_EQ(*told, "连接游戏服务器失败，请检查网络连接");
    // The 32 seconds allow many turns, so this limit shows that failed requests are repeated with
    // pauses and not in each turn.
    EXPECT_LE(Asked(VersionInfo::kMajorVersionConfirm), 11);
    // The fixture had stored an index; beginning anew has removed it.
    EXPECT_FALSE(Stored(kIndex));
    EXPECT_TRUE(SceneLoadManager::Instance().IsLoading());
}

TEST_F(ResourceUpdateTest, ARequestObjectFetchesOneAddressAtATime)
{
    URLRequest& tool = Node::Make("tool").Add<URLRequest>();
    const std::string address = URLBuilder::URL_Bulletin(VersionInfo::kBulletinFileName);
    std::string heard;
    tool.RequestURL(address, [&](const WebRequest& first) {
        heard += first.Text();
        // Asked from within the callback, this must be accepted: the object is free again by the
        // time it reports. The added "s" names a file the server lacks, hence the 404.
        tool.RequestURL(address + "s", [&](const WebRequest& next) { heard += ToText(next.Status()); });
    });
    // The first request is still running, so this one is ignored and its callback is never heard.
    tool.RequestURL(address, [&](const WebRequest&) { heard += "dropped"; });
    for (int frame = 0; frame < 2000 && !heard.ends_with("404"); ++frame) {
        World::Instance().RunFrame(0.02);
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_EQ(heard, "welcome404");
}

TEST(VersionFileTest, RefusesWhatIsNotFromTheServer)
{
    // The standard check value of CRC-32 for these nine digits.
    EXPECT_EQ(VersionFile::GetCRC32Str("123456789"), 0xCBF43926);
    // A character outside ASCII counts as a single question mark, not as its three UTF-8 bytes.
    EXPECT_EQ(VersionFile::GetCRC32Str("a云"), VersionFile::GetCRC32Str("a?"));
    // The carriage return belongs to the line break and is left out of the checksum.
    const std::string file = "\n1.0\r\n\nhost:1\n" + ToText(VersionFile::GetCRC32Str("1.0host:1"));
    EXPECT_EQ(VersionFile::Parse(file)->serverList, "host:1");
    // An extra line break at the end leaves the last line without the checksum. The page has five
    // lines like the accepted file, but its last one is no number.
    for (const std::string& wrong : { file + "\n", std::string("<html>\n\n\n\nPlease log in</html>"), std::string() }) {
        EXPECT_FALSE(VersionFile::Parse(wrong)) << wrong;
    }
}

}
