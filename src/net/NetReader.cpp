/*
 * Splits a reply into head and body and reads the body from front to back. Reads go through `Read`
 * or `Take`, which stay below `_end`; `recordBegin` narrows that limit to one record and
 * `recordEnd` restores it. Failures don't throw here: they yield empty values and set flags, so
 * the caller has to check `Broken` after reading.
 */
#include "net/NetReader.h"

#include "engine/storage/Gzip.h"
#include "net/NetWriter.h"
#include "util/LogManager.h"

#include <bit>

static_assert(std::endian::native == std::endian::little, "values are read from the wire as they lie in memory");

NetReader::NetReader(Ptr<IHeadFormater> formater)
    : _formater(std::move(formater))
{
}

bool NetReader::pushNetStream(Bytes buffer, NetworkType, ResponseContentType contentType)
{
    PackageHead head;
    if (contentType == ResponseContentType::Json) {
        if (!_formater->TryParse(AsText(buffer), head, _data)) {
            LogManager::LogError(" Failed: NetReader's pushNetStream parse error.");
            return false;
        }
        // The data went to `_data`; this drops the bytes and flags of an earlier reply.
        SetBuffer({});
    } else {
        ByteView body;
        if (!_formater->TryParse(ByteView(buffer), head, body)) {
            LogManager::LogError(
                " Failed: NetReader's pushNetStream parse head error: buffer Length {0}", buffer.size());
            return false;
        }
        // Counted before the move empties `buffer`. The body is its tail: of 100 bytes with a body
        // of 80, reading starts at 20.
        const size_t start = buffer.size() - body.size();
        SetBuffer(std::move(buffer));
        _body = _body.subspan(start);
        _end = _body.size();
    }
    _head = std::move(head);
    return true;
}

void NetReader::SetBuffer(Bytes body)
{
    _bytes = std::move(body);
    _body = _bytes;
    _position = 0;
    _end = _body.size();
    _outerEnds.clear();
    _valuesLeft = kMaxValues;
    _broken = _endedEarly = false;
}

DateTime NetReader::getDateTime()
{
    // Without this check a missing time would read as 0 and turn into 1970.
    if (Rest() == 0) {
        Missed("getDateTime");
        return DateTime::Min();
    }
    return DateTime::FromUnixSeconds(Read<int64_t>("getDateTime")).ToLocal();
}

std::string NetReader::getString(int length)
{
    const std::string_view text = AsText(Take(length, "getString"));
    return Text::IsValidUtf8(text) ? std::string(text) : Text::FromCodePoints(Text::ToCodePoints(text));
}

Bytes NetReader::readBytes(int length)
{
    const ByteView bytes = Take(length, "readBytes");
    return Bytes(bytes.begin(), bytes.end());
}

int32_t NetReader::ReverseInt()
{
    const auto value = Read<uint32_t>("getInt");
    // The bytes 00 00 01 02 lie in memory as 0x02010000 and come out as 258.
    return static_cast<int32_t>(value >> 24 | (value >> 8 & 0xFF00) | (value << 8 & 0xFF0000) | value << 24);
}

int NetReader::CheckCount(int count, size_t smallest, size_t values)
{
    constexpr size_t kMost = 10'000; // honest lists have hundreds; some messages look up each entry among those before
    const auto entries = static_cast<size_t>(std::max(count, 0));
    // With 40 bytes left and entries of at least 8, a count of 6 breaks the reply. A negative
    // count is just an empty list.
    if (entries > kMost || entries > Rest() / std::max<size_t>(smallest, 1) || entries * values > _valuesLeft) {
        _broken = true;
        return 0;
    }
    _valuesLeft -= entries * values;
    return static_cast<int>(entries);
}

bool NetReader::recordBegin()
{
    constexpr int kSizeBytes = 4; // the size counts itself
    const size_t before = Rest();
    const int size = Read<int32_t>("recordBegin");
    const bool fits = size >= kSizeBytes && static_cast<size_t>(size) <= before;
    _broken = _broken || (before >= kSizeBytes && !fits);
    // Pushed even when the result is false, so `recordEnd` must follow in either case.
    _outerEnds.push_back(_end);
    // A size of 12 leaves 8 bytes of content. A size that doesn't fit gives an empty record.
    _end = fits ? _position + static_cast<size_t>(size) - kSizeBytes : _position;
    return _end > _position;
}

void NetReader::recordEnd()
{
    if (_outerEnds.empty()) {
        return;
    }
    // Skips fields that this client doesn't read.
    _position = _end;
    _end = _outerEnds.back();
    _outerEnds.pop_back();
}

std::optional<Bytes> NetReader::Decompression(ByteView packed) { return Gzip::Inflate(packed, kMaxSize); }

ByteView NetReader::Take(int length, const char* operation)
{
    if (length < 0 || static_cast<size_t>(length) > Rest()) {
        _broken = true;
        Missed(operation);
        return {};
    }
    const ByteView taken = _body.subspan(_position, static_cast<size_t>(length));
    _position += taken.size();
    return taken;
}

void NetReader::Missed(const char* operation)
{
    // Bytes left over mean a value was cut off, such as 2 bytes for an int; none left means the
    // server sent fewer fields.
    _broken = _broken || Rest() > 0;
    if (std::exchange(_endedEarly, true)) {
        return; // the first one tells enough
    }
    const std::string_view what = _outerEnds.empty() ? "长度越界" : "记录长度越界";
    LogManager::LogWarning(" Failed: {0} NetReader: {1} {2}", what, operation, ActionId());
}
