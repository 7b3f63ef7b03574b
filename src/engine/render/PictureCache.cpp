/*
 * Stores drawn pictures as files of pixel runs, named after a hash of their source and their size.
 * Store packs the image on the caller's thread and hands only the writing to Background, while
 * Load reads and unpacks on the spot. Whatever doesn't fit on the way back counts as not there.
 * Pack and Unpack must agree on the layout: a header of twelve bytes, then five for each run.
 */
#include "engine/render/PictureCache.h"
#include "engine/object/Background.h"
#include "engine/storage/Files.h"

#include <cstring>

namespace {

// Unpack finds width and height at bytes 4 and 8, so a new mark has to be four characters long
// too.
constexpr std::string_view kMark = "run1"; // another mark for another format
constexpr size_t kHeader = 12; // mark, width, height
constexpr size_t kMostFiles = 1000;

std::string Folder() { return Files::DataRoot() + "/cache/pictures"; }

std::string Path(std::string_view source, int width, int height)
{
    uint64_t hash = 0xCBF29CE484222325; // FNV-1a: must come out alike in every run
    for (const char c : source) {
        // Without the cast a `char` above 127 could be negative and flip all the upper bits of the
        // hash, depending on the platform.
        hash = (hash ^ static_cast<uint8_t>(c)) * 0x100000001B3;
    }
    return Format("{0}/{1:x16}-{2}x{3}", Folder(), hash, width, height);
}

/// Sizes and drawings change with displays and updates; what they leave behind goes all at once.
void DropOldFiles()
{
    const auto names = Files::List(Folder());
    if (names.size() <= kMostFiles) {
        return;
    }
    for (const std::string& name : names) {
        Files::Remove(Folder() + "/" + name);
    }
}

// Needs four bytes from `at` on. The copy works at any alignment, which matters as runs are five
// bytes long. Words are in the machine's own byte order, as Pack writes them.
uint32_t ReadWord(std::string_view bytes, size_t at)
{
    uint32_t word = 0;
    std::memcpy(&word, &bytes[at], sizeof(word));
    return word;
}

}

std::optional<Image> PictureCache::Load(std::string_view source, int width, int height)
{
    const auto packed = Files::Read(Path(source, width, height));
    auto image = packed ? Unpack(*packed) : std::nullopt;
    return image && image->width == width && image->height == height ? std::move(image) : std::nullopt;
}

bool PictureCache::Has(std::string_view source, int width, int height)
{
    // Looks for the name only; Load can still find the file damaged.
    return Files::Exists(Path(source, width, height));
}

void PictureCache::Store(std::string_view source, const Image& image)
{
    Background::Run([path = Path(source, image.width, image.height), packed = Pack(image)] {
        // A static is set up once, so old files go before the first write of a run and not again.
        // Other threads that get here meanwhile wait for it.
        static const bool cleaned = (DropOldFiles(), true);
        if (cleaned && !Files::Write(path, packed)) {
            Log::Warning("The picture cache can't be written");
        }
    });
}

std::string PictureCache::Pack(const Image& image)
{
    std::string packed(kMark);
    const auto append = [&](uint32_t word) { packed.append(reinterpret_cast<const char*>(&word), sizeof(word)); };
    append(static_cast<uint32_t>(image.width));
    append(static_cast<uint32_t>(image.height));
    const size_t count = image.pixels.size() / 4;
    const std::string_view pixels(reinterpret_cast<const char*>(image.pixels.data()), count * 4);
    for (size_t i = 0; i < count;) {
        const uint32_t pixel = ReadWord(pixels, i * 4);
        size_t end = i + 1;
        // The length is kept less one in a single byte, so a run ends at 256. 300 equal pixels
        // become runs of 256 and 44, stored as 255 and 43: 10 bytes instead of 1200.
        while (end < count && end - i < 256 && ReadWord(pixels, end * 4) == pixel) {
            end++;
        }
        packed += static_cast<char>(end - i - 1);
        append(pixel);
        i = end;
    }
    return packed;
}

std::optional<Image> PictureCache::Unpack(std::string_view packed)
{
    if (packed.size() < kHeader || packed.substr(0, kMark.size()) != kMark) {
        return std::nullopt;
    }
    const uint32_t width = ReadWord(packed, 4);
    const uint32_t height = ReadWord(packed, 8);
    const size_t runs = (packed.size() - kHeader) / 5;
    // Tested before any memory is taken: a run covers at most 256 pixels, so a file with two runs
    // can't claim more than 512. The product is made in 64 bits to keep it from wrapping.
    if (width > 16384 || height > 16384 || static_cast<uint64_t>(width) * height > runs * 256) {
        return std::nullopt;
    }
    Image image = Image::Blank(static_cast<int>(width), static_cast<int>(height));
    size_t at = 0;
    for (size_t run = 0; run < runs; run++) {
        const size_t start = kHeader + run * 5;
        const size_t length = static_cast<size_t>(static_cast<uint8_t>(packed[start])) + 1;
        // A run that reaches past the last pixel would write outside the image.
        if (at + length * 4 > image.pixels.size()) {
            return std::nullopt;
        }
        for (size_t i = 0; i < length; i++, at += 4) {
            std::memcpy(&image.pixels[at], &packed[start + 1], 4);
        }
    }
    // Too few runs would leave the rest of the picture blank, so they count as damage as well.
    return at == image.pixels.size() ? std::optional(std::move(image)) : std::nullopt;
}
