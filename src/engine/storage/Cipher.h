#pragma once

#include "base/Bytes.h"

#include <array>
#include <cstddef>
#include <optional>

/// Encryption and digests, safe on any thread. `Text::ToHex` writes digests.
namespace Cipher {

/// AES, block by block (ECB), padded by PKCS#7. Keys have 16, 24 or 32 bytes; any other length throws
/// `std::invalid_argument`.
Bytes EncryptAes(ByteView plain, ByteView key);
/// Nothing when the data isn't whole blocks or the padding is wrong: damaged, or made with another key.
std::optional<Bytes> DecryptAes(ByteView encrypted, ByteView key);

std::array<uint8_t, 16> Md5(ByteView data);
std::array<uint8_t, 20> Sha1(ByteView data);
std::array<uint8_t, 20> HmacSha1(ByteView key, ByteView data);

/// Bytes that nobody can foresee.
Bytes Random(size_t count);

}
