/*
 * Stores and finds the named values of a message. Values that came with a shared field list are
 * matched to their names by position; those set later lie in rows of their own. Searches and walks
 * take the first group before the second.
 */
#include "net/ActionParam.h"

namespace {

// Folds only ASCII letters, whatever the locale.
char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

bool SameName(std::string_view a, std::string_view b)
{
    return a.size() == b.size()
        && (a == b || std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) { return Lower(x) == Lower(y); }));
}

}

ActionParam::ActionParam(std::initializer_list<Row> rows)
{
    _rows.reserve(rows.size());
    for (const Row& row : rows) {
        // Goes through Put, so a repeated name keeps its first place and takes the last value.
        Put(row.name, row.value);
    }
}

const ActionParam::List& ActionParam::GetList(std::string_view name) const
{
    // Static, so that the returned reference outlives the call.
    static const List kNone;
    const Value* value = Find(name);
    if (!value || std::holds_alternative<std::monostate>(*value)) {
        return kNone;
    }
    const List* list = std::get_if<List>(value);
    if (!list) {
        ThrowWrongType();
    }
    return *list;
}

std::vector<ActionParam::Row> ActionParam::ToArray() const
{
    std::vector<Row> rows;
    for (size_t i = 0; i < _values.size(); ++i) {
        rows.emplace_back(Name::Lasting(_fields[i].name), _values[i]);
    }
    rows.insert(rows.end(), _rows.begin(), _rows.end());
    return rows;
}

void ActionParam::Foreach(const std::function<bool(std::string_view, const Value&)>& visit) const
{
    for (size_t i = 0; i < _values.size(); ++i) {
        if (!visit(_fields[i].name, _values[i])) {
            return;
        }
    }
    for (const Row& row : _rows) {
        if (!visit(row.name.Text(), row.value)) {
            return;
        }
    }
}

// The pointer leads into the bag's own storage; adding a new name may move the rows and leave it
// dangling.
const ActionParam::Value* ActionParam::Find(std::string_view name) const
{
    for (size_t i = 0; i < _values.size(); ++i) {
        if (SameName(_fields[i].name, name)) {
            return &_values[i];
        }
    }
    for (const Row& row : _rows) {
        if (SameName(row.name.Text(), name)) {
            return &row.value;
        }
    }
    return nullptr;
}

void ActionParam::ThrowWrongType() { throw WrongType("a value of a message was read as another type"); }

void ActionParam::Put(Name name, Value value)
{
    if (_single) {
        return;
    }
    if (const Value* old = Find(name.Text())) {
        // Find is const, but the bag itself isn't here, so the cast may write. Replacing in place
        // keeps the order.
        const_cast<Value&>(*old) = std::move(value);
        return;
    }
    _rows.push_back(Row(std::move(name), std::move(value)));
}
