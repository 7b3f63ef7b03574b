#pragma once

#include "base/Bytes.h"
#include "base/Dict.h"

#include <string>
#include <string_view>

namespace Util {

/// A space becomes "+"; what isn't printable ASCII, and marks with a meaning in addresses, become %xx.
std::string URLEncode(std::string_view bytes);
/// A space becomes `space`; a forbidden byte, or one that is no printable ASCII, the escape and two hex digits.
std::string Encode(
    std::string_view input, char escapeChar, std::string_view space, std::string_view forbidden, bool uppercase);
std::string EscapeURL(std::string_view text);
/// Bytes written as pairs of hex digits. Throws when they aren't.
std::string HexStringToString(std::string_view hex);
inline std::string Decode(std::string_view hex) { return HexStringToString(hex); }

/// Shifts every UTF-16 unit of the text. It hides nothing; it only keeps texts from being read at a glance.
std::string DoFastEncryptCaesar(std::string_view text, int shift);
std::string QoFastEncryptCaesar(std::string_view text);
std::string QoFastDecryptCaesar(std::string_view text);
/// XOR with the key over and over. False for an empty key, which changes nothing.
bool FastEncrypt(Bytes& data, std::string_view key);
Bytes QoFastEncrypt(std::string_view text, std::string_view key);
/// Throws for an empty key.
std::string QoFastDecrypt(Bytes data, std::string_view key);

/// The MD5 in hex of all pairs by key, then of the secret key.
std::string genSignature(std::string_view secretKey, const Dict<std::string, std::string>& parameters);
/// "key=value&key=value" of a JSON object of texts. Throws when it isn't one.
std::string KeyValueCombination(std::string_view json);

}
