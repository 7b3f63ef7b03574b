#pragma once

#include "core/Manager.h"
#include "engine/object/Routine.h"
#include "tables/BaseTableReader.h"
#include "tables/TablesCache.h"

#include <chrono>
#include <vector>

/// Turns the table files into ready readers: reads them beside the frames, finishes all rows and lets the readers build
/// their indexes. `EID_LoadTableComplete` tells the end.
class TableManagement : public SystemBasis<TableManagement> {
public:
    void Load();
    void Update() override;

    TablesCache& Cache() const { return TablesCache::Instance(); }
    TableCacheConfig& Config() const { return Cache().Config; }
    float Progress() const { return Cache().Progress; }
    /// Whether the last load has finished completely.
    bool Initialized() const { return _initialized; }
    bool Loaded() const { return _initialized && Cache().Loaded; }
    bool Ready() const { return Loaded() && _dataMoved && !_startLoading; }
    /// Whether rows may be looked up.
    bool DataMoved() const { return _dataMoved; }
    void OpenLookups() { _dataMoved = true; }

    /// Takes the rates and settings that tables are read with from the client's configuration table.
    static void BeforeInitialize();
    /// Copies the rows of the client's configuration table into `GameDefines`. A missing row leaves its setting as it
    /// is, and so does one that can't be read: it is noted with the table's errors.
    static void InitClientData();

    /// Adds a table to the load that is about to start.
    void Push(BaseTableReader<>& reader) { _readers.push_back(&reader); }

private:
    using Time = std::chrono::steady_clock;

    void LogStep(std::string_view name);
    Routine StartLoading();
    Routine OnLoaded();
    bool FinishSome();
    void ReportErrors() const;

    std::vector<BaseTableReader<>*> _readers; // while loading, in load order
    size_t _finishedReaders = 0;
    size_t _finishedRows = 0; // of the reader in turn
    Time::time_point _step; // when the last step of loading ended
    bool _initialized = false;
    bool _dataMoved = false;
    bool _startLoading = false;
};
