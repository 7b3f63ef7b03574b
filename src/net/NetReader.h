#pragma once

#include "base/Bytes.h"
#include "base/DateTime.h"
#include "net/HeadFormater.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

enum class ResponseContentType : int;
enum class NetworkType : int { Http = 0, Socket = 1 };

/// A reply that contradicts itself. It is dropped whole.
struct MalformedReply : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// One reply of the server: its head, and its body to be read from front to back.
///
/// A server may know fewer fields than this client: where the body or a record ends, further values read as 0 or empty.
/// A value that begins and doesn't fit is no such thing: the reply is `Broken`.
class NetReader {
public:
    /// What one reply may unpack to.
    static constexpr size_t kMaxSize = 32 << 20;
    /// What the lists of one reply may hold together. A record of four bytes can stand for many values.
    static constexpr size_t kMaxValues = 500'000;

    explicit NetReader(Ptr<IHeadFormater> formater);

    /// Takes a whole reply apart. False, with a log line, when its head can't be read.
    bool pushNetStream(Bytes buffer, NetworkType type, ResponseContentType contentType);
    void SetBuffer(Bytes body);
    ByteView Buffer() const { return _body; }

    bool Success() const { return _head && _head->StatusCode == 0; }
    int StatusCode() const { return _head ? _head->StatusCode : PackageHead::kUnreadable; }
    std::string Description() const { return _head ? _head->Description : ""; }
    int ActionId() const { return _head ? _head->ActionId : 0; }
    int RmId() const { return _head ? _head->MsgId : 0; }
    std::string StrTime() const { return _head ? _head->StrTime : ""; }
    /// The data of a JSON reply, as JSON.
    const std::string& Data() const { return _data; }

    uint8_t getByte() { return Read<uint8_t>("getBYTE"); }
    int8_t getSByte() { return Read<int8_t>("getSByte"); }
    int16_t getShort() { return Read<int16_t>("getShort"); }
    uint16_t getUShort() { return Read<uint16_t>("getUShort"); }
    int32_t getInt() { return Read<int32_t>("getInt"); }
    uint32_t getUInt() { return Read<uint32_t>("getUInt"); }
    float getFloat() { return Read<float>("getFloat"); }
    double getDouble() { return Read<double>("getDouble"); }
    uint64_t getULong() { return Read<uint64_t>("getULong"); }
    int64_t readInt64() { return Read<int64_t>("readInt64"); }
    int64_t getLong() { return readInt64(); }
    /// Local time.
    DateTime getDateTime();
    /// Bytes that aren't UTF-8 become replacement characters.
    std::string getString(int length);
    std::string readString() { return getString(getInt()); }
    Bytes readBytes(int length);
    Bytes readBytes() { return readBytes(getInt()); }
    /// Big-endian, as some older services send.
    int32_t ReverseInt();
    std::string ReadReverseString() { return getString(ReverseInt()); }
    /// The length of a list whose entries have at least `smallest` bytes and so many `values`; one that can't be, or
    /// has more than 10,000 entries, breaks the reply.
    int CheckCount(int count, size_t smallest, size_t values = 1);

    /// Enters a record. True when it has content.
    bool recordBegin();
    /// Leaves it, wherever in it the reading has stopped.
    void recordEnd();

    bool Broken() const { return _broken; }
    /// A value was asked for that the body or a record doesn't have.
    bool EndedEarly() const { return _endedEarly; }

    /// Nothing for broken data, or when it would grow beyond `kMaxSize`.
    static std::optional<Bytes> Decompression(ByteView packed);

private:
    template <class T> T Read(const char* operation);
    ByteView Take(int length, const char* operation);
    size_t Rest() const { return _end - _position; }
    void Missed(const char* operation);

    Ptr<IHeadFormater> _formater;
    std::optional<PackageHead> _head;
    Bytes _bytes;
    std::string _data;
    ByteView _body; // into `_bytes`
    size_t _position = 0;
    size_t _end = 0; // of the innermost open record, or of the body
    std::vector<size_t> _outerEnds;
    size_t _valuesLeft = kMaxValues;
    bool _broken = false;
    bool _endedEarly = false;
};

template <class T> T NetReader::Read(const char* operation)
{
    T value {};
    if (Rest() < sizeof(T)) {
        Missed(operation);
        return value;
    }
    std::copy_n(_body.data() + _position, sizeof(T), reinterpret_cast<uint8_t*>(&value));
    _position += sizeof(T);
    return value;
}
