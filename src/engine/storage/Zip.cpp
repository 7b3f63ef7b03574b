/*
 * Turns zip archives held in memory into entries and back, with libzip and without temporary
 * files. Read and Write both start with Open, which wraps the bytes in a libzip source and opens
 * an archive on it. Unpack lets Read finish and check the whole archive before it writes the first
 * file, so a refused archive changes nothing on disk.
 */
#include "engine/storage/Zip.h"

#include "base/Log.h"
#include "engine/storage/Files.h"

#include <memory>
#include <zip.h>

namespace {

struct Archive {
    // The deleter discards instead of closing, so each early return drops the archive without
    // writing it.
    std::unique_ptr<zip_t, decltype(&zip_discard)> zip { nullptr, &zip_discard };
    zip_source_t* source = nullptr; // the archive's, with one reference of our own

    ~Archive()
    {
        // The archive goes first, with its own reference to the source; ours is the last one.
        zip.reset();
        zip_source_free(source);
    }
};

/// False, and the reason in `problem`.
bool Open(Archive& archive, ByteView bytes, int flags, std::string& problem)
{
    zip_error_t error;
    zip_error_init(&error);
    archive.source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error);
    if (archive.source) {
        // An opened archive owns the source and frees it when it closes. The extra reference keeps
        // the written bytes readable in Write after zip_close.
        zip_source_keep(archive.source);
        archive.zip.reset(zip_open_from_source(archive.source, flags, &error));
        if (!archive.zip) {
            zip_source_free(archive.source); // the reference that the archive would have taken
        }
    }
    problem = archive.zip ? "" : zip_error_strerror(&error);
    zip_error_fini(&error);
    return archive.zip != nullptr;
}

bool IsFile(std::string_view name) { return !name.empty() && name.back() != '/' && Files::Below("", name); }

/// The size in the archive's list may be a lie, so it only bounds what is read.
std::optional<Bytes> ReadEntry(zip_t* zip, uint64_t index, uint64_t size)
{
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip, index, 0), &zip_fclose);
    if (!file) {
        return std::nullopt;
    }
    // Read has already held this size against what is left of the limit, so a forged one can't ask
    // for more memory than that.
    Bytes bytes(size);
    size_t filled = 0;
    while (filled < size) {
        const zip_int64_t count = zip_fread(file.get(), bytes.data() + filled, size - filled);
        // One call may give fewer bytes than asked for, hence the loop. Zero here means that the
        // entry ends before its listed size, a negative count that it can't be unpacked.
        if (count <= 0) {
            return std::nullopt;
        }
        filled += static_cast<size_t>(count);
    }
    // Asks for one byte more than listed: 1 means that the entry is longer than it claims, -1 an
    // error such as a wrong checksum. Only 0, a proper end, is accepted.
    uint8_t beyond = 0;
    if (zip_fread(file.get(), &beyond, 1) != 0) { // also checks the sum of the bytes
        return std::nullopt;
    }
    return bytes;
}

std::nullopt_t Refuse(std::string_view why)
{
    Log::Error("The archive is refused: {0}", why);
    return std::nullopt;
}

}

namespace Zip {

std::optional<std::vector<Entry>> Read(ByteView bytes, const Limits& limits)
{
    Archive archive;
    std::string problem;
    if (!Open(archive, bytes, ZIP_RDONLY, problem)) {
        return Refuse(problem);
    }
    const auto count = static_cast<uint64_t>(zip_get_num_entries(archive.zip.get(), 0));
    if (count > limits.entries) {
        return Refuse("too many files");
    }
    std::vector<Entry> entries;
    size_t total = 0;
    for (uint64_t i = 0; i < count; ++i) {
        zip_stat_t facts;
        if (zip_stat_index(archive.zip.get(), i, 0, &facts) != 0 || !(facts.valid & ZIP_STAT_SIZE)) {
            return Refuse("its list is broken");
        }
        if (!IsFile(facts.name)) {
            continue;
        }
        // Subtracting can't wrap, because total never exceeds the limit, while adding a huge
        // listed size could. With a limit of 100 and 70 used, 30 still passes and 31 is refused.
        if (facts.size > limits.bytes - total) {
            return Refuse("too long");
        }
        total += facts.size;
        std::optional<Bytes> content = ReadEntry(archive.zip.get(), i, facts.size);
        if (!content) {
            return Refuse(Format("{0} is broken", facts.name));
        }
        entries.push_back({ facts.name, std::move(*content) });
    }
    return entries;
}

std::optional<std::vector<std::string>> Unpack(ByteView archive, std::string_view folder, const Limits& limits)
{
    const std::optional<std::vector<Entry>> entries = Read(archive, limits);
    if (!entries) {
        return std::nullopt;
    }
    std::vector<std::string> names;
    for (const Entry& entry : *entries) {
        if (!Files::Write(std::string(folder) + "/" + entry.name, AsText(entry.bytes))) {
            return std::nullopt;
        }
        names.push_back(entry.name);
    }
    return names;
}

Bytes Write(const std::vector<Entry>& entries)
{
    Archive archive;
    std::string problem;
    if (!Open(archive, {}, ZIP_TRUNCATE, problem)) {
        Log::Error("The archive can't be made: {0}", problem);
        return {};
    }
    zip_t* zip = archive.zip.get();
    for (const Entry& entry : entries) {
        // The last argument 0 leaves the bytes with the caller. libzip reads them only in
        // zip_close, so the entries must stay unchanged until then.
        zip_source_t* content = zip_source_buffer(zip, entry.bytes.data(), entry.bytes.size(), 0);
        const zip_int64_t index = zip_file_add(zip, entry.name.c_str(), content, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            // Only a successful zip_file_add takes over the content; after a failure it is still
            // ours to free.
            zip_source_free(content);
            Log::Error("The archive can't be made: {0}: {1}", entry.name, zip_strerror(zip));
            return {};
        }
        zip_set_file_compression(zip, static_cast<uint64_t>(index), ZIP_CM_DEFLATE, 9);
    }
    // Here the entries are packed and written into the source. After a failure the archive is
    // still open, and Archive's destructor discards it.
    if (zip_close(zip) != 0) {
        Log::Error("The archive can't be made: {0}", zip_strerror(zip));
        return {};
    }
    archive.zip.release(); // closing has freed it
    Bytes bytes;
    zip_stat_t facts;
    if (zip_source_stat(archive.source, &facts) == 0 && zip_source_open(archive.source) == 0) {
        bytes.resize(facts.size);
        const zip_int64_t count = zip_source_read(archive.source, bytes.data(), bytes.size());
        // Cut to what was really read; a failed read leaves the result empty.
        bytes.resize(count > 0 ? static_cast<size_t>(count) : 0);
        zip_source_close(archive.source);
    }
    return bytes;
}

}
