/*
 * Drives one load of the tables over many frames. `Load` starts a routine that installs the
 * packaged files on another thread and hands the file list to the cache. `Update` waits for the
 * cache and starts `OnLoaded`, which gives the rows to the readers, applies the client's settings
 * and finishes rows and readers in slices. `_dataMoved` opens row lookups for the steps that need
 * them and closes them between frames until the work is done.
 */
#include "tables/TableManagement.h"
#include "base/Log.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/storage/Files.h"
#include "settings/VersionInfo.h"
#include "tables/AllTables.h"
#include "tables/PackagedTables.h"

#include <future>

void TableManagement::Load()
{
    if (_initialized) {
        EventManager::Instance().SendEvent(EID_LoadTableComplete);
        return;
    }
    _readers.clear();
    Config() = InstalledTables(Files::DataRoot());
    const std::string server = VersionInfo::kResourcesServerAddr();
    Config().IdxUrl = Format("{0}/{1}", server, VersionInfo::kResourceServerAssetIdx);
    Config().TablesUrl = Format("{0}/{1}/Tables/", server, VersionInfo::kResourcesServerAssetPath);
    StartOnApp(this, StartLoading());
}

Routine TableManagement::StartLoading()
{
    // The thread gets its own copy of the configuration, which `std::async` makes. Asking with a
    // wait of zero keeps the frames going meanwhile.
    const auto installed = std::async(std::launch::async, InstallPackagedTables, Config());
    do {
        co_await NextFrame();
    } while (installed.wait_for(std::chrono::seconds(0)) != std::future_status::ready);

    _step = Time::now();
    Dict<std::string, const RowClass*> files;
    for (BaseTableReader<>* reader : AllTables()) {
        reader->Initialize();
        files.Set(reader->FileName(), &reader->GetRowClass());
    }
    LogStep("初始化表花费时间");
    Cache().StartLoadTables(files);
}

/// Writes down how long the last step took.
void TableManagement::LogStep(std::string_view name)
{
    const std::chrono::duration<double> seconds = Time::now() - std::exchange(_step, Time::now());
    Log::Info("{0}：{1:0.###}", name, seconds.count());
}

void TableManagement::Update()
{
    // `_startLoading` keeps later frames from starting `OnLoaded` again while it is still at work.
    if (!_initialized && !_startLoading && Cache().Loaded) {
        StartOnApp(this, OnLoaded());
    }
}

Routine TableManagement::OnLoaded()
{
    _startLoading = true;
    LogStep("主工程读表时间");
    _dataMoved = false;
    for (BaseTableReader<>* reader : _readers) {
        reader->SetRows(Cache().TakeRows(reader->FileName()));
    }
    // `BeforeInitialize` looks rows up, so lookups open just for it.
    _dataMoved = true;
    BeforeInitialize();
    _dataMoved = false;
    _finishedReaders = 0;
    _finishedRows = 0;
    while (!FinishSome()) {
        co_await NextFrame();
    }
    _dataMoved = true;
    LogStep("最后读表花费时间");
    ReportErrors();
    _readers.clear();
    // Set before the event goes out, so that a listener already finds `Initialized` true.
    _initialized = true;
    _startLoading = false;
    EventManager::Instance().SendEvent(EID_LoadTableComplete);
}

/// Goes on with the last steps of rows, then of readers, for a part of a frame. True when nothing is left. Only these
/// steps may look rows up meanwhile.
bool TableManagement::FinishSome()
{
    const Time::time_point end = Time::now() + std::chrono::milliseconds(5);
    _dataMoved = true;
    // The counter passes over the readers twice, so no `OnInitialized` runs before the rows of all
    // tables are finished: with 3 readers, 0 to 2 finish rows and 3 to 5 initialize.
    while (_finishedReaders < 2 * _readers.size() && Time::now() < end) {
        BaseTableReader<>& reader = *_readers[_finishedReaders % _readers.size()];
        if (_finishedReaders >= _readers.size()) {
            Guarded(reader.FileName(), [&] { reader.OnInitialized(); });
            ++_finishedReaders;
            continue;
        }
        // The clock is checked again after at most 100 rows; `_finishedRows` carries the place
        // over to the next frame.
        const size_t stop = std::min(reader.Count(), _finishedRows + 100);
        while (_finishedRows < stop) {
            reader.FinishRow(_finishedRows++);
        }
        if (_finishedRows == reader.Count()) {
            _finishedRows = 0;
            ++_finishedReaders;
        }
    }
    _dataMoved = false;
    return _finishedReaders == 2 * _readers.size();
}

void TableManagement::ReportErrors() const
{
    for (const BaseTableReader<>* reader : _readers) {
        if (!reader->Errors().empty()) {
            Log::Error("{0}: \n{1}", reader->FileName(), reader->Errors());
        }
    }
}
