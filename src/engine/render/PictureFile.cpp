/*
 * Tells a picture's kind by its first bytes and walks through its parts without decoding the
 * picture. Check picks one of three walkers, and each compares a part's stated length with what is
 * left before it steps over it. The result pairs SDL_image's reader for that kind with the size
 * and the bytes to read. PNG is put together anew from the chunks it needs and its data unpacked
 * as a trial, while JPEG and WebP are copied whole. Whether the size is acceptable is for the
 * caller to decide.
 */
#include "engine/render/PictureFile.h"

#include <SDL_image.h>
#include <algorithm>
#include <zlib.h>

namespace {

// The caller makes sure that the bytes are there; `count` is at most 4. The bytes 01 2C give 300,
// and LittleEndian reads the same number from 2C 01.
uint32_t BigEndian(ByteView bytes, size_t at, int count)
{
    uint32_t value = 0;
    for (int i = 0; i < count; i++) {
        value = value << 8 | bytes[at + static_cast<size_t>(i)];
    }
    return value;
}

uint32_t LittleEndian(ByteView bytes, size_t at, int count)
{
    uint32_t value = 0;
    for (int i = count - 1; i >= 0; i--) {
        value = value << 8 | bytes[at + static_cast<size_t>(i)];
    }
    return value;
}

Vec2 Size(uint32_t width, uint32_t height) { return { static_cast<float>(width), static_cast<float>(height) }; }

constexpr std::string_view kPngMark = "\x89PNG\r\n\x1A\n";
constexpr std::string_view kJpegMark = "\xFF\xD8";

/// With 16 bits a channel, not compressed at all. A file with more is there to keep its reader busy.
size_t MostPngBytes(Vec2 size)
{
    constexpr size_t kRest = 64 << 10; // the palette, and the frames around the data
    constexpr float kMost = 1 << 15; // a longer side is refused later
    // Eight bytes a pixel, with some to spare in each row for its filter byte and a few rows more.
    // 100 x 100 allows 808 * 108 + 65536 = 152800 bytes. The cap on the sides also keeps the
    // conversion from float in range.
    return static_cast<size_t>(std::min(size.x, kMost) * 8 + 8) * static_cast<size_t>(std::min(size.y, kMost) + 8)
        + kRest;
}

/// A megabyte may unpack to a gigabyte, of which the picture is the beginning.
bool UnpackTo(const std::vector<ByteView>& pieces, size_t most)
{
    // Only the amount matters, so each round overwrites the same window. The pieces are one zlib
    // stream cut up at will, hence one state for them all. A damaged stream just ends the loop;
    // finding that fault is left to the reader.
    z_stream stream {};
    int result = inflateInit(&stream);
    Bytes window(64 << 10);
    for (const ByteView piece : pieces) {
        stream.next_in = const_cast<Bytef*>(piece.data());
        stream.avail_in = static_cast<uInt>(piece.size());
        // Stops soon after the limit is passed, at most one window of 64 KB beyond it, however
        // much more would follow.
        while (result == Z_OK && stream.avail_in > 0 && stream.total_out <= most) {
            stream.next_out = window.data();
            stream.avail_out = static_cast<uInt>(window.size());
            result = inflate(&stream, Z_NO_FLUSH);
        }
    }
    inflateEnd(&stream);
    return stream.total_out <= most;
}

/// Only the chunks that draw the picture go on: texts and profiles may unpack to gigabytes.
std::optional<PictureFile> CheckPng(ByteView bytes)
{
    constexpr std::string_view kDrawing[] = { "IHDR", "PLTE", "tRNS", "IDAT", "IEND" };
    constexpr uint64_t kFrame = 12; // a chunk's length, name and sum
    constexpr uint64_t kHeader = kFrame + 13;
    PictureFile file { &IMG_LoadPNG_RW, {}, Bytes(bytes.begin(), bytes.begin() + kPngMark.size()) };
    // These views point into the caller's bytes, not into file.bytes, which moves as it grows.
    std::vector<ByteView> data;
    std::vector<std::string_view> taken; // of the other chunks each counts once
    for (bytes = bytes.subspan(kPngMark.size()); bytes.size() >= kFrame;) {
        // In 64 bits, as a stated length close to 4 GB plus the frame would wrap around to a small
        // number in 32.
        const uint64_t length = kFrame + BigEndian(bytes, 0, 4);
        const std::string_view name = AsText(bytes.subspan(4, 4));
        const bool isFirst = file.size.x == 0;
        // The width stays 0 until IHDR is read, so another chunk in front of it ends the check,
        // and so does an IHDR once the width is known.
        if (length > bytes.size() || isFirst != (name == "IHDR") || (isFirst && length != kHeader)) {
            return std::nullopt;
        }
        if (isFirst) {
            file.size = Size(BigEndian(bytes, 8, 4), BigEndian(bytes, 12, 4));
        }
        const ByteView chunk = bytes.first(static_cast<size_t>(length));
        const bool isData = name == "IDAT";
        if (isData) {
            // Cuts off the length and name in front and the sum behind, which leaves the
            // compressed data.
            data.push_back(chunk.subspan(8, chunk.size() - kFrame));
        }
        // Data may come in any number of chunks. A second palette is dropped rather than refused,
        // and so is a chunk that isn't in the list.
        if (isData || (std::ranges::count(kDrawing, name) > 0 && std::ranges::count(taken, name) == 0)) {
            if (!isData) {
                taken.push_back(name);
            }
            file.bytes.insert(file.bytes.end(), chunk.begin(), chunk.end());
        }
        if (name == "IEND") {
            const size_t most = MostPngBytes(file.size);
            // Only here are all pieces of the data known. A file that stops before IEND never gets
            // this far and is refused.
            return file.bytes.size() <= most && UnpackTo(data, most) ? std::optional(std::move(file)) : std::nullopt;
        }
        bytes = bytes.subspan(chunk.size());
    }
    return std::nullopt;
}

/// Where the next marker stands behind a scan's data.
size_t EndOfScan(ByteView bytes, size_t at)
{
    // Within a scan FF 00 stands for a plain FF, and D0 to D7 are restart marks that belong to the
    // data. Of FF FF the second may begin a marker, so the search goes on by one byte.
    const auto isMarker = [](uint8_t code) { return code != 0 && code != 0xFF && (code < 0xD0 || code > 0xD7); };
    while (at + 1 < bytes.size() && (bytes[at] != 0xFF || !isMarker(bytes[at + 1]))) {
        at++;
    }
    return at;
}

/// The size stands in the frame header, behind any number of other segments. A file that ends within its last scan
/// still has a picture.
std::optional<PictureFile> CheckJpeg(ByteView bytes)
{
    constexpr uint8_t kEnd = 0xD9, kScan = 0xDA;
    constexpr int kMostScans = 100; // each may take as long as the whole picture
    PictureFile file { &IMG_LoadJPG_RW, {}, Bytes(bytes.begin(), bytes.end()) };
    int scans = 0;
    const auto ends = [&](size_t at) { return bytes[at] == 0xFF && bytes[at + 1] == kEnd; };
    // `ends` reads two bytes, so the test for the remaining length has to come first.
    for (size_t at = kJpegMark.size(); at + 4 <= bytes.size() && !ends(at);) {
        const uint8_t marker = bytes[at + 1];
        if (bytes[at] == 0xFF && marker == 0xFF) { // filler
            at++;
            continue;
        }
        // The length counts its own two bytes but not the marker's, hence the minimum of 2 and the
        // step of 2 + length below.
        const size_t length = BigEndian(bytes, at + 2, 2);
        const bool hasLength = marker >= 0xC0 && (marker < 0xD0 || marker > 0xD8);
        if (bytes[at] != 0xFF || !hasLength || length < 2 || length > bytes.size() - at - 2) {
            return std::nullopt;
        }
        // C0 to CF are frame headers, except for C4, C8 and CC. The height stands before the
        // width, and 8 is the shortest length that holds both. A second header after a known size
        // could contradict it and is refused.
        if (marker < 0xD0 && marker != 0xC4 && marker != 0xC8 && marker != 0xCC) {
            if (length < 8 || file.size.x != 0) {
                return std::nullopt;
            }
            file.size = Size(BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2));
        }
        at += 2 + length;
        if (marker == kScan) {
            scans++;
            // The scan's length covers its header only. The data behind has none, so the next
            // marker must be searched for.
            at = EndOfScan(bytes, at);
        }
    }
    return scans > 0 && scans <= kMostScans ? std::optional(std::move(file)) : std::nullopt;
}

std::optional<Vec2> WebpSize(ByteView bytes)
{
    // The furthest field read below ends at byte 30, whichever the kind.
    constexpr size_t kShortest = 30;
    if (bytes.size() < kShortest) {
        return std::nullopt;
    }
    // The fourth letter of the first chunk's name: VP8X, VP8L or plain VP8 with a space. The first
    // two store each side less one, so 299 means 300. The plain kind keeps scaling hints in the
    // upper two bits, which the mask removes.
    switch (bytes[15]) {
    case 'X':
        return Size(LittleEndian(bytes, 24, 3) + 1, LittleEndian(bytes, 27, 3) + 1);
    case 'L': {
        const uint32_t bits = LittleEndian(bytes, 21, 4);
        return Size((bits & 0x3FFF) + 1, (bits >> 14 & 0x3FFF) + 1);
    }
    default:
        return Size(LittleEndian(bytes, 26, 2) & 0x3FFF, LittleEndian(bytes, 28, 2) & 0x3FFF);
    }
}

std::optional<PictureFile> CheckWebp(ByteView bytes)
{
    constexpr uint64_t kFrame = 8; // a chunk's name and length
    const std::optional<Vec2> size = WebpSize(bytes);
    // Check has matched 15 bytes by now, so this can be read even when `size` is empty. The stated
    // length leaves out the first eight bytes.
    const uint64_t end = kFrame + LittleEndian(bytes, 4, 4);
    if (!size || end > bytes.size()) {
        return std::nullopt;
    }
    for (uint64_t at = 12; at + kFrame <= end;) {
        const uint64_t length = LittleEndian(bytes, static_cast<size_t>(at) + 4, 4);
        // The loop's condition keeps this unsigned difference from dropping below zero.
        if (length > end - at - kFrame) {
            return std::nullopt;
        }
        // Chunks are padded to an even length: one of 5 bytes takes 8 + 5 + 1 = 14.
        at += kFrame + length + length % 2;
    }
    return PictureFile { &IMG_LoadWEBP_RW, *size, Bytes(bytes.begin(), bytes.end()) };
}

}

std::optional<PictureFile> PictureFile::Check(ByteView bytes)
{
    const std::string_view text = AsText(bytes);
    if (text.starts_with(kPngMark)) {
        return CheckPng(bytes);
    }
    if (text.starts_with(kJpegMark)) {
        return CheckJpeg(bytes);
    }
    // substr throws when it starts behind the end, so a text shorter than eight bytes is cut at
    // its own length.
    if (text.starts_with("RIFF") && text.substr(std::min<size_t>(text.size(), 8)).starts_with("WEBPVP8")) {
        return CheckWebp(bytes);
    }
    return std::nullopt;
}
