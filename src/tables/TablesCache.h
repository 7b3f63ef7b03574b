#pragma once

#include "base/Dict.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"
#include "tables/TableRows.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// Where the tables lie on the device and how their text is stored.
struct TableCacheConfig {
    std::string TablePath = "/Tables/";
    bool UseLocalTable = false; // plain .txt files
    std::string IdxUrl;
    std::string TablesUrl;
    std::string BasePath;
    int32_t Shift = 3; // by how much the stored text is scrambled; the same for whoever writes it

    std::string GetLocalTablePath(std::string_view tableFileName, bool useLocalTable) const;
    std::string GetOnlineTablePath(std::string_view tableFileName) const;
};

/// A table file as the index "asset.idx" lists it.
struct TableInfo {
    std::string FileName;
    std::string MD5;
};

/// Reads the table files that the index on the device lists, on a few workers, while frames go on.
class TablesCache : public Singleton<TablesCache> {
public:
    TablesCache();
    ~TablesCache() override;

    TableCacheConfig Config;
    float Progress = 0; // share of the files that are done
    bool Loaded = false;

    /// Starts reading the listed ones of these files.
    void StartLoadTables(const Dict<std::string, const RowClass*>& tables);
    /// Hands out the rows of a file, once; without any when it wasn't there.
    TableRows TakeRows(std::string_view fileName);
    /// Stops a load that is running and forgets what was read and queued.
    void Clear();

    /// Work for other threads, started together: `IsMoving` holds until all of it is done. What an action throws is
    /// logged.
    void Enqueue(std::function<void()> action) { _actions.push_back(std::move(action)); }
    void StartMoving();
    bool IsMoving() const { return _moving > 0; }

    /// The tables that an index lists. A name that stands there twice is taken out again, and names that would lead out
    /// of the folder are refused.
    static Dict<std::string, TableInfo> LoadIdx(std::string_view text, std::string& md5);
    /// Shifts every UTF-16 unit of the text, as whoever stores a table does.
    static std::string ShiftUnits(std::string_view text, int32_t shift);
    /// The same for reading: the first unit is dropped unless it can begin a table.
    static std::string DoFastEncryptCaesar(std::string_view text, int32_t shift);

private:
    struct Load;

    Routine WatchLoad();
    std::string ReadIdx() const;

    std::unique_ptr<Load> _load;
    std::vector<std::function<void()>> _actions;
    size_t _moving = 0;
};
