#pragma once

#include "base/Bytes.h"

#include <cstddef>
#include <optional>

/// Compressed data in the gzip format.
namespace Gzip {

/// Enough for any reply or table; keeps a small hostile input from filling the memory.
inline constexpr size_t kMaxSize = 64 << 20;

Bytes Deflate(ByteView plain);
/// Nothing for broken or cut-off data, or when it would grow beyond `maxSize`.
std::optional<Bytes> Inflate(ByteView packed, size_t maxSize = kMaxSize);

}
