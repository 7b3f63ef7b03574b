#include "core/Manager.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"
#include "tables/AllTables.h"
#include "tables/PackagedTables.h"
#include "tables/TableManagement.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <filesystem>

namespace {

constexpr int kCopies = 200;

/// The sample game's table with every row 200 times; the copies have keys of their own.
std::string Enlarged(std::string_view name)
{
    std::string large;
    const std::optional<std::string> text = Files::ReadContent(Format("tables/{0}.txt", name));
    uint32_t key = 1'000'000'000;
    for (int copy = 0; text && copy < kCopies; ++copy) {
        for (std::string_view line : Text::SplitViews(*text, '\n')) {
            if (const size_t tab = line.find('\t'); tab != std::string_view::npos && line[0] >= '0' && line[0] <= '9') {
                large.append(copy == 0 ? std::string(line.substr(0, tab)) : ToText(++key))
                    .append(line.substr(tab))
                    .append("\n");
            }
        }
    }
    return large;
}

struct StoredTable {
    const RowClass* rowClass;
    std::string text; // scrambled
};

std::vector<StoredTable> StoredTables(int64_t& bytes)
{
    std::vector<StoredTable> tables;
    for (const BaseTableReader<>* reader : AllTables()) {
        tables.push_back({ &reader->GetRowClass(), TablesCache::ShiftUnits(Enlarged(reader->FileName()), 3) });
        bytes += static_cast<int64_t>(tables.back().text.size());
    }
    return tables;
}

/// What one core makes of the stored texts.
void ReadTables(benchmark::State& state)
{
    int64_t bytes = 0;
    const std::vector<StoredTable> tables = StoredTables(bytes);
    for (auto _ : state) {
        for (const StoredTable& table : tables) {
            const TableRows rows(*table.rowClass, TablesCache::DoFastEncryptCaesar(table.text, -3));
            benchmark::DoNotOptimize(rows.Data());
        }
    }
    state.SetBytesProcessed(bytes * state.iterations());
}
BENCHMARK(ReadTables)->Unit(benchmark::kMillisecond)->Iterations(10);

/// For comparison: only unscrambling them.
void UnscrambleTables(benchmark::State& state)
{
    int64_t bytes = 0;
    const std::vector<StoredTable> tables = StoredTables(bytes);
    for (auto _ : state) {
        for (const StoredTable& table : tables) {
            benchmark::DoNotOptimize(TablesCache::DoFastEncryptCaesar(table.text, -3).data());
        }
    }
    state.SetBytesProcessed(bytes * state.iterations());
}
BENCHMARK(UnscrambleTables)->Unit(benchmark::kMillisecond);

/// What this thread has worked so far; other programs don't count.
double ThreadMilliseconds()
{
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// The whole load beside the frames; tells how much work the longest frame had.
void LoadTables(benchmark::State& state)
{
    namespace fs = std::filesystem;
    const fs::path root = fs::temp_directory_path() / "tables-bench";
    fs::create_directories(root / "content/tables");
    for (const BaseTableReader<>* reader : AllTables()) {
        Files::Write((root / "content/tables" / reader->FileName()).string() + ".txt", Enlarged(reader->FileName()));
    }
    const std::string content = Files::ContentRoot();
    Files::SetContentRoot((root / "content").string());
    Files::SetDataRoot((root / "data").string());
    double longest = 0;
    for (auto _ : state) {
        ResetAllManagers();
        TableManagement::Instance().Load();
        while (!TableManagement::Instance().Initialized()) {
            const double start = ThreadMilliseconds();
            World::Instance().RunFrame(1 / 60.0);
            TableManagement::Instance().Update();
            longest = std::max(longest, ThreadMilliseconds() - start);
        }
    }
    state.counters["longest_frame_ms"] = longest;
    ResetAllManagers();
    World::Instance().Reset();
    Files::SetContentRoot(content);
    fs::remove_all(root);
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond)->Iterations(3);

}
