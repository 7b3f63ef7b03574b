/*
 * Keeps the text of registered tables in one shared store and fills it one file per frame. Names
 * are added first, `StartLoading` then runs `Fetch`, and `GetContent` gives the texts once
 * `IsLoading` is false. Stored text stays as the file has it, while `ReadFile` reads at once and
 * can shift the text back.
 */
#include "tables/TableReader.h"

#include "core/Manager.h"
#include "engine/object/Routine.h"
#include "engine/storage/Files.h"
#include "tables/TablesCache.h"

namespace {

struct Reader {
    std::string filePath;
    std::string content;
};

struct Store : Singleton<Store> {
    Dict<std::string, Reader> tables;
    bool loading = false;
    bool fetching = false;
};

int32_t Shift() { return TablesCache::Instance().Config.Shift; }

Routine Fetch()
{
    Store& store = Store::Instance();
    for (size_t i = 0; i < store.tables.Size(); ++i) { // more may be registered meanwhile
        // Looked up by index in each turn, so that nothing pointing into the table is held across
        // the wait below.
        Reader& reader = (store.tables.begin() + static_cast<ptrdiff_t>(i))->value;
        // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so the whole path is the
        // name.
        const std::string file = reader.filePath.substr(reader.filePath.rfind('/') + 1);
        reader.content = Files::ReadText(TablesCache::Instance().Config.BasePath + "/Tables/" + file).value_or("");
        co_await NextFrame();
    }
    Log::Info("Table Loading Finish!");
    store.loading = store.fetching = false;
}

}

namespace TableReader {

void AddTableName(std::string_view tableName, std::string_view filePath)
{
    Dict<std::string, Reader>& tables = Store::Instance().tables;
    if (const Maybe<Reader> known = tables.Find(tableName)) {
        known->content.clear();
    } else {
        tables.Set(tableName, { std::string(filePath), {} });
    }
}

void GetReady() { Store::Instance().loading = true; }

void StartLoading()
{
    GetReady();
    Store& store = Store::Instance();
    // While a fetch runs, no second one starts; its loop also reaches names added meanwhile.
    if (!std::exchange(store.fetching, true)) {
        StartOnApp(&store, Fetch());
    }
}

bool IsLoading() { return Store::Instance().loading; }
std::string GetContent(std::string_view tableName) { return Store::Instance().tables.Get(tableName).content; }

std::string ReadFile(std::string_view filePath, bool useLocalTable)
{
    const std::string text = Files::ReadText(filePath).value_or("");
    return useLocalTable ? text : QoFastDecryptCaesar(text);
}

std::string QoFastEncryptCaesar(std::string_view text) { return TablesCache::ShiftUnits(text, Shift()); }
std::string QoFastDecryptCaesar(std::string_view text) { return TablesCache::ShiftUnits(text, -Shift()); }

}
