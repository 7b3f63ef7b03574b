/*
 * Keeps the player's settings in memory and writes them as lines of text to a file and its copy.
 * One `Store`, loaded at first use, stands behind all the functions. Changes only set a flag;
 * `Update` has to be called regularly to write them in the background, while `Save` writes at
 * once. Each state handed over gets a higher version number, which keeps a late write from
 * replacing a newer state. The values themselves have no lock: the background gets finished text
 * and shares only `_writing`, `_written` and `_failed`.
 */
#include "engine/storage/Preferences.h"

#include "base/Dict.h"
#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/object/Background.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"

#include <atomic>
#include <mutex>
#include <variant>

namespace {

using Value = std::variant<int, float, std::string>;
using Values = Dict<std::string, Value>;

// One value a line: its kind, its key and the value, separated by tabs. The last line tells that the file is whole, by
// the digest of all before it. Earlier versions wrote it without one.
constexpr std::string_view kEnd = "end";
// In the order of the types in `Value`, whose index picks the word.
constexpr std::string_view kKinds[] = { "int", "float", "text" };

constexpr double kPause = 1; // seconds between two writes
constexpr double kPauseAfterFailure = 10;

// Tabs and line ends separate cells and lines, so they can't stand in a value. The backslash is
// doubled to tell a written "\t" from a tab.
std::string Escape(std::string_view text)
{
    std::string escaped;
    for (const char c : text) {
        switch (c) {
        case '\\':
            escaped += "\\\\";
            break;
        case '\t':
            escaped += "\\t";
            break;
        case '\n':
            escaped += "\\n";
            break;
        default:
            escaped += c;
        }
    }
    return escaped;
}

std::string Unescape(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char mark = text[++i];
        // Other marks stand for themselves, which turns a doubled backslash into one.
        plain += mark == 't' ? '\t' : mark == 'n' ? '\n' : mark;
    }
    return plain;
}

std::string EndOf(std::string_view lines) { return Format("{0}\t{1}", kEnd, Text::ToHex(Cipher::Md5(AsBytes(lines)))); }

std::string WriteLines(const Values& values)
{
    std::string lines;
    for (const auto& [key, value] : values) {
        lines += kKinds[value.index()];
        lines += '\t' + Escape(key) + '\t';
        std::visit(
            [&](const auto& held) {
                // `held` is a constant reference, and `decltype` keeps that, so a comparison with
                // plain `std::string` would not match.
                if constexpr (std::is_same_v<decltype(held), const std::string&>) {
                    lines += Escape(held);
                } else {
                    lines += ToText(held);
                }
            },
            value);
        lines += '\n';
    }
    // The last line has no line end after it; `IsWhole` relies on that to find it.
    return lines + EndOf(lines);
}

void ReadLine(std::string_view line, Values& values)
{
    const std::vector<std::string_view> cells = Text::SplitViews(line, '\t');
    // Skips the last line, too, which has one or two cells. Splitting comes before `Unescape`, so
    // a tab within a value doesn't count as a separator.
    if (cells.size() != 3) {
        return;
    }
    const std::string key = Unescape(cells[1]);
    if (cells[0] == kKinds[0]) {
        if (const auto number = ParseNumber<int>(cells[2])) {
            values.Set(key, *number);
        }
    } else if (cells[0] == kKinds[1]) {
        if (const auto number = ParseNumber<float>(cells[2])) {
            values.Set(key, *number);
        }
    } else if (cells[0] == kKinds[2]) {
        values.Set(key, Unescape(cells[2]));
    }
}

Values ReadLines(std::string_view text)
{
    Values values;
    for (const std::string_view line : Text::SplitViews(text, '\n')) {
        ReadLine(line, values);
    }
    return values;
}

bool IsWhole(std::string_view text)
{
    // Without any line end, `rfind` gives the largest number and adding 1 makes it 0: the whole
    // text is the last line. A file cut off between two lines ends in an empty one and fails.
    const size_t start = text.rfind('\n') + 1; // of the last line
    const std::string_view end = text.substr(start);
    return end == kEnd || end == EndOf(text.substr(0, start));
}

class Store {
public:
    static Store& Instance()
    {
        static Store store;
        return store;
    }

    template <class T> T Get(std::string_view key, T fallback) const
    {
        const Maybe<const Value> value = _values.Find(key);
        // The type must match exactly: a number stored as a float and asked for as an int gives
        // the fallback.
        const T* held = value ? std::get_if<T>(value.Get()) : nullptr;
        return held ? *held : fallback;
    }
    void Set(std::string_view key, Value value)
    {
        const Maybe<const Value> held = std::as_const(_values).Find(key);
        // Setting the same value again causes no write.
        if (!held || *held != value) {
            _values.Set(key, std::move(value));
            _changed = true;
        }
    }
    bool Has(std::string_view key) const { return _values.Contains(key); }
    void Delete(std::string_view key) { _changed |= _values.Remove(key); }
    void DeleteBut(const std::function<bool(std::string_view key)>& stays)
    {
        // The old values are moved out first, so the loop doesn't run over the list it fills.
        for (const auto& [key, value] : std::exchange(_values, {})) {
            if (stays(key)) {
                _values.Set(key, value);
            }
        }
        _changed = true;
    }

    void Load();
    bool Save();
    void SaveInBackground(double now);

private:
    Store() { Load(); }
    bool Write(const std::string& path, const std::string& lines, uint64_t version);

    Values _values;
    // Whether the values differ from those last loaded or handed over for writing.
    bool _changed = false;
    double _nextWrite = 0;
    uint64_t _version = 0;
    // Set in the background and fetched by the next `SaveInBackground`, hence atomic.
    std::atomic<bool> _failed = false;

    std::mutex _writing;
    uint64_t _written = 0; // guarded by `_writing`
};

std::string FilePath() { return Files::DataRoot() + "/preferences.txt"; }
/// The same once more: one of the two may be lost.
std::string CopyPath(const std::string& path) { return path + ".old"; }

void Store::Load()
{
    const std::lock_guard lock(_writing); // what is being written belongs to the former state
    // Counts the loaded state as written. If version 5 still waits in the background, this becomes
    // 6 and `Write` drops 5 later.
    _written = ++_version;
    _values.Clear();
    _changed = false;
    _nextWrite = 0;
    const std::string path = FilePath();
    const std::optional<std::string> text = Files::Read(path), copy = Files::Read(CopyPath(path));
    const bool isWhole = text && IsWhole(*text);
    // The copy is taken when it is whole or the only one there. If both are damaged, the main
    // file's readable lines are used.
    const bool takesCopy = !isWhole && copy && (!text || IsWhole(*copy));
    if (!isWhole && (text || copy)) {
        Log::Warning("{0} isn't whole; {1} is used", path, takesCopy ? "its copy" : "what can be read of it");
    }
    _values = ReadLines(takesCopy ? *copy : text.value_or(""));
}

bool Store::Write(const std::string& path, const std::string& lines, uint64_t version)
{
    const std::lock_guard lock(_writing);
    if (version <= _written) {
        return true; // a later state is already on the disk
    }
    if (!Files::Write(path, lines)) {
        return false;
    }
    // Follows only when the main file is in place, so a crash harms one of the two at most. Its
    // failure isn't reported, because the state is already stored.
    Files::Write(CopyPath(path), lines);
    _written = version;
    return true;
}

bool Store::Save()
{
    if (!_changed) {
        // An unchanged state may still be waiting in the background. If 7 waits and 6 is written,
        // the state is written here as 8, and 7 is dropped when its turn comes.
        const std::lock_guard lock(_writing);
        if (_written == _version) {
            return true;
        }
    }
    _failed = false;
    // After a failure the flag stays set, so the next `Update` tries again.
    _changed = !Write(FilePath(), WriteLines(_values), ++_version);
    return !_changed;
}

// `now` is in seconds and must not run backwards. Changes at 5.0 and 5.2 are written at 5.0 and
// from 6.0 on; after a failure the pause is 10 seconds.
void Store::SaveInBackground(double now)
{
    if (_failed.exchange(false)) {
        _changed = true;
        _nextWrite = now + kPauseAfterFailure;
    }
    if (!_changed || now < _nextWrite) {
        return;
    }
    _changed = false;
    _nextWrite = now + kPause;
    // Path and text are made here, before the task starts, so later changes to the values or the
    // data root don't affect it.
    Background::Run([this, path = FilePath(), lines = WriteLines(_values), version = ++_version] {
        if (!Write(path, lines, version)) {
            _failed = true;
        }
    });
}

}

namespace Preferences {

int GetInt(std::string_view key, int fallback) { return Store::Instance().Get(key, fallback); }
float GetFloat(std::string_view key, float fallback) { return Store::Instance().Get(key, fallback); }
std::string GetString(std::string_view key, std::string_view fallback)
{
    // The fallback's type chooses the type looked for, and `Value` holds strings, not views.
    return Store::Instance().Get(key, std::string(fallback));
}
void SetInt(std::string_view key, int value) { Store::Instance().Set(key, value); }
void SetFloat(std::string_view key, float value) { Store::Instance().Set(key, value); }
void SetString(std::string_view key, std::string_view value) { Store::Instance().Set(key, std::string(value)); }

bool HasKey(std::string_view key) { return Store::Instance().Has(key); }
void DeleteKey(std::string_view key) { Store::Instance().Delete(key); }
void DeleteAll()
{
    DeleteBut([](std::string_view) { return false; });
}
void DeleteBut(const std::function<bool(std::string_view key)>& stays) { Store::Instance().DeleteBut(stays); }
bool Save() { return Store::Instance().Save(); }
void Update(double now) { Store::Instance().SaveInBackground(now); }
void Reload() { Store::Instance().Load(); }

}
