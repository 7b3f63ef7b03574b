#pragma once

#include "base/Bytes.h"

#include <optional>

/// AES in ECB mode with PKCS#7 padding, as the game's servers speak it. A key has 16, 24 or 32 bytes.
namespace AES {

/// Always 1 to 16 bytes longer than `plainBytes`. Throws for a key of another length.
Bytes AESEncrypt(ByteView plainBytes, ByteView key);
/// Nothing, and a log line, for damaged data or a wrong key.
std::optional<Bytes> AESDecrypt(ByteView encryptedBytes, ByteView key);

}
