/*
 * Finds the two roots, reads and lists files, and replaces files in a way that survives a crash.
 * Each root is looked for on first use and can be replaced afterwards. `Write` prepares a complete
 * file under a drawn name in the target's folder and renames it only when the disk has it.
 * `Locate` and `ListContent` share indexes that are built once for each folder and kept.
 */
#include "engine/storage/Files.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/storage/ProgramName.h"

#include <SDL_filesystem.h>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <set>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Growth for files whose size is told as 0, where doubling alone would start with tiny reads.
constexpr size_t kSmallestStep = 4096;
/// The end of a file's name while it is being written; the letters are drawn.
constexpr std::string_view kUnfinished = ".unfinished-", kDrawn = "XXXXXX";

// "data//" becomes "data", but "/" stays, since without its slash it would no longer name the
// root.
std::string WithoutSlash(std::string_view folder)
{
    while (folder.size() > 1 && folder.back() == '/') {
        folder.remove_suffix(1);
    }
    return std::string(folder);
}

/// SDL hands out texts that the caller frees.
std::string Taken(char* text)
{
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

// Climbs from the program's folder, then from the current one: a program in /opt/game/bin finds
// /opt/game/content. Asking for "pictures" as well passes over other folders that happen to be
// called "content".
std::string FindContent()
{
    std::error_code ignored;
    for (const fs::path& start : { fs::path(Taken(SDL_GetBasePath())), fs::current_path(ignored) }) {
        for (fs::path folder = start; !folder.empty(); folder = folder.parent_path()) {
            if (fs::is_directory(folder / "content" / "pictures", ignored)) {
                return (folder / "content").string();
            }
            // The parent of "/" is "/" again, so the climb would not end by itself.
            if (folder == folder.parent_path()) {
                break;
            }
        }
    }
    Log::Error("The folder \"content\" lies neither beside nor above the program");
    return "content";
}

std::string FindDataFolder()
{
    const std::string folder = Taken(SDL_GetPrefPath("", kProgramName));
    if (folder.empty()) {
        Log::Error("There is no folder for the player's data; it is kept in the current one");
        return "data";
    }
    return WithoutSlash(folder);
}

std::string& TheContentRoot()
{
    // The search runs at the first call, even when that call comes from `SetContentRoot`, which
    // then overwrites what was found.
    static std::string root = FindContent();
    return root;
}

std::string& TheDataRoot()
{
    static std::string root = FindDataFolder();
    return root;
}

/// For each file's name below a folder of the content, its path. A folder is looked through once.
const std::map<std::string, std::string, std::less<>>& ContentIndex(std::string_view folder)
{
    static std::mutex guard;
    static std::map<fs::path, std::map<std::string, std::string, std::less<>>> indexes;
    // The lock covers the filling, too, so a second thread waits for the complete index. The
    // reference may outlive the lock: a map doesn't move its entries, and a filled index isn't
    // changed again.
    const std::lock_guard lock(guard);
    const fs::path root = TheContentRoot();
    // The key contains the root, so another root gets indexes of its own. A folder that can't be
    // read leaves an empty index, which is also kept.
    const auto [index, isNew] = indexes.try_emplace(root / folder);
    if (!isNew) {
        return index->second;
    }
    std::error_code error;
    for (fs::recursive_directory_iterator it(index->first, error), end; !error && it != end; it.increment(error)) {
        const std::string path = it->path().lexically_relative(root).string();
        // The first file found keeps the name. The order of a folder's entries isn't defined, so
        // names should be unique below an indexed folder.
        if (it->is_regular_file(error) && !index->second.emplace(it->path().filename().string(), path).second) {
            Log::Error("The name of {0} is taken already", path);
        }
    }
    return index->second;
}

/// Writes, and waits until the disk has it.
bool WriteAll(int file, std::string_view bytes)
{
    while (!bytes.empty()) {
        // The system may take only a part of the bytes, or none when a signal interrupts it; the
        // loop goes on with the rest.
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) {
            continue;
        }
        if (written <= 0) {
            return false;
        }
        bytes.remove_prefix(static_cast<size_t>(written));
    }
    // Some errors of the disk show only here, so the result counts as much as that of writing.
    return fsync(file) == 0;
}

/// Removes what a killed program has left half written, once for each folder. A young file may be another program's.
void SweepUnfinished(const std::string& folder)
{
    static std::mutex guard;
    static std::set<std::string> swept;
    const std::lock_guard lock(guard);
    if (!swept.insert(folder).second) {
        return;
    }
    // A file still being written by another program is normally younger than a minute and is left
    // alone.
    const fs::file_time_type young = fs::file_time_type::clock::now() - std::chrono::minutes(1);
    std::error_code error, ignored;
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
        const std::string name = it->path().filename().string();
        // Takes off the drawn letters: "a.txt.unfinished-x7Kq2B" leaves "a.txt.unfinished-". The
        // minimum keeps names shorter than six letters from wrapping below zero.
        const std::string_view start
            = std::string_view(name).substr(0, name.size() - std::min(name.size(), kDrawn.size()));
        if (start.ends_with(kUnfinished) && it->last_write_time(ignored) < young) {
            fs::remove(it->path(), ignored);
        }
    }
}

/// A renamed file is safe only when its folder is, too.
void SyncFolder(const std::string& folder)
{
    const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle >= 0) {
        fsync(handle);
        close(handle);
    }
}

}

namespace Files {

const std::string& ContentRoot() { return TheContentRoot(); }
void SetContentRoot(std::string_view folder) { TheContentRoot() = WithoutSlash(folder); }
const std::string& DataRoot() { return TheDataRoot(); }
void SetDataRoot(std::string_view folder) { TheDataRoot() = WithoutSlash(folder); }

std::optional<std::string> ReadContent(std::string_view path)
{
    const std::optional<std::string> full = Below(ContentRoot(), path);
    return full ? Read(*full) : std::nullopt;
}

std::optional<std::string> Read(std::string_view fullPath)
{
    // The open file is examined, not its path, so the check and the reading concern the same file.
    const int file = open(std::string(fullPath).c_str(), O_RDONLY | O_CLOEXEC);
    struct stat facts {};
    if (file < 0 || fstat(file, &facts) != 0 || !S_ISREG(facts.st_mode)) {
        if (file >= 0) {
            close(file);
        }
        return std::nullopt;
    }
    // One byte more than it should have shows that it ends there. Some of the system's files tell no size at all.
    std::string bytes(static_cast<size_t>(facts.st_size) + 1, '\0');
    size_t filled = 0;
    ssize_t count = 0;
    do {
        // A file of 10 bytes gets 11, and the second read returns 0 without growing. With a told
        // size of 0, one byte is read and the buffer then grows to 4098.
        if (filled == bytes.size()) {
            bytes.resize(2 * filled + kSmallestStep);
        }
        count = read(file, bytes.data() + filled, bytes.size() - filled);
        filled += static_cast<size_t>(std::max<ssize_t>(count, 0));
    } while (count > 0 || (count < 0 && errno == EINTR));
    close(file);
    if (count < 0) {
        return std::nullopt;
    }
    bytes.resize(filled);
    return bytes;
}

std::optional<std::string> ReadText(std::string_view fullPath)
{
    constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";
    std::optional<std::string> text = Read(fullPath);
    if (text && text->starts_with(kByteOrderMark)) {
        text->erase(0, kByteOrderMark.size());
    }
    return text;
}

// The order matters: the bytes reach the disk before the new name does, so the name can't point to
// a half-written file after a crash.
bool Write(std::string_view fullPath, std::string_view bytes)
{
    const std::string path(fullPath);
    const std::string folder = fs::path(path).parent_path().string();
    if (!folder.empty() && !MakeFolder(folder)) {
        return false;
    }
    SweepUnfinished(folder);
    // Lies in the same folder because a rename replaces a file in one step only within a file
    // system. `mkstemp` puts the drawn letters into `fresh` itself, which then holds the real
    // name.
    std::string fresh = path + std::string(kUnfinished) + std::string(kDrawn);
    const int file = mkstemp(fresh.data());
    if (file < 0) {
        Log::Error("{0} can't be written: {1}", path, std::strerror(errno));
        return false;
    }
    const bool complete = WriteAll(file, bytes);
    // Closing comes first in the condition, so it happens after a failed write, too; the rename
    // needs both to have gone well.
    if (close(file) != 0 || !complete || std::rename(fresh.c_str(), path.c_str()) != 0) {
        Log::Error("{0} can't be written: {1}", path, std::strerror(errno));
        unlink(fresh.c_str());
        return false;
    }
    SyncFolder(folder.empty() ? "." : folder);
    return true;
}

bool Exists(std::string_view fullPath)
{
    std::error_code ignored;
    return fs::is_regular_file(fullPath, ignored);
}

bool Remove(std::string_view fullPath)
{
    std::error_code ignored;
    return fs::remove(fullPath, ignored);
}

bool RemoveFolder(std::string_view fullPath)
{
    std::error_code error;
    // A failed `remove_all` returns the largest number there is, which is above 0, so the error is
    // asked for as well.
    return fs::is_directory(fullPath, error) && fs::remove_all(fullPath, error) > 0 && !error;
}

bool MakeFolder(std::string_view fullPath)
{
    std::error_code error;
    std::error_code ignored;
    fs::create_directories(fullPath, error);
    // `create_directories` also returns false for a folder that exists already, so its presence
    // decides. The second error code preserves the first one's reason for the log.
    if (!fs::is_directory(fullPath, ignored)) {
        Log::Error("The folder {0} can't be made: {1}", fullPath, error.message());
        return false;
    }
    return true;
}

std::vector<std::string> List(std::string_view folder)
{
    std::vector<std::string> names;
    std::error_code error;
    for (fs::directory_iterator it(folder, error), end; !error && it != end; it.increment(error)) {
        std::error_code ignored;
        if (it->is_regular_file(ignored)) {
            names.push_back(it->path().filename().string());
        }
    }
    // The system lists entries in no particular order.
    std::sort(names.begin(), names.end());
    return names;
}

std::optional<std::string> Locate(std::string_view folder, std::string_view file)
{
    const auto& index = ContentIndex(folder);
    const auto found = index.find(file);
    return found == index.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> ListContent(std::string_view folder)
{
    std::vector<std::string> paths;
    for (const auto& [name, path] : ContentIndex(folder)) {
        paths.push_back(path);
    }
    // The index is ordered by file name, which differs from the order of paths: "b/1.svg" would
    // come before "a/2.svg".
    std::sort(paths.begin(), paths.end());
    return paths;
}

std::optional<std::string> Below(std::string_view root, std::string_view relative)
{
    const auto separator = [](char c) { return c == '/' || c == '\\'; };
    if (!relative.empty() && separator(relative.front())) {
        return std::nullopt;
    }
    // Compares whole steps, so "a..b" passes and "a/../b" doesn't. A zero byte would end the path
    // early once it is handed to the system as a C string. Backslashes count as separators here
    // but stay in the result.
    for (const std::string& step : Text::Split(Text::Replace(relative, "\\", "/"), "/")) {
        if (step == ".." || step.find('\0') != std::string::npos) {
            return std::nullopt;
        }
    }
    return relative.empty() ? std::string(root) : std::string(root) + "/" + std::string(relative);
}

}
