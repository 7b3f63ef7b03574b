#pragma once

#include "base/Bytes.h"

#include <cstdint>
#include <string_view>

/// Bytes as a server writes them, put together by hand: tests that read them don't trust the lists of fields.
class WireBytes {
public:
    template <class T> WireBytes& Put(T value)
    {
        const auto* raw = reinterpret_cast<const uint8_t*>(&value);
        bytes.insert(bytes.end(), raw, raw + sizeof(value));
        return *this;
    }
    WireBytes& Byte(uint8_t value) { return Put(value); }
    WireBytes& Short(int16_t value) { return Put(value); }
    WireBytes& Int(int32_t value) { return Put(value); }
    WireBytes& Long(int64_t value) { return Put(value); }
    WireBytes& Float(float value) { return Put(value); }
    WireBytes& Double(double value) { return Put(value); }
    WireBytes& Text(std::string_view text)
    {
        Int(static_cast<int32_t>(text.size()));
        bytes.insert(bytes.end(), text.begin(), text.end());
        return *this;
    }
    /// With its size before it, which counts itself.
    WireBytes& Record(const WireBytes& record)
    {
        Int(static_cast<int32_t>(record.bytes.size()) + 4);
        return Raw(record.bytes);
    }
    WireBytes& Raw(ByteView more)
    {
        bytes.insert(bytes.end(), more.begin(), more.end());
        return *this;
    }
    /// This as the body of a reply.
    WireBytes Reply(int actionId, int msgId = 0, int status = 0, std::string_view description = "") const
    {
        WireBytes reply;
        reply.Int(static_cast<int32_t>(24 + description.size() + bytes.size()));
        return reply.Int(status).Int(msgId).Text(description).Int(actionId).Text("").Raw(bytes);
    }

    Bytes bytes;
};
