/*
 * Packs and unpacks gzip data in memory with zlib. `Deflate` does it in one call because the
 * largest possible result is known beforehand; `Inflate` can't know it and grows its result step
 * by step up to a limit.
 */
#include "engine/storage/Gzip.h"

#include "base/Log.h"

#include <stdexcept>
#include <zlib.h>

namespace {

constexpr int kGzipFormat = 15 + 16; // the largest window, with gzip's header
constexpr size_t kStep = 64 << 10;

z_stream Reading(ByteView bytes)
{
    // The zeros make zlib use its own memory functions. The stream only points to `bytes`, which
    // must outlive it.
    z_stream stream {};
    stream.next_in = const_cast<Bytef*>(bytes.data()); // zlib only reads it
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

}

namespace Gzip {

Bytes Deflate(ByteView plain)
{
    z_stream stream = Reading(plain);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::runtime_error("gzip can't start");
    }
    // Asked after the start, since the bound depends on the stream's settings.
    Bytes packed(deflateBound(&stream, static_cast<uLong>(plain.size())));
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    const int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END) {
        throw std::runtime_error("gzip didn't end");
    }
    return packed;
}

std::optional<Bytes> Inflate(ByteView packed, size_t maxSize)
{
    z_stream stream = Reading(packed);
    if (inflateInit2(&stream, kGzipFormat) != Z_OK) {
        return std::nullopt;
    }
    Bytes plain;
    int result = Z_OK;
    // The limit is checked between steps, so the result exceeds it by at most 64 KiB before it is
    // refused. Input that is cut off ends the loop with an error code, as zlib can't get any
    // further.
    while (result == Z_OK && plain.size() <= maxSize) {
        const size_t filled = plain.size();
        plain.resize(filled + kStep);
        stream.next_out = plain.data() + filled;
        stream.avail_out = kStep;
        result = inflate(&stream, Z_NO_FLUSH);
        // Drops the unused room, so that the next step continues right behind the last byte.
        plain.resize(filled + kStep - stream.avail_out);
    }
    inflateEnd(&stream);
    if (result != Z_STREAM_END || plain.size() > maxSize) {
        Log::Warning("Compressed data is {0}", plain.size() > maxSize ? "too long" : "broken");
        return std::nullopt;
    }
    return plain;
}

}
