/*
 * Wraps OpenSSL's AES, digests and random numbers in functions that keep no state between calls.
 * Both AES directions run through `RunAes`, and MD5 and SHA-1 through `Digest`. Failures of the
 * library mostly throw, while data that can't be decrypted gives an empty result.
 */
#include "engine/storage/Cipher.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace {

constexpr size_t kBlock = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const EVP_CIPHER* CipherFor(ByteView key)
{
    switch (key.size()) {
    case 16:
        return EVP_aes_128_ecb();
    case 24:
        return EVP_aes_192_ecb();
    case 32:
        return EVP_aes_256_ecb();
    default:
        throw std::invalid_argument("an AES key has 16, 24 or 32 bytes");
    }
}

/// Both directions. Nothing when the last block doesn't fit.
std::optional<Bytes> RunAes(ByteView data, ByteView key, bool encrypt)
{
    // Comes first, so that a key of the wrong length throws in both directions.
    const EVP_CIPHER* cipher = CipherFor(key);
    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    if (!context || !EVP_CipherInit_ex(context.get(), cipher, nullptr, key.data(), nullptr, encrypt)) {
        throw std::runtime_error("AES can't start");
    }
    // Padding adds up to a whole block: 16 bytes become 32, and 20 bytes become 32 as well.
    Bytes result(data.size() + kBlock);
    int length = 0;
    int last = 0;
    // The first call writes whole blocks; the second adds the padded block, or checks and strips
    // the padding, right behind them.
    if (!EVP_CipherUpdate(context.get(), result.data(), &length, data.data(), static_cast<int>(data.size()))
        || !EVP_CipherFinal_ex(context.get(), result.data() + length, &last)) {
        return std::nullopt;
    }
    result.resize(static_cast<size_t>(length + last));
    return result;
}

// `Size` must match the digest of `kind`, because OpenSSL isn't told how much room there is.
template <size_t Size> std::array<uint8_t, Size> Digest(const EVP_MD* kind, ByteView data)
{
    std::array<uint8_t, Size> digest {};
    if (!EVP_Digest(data.data(), data.size(), digest.data(), nullptr, kind, nullptr)) {
        throw std::runtime_error("the digest can't be made");
    }
    return digest;
}

}

namespace Cipher {

Bytes EncryptAes(ByteView plain, ByteView key)
{
    std::optional<Bytes> encrypted = RunAes(plain, key, true);
    // Encrypting takes data of any form, so here an empty result means a failure of the library.
    if (!encrypted) {
        throw std::runtime_error("AES failed");
    }
    return std::move(*encrypted);
}

std::optional<Bytes> DecryptAes(ByteView encrypted, ByteView key) { return RunAes(encrypted, key, false); }

std::array<uint8_t, 16> Md5(ByteView data) { return Digest<16>(EVP_md5(), data); }
std::array<uint8_t, 20> Sha1(ByteView data) { return Digest<20>(EVP_sha1(), data); }

std::array<uint8_t, 20> HmacSha1(ByteView key, ByteView data)
{
    std::array<uint8_t, 20> code {};
    if (!HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()), data.data(), data.size(), code.data(), nullptr)) {
        throw std::runtime_error("the code can't be made");
    }
    return code;
}

Bytes Random(size_t count)
{
    Bytes bytes(count);
    // Anything but 1 is a failure; without the check, the zeros from the line above would pass as
    // random.
    if (count > 0 && RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) {
        throw std::runtime_error("there are no random bytes");
    }
    return bytes;
}

}
