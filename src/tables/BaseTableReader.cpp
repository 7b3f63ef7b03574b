/*
 * Carries a table through a load: `Initialize` empties and registers it, `SetRows` takes in the
 * parsed rows, `FinishRow` runs each row's last step, and keyed look-ups go through `Find`.
 * Failures met on the way are kept as lines in `_errors`.
 */
#include "tables/BaseTableReader.h"
#include "base/Log.h"
#include "tables/TableManagement.h"

void BaseTableReader<>::Initialize()
{
    _rows = {};
    OnInitialized();
    TableManagement::Instance().Push(*this);
}

bool BaseTableReader<>::Initialized() const { return TableManagement::Instance().Loaded(); }

void BaseTableReader<>::AddError(std::string_view error) const
{
    constexpr size_t kMostText = 10000; // a look-up that comes too early may come every frame
    // Checked before appending, so one last message may take the text past the limit.
    if (_errors.size() < kMostText) {
        _errors.append(FileName()).append(" ").append(error).append("\n");
    }
}

void BaseTableReader<>::SetRows(TableRows rows)
{
    _rows = std::move(rows);
    if (!_rows.Data()) {
        AddError("is missing");
    } else if (!_rows.Errors().empty()) {
        AddError(_rows.Errors());
    }
}

void BaseTableReader<>::FinishRow(size_t place)
{
    try {
        _rows.Finish(place);
    } catch (const std::exception& error) {
        AddError(Format("key {0}: {1}", Keys()[place], error.what()));
    }
}

uint32_t BaseTableReader<>::Find(uint32_t key) const
{
    if (!TableManagement::Instance().DataMoved()) {
        AddError("生命周期有误，在表初始化之前被调用");
        return TableRows::kNone;
    }
    return _rows.Place(key);
}

void LoadText(BaseTableReader<>& reader, std::string_view text)
{
    // Comes first because a row's last step may look into other tables, and `Find` answers `kNone`
    // until look-ups are open.
    TableManagement::Instance().OpenLookups();
    reader.SetRows(TableRows(reader.GetRowClass(), text));
    for (size_t i = 0; i < reader.Count(); ++i) {
        reader.FinishRow(i);
    }
    reader.OnInitialized();
}
