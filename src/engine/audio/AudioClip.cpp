/*
 * Finds sound files by name, measures their length from the container headers alone, and keeps the
 * bytes undecoded in a cache. Load asks the cache, then tries the Ogg and the WAV file, and hands
 * the bytes to Read, which picks a parser by the first bytes and gives an empty clip when no
 * length above 0 comes out.
 */
#include "engine/audio/AudioClip.h"

#include "base/Dict.h"
#include "base/Log.h"
#include "engine/storage/Files.h"

namespace {

Dict<std::string, Ptr<AudioClip>>& Cache()
{
    static Dict<std::string, Ptr<AudioClip>> clips; // an empty one: known to be missing
    return clips;
}

/// A little-endian number, or 0 beyond the end.
uint64_t Number(std::string_view bytes, size_t at, size_t size)
{
    // Goes from the highest byte down, so 44 AC 00 00 gives 0xAC44 = 44100.
    uint64_t value = 0;
    for (size_t i = size; i > 0 && at + size <= bytes.size(); --i) {
        value = value << 8 | static_cast<uint8_t>(bytes[at + i - 1]);
    }
    return value;
}

float WavLength(std::string_view bytes)
{
    uint64_t bytesPerSecond = 0;
    for (size_t at = 12; at + 8 <= bytes.size();) {
        const std::string_view kind = bytes.substr(at, 4);
        const uint64_t size = Number(bytes, at + 4, 4);
        if (kind == "fmt ") {
            bytesPerSecond = Number(bytes, at + 16, 4);
        } else if (kind == "data" && bytesPerSecond > 0) {
            // A size beyond the end of the file is cut to what is there. With 176400 bytes per
            // second, 88200 bytes of data last 0.5 s.
            return static_cast<float>(std::min<uint64_t>(size, bytes.size() - at - 8)) / bytesPerSecond;
        }
        // Chunks are padded to an even size: one of 5 bytes takes 8 + 5 + 1 = 14.
        at += 8 + size + size % 2;
    }
    return 0;
}

/// The first page tells the sample rate, the last one how many samples there are.
float VorbisLength(std::string_view bytes)
{
    // Byte 26 counts the segments, whose sizes follow the 27-byte page header, one byte each. With
    // one segment the first packet starts at 28.
    const size_t head = 27 + Number(bytes, 26, 1);
    if (bytes.substr(std::min(head, bytes.size()), 7) != "\x01vorbis") {
        return 0;
    }
    const uint64_t rate = Number(bytes, head + 12, 4);
    const uint64_t samples = Number(bytes, bytes.rfind("OggS") + 6, 8);
    // An hour or more counts as no length. That also turns away a last page whose position is all
    // ones, Ogg's mark for a page where no packet ends.
    return rate > 0 && samples < rate * 3600 ? static_cast<float>(samples) / rate : 0;
}

}

Ptr<AudioClip> AudioClip::Read(std::string_view name, std::string bytes)
{
    const std::string_view view = bytes;
    const float length = view.starts_with("OggS")                          ? VorbisLength(view)
        : view.starts_with("RIFF") && view.substr(0, 12).ends_with("WAVE") ? WavLength(view)
                                                                           : 0;
    if (length <= 0) {
        return {};
    }
    Ptr<AudioClip> clip = MakePtr<AudioClip>();
    clip->_name = name;
    clip->_bytes = std::move(bytes);
    clip->_length = length;
    return clip;
}

Ptr<AudioClip> AudioClip::Load(std::string_view name)
{
    if (const Maybe<Ptr<AudioClip>> known = Cache().Find(name)) {
        return *known;
    }
    // The entry exists before any file is read, so after a failure it stays empty and the next
    // call ends at the lookup above.
    Ptr<AudioClip>& clip = Cache()[name];
    const auto path = Files::Below(Files::ContentRoot() + "/sounds", name);
    for (const std::string_view ending : { ".ogg", ".wav" }) {
        if (std::optional<std::string> bytes = path ? Files::Read(*path + std::string(ending)) : std::nullopt) {
            clip = Read(name, std::move(*bytes));
            if (!clip) {
                Log::Error("sounds/{0}{1} is broken", name, ending);
            }
            return clip;
        }
    }
    Log::Error("sounds/{0} 没有找到！", name);
    return {};
}

void AudioClip::ClearCache()
{
    // Walks a copy, since Remove changes the cache itself.
    for (const auto& [name, clip] : Dict(Cache())) {
        if (clip) { // the others would only be reported again
            Cache().Remove(name);
        }
    }
}
