#include "tables/TableManagement.h"
#include "app/GameDefines.h"
#include "base/Log.h"
#include "core/EventManager.h"
#include "tables/AllTables.h"

#include <chrono>

void TableManagement::Load()
{
    if (_initialized) {
        EventManager::Instance().SendEvent(EID_LoadTableComplete);
        return;
    }
    _readers.clear();
    Config().UseLocalTable = GameDefines::USE_LOCAL_TABLE;
    StartOnApp(this, StartLoading());
}

Routine TableManagement::StartLoading()
{
    co_await NextFrame();
    Dict<std::string, const RowClass*> files;
    for (BaseTableReader<>* reader : AllTables()) {
        reader->Initialize();
        files.Set(reader->FileName(), &reader->GetRowClass());
    }
    Cache().StartLoadTables(files);
}

void TableManagement::Update()
{
    if (!_initialized && !_startLoading && Cache().Loaded) {
        StartOnApp(this, OnLoaded());
    }
}

Routine TableManagement::OnLoaded()
{
    _startLoading = true;
    _dataMoved = false;
    for (BaseTableReader<>* reader : _readers) {
        reader->SetRows(Cache().TakeRows(reader->FileName()));
    }
    _dataMoved = true;
    BeforeInitialize();
    _dataMoved = false;
    _finishedReaders = 0;
    _finishedRows = 0;
    while (!FinishSome()) {
        co_await NextFrame();
    }
    _dataMoved = true;
    ReportErrors();
    _readers.clear();
    _initialized = true;
    _startLoading = false;
    EventManager::Instance().SendEvent(EID_LoadTableComplete);
}

/// Goes on with the last steps of rows, then of readers, for a part of a frame. True when nothing is left. Only these
/// steps may look rows up meanwhile.
bool TableManagement::FinishSome()
{
    using Time = std::chrono::steady_clock;
    const Time::time_point end = Time::now() + std::chrono::milliseconds(5);
    _dataMoved = true;
    while (_finishedReaders < 2 * _readers.size() && Time::now() < end) {
        BaseTableReader<>& reader = *_readers[_finishedReaders % _readers.size()];
        if (_finishedReaders >= _readers.size()) {
            Guarded(reader.FileName(), [&] { reader.OnInitialized(); });
            ++_finishedReaders;
            continue;
        }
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
