/*
 * Passes encryption straight on to Cipher, and runs decryption inside Guarded, where the result
 * stays empty unless Cipher has delivered a plain text.
 */
#include "services/AES.h"

#include "engine/storage/Cipher.h"

Bytes AES::AESEncrypt(ByteView plainBytes, ByteView key) { return Cipher::EncryptAes(plainBytes, key); }

std::optional<Bytes> AES::AESDecrypt(ByteView encryptedBytes, ByteView key)
{
    std::optional<Bytes> plain;
    Guarded("AESDecrypt", [&] {
        plain = Cipher::DecryptAes(encryptedBytes, key);
        if (!plain) {
            Log::Error("AESDecrypt: the data is damaged or the key is wrong");
        }
    });
    return plain;
}
