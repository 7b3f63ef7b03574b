/*
 * Builds the requests: fields are collected as `&key=value` text, and `PostData` signs them,
 * encrypts them unless the response type is JSON, and puts a length in front for a socket.
 * `resetData` begins each request with the session's values, so these must be set before any field
 * is written.
 */
#include "net/NetWriter.h"

#include "core/player/PlayerData.h"
#include "engine/storage/Variables.h"
#include "services/AES.h"
#include "services/MD5Utils.h"

namespace {

void AppendInt32(Bytes& bytes, size_t value)
{
    // Lowest byte first: 258 becomes 02 01 00 00.
    for (int shift = 0; shift < 32; shift += 8) {
        bytes.push_back(static_cast<uint8_t>(value >> shift));
    }
}

void Append(Bytes& bytes, ByteView more) { bytes.insert(bytes.end(), more.begin(), more.end()); }

}

NetWriter::NetWriter()
    : _md5Key(Variables::GetText("SignKey"))
{
    resetData();
}

void NetWriter::resetData()
{
    _headBuffer.clear();
    _bodyBuffer.clear();
    // Throws away all fields written so far. The setters below call it too, so each of them also
    // uses up a message number.
    _userData = Format("MsgId={0}&Sid={1}&Uid={2}&St={3}", _counter, _sessionID, _userID, _st);
    ++_counter;
}

void NetWriter::setUserID(uint64_t value)
{
    _userID = value;
    resetData();
}

void NetWriter::setSessionID(std::string_view sessionId)
{
    _sessionID = sessionId;
    resetData();
}

void NetWriter::setStime(std::string_view time)
{
    _st = time;
    resetData();
}

void NetWriter::SetUrl(std::string_view url, ::ResponseContentType type, bool isGet)
{
    _url = url;
    _responseType = type;
    _isGet = isGet;
}

void NetWriter::writeInt32(std::string_view key, int32_t value) { _userData += Format("&{0}={1}", key, value); }
void NetWriter::writeInt64(std::string_view key, uint64_t value) { _userData += Format("&{0}={1}", key, value); }
void NetWriter::writeFloat(std::string_view key, float value) { _userData += Format("&{0}={1}", key, value); }

void NetWriter::writeString(std::string_view key, std::string_view value, bool encode)
{
    _userData += Format("&{0}=", key);
    // Unencoded, an `&` or `=` in the value would read as the start of another field.
    _userData += encode ? url_encode(value) : std::string(value);
}

Bytes NetWriter::PostData(bool no_encode_str)
{
    Bytes content;
    if (!_headBuffer.empty()) {
        AppendInt32(content, _headBuffer.size());
        Append(content, _headBuffer);
        Append(content, _bodyBuffer);
    } else if (_responseType == ::ResponseContentType::Json) {
        Append(content, AsBytes(Signed()));
    } else {
        content = Encrypted(no_encode_str);
    }
    if (!IsSocket()) {
        return content;
    }
    Bytes framed;
    framed.reserve(content.size() + 4);
    // The length doesn't count its own four bytes, unlike the record sizes that `NetReader` reads.
    AppendInt32(framed, content.size());
    Append(framed, content);
    return framed;
}

// The key goes into the hash but not into the text, and the fields must be complete by now, since
// the hash covers them all.
std::string NetWriter::Signed() const { return _userData + "&sign=" + getMd5String(_userData + _md5Key); }

Bytes NetWriter::Encrypted(bool no_encode_str) const
{
    // Signed first, then encoded, then encrypted: the signature covers the text as it was before
    // this encoding. The prefix stays unencoded.
    const std::string text = (IsSocket() ? "?d=" : "d=") + (no_encode_str ? Signed() : url_encode(Signed()));
    return AES::AESEncrypt(AsBytes(text), AsBytes(PlayerData::teststring()));
}

std::string NetWriter::url_encode(std::string_view text)
{
    constexpr std::string_view kHex = "0123456789abcdef";
    constexpr std::string_view kReserved = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    std::string encoded;
    encoded.reserve(text.size() + text.size() / 2);
    for (const char c : text) {
        // `char` may be signed; without the cast a byte above 0x7F could give a negative index
        // into `kHex`.
        const auto byte = static_cast<uint8_t>(c);
        // A real plus sign is among the reserved ones and becomes %2b, so the two can be told
        // apart.
        if (c == ' ') {
            encoded += '+';
        } else if (byte < 0x20 || byte > 0x7E || kReserved.find(c) != std::string_view::npos) {
            encoded += '%';
            encoded += kHex[byte >> 4];
            encoded += kHex[byte & 15];
        } else {
            encoded += c;
        }
    }
    return encoded;
}

std::string NetWriter::getMd5String(std::string_view text) { return MD5Utils::Encrypt(AsBytes(text)); }
