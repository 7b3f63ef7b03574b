/*
 * Converts texts for transport: percent escapes, hex, a letter shift, XOR with a key, a request
 * signature and a query string. The two-way pairs share one routine each: the shift is undone by
 * its negative, the XOR by running it again. Signing and query building both walk pairs of texts,
 * but the signature sorts them while the query keeps the order of the JSON.
 */
#include "util/text/Encodings.h"

#include "base/Json.h"
#include "services/MD5Utils.h"
#include "services/MainUtil.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace {

// Texts already written with this shift can be read only with the same one.
constexpr int kShift = 3;

std::string Byte2Hex(uint8_t byte, std::string_view hexChars) { return { hexChars[byte / 16], hexChars[byte % 16] }; }

}

namespace Util {

std::string Encode(
    std::string_view input, char escapeChar, std::string_view space, std::string_view forbidden, bool uppercase)
{
    std::string encoded;
    for (const char byte : input) {
        if (byte == ' ') {
            // Where `char` is signed, bytes from 0x80 on are negative and fall under the first
            // test; where it isn't, under the second. So UTF-8 letters are escaped byte by byte
            // either way.
            encoded += space;
        } else if (byte < ' ' || byte > '~' || forbidden.find(byte) != forbidden.npos) {
            encoded += escapeChar
                + Byte2Hex(static_cast<uint8_t>(byte), uppercase ? "0123456789ABCDEF" : "0123456789abcdef");
        } else {
            encoded += byte;
        }
    }
    return encoded;
}

std::string URLEncode(std::string_view bytes)
{
    constexpr std::string_view kMarks = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    return Encode(bytes, '%', "+", kMarks, false);
}

std::string EscapeURL(std::string_view text) { return MainUtil::EscapeURL(text); }

std::string HexStringToString(std::string_view hex)
{
    std::string bytes;
    for (size_t i = 0; i + 1 < hex.size(); i += 2) {
        uint8_t value = 0;
        const char* end = hex.data() + i + 2;
        // Both digits must be used up: "4g" stops after the 4 and throws.
        if (std::from_chars(hex.data() + i, end, value, 16).ptr != end) {
            throw std::invalid_argument(Format("not a hex number: {0}", hex.substr(i, 2)));
        }
        bytes += static_cast<char>(value);
    }
    return bytes;
}

std::string DoFastEncryptCaesar(std::string_view text, int shift)
{
    std::u16string units = Text::ToUtf16(text);
    for (char16_t& unit : units) {
        // Works on UTF-16 units, not on bytes: "A" (65) shifted by 3 is "D" (68).
        unit = static_cast<char16_t>((static_cast<int>(unit) + shift) % 0xFFFF);
    }
    return Text::FromUtf16(units);
}

std::string QoFastEncryptCaesar(std::string_view text) { return DoFastEncryptCaesar(text, kShift); }
std::string QoFastDecryptCaesar(std::string_view text) { return DoFastEncryptCaesar(text, -kShift); }

bool FastEncrypt(Bytes& data, std::string_view key)
{
    // The test for an empty key also keeps the remainder below from dividing by zero.
    for (size_t i = 0; i < data.size() && !key.empty(); ++i) {
        data[i] ^= static_cast<uint8_t>(key[i % key.size()]);
    }
    return !key.empty();
}

Bytes QoFastEncrypt(std::string_view text, std::string_view key)
{
    Bytes data(text.begin(), text.end());
    // An empty key gives no bytes at all rather than the plain text.
    return FastEncrypt(data, key) ? data : Bytes();
}

std::string QoFastDecrypt(Bytes data, std::string_view key)
{
    if (!FastEncrypt(data, key)) {
        throw std::invalid_argument("Nothing can be read without a key");
    }
    return std::string(AsText(data));
}

std::string genSignature(std::string_view secretKey, const Dict<std::string, std::string>& parameters)
{
    std::vector<std::pair<std::string_view, std::string_view>> pairs;
    for (const auto& [key, value] : parameters) {
        pairs.emplace_back(key, value);
    }
    // The signature must not depend on the dictionary's order. Pairs b=2 and a=1 with the secret
    // "k" are hashed as "a1b2k", without separators.
    std::sort(pairs.begin(), pairs.end());
    std::string text;
    for (const auto& [key, value] : pairs) {
        text.append(key).append(value);
    }
    return MD5Utils::Encrypt(AsBytes(text.append(secretKey)));
}

std::string KeyValueCombination(std::string_view json)
{
    std::vector<std::string> pairs;
    const auto object = ReadJson<nlohmann::ordered_json>(json); // `items` only points into it
    for (const auto& [key, value] : object.items()) {
        // Throws for a value that is no string, such as a bare number. Pairs with an empty key or
        // value are left out.
        const std::string text = value.get<std::string>();
        if (!key.empty() && !text.empty()) {
            pairs.push_back(MainUtil::EscapeURL(key) + "=" + MainUtil::EscapeURL(text));
        }
    }
    return Text::Join(pairs, "&");
}

}
