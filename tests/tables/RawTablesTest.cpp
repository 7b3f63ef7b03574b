/*
 * Follows table files from a registered name to their raw content, and the queue that moves work
 * to the background. The first test writes one scrambled file, registers two names and runs frames
 * until loading ends; the second queues a failing task between two good ones. Both use the single
 * shared TablesCache.
 */
#include "engine/object/Background.h"
#include "engine/object/World.h"
#include "tables/TableReader.h"
#include "tables/TablesCache.h"
#include "tests/TempFolder.h"

#include <atomic>
#include <gtest/gtest.h>

TEST(RawTablesTest, FetchesRegisteredFilesAsTheyAre)
{
    const TempFolder folder;
    TablesCache::Instance().Config.BasePath = folder.Path();
    const std::string stored = TableReader::QoFastEncryptCaesar("1\t火球\n");
    Files::Write(folder / "Tables/weapons.txt", stored);
    TableReader::AddTableName("weapons", "somewhere/weapons.txt");
    TableReader::AddTableName("missing", "missing.txt");
    TableReader::StartLoading();
    // Loading gets at most five frames, so one that never ends fails below instead of blocking.
    for (int i = 0; i < 5 && TableReader::IsLoading(); ++i) {
        World::Instance().RunFrame(0.02);
    }
    EXPECT_FALSE(TableReader::IsLoading());
    EXPECT_EQ(TableReader::GetContent("weapons"), stored);
    EXPECT_EQ(TableReader::GetContent("missing"), "");
    EXPECT_EQ(TableReader::ReadFile(folder / "Tables/weapons.txt", false), "1\t火球\n");
    // Registering a name again drops the content loaded for it.
    TableReader::AddTableName("weapons", "elsewhere.txt");
    EXPECT_EQ(TableReader::GetContent("weapons"), "");
}

TEST(RawTablesTest, MovesWhatIsQueuedAndEndsThoughOneFails)
{
    std::atomic<int> done = 0;
    TablesCache& cache = TablesCache::Instance();
    cache.Enqueue([&] { ++done; });
    cache.Enqueue([] { throw std::runtime_error("on purpose"); });
    cache.Enqueue([&] { ++done; });
    cache.StartMoving();
    EXPECT_TRUE(cache.IsMoving());
    Background::Finish();
    EXPECT_FALSE(cache.IsMoving());
    EXPECT_EQ(done, 2);
}
