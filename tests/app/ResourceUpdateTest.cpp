#include "app/GameDefines.h"
#include "app/ResourceUpdateHelper.h"
#include "app/VersionInfo.h"
#include "core/EventManager.h"
#include "engine/host/Machine.h"
#include "engine/object/World.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "standin/HttpServer.h"
#include "tables/PackagedTables.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <mutex>
#include <thread>

namespace {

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
        TableCacheConfig config;
        config.BasePath = _device.Path();
        InstallPackagedTables(config); // as at the first start; from now on the device's index counts
        Machine::AssumeNetwork(Machine::Reach::Local);
        VersionInfo::cdn_start_url = _server.Address("");
        const std::string lines[] = { "", VersionInfo::GetGameVersion() + ";0;0", "", "127.0.0.1:1", "" };
        std::string joined, file;
        for (const std::string& line : lines) {
            joined += line;
            file += line + "\n";
        }
        _files[VersionInfo::kMajorVersionConfirm] = file + ToText(VersionFile::Checksum(joined));
        _files[VersionInfo::kBulletinFileName] = "welcome";
    }
    ~ResourceUpdateTest() override
    {
        ResetAllManagers();
        World::Instance().Reset();
        Files::SetContentRoot(_content);
    }

    HttpServer::Reply Answer(const HttpServer::Request& request)
    {
        const std::string name = request.path.substr(request.path.rfind('/') + 1);
        const std::lock_guard lock(_mutex);
        const int asked = ++_asked[name];
        const auto file = _files.Find(name);
        if (!file) {
            return { .status = 404 };
        }
        return { .body = asked <= _broken.Get(name) ? "half of i" : *file };
    }

    /// Until the bulletin is there or so much game time has passed.
    bool Update(double seconds)
    {
        bool done = false;
        EventManager::Instance().RegisterEvent(
            EID_ResourceUpdate_Finish, EventCallBack(&EventManager::Instance(), [&done] { done = true; }));
        ResourceUpdateHelper::Instance().StartUpdate();
        for (double passed = 0; passed < seconds && !done; passed += 0.02) {
            World::Instance().RunFrame(0.02);
            EventManager::Instance().Update();
            ResourceUpdateHelper::Instance().Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return done;
    }
    int Asked(std::string_view file)
    {
        const std::lock_guard lock(_mutex);
        return _asked.Get(file);
    }
    std::optional<std::string> Stored(std::string_view file) const { return Files::Read(_device / file); }

    const std::string _content = Files::ContentRoot();
    TempFolder _device;
    Dict<std::string, std::string> _files;
    Dict<std::string, int> _broken; // file → how often it arrives broken
    std::mutex _mutex;
    Dict<std::string, int> _asked; // by the server's thread
    HttpServer _server;
};

TEST_F(ResourceUpdateTest, BringsChangedTablesAndNothingElse)
{
    const std::string index = "new|" + Digest("new table") + "|1|1\nsame|AB|1|1\n../../evil|CD|1|1\n";
    _files[VersionInfo::kResourceServerAssetIdx] = index;
    _files["new.zip"] = "new table";
    _broken["new.zip"] = 2;
    Files::Write(_device / VersionInfo::kResourceServerAssetIdx, "same|ab|1|1\ngone|12|1|1\n");
    Files::Write(_device / "Tables/same.zip", "same");
    Files::Write(_device / "Tables/gone.zip", "gone");

    ASSERT_TRUE(Update(30));
    EXPECT_EQ(Asked("new.zip"), 3); // until the digest was right
    EXPECT_EQ(Asked("same.zip") + Asked("evil.zip"), 0);
    EXPECT_EQ(Stored("Tables/new.zip"), "new table");
    EXPECT_EQ(Stored("Tables/same.zip"), "same");
    EXPECT_FALSE(Stored("Tables/gone.zip"));
    EXPECT_EQ(Stored(VersionInfo::kResourceServerAssetIdx), index);
    EXPECT_EQ(ResourceUpdateHelper::Instance().BulletinMSG(), "welcome");
}

TEST_F(ResourceUpdateTest, ChangesNothingWhileAFileFails)
{
    _files[VersionInfo::kResourceServerAssetIdx] = "good|" + Digest("good") + "|1|1\nbad|00|1|1\n";
    _files["good.zip"] = "good";
    _files["bad.zip"] = "bad";
    const std::string before = "old|12|1|1\n";
    Files::Write(_device / VersionInfo::kResourceServerAssetIdx, before);

    EXPECT_FALSE(Update(10));
    EXPECT_GT(Asked("bad.zip"), 5);
    EXPECT_LE(Asked("bad.zip"), 10); // once a second
    EXPECT_FALSE(Stored("Tables/good.zip"));
    EXPECT_EQ(Stored(VersionInfo::kResourceServerAssetIdx), before);
}

TEST(VersionFileTest, RefusesWhatIsNotFromTheServer)
{
    EXPECT_FALSE(VersionFile::Parse("<html>\n\n\n\nPlease log in to the hotel's network</html>"));
    EXPECT_FALSE(VersionFile::Parse(""));
}

}
