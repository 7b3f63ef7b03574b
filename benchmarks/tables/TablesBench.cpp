#include "core/Manager.h"
#include "engine/host/Machine.h"
#include "engine/object/World.h"
#include "engine/storage/Files.h"
#include "settings/GameDefines.h"
#include "tables/AllTables.h"
#include "tables/PackagedTables.h"
#include "tables/PlainTables.h"
#include "tables/TableManagement.h"
#include "tables/events/CalendarTables.h"
#include "util/Time.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <filesystem>
#include <malloc.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr int kCopies = 200;

/// The sample game's table with every row 200 times; the copies have keys of their own.
std::string Enlarged(std::string_view name)
{
    std::string large;
    static const Dict<std::string, std::string> plain = ReadPlainTables();
    const std::string text = plain.Get(name);
    uint32_t key = 1'000'000'000;
    for (int copy = 0; copy < kCopies; ++copy) {
        for (const std::string_view line : Text::SplitViews(text, '\n')) {
            const std::string_view first = line.substr(0, line.find('\t'));
            if (copy == 0) {
                large.append(line).append("\n");
            } else if (ParseNumber<uint32_t>(first)) {
                large.append(ToText(++key)).append(line.substr(first.size())).append("\n");
            }
        }
    }
    return large;
}

/// A device that holds the enlarged tables, as long as the object lives.
class LargeGame {
public:
    LargeGame()
    {
        for (const BaseTableReader<>* reader : AllTables()) {
            Files::Write(Format("{0}/content/tables/{1}.txt", _root, reader->FileName()), Enlarged(reader->FileName()));
            _rowClasses.Set(reader->FileName(), &reader->GetRowClass());
        }
        Files::SetContentRoot(_root + "/content");
        Files::SetDataRoot(_root + "/data");
        _config.BasePath = Files::DataRoot();
        InstallPackagedTables(_config);
        for (const auto& [name, rowClass] : _rowClasses) {
            _bytes += static_cast<int64_t>(std::filesystem::file_size(_config.GetLocalTablePath(name, false)));
        }
    }
    ~LargeGame()
    {
        ResetAllManagers();
        World::Instance().Reset();
        Files::SetContentRoot(_content);
        Files::SetDataRoot(_data);
        Files::RemoveFolder(_root);
    }

    const TableCacheConfig& Config() const { return _config; }
    const Dict<std::string, const RowClass*>& RowClasses() const { return _rowClasses; }
    int64_t Bytes() const { return _bytes; }

private:
    std::string _root = std::filesystem::temp_directory_path() / Format("tables-bench-{0}", getpid());
    std::string _content = Files::ContentRoot();
    std::string _data = Files::DataRoot();
    TableCacheConfig _config;
    Dict<std::string, const RowClass*> _rowClasses;
    int64_t _bytes = 0;
};

/// As at the program's start: no rows, and no memory that was in use before.
void StartCold(benchmark::State& state)
{
    state.PauseTiming();
    ResetAllManagers();
    malloc_trim(0);
    state.ResumeTiming();
}

double ThreadMilliseconds() { return Machine::ThreadSeconds() * 1e3; }

/// Runs frames until `done` holds and tells how much work the longest one had.
template <class Step, class Done> double RunFrames(Step step, Done done)
{
    double longest = 0;
    while (!done()) {
        const double start = ThreadMilliseconds();
        World::Instance().RunFrame(1 / 60.0);
        step();
        longest = std::max(longest, ThreadMilliseconds() - start);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return longest;
}

/// From the files to rows that stay, on the client's own workers. The rate is that of one core: bytes by the time that
/// all threads have worked together, the system's share included.
void ReadTables(benchmark::State& state)
{
    const LargeGame game;
    for (auto _ : state) {
        StartCold(state);
        TablesCache& cache = TablesCache::Instance();
        cache.Config = game.Config();
        cache.StartLoadTables(game.RowClasses());
        RunFrames([] {}, [&] { return cache.Loaded; });
    }
    state.SetBytesProcessed(game.Bytes() * state.iterations());
}
BENCHMARK(ReadTables)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->Iterations(5);

/// For comparison: only reading the same files into memory that stays.
void ReadTableFilesPlainly(benchmark::State& state)
{
    const LargeGame game;
    std::vector<std::optional<std::string>> texts;
    for (auto _ : state) {
        state.PauseTiming();
        texts.clear();
        state.ResumeTiming();
        StartCold(state);
        for (const auto& [name, rowClass] : game.RowClasses()) {
            texts.push_back(Files::Read(game.Config().GetLocalTablePath(name, false)));
        }
    }
    state.SetBytesProcessed(game.Bytes() * state.iterations());
}
BENCHMARK(ReadTableFilesPlainly)->Unit(benchmark::kMillisecond)->Iterations(5);

/// The whole load beside the frames, with the look at the packaged tables, the rows' last steps and the indexes.
void LoadTables(benchmark::State& state)
{
    const LargeGame game;
    const Log::Sink sink = Log::SetSink([](auto...) { }); // rows that come 200 times break some tables' rules
    double longest = 0;
    for (auto _ : state) {
        StartCold(state);
        TableManagement& tables = TableManagement::Instance();
        tables.Load();
        longest = std::max(longest, RunFrames([&] { tables.Update(); }, [&] { return tables.Initialized(); }));
    }
    Log::SetSink(sink);
    state.counters["longest_frame_ms"] = longest;
}
BENCHMARK(LoadTables)->Unit(benchmark::kMillisecond)->Iterations(3);

/// What a countdown asks every second, of a calendar with so many past events of its type. It must not grow with them.
void AskSecondsLeft(benchmark::State& state)
{
    constexpr int kType = EEventType::Festival;
    std::string calendar;
    for (int64_t id = 1; id <= state.range(0); ++id) {
        const int days = id == state.range(0) ? 30 : 1; // only the last one still runs
        calendar += Format("{0}\t0\t{1}\t0\t0\t2\t0\t0\t1\t{2}\n", id, kType, days);
    }
    LoadText(TableMainActivity::Instance(), calendar);
    GameDefines::serverOpenTime = Util::GetCurrentDateTime().AddDays(-10);
    if (TableMainActivity::Instance().GetRestTime_Sec(kType) < 0) {
        state.SkipWithError("no event runs");
    }
    for (auto _ : state) {
        benchmark::DoNotOptimize(TableMainActivity::Instance().GetRestTime_Sec(kType));
    }
    GameDefines::serverOpenTime = {};
    ResetAllManagers();
}
BENCHMARK(AskSecondsLeft)->Arg(10)->Arg(10'000);

}
