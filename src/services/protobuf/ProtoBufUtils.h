#pragma once

#include "base/Bytes.h"

#include <stdexcept>
#include <string>
#include <typeinfo>

/// Records to Protocol Buffers and back. A record has `std::string ToProto() const` and
/// `static T FromProto(std::string_view)`, which throws on bad input; `ProtoObject` is one.
namespace ProtoBufUtils {

/// Larger records are compressed: four zero bytes, then gzip. 0 or less: none is.
inline int CompressOutLength = 10240;

bool IsCompressed(ByteView data);
Bytes Pack(std::string_view plain, bool autoUseGzip);
/// Throws when the data is broken, too large or wrapped too often.
Bytes Unpack(ByteView data);
/// For a catch block: throws an error that names the type and has the caught one as its cause.
[[noreturn]] void ThrowUnreadable(const std::type_info& type);

template <class T> Bytes Serialize(const T& obj, bool autoUseGzip) { return Pack(obj.ToProto(), autoUseGzip); }
template <class T> Bytes ProtobufSerialize(const T& obj) { return Serialize(obj, true); }

template <class T> T Deserialize(ByteView data)
{
    try {
        return T::FromProto(AsText(Unpack(data)));
    } catch (const std::exception&) {
        ThrowUnreadable(typeid(T));
    }
}
template <class T> T ProtobufDeserialize(ByteView data) { return Deserialize<T>(data); }

}
