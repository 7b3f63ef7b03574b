/*
 * Reads the listed table files on up to four worker threads, turns their stored text back into
 * plain text and splits it into rows, while the app goes on drawing frames. StartLoadTables
 * matches the index with the tables its caller knows, puts the hits into a new Load and starts the
 * workers. WatchLoad compares the Load's counters until all files are done and then sets Loaded,
 * which opens TakeRows. A new load begins with Clear, which stops the watcher and waits for the
 * workers before.
 */
#include "tables/TablesCache.h"
#include "base/Log.h"
#include "base/Text.h"
#include "engine/object/Background.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <cstring>
#include <thread>

namespace {

bool LeadsOut(std::string_view name) { return name == ".." || name.find_first_of("/\\:") != std::string_view::npos; }

std::string ShiftCharacter(std::string_view character, int32_t shift)
{
    // The stored text is shifted by UTF-16 units: a character beyond U+FFFF is two of them, and
    // both move.
    std::u16string units = Text::ToUtf16(character);
    for (char16_t& unit : units) {
        unit = static_cast<char16_t>((unit + shift) % 65535);
    }
    return Text::FromUtf16(units);
}

/// Bytes of the character that begins at `start`.
size_t CharacterLength(std::string_view text, size_t start)
{
    size_t end = start + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) {
        ++end;
    }
    return end - start;
}

/// Whether shifting a byte keeps it between two bounds, so that no other byte of its character changes.
bool StaysWithin(char unit, int32_t shift, int32_t low, int32_t high)
{
    // The cast keeps bytes from 0x80 up positive where char is signed. With a shift of 3, 0x7D to
    // 0x7F fail the bounds 0 and 0x80, since the result would need a second byte.
    const int32_t byte = static_cast<uint8_t>(unit);
    return byte >= low && byte < high && byte + shift >= low && byte + shift < high;
}

/// Chinese characters have three bytes, of which nearly always only the last one changes.
bool OnlyLastByteMoves(std::string_view text, int32_t shift)
{
    // For example E4 B8 AD becomes E4 B8 B0 with a shift of 3, but a last byte of BE would pass BF
    // and carry into the middle one.
    return text.size() >= 3 && (text[0] & 0xF0) == 0xE0 && (text[1] & 0xC0) == 0x80
        && StaysWithin(text[2], shift, 0x80, 0xC0);
}

/// Shifts eight bytes at once, if only the last byte of each character changes. They may begin and end inside one; a
/// ninth is looked at.
bool ShiftEight(const char* from, int32_t shift, char* to)
{
    static_assert(std::endian::native == std::endian::little);
    constexpr uint64_t kTops = 0x8080808080808080;
    uint64_t bytes = 0;
    uint64_t following = 0;
    std::memcpy(&bytes, from, sizeof bytes);
    std::memcpy(&following, from + 1, sizeof following);
    const uint64_t ends = (~following | following << 1) & kTops; // what follows doesn't continue the character
    // `ends >> 7` has a 1 in the lowest bit of each last byte, so the product adds the shift to
    // just those bytes: with -3, eight digits 4 become eight digits 1.
    const uint64_t shifted = bytes + static_cast<uint64_t>(shift) * (ends >> 7);
    const uint64_t kind = kTops | (bytes & kTops) >> 1; // the bits that tell what a byte is in its character
    const uint64_t pairs = bytes & bytes << 1 & bytes << 2 & bytes << 3 & kTops; // these are two units, and both move
    // With a shift this small, a byte that leaves its range changes one of the bits in `kind`,
    // also when it carries into its neighbour. The eight bytes are then left to the slow way.
    if (shift <= -0x40 || shift >= 0x40 || pairs != 0 || ((bytes ^ shifted) & kind) != 0) {
        return false;
    }
    std::memcpy(to, &shifted, sizeof shifted);
    return true;
}

bool CanBeginTable(std::string_view text) { return text.find_first_of("0123456789\t\n\r") == 0; }

}

std::string TableCacheConfig::GetLocalTablePath(std::string_view tableFileName, bool useLocalTable) const
{
    return Format("{0}{1}{2}{3}", BasePath, TablePath, tableFileName, useLocalTable ? ".txt" : ".zip");
}

std::string TableCacheConfig::GetOnlineTablePath(std::string_view tableFileName) const
{
    return Format("{0}{1}.zip", TablesUrl, tableFileName);
}

/// One load, with the files that its workers take one after the other.
struct TablesCache::Load {
    struct File {
        std::string name;
        std::string path;
        const RowClass* rowClass;
        TableRows rows;
    };

    TableCacheConfig config;
    // Filled before Start and not resized after it, as the workers hold references into it.
    std::vector<File> files;
    std::atomic<size_t> next = 0;
    std::atomic<size_t> done = 0;
    std::vector<std::jthread> workers; // last, so that they end before the rest goes

    void Start()
    {
        // hardware_concurrency may give 0, hence the lower bound of 1. Two files on eight cores
        // get two workers.
        const size_t count = std::min<size_t>(files.size(), std::clamp(std::thread::hardware_concurrency(), 1u, 4u));
        for (size_t i = 0; i < count; ++i) {
            workers.emplace_back([this](std::stop_token stop) { Work(stop); });
        }
    }

    void Work(const std::stop_token& stop)
    {
        // The atomic `next++` gives each index to one worker alone. A stop is noticed between
        // files, so a file that was begun is finished.
        for (size_t i = next++; i < files.size() && !stop.stop_requested(); i = next++) {
            Guarded(files[i].name, [&] { Read(files[i]); });
            // Comes after the rows are stored, and counts missing files too, or WatchLoad would
            // wait for ever.
            ++done;
        }
    }

    void Read(File& file) const
    {
        std::optional<std::string> text = Files::ReadText(file.path);
        if (!text) {
            return;
        }
        if (!config.UseLocalTable) {
            text = DoFastEncryptCaesar(*text, -config.Shift); // frees the stored text, so that the rows get its memory
        }
        file.rows = TableRows(*file.rowClass, *text);
    }
};

TablesCache::TablesCache() = default;
TablesCache::~TablesCache() = default;

void TablesCache::StartLoadTables(const Dict<std::string, const RowClass*>& tables)
{
    Clear();
    Progress = 0;
    _load = std::make_unique<Load>();
    _load->config = Config;
    std::string md5;
    for (const auto& [name, info] : LoadIdx(ReadIdx(), md5)) {
        if (const auto rowClass = tables.Find(name)) {
            _load->files.push_back({ name, Config.GetLocalTablePath(name, Config.UseLocalTable), *rowClass, {} });
        }
    }
    _load->Start();
    StartOnApp(this, WatchLoad());
}

Routine TablesCache::WatchLoad()
{
    while (_load && _load->done < _load->files.size()) {
        Progress = static_cast<float>(_load->done) / static_cast<float>(_load->files.size());
        co_await NextFrame();
    }
    Loaded = _load != nullptr;
}

std::string TablesCache::ReadIdx() const
{
    if (const auto text = Files::ReadText(Config.BasePath + "/asset.idx")) {
        return *text;
    }
    Log::Error("There is no table index");
    return {};
}

TableRows TablesCache::TakeRows(std::string_view fileName)
{
    if (_load && Loaded) {
        for (Load::File& file : _load->files) {
            if (file.name == fileName) {
                // Moves the rows out and leaves an empty TableRows, so a second call for this name
                // gets none.
                return std::exchange(file.rows, {});
            }
        }
    }
    return {};
}

void TablesCache::StartMoving()
{
    for (std::function<void()>& action : std::exchange(_actions, {})) {
        // Counted before Run, so that the callback can't take the unsigned count below zero.
        ++_moving;
        Background::Run(std::move(action), Callback<>(this, [this] { --_moving; }));
    }
}

void TablesCache::Clear()
{
    _actions.clear();
    StopOnApp(this);
    Loaded = false;
    // Ending the Load joins its workers, so this waits for the file that each of them is reading.
    // `_moving` stays as it is, because actions already handed to Background still count down.
    _load.reset();
}

Dict<std::string, TableInfo> TablesCache::LoadIdx(std::string_view text, std::string& md5)
{
    Dict<std::string, TableInfo> tables;
    const std::vector<std::string_view> lines = Text::SplitViews(text, '\n');
    md5 = Text::SplitViews(lines[0], '|')[0];
    for (size_t i = 1; i < lines.size(); ++i) {
        const std::vector<std::string_view> cells = Text::SplitViews(lines[i], '|');
        if (cells.size() < 3 || Text::Trim(cells[0]).empty() || Text::Trim(cells[1]).empty()) {
            continue;
        }
        if (LeadsOut(cells[0])) {
            Log::Error("The table index names a file outside its folder: {0}", cells[0]);
        } else if (!tables.Remove(cells[0])) {
            tables.Set(cells[0], { std::string(cells[0]), std::string(cells[1]) });
        }
    }
    return tables;
}

std::string TablesCache::ShiftUnits(std::string_view text, int32_t shift)
{
    std::string out(text.size(), '\0');
    size_t used = 0;
    for (size_t i = 0; i < text.size();) {
        const size_t start = i;
        char* to = out.data() + used;
        // More than eight bytes have to be left, because ShiftEight reads a ninth.
        while (text.size() - i > 8 && ShiftEight(text.data() + i, shift, to + (i - start))) {
            i += 8;
        }
        const size_t hardUntil = std::min(i + 8, text.size());
        // The fast way may have stopped inside a character. Go back to its first byte, so that the
        // slow way sees it whole and overwrites what was written of it.
        while (i > start && (text[i] & 0xC0) == 0x80) {
            --i;
        }
        used += i - start;
        while (i < hardUntil) {
            if (StaysWithin(text[i], shift, 0, 0x80)) {
                out[used++] = static_cast<char>(text[i++] + shift);
            } else if (OnlyLastByteMoves(text.substr(i, 3), shift)) {
                out[used++] = text[i++];
                out[used++] = text[i++];
                out[used++] = static_cast<char>(text[i++] + shift);
            } else {
                const size_t length = CharacterLength(text, i);
                const std::string moved = ShiftCharacter(text.substr(i, length), shift);
                i += length;
                // Keeps a byte of room for each byte still to come, which the fast writes rely on.
                // A 0x7F shifted by 3 becomes C2 82, one byte longer.
                out.resize(std::max(out.size(), used + moved.size() + text.size() - i));
                std::copy(moved.begin(), moved.end(), out.begin() + static_cast<std::ptrdiff_t>(used));
                used += moved.size();
            }
        }
    }
    out.resize(used);
    return out;
}

std::string TablesCache::DoFastEncryptCaesar(std::string_view text, int32_t shift)
{
    std::string out = ShiftUnits(text, shift);
    // A byte order mark, for instance, goes with all of its three bytes.
    if (!out.empty() && !CanBeginTable(out)) {
        out.erase(0, CharacterLength(out, 0));
    }
    return out;
}
