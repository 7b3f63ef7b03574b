/*
 * Long records are compressed behind a mark of zero bytes, which Unpack recognises and peels off
 * until plain bytes remain. Its failures, like those of parsing, reach the caller through
 * ThrowUnreadable.
 */
#include "services/protobuf/ProtoBufUtils.h"

#include "base/Format.h"
#include "engine/storage/Files.h"
#include "engine/storage/Gzip.h"

#include <cxxabi.h>

namespace ProtoBufUtils {

namespace {
    constexpr size_t kMarkLength = 4, kShortestCompressed = 14;
    constexpr int kMostWrappings = 4;
}

bool IsCompressed(ByteView data)
{
    constexpr uint8_t kStart[] = { 0, 0, 0, 0, 0x1F, 0x8B };
    // The length is tested first, since taking the first six bytes of shorter data would be out of
    // bounds.
    return data.size() >= kShortestCompressed && std::ranges::equal(data.first(sizeof kStart), kStart);
}

Bytes Pack(std::string_view plain, bool autoUseGzip)
{
    // With the limit at 10240, a record of 10240 bytes stays plain and one of 10241 is compressed.
    if (!autoUseGzip || CompressOutLength < 1 || std::ssize(plain) <= CompressOutLength) {
        return Bytes(plain.begin(), plain.end());
    }
    Bytes packed = Gzip::Deflate(AsBytes(plain));
    packed.insert(packed.begin(), kMarkLength, 0);
    return packed;
}

Bytes Unpack(ByteView data)
{
    Bytes bytes(data.begin(), data.end());
    // Four layers are inflated, at wrapping 0 to 3; a fifth throws. Data without the mark skips
    // the loop and comes back as it is.
    for (int wrapping = 0; IsCompressed(bytes); ++wrapping) {
        auto inner = wrapping < kMostWrappings ? Gzip::Inflate(ByteView(bytes).subspan(kMarkLength)) : std::nullopt;
        if (!inner) {
            throw std::runtime_error("The compressed record is broken, too large or wrapped too often");
        }
        bytes = std::move(*inner);
    }
    return bytes;
}

void ThrowUnreadable(const std::type_info& type)
{
    // The demangled name is allocated with malloc, hence free as the deleter.
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    std::throw_with_nested(
        std::runtime_error("ProtoBuf deserialize type:" + std::string(name ? name.get() : type.name()) + " error"));
}

}
